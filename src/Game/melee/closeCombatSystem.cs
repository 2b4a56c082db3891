namespace Tarnwick.Game;

/// <summary>Fists and feet as weapons: turns presses into combos, and arms the limbs that strike.</summary>
public sealed partial class closeCombatSystem : Component, IAnswersKeys
{
    [Part] internal readonly comboCounter combo = new();
    [Part] internal readonly strikingLimbs limbs = new();
    [Part] internal readonly meleeHabits habits = new();
    [Part] internal readonly aimedBlows aim = new();
    [Part] internal readonly blowsInView view = new();
    [Part] internal readonly fightingStance stance = new();
    [Part] internal readonly stateChangeEvents changes = new();

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public Animator? animator { get => field.OrNull(); set; }
    public bool combatSystemEnabled;

    /// <summary>Fighting is what the character does now, and not shooting or using powers.</summary>
    public bool currentPlayerMode;

    public bool combatCanBeUsed { get; private set; }

    internal bool canKick => currentPlayerMode && combatSystemEnabled && playerControllerManager is { } character
        && character.isFree(claims.armed) && character.playerOnGround && !character.gravityPowerActive && hasFreeFeet(character);

    internal bool isStriking => combo.npunch + combo.nkick > 0;

    /// <summary>Also in the air, and while he strikes. The button that draws a weapon doesn't punch.</summary>
    bool IAnswersKeys.answers(string operation) =>
        (operation != nameof(inputPunch) || weaponsManager is not { trigger.drawsWeapon: true })
        && (isStriking || (currentPlayerMode && combatSystemEnabled
            && playerControllerManager is { } character && character.isFree(claims.armed) && hasFreeFeet(character)));

    public bool isCurrentPlayerMode() => currentPlayerMode;

    public void setCurrentPlayerMode(bool state)
    {
        currentPlayerMode = state;
        changes.checkEventsOnStateChange(state);
    }

    /// <summary>The press that draws a weapon is no blow, nor is one while the hands put one away or change it.</summary>
    public void inputPunch()
    {
        if (weaponsManager is not ({ hands.areArmed: true } or { hands.areStill: false }))
        {
            aim.begin(kicks: false);
            punch();
        }
    }

    public void inputKick()
    {
        aim.begin(kicks: true);
        kick();
    }

    [ActsOnce]
    public void punch() => combo.strike(kicks: false);

    [ActsOnce]
    public void kick() => combo.strike(kicks: true);

    public bool canUseCombat() => canKick && playerControllerManager!.isFree(claims.weapons);

    protected override void OnStart() => limbs.prepare();

    protected override void OnFrame()
    {
        combatCanBeUsed = canUseCombat();
        if (isStriking && playerControllerManager?.isFree(claims.body) == false)
        {
            // Whoever gets into his car in the middle of a kick would dent it.
            combo.disableCombat();
        }

        aim.turn();
        habits.run();
        combo.run();
        stance.show();
        view.strike();
        limbs.fadeTrails();
    }

    protected override void OnPose(Animator posed) => aim.placeLimbs(posed);

    internal bool canStrike(bool kicks) => kicks ? canKick : combatCanBeUsed;

    /// <summary>Also with a power in the hands, unless the button that kicks raises a shield.</summary>
    internal bool hasFreeFeet(playerController character) => character.isFree(claims.hands)
        && (character.isFree(claims.weapons)
            || (powersManager is { settings.shieldEnabled: false } powers && powers.mode.hasHandsAlone));
}
