/*
 * Holds the parts of the character's mind together and gives them their turn. OnCreate restores
 * what was saved; OnStart checks the partners, prepares the parts and puts the character in its
 * place. In OnFrame a target is chosen first, then alarm.onSpotted decides between attacking and
 * examining suspects. The parts reach one another through this object and share its state: the
 * sphere reports who comes and goes to known, and target chooses from known.enemies.
 */
namespace Tarnwick.Game;

/// <summary>
/// The brain of an AI character: whom it knows, sees, hears and suspects, whom it is after, and what it does about it. It moves through
/// <see cref="AINavMesh"/> and fights through the same components as a player.
/// </summary>
public sealed partial class findObjectivesSystem : Component, ISavedProgress
{
    /// <summary>
    /// With none it still chooses targets, but OnFrame ends before attack and suspicion.
    /// </summary>
    public AIAttackType attackType;

    /// <summary>Only things on these layers are ever noticed.</summary>
    public LayerMask layerToCheckTargets;

    [Partner] public AINavMesh? AINavMeshManager { get => field.OrNull(); set; }
    [Partner] public characterFactionManager? factionManager { get => field.OrNull(); set; }
    [Partner] public AIPatrolSystem? AIPatrolManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public usingDevicesSystem? usingDevicesManager { get => field.OrNull(); set; }

    [Part] internal readonly aiAcquaintances known = new();
    [Part] internal readonly aiSphere sphere = new();
    [Part] internal readonly aiEyes eyes = new();
    [Part] internal readonly aiSuspicion suspicion = new();
    [Part] internal readonly aiTarget target = new();
    [Part] internal readonly aiAlarm alarm = new();
    [Part] internal readonly aiEars ears = new();
    [Part] internal readonly aiAttack attack = new();
    [Part] internal readonly aiWeaponSearch search = new();
    [Part] internal readonly aiPartner company = new();
    [Part] internal readonly aiCatchingUp straying = new();
    [Part] internal readonly aiReturn comeback = new();
    [Part] internal readonly aiManners manners = new();
    [Part] internal readonly aiPatience patience = new();

    /// <summary>
    /// While set, OnFrame empties the enemies before a target is chosen.
    /// </summary>
    private bool isAtPeace;

    public bool paused { get; private set; }

    /// <summary>
    /// Relies on the check in OnStart, which disables the component when this partner is missing.
    /// </summary>
    internal AINavMesh navigation => AINavMeshManager!;

    internal characterFactionManager faction => factionManager!;

    public bool canCheckSuspect(SceneObject objectToCheck) => layerToCheckTargets.Contains(objectToCheck.Layer);

    /// <summary>For whatever takes the character out of its own hands for a while.</summary>
    public void pauseAction(bool state)
    {
        // Set before lookAround, because the sphere ignores whoever enters while this is true.
        paused = state;
        attack.resetAttackState();
        eyes.dazzle();
        if (!state)
        {
            // Whoever entered during the pause was passed over and is still inside, so no new
            // entry would report him.
            sphere.lookAround();
        }
        else if (IsRunning)
        {
            ears.giveUp();
            suspicion.resetCheckThreatValues();
        }
    }

    /// <summary>While it lasts it minds no enemy and goes its ways; afterwards it looks around anew.</summary>
    internal void keepPeace(bool state)
    {
        isAtPeace = state;
        if (!state)
        {
            // Enemies were cleared meanwhile; those still in the sphere have to be met again.
            sphere.lookAround();
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        company.write(kept);
        comeback.write(kept);
        known.write(kept);
        ears.write(kept);
        suspicion.write(kept);
        patience.write(kept);
        alarm.write(kept);
    }

    void ISavedProgress.read(savedValues kept)
    {
        company.read(kept);
        comeback.read(kept);
        known.read(kept);
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        // A disabled character is put in its place from here, as long as its loaded values haven't
        // been used up by takePlace.
        if (!Enabled)
        {
            comeback.takePlaceAsleep();
        }

        company.tellAgain();
        // Enemies, suspicion and alarm carry on when the save is of this level and this same
        // moment; otherwise the character starts without them.
        if (comeback.goesOn && Enabled)
        {
            known.goOn(kept);
            suspicion.goOn(kept);
            patience.goOn(kept);
            alarm.goOn(kept);
        }

        ears.tellAgain(kept);
    }

    /// <summary>
    /// The loaded values must be there before OnStart, since takePlace uses them up.
    /// </summary>
    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!AINavMeshManager.IsAlive() || !factionManager.IsAlive()
            || !playerControllerManager.IsAlive() || !eyes.rayCastPosition.IsAlive()
            || !sphere.fovTrigger.IsAlive())
        {
            Scene.Log.Error(
                $"{Object.Path}: findObjectivesSystem needs an AINavMesh, a characterFactionManager, a playerController, eyes "
                + "and a sphere");
            Enabled = false;
            return;
        }

        // Records the sphere's original radius, to which widen and restore refer, and connects the
        // triggers.
        sphere.prepare();
        search.prepare();
        known.remember();
        // False means it begins where the level has it, or found no ground at its saved place.
        if (!comeback.takePlace())
        {
            company.rejoin();
        }
    }

    protected override void OnDestroy() => ears.leave();

    protected override void OnFrame()
    {
        // Both stand before the pause check, so they go on while the character is paused.
        company.accompany();
        straying.follow();
        if (paused)
        {
            return;
        }

        bool isOnGround = playerControllerManager!.playerOnGround;
        navigation.setOnGroundState(isOnGround);
        if (!isOnGround)
        {
            attack.lower();
        }

        manners.look();
        // Also true in the frame in which the search ends, so enemies are minded again from the
        // next frame.
        if (search.goesOn())
        {
            return;
        }

        if (isAtPeace || company.isCalledBack)
        {
            // With the list empty, closestTarget finds nobody and ends the alarm.
            known.enemies.Clear();
            target.closestTarget();
            return;
        }

        // Must come before the branch on onSpotted below, as it can begin or end the alarm in this
        // very frame.
        target.closestTarget();
        patience.watch();
        ears.look();
        if (attackType == AIAttackType.none)
        {
            return;
        }

        if (alarm.onSpotted)
        {
            // Whoever was just hit needs a moment.
            if (!navigation.isStaggering)
            {
                attack.act();
            }
        }
        else
        {
            suspicion.examine();
        }
    }
}
