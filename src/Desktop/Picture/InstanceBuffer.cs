/*
 * Collects instances in an array that doubles when it is full, and copies them to a vertex buffer;
 * a pass calls Clear, then Add for each, then Send.
 */
using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>Places and colours of all that one pass draws, sent to the graphics card in one go.</summary>
internal sealed unsafe class InstanceBuffer : IDisposable
{
    private Instance[] instances = new Instance[1024];
    private int capacity;

    public uint Id { get; private set; }

    public int Count { get; private set; }

    public void Clear() => Count = 0;

    public void Add(in Instance instance)
    {
        if (Count == instances.Length)
        {
            Array.Resize(ref instances, Count * 2);
        }

        instances[Count++] = instance;
    }

    public void Send()
    {
        fixed (Instance* first = instances)
        {
            // The new buffer takes the whole array, so later calls just update it until the array
            // grows again. Capacity starts at 0, so the first call comes here too. Id changes
            // here: read it after Send.
            if (capacity < instances.Length)
            {
                Dispose();
                capacity = instances.Length;
                Id = Rlgl.LoadVertexBuffer(first, capacity * sizeof(Instance), true);
            }
            else if (Count > 0)
            {
                Rlgl.UpdateVertexBuffer(Id, first, Count * sizeof(Instance), 0);
            }
        }
    }

    public void Dispose()
    {
        if (Id != 0)
        {
            Rlgl.UnloadVertexBuffer(Id);
            Id = 0;
        }
    }
}
