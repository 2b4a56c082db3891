namespace Tarnwick.Game;

/// <summary>Takes the model off the character when it falls, and puts it back.</summary>
public sealed class ragdollSwitch : ComponentPart<ragdollActivator>
{
    /// <summary>Metres between two frames; whoever comes farther was carried there.</summary>
    private const float FarthestFall = 3f;

    /// <summary>Metres of the hips above the ground on which a body is laid.</summary>
    private const float Lying = 0.25f;

    private bool isLoose;
    private Vector3 lastHips;

    /// <summary>Metres a second that the hips fall at most. 0 makes the body float.</summary>
    public float maxRagdollVelocity = 15f;

    [NotLevelData] public double lastTimeRagdolled;

    /// <summary>The present way to get up follows a fall, not a death by animation.</summary>
    [BeginsAnew("tells of the last fall")] public bool previouslyRagdolled { get; private set; }

    /// <summary>Lets the body fall, or get up.</summary>
    [ActsOnce]
    public void enableOrDisableRagdoll(bool value)
    {
        if (!value)
        {
            if (Owner.currentState == ragdollActivator.ragdollState.ragdolled)
            {
                Owner.blend.setTransitionToAnimation();
            }
        }
        else if (Owner.currentState != ragdollActivator.ragdollState.ragdolled)
        {
            setTransitionToRagdoll();
        }
        else if (Owner.fall.sedateActive || Owner.playerState == ragdollActivator.healthState.dead)
        {
            Owner.body.colliderBodyParts.ForEach(part => part.Object.Tag = Owner.limbs.tagForColliders);
        }
    }

    /// <summary>The character goes where its body goes.</summary>
    internal void follow()
    {
        if (!Owner.body.rootMotion.IsAlive())
        {
            return;
        }

        stayInTheWorld(Owner.body.rootMotion);
        Transform.Position = Owner.body.rootMotion.Position;
        holdCharacter();
        if (Owner.body.hipsRigidbody.IsAlive() && Owner.body.hipsRigidbody is { Up: var up } hips
            && -Vector3.Dot(hips.Velocity, up) - maxRagdollVelocity is > 0f and var tooFast)
        {
            hips.Velocity += up * tooFast;
        }
    }

    /// <summary>It isn't the character that falls; it would land with all that speed when it is up.</summary>
    internal void holdCharacter() => Owner.mainRigidbody.OrNull()?.Velocity = Vector3.Zero;

    /// <summary>The body was put here, under a table or a ceiling, and didn't fall through that.</summary>
    internal void startFromHere() => lastHips = Owner.body.rootMotion.OrNull()?.Position ?? lastHips;

    /// <summary>Puts the whole body down on the ground there, as it lies. With a leg in the ground it would writhe.</summary>
    internal void lay(Vector3 ground, Vector3 up)
    {
        if (Owner.body.characterBody.IsAlive() && Owner.body.rootMotion.IsAlive())
        {
            Vector3 hips = Owner.body.rootMotion.Position;
            float below = Lying;
            foreach (Collider limb in Owner.body.colliderBodyParts)
            {
                below = limb.IsAlive()
                    ? MathF.Max(below, Vector3.Dot(hips - limb.Bounds.Centre, up) + limb.Bounds.ReachAlong(up))
                    : below;
            }

            Owner.body.characterBody.Transform.Position += ground + (up * below) - hips;
            Owner.body.rigidbodyBodyParts.ForEach(static part => part.OrNull()?.Velocity = Vector3.Zero);
        }
    }

    /// <summary>Puts the model back on the character, and the character where the model is.</summary>
    internal void putTogether()
    {
        if (Owner.body.characterBody.IsAlive())
        {
            // Down may have turned since it fell: the model would lean on its character for ever.
            Transform model = Owner.body.characterBody.Transform;
            (Vector3 place, Quaternion turn) = (model.Position, turnOf(model));
            Transform.SetPose(place, turn);
            model.SetPose(place, turn);
            model.SetParent(Owner.body.playerCOM.OrNull() ?? Transform, keepPose: true);
            isLoose = false;
        }
    }

    /// <summary>A spear that pinned the bones to a wall keeps them no longer.</summary>
    internal void takeBones()
    {
        if (Owner.body.rootMotion.IsAlive() && Owner.body.skeleton.IsAlive()
            && Owner.body.rootMotion.Parent != Owner.body.skeleton.Transform)
        {
            Owner.body.rootMotion.SetParent(Owner.body.skeleton.Transform, keepPose: true);
        }
    }

    /// <summary>Who is hidden while he lies there is hidden with his body.</summary>
    internal void showLoose(bool state)
    {
        if (isLoose)
        {
            Owner.body.characterBody.OrNull()?.SetActive(state);
        }
    }

    internal void forgetFall() => previouslyRagdolled = false;

    internal void leave()
    {
        if (isLoose)
        {
            takeBones();
            Owner.body.characterBody.OrNull()?.Destroy();
        }
    }

    /// <summary>A hard landing presses one limb after the other through thin ground, and the rest would follow it down for ever.</summary>
    private void stayInTheWorld(Transform hips)
    {
        Vector3 way = hips.Position - lastHips;
        if (way.Length() is > 0.01f and < FarthestFall && Owner.body.characterBody.IsAlive()
            && Physics.LookPast(Owner.body.characterBody.Transform, lastHips, way, out RayHit ground, way.Length(), Owner.layer)
            && ground.Collider.Body == null)
        {
            lay(ground.Point, ground.Normal);
        }

        lastHips = hips.Position;
    }

    /// <summary>Only what remains of a rotation when it stands upright.</summary>
    private Quaternion turnOf(Transform place) => upright.stand(place.Rotation, Physics.UpOf(Object));

    private void setTransitionToRagdoll()
    {
        Object.Get<IKSystem>()?.boarding.end();
        Owner.weight.begin();
        if (Owner.body.characterBody.IsAlive() && Owner.body.rootMotion.IsAlive())
        {
            Owner.body.characterBody.Transform.SetParent(null, keepPose: true);
            isLoose = true;
            Owner.body.rootMotion.SetParent(null, keepPose: true);
            Owner.body.characterBody.Transform.Rotation = turnOf(Owner.body.characterBody.Transform);
            Owner.body.rootMotion.SetParent(Owner.body.skeleton.OrNull()?.Transform, keepPose: true);
        }

        Owner.limbs.setKinematic(false);
        if (Owner.mainAnimator.IsAlive())
        {
            Owner.mainAnimator.Enabled = false;
        }

        lastHips = Owner.body.rootMotion.OrNull()?.Position ?? Transform.Position;
        previouslyRagdolled = true;
        Owner.leaveToPhysics();
        Owner.setDeadState(true, followHips: true);
        if (Owner.mainCollider.IsAlive())
        {
            Owner.mainCollider.Enabled = false;
        }

        Owner.healthManager?.setSliderVisibleState(false);
        lastTimeRagdolled = Time.Now;
    }
}
