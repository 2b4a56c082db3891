namespace Tarnwick.Game;

/// <summary>A beam of a puzzle that a player's own beam takes over, and sends on to a receiver or a cube.</summary>
internal sealed class beamRelay(laser own)
{
    private SceneObject? emitter;
    private Renderer? emitterRenderer;
    private Vector3 struckPlace;

    /// <summary>Where the player's own beam bounces on its way.</summary>
    public List<Vector3> bends { get; } = [];

    /// <param name="newEmitter">Where the beam comes from.</param>
    /// <param name="place">Where it struck the player.</param>
    public void take(SceneObject? newEmitter, Vector3 place)
    {
        emitterRenderer = (newEmitter == emitter ? emitterRenderer.OrNull() : null) ?? newEmitter.OrNull()?.Get<Renderer>();
        (emitter, struckPlace) = (newEmitter, place);
        copyColour();
    }

    public void forget() => emitterRenderer = null;

    /// <summary>That of the other beam.</summary>
    public void copyColour()
    {
        if (emitterRenderer.OrNull()?.Material is { } material && material.Has("_TintColor") && own.mainRenderer.IsAlive())
        {
            own.mainRenderer.Material.BeamColour = material.BeamColour;
        }
    }

    /// <summary>Joins the emitter with what was hit, if that accepts the beam. From then on it stays without the player.</summary>
    public void connect(SceneObject hitObject)
    {
        refractionCube? cube = hitObject.Get<refractionCube>();
        laserReceiver? receiver = hitObject.Get<laserReceiver>();
        if (!emitter.IsAlive() || emitter.Get<laserDevice>() is not { } device || device.laserConnector.OrNull() is not { } second
            || (receiver != null ? receiver.colorNeeded != colour : cube == null || cube.refractingLaser)
            || second.Get<laserConnector>()?.canReach(hitObject, struckPlace, bends, device.currentPlayer) == false)
        {
            return;
        }

        SceneObject first = emitter;
        emitter = null;
        own.handOver();
        join(first, second, struckPlace, bends, hitObject);
        receiver?.laserConnected(colour);
    }

    /// <summary>Leads a beam on from where it was struck, over its bends to a receiver or a cube.</summary>
    internal static void join(SceneObject first, SceneObject second, Vector3 from, IReadOnlyList<Vector3> over, SceneObject goal)
    {
        second.SetActive();
        second.Transform.Position = from;
        laserConnector? connector = second.Get<laserConnector>();
        connector?.lead(goal, over);
        connector?.setCurrentLaser(first);
        connector?.setColor();
        if (goal.Get<refractionCube>() is { } cube)
        {
            connector?.setCubeRefractionLaser(cube.Object);
            cube.refractionLaser.OrNull()
                ?.Transform.Rotation = Rotation.Look(connector?.lastWay ?? second.Transform.Forward, Vector3.UnitY);
            cube.setRefractingLaserState(true);
        }

        first.Send("assignLaser");
    }

    private Colour colour => own.mainRenderer.OrNull()?.Material.BeamColour ?? default;
}
