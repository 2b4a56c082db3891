namespace Tarnwick.Game;

/// <summary>How far a player turns a thing that is looked at from near, in units of the look axes.</summary>
internal sealed class turningHand
{
    /// <summary>A finger turns like a mouse that moved by so many pixels for each unit of its axis.</summary>
    private const float PixelsPerUnit = 20f;

    private Touch? finger;

    public void letGo() => finger = null;

    /// <summary>For a stick or keys that are held. In slow motion it turns as quickly as a mouse does.</summary>
    public static Vector2 steadily(Scene scene, Vector2 axes) => axes * (scene.Time.RealDelta / pace.UsualFrame);

    /// <summary>How far the player looked round in this frame: a stick that is held counts by the time, a mouse by its way.</summary>
    public static Vector2 lookRound(Scene scene, playerInputManager input) =>
        steadily(scene, input.getHeldLook()) + input.getMouseMovement();

    /// <param name="holdsThing">A pointer has hold of it. The stick that looks around needs no such hold.</param>
    public Vector2 read(Scene scene, playerInputManager? input, bool holdsThing)
    {
        if (holdsThing && findFinger(scene, input) is { } now)
        {
            Vector2 way = finger is { } before && before.FingerId == now.FingerId ? now.Position - before.Position : Vector2.Zero;
            finger = now;
            return way / PixelsPerUnit;
        }

        return !input.IsAlive() ? Vector2.Zero
            : steadily(scene, input.getHeldLook()) + (holdsThing ? input.getMouseMovement() : Vector2.Zero);
    }

    /// <summary>The one that turned it in the last frame, or else the player's first: a friend's pointer is a finger, too.</summary>
    private Touch? findFinger(Scene scene, playerInputManager? input)
    {
        Touch? first = null;
        foreach (Touch touch in fingers.of(input, scene))
        {
            if (touch.FingerId == finger?.FingerId)
            {
                return touch;
            }

            first ??= touch.FingerId == InputState.MouseFinger ? null : touch;
        }

        return first;
    }
}
