namespace Tarnwick.Game;

/// <summary>
/// Knows the modes of a character: the player mode, which an input action changes, and the control mode, which a menu chooses. It brings
/// the character into a neutral state before something else takes it over.
/// </summary>
public sealed partial class playerStatesManager : Component, ISavedProgress
{
    public List<audioSourceInfo> audioSourceList = [];
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public scannerSystem? scannerManager { get => field.OrNull(); set; }
    [Partner] public gravitySystem? gravityManager { get => field.OrNull(); set; }
    [Partner] public closeCombatSystem? combatManager { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKSystemManager { get => field.OrNull(); set; }
    [Partner] public usingDevicesSystem? usingDevicesManager { get => field.OrNull(); set; }
    [Partner] public overrideElementControlSystem? overrideElementManager { get => field.OrNull(); set; }
    [Partner] public headBob? headBobManager { get => field.OrNull(); set; }
    [Partner] public damageInScreen? damageInScreenManager { get => field.OrNull(); set; }
    [Partner] public jetpackSystem? jetpackSystemManager { get => field.OrNull(); set; }

    [Part] internal readonly playerModes modes = new();
    [Part] internal readonly controlModes controls = new();
    [Part] internal readonly neutralState neutral = new();
    [Part] internal readonly componentSwitches switches = new();

    /// <summary>The first sound source of that name; sounds of damage, objectives and routes come from it.</summary>
    public AudioSource? getAudioSourceElement(string name) =>
        audioSourceList.Find(source => source.audioSourceName == name)?.audioSource.OrNull();

    /// <summary>Ends driving from afar, and the control of another object.</summary>
    public void disableVehicleDrivenRemotely()
    {
        if (playerManager?.drivingRemotely ?? false)
        {
            usingDevicesManager?.useDevice();
        }

        if (playerManager?.overridingElement ?? false)
        {
            overrideElementManager?.stopOverride();
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        modes.write(kept);
        controls.write(kept);
    }

    void ISavedProgress.read(savedValues kept)
    {
        modes.read(kept);
        controls.read(kept);
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        modes.start();
        controls.start();
    }

    public sealed class audioSourceInfo
    {
        [EntryName] public string audioSourceName = "";
        public AudioSource? audioSource;
    }

    public sealed class playerMode
    {
        [EntryName] public string nameMode = "";
        public bool isCurrentState;
        public SceneEvent activatePlayerModeEvent = new();
        public SceneEvent deactivatePlayerModeEvent = new();
    }

    public sealed class playerControl
    {
        public string Name = "";
        public bool isCurrentState;
        public SceneEvent activateControlModeEvent = new();
        public SceneEvent deactivateControlModeEvent = new();
        public Texture? modeTexture;

        /// <summary>While it is active, nothing brings the regular mode back by itself.</summary>
        public bool avoidToSetRegularModeWhenActive;
    }
}
