namespace Tarnwick.Game;

/// <summary>
/// Lets a thing and its holder pass through each other, until they are apart again: nobody is thrown off by what he puts down.
/// </summary>
internal sealed class passage
{
    private readonly List<Collider> thing = [];
    private readonly List<Collider> holder = [];

    internal void open(SceneObject held, SceneObject who)
    {
        close();
        held.GetInChildren(thing, includeInactive: true);
        who.GetInChildren(holder, includeInactive: true);
        holder.RemoveAll(thing.Contains);

        // Whoever holds a thing is still in its reach, and it in the places that he fills.
        thing.RemoveAll(static part => part.IsTrigger);
        holder.RemoveAll(static part => part.IsTrigger);
        set(ignored: true);
    }

    internal void close()
    {
        set(ignored: false);
        thing.Clear();
        holder.Clear();
    }

    /// <summary>By the boxes around them, so that nobody is pushed.</summary>
    internal bool isClear()
    {
        foreach (Collider part in thing)
        {
            foreach (Collider other in holder)
            {
                if (isSolid(part) && isSolid(other) && meet(part.Bounds, other.Bounds))
                {
                    return false;
                }
            }
        }

        return true;
    }

    private static bool isSolid(Collider part) => part.IsAlive() && part.IsRunning && !part.IsTrigger;

    private static bool meet(Bounds a, Bounds b) =>
        a.Min.X < b.Max.X && b.Min.X < a.Max.X && a.Min.Y < b.Max.Y && b.Min.Y < a.Max.Y && a.Min.Z < b.Max.Z && b.Min.Z < a.Max.Z;

    private void set(bool ignored)
    {
        foreach (Collider part in thing)
        {
            foreach (Collider other in holder)
            {
                if (part.IsAlive() && other.IsAlive())
                {
                    part.Ignore(other, ignored);
                }
            }
        }
    }
}
