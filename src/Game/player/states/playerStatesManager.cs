namespace Tarnwick.Game;

/// <summary>
/// Knows the modes of a character: the player mode, which an input action changes, and the control mode, which a menu chooses. It brings
/// the character into a neutral state before something else takes it over.
/// </summary>
public sealed partial class playerStatesManager : Component
{
    public List<audioSourceInfo> audioSourceList = [];
    [Partner] public menuPause? pauseManager;
    [Partner] public playerController? playerManager;
    [Partner] public playerCamera? playerCameraManager;
    [Partner] public playerWeaponsManager? weaponsManager;
    [Partner] public otherPowers? powersManager;
    [Partner] public scannerSystem? scannerManager;
    [Partner] public gravitySystem? gravityManager;
    [Partner] public closeCombatSystem? combatManager;
    [Partner] public IKSystem? IKSystemManager;
    [Partner] public usingDevicesSystem? usingDevicesManager;
    [Partner] public overrideElementControlSystem? overrideElementManager;
    [Partner] public headBob? headBobManager;
    [Partner] public damageInScreen? damageInScreenManager;
    [Partner] public jetpackSystem? jetpackSystemManager;

    [Part] internal readonly playerModes modes = new();
    [Part] internal readonly controlModes controls = new();
    [Part] internal readonly neutralState neutral = new();
    [Part] internal readonly componentSwitches switches = new();

    /// <summary>The first sound source of that name; sounds of damage, objectives and routes come from it.</summary>
    public AudioSource? getAudioSourceElement(string name) => audioSourceList.Find(source => source.audioSourceName == name)?.audioSource.OrNull();

    /// <summary>Ends driving from afar, and the control of another object.</summary>
    public void disableVehicleDrivenRemotely()
    {
        if (playerManager.OrNull()?.isDrivingRemotely() ?? false)
        {
            usingDevicesManager.OrNull()?.useDevice();
        }

        if (playerManager.OrNull()?.isOverridingElement() ?? false)
        {
            overrideElementManager.OrNull()?.stopOverride();
        }
    }

    protected override void OnStart()
    {
        modes.start();
        controls.start();
    }

    public sealed class audioSourceInfo
    {
        public string audioSourceName = "";
        public AudioSource? audioSource;
    }

    public sealed class playerMode
    {
        public string nameMode = "";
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
