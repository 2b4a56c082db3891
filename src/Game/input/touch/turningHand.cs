namespace Tarnwick.Game;

/// <summary>How far a player turns a thing that is looked at from near, in units of the look axes.</summary>
internal sealed class turningHand
{
    /// <summary>A finger turns like a mouse that moved by so many pixels for each unit of its axis.</summary>
    private const float PixelsPerUnit = 20f;

    private Vector2? finger;

    public void letGo() => finger = null;

    /// <summary>For a stick or keys that are held.</summary>
    public static Vector2 steadily(Scene scene, Vector2 axes) => axes * (scene.Time.Delta / pace.UsualFrame);

    /// <summary>How far the player looked round in this frame: a stick that is held counts by the time, a mouse by its way.</summary>
    public static Vector2 lookRound(Scene scene, playerInputManager input) => steadily(scene, input.getHeldLook()) + input.getMouseMovement();

    /// <param name="holdsThing">A pointer has hold of it. The stick that looks around needs no such hold.</param>
    public Vector2 read(Scene scene, playerInputManager? input, bool holdsThing)
    {
        if (holdsThing && scene.Input.Touches.Count > 0)
        {
            Vector2 place = scene.Input.Touches[0].Position, way = place - (finger ?? place);
            finger = place;
            return way / PixelsPerUnit;
        }

        return !input.IsAlive() ? Vector2.Zero
            : steadily(scene, input.getHeldLook()) + (holdsThing ? input.getMouseMovement() : Vector2.Zero);
    }
}
