/*
 * Holds the speeds by which cameraLook multiplies its look input while lookingAtTarget is set.
 */
namespace Tarnwick.Game;

/// <summary>Looking at targets, and aim assist.</summary>
public sealed class cameraTargets : ComponentPart<playerCamera>
{
    public Transform? lookAtTargetTransform;
    public bool lookAtTargetEnabled;
    public float lookAtTargetSpeed;
    /// <summary>
    /// Takes over from lookAtTargetSpeed once the camera points within half a degree of the wanted
    /// direction, outside the 2.5D view.
    /// </summary>
    public float lookCloserAtTargetSpeed = 3f;
    public float lookAtTargetSpeed2_5dView = 5f;
    public float maxDistanceToFindTarget;

    public bool lookingAtTarget { get; private set; }

    [Outline("turning to targets, and aim assist")]
    public bool isPlayerLookingAtTarget() => lookingAtTarget;

    [Outline("turning to targets, and aim assist")]
    public void setLookAtTargetEnabledState(bool state) => lookAtTargetEnabled = state;
}
