namespace Tarnwick.Game;

/// <summary>Lifts the weapon before it reaches into something.</summary>
public sealed class holdWall : ComponentPart<IKWeaponSystem>
{
    /// <summary>Metres that a wall has to be farther off than where it was found: steps and breath come and go.</summary>
    private const float Leeway = 0.1f;

    /// <summary>Seconds after a shot until walls count again in first person.</summary>
    public float timeToCheckSurfaceCollision = 0.4f;

    public bool surfaceDetected { get; private set; }

    public bool isWeaponSurfaceDetected() => surfaceDetected;

    /// <summary>In first person, shots are never in the way.</summary>
    public bool weaponCanFire() => !(surfaceDetected && (Owner.firing.OrNull()?.aimingInThirdPerson ?? false));

    /// <summary>A weapon that is only carried goes up, too, unless it hangs in one hand.</summary>
    internal void lookInThirdPerson()
    {
        IKWeaponSystem.IKWeaponInfo info = Owner.thirdPersonWeaponInfo;
        bool isMoved = Owner.strike.meleeAtacking || Owner.aim.aimingWeaponInProcess;
        bool isHeldUp = Owner.carry.aiming || !info.deactivateIKIfNotAiming;
        if (info.checkSurfaceCollision && isHeldUp && !isMoved)
        {
            look(Owner.poses.third);
        }
    }

    internal void lookInFirstPerson(playerWeaponsManager manager)
    {
        if (!Owner.firstPersonWeaponInfo.checkSurfaceCollision || Owner.run.weaponInRunPosition
            || Time.Now <= manager.lastTimeFired + timeToCheckSurfaceCollision)
        {
            return;
        }

        if (manager.carryWeaponInLowerPositionActive)
        {
            change(true);
        }
        else
        {
            look(Owner.poses.first);
        }
    }

    internal void forget()
    {
        if (surfaceDetected)
        {
            surfaceDetected = false;
            Owner.cursor.showWay();
        }
    }

    private void look(IKWeaponSystem.weaponPoses poses)
    {
        if (poses.surfaceCollisionRayPosition.OrNull() is not { } eye)
        {
            return;
        }

        float reach = poses.collisionRayDistance + (surfaceDetected ? Leeway : 0f);
        change(Physics.Look(eye.Position, eye.Forward, out RayHit hit, reach, Owner.layer)
            && !isSomebody(hit) && !isSomebodyInReach(eye.Position));
    }

    /// <summary>Who is pressed against a wall can still shoot whoever presses him.</summary>
    private bool isSomebodyInReach(Vector3 eye) =>
        Owner.carry.aiming && Owner.firing.OrNull() is { aimingInThirdPerson: true } gun && gun.aimLine.isAtSomebodyNear(eye);

    /// <summary>Neither is the own body a wall nor an enemy's: at arm's length shots count most.</summary>
    private bool isSomebody(in RayHit hit) => applyDamage.isCharacter(hit.Object)
        || (Owner.player.IsAlive() && hit.Collider.Transform.IsAtOrBelow(Owner.player.Transform));

    private void change(bool state)
    {
        if (state == surfaceDetected)
        {
            return;
        }

        surfaceDetected = state;
        Owner.cursor.showWay();
        bool isFirstPerson = Owner.poses.isFirstPerson, isAimed = !isFirstPerson && Owner.carry.aiming;
        if (isAimed && !Owner.pair.isUsingDualWeapon())
        {
            Owner.weaponsManager!.checkSetExtraRotationCoroutine(!state);
        }

        Owner.motion.startTo(state ? lifted(isFirstPerson) : isAimed ? Owner.poses.third.aimPosition : Owner.poses.carried,
            Owner.poses.view.collisionMovementSpeed);
    }

    private Transform? lifted(bool isFirstPerson)
    {
        IKWeaponSystem.weaponPoses poses = Owner.poses.current;
        return isFirstPerson && Owner.weaponsManager!.carryWeaponInLowerPositionActive && poses.lowerWeaponPosition.IsAlive()
            ? poses.lowerWeaponPosition
            : poses.surfaceCollisionPosition;
    }
}
