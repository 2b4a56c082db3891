using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Where everybody is in one moment, how fast, how well, and whom he is after: whoever saves by himself goes on in the same.
/// </summary>
public sealed class Lives
{
    /// <summary>Metres, metres a second, and points of health that one or two frames may change.</summary>
    private const float Step = 0.6f, Pace = 2.5f, Scratch = 3f;

    private readonly Dictionary<string, Life> all = [];

    /// <summary>Those who are just getting up. A loaded game finds them on their feet: they look around, and are seen.</summary>
    private readonly HashSet<string> risen = [];

    private Lives(TestGame game)
    {
        List<health> bodies = [];
        game.Scene.FindAll(bodies);
        thingNames names = game.Scene.Find<gameManager>()!.names;
        foreach (health body in bodies.Where(static one => !one.dead && !IsLost(one) && one.Get<playerController>() is { Enabled: true }))
        {
            playerController who = body.Get<playerController>()!;
            var mind = body.Get<findObjectivesSystem>();
            SceneObject? ride = who.driving ? who.getCurrentVehicle().OrNull() : null;
            bool lies = who.Get<ragdollActivator>() is { playerState: ragdollActivator.healthState.fallen };

            // Whoever had pulled himself up half way begins anew.
            ledgeGrip? hold = who.Get<climbLedgeSystem>() is { climbingLedge: true, low.isActive: false } ledge ? ledge.grip : null;
            Add(
                body.Object, body.healthAmount, mind is { Enabled: true, onSpotted: true } ? mind.enemyToShoot : null,
                who.playerOnGround || who.driving || lies || hold != null ? null : who.mainRigidbody?.Velocity, ride,
                lies ? "lies" : hold != null ? "hangs" : "", hold?.edge);
        }

        risen.UnionWith(bodies.Where(static one => one.Get<findObjectivesSystem>() is { paused: true })
            .Select(one => names.nameOf(one.Object)).OfType<string>());
        List<manageAITarget> turrets = [];
        game.Scene.FindAll(turrets);
        foreach (manageAITarget turret in turrets.Where(static one => one.isAwake))
        {
            Add(turret.Object, 0f, turret.onSpotted ? turret.enemyToShoot : null, null, null);
        }

        List<vehicleHUDManager> vehicles = [];
        game.Scene.FindAll(vehicles);

        // What glides along a rail goes on in any case.
        foreach (vehicleHUDManager vehicle in vehicles.Where(
            static one => !one.destroyed && !IsLost(one) && one.mainRigidbody is not { IsKinematic: true }))
        {
            Add(vehicle.Object, vehicle.healthAmount, null, vehicle.mainRigidbody?.Velocity, vehicle.boarding.driver);
        }

        void Add(SceneObject who, float points, SceneObject? prey, Vector3? speed, SceneObject? with, string pose = "",
            Vector3? place = null)
        {
            if (names.nameOf(who) is { } name)
            {
                all[name] = new Life(place ?? who.Transform.Position, points, NameOf(prey), speed, NameOf(with), pose);
            }
        }

        string? NameOf(SceneObject? one) => one.IsAlive() ? names.nameOf(one) : null;
    }

    /// <summary>Whoever falls off the end of the world is where the level has him.</summary>
    private static bool IsLost(Component one) => one.Transform.Position.Y < -0.5f;

    public static Lives Of(TestGame game) => new(game);

    public IEnumerable<SceneReading.Difference> Compare(Lives later)
    {
        foreach ((string who, Life before) in all)
        {
            if (!later.all.TryGetValue(who, out Life? after))
            {
                yield return new SceneReading.Difference(who, "lives", before.Place, null);
                continue;
            }

            if (Vector3.Distance(before.Place, after.Place) > Step + ((before.Speed?.Length() ?? 0f) * 0.1f))
            {
                yield return new SceneReading.Difference(who, "is there", before.Place, after.Place);
            }

            if (Math.Abs(before.Points - after.Points) > Scratch)
            {
                yield return new SceneReading.Difference(who, "health", (double)before.Points, (double)after.Points);
            }

            if (before.Prey != after.Prey && !risen.Contains(who) && !risen.Contains(after.Prey ?? ""))
            {
                yield return new SceneReading.Difference(who, "is after", before.Prey, after.Prey);
            }

            if (before.With != after.With)
            {
                yield return new SceneReading.Difference(who, "sits with", before.With, after.With);
            }

            if (before.Pose != after.Pose)
            {
                yield return new SceneReading.Difference(who, "pose", before.Pose, after.Pose);
            }

            if (before.Speed is { } speed && Vector3.Distance(speed, after.Speed ?? Vector3.Zero) > Pace)
            {
                yield return new SceneReading.Difference(who, "speed", speed, after.Speed ?? Vector3.Zero);
            }
        }
    }

    /// <param name="Speed">Null of who stands on the ground: his legs begin anew.</param>
    private sealed record Life(Vector3 Place, float Points, string? Prey, Vector3? Speed, string? With, string Pose);
}
