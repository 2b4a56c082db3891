namespace Tarnwick.Game;

/// <summary>What all parts of a <see cref="playerController"/> work with.</summary>
public abstract class characterPart : ComponentPart<playerController>
{
    protected Rigidbody body => Owner.body;

    protected CapsuleCollider shape => Owner.shape;

    /// <summary>The eye of the camera.</summary>
    protected Transform view => Owner.view;

    /// <summary>What turns with the camera and stands upright.</summary>
    protected Transform cameraRig => Owner.playerCameraTransform.OrNull() ?? Transform;

    /// <summary>The length of this physics step for the character, which may keep its pace in slow motion.</summary>
    protected float stepTime => Owner.stepTime;
}
