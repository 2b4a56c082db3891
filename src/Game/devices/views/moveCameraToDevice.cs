namespace Tarnwick.Game;

/// <summary>Brings the player's camera to a place before the device, such as its screen, as long as the device is used.</summary>
public sealed partial class moveCameraToDevice : deviceMover
{
    /// <summary>Devices are built to be seen whole in a picture of this shape, and half a screen is narrower.</summary>
    private const float WholeDevice = 4f / 3f;

    private const float SecondsToRead = 1.5f;

    /// <summary>Off, the player is held, but the camera stays where it is.</summary>
    public bool cameraMovementActive = true;

    /// <summary>Where the camera looks from, along its z axis.</summary>
    public SceneObject? cameraPosition;

    /// <summary>Moves only the camera, for a view within a device that another one holds the player for.</summary>
    [BeginsAnew("said anew whenever somebody uses it")] public bool secondMoveCameraToDevice;
    public bool unlockCursor = true;

    /// <summary>Hands that hold a weapon before the eyes don't stay in the picture of the device.</summary>
    public bool disableWeaponsCamera;
    public bool disablePlayerHUDWhileUsing;

    /// <summary>Afterwards the player stands where the camera was.</summary>
    public bool alignPlayerWithCameraPositionOnStopUseDevice;
    public bool carryWeaponOnLowerPositionActive;

    [Part] internal readonly viewAfterDevice after = new();
    [Part] internal readonly lookTargetAtDevice lookTarget = new();
    [Part] internal readonly handAtDevice hand = new();

    /// <summary>Of a player who sees nothing but the device: a blow brings him back, else he would die unawares.</summary>
    private watchedLife? life;
    private bool isFreelyUsed;
    private Transform? cameraParentTransform;
    private bool wasHome;
    private Transform? camera;

    /// <summary>It was stopped on its way, and hangs here though nobody uses the device.</summary>
    private bool isLeftHere;
    private SwitchedOff weaponsPicture;

    public bool movingCamera { get; private set; }

    public bool isCameraMoving() => movingCamera;

    public void hasSecondMoveCameraToDevice() => secondMoveCameraToDevice = true;

    public override void moveCamera(bool state)
    {
        if (state == deviceEnabled)
        {
            if (!state && isLeftHere)
            {
                fetchCamera();
            }

            return;
        }

        deviceEnabled = state;
        if (cameraMovementActive && unlockCursor && !secondMoveCameraToDevice)
        {
            devices.OrNull()?.use.tellLook(state);
        }

        if (state)
        {
            begin();
        }
        else
        {
            end();
        }

        glideOn();
    }

    /// <summary>
    /// The camera stays where it is now, and the player is free. He has his picture back as soon as he moves, or when the use ends.
    /// </summary>
    public void stopMovement()
    {
        stopGlide();
        isLeftHere = deviceEnabled && camera.IsAlive() && camera.Parent == cameraPosition.OrNull()?.Transform;
        if (deviceEnabled)
        {
            showKeys(false);
            letPlayerGo();
        }

        movingCamera = deviceEnabled = false;
        widen(float.PositiveInfinity);
    }

    /// <summary>The player walks about while the device is used, with the weapon down and a mark where he points.</summary>
    [ActsOnce, BeginsAnew("whoever stands here still does")]
    public void enableFreeInteractionState() => setFreeInteraction(true);

    [ActsOnce, BeginsAnew("whoever stands here still does")]
    public void disableFreeInteractionState() => setFreeInteraction(false);

    /// <summary>Whoever uses it reads this for a moment: how far he is, or what he has done.</summary>
    [ActsOnce]
    public void tellUser(string words) => devices.OrNull()?.messages.checkShowObjectMessage(words, SecondsToRead);

    public void setCurrentPlayerUseDeviceButtonEnabledState(bool state) => devices.OrNull()?.setUseDeviceButtonEnabledState(state);

    protected override void OnFrame()
    {
        base.OnFrame();
        if (deviceEnabled && life?.isHit() == true)
        {
            endUse();
        }

        hand.stay();
        if (isLeftHere && character.OrNull() is { } player && player.isFree(claims.legs | claims.view)
            && (player.playerUsingInput || rig.OrNull()?.look.lookAxes.Length() > 0f))
        {
            fetchCamera();
        }
    }

    protected override void OnDisable()
    {
        disableFreeInteractionState();
        base.OnDisable();
    }

    private protected override void finishAtOnce()
    {
        stopGlide();
        lookTarget.finishAtOnce();
        movingCamera = false;
        if (camera.IsAlive())
        {
            camera.LocalPosition = Vector3.Zero;
            camera.LocalRotation = Quaternion.Identity;
            widen(float.PositiveInfinity);
        }
    }

    private void glideOn()
    {
        if (camera.IsAlive() && cameraMovementActive)
        {
            lookTarget.move(character.OrNull()?.Get<headTrack>(), deviceEnabled ? cameraPosition.OrNull()?.Transform : null);
            if (glides)
            {
                startGlide(adjustCamera(camera));
            }
            else
            {
                finishAtOnce();
            }
        }
    }

    /// <summary>Unless somebody else has taken it from here.</summary>
    private void fetchCamera()
    {
        isLeftHere = false;
        if (camera.IsAlive() && camera.Parent == cameraPosition.OrNull()?.Transform)
        {
            findHome();
            camera.Parent = cameraParentTransform.OrNull() ?? camera.Parent;
            glideOn();
        }
    }

    private void findHome()
    {
        if (wasHome && rig.OrNull() is { } eyes)
        {
            // A zone may have given the player another view meanwhile.
            cameraParentTransform = eyes.slide.home;
        }
    }

    private void begin()
    {
        isLeftHere = false;
        if (secondMoveCameraToDevice)
        {
            character.OrNull()?.occupy(this, claims.headBob, interrupt: endUse);
        }
        else
        {
            hideWeapons();

            // Who only stands there and works asks for a pause to have one, and not to stand there in vain.
            bool isLookedAt = cameraMovementActive || unlockCursor;
            holdPlayer((isLookedAt ? claims.device : claims.device & ~claims.pauseKey) | claims.overlays
                | (unlockCursor ? claims.cursor | claims.gamepadCursor : claims.none)
                | (disablePlayerHUDWhileUsing ? claims.hud : claims.none));
            hand.begin(character);
            life = disablePlayerHUDWhileUsing && cameraMovementActive && character.OrNull()?.Get<health>() is { } own
                ? new watchedLife(own) : null;
        }

        hidePrompt();
        camera = view.OrNull()?.Transform;
        if (cameraMovementActive && camera.IsAlive() && cameraPosition.IsAlive())
        {
            showKeys(true);
            cameraParentTransform = camera.Parent;
            wasHome = cameraParentTransform == rig.OrNull()?.slide.home;
            camera.Parent = cameraPosition.Transform;
        }
    }

    private void end()
    {
        findHome();
        after.turnRig(rig);
        letPlayerGo();
        showKeys(false);
        if (cameraMovementActive && camera.IsAlive() && cameraParentTransform.IsAlive())
        {
            if (alignPlayerWithCameraPositionOnStopUseDevice && character.IsAlive())
            {
                viewAfterDevice.putBelow(camera.Position, character, rig);
            }

            if (camera.Parent == cameraPosition.OrNull()?.Transform || isHome(cameraParentTransform))
            {
                camera.Parent = cameraParentTransform;
            }
        }

        showPrompt();
    }

    /// <summary>A view within a device goes back to that of the device, unless that has taken the camera home already.</summary>
    private bool isHome(Transform place) => rig.OrNull() is { } own && place.IsAtOrBelow(own.Transform);

    /// <summary>As far as this step leads.</summary>
    private void widen(float step)
    {
        if (!secondMoveCameraToDevice && view is { } eye && eye.Aspect < WholeDevice)
        {
            eye.LeastAspect = Maths.MoveTowards(MathF.Max(eye.LeastAspect, eye.Aspect), deviceEnabled ? WholeDevice : 0f, step);
        }
    }

    private void letPlayerGo()
    {
        if (secondMoveCameraToDevice)
        {
            character.OrNull()?.release(this);
        }
        else
        {
            hand.end();
            releasePlayer(secondsToFootSteps: 0f);
            weaponsPicture.End();
            weaponsPicture = default;
        }
    }

    /// <summary>Before they are put away, which takes a moment.</summary>
    private void hideWeapons()
    {
        if (disableWeaponsCamera && weapons.OrNull() is { carryingWeaponInFirstPerson: true } carried)
        {
            weaponsPicture = SwitchedOff.Of(carried.weaponsCamera);
        }
    }

    private void setFreeInteraction(bool state)
    {
        if (carryWeaponOnLowerPositionActive && state != isFreelyUsed)
        {
            isFreelyUsed = state;
            character.OrNull()
                ?.playerInput.OrNull()?.pauseManager.OrNull()?.HUDInfoManager.OrNull()?.setFreeInteractionDeviceCursorActiveState(state);
            weapons.OrNull()?.setCarryWeaponInLowerPositionActiveState(state);
            character.OrNull()?.Get<grabObjects>()?.enableOrDisableGeneralCursor(!state);
        }
    }

    private Vector3 horizon => Physics.UpOf(character.OrNull()?.Object ?? Object);

    private IEnumerator<Wait> adjustCamera(Transform moved)
    {
        movingCamera = true;
        var way = new poseGlide(moved);
        do
        {
            yield return Wait.NextFrame;
            widen(Time.Delta * cameraMovementSpeed);
        }
        while (way.advance(Time.Delta * cameraMovementSpeed, Vector3.Zero, Quaternion.Identity, horizon));

        movingCamera = false;
        stopGlide();
    }
}
