namespace Tarnwick.Game;

/// <summary>Throwing people out: by hard collisions, or on request.</summary>
[ActsOnce]
public sealed class vehicleEjection : ComponentPart<vehicleHUDManager>
{
    /// <summary>So long at least nobody strikes the vehicle that he jumped off, or that ran him over.</summary>
    private const float SecondsToGetClear = 1f;

    /// <summary>Metres a second.</summary>
    private const float Slow = 1f;

    /// <summary>Metres a second, away from the vehicle: nobody comes down on the roof, where friends would stay.</summary>
    private const float Aside = 4f;

    /// <summary>Metres a second: who sit behind each other fall to both sides, not onto each other, nor into what they rode.</summary>
    private const float Apart = 6f;

    public bool canEjectFromVehicle;

    /// <summary>Newton seconds, upwards: as many metres a second for a character of 1 kg.</summary>
    public float ejectPassengerFoce = 12f;

    /// <summary>Who is thrown out by a collision is hurt by it.</summary>
    public bool applyDamageToDriver;
    public bool useCollisionVelocityAsDamage;
    public float collisionDamageAmount;

    public void inputEject()
    {
        if (canEjectFromVehicle && Owner.boarding.driver is { } driver && !Owner.boarding.asksFirst(driver, driver.Transform.Position))
        {
            ejectFromVehicle();
        }
    }

    public void inputEjectWithFreeFloatingMode()
    {
        if (canEjectFromVehicle && Owner.boarding.isVehicleBeingDriven())
        {
            ejectFromVehicleWithFreeFloatingMode();
        }
    }

    public void ejectFromVehicle() => ejectAll(ejectPassengerFoce, floats: false);

    /// <summary>A player who is thrown out this way floats after a moment.</summary>
    public void ejectFromVehicleWithFreeFloatingMode() => ejectAll(ejectPassengerFoce, floats: true);

    /// <summary>Everybody flies out upwards, alive; whoever has lost the vehicle lands alive, too.</summary>
    internal void ejectAll(float force, bool floats, bool isLost = false)
    {
        if (Owner.IKDrivingManager?.loss is not { } loss)
        {
            return;
        }

        floats |= loss.activateFreeFloatingModeOnEject;
        Vector3 velocity = Owner.mainRigidbody?.Velocity ?? Vector3.Zero;
        foreach (SceneObject passenger in leaveAll())
        {
            passenger.Get<Rigidbody>()?.Velocity = velocity + aside(passenger);
            passenger.Get<playerController>()?.ejectPlayerFromVehicle(force);
            if (isLost)
            {
                passenger.Get<playerController>()?.pushes.save();
            }

            if (floats && passenger.Get<playerController>() is { usedByAI: false })
            {
                passenger.Get<gravitySystem>()?.setfreeFloatingModeOnStateWithDelay(loss.activateFreeFloatingModeOnEjectDelay, true);
            }
        }
    }

    /// <summary>To the side of his seat; from a seat in the middle straight up.</summary>
    private Vector3 aside(SceneObject passenger)
    {
        Vector3 right = Object.Transform.Right;
        float side = Vector3.Dot(passenger.Transform.Position - Object.Transform.Position, right);
        return MathF.Abs(side) > 0.1f ? right * (MathF.Sign(side) * Aside) : Vector3.Zero;
    }

    /// <summary>Everybody falls out of a vehicle that has hit something.</summary>
    internal void throwOut(Vector3 direction, float speed)
    {
        float side = Apart;
        foreach (SceneObject passenger in leaveAll(alsoFromAfar: false))
        {
            Vector3 push = direction * speed * 0.5f;
            ragdollActivator? body = passenger.Get<ragdollActivator>();
            Vector3 apart = aside(passenger) == Vector3.Zero ? Object.Transform.Right * side : Vector3.Zero;
            side = -side;
            body?.pushFullCharacter((push + apart) * vehicleBoarding.Tumble);
            if (body is { playerState: ragdollActivator.healthState.alive })
            {
                // Whoever looks through his own eyes flies off, too, but upright.
                passenger.Get<Rigidbody>()?.Velocity = push;
                passenger.Get<playerController>()?.ejectPlayerFromVehicle(0f);
            }

            body?.impacts.hurt(push.Length());
            if (applyDamageToDriver)
            {
                applyDamage.checkHealth(
                    Object, passenger, useCollisionVelocityAsDamage ? speed : collisionDamageAmount,
                    direction, passenger.Transform.Position, Object,
                    damageConstant: false, searchClosestWeakSpot: false);
            }
        }
    }

    /// <summary>Empties the seats where they are. Who drives from afar isn't here to be thrown out.</summary>
    internal List<SceneObject> leaveAll(bool alsoFromAfar = true)
    {
        List<SceneObject> thrown = [];
        foreach (SceneObject passenger in Owner.IKDrivingManager?.getPassengerGameObjectList() ?? [])
        {
            bool sitsHere = Owner.IKDrivingManager!.handover.find(passenger)!.passengerPhysicallyOnVehicle;
            if (sitsHere || alsoFromAfar)
            {
                Owner.boarding.getOff(passenger, passenger.Transform.Position);
            }

            if (sitsHere)
            {
                seatExits exits = Owner.IKDrivingManager.exits;
                passenger.Transform.Position = exits.findPlaceUnderRoof(passenger.Transform.Position) + exits.clear(passenger);
                thrown.Add(passenger);
            }
        }

        return thrown;
    }

    /// <summary>
    /// Getting off made the two solid to each other again. Whoever does so in the seat, or in motion, must first get clear.
    /// </summary>
    internal void letGo(SceneObject passenger, bool fromSeat)
    {
        if (fromSeat || Owner.mainRigidbody?.OwnVelocity.Length() > Slow)
        {
            StartRoutine(passThrough(passenger, fromSeat ? 0f : SecondsToGetClear));
        }
    }

    /// <summary>Somebody lies before the vehicle, which drives on instead of pushing him along.</summary>
    internal void driveOver(SceneObject victim) => StartRoutine(passThrough(victim, SecondsToGetClear));

    /// <summary>He may overtake what he leapt off, which brakes by itself.</summary>
    private static bool isTumbling(SceneObject who) => who.IsAlive() && who.Get<playerController>() is { isDown: true, isDead: false };

    /// <summary>What he leapt out of high up may come down right on him.</summary>
    private bool comesAfterHim => !Owner.boarding.isVehicleBeingDriven() && Owner.mainRigidbody?.OwnVelocity.Length() > Slow;

    private IEnumerator<Wait> passThrough(SceneObject who, float leastSeconds)
    {
        passage gap = new();
        gap.open(who, Object);
        try
        {
            yield return Wait.Seconds(leastSeconds);
            while (isTumbling(who) || comesAfterHim || !gap.isClear())
            {
                yield return Wait.NextFrame;
            }
        }
        finally
        {
            gap.close();
        }
    }
}
