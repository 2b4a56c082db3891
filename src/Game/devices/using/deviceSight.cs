namespace Tarnwick.Game;

/// <summary>Tells what somebody may mean who presses the use key from what he has behind him.</summary>
public sealed class deviceSight : ComponentPart<usingDevicesSystem>
{
    private const float ArmsLength = 1.6f;

    /// <summary>What hangs over him or lies at his feet has no side on which it would be.</summary>
    private const float SameSpot = 0.25f;

    /// <summary>So far a place to stand reaches past each end of what is used from there.</summary>
    private const float PastItsEnd = 0.5f;

    /// <summary>Empty between the questions.</summary>
    private readonly List<Renderer> body = [];

    /// <summary>
    /// What stands ahead may lie below the picture or hang above it, most of all before one's own eyes: its prompt is at that edge then.
    /// What lies behind has none, and the use key leaves it alone, unless it is part of the lift, the boat or the raft that bears him.
    /// </summary>
    internal bool reaches(SceneObject device)
    {
        // What holds him he can leave, wherever he looks.
        if (Owner.view is not { } camera || Owner.playerControllerManager?.isFree(claims.devices) == false || faces(device))
        {
            return true;
        }

        overlayPoint point = overlayPoint.Of(device.Transform.Position, camera, Vector2.One);
        return (point.IsInFront && MathF.Abs(point.Offset.X) < 0.5f) || isBodySeenBy(deviceOutline.findBody(device), camera)
            || bears(device);
    }

    /// <summary>It stands in his back, and nothing of it is in his picture.</summary>
    internal bool isBehind(SceneObject device)
    {
        Vector3 way = (findNearestOf(device) - Transform.Position).OnPlane(Transform.Up);
        return way.Length() > SameSpot && Vector3.Dot(way, Transform.Forward) < 0f
            && Owner.playerControllerManager?.isFree(claims.devices) != false
            && Owner.view is { } camera && !isBodySeenBy(deviceOutline.findBody(device), camera);
    }

    /// <summary>Whoever stands right before it means it, wherever his picture comes from.</summary>
    private bool faces(SceneObject device)
    {
        Vector3 way = (findNearestOf(device) - Transform.Position).OnPlane(Transform.Up);
        float distance = way.Length();
        return distance < SameSpot || (distance < ArmsLength && Vector3.Dot(way / distance, Transform.Forward) > 0.7f);
    }

    /// <summary>A gate is as broad as the place before it: whoever stands at its edge doesn't have it beside him.</summary>
    private Vector3 findNearestOf(SceneObject device)
    {
        Transform place = device.Transform;
        float breadth = device.Get<BoxCollider>() is { } zone ? MathF.Max((zone.Size.X * 0.5f) - PastItsEnd, 0f) : 0f;
        float aside = Vector3.Dot(Transform.Position - place.Position, place.Right);
        return place.Position + (place.Right * Math.Clamp(aside, -breadth, breadth));
    }

    private bool bears(SceneObject device) =>
        Owner.playerControllerManager?.getCurrentSurfaceBelowPlayer() is { } ground && device.GetInParents<Rigidbody>() is { } body
        && ground.Transform.IsAtOrBelow(body.Transform);

    /// <summary>Whoever stands at the bow of a boat, or at a broad thing in half a picture, may not see its middle.</summary>
    private bool isBodySeenBy(SceneObject whole, Camera camera)
    {
        whole.GetInChildren(body);
        bool isSeen = false;
        foreach (Renderer part in body)
        {
            isSeen |= part.Enabled && outlineObjectSystem.maySee(camera, part);
        }

        body.Clear();
        return isSeen;
    }
}
