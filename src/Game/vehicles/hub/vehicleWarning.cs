/*
 * Finds characters in the path of a driven vehicle and makes them jump sideways. The hub calls
 * warn in each step, so one approach meets the same character repeatedly; leapt holds the time of
 * his last jump to space them out.
 */
namespace Tarnwick.Game;

/// <summary>Guards and friends who stand in the way of a fast vehicle leap aside, if they have the time.</summary>
public sealed class vehicleWarning : ComponentPart<vehicleHUDManager>
{
    private const float SlowestSpeed = 6f;
    private const float SecondsAhead = 1.2f;
    private const float SecondsBetweenLeaps = 1.2f;

    private readonly List<Collider> ahead = [];
    private readonly Dictionary<playerController, double> leapt = [];

    /// <summary>Whom it warns.</summary>
    public LayerMask layerToWarn;

    /// <summary>Metres a second to the side.</summary>
    public float leapSpeed = 6f;

    internal void warn()
    {
        Vector3 velocity = Owner.mainRigidbody?.Velocity ?? Vector3.Zero, up = Owner.currentUp;
        if (velocity.LengthSquared() < SlowestSpeed * SlowestSpeed || !Owner.boarding.isVehicleBeingDriven())
        {
            return;
        }

        // The reach grows with speed: at 10 m/s it is 12 m.
        Vector3 front = Transform.Position + up, reach = velocity * SecondsAhead;
        Physics.OverlapCapsule(front, front + reach, Owner.vehicleRadius * 0.75f, ahead, layerToWarn);
        foreach (Collider found in ahead)
        {
            // Writing leapt below also skips a second collider of the same character in this loop.
            if (found.Get<playerController>() is not { usedByAI: true, playerOnGround: true } character || character.driving
                || (leapt.TryGetValue(character, out double last) && Time.Now < last + SecondsBetweenLeaps))
            {
                continue;
            }

            // Dictionary allows removal while its keys are enumerated, but not adding, so the new
            // entry waits until after this loop.
            foreach (playerController gone in leapt.Keys)
            {
                if (!gone.IsAlive())
                {
                    leapt.Remove(gone);
                }
            }

            // To the side on which he stands already.
            leapt[character] = Time.Now;
            // Perpendicular to up and travel; a negative dot product turns the 6 m/s push to the
            // other side.
            Vector3 side = Vector3.Cross(up, velocity).Normalized();
            float direction = Maths.Sign(Vector3.Dot(character.Transform.Position - Transform.Position, side));
            character.useJumpPlatform((side * (direction * leapSpeed)) + (up * 3f), ForceMode.VelocityChange);
        }
    }
}
