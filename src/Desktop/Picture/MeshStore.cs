/*
 * Keeps a graphics card copy of each mesh that is asked for. Get builds the copy when there is
 * none or the mesh's version has changed, and stamps it with the present frame; EndFrame counts
 * the frames and, at every 600th, disposes copies left unused for longer than that. The store owns
 * the copies, so one from Get is good only until its mesh changes or a sweep drops it.
 */
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Meshes in the graphics memory; those that nobody drew for a while make room.</summary>
internal sealed class MeshStore : IDisposable
{
    private const int FramesKept = 600;

    private readonly Dictionary<Mesh, Entry> entries = [];
    private readonly List<Mesh> unused = [];
    private int frame;

    public GpuMesh Get(Mesh mesh)
    {
        if (!entries.TryGetValue(mesh, out Entry? entry))
        {
            entries[mesh] = entry = new Entry();
        }

        if (entry.Gpu == null || entry.Version != mesh.Version)
        {
            entry.Gpu?.Dispose();
            entry.Gpu = GpuMesh.From(mesh);
            entry.Version = mesh.Version;
        }

        entry.LastFrame = frame;
        return entry.Gpu;
    }

    public void EndFrame()
    {
        frame++;
        if (frame % FramesKept != 0)
        {
            return;
        }

        foreach ((Mesh mesh, Entry entry) in entries)
        {
            // A mesh last drawn in frame 650 is 550 frames old at the sweep of 1200 and stays; at
            // 1800 it goes.
            if (frame - entry.LastFrame > FramesKept)
            {
                unused.Add(mesh);
            }
        }

        foreach (Mesh mesh in unused)
        {
            entries.Remove(mesh, out Entry? entry);
            entry?.Gpu?.Dispose();
        }

        unused.Clear();
    }

    public void Dispose()
    {
        foreach (Entry entry in entries.Values)
        {
            entry.Gpu?.Dispose();
        }
    }

    private sealed class Entry
    {
        public GpuMesh? Gpu { get; set; }

        public int Version { get; set; }

        public int LastFrame { get; set; }
    }
}
