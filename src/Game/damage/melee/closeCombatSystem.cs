/*
 * Turns presses for punches and kicks into blows, and works out each frame whether fighting is
 * possible. A press first lets `aim` turn the body, then has `combo` count the blow; `punch` and
 * `kick` do only the latter. Each frame the parts run in a fixed order: turning, combo, view,
 * trails.
 */
namespace Tarnwick.Game;

/// <summary>Fists and feet as weapons: turns presses into combos, and arms the limbs that strike.</summary>
public sealed partial class closeCombatSystem : Component
{
    [Part] internal readonly comboCounter combo = new();
    [Part] internal readonly strikingLimbs limbs = new();
    [Part] internal readonly meleeHabits habits = new();
    [Part] internal readonly aimedBlows aim = new();
    [Part] internal readonly blowsInView view = new();
    [Part] internal readonly stateChangeEvents changes = new();

    [Partner] public playerController? playerControllerManager;
    [Partner] public playerCamera? playerCameraManager;
    [Partner] public playerWeaponsManager? weaponsManager;
    [Partner] public Animator? animator;
    public bool combatSystemEnabled;

    /// <summary>Fighting is what the character does now, and not shooting or using powers.</summary>
    public bool currentPlayerMode;

    public bool combatCanBeUsed { get; private set; }

    /// <summary>
    /// `combo` sets one of the two to 0 at each blow, so the sum is the length of the running
    /// chain.
    /// </summary>
    internal bool isStriking => combo.npunch + combo.nkick > 0;

    public bool isCurrentPlayerMode() => currentPlayerMode;

    public void setCurrentPlayerMode(bool state)
    {
        currentPlayerMode = state;
        changes.checkEventsOnStateChange(state);
    }

    /// <summary>The press that draws a weapon is no blow.</summary>
    public void inputPunch()
    {
        // Without a weapons manager this compares null with true, so the fists still work.
        if (weaponsManager.OrNull()?.isUsingWeapons() != true)
        {
            aim.begin();
            punch();
        }
    }

    public void inputKick()
    {
        aim.begin();
        kick();
    }

    public void punch() => combo.strike(kicks: false);

    public void kick() => combo.strike(kicks: true);

    public bool canUseCombat() => currentPlayerMode && combatSystemEnabled && playerControllerManager.OrNull() is { } character && hasFreeFists(character);

    protected override void OnStart() => limbs.prepare();

    protected override void OnFrame()
    {
        // Set before the parts run and kept for the next press, when `aim.begin` reads it: until
        // the first frame it is false, and a press turns nobody.
        combatCanBeUsed = canUseCombat();
        aim.turn();
        combo.run();
        view.strike();
        limbs.fadeTrails();
    }

    private static bool hasFreeFists(playerController character) =>
        character.isFree(claims.hands | claims.weapons | claims.armed) && character.isPlayerOnGround() && !character.isGravityPowerActive();
}
