namespace Tarnwick.Game;

/// <summary>Fades from how the body lay to the animation that gets it up, without a jerk.</summary>
public sealed class poseBlend : ComponentPart<ragdollActivator>
{
    /// <summary>Metres below the hips in which the ground is looked for.</summary>
    private const float GroundReach = 2f;

    /// <summary>Metres below the hips of whoever lies. What is deeper doesn't bear him.</summary>
    private const float Lying = 0.5f;

    /// <summary>Metres above the feet of whoever gets up.</summary>
    private const float Knee = 0.4f;

    private Vector3 ragdolledHipPosition;
    private Quaternion ragdolledHipRotation;
    private Vector3 ragdolledHeadPosition;
    private Vector3 ragdolledFeetPosition;

    /// <summary>Where he lay on his ground, and where that has taken him so far.</summary>
    private GroundPlace bed;
    private (Vector3 Place, Quaternion Turn) before;

    /// <summary>Seconds until the animation alone is seen.</summary>
    [Within(0, 60)] public float ragdollToAnimationBlendTime = 0.5f;

    /// <summary>So long the animated body is still put where the ragdoll lay.</summary>
    public float animationToGetUpTransitionTime = 0.05f;

    [NotLevelData] public double ragdollingEndTime = -1;

    /// <summary>Physics hands the body over to the animation.</summary>
    [ActsOnce]
    public void setTransitionToAnimation()
    {
        Owner.model.takeBones();
        standWhereBodyFell();
        bed = Ground.Of((Owner.body.hipsRigidbody.OrNull() ?? (Component)Owner).Object).Mark(Transform);
        before = (bed.Position, bed.Rotation);
        Owner.limbs.setKinematic(true);
        ragdollingEndTime = Time.Now;
        if (Owner.mainAnimator.IsAlive())
        {
            Owner.mainAnimator.Enabled = true;
        }

        Owner.fadeToAnimation();
        foreach (ragdollBody.bodyPart part in Owner.body.bodyParts)
        {
            if (part.transform.IsAlive())
            {
                (part.storedPosition, part.storedRotation) = (part.transform.Position, part.transform.LocalRotation);
            }
        }

        if (!Owner.body.rootMotion.IsAlive())
        {
            return;
        }

        (ragdolledHipPosition, ragdolledHipRotation) = (Owner.body.rootMotion.Position, Owner.body.rootMotion.Rotation);
        ragdolledHeadPosition = headPlace();
        ragdolledFeetPosition = feetPlace();
        Owner.mainAnimator
            ?.SetBool(isOnItsBack(Owner.body.rootMotion) ? Owner.rise.getUpFromBackName : Owner.rise.getUpFromBellyName, true);
    }

    /// <summary>Each frame, after the animation has posed the bones.</summary>
    internal void blendPose()
    {
        rideAlong();
        float passed = Time.Since(ragdollingEndTime) - animationToGetUpTransitionTime;
        Vector3 up = Physics.UpOf(Object);
        if (findEdges(Transform.Position + (up * Knee), up, out _))
        {
            Owner.model.holdCharacter();
        }

        if (passed <= 0f)
        {
            placeUnderRagdoll();
        }

        float blend = Maths.Clamp01(1f - (passed / ragdollToAnimationBlendTime));
        foreach (ragdollBody.bodyPart part in Owner.body.bodyParts)
        {
            // No clip poses the root above the hips: it would stay turned, and the figure would face another way than its character.
            if (!part.transform.IsAlive() || part.transform.Object == Owner.body.characterBody
                || part.transform.Object == Owner.body.skeleton)
            {
                continue;
            }

            if (part.transform == Owner.body.rootMotion)
            {
                part.transform.SetPose(
                    Vector3.Lerp(part.transform.Position, part.storedPosition, blend),
                    Rotation.Slerp(part.transform.Rotation, ragdolledHipRotation, blend));
            }
            else
            {
                // Relative to its bone: no clip poses a weapon, and it would stay turned away from the hands.
                part.transform.LocalRotation = Rotation.Slerp(part.transform.LocalRotation, part.storedRotation, blend);
            }
        }

        if (blend == 0f)
        {
            setPlayerToRegularState();
            stayBelowCeiling();
            Owner.leaveToAnimation();
        }
    }

    /// <summary>The character stands where its model got up.</summary>
    [ActsOnce]
    public void setPlayerToRegularState()
    {
        Owner.model.putTogether();
        Owner.renewMainCollider();
        Owner.cameraManager?.death(false, Owner.cameraFollowsBody);
        Owner.playerControllerManager?.pushes.land();
        Owner.rise.begin();
    }

    /// <summary>What he lies on goes on, and takes him along, with the pose that fades out.</summary>
    private void rideAlong()
    {
        (Vector3 place, Quaternion rotation) = (bed.Position, bed.Rotation);
        if ((place, rotation) == before)
        {
            return;
        }

        Quaternion turn = rotation * before.Turn.Inverse();
        if (Owner.body.characterBody.OrNull()?.Transform is { } model)
        {
            model.SetPose(carry(model.Position), turn * model.Rotation);
        }

        Transform.Position = carry(Transform.Position);
        (ragdolledHipPosition, ragdolledHipRotation) = (carry(ragdolledHipPosition), turn * ragdolledHipRotation);
        (ragdolledHeadPosition, ragdolledFeetPosition) = (carry(ragdolledHeadPosition), carry(ragdolledFeetPosition));
        foreach (ragdollBody.bodyPart part in Owner.body.bodyParts)
        {
            part.storedPosition = carry(part.storedPosition);
        }

        before = (place, rotation);

        Vector3 carry(Vector3 point) => place + turn.Rotate(point - before.Place);
    }

    /// <summary>Whoever rolled where he barely can't stand stays low, and can walk out.</summary>
    private void stayBelowCeiling()
    {
        if (!Owner.usedByAI && Owner.playerControllerManager is { headroom.isWedgedIn: true } character)
        {
            character.posture.crouchAtOnce();
        }
    }

    /// <summary>Down may be elsewhere where the body came to lie.</summary>
    private void standWhereBodyFell()
    {
        if (Owner.body.hipsRigidbody is { } hips && hips.IsAlive() && !hips.IsWeightless
            && !Maths.Approximately(hips.Up, Physics.UpOf(Object)))
        {
            Owner.gravityManager?.setNormal(hips.Up);
        }
    }

    /// <summary>The belly, in front of the hips, shows up.</summary>
    private bool isOnItsBack(Transform hips)
    {
        // Bones are modelled in any direction: the chest's side that the figure turns its face to decides.
        Animator? animator = Owner.mainAnimator;
        Vector3 right = animator?.Bone(HumanBone.RightUpperLeg) is { } leg && animator.Bone(HumanBone.LeftUpperLeg) is { } otherLeg
            ? leg.Position - otherLeg.Position
            : hips.Right;
        return Vector3.Cross(right, headPlace() - hips.Position) is var belly && Vector3.Dot(belly, Physics.UpOf(Object)) > 0f;
    }

    private Vector3 headPlace() => Owner.body.headTransform.OrNull()?.Position ?? Owner.body.rootMotion!.Position;

    private Vector3 feetPlace() => Owner.body.leftFootTransform.IsAlive() && Owner.body.rightFootTransform.IsAlive()
        ? (Owner.body.leftFootTransform.Position + Owner.body.rightFootTransform.Position) * 0.5f
        : Owner.body.rootMotion!.Position;

    private void placeUnderRagdoll()
    {
        if (!Owner.body.characterBody.IsAlive() || !Owner.body.rootMotion.IsAlive())
        {
            return;
        }

        Transform model = Owner.body.characterBody.Transform;
        Vector3 up = Physics.UpOf(Object);
        float turn = Maths.SignedAngleOnPlane(headPlace() - feetPlace(), ragdolledHeadPosition - ragdolledFeetPosition, up);
        model.TurnInWorld(up, turn);
        Vector3 place = model.Position + ragdolledHipPosition - Owner.body.rootMotion.Position;
        if (findGround(place + (ragdolledHipPosition - place).Along(up), up, out RayHit hit))
        {
            place += (hit.Point - place).Along(up);
        }

        model.Position = place;
    }

    /// <summary>Whoever lies over a gap is borne by its edges: he would get up in the midst of them, and fall.</summary>
    private bool findGround(Vector3 hips, Vector3 up, out RayHit ground) =>
        (Physics.Look(hips, -up, out ground, GroundReach, Owner.layer) && ground.Distance < Lying)
            || findEdges(hips, up, out ground)
            || Physics.Look(hips, -up, out ground, GroundReach, Owner.layer);

    /// <summary>No further apart than he is wide.</summary>
    private bool findEdges(Vector3 place, Vector3 up, out RayHit edge)
    {
        float width = (Owner.mainCollider.OrNull() as CapsuleCollider)?.Radius ?? 0f;
        return Physics.LookWide(place + (up * width), width, -up, out edge, Lying, Owner.layer);
    }
}
