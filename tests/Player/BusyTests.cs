/*
 * Crosses what a player can be doing with what can take him away from it, and has Crossing check
 * that he can afterwards go on as before. Each entry of Doings is one test, which plays that
 * moment against each entry of Takers in one room, renewed in between, and reports all failures
 * together. A further test covers crouching and the ways of moving that end it. Use and Approach
 * bring him to a thing and press its key.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whoever begins something else has ended what he did: nothing of it goes on below, and nothing comes back from it afterwards. A new thing
/// to be in the middle of, or to be taken away by, is one more line here.
/// </summary>
[Trait("Length", "Long")]
public sealed class BusyTests
{
    private const string Room = "meanwhile";

    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>
    /// Offsets from a thing to the place where he is put, along the axes of the world and not those
    /// of the thing.
    /// </summary>
    private static readonly Vector3 BeforeIt = new(0f, 0f, -1.2f);
    private static readonly Vector3 OntoCable = new(0f, -3f, -1.1f);

    /// <summary>He is in the middle of this.</summary>
    private static readonly Moment[] Doings =
    [
        .. Array.ConvertAll(
            (string[])["crouches", "runs", "slows time down", "lifts off", "looks into his bag", "is busy: weapon wheel",
                "looks through his own eyes", "reloads", "fires the rifle"],
            static name => Moments.Find(name) with { Room = Room }),
        new("is at a computer", Room, static game => Use(game, game.Get<playerController>(Hero), "Computer", BeforeIt),
            static who => who.usingDevice),
        Moments.Find("aims for a leap"),
        Moments.Find("holds a target"),
        Moments.Find("sees a slow moment"),
    ];

    /// <summary>And this takes him away.</summary>
    private static readonly Happening[] Takers =
    [
        new("uses a computer", static (game, who) => Use(game, who, "Computer", BeforeIt)),
        new("talks", static (game, who) => Use(game, who, "Keeper", new Vector3(0f, 0f, -1.3f))),
        new("hides", static (game, who) => Use(game, who, "Locker", new Vector3(0f, 0f, 1.1f))),
        new("gets into a car", static (game, who) => Use(game, who, "Car", new Vector3(-1.8f, -0.2f, 0f))),
        new("rides a cable", static (game, who) => Use(game, who, "Zipline", OntoCable)),
        new("is joined by a friend for a while", static (game, _) =>
        {
            Assert.Equal(2, Party.Become(game, 2).playerList.Count);
            game.Run(0.7);
            Party.Become(game, 1);
            game.Run(0.3);
        }),
        .. Array.ConvertAll(
            (string[])["opens the map", "opens his bag", "pauses", "is seen from a fixed camera", "has no weight", "is in a weightless room",
                "is pushed over", "dies", "is in a film of another camera", "is put into a car", "sees an advert", "loses his powers",
                "loses his gamepad"],
            static name => Array.Find(Happenings.Meanwhile, one => one.Name == name)!),
    ];

    /// <summary>
    /// xUnit gets only names and the test looks up the moment again, so names must differ: of two
    /// equal ones the first would be played twice.
    /// </summary>
    public static TheoryData<string> Names => [.. Doings.Select(static one => one.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void AfterwardsAllIsAsUsual(string doing)
    {
        Moment moment = Array.Find(Doings, one => one.Name == doing)!;
        using var crossing = new Crossing(Room);
        List<string> failures = [];
        foreach (Happening taker in Takers)
        {
            // A failure is kept instead of ending the loop, so that one bad pair doesn't hide
            // those after it.
            if (Record.Exception(() => crossing.Play(moment, taker)) is { } failure)
            {
                failures.Add($"He {doing} and {taker.Name}: {failure}");
            }

            // Needed after a failure too, since the next pair must not begin with what this one
            // left behind.
            crossing.Renew();
        }

        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
    }

    /// <summary>Only feet on the ground carry somebody who makes himself small.</summary>
    [Theory]
    [InlineData("flies")]
    [InlineData("lifts off")]
    [InlineData("has no weight")]
    [InlineData("rides a cable")]
    public void WhoeverIsMovedOtherwiseIsAsTallAsHeIs(string way)
    {
        using TestGame game = TestGame.Load(Room);
        game.Run(0.5);
        playerController who = game.Get<playerController>(Hero);
        CapsuleCollider body = who.Get<CapsuleCollider>()!;
        float height = body.Height;
        game.Tap(KeyCode.C);
        game.Run(0.5);
        // Makes sure that he is small to begin with; otherwise the last check would hold without
        // his ever having got up.
        Assert.True(who.crouching && body.Height < height);
        switch (way)
        {
            case "flies":
                who.Get<flySystem>()!.enableOrDisableFlyingMode(true);
                break;
            case "lifts off":
                game.Tap(KeyCode.Y);
                break;
            case "has no weight":
                who.gravityManager!.setZeroGravityModeOnState(true);
                // The push takes his feet off the ground, which he might otherwise still be
                // touching without weight.
                who.Get<Rigidbody>()!.Velocity = new Vector3(0f, 2f, 0f);
                break;
            default:
                Approach(game, who, "Zipline", OntoCable);
                game.Tap(KeyCode.E);
                Assert.True(game.Get<zipline>("Zipline").usingZipline);
                break;
        }

        game.Run(0.3);
        // He has 0.3 s to get up, and his height must then be exactly the one measured at first.
        Assert.Equal((false, height), (who.crouching, body.Height));
    }

    /// <summary>As he is, whatever he holds down; then he lets go.</summary>
    private static void Use(TestGame game, playerController who, string thing, Vector3 beside)
    {
        Approach(game, who, thing, beside);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        // Up to here the keys of what he was doing before are still down, so the new thing has
        // begun in spite of them.
        game.Scene.Input.ReleaseAll();
        game.Run(0.7);
        // The cable carries him off. Anything else must still have him near, which shows that he
        // was not thrown out of it or left behind.
        if (thing != "Zipline")
        {
            Assert.True(Vector3.Distance(who.Transform.Position, game[thing].Transform.Position) < 3.5f, $"he is at {who.Transform.Position}");
        }
    }

    private static void Approach(TestGame game, playerController who, string thing, Vector3 beside)
    {
        who.Transform.Position = game[thing].Transform.Position + beside;
        // He faces from his place towards the thing, leaving out the height: OntoCable, (0, -3,
        // -1.1), gives (0, 0, 1). So beside needs a part along the ground, or there is no
        // direction to take.
        Vector3 way = (-beside).OnPlane(Vector3.UnitY).Normalized();
        // Body and camera turn together, so that the thing is in front of him and also in his
        // picture when its key is pressed.
        who.Transform.Rotation = who.playerCameraManager!.Transform.Rotation = Rotation.Look(way, Vector3.UnitY);
        game.Run(0.3);
    }
}
