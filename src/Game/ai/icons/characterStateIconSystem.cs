namespace Tarnwick.Game;

/// <summary>Icons over a character or a turret that tell its mood, one at a time.</summary>
public sealed class characterStateIconSystem : Component, IViewFollower, ISavedProgress
{
    /// <summary>Metres from the camera to its player within which nobody reads anything over his head.</summary>
    private const float NearCamera = 1.6f;

    public List<characterStateInfo> characterStateInfoList = [];
    public AudioSource? mainAudioSource;

    /// <summary>Turrets have none; they show all icons of a state.</summary>
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }

    /// <summary>The dead have no mood.</summary>
    [Partner] public health? healthManager { get => field.OrNull(); set; }

    /// <summary>Whom the icons face; unless set, everybody who looks at them.</summary>
    public Transform? mainCameraTransform;

    private readonly List<MeshRenderer> shapes = [];
    private readonly List<Canvas> pictures = [];
    private bool wasInside;

    /// <summary>The mood is over. Only a change of view shows its icon again, not that he gets out of a car.</summary>
    private bool isOver;

    [BeginsAnew("a mood passes")] public characterStateInfo? currentCharacterState { get; private set; }

    private bool isDead => healthManager.IsAlive() && healthManager.dead;

    void IViewFollower.followView(bool firstPerson) => checkCharacterStateIconForViewChange();

    /// <summary>Shows the state of this name and hides all others.</summary>
    [ActsOnce]
    public void setCharacterStateIcon(string stateName)
    {
        bool isNews = characterStateInfoList.Exists(state => state.Name == stateName && !isShown(state));
        if (show(stateName) is { useSound: true } chosen && isNews)
        {
            playSound(chosen.stateClip);
        }
    }

    private characterStateInfo? show(string stateName)
    {
        if (isDead)
        {
            return null;
        }

        foreach (characterStateInfo state in characterStateInfoList)
        {
            if (state.Name != stateName)
            {
                enableOrDisableCharacterIcon(state, show: false);
            }
        }

        if (characterStateInfoList.Find(state => state.Name == stateName) is not { } chosen)
        {
            return null;
        }

        (currentCharacterState, isOver) = (chosen, false);
        chosen.lastTimeHidden = Time.Now;
        enableOrDisableCharacterIcon(chosen, show: true);
        return chosen;
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (currentCharacterState is { } state && !isOver)
        {
            kept.put("mood", state.Name);
            kept.put("since", Time.Since(state.lastTimeHidden));
        }
    }

    /// <summary>In the same moment he still has it, unless he has found another one by now.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (savedProgress.isSameMoment(Scene))
        {
            savedDeeds.endAfterLoading(this, () =>
            {
                if (currentCharacterState == null && show(kept.text("mood")) is { } state)
                {
                    state.lastTimeHidden = Time.Now - kept.number("since");
                }
            });
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    [ActsOnce]
    public void disableCharacterStateIcon()
    {
        isOver = true;
        foreach (characterStateInfo state in characterStateInfoList)
        {
            enableOrDisableCharacterIcon(state, show: false);
        }
    }

    /// <summary>First and third person have icons of their own.</summary>
    public void checkCharacterStateIconForViewChange()
    {
        if (currentCharacterState is { } state)
        {
            isOver = false;
            enableOrDisableCharacterIcon(state, show: true);
        }
    }

    public void enableOrDisableCharacterIcon(characterStateInfo state, bool show)
    {
        turnToViewers(state.iconGameObjectThirdPerson);
        bool isInside = wasInside = isTooNear(state);
        state.iconGameObjectThirdPerson.OrNull()?.SetActive(show && !isInside);
        state.iconGameObjectFirstPerson.OrNull()?.SetActive(show && (isInside || !playerControllerManager.IsAlive()));
    }

    /// <summary>
    /// From his own eyes, over his shoulder and with a wall behind him, a player reads it in the corner of his screen. In a film, nobody
    /// does.
    /// </summary>
    private bool isTooNear(characterStateInfo state) => playerControllerManager is { } body
        && (body.firstPersonActive || body.usingDevice
            || (state.iconGameObjectFirstPerson.IsAlive()
                && (body.isPlayerAiming() || isCameraNear(body) || !body.isFree(claims.overlays))));

    /// <summary>Changes back only when the camera is clearly farther away.</summary>
    private bool isCameraNear(playerController body) => body.playerCameraManager?.mainCamera.OrNull() is { } camera
        && body.head.OrNull() is { } head
        && Vector3.Distance(camera.Transform.Position, head.Position) < (wasInside ? NearCamera * 1.3f : NearCamera);

    private void turnToViewers(SceneObject? icon)
    {
        if (icon.IsAlive() && !mainCameraTransform.IsAlive())
        {
            shapes.Clear();
            icon.GetInChildren(shapes, includeInactive: true);
            shapes.ForEach(shape => shape.Turntable = icon.Transform);
            pictures.Clear();
            icon.GetInChildren(pictures, includeInactive: true);
            pictures.ForEach(picture => picture.Turntable = icon.Transform);
        }
    }

    [ActsOnce]
    public void playSound(AudioClip? sound)
    {
        if (sound != null)
        {
            mainAudioSource.OrNull()?.PlayOnce(sound);
        }
    }

    /// <summary>Whoever hears one step after the other wonders once.</summary>
    private static bool isShown(characterStateInfo state) =>
        (state.iconGameObjectThirdPerson.OrNull()?.IsActive ?? false) || (state.iconGameObjectFirstPerson.OrNull()?.IsActive ?? false);

    protected override void OnFrame()
    {
        if (currentCharacterState is not { } state)
        {
            return;
        }

        if (isDead)
        {
            disableCharacterStateIcon();
            currentCharacterState = null;
        }
        else if (state.hideAfterTime && Time.Now > state.lastTimeHidden + state.hideAfterTimeAmount)
        {
            enableOrDisableCharacterIcon(state, show: false);
            currentCharacterState = null;
        }
        else if (!isOver && wasInside != isTooNear(state))
        {
            enableOrDisableCharacterIcon(state, show: true);
        }
        else if (mainCameraTransform.IsAlive() && state.iconGameObjectThirdPerson is { } icon && icon.IsAlive() && icon.IsActive)
        {
            icon.Transform.Rotation = Rotation.Look(icon.Transform.Position - mainCameraTransform.Position, mainCameraTransform.Up);
        }
    }

    public sealed class characterStateInfo
    {
        public string Name = "";
        [BeginsAnew("a mood passes", Reach = AnewReach.All)] public SceneObject? iconGameObjectThirdPerson;

        /// <summary>Also shown while the character uses a device.</summary>
        [BeginsAnew("a mood passes", Reach = AnewReach.All)] public SceneObject? iconGameObjectFirstPerson;
        public bool hideAfterTime;
        public float hideAfterTimeAmount;
        public bool useSound;
        public AudioClip? stateClip;

        /// <summary>When it was last shown.</summary>
        [NotLevelData]
        public double lastTimeHidden;
    }
}
