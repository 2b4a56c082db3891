namespace Tarnwick.Game;

/// <summary>A shield that costs energy as long as it is up. Projectiles stick in it, and fly back at those who sent them.</summary>
public sealed class powersShield : ComponentPart<otherPowers>
{
    /// <summary>Where what flies back goes to when nothing is aimed at.</summary>
    private const float FarAway = 500f;

    /// <summary>The cosine of the angle from its middle to its edge, as its bearer sees it.</summary>
    private const float EdgeOfShield = 0.64f;

    /// <summary>Keeps what the shield catches.</summary>
    public armorSurfaceSystem? armorSurfaceManager;
    public AudioClip? shieldUpSound;
    public AudioClip? shieldDownSound;

    /// <summary>What stuck in it flies back, or nothing did.</summary>
    public AudioClip? throwBackSound;
    public AudioClip? nothingCaughtSound;

    /// <summary>The player raised the shield, and no beam did.</summary>
    public bool activatedShield { get; private set; }

    /// <summary>It was up when the game was saved or a menu took his hands, and is again as soon as he has them.</summary>
    internal bool comesBack { get; set; }

    private SceneObject? shield => Owner.settings.shield;

    [ActsOnce]
    public void setShieldEnabledState(bool state) => Owner.settings.shieldEnabled = state;

    public void inputActivateShield()
    {
        if (Owner.mode.isReady)
        {
            activateShield();
        }
    }

    /// <summary>Raises the shield, or lowers it.</summary>
    [ActsOnce]
    public void activateShield()
    {
        if (activatedShield)
        {
            lower();
        }
        else if (Owner.settings.shieldEnabled && Owner.mode.canMove && !Owner.forceField.laserActive && shield.IsAlive())
        {
            if (Owner.energy.isThereEnergy())
            {
                change(true);
            }
            else
            {
                Owner.gun.sound(hasEnergy: false);
                Owner.display.refuse();
            }
        }
    }

    public void inputReturnProjectiles()
    {
        if (Owner.mode.isReady && activatedShield)
        {
            sound(armorSurfaceManager.OrNull()?.holdsSomething == true ? throwBackSound : nothingCaughtSound);
            shootEnemyProjectiles();
        }
    }

    /// <summary>Sends back what stuck in the shield.</summary>
    [ActsOnce]
    public void shootEnemyProjectiles()
    {
        Transform eye = Owner.sight.eye;
        Vector3 place = Owner.sight.find(out RayHit hit) ? hit.Point : eye.Position + (eye.Forward * FarAway);
        armorSurfaceManager.OrNull()?.throwProjectilesStored(place);
    }

    internal void begin()
    {
        if (armorSurfaceManager.IsAlive())
        {
            armorSurfaceManager.armorOwner = armorSurfaceManager.armorOwner.OrNull() ?? Object;
        }
    }

    internal void advance()
    {
        if (Time.Scale <= 0f)
        {
            // Whoever opens a menu under fire still stands behind it when he closes that.
            return;
        }

        if (comesBack && Owner.mode.canMove)
        {
            comesBack = false;
            raise(true);
        }

        if (!activatedShield)
        {
            return;
        }

        if (!Owner.settings.shieldEnabled || !Owner.mode.canMove || !Owner.mode.powersModeActive)
        {
            comesBack = !Owner.mode.canMove && Owner.playerControllerManager?.isFree(claims.playerMenu) == false;
            lower();
            return;
        }

        if (!Owner.energy.burn(Owner.shootsettings.powerUsedByShield))
        {
            // With the little that has come back it is gone at once: its bearer sees why.
            lower();
            Owner.display.refuse();
            return;
        }

        turn();
        turnBody(Owner.playerControllerManager is { playerUsingInput: false });
    }

    internal void lower()
    {
        if (activatedShield)
        {
            change(false);
        }
    }

    /// <summary>A blow meets the shield instead of its bearer, if whoever strikes stands before it.</summary>
    internal bool wardsOff(SceneObject? striker, Vector3 place)
    {
        if (!activatedShield || !striker.IsAlive() || !shield.IsAlive())
        {
            return false;
        }

        Vector3 up = Transform.Up, toStriker = (striker.Transform.Position - Transform.Position).OnPlane(up).Normalized();
        bool isBefore = Vector3.Dot(toStriker, shield.Transform.Forward.OnPlane(up).Normalized()) > EdgeOfShield;
        if (isBefore)
        {
            armorSurfaceManager.OrNull()?.answer(place, toStriker);
        }

        return isBefore;
    }

    /// <summary>A beam strikes: the shield stays, but not at the player's cost.</summary>
    internal void handOver() => hold(false);

    private void hold(bool state)
    {
        activatedShield = state;
        armorSurfaceManager.OrNull()?.Object.SetActive(state);
        if (!state)
        {
            turnBody(false);
        }
    }

    /// <summary>Who stands stands behind his shield. Who walks looks where he goes.</summary>
    private void turnBody(bool state) => Owner.playerControllerManager?.setLookInCameraDirectionState(state);

    private void change(bool state)
    {
        raise(state);
        sound(state ? shieldUpSound : shieldDownSound);
    }

    private void sound(AudioClip? clip) => Owner.shootsettings.shootZone.OrNull()?.Object.Get<AudioSource>()?.PlayOnce(clip);

    private void raise(bool state)
    {
        hold(state);
        shield.OrNull()?.SetActive(state);
        if (state)
        {
            turn();
        }
    }

    /// <summary>The shield is where the player looks, but never below his feet.</summary>
    private void turn()
    {
        Vector3 up = Transform.Up, ahead = Owner.sight.eye.Forward;
        if (Vector3.Dot(ahead, up) < 0f)
        {
            ahead = ahead.OnPlane(up);
        }

        if (shield.IsAlive() && ahead.LengthSquared() > 0.01f)
        {
            shield.Transform.Rotation = Rotation.Look(ahead, up);
        }
    }
}
