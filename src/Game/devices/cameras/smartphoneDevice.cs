namespace Tarnwick.Game;

/// <summary>
/// A phone with a camera. Its photos go to the gallery beside it, solve a <see cref="cameraPerspectiveSystem"/>, and set off an
/// <see cref="eventObjectFoundOnCaptureSystem"/>. It does nothing while its object is off.
/// </summary>
public sealed class smartphoneDevice : Component, IAnswersKeys
{
    /// <summary>Metres below the top of the head, whether its owner stands or crouches.</summary>
    private const float BelowTop = 0.2f;
    private const float ArmLength = 0.45f;

    /// <summary>Metres that it needs round its eye: nearer to a wall it would see through it.</summary>
    private const float Width = 0.12f;

    private static readonly string[] Actions = ["Phone", "Take Photo", "Photo Album", "Zoom Photo"];

    private Routine? flashing;

    /// <summary>The last one that its owner came to is first.</summary>
    private readonly List<cameraPerspectiveSystem> riddles = [];
    private bool changingZoom;
    private int zoomDirection = -1;

    /// <summary>Carries the phone's camera. It looks where the player looks.</summary>
    public SceneObject? smartphoneCamera;

    /// <summary>Shown while the phone is on.</summary>
    public SceneObject? smartphoneScreenCanvas;
    public bool canMakePhotos;
    public bool usePhotoSound;
    public AudioClip? photoSound;
    public bool canUseFlash;
    public float flashDuration = 0.1f;
    public SceneObject? cameraFlash;
    public Transform? mainScreenCenter;
    public Transform? screenCenter;
    public bool canUseZoom;

    /// <summary>The widest field of view, in degrees.</summary>
    public float maxZoomAmout;
    public float minZoomAmount;
    public float zoomSpeed;

    /// <summary>What lies in the middle of a photo may answer it.</summary>
    public bool checkObjectFoundOnCapture;
    public LayerMask layerToCheckObjectFound;
    public float rayDistanceToCheckObjectFound;

    /// <summary>Left out, the phone's camera.</summary>
    public Transform? raycastTransform;
    public bool storeCapturesEnabled = true;
    public bool useEventOnCapture;
    public SceneEvent eventOnCapture = new();
    [Partner] public playerController? player { get => field.OrNull(); set; }

    /// <summary>The gallery; left out, the one on this object.</summary>
    public cameraCaptureSystem? cameraCaptureManager;

    public bool isActivated { get; private set; }

    /// <summary>It takes photos while it is on.</summary>
    bool IAnswersKeys.answers(string operation) => isActivated || (operation == nameof(changeSmartphoneState)
        && player?.weaponsManager is not { hands.areArmed: true, secondary.hasAction: true });

    bool IAnswersKeys.isOn(string operation) => isActivated && operation == nameof(changeSmartphoneState);

    public Camera? getSmarthphoneMainCamera() => smartphoneCamera.OrNull()?.Get<Camera>();

    [ActsOnce]
    public void turnOn() => setSmartphoneState(true);

    [ActsOnce]
    public void turnOff() => setSmartphoneState(false);

    /// <summary>Takes it out, and puts away a weapon for it, unless the press served that weapon.</summary>
    [ActsOnce]
    public void changeSmartphoneState()
    {
        if (player?.weaponsManager?.secondary.tookPress != true)
        {
            setSmartphoneState(!isActivated);
        }
    }

    [ActsOnce]
    public void setSmartphoneState(bool state)
    {
        isActivated = state && IsRunning && player?.activity.isFreeFor(this, claims.hands) != false;
        if (isActivated)
        {
            player?.occupy(this, claims.bothHands | claims.load, interrupt: turnOff);
        }
        else
        {
            player?.release(this);
        }

        changingZoom = false;
        cameraFlash.OrNull()?.SetActive(false);
        smartphoneScreenCanvas.OrNull()?.SetActive(isActivated);
        getSmarthphoneMainCamera()?.Enabled = isActivated;
    }

    [ActsOnce]
    public void takePhoto()
    {
        if (!canMakePhotos || !isActivated || getSmarthphoneMainCamera() is not { } view)
        {
            return;
        }

        if (usePhotoSound && Get<AudioSource>() is { } source)
        {
            Tarnwick_Utils.checkAudioSourcePitch(source);
            source.PlayOnce(photoSound);
        }

        if (canUseFlash)
        {
            StopRoutine(flashing);
            flashing = StartRoutine(flash());
        }

        if (storeCapturesEnabled)
        {
            (cameraCaptureManager.OrNull() ?? Get<cameraCaptureSystem>())?.takeCapture(view);
        }

        if (player.IsAlive())
        {
            findMeant(player.Transform.Position, view)?.checkCurrentPlayerPosition(player.Transform.Position, view.Transform, view);
        }

        Transform eye = raycastTransform.OrNull() ?? view.Transform;
        if (checkObjectFoundOnCapture
            && Physics.LookPast(
                player?.Transform, eye.Position, eye.Forward, out RayHit hit, rayDistanceToCheckObjectFound, layerToCheckObjectFound))
        {
            hit.Object.GetInParents<eventObjectFoundOnCaptureSystem>()?.callEventOnCapture();
        }

        changingZoom = false;
        if (useEventOnCapture)
        {
            eventOnCapture.Raise();
        }
    }

    /// <summary>For a key that is held: to and fro until it is let go.</summary>
    public void inputZoom(bool state) => changingZoom = isActivated && state;

    /// <summary>Starts zooming to and fro, or stops it.</summary>
    [ActsOnce]
    public void changeZoom() => changingZoom = isActivated && !changingZoom;

    [ActsOnce]
    public void rotateScreenToRight() => turnScreen(0f);

    [ActsOnce]
    public void rotateScreenToLeft() => turnScreen(180f);

    public void setCurrentPerspectiveSystem(cameraPerspectiveSystem perspective)
    {
        riddles.Remove(perspective);
        riddles.Insert(0, perspective);
    }

    public void removeCurrentPerspectiveSystem() => riddles.Clear();

    /// <summary>Its owner goes away from that riddle. The last one may still be solved from where he stands.</summary>
    internal void leave(cameraPerspectiveSystem riddle)
    {
        if (riddles.Count > 1)
        {
            riddles.Remove(riddle);
        }
    }

    public void setUseEventOnCaptureState(bool state) => useEventOnCapture = state;

    public void setStoreCapturesEnabledState(bool state) => storeCapturesEnabled = state;

    protected override void OnStart()
    {
        setSmartphoneState(false);

        // Players without a phone have no buttons for it.
        if (player?.playerInput.OrNull() is { } actions)
        {
            foreach (string action in Actions)
            {
                actions.setPlayerInputActionState(true, "Weapons", action);
            }
        }

        // It may be handed out right before a riddle.
        List<cameraPerspectiveSystem> all = [];
        Scene.FindAll(all);
        all.ForEach(riddle => riddle.welcome(this));
    }

    protected override void OnDisable() => setSmartphoneState(false);

    protected override void OnFrame()
    {
        if (canUseZoom && changingZoom && getSmarthphoneMainCamera() is { } view)
        {
            view.FieldOfView = Maths.Clamp(view.FieldOfView + (Time.Delta * zoomSpeed * zoomDirection), minZoomAmount, maxZoomAmout);
            zoomDirection = view.FieldOfView >= maxZoomAmout ? -1 : view.FieldOfView <= minZoomAmount ? 1 : zoomDirection;
        }
    }

    /// <summary>After the player's own view has its place.</summary>
    protected override void OnAfterFrame()
    {
        if (isActivated && player.IsAlive() && smartphoneCamera.IsAlive() && player.playerCameraManager.OrNull()?.aiming is { } aim)
        {
            aim.lead();
            Transform eyes = aim.eye;
            Transform body = player.Transform;
            Vector3 ahead = eyes.Forward.OnPlane(body.Up).Normalized(),
                head = body.Position + (body.Up * (player.shape.Height - BelowTop));
            float reach = Physics.FeelWide(player.shape, head, Width, ahead, out RayHit wall, ArmLength) ? wall.Distance : ArmLength;
            smartphoneCamera.Transform.SetPose(head + (ahead * reach), eyes.Rotation);
        }
    }

    /// <summary>Where riddles lie close together, a photo is meant for the one that it solves, or else nearly solves.</summary>
    private cameraPerspectiveSystem? findMeant(Vector3 place, Camera view)
    {
        riddles.RemoveAll(static riddle => !riddle.IsAlive() || riddle.captureTakenCorrectly);
        return riddles.Find(riddle => riddle.findFault(place, view.Transform, view) == null)
            ?? riddles.Find(riddle => riddle.findFault(place, view.Transform, view) is { Length: > 0 });
    }

    private void turnScreen(float angle)
    {
        mainScreenCenter.OrNull()?.LocalRotation = Rotation.Euler(0f, 0f, angle);
        screenCenter.OrNull()?.LocalRotation = Rotation.Euler(0f, 0f, angle);
    }

    private IEnumerator<Wait> flash()
    {
        cameraFlash.OrNull()?.SetActive();
        yield return Wait.Seconds(flashDuration);
        cameraFlash.OrNull()?.SetActive(false);
    }
}
