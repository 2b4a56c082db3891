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
        private GpuMesh? gpu;
        private int version;

        public bool CanBeMadeAgain => true;

        public GpuMesh Refresh(Mesh mesh)
        {
            if (gpu == null || version != mesh.Version)
            {
                gpu?.Dispose();
                gpu = GpuMesh.From(mesh);
                version = mesh.Version;
            }

            return gpu;
        }

        public void Dispose() => gpu?.Dispose();
    }
}
