namespace Tarnwick.Game;

/// <summary>How a door answers that is pushed by hand.</summary>
public sealed class movableDoor : Component
{
    /// <summary>How quickly it follows the hand.</summary>
    public float rotationSpeed;
    public Vector3 doorAxis;

    /// <summary>The furthest it turns to one side, and the angle below 360° at which it stops on the other.</summary>
    public Vector2 limitXAxis;
    public Vector2 limitYAxis;
    public Vector2 limitZAxis;
}
