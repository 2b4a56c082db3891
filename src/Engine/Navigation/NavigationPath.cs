using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A way over the mesh, to be filled again and again.</summary>
public sealed class NavigationPath
{
    private readonly List<NavigationLink?> links = [];
    private readonly List<Vector3> onDeck = [];
    private SceneObject? deck;

    public PathStatus Status { get; internal set; } = PathStatus.Invalid;

    /// <summary>Where it starts, turns and ends. Between two of them it is straight as seen from above the ground.</summary>
    public List<Vector3> Corners { get; } = [];

    /// <summary>Leads over something that moves, and goes with it.</summary>
    internal bool IsOnDeck => deck != null;

    public void Clear()
    {
        deck = null;
        Corners.Clear();
        links.Clear();
        Status = PathStatus.Invalid;
    }

    /// <summary>The link that leads from this corner to the next, or null where one walks.</summary>
    public NavigationLink? LinkFrom(int corner) => links[corner];

    /// <summary>Metres from a place before the given corner to the end.</summary>
    public float LengthFrom(Vector3 position, int corner)
    {
        float length = 0f;
        for (int i = corner; i < Corners.Count; i++)
        {
            length += Vector3.Distance(position, Corners[i]);
            position = Corners[i];
        }

        return length;
    }

    /// <summary>From now on its corners go with this thing, at each <see cref="Move"/>.</summary>
    internal void TieTo(SceneObject thing)
    {
        deck = thing;
        onDeck.Clear();
        foreach (Vector3 place in Corners)
        {
            onDeck.Add(thing.Transform.ToLocalPoint(place));
        }
    }

    internal void Move()
    {
        for (int i = 0; i < Corners.Count && deck.IsAlive(); i++)
        {
            Corners[i] = deck.Transform.ToWorldPoint(onDeck[i]);
        }
    }

    internal void Turn(Quaternion rotation)
    {
        if (rotation != Quaternion.Identity)
        {
            for (int i = 0; i < Corners.Count; i++)
            {
                Corners[i] = rotation.Rotate(Corners[i]);
            }
        }
    }

    /// <summary>Walks by other corners from one on, up to and with another.</summary>
    internal void Replace(int first, int last, List<Vector3> corners)
    {
        int count = Math.Max(0, last - first + 1);
        Corners.RemoveRange(first, count);
        links.RemoveRange(first, count);
        Corners.InsertRange(first, corners);
        for (int i = 0; i < corners.Count; i++)
        {
            links.Insert(first, null);
        }
    }

    internal void Add(Vector3 corner, NavigationLink? link = null)
    {
        Corners.Add(corner);
        links.Add(link);
    }
}
