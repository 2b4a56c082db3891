/*
 * Plays races along waypoints in a simulated game and checks who runs, which mark shows, what the
 * clock reads and how a race ends. The fixture loads the room "timed-path" and lets it run
 * briefly, since xUnit makes a new instance for each test; tests for two players or for a car load
 * a game of their own. A test presses keys, moves characters or calls the path system directly,
 * then runs the game for a while before it asserts, because the effects show only as game time
 * passes.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "timed-path": three flags one by one, and four posts in a row.</summary>
public sealed class TimedPathTests : IDisposable
{
    private const string Hud = "Game/Players/Player 1/HUD";

    private readonly TestGame game = TestGame.Load("timed-path");

    public TimedPathTests() => game.Run(0.3);

    private waypointPlayerPathSystem Flags => game.Get<waypointPlayerPathSystem>("Flags");

    public void Dispose() => game.Dispose();

    [Fact]
    public void ARaceThatIsGoneLeavesNoClockBehind()
    {
        Flags.setCurrentUser(game["Game/Players/Player 1/Character"]);
        Flags.resetPath();
        game.Run(0.5);
        SceneObject clock = game[$"{Hud}/Story/Timer"];
        Assert.True(clock.IsActive);
        // The clock hangs in the player's HUD, not under the flags, so destroying the race doesn't
        // take it along; it has to be switched off.
        game["Flags"].Destroy();
        game.Run(0.1);
        Assert.False(clock.IsActive);
    }

    [Fact]
    public void WhoeverPressesTheButtonIsLedFromFlagToFlagAndGetsTimeForEachButTheLast()
    {
        GoTo(0f, -1f);
        game.Tap(KeyCode.E);
        game.Run(0.1);
        Assert.Equal(game["Game/Players/Player 1/Character"], Flags.currentUser);
        Assert.Equal(["1"], Marked());

        GoTo(-6f, 12f);
        Assert.Equal(["2"], Marked());
        GoTo(8f, 22f);
        Assert.Equal(["3"], Marked());
        // Hardly a second has gone by since the button, and a friend's clock reads 00:14 just
        // after a start, so about 34 is only possible if the two flags reached have added time.
        Assert.InRange(Flags.totalSecondsTimer, 33.5f, 34.5f);
        Assert.True(game[$"{Hud}/Story/Timer"].IsActive);

        GoTo(0f, 34f);
        Assert.False(Flags.pathActive);
        Assert.True(game["Lamp"].IsActive);
        Assert.False(game[$"{Hud}/Story/Timer"].IsActive);
        // From the button to the last flag the game runs 0.1 + 3 × 0.3 = 1.0 s, so the pattern
        // takes both 0:00.9 and 0:01.0.
        Assert.Matches("^Done in 0:0[01].[0-9]$", game.Get<Text>($"{Hud}/Story/Mission/Words").Value);
    }

    /// <summary>He is led by the same marks, and may reach them, too.</summary>
    [Fact]
    public void AFriendSeesTheTimeThatIsLeft()
    {
        using TestGame two = Party.OfTwo("timed-path", new(0f, 0f, -1f), new(3f, 0f, -6f));
        two.Tap(KeyCode.E);
        two.Run(0.2);
        Assert.Equal("00:14", two.Get<Text>("Game/Players/Player 2/HUD/Story/Timer").Value);
    }

    /// <summary>He presses the button, too, but only at the start.</summary>
    [Fact]
    public void AFriendWhoStaysDoesNotTakeTheRaceFromTheRunner()
    {
        using TestGame two = Party.OfTwo("timed-path", new(0f, 0f, -1f), new(0.8f, 0f, -1.2f));
        waypointPlayerPathSystem race = two.Get<waypointPlayerPathSystem>("Flags");
        two.Tap(KeyCode.E);
        two.Run(1);
        // The second player's press takes the race over while no flag has been reached; the first
        // player then takes it back with E.
        two.Tap(InputState.GamepadButton(1, 3));
        two.Run(1);
        Assert.Equal(two["Game/Players/Player 2/Character"], race.currentUser);
        two.Tap(KeyCode.E);
        two.Run(1);
        Assert.Equal(two["Game/Players/Player 1/Character"], race.currentUser);
        // Only the first player moves, onto the first flag. From here on the friend's press must
        // change neither the race nor the count, and he is told why.
        two["Game/Players/Player 1/Character"].Transform.Position = new(-6f, 0f, 12f);
        two.Run(0.3);
        two.Tap(InputState.GamepadButton(1, 3));
        two.Run(0.3);
        Assert.Equal((true, 1), (race.pathActive, race.pointsReached));
        Assert.Equal("Your friend is running", two.Get<Text>("Game/Players/Player 2/HUD/Device Message/Words").Value);
    }

    /// <summary>Whoever runs at once again, or lets a friend run, doesn't read on how the last race ended.</summary>
    [Fact]
    public void TheEndOfTheLastRaceIsGoneWhenTheNextBegins()
    {
        Flags.setCurrentUser(game["Game/Players/Player 1/Character"]);
        Flags.resetPath();
        game.Run(0.2);
        Flags.stopPath();
        game.Run(1);
        // The closing words still stand a second after the stop; without this check the last
        // assertion would also hold if they had never shown.
        Assert.True(game[$"{Hud}/Story/Mission/Words"].IsActive);
        Flags.resetPath();
        game.Run(0.2);
        Assert.False(game[$"{Hud}/Story/Mission/Words"].IsActive);
    }

    [Fact]
    public void WhereAnyOrderGoesAPostCountsOnce()
    {
        waypointPlayerPathSystem posts = game.Get<waypointPlayerPathSystem>("Posts");
        posts.inOrder = false;
        posts.resetPath();
        // Five calls name three different posts (2, 0 and 3), so the count is 3, and post 1 is
        // still open, which keeps the race active.
        foreach (int post in new[] { 2, 2, 0, 3, 0 })
        {
            posts.pointReached(posts.wayPoints[post].point!);
        }

        Assert.Equal((true, 3), (posts.pathActive, posts.pointsReached));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AWrongPostOrTheClockEndsTheRaceAndNothingOfItStays(bool isTooLate)
    {
        int failures = 0;
        waypointPlayerPathSystem posts = game.Get<waypointPlayerPathSystem>("Posts");
        posts.eventOnPathIncomplete.Add(() => failures++);
        posts.resetPath();
        game.Run(0.1);
        Assert.Equal(4, posts.Get<LineRenderer>()!.PointCount);
        GoTo(8f, 6f);
        // The line loses the point of the post just reached: 4 before, 3 after.
        Assert.Equal(3, posts.Get<LineRenderer>()!.PointCount);
        if (isTooLate)
        {
            game.Run(25);
        }
        else
        {
            // This post is out of turn, which ends a race that goes by order; the other case
            // stands still until the time is up.
            GoTo(14f, 0f);
        }

        // The count of exactly one also catches a failure that is reported again in later frames.
        Assert.Equal((1, false, false), (failures, posts.pathActive, posts.Get<LineRenderer>()!.Enabled));
        Assert.Empty(Marked());
    }

    [Fact]
    public void WaypointsCountForWhoeverDrivesThere()
    {
        using var road = TestGame.Load("scan-visor");
        road.Run(0.5);
        road["Game/Players/Player 1/Character"].Transform.Position = new(-5f, 0f, 1.5f);
        road.Run(0.3);
        road.Tap(KeyCode.E);
        road.RunUntil(() => road.Get<playerController>("Game/Players/Player 1/Character").driving);
        road.Run(1);
        SceneObject race = road.Scene.Create("Race");
        SceneObject point = road.Scene.Create("1", race.Transform);
        // The waypoint is a child of the race and is complete before the path system is added and
        // reset.
        point.Transform.Position = new(-20f, 0f, 20f);
        point.Add<mapObjectInformation>(static place => (place.typeName, place.activateAtStart) = ("Path Element", false));
        waypointPlayerPathSystem path = race.Add<waypointPlayerPathSystem>(static path => path.triggerRadius = 3f);
        path.resetPath();
        road.Run(0.2);
        Assert.True(path.pathActive);
        // Only the car is moved, so the waypoint must count for a driver who sits in it. It is the
        // only one, so reaching it ends the race.
        road["Car"].Transform.Position = new(-20f, 0.8f, 20f);
        road.Run(0.3);
        Assert.False(path.pathActive);
        Assert.Equal(1, path.pointsReached);
    }

    /// <summary>
    /// Puts the character there at once instead of walking, then runs 0.3 s so that triggers and
    /// the path system can notice.
    /// </summary>
    private void GoTo(float x, float z)
    {
        game["Game/Players/Player 1/Character"].Transform.Position = new System.Numerics.Vector3(x, 0f, z);
        game.Run(0.3);
    }

    private string[] Marked() => [.. game.Scene.Find<markRegister>()!.all.Select(static mark => mark.target.Name)];
}
