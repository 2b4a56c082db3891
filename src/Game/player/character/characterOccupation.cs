namespace Tarnwick.Game;

/// <summary>Driving, and using devices.</summary>
public sealed class characterOccupation : characterPart
{
    private SceneObject? controlled;

    public bool canGetOnVehicles;
    public bool canDrive;

    public bool driving => !Owner.activity.isFree(claims.driving);

    public bool drivingRemotely { get; private set; }

    public SceneObject? currentVehicle { get; private set; }

    public bool usingDevice => !Owner.activity.isFree(claims.atDevice);

    /// <summary>He sits there himself.</summary>
    internal bool isInVehicle => driving && !drivingRemotely;

    /// <summary>In a vehicle, with eyes and hands for it.</summary>
    internal bool isAtWheel => driving && Owner.activity.isFree(claims.playerMenu | claims.dead);

    /// <summary>The thing in use can always be left: a vehicle only when no menu lies over it.</summary>
    internal bool canLeaveDevice => usingDevice && (!driving || Owner.activity.isFree(claims.playerMenu));

    public bool overridingElement { get; private set; }

    /// <summary>
    /// Where the player is for all that follows him, such as map and signs: in a vehicle driven from afar, a body that he controls, or
    /// here.
    /// </summary>
    public Transform presence =>
        (drivingRemotely ? currentVehicle : overridingElement ? controlled : null).OrNull()?.Transform ?? Owner.Transform;

    /// <summary>Away from the ground there: what he rides or controls may be on a wall, and he himself not.</summary>
    internal Vector3 upThere =>
        (driving ? currentVehicle : overridingElement ? controlled : null).OrNull()?.Get<Rigidbody>()?.Up ?? Owner.fall.currentNormal;

    /// <summary>Lasts as long as the vehicle, if nobody ends it sooner.</summary>
    public void setDrivingState(bool state, SceneObject? newVehicle)
    {
        currentVehicle = state ? newVehicle : null;
        if (state)
        {
            Owner.activity.occupations.put(new(
                nameof(setDrivingState), newVehicle.OrNull()?.Transform, claims.control | claims.hands | claims.driving,
                interrupt: () => setDrivingState(false, null)));
        }
        else
        {
            Owner.activity.occupations.remove(nameof(setDrivingState));
        }
    }

    /// <summary>On a seat, or at the controls from afar. Whoever he rode with before has let him out when this returns.</summary>
    internal void ride(Component seat, SceneObject vehicle, bool isRemote, claims what, Action interrupt)
    {
        Owner.activity.occupy(seat, what | claims.driving, interrupt);
        (currentVehicle, drivingRemotely) = (vehicle, isRemote);
    }

    internal void getOff(Component seat)
    {
        Owner.activity.release(seat);
        (currentVehicle, drivingRemotely) = (null, false);
    }

    public bool isPlayerDriving() => driving;

    public SceneObject? getCurrentVehicle() => currentVehicle.OrNull();

    public bool canCharacterGetOnVehicles() => canGetOnVehicles;

    public bool canCharacterDrive() => canDrive;

    public void setDrivingRemotelyState(bool state) => drivingRemotely = state;

    public bool isDrivingRemotely() => drivingRemotely;

    /// <summary>Hides the head from a camera inside it.</summary>
    public void changeHeadScale(bool state)
    {
        if (!drivingRemotely)
        {
            Owner.presence.hideHeadFromOwnEyes(state);
        }
    }

    /// <summary>For levels. Devices say who they are, see <see cref="characterActivity.occupy"/>.</summary>
    [ActsOnce]
    public void setUsingDeviceState(bool state) => Owner.activity.occupations.request(
        nameof(setUsingDeviceState), state ? claims.hands | claims.devices | claims.menus | claims.atDevice : claims.none);

    public bool isUsingDevice() => usingDevice;

    public void setOverridingElementState(bool state)
    {
        overridingElement = state;
        controlled = null;
    }

    /// <summary>The player is in control of another body, until <see cref="setOverridingElementState"/> ends it.</summary>
    internal void control(SceneObject body)
    {
        overridingElement = true;
        controlled = body;
    }

    public bool isOverridingElement() => overridingElement;
}
