using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whatever somebody is in the middle of, the whole room sets off with him, as a ferry, a lift or a turntable: seen from there he stands,
/// hangs or lies where he does while it stays, and so does all that lies about, and everybody else. A new thing to do is one more line in
/// <see cref="Moments"/>, and needs none here.
/// </summary>
[Trait("Length", "Long")]
public sealed class MovingGroundTests
{
    private const string Character = "Game/Players/Player 1/Character", View = "What he sees";

    /// <summary>So long he goes on with what he began, and so long the room moves: whoever was knocked over is up by then.</summary>
    private const float Seconds = 1f;
    private const float AllSeconds = 7f;

    /// <summary>Metres.</summary>
    private const float Near = 0.3f;

    /// <summary>Where the room itself stays, the player usually has his down elsewhere: its floor is a wall or a ceiling for him.</summary>
    internal static readonly (string Name, Func<float, (Vector3 Way, Quaternion Turn)>? Course, Vector3 UsualUp)[] Grounds =
    [
        ("a ferry", static time => (new Vector3(3f * Eased(time), 0f, 0f), Quaternion.Identity), Vector3.UnitY),
        ("a lift", static time => (new Vector3(0f, 2f * (1f - MathF.Cos(time * MathF.PI * 0.5f)), 0f), Quaternion.Identity), Vector3.UnitY),
        ("a turntable", static time => (Vector3.Zero, Rotation.AngleAxis(15f * Eased(time), Vector3.UnitY)), Vector3.UnitY),
        ("a wall", null, Vector3.UnitX),
        ("a ceiling", null, -Vector3.UnitY),
    ];

    /// <summary>They fly or float past whatever moves below them, ask for another ground, or stir up what lies about.</summary>
    private static readonly string[] Others =
    [
        "has no weight", "flies", "thrusts", "floats through a room", "lifts off",
        "stands on a wall", "stands on the ceiling", "runs up a wall",
        "casts \"Draw\"",
    ];

    private static readonly Moment[] Doings = Array.FindAll(Moments.All, static moment => !Others.Contains(moment.Name));

    /// <summary>Whom it hits, nobody can say.</summary>
    private const string Thrower = "lifts crates by a power";

    public static TheoryData<string> All => [.. Doings.Select(static moment => moment.Name)];

    /// <summary>One ground each, the next one the next ground.</summary>
    [Theory]
    [MemberData(nameof(All))]
    public void HeGoesAlong(string doing) => Check(doing, Array.FindIndex(Doings, moment => moment.Name == doing) % Grounds.Length);

    [Theory, Trait("Kind", "Endurance")]
    [MemberData(nameof(All))]
    public void HeGoesAlongOnEachGround(string doing)
    {
        List<string> failures = [];
        for (int ground = 0; ground < Grounds.Length; ground++)
        {
            if (Record.Exception(() => Check(doing, ground)) is { } failure)
            {
                failures.Add(failure.Message);
            }
        }

        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
    }

    private static void Check(string doing, int ground)
    {
        Moment moment = Moments.Find(doing);
        Dictionary<string, (Vector3 Start, Vector3 End)> still = Play(doing, null, Vector3.UnitY);
        Dictionary<string, (Vector3 Start, Vector3 End)> moving = Play(doing, Grounds[ground].Course, Grounds[ground].UsualUp);
        List<string> lost = [];
        foreach ((string name, (Vector3 start, Vector3 end)) in still)
        {
            float way = Vector3.Distance(start, end);
            if (moving.TryGetValue(name, out (Vector3 Start, Vector3 End) there)
                && (name is Character or View || (way < Near && doing != Thrower))
                && Vector3.Distance(end, there.End) is var distance && distance > Near + (way * (moment.IsCarried ? 0.5f : 0.2f)))
            {
                lost.Add($"{name} is at {there.End} instead of {end}, from {there.Start}");
            }
        }

        Assert.True(lost.Count == 0, $"He {doing} on {Grounds[ground].Name}: {string.Join("; ", lost.Take(6))}");
    }

    /// <summary>Where everybody and everything loose is before and after, as the room sees it.</summary>
    private static Dictionary<string, (Vector3 Start, Vector3 End)> Play(
        string doing, Func<float, (Vector3 Way, Quaternion Turn)>? course, Vector3 usualUp)
    {
        Moment moment = Moments.Find(doing);
        using TestGame game = usualUp == Vector3.UnitY ? TestGame.Load(moment.Room) : OtherGroundTests.Load(moment.Room, usualUp);
        game.Run(0.4);
        playerController hero = game.Get<playerController>(Character);
        moment.Begin(game);
        game.RunUntil(() => moment.IsIn(hero), 4, "he does it");
        game.Frames(4);
        for (int i = 0; i < 50 && Ground.Of(hero.Object).Object == null; i++)
        {
            // He leaps or falls, and comes down again.
            game.Frames(1);
        }

        SceneObject ship = Voyage.Board(game, hero.Transform.Position);
        game.Frames(2);
        List<Rigidbody> loose = [];
        game.Scene.FindAll(loose);
        loose.RemoveAll(body => body.Object != hero.Object && (body.IsKinematic || body.Up.Y < 0.99f));
        Vector3[] starts = [.. loose.Select(body => ship.Transform.ToLocalPoint(body.Transform.Position))];
        Transform eye = hero.playerCameraManager!.getMainCamera()!.Transform;
        Vector3 firstView = ship.Transform.ToLocalPoint(eye.Position);
        ship.Get<Voyage>()!.Course = course;
        game.Run(Seconds);
        game.Scene.Input.ReleaseAll();
        game.Run(AllSeconds - Seconds);
        Dictionary<string, (Vector3 Start, Vector3 End)> places = [];
        for (int i = 0; i < loose.Count; i++)
        {
            if (loose[i].IsAlive() && !loose[i].IsKinematic)
            {
                places.TryAdd(loose[i].Object.Path, (starts[i], ship.Transform.ToLocalPoint(loose[i].Transform.Position)));
            }
        }

        Vector3 start = starts[loose.FindIndex(body => body.Object == hero.Object)];
        if (!IsInTheAir(hero.Object))
        {
            places[Character] = (start, ship.Transform.ToLocalPoint(hero.Transform.Position));
            if (!hero.overridingElement)
            {
                // What is driven from afar keeps its heading on a turntable, and so does its picture.
                places[View] = (firstView, ship.Transform.ToLocalPoint(eye.Position));
            }
        }

        return places;
    }

    /// <summary>Also in a vehicle that flies.</summary>
    private static bool IsInTheAir(SceneObject who) =>
        Ground.Of(who) is var ground && (ground.Object == null || (ground.IsLoose && IsInTheAir(ground.Object)));

    /// <summary>Gathers speed for a second, and goes on evenly.</summary>
    internal static float Eased(float time) => time < 1f ? time * time * 0.5f : time - 0.5f;
}
