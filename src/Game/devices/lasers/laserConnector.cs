namespace Tarnwick.Game;

/// <summary>The second half of a beam that was sent on: from where it struck the player to the receiver or cube.</summary>
public sealed class laserConnector : laser
{
    /// <summary>So close before a mirror nothing else is in the way.</summary>
    private const float Gap = 0.03f;

    private readonly beamSight sight = new();

    /// <summary>Where the beam is thrown back on its way.</summary>
    private readonly List<Vector3> bends = [];
    private SceneObject? currentLaser;
    private SceneObject? cubeRefractionLaser;
    private SceneObject? laser2;
    private laserReceiver? receiver;

    public LayerMask layer;

    /// <summary>In which direction the beam arrives.</summary>
    internal Vector3 lastWay { get; private set; }

    /// <summary>The receiver or the cube.</summary>
    internal SceneObject? goal { get; private set; }

    public void setCurrentLaser(SceneObject? laser)
    {
        currentLaser = laser;
        sight.excuse(laser.OrNull()?.Get<laserDevice>()?.currentPlayer);
    }

    public void setCubeRefractionLaser(SceneObject? cube) => cubeRefractionLaser = cube;

    /// <summary>That of the first half.</summary>
    public void setColor()
    {
        if (currentLaser.OrNull()?.Get<Renderer>() is { } first && Get<Renderer>() is { } own)
        {
            own.Material.BeamColour = first.Material.BeamColour;
        }
    }

    /// <summary>Whether a beam from there would arrive: from over a shoulder one sees past what stands in its way.</summary>
    /// <param name="sender">Whoever sends it on is no hindrance.</param>
    internal bool canReach(SceneObject to, Vector3 from, IReadOnlyList<Vector3> over, SceneObject? sender)
    {
        Vector3 way = (over.Count > 0 ? over[0] : to.Transform.Position) - from;
        return !Physics.LookPast(sender.OrNull()?.Transform, from, way.Normalized(), out RayHit hit, way.Length() - Gap, layer)
            || hit.Object == to;
    }

    /// <summary>From its own place over the bends to the goal.</summary>
    internal void lead(SceneObject to, IReadOnlyList<Vector3> over)
    {
        goal = to;
        receiver = to.Get<laserReceiver>();
        Vector3 end = to.Transform.Position;
        bends.Clear();
        bends.AddRange(over);
        lastWay = (end - (bends.Count > 0 ? bends[^1] : Transform.Position)).Normalized();
        Transform.LookAt(bends.Count > 0 ? bends[0] : end);
    }

    /// <summary>For a loaded game: its place, its bends and its goal.</summary>
    internal void write(savedValues kept)
    {
        if (goal.OrNull() is { } reached)
        {
            kept.put("goal", savedProgress.pathOf(reached));
            kept.put("struck", Transform.Position);
            for (int i = 0; i < bends.Count; i++)
            {
                kept.put($"bend {i}", bends[i]);
            }
        }
    }

    /// <summary>Something came between: both halves and all that came after them are over.</summary>
    public void disableRefractionState()
    {
        laser2.OrNull()?.SetActive(false);
        cubeRefractionLaser.OrNull()?.Get<refractionCube>()?.setRefractingLaserState(false);
        laserDevice? first = currentLaser.OrNull()?.Get<laserDevice>();
        laserReceiver? told = receiver.OrNull();
        (laser2, cubeRefractionLaser, currentLaser, receiver) = (null, null, null, null);
        first?.setAssignLaserState(false);
        Object.SetActive(false);
        if (told != null && !isReachedByOther(told))
        {
            told.laserDisconnected();
        }
    }

    protected override void OnEnable() => StartRoutine(laserAnimation());

    protected override void OnFrame()
    {
        if (!isFreeToLastBend(out Vector3 from))
        {
            disableRefractionState();
            return;
        }

        bool isHit = bends.Count == 0
            ? sight.find(Physics, from, lastWay, float.PositiveInfinity, layer, out RayHit hit)
            : Physics.Look(from, lastWay, out hit, float.PositiveInfinity, layer);
        laserDistance = isHit ? hit.Distance : Endless;
        drawOn(from + (lastWay * laserDistance));
        animateLaser();

        // Somebody may have carried its goal off, and behind that is only sky.
        refractionCube? cube = isHit ? hit.Object.Get<refractionCube>() : null;
        laserReceiver? met = isHit ? hit.Object.Get<laserReceiver>() : null;
        if (cube == null && met == null)
        {
            disableRefractionState();
        }
        else if (cube != null && cube.Object == cubeRefractionLaser && !laser2.IsAlive())
        {
            laser2 = cube.sendOn();
        }
    }

    private bool isReachedByOther(laserReceiver eye)
    {
        List<laserConnector> beams = [];
        Scene.FindAll(beams);
        return beams.Exists(other => other != this && other.receiver == eye);
    }

    /// <summary>Draws it up to there.</summary>
    private bool isFreeToLastBend(out Vector3 from)
    {
        from = Transform.Position;
        begin(from);
        for (int i = 0; i < bends.Count; i++)
        {
            Vector3 way = bends[i] - from;
            float distance = way.Length() - Gap;
            way = way.Normalized();
            if (i == 0 ? sight.find(Physics, from, way, distance, layer, out _) : Physics.Look(from, way, distance, layer))
            {
                return false;
            }

            drawOn(bends[i]);

            // What threw it back isn't in the way of the rest.
            from = bends[i] - (way * Gap);
        }

        return true;
    }
}
