/*
 * Chooses currentGroundAdherence, and the hitPoint it goes with, from rays cast down ahead of the
 * character. chooseAdherence tries findSlope, then findStairs, and falls back to the regular
 * value, leaving hitPoint alone. The two exclude each other, since a slope needs a hitAngle other
 * than 0 and stairs need exactly 0. stairStepDetected and the answer of askStairs are carried over
 * from one step to the next.
 */
namespace Tarnwick.Game;

/// <summary>Looks ahead for slopes and stairs, so that the body is lifted over a step before it would bump into it.</summary>
public sealed partial class playerController
{
    public float slopesGroundAdherence = 1f;
    public float noAnimatorSlopesGroundAdherence = 2f;
    public float stairsGroundAdherence = 8f;
    public float noAnimatorStairsGroundAdherence = 2f;

    /// <summary>How far ahead the probes stand.</summary>
    public float maxRayDistanceRange = 0.5f;
    public float maxSlopeRayDistance = 0.5f;
    public float maxStairsRayDistance = 0.5f;

    /// <summary>Stairs may bring their own values, see <see cref="stairAdherenceSystem"/>.</summary>
    public bool checkForStairAdherenceSystem;

    /// <summary>How high a step may be.</summary>
    public float stairsMinValue = 0.2f;
    public float stairsMaxValue = 0.25f;

    private bool stairStepDetected;
    private bool stairAdherenceSystemDetected;
    private SceneObject? currentTargetDetected;
    private float currentStairAdherenceSystemMinValue;
    private float currentStairAdherenceSystemMaxValue;
    private float currentStairAdherenceSystemAdherenceValue;

    public void setStairsValues(float stairsMin, float stairsMax, float stairsAhderence)
    {
        currentStairAdherenceSystemMinValue = stairsMin;
        currentStairAdherenceSystemMaxValue = stairsMax;
        currentStairAdherenceSystemAdherenceValue = stairsAhderence;
    }

    private void chooseAdherence()
    {
        Vector3 direction = lockedCameraActive && useRelativeMovementToLockedCamera ? currentLockedInput : moveInput;
        if (!findSlope(direction) && !findStairs(direction))
        {
            currentGroundAdherence = regularGroundAdherence;
        }
    }

    /// <summary>Only a body that faces the camera needs it; one that walks forward follows the ground below.</summary>
    private bool findSlope(Vector3 direction)
    {
        if (hitAngle == 0f || !isLookingInCameraDirection() || (playerCameraManager?.is2_5ViewActive() ?? false)
            || !probe(direction * maxSlopeRayDistance, rayDistance + 0.5f, out RayHit hit) || Transform.ToLocalPoint(hit.Point).Y == 0f)
        {
            return false;
        }

        hitPoint = hit.Point;
        currentGroundAdherence = usingAnimator ? slopesGroundAdherence : noAnimatorSlopesGroundAdherence;
        return true;
    }

    private bool findStairs(Vector3 direction)
    {
        // A ray 0.2 short of rayDistance passes over lower ground. The test of walkSpeed also
        // guards the division below.
        if (hitAngle != 0f || walkSpeed <= 0f || !probe(direction * maxRayDistanceRange, rayDistance - 0.2f, out _))
        {
            return false;
        }

        // moveInput carries walkSpeed; taking it out again lets the probes reach as far for a
        // walker as for a runner: a length of 0.5 at walkSpeed 0.5 becomes 1.
        direction /= walkSpeed;
        if (checkForStairAdherenceSystem)
        {
            askStairs(direction);
        }

        float lowest = stairAdherenceSystemDetected ? currentStairAdherenceSystemMinValue : stairsMinValue;
        float highest = stairAdherenceSystemDetected ? currentStairAdherenceSystemMaxValue : stairsMaxValue;
        float adherence = stairAdherenceSystemDetected ? currentStairAdherenceSystemAdherenceValue : stairsGroundAdherence;
        // A direction of length 1 across the character's up moves the probe 0.49 ahead and 0.02
        // down: up and 0.5 ahead make 1.12, cut to 1.1.
        Vector3 ahead = (Transform.Up + (direction * maxStairsRayDistance)).ClampLength(1.1f) - Transform.Up;
        if (!probe(ahead, rayDistance - 0.2f, out RayHit hit))
        {
            stairStepDetected = false;
            return false;
        }

        float height = Transform.ToLocalPoint(hit.Point).Y;
        // A step 0.22 high lies between 0.2 and 0.25 and is detected. As the body rises the height
        // shrinks below the minimum, so the flag holds until less than 0.02 is left.
        stairStepDetected |= height > 0f && height >= lowest && height <= highest;
        if (!stairStepDetected)
        {
            return false;
        }

        hitPoint = hit.Point;
        // Walking softens the lift: adherence 8 at walkSpeed 0.5 becomes 8 * 0.8 = 6.4, and from
        // 0.7 up it is whole. Without the animator even the stairs' own value is passed over.
        currentGroundAdherence = !usingAnimator ? noAnimatorStairsGroundAdherence
            : walkSpeed < 1f ? adherence * Maths.Clamp01(walkSpeed + 0.3f)
            : adherence;
        stairStepDetected = MathF.Abs(height) >= 0.02f;
        return true;
    }

    private void askStairs(Vector3 direction)
    {
        SceneObject? surface = probe(direction, rayDistance - 0.2f, out RayHit hit) ? hit.Object : null;
        // The components are looked up only when the surface changes; until then the last answer
        // holds.
        if (surface == currentTargetDetected)
        {
            return;
        }

        currentTargetDetected = surface;
        stairAdherenceSystemDetected = false;
        // The surface ahead answers first, then the one underfoot; with nothing ahead, neither
        // counts.
        if ((surface?.Get<stairAdherenceSystem>() ?? currentSurfaceBelowPlayer?.Get<stairAdherenceSystem>()) is { } stairs && surface != null)
        {
            if (stairs.modifyStairsValuesOnPlayer)
            {
                stairs.setStairsValuesOnPlayer(this);
            }

            stairAdherenceSystemDetected = true;
        }
    }

    private bool probe(Vector3 offset, float length, out RayHit hit) =>
        Physics.RayCast(rayPos + offset, -Transform.Up, out hit, length, layer);
}
