namespace Tarnwick.Game;

/// <summary>The senses of a turret: whom it has in range, sees, suspects and aims at. Hacked, it changes sides.</summary>
public sealed partial class manageAITarget : Component, ISavedProgress
{
    /// <summary>Only things on these layers are ever noticed.</summary>
    public LayerMask layerToCheckTargets;

    [Partner] public characterFactionManager? factionManager { get => field.OrNull(); set; }
    [Partner] public characterStateIconSystem? characterStateIconManager { get => field.OrNull(); set; }

    [Part] internal readonly turretAcquaintances known = new();
    [Part] internal readonly turretSight sight = new();
    [Part] internal readonly turretSuspicion suspicion = new();
    [Part] internal readonly turretTarget target = new();
    [Part] internal readonly turretHacking hack = new();
    [Part] internal readonly turretPatience patience = new();

    private bool isAtPeace;

    /// <summary>Carried, or steered by a player.</summary>
    public bool paused { get; private set; }

    internal characterFactionManager faction => factionManager!;

    /// <summary>Nobody carries it, steers it or works at its panel, and nothing has put its senses out.</summary>
    internal bool isAwake => Enabled && !paused && !hack.hacking;

    public void pauseAI(bool state) => paused = state;

    public void setAIStateToDead() => Enabled = false;

    public bool canCheckSuspect(SceneObject objectToCheck) => layerToCheckTargets.Contains(objectToCheck.Layer);

    /// <summary>While it lasts it minds no enemy; afterwards it looks around anew.</summary>
    internal void keepPeace(bool state)
    {
        isAtPeace = state;
        if (!state)
        {
            sight.searchAround();
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        hack.write(kept);
        known.write(kept);
        suspicion.write(kept);
        target.write(kept);
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        hack.tellAgain(kept);
        if (savedProgress.isSameMoment(Scene) && Enabled)
        {
            known.goOn(kept);
            suspicion.goOn(kept);
            target.goOn(kept);
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!factionManager.IsAlive() || !sight.rayCastPosition.IsAlive() || !sight.fovTrigger.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: manageAITarget needs a characterFactionManager, an eye and a sphere");
            Enabled = false;
            return;
        }

        sight.prepare();
        hack.prepare();
    }

    protected override void OnFrame()
    {
        if (paused || hack.hacking)
        {
            return;
        }

        if (isAtPeace)
        {
            known.enemies.Clear();
            target.closestTarget();
            return;
        }

        target.closestTarget();
        if (target.onSpotted)
        {
            sight.lootAtTarget(target.placeToShoot);
        }
        else
        {
            suspicion.examine();
            patience.watch();
        }
    }
}
