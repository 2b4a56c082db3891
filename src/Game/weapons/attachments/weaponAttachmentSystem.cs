namespace Tarnwick.Game;

/// <summary>
/// The places of a weapon for sights, barrels, grips and lamps, and the menu in which players choose them. What an attachment changes, its
/// events say, for instance by the switches of the <see cref="playerWeaponSystem"/> beside this.
/// </summary>
public sealed partial class weaponAttachmentSystem : Component, IAnswersKeys
{
    public SceneObject? playerControllerGameObject;
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponSystem? weaponSystem { get => field.OrNull(); set; }
    [Partner] public IKWeaponSystem? IKWeaponManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public attachmentMenuParts? menuParts { get => field.OrNull(); set; }
    public List<attachmentPlace> attachmentInfoList = [];

    [Part] internal readonly attachmentMounts mounts = new();
    [Part] internal readonly attachmentCarrying carrying = new();
    [Part] internal readonly attachmentPickups pickups = new();
    [Part] internal readonly attachmentTriggers triggers = new();
    [Part] internal readonly attachmentEditor editor = new();
    [Part] internal readonly attachmentView view = new();
    [Part] internal readonly attachmentMenu menu = new();
    [Part] internal readonly attachmentLines lines = new();
    [Part] internal readonly attachmentButtons buttons = new();
    [Part] internal readonly attachmentHover hover = new();
    [Part] internal readonly attachmentSounds sounds = new();

    /// <summary>A found attachment is mounted at once.</summary>
    public bool setPickedAttachments = true;

    bool IAnswersKeys.isOn(string operation) => operation == nameof(useEventOnPressDown) && triggers.isOn;

    protected override void OnStart()
    {
        if (!weaponSystem.IsAlive() || !IKWeaponManager.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: weaponAttachmentSystem has no weapon; it is switched off");
            Enabled = false;
            return;
        }

        IKWeaponManager.setWeaponAttachmentSystem(this);
        mounts.setAttachmentInitialState();
    }

    protected override void OnFrame()
    {
        mounts.followView();
        editor.watch();
        if (editor.editingAttachments)
        {
            buttons.readNumberKeys();
            hover.look();
        }
    }

    /// <summary>The weapon and the camera have their places in this frame.</summary>
    protected override void OnAfterFrame()
    {
        view.move();
        lines.draw();
    }

    protected override void OnDisable() => editor.abandon();
}
