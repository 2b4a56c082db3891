namespace Tarnwick.Game;

/// <summary>
/// The pointers and keys of the player who uses a device, and what lies under the pointers. As long as nobody does, everybody's count.
/// </summary>
public sealed class devicePointers(Component device)
{
    public SceneObject? user { get; private set; }

    /// <summary>The user's eyes.</summary>
    public Camera? view { get; private set; }

    public playerInputManager? keys { get; private set; }

    private Scene scene => device.Scene;

    /// <param name="player">Null ends it.</param>
    public void serve(SceneObject? player)
    {
        playerController? character = player.OrNull()?.Get<playerController>();
        user = player;
        view = character?.playerCameraManager.OrNull()?.mainCamera;
        keys = character?.playerInput;
    }

    /// <summary>Whoever uses it with a gamepad isn't helped by what a friend types.</summary>
    public bool hasKeyboard => keys.OrNull()?.isKeyboardTaken != true;

    /// <summary>Whoever walks about meanwhile has no cursor: he points with the middle of his picture.</summary>
    public Vector2? gaze => view.IsAlive() && user.OrNull()?.Get<playerController>()?.isFree(claims.cursor) == true
        ? view.Viewport.Centre * scene.Screen.Size : null;

    /// <summary>With what the user else walks.</summary>
    public Vector2 stick => keys.OrNull()?.getPlayerMovementAxis("keys") ?? Vector2.Zero;

    public bool isHeld(KeyCode key) => keys.OrNull()?.isHeld(key) ?? scene.Input.IsHeld(key);

    public bool wentDown(KeyCode key) => keys.OrNull()?.wentDown(key) ?? scene.Input.WentDown(key);

    /// <summary>The digits that the user typed in this frame, in their order.</summary>
    public void findDigits(List<int> found)
    {
        found.Clear();
        keys.OrNull()?.findDigits(found);
    }

    /// <summary>Two players at one screen don't reach into each other's part.</summary>
    public bool isMine(Vector2 pixel) => !view.IsAlive() || view.Viewport.Contains(pixel / scene.Screen.Size);

    /// <summary>A friend's pointer doesn't reach into his part either.</summary>
    public bool isMine(in Touch touch) => isMine(touch.Position) && keys.OrNull()?.hasFinger(touch.FingerId) != false;

    /// <summary>The nearest thing there; the user's own body is no hindrance.</summary>
    public bool find(Vector2 pixel, LayerMask layers, float distance, out RayHit nearest)
    {
        nearest = default;
        return (view.OrNull() ?? scene.Rendering.MainCamera)?.RayThrough(pixel) is { } ray
            && scene.Physics.LookPast(user.OrNull()?.Transform, ray.Origin, ray.Direction, out nearest, distance, layers);
    }

    /// <summary>Adds what a panel shows there, the front-most first, and after it the solid thing behind.</summary>
    public void findAll(Vector2 pixel, List<SceneObject> found)
    {
        scene.Interface.RayCast(pixel, found);
        if (find(pixel, LayerMask.Everything, float.PositiveInfinity, out RayHit hit))
        {
            found.Add(hit.Object);
        }
    }

    /// <summary>The point of the world under a pixel, so many metres in front of the eyes.</summary>
    public Vector3 placeAt(Vector2 pixel, float depth) =>
        (view.OrNull() ?? scene.Rendering.MainCamera)?.FromScreen(new Vector3(pixel, depth)) ?? device.Transform.Position;

    /// <summary>How far a point lies in front of the eyes.</summary>
    public float depthOf(Vector3 point) =>
        (view.OrNull() ?? scene.Rendering.MainCamera) is { } eye ? Vector3.Dot(point - eye.Transform.Position, eye.Transform.Forward) : 0f;
}
