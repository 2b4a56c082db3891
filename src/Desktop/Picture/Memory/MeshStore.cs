/*
 * Gives a mesh its copy on the graphics card and renews that copy when the mesh's version changes.
 * Get finds the entry on the shelf, which also marks it as used, and Refresh returns the copy as
 * it is, refills it or replaces it. EndFrame lets the shelf drop copies out of use, so callers
 * should ask again in each frame.
 */
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Meshes in the graphics memory.</summary>
internal sealed class MeshStore : IDisposable
{
    private readonly MemoryShelf<Mesh, Entry> shelf = new();

    public GpuMesh Get(Mesh mesh) => shelf.Get(mesh).Refresh(mesh);

    public void EndFrame() => shelf.EndFrame();

    public void Dispose() => shelf.Dispose();

    private sealed class Entry : IShelved
    {
        /// <summary>Shared by all: a mesh is written here and sent at once.</summary>
        private static Vertex[] written = [];

        private GpuMesh? gpu;
        private int version;

        public bool CanBeMadeAgain => true;

        public GpuMesh Refresh(Mesh mesh)
        {
            if (gpu != null && version == mesh.Version)
            {
                return gpu;
            }

            version = mesh.Version;
            Span<Vertex> vertices = Write(mesh);
            if (gpu?.TryRefill(vertices, mesh.Triangles) != true)
            {
                // What changed once changes again, and grows: cones of sight, skid marks.
                bool isChanging = gpu != null && mesh.Joints.Length == 0;
                gpu?.Dispose();
                // Meshes with joints are made to measure each time, since MakeWithRoom passes on
                // no joints or weights.
                gpu = isChanging ? MakeWithRoom(vertices, mesh.Triangles)
                    : new GpuMesh(vertices, mesh.Triangles, mesh.Joints, mesh.Weights);
            }

            return gpu;
        }

        public void Dispose() => gpu?.Dispose();

        private static Span<Vertex> Write(Mesh mesh)
        {
            if (written.Length < mesh.Vertices.Length)
            {
                // Old contents needn't be copied, as each call writes from the start. The span
                // returned is good only until the next call.
                written = new Vertex[mesh.Vertices.Length * 2];
            }

            for (int i = 0; i < mesh.Vertices.Length; i++)
            {
                written[i] = GpuMesh.Corner(mesh, i);
            }

            return written.AsSpan(0, mesh.Vertices.Length);
        }

        private static GpuMesh MakeWithRoom(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> triangles)
        {
            // 100 vertices get room for 264, and 300 triangle entries get room for 792. The blank
            // arrays only set the size; the refill brings the content.
            var roomy = new GpuMesh(new Vertex[(vertices.Length * 2) + 64], new int[(triangles.Length * 2) + 192], isDynamic: true);
            roomy.TryRefill(vertices, triangles);
            return roomy;
        }
    }
}
