/*
 * Plain data for one shake in one view; externalShakeListManager hands the first- or third-person
 * one to each headBob.
 */
namespace Tarnwick.Game;

/// <summary>How one shake moves a camera.</summary>
[CopiesFields]
public sealed partial class externalShakeInfo
{
    public Vector3 shakePosition;
    public Vector3 shakePositionSpeed;
    public float shakePositionSmooth;
    public Vector3 shakeRotation;
    public Vector3 shakeRotationSpeed;
    public float shakeRotationSmooth;
    public float shakeDuration;
    public bool decreaseShakeInTime;
    public float decreaseShakeSpeed;
    public bool useDelayBeforeStartDecrease;
    public float delayBeforeStartDecrease;
    public bool repeatShake;
    [Within(0, 10000)] public int numberOfRepeats;
    public float delayBetweenRepeats;
    public float externalShakeDelay;

    /// <summary>
    /// Needed beside the copying constructor, as externalShakeInfoListElement creates its shakes
    /// without arguments.
    /// </summary>
    public externalShakeInfo()
    {
    }

    /// <summary>
    /// All fields are value types, so later changes to either leave the other alone.
    /// </summary>
    public externalShakeInfo(externalShakeInfo other) => copyFields(other);
}
