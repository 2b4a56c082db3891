namespace Tarnwick.Game;

/// <summary>What a shot looks and sounds like.</summary>
public sealed class shotEffectSettings
{
    /// <summary>The muzzles. Each fires projectilesPerShoot projectiles a shot and uses one round.</summary>
    public List<Transform> projectilePosition = [];

    /// <summary>Template of an ejected shell.</summary>
    public SceneObject? shell;

    /// <summary>Where shells appear.</summary>
    public List<Transform> shellPosition = [];

    /// <summary>Force along the point's right axis.</summary>
    public float shellEjectionForce = 100f;

    /// <summary>One is chosen at random for each shell.</summary>
    public List<AudioClip> shellDropSoundList = [];

    /// <summary>Shells appear after a view-dependent delay.</summary>
    public bool useShellDelay;
    public float shellDelayThirdPerson;

    /// <summary>Seconds, first person.</summary>
    public float shellDelayFirsPerson;

    /// <summary>Shells are ejected when a reload starts instead of after each shot.</summary>
    public bool createShellsOnReload;

    /// <summary>The visible model.</summary>
    public SceneObject? weaponMesh;

    /// <summary>The body point the weapon hangs from in third person.</summary>
    public Transform? weaponParent;

    /// <summary>A shot plays the weapon's own fire animation.</summary>
    public bool useFireAnimation = true;

    /// <summary>Name of that animation clip.</summary>
    public string animation = "";

    /// <summary>The playback speed of the clip.</summary>
    public float animationSpeed = 1f;

    /// <summary>A reload plays reloadAnimationName.</summary>
    public bool useReloadAnimation;
    public string reloadAnimationName = "";
    public float reloadAnimationSpeed;

    /// <summary>After the fire animation has played forward it plays backward.</summary>
    public bool playAnimationBackward = true;

    /// <summary>Played when the reload action starts.</summary>
    public AudioClip? reloadSoundEffect;

    /// <summary>Played with the fire animation.</summary>
    public AudioClip? cockSound;

    /// <summary>The shot sound while a silencer is on.</summary>
    public AudioClip? silencerShootEffect;

    /// <summary>Shots play on pooled audio sources so that sounds overlap.</summary>
    public bool useSoundsPool;

    /// <summary>Pool size before reuse.</summary>
    [Within(0, 64), BeginsAnew("grows while many shots sound at once")] public int maxSoundsPoolAmount;

    /// <summary>Template of a pooled audio source.</summary>
    public SceneObject? weaponEffectSourcePrefab;

    /// <summary>Parent of the pooled sources.</summary>
    public Transform? weaponEffectSourceParent;

    /// <summary>Single weapon: shake the upper body on each shot.</summary>
    public bool shakeUpperBodyWhileShooting;

    /// <summary>Angle value handed over.</summary>
    public float shakeAmount;

    /// <summary>Speed value handed over.</summary>
    public float shakeSpeed;

    /// <summary>Dual weapon: same.</summary>
    public bool shakeUpperBodyShootingDualWeapons;
    public float dualWeaponShakeAmount;
    public float dualWeaponShakeSpeed;
    public bool useSoundOnDrawKeepWeapon;

    /// <summary>Played when the weapon becomes carried.</summary>
    public AudioClip? drawWeaponSound;

    /// <summary>Played when it is put away.</summary>
    public AudioClip? keepWeaponSound;

    /// <summary>A shot makes noise (not while the silencer is on).</summary>
    public bool useNoise;

    /// <summary>Radius of the noise signal and scale of the noise mark.</summary>
    public float noiseRadius;

    /// <summary>Growth speed of the noise mark.</summary>
    public float noiseExpandSpeed;

    /// <summary>Also send the noise signal to listeners.</summary>
    public bool useNoiseDetection;

    /// <summary>Layers searched for listeners.</summary>
    public LayerMask noiseDetectionLayer;

    /// <summary>A reload drops a copy of clipModel.</summary>
    public bool dropClipWhenReload;

    /// <summary>Where the dropped clip is created (position and rotation).</summary>
    public Transform? positionToDropClip;

    /// <summary>Template of the dropped clip.</summary>
    public SceneObject? clipModel;
}
