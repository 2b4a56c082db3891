namespace Tarnwick.Game;

/// <summary>
/// The beam of a puzzle as the player who is struck by it sends it on: along the view, straight or from surface to surface.
/// </summary>
public sealed class laserPlayer : laser, ISavedProgress
{
    private const float FramesASecond = 60f;

    /// <summary>
    /// Seconds for which he stands and looks at what shall have the beam: whoever only walks through solves nothing, and a look past a cube
    /// takes nothing out of his hands.
    /// </summary>
    private const float SecondsOnGoal = 0.4f;

    /// <summary>Of a whole push on the stick: with less, he stands.</summary>
    private const float Step = 0.1f;

    private const string CubeHasIt = "The cube holds the beam now. Step out of it and in again to take it back.";

    private readonly beamRelay relay;
    private (SceneObject? Goal, double Since) looksAt;
    private bool countsWays;

    public laserPlayer() => relay = new(this);

    /// <summary>Hit points for each 60th of a second.</summary>
    public float laserDamage = 0.3f;
    public LayerMask layer;

    /// <summary>Shown where the beam ends.</summary>
    public SceneObject? hitSmoke;

    /// <summary>Sparks, which fly out of the surface that is hit.</summary>
    public SceneObject? hitSparks;
    public laserDevice.laserType lasertype;

    /// <summary>How often it bounces.</summary>
    [Within(0, 100)] public int reflactionLimit = 10;

    /// <summary>Whose beam it is.</summary>
    public SceneObject? player;

    /// <param name="type">How the beam goes on.</param>
    /// <param name="laser">Where it comes from.</param>
    /// <param name="pos">Where it strikes the player.</param>
    public void setLaserInfo(laserDevice.laserType type, SceneObject? laser, Vector3 pos)
    {
        lasertype = type;
        relay.take(laser, pos);
    }

    /// <summary>How often it bounces from now on.</summary>
    public void setBounces(int value)
    {
        reflactionLimit = value + 1;
        countsWays = true;
    }

    public void removeLaserInfo() => relay.forget();

    public void connectLasers(SceneObject hitObject) => relay.connect(hitObject);

    void ISavedProgress.write(savedValues kept)
    {
        if (countsWays)
        {
            kept.put("bounces", reflactionLimit - 1);
        }
    }

    void ISavedProgress.read(savedValues kept) => setBounces(kept.whole("bounces"));

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        // The last bounce is followed by a last way.
        reflactionLimit += countsWays ? 0 : 1;
        countsWays = true;
        StartRoutine(laserAnimation());
    }

    protected override void OnDisable()
    {
        looksAt = default;
        showEnd(false);
    }

    /// <summary>After the camera has its place in this frame.</summary>
    protected override void OnAfterFrame()
    {
        if (player.OrNull()?.Get<playerController>()?.playerCameraManager.OrNull()?.aiming is not { } aim)
        {
            return;
        }

        aim.lead();
        Vector3 from = aim.start, way = aim.eye.Forward;
        int bounces = lasertype == laserDevice.laserType.refraction ? Math.Max(0, reflactionLimit - 1) : 0;
        if (!find(from, way, out RayHit hit))
        {
            laserDistance = Endless;
            looksAt = default;
            draw(Transform.Position, Transform.Position + (way * Endless));
            showEnd(false);
            animateLaser();
            return;
        }

        relay.bends.Clear();
        draw(Transform.Position, hit.Point);
        for (int bounce = 0; bounce < bounces && !answers(hit.Object); bounce++)
        {
            way = Vector3.Reflect(way, hit.Normal);
            if (!find(hit.Point + (way * 0.01f), way, out RayHit next))
            {
                break;
            }

            relay.bends.Add(hit.Point);
            hit = next;
            drawOn(hit.Point);
        }

        laserDistance = hit.Distance;
        animateLaser();
        end(hit, way);
    }

    private static bool answers(SceneObject met) => met.Get<laserReceiver>() != null || met.Get<refractionCube>() != null;

    private bool find(Vector3 from, Vector3 way, out RayHit nearest) =>
        Physics.LookPast(player.OrNull()?.Transform, from, way, out nearest, layers: layer);

    private void end(in RayHit hit, Vector3 way)
    {
        showEnd(true);
        hitSmoke.OrNull()?.Transform.SetPose(hit.Point - (way * 0.02f), Quaternion.Identity);
        hitSparks.OrNull()?.Transform.SetPose(hit.Point, Rotation.Look(hit.Normal, Transform.Up));
        if (!isFriend(hit.Object))
        {
            applyDamage.checkHealth(
                Object, hit.Object, laserDamage * Time.Delta * FramesASecond, -way, hit.Point,
                player.OrNull(), damageConstant: true, searchClosestWeakSpot: true);
        }

        bool isMeant = answers(hit.Object) && player.OrNull()?.Get<playerController>()?.isPlayerMoving(Step) != true;
        looksAt = isMeant && hit.Object == looksAt.Goal ? looksAt : (isMeant ? hit.Object : null, Time.Now);
        if (!isMeant || Time.Since(looksAt.Since) < SecondsOnGoal)
        {
            return;
        }

        refractionCube? cube = hit.Object.Get<refractionCube>();
        if (cube?.refractingLaser != true)
        {
            connectLasers(hit.Object);
            if (cube?.refractingLaser == true)
            {
                player.OrNull()?.Get<usingDevicesSystem>()?.checkShowObjectMessage(CubeHasIt, 4f);
            }
        }
    }

    /// <summary>It follows his eyes, and nobody can look round in a room without ever looking at who plays with him.</summary>
    private bool isFriend(SceneObject met) => Scene.Find<playerCharactersManager>()?.findPlayerIn(met) != null;

    private void showEnd(bool state)
    {
        hitSmoke.OrNull()?.SetActive(state);
        hitSparks.OrNull()?.SetActive(state);
    }
}
