/*
 * Ties together the parts that do a character's weapon duties; they reach each other and the
 * partner components through this class as their Owner. OnCreate collects the weapons and restores
 * progress, OnStart selects one, and OnFrame then drives the parts in a fixed order. Each frame
 * first takes note of changes around the character, then handles the selected weapon and the keys,
 * and last moves the hands on. The interfaces for keys, display, view and saving only ask or call
 * the parts.
 */
namespace Tarnwick.Game;

/// <summary>
/// The weapons that a character owns, carries and aims: draws them, puts them away, changes them, alone or as a pair. A weapon's own
/// <see cref="IKWeaponSystem"/> moves it, its <see cref="playerWeaponSystem"/> fires it. Each duty is a part of its own.
/// </summary>
[Order(-10)]
public sealed partial class playerWeaponsManager : Component, IHudPart, IViewFollower, ISavedProgress, IAnswersKeys
{
    /// <summary>
    /// Each partner getter turns a destroyed component into null, so callers need only a null check
    /// such as ?. and never meet a dead one.
    /// </summary>
    [Partner] public playerController? playerManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public headBob? headBobManager { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKManager { get => field.OrNull(); set; }
    [Partner] public upperBodyRotationSystem? upperBodyRotationManager { get => field.OrNull(); set; }
    [Partner] public headTrack? headTrackManager { get => field.OrNull(); set; }
    [Partner] public grabObjects? grabObjectsManager { get => field.OrNull(); set; }
    [Partner] public inventoryManager? playerInventoryManager { get => field.OrNull(); set; }
    [Partner] public usingDevicesSystem? usingDevicesManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public playerScreenObjectivesSystem? playerScreenObjectivesManager { get => field.OrNull(); set; }
    [Partner] public ragdollActivator? ragdollManager { get => field.OrNull(); set; }
    [Partner] public smartphoneDevice? phone { get => field.OrNull(); set; }
    public Collider? mainCollider;
    public gameManager? gameSystemManager;

    /// <summary>What the shots of all its weapons hurt, and where they leave marks.</summary>
    public LayerMask targetToDamageLayer;
    public LayerMask targetForScorchLayer;

    [Part] internal readonly weaponsHands hands = new();

    [Part] internal readonly weaponsBearer bearer = new();
    [Part] internal readonly weaponsClock clock = new();
    [Part] internal readonly weaponsActions actions = new();
    [Part] internal readonly weaponsSecondary secondary = new();
    [Part] internal readonly weaponsEffects effects = new();

    [Part] internal readonly weaponsRack rack = new();
    [Part] internal readonly weaponsChoice choice = new();
    [Part] internal readonly weaponsSlots slots = new();
    [Part] internal readonly weaponsPairing pairing = new();
    [Part] internal readonly weaponsStart start = new();

    [Part] internal readonly weaponsDrawing drawing = new();
    [Part] internal readonly weaponsHolstering holstering = new();
    [Part] internal readonly weaponsMode mode = new();
    [Part] internal readonly stateChangeEvents modeChanges = new();
    [Part] internal readonly weaponsView view = new();
    [Part] internal readonly weaponsInCorner corner = new();

    [Part] internal readonly weaponsAim aim = new();
    [Part] internal readonly weaponsAimLimits aimLimits = new();
    [Part] internal readonly weaponsAimedBody aimedBody = new();
    [Part] internal readonly aimAssist assist = new();
    [Part] internal readonly weaponsFieldOfView fieldOfView = new();
    [Part] internal readonly weaponsFreeFire freeFire = new();
    [Part] internal readonly weaponsTrigger trigger = new();
    [Part] internal readonly weaponsMarking marking = new();

    [Part] internal readonly weaponsPicking picking = new();
    [Part] internal readonly weaponsDropping dropping = new();
    [Part] internal readonly weaponsThrowing throwing = new();
    [Part] internal readonly weaponsEquipping equipping = new();
    [Part] internal readonly weaponsAmmunition ammunition = new();
    [Part] internal readonly weaponsSaving saving = new();

    [Part] internal readonly weaponsAttachments attachments = new();
    [Part] internal readonly weaponsModifiers modifiers = new();

    [Part] internal readonly weaponsCursor cursor = new();
    [Part] internal readonly weaponsDisplay display = new();
    [Part] internal readonly weaponsNotice notice = new();
    [Part] internal readonly weaponsTouch touch = new();

    /// <summary>No player steers it: no number keys and no swipes.</summary>
    public bool usedByAI => playerManager is { usedByAI: true };

    /// <summary>Only what the hands hold strikes, and all else needs hands that can hold a weapon: in deep water they can't.</summary>
    bool IAnswersKeys.answers(string operation) => drawing.isUsingWeapons()
        ? operation != nameof(inputHoldOrReleaseShootWeapon) || hands.held.any(canFire)
        : (weaponsActions.callForWeapon(operation) && bearer.holdsPhone)
            || (operation != nameof(inputWeaponMeleeAttack) && drawing.canUseWeapons());

    /// <summary>
    /// Aiming counts as on only with armed hands and a living player: the pressed state alone can
    /// outlast both.
    /// </summary>
    bool IAnswersKeys.isOn(string operation) => operation switch
    {
        nameof(inputActivateSecondaryActionOnPressDown) => secondary.isOn,
        nameof(inputStartOrStopAimWeapon) => aim.aimModeInputPressed && hands.areArmed && !bearer.playerIsDead,
        _ => false,
    };

    bool IHudPart.isOverlay => false;

    void IHudPart.showHudPart(bool state) => display.showAgain(state);

    /// <summary>
    /// The argument isn't used: checkTypeView asks the camera itself for the present view and does
    /// nothing if the weapons already hang there.
    /// </summary>
    void IViewFollower.followView(bool firstPerson) => view.checkTypeView();

    bool ISavedProgress.isForAllPlayers => true;

    void ISavedProgress.write(savedValues kept)
    {
        rack.write(kept);
        start.write(kept);
        saving.write(kept);
    }

    /// <summary>
    /// Has to cover the same parts as write; a part added to only one of the two would lose its
    /// progress.
    /// </summary>
    void ISavedProgress.read(savedValues kept)
    {
        rack.read(kept);
        start.read(kept);
        saving.read(kept);
    }

    /// <summary>
    /// Refuses only a weapon whose ammunition is empty and has no reserve. An empty magazine with a
    /// reserve passes, and so does a weapon without ammunition or without a firing system, because
    /// null doesn't match the pattern.
    /// </summary>
    private static bool canFire(IKWeaponSystem weapon) =>
        weapon.getWeaponSystemManager()?.weaponSettings.ammunition is not { isEmpty: true, hasReserve: false };

    public IKSystem? getIKSystem() => IKManager;

    public headBob? getHeadBobManager() => headBobManager;

    public playerScreenObjectivesSystem? getPlayerScreenObjectivesManager() => playerScreenObjectivesManager;

    /// <summary>
    /// The order matters: the weapons are collected before anything is applied or restored to them,
    /// and their places are remembered while the figure still stands upright, before its first
    /// pose.
    /// </summary>
    protected override void OnCreate()
    {
        // A manager set beforehand is kept; the scene is searched only if there is none or it was
        // destroyed.
        gameSystemManager = gameSystemManager.OrNull() ?? Scene.Find<gameManager>();
        mainCollider = mainCollider.OrNull() ?? Get<Collider>();
        rack.collect();
        view.rememberPlaces();
        saving.apply();
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        start.select();
        fieldOfView.rememberStart();
        slots.begin();
        start.handOverToInventory();
    }

    protected override void OnEnable()
    {
        // Before the start is done there is nothing to settle; afterwards, settle frees hands that
        // were stopped halfway through a movement.
        if (start.startInitialized)
        {
            mode.settle();
        }
    }

    /// <summary>
    /// Parts that notice losses and the state of the body run before the handling that relies on
    /// them. The hands advance last, so a change begun in this frame is already moved on in it.
    /// </summary>
    protected override void OnFrame()
    {
        start.noticeFrame();
        holstering.noticeLoss();
        bearer.look();
        touch.refresh();
        corner.advance();
        sway();
        // Handling needs a character that can move and weapons that are switched on. If either is
        // missing, the hands still advance below, so a weapon being put away gets to its place
        // after the mode was switched off.
        if (bearer.canMove && mode.weaponsModeActive && handleWeapons())
        {
            return;
        }

        hands.advance();
    }

    /// <summary>As smoothly as the view, and with all that it turns.</summary>
    private void sway()
    {
        // No sway while attachments are edited, the cursor is free or the character aims in third
        // person.
        if (hands.holdWeapon && !attachments.editingWeaponAttachments && cursor.cursorLocked && !aim.aimingInThirdPerson)
        {
            effects.sway();
        }
    }

    /// <summary>True if a number key started something, which then is all for this frame.</summary>
    private bool handleWeapons()
    {
        // Comes before the busy check, so a number key puts the phone away even if the rest of the
        // handling is then left out.
        if (bearer.holdsPhone && slots.isNumberPressed)
        {
            bearer.putPhoneAway();
        }

        if (!bearer.playerIsBusy())
        {
            // Without any available weapon there is nothing to select, aim or draw, and number
            // keys aren't read either.
            if (rack.anyWeaponAvailable)
            {
                if (hands.isAnythingSelected)
                {
                    handleSelected();
                }

                aim.aimAsSoonAsPossible();
                // Characters without a player never read number keys. A key that started something
                // ends the frame's handling, so neither start.draw nor start.finish runs, and
                // OnFrame leaves the hands for the next frame.
                if (!usedByAI && slots.readNumberKeys())
                {
                    return true;
                }

                start.draw();
            }
        }

        // Reached also by a busy character and by one without weapons, so the start can come to
        // its end for them too.
        start.finish();
        return false;
    }

    /// <summary>
    /// Runs for a selected weapon whether or not it is drawn; steps that need it in use check that
    /// for themselves.
    /// </summary>
    private void handleSelected()
    {
        if (drawing.isUsingWeapons())
        {
            marking.checkIfCanMarkTargets();
            drawing.keepUnused();
            aimLimits.stopInAir();
            freeFire.checkForDisableFreeFireModeAfterStopFiring();
            aimedBody.turnPivot();
        }

        // Firing on a marked target is checked only when aiming in third person or carrying in
        // first person. In any other state it has to be stopped, or fire that began by itself
        // would go on after the aim was lowered.
        if (aim.aimingInThirdPerson || drawing.carryingWeaponInFirstPerson)
        {
            marking.checkAutoShootOnTag();
        }
        else
        {
            marking.stopFiringByItself();
        }

        // Stands outside the checks for a drawn weapon, so the trigger also advances while the
        // selected weapon is still put away.
        trigger.advance();
        if (!usedByAI && drawing.isUsingWeapons())
        {
            actions.putAwayLate();
            touch.watch();
        }
    }
}
