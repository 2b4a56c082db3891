namespace Tarnwick.Game;

/// <summary>
/// Lets a visitor fly about with a camera: the movement axes forward and sideways, E up, Q down, the mouse to look around while its
/// right button is held. For rooms without a character.
/// </summary>
public sealed class flyingView : Component
{
    /// <summary>Metres a second.</summary>
    public float speed = 5f;

    /// <summary>Degrees for each pixel of mouse movement.</summary>
    public float turnSpeed = 0.2f;

    private Vector3 velocity;
    private Vector3 acceleration;

    protected override void OnFrame()
    {
        InputState input = Scene.Input;
        if (input.IsHeld(KeyCode.Mouse1))
        {
            Vector3 angles = Transform.EulerAngles;
            float pitch = Maths.AngleDifference(0f, angles.X) - (input.MouseMovement.Y * turnSpeed);
            Transform.EulerAngles = new Vector3(Maths.Clamp(pitch, -89f, 89f), angles.Y + (input.MouseMovement.X * turnSpeed), 0f);
        }

        float rise = (input.IsHeld(KeyCode.E) ? 1f : 0f) - (input.IsHeld(KeyCode.Q) ? 1f : 0f);
        Vector3 wanted = Transform.ToWorldDirection(new Vector3(input.RawAxis("Horizontal"), 0f, input.RawAxis("Vertical")))
            + (Vector3.Up * rise);
        velocity = Maths.SmoothDamp(velocity, wanted.ClampLength(1f) * speed, ref acceleration, 0.1f, Time.Delta);
        Transform.Position += velocity * Time.Delta;
    }
}
