using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// Looks for a way out of the world: jumps at slopes, walls and borders all over a level, in either view, and holds on wherever hands find
/// an edge. The same seed does the same again.
/// </summary>
internal sealed class Jumper : IDisposable
{
    private const double AttemptSeconds = 5;

    /// <summary>Metres that somebody may sink into soft ground.</summary>
    private const float DeepestStep = 0.5f;

    /// <summary>Metres. Borders are higher, and other things that no ray meets can be walked round.</summary>
    private const float TallestPost = 20f;

    private static readonly KeyCode[] Meanwhile = [KeyCode.A, KeyCode.D, KeyCode.S,
        KeyCode.LeftShift, KeyCode.C, KeyCode.Space, KeyCode.Space, KeyCode.Space];

    private readonly TestGame game;
    private readonly Random random;
    private readonly Vector3 start;
    private readonly Landscape? land;
    private readonly LayerMask borders;
    private readonly standingRoom room = new();
    private readonly Playground ground;
    private readonly List<string> failures = [];
    private readonly List<RayHit> hits = [];
    private int looks;

    public Jumper(string level, int seed)
    {
        random = new Random(seed);
        ground = Playground.Of(level);
        game = TestGame.Load(level);
        game.Run(1);
        Prepare();
        start = player.Transform.Position;
        land = game.Scene.Find<Landscape>();
        borders = LayerMask.Of(game.Scene.Project.FindLayer("Ignore Rays")!.Value);
    }

    /// <summary>How often he could really jump.</summary>
    public int Attempts { get; private set; }

    private playerController player => game.Scene.Find<menuPause>()!.playerControllerManager!;

    /// <summary>What led out of the world.</summary>
    public IReadOnlyList<string> Failures => failures;

    public void Play(double seconds)
    {
        for (double end = game.Passed + seconds; game.Passed < end;)
        {
            if (!player.canMove || !player.isFree(claims.legs | claims.body))
            {
                // A guard, a film or a device has him.
                game.Scene.Input.ReleaseAll();
                game.Scene.LoadLevel(ground.Level);
                game.Run(1);
                Prepare();
            }

            if (FindSlope(out Vector3 feet, out Vector3 ahead))
            {
                Try(feet, ahead);
            }
            else if (++looks % 200 == 0)
            {
                // Looking round takes time, too.
                game.Frames(1);
            }
        }
    }

    public void Dispose() => game.Dispose();

    /// <summary>Nobody notices or hurts him: there are others who fight.</summary>
    private void Prepare()
    {
        player.Get<climbLedgeSystem>()!.setClimbLedgeActiveState(true);
        player.Get<health>()!.setInvincibleState(true);
        player.setVisibleToAIState(false);
    }

    /// <summary>Somewhere in the level, a few steps in front of something steep.</summary>
    private bool FindSlope(out Vector3 feet, out Vector3 ahead)
    {
        var above = new Vector3(
            (random.NextSingle() * 2f - 1f) * ground.HalfWidth, 0f, (random.NextSingle() * 2f - 1f) * ground.HalfLength);
        ahead = Rotation.AngleAxis(random.Next(360), Vector3.UnitY).Rotate(Vector3.Forward);
        above.Y = land == null ? random.Next(-2, 30) : land.Transform.Position.Y + land.HeightAt(above.X, above.Z) + random.Next(1, 8);
        feet = default;
        return game.Scene.Physics.Look(above, -Vector3.UnitY, out RayHit floor, 12f, player.layer) && floor.Normal.Y > 0.75f
            && room.find(player.Object, floor.Point, floor.Normal, Vector3.UnitY, out feet)
            && IsInside(feet)
            && game.Scene.Physics.Look(feet + Vector3.UnitY, ahead, out RayHit face, 3f) && face.Normal.Y < 0.65f;
    }

    private void Try(Vector3 feet, Vector3 ahead)
    {
        game.Scene.Input.ReleaseAll();
        player.setPlayerVelocityToZero();
        player.Transform.Position = feet;
        player.setLastTimeFalling();
        game.Frames(2);
        if (random.Next(6) == 0)
        {
            game.Tap(KeyCode.V);
        }

        Transform view = player.getPlayerCameraManager()!.getCameraTransform()!;
        for (int i = 0; i < 50; i++)
        {
            Gaze.Turn(game, view, view.Position + (ahead * 20f));
            game.Frames(1);
        }

        Attempts += player.canMove ? 1 : 0;
        game.Scene.Input.Press(KeyCode.W);
        Vector3 last = player.Transform.Position;
        for (double end = game.Passed + AttemptSeconds; game.Passed < end;)
        {
            KeyCode key = Meanwhile[random.Next(Meanwhile.Length)];
            game.Hold((1 + random.Next(20)) * 0.02, key);
            game.Frames(random.Next(15));
            Vector3 now = player.Transform.Position;
            if (FindWayOut(last, now) is { } way)
            {
                failures.Add($"{way}: from {feet} toward {ahead}, first person: {player.firstPersonActive}");
                return;
            }

            last = now;
        }
    }

    private string? FindWayOut(Vector3 last, Vector3 now)
    {
        float depth = MeasureDepth(now);
        if (depth > DeepestStep)
        {
            // Legs may swing through a slope while he climbs.
            game.Run(1.5);
            now = player.Transform.Position;
            depth = MeasureDepth(now);
        }

        return depth > DeepestStep ? $"{depth:0.0} m under the ground at {now}"
            : Vector3.Distance(now, last) < 10f
                && game.Scene.Physics.LookBetween(last + Vector3.UnitY, now + Vector3.UnitY, out RayHit border, borders)
                && border.Collider is BoxCollider { Size.Y: > TallestPost } ? $"through \"{border.Object.Path}\" to {now}"
            : null;
    }

    /// <summary>Metres below the open land; it has no caves.</summary>
    private float MeasureDepth(Vector3 place)
    {
        game.Scene.Physics.LookWideAll(place with { Y = 200f }, 0.01f, -Vector3.UnitY, hits, 200f - place.Y);
        RayHit? ground =
            hits.Where(static hit => Landscape.Of(hit.Object) != null).OrderBy(static hit => hit.Distance).Cast<RayHit?>().FirstOrDefault();
        return ground?.Point.Y - place.Y ?? 0f;
    }

    /// <summary>No border stands between here and the beginning.</summary>
    private bool IsInside(Vector3 place) =>
        !game.Scene.Physics.LookBetween(start with { Y = 100f }, place with { Y = 100f }, out _, borders);
}
