namespace Tarnwick.Game;

/// <summary>
/// A beam that stands in the world. Who it strikes can send it on to a <see cref="laserReceiver"/> or a <see cref="refractionCube"/>; then
/// it stays, until something comes between.
/// </summary>
public sealed class laserDevice : laser, ISavedProgress
{
    private const float FramesASecond = 60f;

    /// <summary>Who sent it on stands at its end, not in it.</summary>
    private const float Gap = 0.05f;

    /// <summary>Metres beside a harmless beam at which somebody still has it in his hands.</summary>
    private const float ArmsReach = 0.8f;

    /// <summary>The same where it crosses his back in his own picture, and for whoever has it already: he turns to send it on.</summary>
    private const float BehindBack = 1.2f;

    private readonly beamSight sight = new();
    private float rayDistance = float.PositiveInfinity;
    private float hitDistance;
    private SceneObject? lastObjectDetected;
    private bool isOn = true;
    private otherPowers? currentPowersManager;

    /// <summary>What the beam can meet.</summary>
    public LayerMask layer;

    /// <summary>Raises the shield of who it strikes.</summary>
    public bool enablePlayerShield = true;

    /// <summary>Switched on where the beam was sent on; hidden at first.</summary>
    public SceneObject? laserConnector;

    /// <summary>How the player's own beam goes on.</summary>
    public laserType lasertype;

    /// <summary>Hit points for each 60th of a second.</summary>
    public float damageAmount;
    public bool canDamagePlayer;
    public bool canDamageCharacters;
    public bool canDamageVehicles;
    public bool canDamageEverything;
    public bool canKillWithOneHit;

    /// <summary>Tells when it meets something new.</summary>
    public bool sendMessageOnContact;
    public SceneEvent contantFunctions = new();
    public bool laserEnabled = true;

    public enum laserType
    {
        simple,

        /// <summary>Bounces off what it meets.</summary>
        refraction,
    }

    public bool assigned { get; private set; }

    /// <summary>Whom it struck last.</summary>
    [BeginsAnew("whom it hit last")] public SceneObject? currentPlayer => currentPowersManager.OrNull()?.Object;

    public bool forceFieldEnabled { get; private set; }

    /// <summary>The beam was sent on, and stays where it is.</summary>
    public void assignLaser()
    {
        assigned = true;
        savedDeeds.count(this);
        rayDistance = MathF.Max(0f, hitDistance - Gap);
        sight.excuse(currentPlayer);
        dropForceField();
    }

    public void setAssignLaserState(bool state)
    {
        assigned = state;
        if (!state)
        {
            rayDistance = float.PositiveInfinity;
            sight.excuse(null);
        }
    }

    public void disableLaser()
    {
        laserEnabled = false;
        followSwitch();
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (assigned)
        {
            laserConnector.OrNull()?.Get<laserConnector>()?.write(kept);
        }
    }

    /// <summary>Whoever went through what it holds open isn't shut in there.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (!laserConnector.IsAlive() || Scene.FindPath(kept.text("goal")) is not { } goal)
        {
            return;
        }

        List<Vector3> bends = [];
        while (kept.hasPlace($"bend {bends.Count}"))
        {
            bends.Add(kept.vector($"bend {bends.Count}"));
        }

        Vector3 struck = kept.vector("struck");
        hitDistance = Vector3.Distance(Transform.Position, struck);
        currentPowersManager = findSender(struck)?.Get<otherPowers>();
        beamRelay.join(Object, laserConnector, struck, bends, goal);
        if (goal.Get<laserReceiver>() is { } receiver)
        {
            receiver.laserConnected(receiver.colorNeeded);
        }
        else
        {
            goal.Get<refractionCube>()?.sendOn();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    protected override void OnStart() => StartRoutine(laserAnimation());

    protected override void OnDisable() => breakChain();

    protected override void OnFrame()
    {
        followSwitch();
        if (!laserEnabled)
        {
            return;
        }

        bool isMet = sight.find(Transform, rayDistance, layer, out RayHit hit);
        notice(isMet ? hit.Object : null);
        if (!assigned && !isHarmful && isInHands(isMet ? hit.Distance : rayDistance, out RayHit body))
        {
            (hit, isMet) = (body, true);
        }

        if (isMet)
        {
            laserDistance = hit.Distance;
            if (assigned)
            {
                breakChain();
            }
            else
            {
                strike(hit);
            }

            harm(hit);
            draw(Transform.Position, hit.Point);
        }
        else
        {
            dropForceField();
            laserDistance = assigned ? hitDistance : Endless;
            draw(Transform.Position, findOpenEnd());
        }

        animateLaser();
    }

    /// <summary>An event may set the switch itself. Without its beam it is silent, too.</summary>
    private void followSwitch()
    {
        if (isOn == laserEnabled)
        {
            return;
        }

        isOn = laserEnabled;
        if (isOn)
        {
            Get<AudioSource>()?.Play();
            return;
        }

        breakChain();
        lRenderer.OrNull()?.PointCount = 0;
        Get<AudioSource>()?.Stop();
    }

    /// <summary>He needn't have stood right in it, and it went on from his hands.</summary>
    private Vector3 findOpenEnd() => assigned && laserConnector.OrNull() is { IsActive: true } second
        ? second.Transform.Position : Transform.Position + (Transform.Forward * laserDistance);

    private bool isHarmful => canDamagePlayer || canDamageCharacters || canDamageVehicles || canDamageEverything;

    /// <summary>To stand in a beam a finger's breadth wide is no art that anybody came to learn.</summary>
    private bool isInHands(float length, out RayHit body)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            Vector3 there = player.Transform.Position - Transform.Position;
            float along = Vector3.Dot(there, Transform.Forward);
            Vector3 aside = (there - (Transform.Forward * along)).OnPlane(player.Transform.Up);
            if (along > 0f && along < length && aside.Length() < findReach(player, aside)
                && Physics.Look(Transform.Position + aside, Transform.Forward, out body, length, layer)
                && body.Transform.IsAtOrBelow(player.Transform))
            {
                return true;
            }
        }

        body = default;
        return false;
    }

    private float findReach(playerController player, Vector3 aside)
    {
        bool hasIt = forceFieldEnabled && currentPlayer == player.Object;
        bool crossesBack = player.playerCameraManager?.mainCamera.OrNull() is { } eye
            && Vector3.Dot(player.Transform.Position - eye.Transform.Position, aside) > aside.LengthSquared();
        return hasIt || crossesBack ? BehindBack : ArmsReach;
    }

    /// <summary>Who stands there may still be the one who sent it on.</summary>
    private playerController? findSender(Vector3 place) => localPlayers.In(Scene).nearestTo(place);

    /// <summary>Whoever only steps past a tripwire, and could reach into it, sets off no alarm.</summary>
    private void notice(SceneObject? met)
    {
        if (met != lastObjectDetected)
        {
            lastObjectDetected = met;
            if (sendMessageOnContact && met != null)
            {
                contantFunctions.Raise();
            }
        }
    }

    private void strike(in RayHit hit)
    {
        otherPowers? powers = hit.Object.GetInParents<otherPowers>();
        if (powers?.Object.Tag != "Player")
        {
            dropForceField();
            return;
        }

        if (powers != currentPowersManager)
        {
            dropForceField();
        }

        hitDistance = hit.Distance;
        // He may have stepped out of another one that he was in meanwhile.
        if (!forceFieldEnabled || !powers.laserActive)
        {
            forceFieldEnabled = true;
            currentPowersManager = powers;
            powers.setLaser(Object, lasertype);
        }

        if (enablePlayerShield && powers.forceField.isStruckBy(Object))
        {
            powers.activateLaserForceField(hit.Point);
        }
    }

    private void harm(in RayHit hit)
    {
        SceneObject struck = hit.Object;
        if (canDamageEverything || (canDamagePlayer && struck.Tag == "Player")
            || ((canDamageCharacters || canDamageVehicles) && struck.GetInParents<characterDamageReceiver>() != null)
            || (canDamageCharacters && struck.GetInParents<health>() != null) || (canDamageVehicles && applyDamage.isVehicle(struck)))
        {
            float amount = canKillWithOneHit ? applyDamage.getCurrentHealthAmount(struck) : damageAmount * Time.Delta * FramesASecond;
            applyDamage.checkHealth(
                Object, struck, amount, -Transform.Forward, hit.Point, Object, damageConstant: true, searchClosestWeakSpot: true);
        }
    }

    private void dropForceField()
    {
        if (forceFieldEnabled)
        {
            forceFieldEnabled = false;
            if (enablePlayerShield && currentPowersManager.OrNull() is { } powers && powers.forceField.isStruckBy(Object))
            {
                powers.deactivateLaserForceField();
            }
        }
    }

    private void breakChain()
    {
        dropForceField();
        if (assigned)
        {
            setAssignLaserState(false);
            laserConnector.OrNull()?.Get<laserConnector>()?.disableRefractionState();
        }
    }
}
