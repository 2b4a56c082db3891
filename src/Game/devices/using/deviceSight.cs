namespace Tarnwick.Game;

/// <summary>Tells what somebody may mean who presses the use key from what he has behind him.</summary>
public sealed class deviceSight : ComponentPart<usingDevicesSystem>
{
    private const float ArmsLength = 1.6f;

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

    /// <summary>Whoever stands right before it means it, wherever his picture comes from.</summary>
    private bool faces(SceneObject device)
    {
        Vector3 way = (device.Transform.Position - Transform.Position).OnPlane(Transform.Up);
        return way.Length() < ArmsLength && Vector3.Dot(way.Normalized(), Transform.Forward) > 0.7f;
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
