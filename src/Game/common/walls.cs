namespace Tarnwick.Game;

/// <summary>
/// For whatever reaches everything within a ball, such as a power or a blow: what stands behind a wall isn't reached. Loose things and
/// people are no walls.
/// </summary>
public static class walls
{
    /// <summary>The part of a thing's height up to which it is looked for: over a low wall one reaches it.</summary>
    private const float Top = 0.9f;
    private const float HeadHeight = 1.6f;

    /// <summary>From the head of whoever uses a power.</summary>
    public static bool hide(Collider thing, Component who) =>
        hide(thing, who.Transform.Position + (who.Scene.Physics.UpOf(who.Object) * HeadHeight));

    public static bool hide(Collider thing, Vector3 from)
    {
        Vector3 up = thing.Scene.Physics.UpOf(thing.Object), middle = thing.Bounds.Centre;
        float height = thing.Bounds.ReachAlong(up) * Top;
        return stand(thing, from, middle) && stand(thing, from, middle + (up * height));
    }

    private static bool stand(Collider thing, Vector3 from, Vector3 to)
    {
        List<RayHit> met = spareLists<RayHit>.rent();
        thing.Scene.Physics.LookWideAll(from, 0f, to - from, met, Vector3.Distance(from, to));
        bool isWall = false;
        foreach (RayHit hit in met)
        {
            isWall |= hit.Collider != thing && hit.Collider.IsFirm
                && !hit.Transform.IsAtOrBelow(thing.Transform) && !thing.Transform.IsAtOrBelow(hit.Transform);
        }

        spareLists<RayHit>.giveBack(met);
        return isWall;
    }
}
