namespace Tarnwick.Game;

/// <summary>A player at the controls of a turret.</summary>
public sealed class turretControl : ComponentPart<AITurret>
{
    /// <summary>Seconds from drawing the weapons to the first shot.</summary>
    private const float ReadyAfter = 0.6f;

    /// <summary>Where nothing is before it.</summary>
    private const float Far = 100f;

    /// <summary>What is nearer is in nobody's way: barrels would squint at it.</summary>
    private const float Near = 1.5f;

    /// <summary>Degrees for each 60th of a second with the stick at its end.</summary>
    public float inputRotationSpeed = 5f;

    /// <summary>The lowest and highest look.</summary>
    public Vector2 rangeAngleX;
    public float overrideRotationSpeed = 10f;
    public float raycastPositionRotationSpeed = 10f;

    /// <summary>What the turret aims at: a point before its eye, which goes to whatever is at the middle of the player's sight.</summary>
    public Transform? overridePositionToLook;

    /// <summary>From where the player looks; without one, from the eye.</summary>
    public Transform? sight { get => field.OrNull(); set; }

    private Vector2 currentLookAngle;
    private double lastTimeWeaponsActivated;
    private bool shootingWeapons;

    public bool controlOverriden { get; private set; }

    public bool weaponsActive { get; private set; }

    [ActsOnce]
    public void startOverride() => overrideTurretControlState(true);

    [ActsOnce]
    public void stopOverride() => overrideTurretControlState(false);

    [ActsOnce]
    public void overrideTurretControlState(bool state)
    {
        Vector3 look = (Transform.Rotation.Inverse() * Owner.aim.rayCastPosition!.Transform.Rotation).ToEuler();
        currentLookAngle = state ? new Vector2(look.Y, Maths.AngleDifference(0f, look.X)) : Vector2.Zero;
        shootingWeapons &= state;
        controlOverriden = state;
        Owner.targetManager!.pauseAI(state);
        Owner.aim.setSpeed(state ? overrideRotationSpeed : null);
        if (state)
        {
            Owner.weapons.deactivateWeapon();
        }
        else
        {
            // It goes on with whomever it was after, or puts away what the player had out.
            weaponsActive = false;
            Owner.setOnSpottedState(Owner.targetManager.onSpotted);
        }
    }

    public void inputSetShootState(bool state)
    {
        if (weaponsActive && Time.Now > lastTimeWeaponsActivated + ReadyAfter)
        {
            shootingWeapons = state;
        }
    }

    public void inputSetWeaponsState() => enableOrDisableWeapons(!weaponsActive);

    public void inputSetNextOrPreviousWeapon(bool next)
    {
        if (next)
        {
            Owner.weapons.chooseNextWeapon();
        }
        else
        {
            Owner.weapons.choosePreviousWeapon();
        }
    }

    public void enableOrDisableWeapons(bool state)
    {
        weaponsActive = state;
        if (state)
        {
            lastTimeWeaponsActivated = Time.Now;
            Owner.weapons.activateWeapon();
        }
        else
        {
            shootingWeapons = false;
            Owner.weapons.deactivateWeapon();
        }
    }

    internal void steer()
    {
        if (!controlOverriden || Owner.wreck.dead)
        {
            return;
        }

        Transform eye = Owner.aim.rayCastPosition!.Transform;
        SceneObject? aimedAt = findAim(eye);
        if (shootingWeapons)
        {
            Owner.fire.shootWeapon(aimedAt, overridePositionToLook, checkTargetOnRaycast: false);
        }

        Vector2 push = (Owner.overrideInput?.getTurn() ?? Vector2.Zero) * inputRotationSpeed;
        currentLookAngle = new Vector2(currentLookAngle.X + push.X, Maths.Clamp(currentLookAngle.Y - push.Y, rangeAngleX.X, rangeAngleX.Y));
        eye.Rotation = Rotation.Slerp(
            eye.Rotation, Transform.Rotation * Rotation.Euler(currentLookAngle.Y, currentLookAngle.X, 0f),
            Time.RealDelta * raycastPositionRotationSpeed);
        Owner.aim.lootAtTurretTarget(overridePositionToLook);
    }

    /// <summary>Returns what a missile may fly after: somebody, but no wall, or it would leave the aim for the wall's middle.</summary>
    private SceneObject? findAim(Transform eye)
    {
        Transform from = sight ?? eye;
        Vector3 start = from.Position + (from.Forward * (Vector3.Dot(eye.Position - from.Position, from.Forward) + Near));
        bool isHit = Physics.LookPast(Transform, start, from.Forward, out RayHit hit, Far, Owner.fire.layer);
        overridePositionToLook.OrNull()?.Position = isHit ? hit.Point : start + (from.Forward * Far);
        return isHit ? applyDamage.getPlaceToShootGameObject(hit.Object) : null;
    }
}
