using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// What an author set onto something that moves, and what doesn't ride along: with no weight of its own it stays in the air, or in the way.
/// </summary>
public static class LeftBehind
{
    /// <summary>Metres between the underside of a thing and the deck.</summary>
    private const float Gap = 0.15f;

    /// <summary>Metres: a gate at the landing may stand over the deck's edge.</summary>
    private const float Rim = 0.3f;

    /// <summary>For whoever moves the deck: his <see cref="Component.FindGap"/>. Null where all ride along.</summary>
    public static string? Find(Transform deck, NameScope level)
    {
        if (FindHeld(deck) is { } held)
        {
            return held;
        }

        List<Collider> floors = [];
        deck.Object.GetInChildren(floors, includeInactive: true);
        floors.RemoveAll(static part => part.IsTrigger);
        foreach (Collider solid in level.FindAll<Collider>())
        {
            bool rides = solid.Transform.IsAtOrBelow(deck) || solid.Object.GetInParents<Rigidbody>() is { IsKinematic: false };
            if (!solid.IsTrigger && !rides
                && FindStanding(solid.Transform, deck, floors) is { } thing)
            {
                return $"leaves `{thing.Object.Name}` behind, which stands on it: put that among its `children`";
            }
        }

        return null;
    }

    /// <summary>What hangs in the world though it belongs to the deck: it would stay there.</summary>
    public static string? FindHeld(Transform deck)
    {
        List<Joint> joints = [];
        deck.Object.GetInChildren(joints, includeInactive: true);
        return joints.Find(static joint => joint.ConnectedBody is null) is { } held
            ? $"leaves `{held.Object.Name}` behind, whose `{held.GetType().Name}` holds it to the world: let its `connectedBody` be "
                + "what moves, with `\"Rigidbody\": { \"isKinematic\": true }`"
            : null;
    }

    /// <summary>The solid may be a part of what stands there.</summary>
    private static Transform? FindStanding(Transform solid, Transform deck, List<Collider> floors)
    {
        Transform? whole = null;
        for (Transform? thing = solid; thing != null && !deck.IsAtOrBelow(thing); thing = thing.Parent)
        {
            Vector3 foot = thing.Object.Get<MeshRenderer>()?.Mesh is { } mesh
                ? thing.ToWorldPoint(mesh.Bounds.Centre with { Y = mesh.Bounds.Min.Y }) : thing.Position;
            if (floors.Exists(floor => IsOn(foot, floor)))
            {
                whole = thing;
            }
        }

        return whole;
    }

    private static bool IsOn(Vector3 foot, Collider floor)
    {
        if (floor.Object.Get<MeshRenderer>()?.Mesh is not { } mesh)
        {
            return false;
        }

        Vector3 place = floor.Transform.ToLocalPoint(foot), middle = mesh.Bounds.Centre, half = mesh.Bounds.Size * 0.5f;
        return MathF.Abs(place.X - middle.X) < half.X - Rim && MathF.Abs(place.Z - middle.Z) < half.Z - Rim
            && MathF.Abs(place.Y - middle.Y - half.Y) * floor.Transform.Scale.Y < Gap;
    }
}
