/*
 * Eases the driver's steering and the given throttle, has find pick a target for each lever from
 * them and turns the levers towards it; the eased values last between calls, so show is meant for
 * each frame.
 */
namespace Tarnwick.Game;

/// <summary>Two levers that show what the driver does: both go forward with the throttle, and apart in a bend.</summary>
public sealed class handlebars : ComponentPart<motorVehicle>
{
    private const float Quickness = 10f;
    private const float Dead = 0.05f;

    private float forwardInput;
    private float leftInput;
    private float rightInput;

    public float steerInput { get; private set; }

    internal void show(Transform? left, Transform? right, float throttle, float angle)
    {
        float ease = Time.Delta * Quickness;
        steerInput = Maths.Lerp(steerInput, Owner.axes.horizontalAxis, ease);
        forwardInput = Maths.Lerp(forwardInput, throttle, ease);
        (float wantedLeft, float wantedRight) = find(forwardInput, steerInput);
        // Eased a second time, because find's result jumps where an input crosses Dead.
        leftInput = Maths.Lerp(leftInput, wantedLeft, ease);
        rightInput = Maths.Lerp(rightInput, wantedRight, ease);
        set(left, leftInput * angle * 2f);
        set(right, rightInput * angle * 2f);
    }

    /// <summary>
    /// With forward 1 and steer 0.5 it gives (1, -0.5): one lever keeps the throttle, the other
    /// goes back by the steering. In reverse the first rests at 0; without throttle the second goes
    /// forward instead.
    /// </summary>
    private static (float Left, float Right) find(float forward, float steer)
    {
        if (MathF.Abs(steer) < Dead)
        {
            return MathF.Abs(forward) > Dead ? (forward, forward) : (0f, 0f);
        }

        return forward > Dead ? steer > 0f ? (forward, -steer) : (steer, forward)
            : forward < -Dead ? steer > 0f ? (0f, -steer) : (steer, 0f)
            : steer > 0f ? (0f, steer) : (-steer, 0f);
    }

    private static void set(Transform? bar, float angle)
    {
        if (bar.IsAlive())
        {
            bar.LocalRotation = Rotation.Euler(angle, bar.LocalEulerAngles.Y, bar.LocalEulerAngles.Z);
        }
    }
}
