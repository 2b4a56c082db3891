/*
 * Turns the listed parts about their own y axis, frame by frame, while `activate` is on.
 */
namespace Tarnwick.Game;

/// <summary>Cogs and fans that turn as long as their device is active.</summary>
public sealed class deviceToActive : Component
{
    private const float DegreesPerSecond = 200f;

    [BeginsAnew("they turn on from anywhere", Reach = AnewReach.Place)] public List<Transform> centers = [];
    public bool activate;

    public void changeStateMachine(bool state) => activate = state;

    protected override void OnFrame()
    {
        if (!activate)
        {
            return;
        }

        foreach (Transform centre in centers)
        {
            if (centre.IsAlive())
            {
                // Scaled by the frame's time, so the speed doesn't hang on the frame rate: a frame
                // of 0.02 s turns it by 4 degrees.
                centre.LocalRotation *= Rotation.Euler(new Vector3(0f, DegreesPerSecond * Time.Delta, 0f));
            }
        }
    }
}
