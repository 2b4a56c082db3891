using System.Diagnostics.CodeAnalysis;

namespace Tarnwick.Game;

/// <summary>Uses the chosen thing.</summary>
public sealed class deviceUse : ComponentPart<usingDevicesSystem>
{
    /// <summary>Off, the use key does nothing; code may still use things. It is the level's own word.</summary>
    public bool useDeviceButtonEnabled = true;

    /// <summary>Those who have another use for the key, or none, as long as they have the player.</summary>
    private readonly List<Component> keyTakers = [];

    /// <summary>The eyes go to a device with keys, pieces or pictures, and come back from it.</summary>
    public AudioClip? closeLookSound;
    public AudioClip? endOfLookSound;

    private const float LookVolume = 0.4f;

    private SceneObject? objectToRemoveAferStopUse;
    private SceneObject? deviceInUse;

    /// <summary>The frame in which the key last let go of something: the same press takes nothing else.</summary>
    internal long answeredIn { get; private set; } = -1;

    /// <summary>Whoever does something else uses nothing, and leaves only what he uses.</summary>
    internal bool takesKey => hasKey
        && (Owner.playerControllerManager is not { } character || character.isFree(claims.devices) || character.occupation.canLeaveDevice);

    internal bool hasKey => useDeviceButtonEnabled && !keyTakers.Exists(static one => one.IsAlive());

    /// <summary>Takes the key from the player, or gives it back. What else keeps him from using things stays.</summary>
    internal void takeKey(Component who, bool state)
    {
        keyTakers.RemoveAll(one => one == who || !one.IsAlive());
        if (state)
        {
            keyTakers.Add(who);
        }

        Owner.pickups.forgetButton();
    }

    public void inputActivateDevice()
    {
        if (takesKey && !Owner.pickups.waitsForRelease)
        {
            answeredIn = isDragging ? Time.FrameCount : answeredIn;
            if (findDevice() is { } device)
            {
                use(device);
            }
            else if (!Owner.isDown)
            {
                Owner.choice.tellWhatIsTaken();
            }
        }
    }

    public void setUseDeviceButtonEnabledState(bool state)
    {
        useDeviceButtonEnabled = state;
        Owner.pickups.forgetButton();
    }

    [ActsOnce]
    public void useCurrentDevice(SceneObject objectToUse)
    {
        if (canUse(objectToUse))
        {
            Owner.choice.choose(objectToUse);
            use(objectToUse);
        }
    }

    /// <summary>Leaves the device that holds the character, whatever has come nearer since; else uses the chosen one.</summary>
    [ActsOnce]
    public void useDevice() => use(findDevice());

    internal void tellLook(bool begins) => Scene.Audio.PlayOnce(begins ? closeLookSound : endOfLookSound, LookVolume);

    /// <summary>Each frame. Whoever was torn away from a device doesn't leave it once more when something else holds him.</summary>
    internal void forgetLeft()
    {
        if (!isHeld && !bearsIt)
        {
            deviceInUse = null;
        }
    }

    /// <summary>Something that nobody used holds the character now, such as a seat in which a level put him.</summary>
    internal void forget() => deviceInUse = null;

    /// <summary>What he used takes its time, and holds him only now: he may stand before something else already.</summary>
    internal void beginLate(SceneObject device) => deviceInUse = device;

    /// <summary>What he drags is the thing that he used: the key lets go of it, whatever lies beside it.</summary>
    internal bool isDragging => dragged != null;

    internal SceneObject? dragged => bearsIt ? deviceInUse.OrNull() : null;

    private bool isHeld => Owner.playerControllerManager?.usingDevice ?? false;

    private bool bearsIt => Owner.playerControllerManager?.isFree(claims.load) == false;

    private SceneObject? findDevice() => (isHeld || bearsIt ? deviceInUse.OrNull() : null)
        ?? (Owner.parts.secundaryDeviceInfo?.device ?? Owner.choice.meant).OrNull();

    /// <summary>Nobody else has it, and nothing keeps him from using things.</summary>
    internal bool canUse([NotNullWhen(true)] SceneObject? device) =>
        device.IsAlive() && !Owner.choice.isTaken(device) && Owner.canUseDevices && !Owner.isDown;

    private void use(SceneObject? device)
    {
        if (!canUse(device))
        {
            return;
        }

        if (device.Get<vehicleHUDManager>() is { } hub)
        {
            Owner.ride.setCurrentVehicle(device);
            hub.currentPassenger = Object;
        }

        bool borne = bearsIt, isSomebody = applyDamage.isCharacter(device);
        Vector3 middle = device.Get<Collider>()?.Bounds.Centre ?? device.Transform.Position;
        Transform? handle = device.Get<deviceStringAction>()?.handle;
        Owner.choice.putLast(null);
        device.Send(Owner.setCurrentUserOnDeviceFunctionName, Object);
        device.Send(Owner.useDeviceFunctionName);
        deviceInUse = isHeld || (bearsIt && !borne) ? device : null;
        if (deviceInUse == null && !isSomebody)
        {
            Owner.hand.reachFor(middle, handle);
        }

        if (isHeld || !Owner.reach.existInDeviceList(device))
        {
            Owner.outline.checkIfSetOriginalShaderToPreviousDeviceFound(device);
        }
        else
        {
            Owner.outline.checkIfSetNewShaderToDeviceFound(device);
        }

        Owner.prompt.followUse(device);
        checkIfRemoveDeviceFromList();
        if (device.IsAlive() && device.Get<IKeepsOwnPrompt>() == null)
        {
            Owner.prompt.finishUse(device);
        }
    }

    /// <summary>This thing leaves the character's reach when it is no longer used.</summary>
    public void setObjectToRemoveAferStopUse(SceneObject objectToRemove) => objectToRemoveAferStopUse = objectToRemove;

    public void checkIfRemoveDeviceFromList()
    {
        if (objectToRemoveAferStopUse != null && Owner.choice.objectToUse == objectToRemoveAferStopUse
            && !isHeld)
        {
            Owner.reach.removeDeviceFromList(objectToRemoveAferStopUse);
            objectToRemoveAferStopUse = null;
            Owner.choice.forget();
            Owner.choice.getclosestDevice();
        }
    }
}
