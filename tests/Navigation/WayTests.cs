/*
 * Checks the ways that a scene's navigation finds over level ground, slopes, steps, links, gates
 * and obstacles. Most levels are short JSON texts around one shared piece of ground, and a few
 * tests load the maze or compare with a random ObstacleField. A test asks FindPath for a way and
 * reads status, corners and length from the path it filled. A partial way still counts as found,
 * so tests assert the returned value and the status separately. Others cover agents, and what
 * becomes of grounds and obstacles when a level is left.
 */
using System.Runtime.CompilerServices;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class WayTests
{
    /// <summary>
    /// The box is 1 m high with its middle at -0.5, so people walk at height 0, and the ground ends
    /// at 20 m on each side.
    /// </summary>
    private const string Ground = """{ "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [40, 1, 40] } }""";

    /// <summary>
    /// Filled anew by each search, so a result has to be read before the next one. xUnit makes a
    /// new instance per test, so tests don't share it.
    /// </summary>
    private readonly NavigationPath path = new();

    /// <summary>Somebody stands in the way, or on another floor.</summary>
    [Theory]
    [InlineData(0f, true)]
    [InlineData(-2.2f, false)]
    [InlineData(2.2f, false)]
    public void PeopleMindThoseOnTheirOwnFloor(float height, bool givesWay)
    {
        using TestGame game = TestGame.FromText(
            """{ "objects": [{ "name": "One", "NavigationAgent": {} }, { "name": "Other", "NavigationAgent": {} }] }""");
        // The other stands 0.8 m ahead, right in the direction of travel; only the height differs
        // between the cases.
        game["Other"].Transform.Position = new Vector3(0f, height, 0.8f);
        NavigationAgent one = game.Get<NavigationAgent>("One");
        Vector3 way = CrowdManners.Mind(
            one, Vector3.UnitZ, new Vector3(0f, 0f, 9f), Vector3.UnitY, [one, game.Get<NavigationAgent>("Other")]);
        // A direction that comes back unchanged means that the other was ignored.
        Assert.Equal(givesWay, way != Vector3.UnitZ);
    }

    /// <summary>A rock on the horizon makes the squares of the ground too wide for doors, which its author has to learn.</summary>
    [Fact]
    public void AFarRockThatSpoilsTheWaysIsTold()
    {
        using TestGame game = Open("");
        game.ExpectError("ways are 1.51 m coarse", () => game.Scene.Navigation.FindPath(Vector3.Zero, Vector3.One, path));
        using TestGame mended = Open(""", "NavigationArea": { "isLeftOut": true }""");
        // Left out of navigation, the rock no longer stretches the area, and the same search
        // succeeds.
        Assert.True(mended.Scene.Navigation.FindPath(Vector3.Zero, Vector3.One, path));

        // The area text goes in right behind the rock's last property, so it must begin with a
        // comma or be empty.
        static TestGame Open(string area) => TestGame.FromText(
            $$"""{ "objects": [{{Ground}}, { "name": "Rock", "position": [3000, 0, 3000], "solid": { "size": [9, 9, 9] }{{area}} }] }""");
    }

    /// <summary>
    /// Forty pillars and walls at random: no way may touch one, and none may be much longer than the shortest on a fine grid.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void WaysAreFreeAndShort(int seed)
    {
        var random = new RandomSource(seed);
        // Boxes and places are drawn from one source in turn, so a seed repeats the whole test;
        // another draw in between would change everything after it.
        var field = new ObstacleField(random, count: 40, reach: 15f);
        using TestGame game = TestGame.FromText($$"""{ "objects": [{{Ground}}, {{field.Level}}] }""");
        for (int i = 0; i < 25; i++)
        {
            Vector3 from = field.FreePlace(random), to = field.FreePlace(random);
            float shortest = field.ShortestWay(from, to);
            // This holds even where the grid knows no way, since the navigation then still leads
            // to some nearest place.
            Assert.True(game.Scene.Navigation.FindPath(from, to, path));
            // Without a length to compare with, neither completeness nor length can be judged, so
            // the pair is passed over.
            if (float.IsInfinity(shortest))
            {
                continue;
            }

            Assert.Equal(PathStatus.Complete, path.Status);
            // The length from the first corner on, which is the whole way. With 10 m in a straight
            // line and 12 m on the grid, it must lie between 9.69 and 14.1 m; the 0.3 m allow for
            // ends that are shifted a little.
            Assert.InRange(path.LengthFrom(path.Corners[0], 1), Vector3.Distance(from, to) * 0.999f - 0.3f, (shortest * 1.15f) + 0.3f);
            for (int corner = 1; corner < path.Corners.Count; corner++)
            {
                // The grid demands 0.55 m of room but a way only 0.15 m, so ways may cut closer to
                // a box than the grid does without failing here.
                Assert.True(field.IsFree(path.Corners[corner - 1], path.Corners[corner], 0.15f),
                    $"{path.Corners[corner - 1]} to {path.Corners[corner]}");
            }
        }
    }

    /// <summary>A log that lies across the ground bars it, and leaves free what it would cover if it stood.</summary>
    [Fact]
    public void ALyingLogIsInTheWayWhereItLies()
    {
        using TestGame game = TestGame.FromText($$"""
            { "objects": [{{Ground}}, { "name": "Log", "position": [3, 0.5, 0], "CapsuleCollider": { "direction": "x", "radius": 0.5, "height": 10, "centre": [2, 0, 0] } }] }
            """);
        // The log reaches from x = 0 to 10, as its middle is shifted by 2 m to x = 5. At x = 1 the
        // way bends round its near end, a bit longer than the 6 m straight across.
        Assert.True(game.Scene.Navigation.FindPath(new Vector3(1f, 0f, -3f), new Vector3(1f, 0f, 3f), path));
        Assert.InRange(path.LengthFrom(path.Corners[0], 1), 6.3f, 9f);
        Assert.True(game.Scene.Navigation.FindPath(new Vector3(5f, 0f, -3f), new Vector3(5f, 0f, 3f), path));
        // From the middle either end is 5 m to the side, which makes about 2 × 5.8 m. A log taken
        // as standing would leave little more than 6 m.
        Assert.True(path.LengthFrom(path.Corners[0], 1) > 10f, "the way leads round the end of the log");
    }

    /// <summary>From the door of the maze: round both walls, up the steps and over the gap.</summary>
    [Fact]
    public void AWayLeadsUpStepsAndOverALink()
    {
        using TestGame game = TestGame.Load("maze");
        game.Frames(1);
        Vector3 goal = game["Goal"].Transform.Position;
        Assert.True(game.Scene.Navigation.FindPath(new Vector3(0f, 0f, -15f), goal, path));
        Assert.Equal(PathStatus.Complete, path.Status);
        // The way has a corner where the link begins; the one after it must be the landing, with
        // no corner in between.
        int jump = path.Corners.FindIndex(corner => Vector3.Distance(corner, game["Jump"].Transform.Position) < 0.5f);
        Assert.Same(game.Get<NavigationLink>("Jump"), path.LinkFrom(jump));
        Assert.True(Vector3.Distance(path.Corners[jump + 1], game["Landing"].Transform.Position) < 0.5f);
        Assert.Equal(1f, path.Corners[^1].Y, 0.05f);

        // Without the link the stage beyond the gap is out of reach; the nearest place is outside, behind the wall.
        game["Jump"].DestroyNow();
        // The ground was already worked out for the first search; it must be dropped, or the next
        // one could still count on the link.
        game.Scene.Navigation.Forget();
        Assert.True(game.Scene.Navigation.FindPath(new Vector3(0f, 0f, -15f), goal, path));
        Assert.Equal(PathStatus.Partial, path.Status);
        Assert.Equal(new Vector3(8f, 0f, 9.4f), path.Corners[^1]);
    }

    /// <summary>Who hurries through levels would else wait for the ways of all of them, and run out of memory.</summary>
    [Fact]
    public void WaysOfALevelThatWasLeftAreNotMade()
    {
        using TestGame game = TestGame.FromText(
            """{ "objects": [{ "name": "Ground", "solid": { "size": [43, 1, 47] } }] }""", ("levels/next.json", """{ "objects": [] }"""));
        // Cancelled before the work begins, so the survey must notice it and throw instead of
        // making the ground.
        using var departure = new CancellationTokenSource();
        departure.Cancel();
        Assert.Throws<OperationCanceledException>(() => KnownGrounds.Of(new LevelSurvey(game.Scene) { Ending = departure.Token }));

        // The ground is asked for and its level is left at once, with no frame in between, so its
        // mesh must not be made any more.
        NavigationGround ground = game.Scene.Navigation.GroundOf(Vector3.UnitY)!;
        game.Scene.LoadLevel("next");
        Assert.Null(ground.Mesh);

        game.Scene.LoadLevel("test");
        // The work that was given up must not stand in the way when the same level is entered
        // again. Its ground is 43 m wide with its top at 0.5, so both places lie on it.
        Assert.True(game.Scene.Navigation.FindPath(new Vector3(-20f, 0.5f, 0f), new Vector3(20f, 0.5f, 0f), path));
    }

    /// <summary>What counts as ground, and where one comes to when it isn't.</summary>
    [Theory]
    [InlineData("""{ "shape": "ramp", "size": [3, 2, 4] }""", "Complete")] // 27 degrees
    [InlineData("""{ "shape": "ramp", "size": [3, 6, 4] }""", "Partial")] // 56 degrees
    [InlineData("""{ "shape": "stairs", "size": [3, 2, 4], "steps": 8 }""", "Complete")]
    [InlineData("""{ "shape": "stairs", "size": [3, 2, 4], "steps": 3 }""", "Partial")]
    public void SlopesAndStepsHaveLimits(string rise, string status)
    {
        // The platform must be as high as the rise, or the two wouldn't meet. The rise ends at z =
        // 2, just where the platform begins.
        float height = rise.Contains("[3, 6") ? 6f : 2f;
        using TestGame game = TestGame.FromText($$"""
            { "objects": [{{Ground}},
              { "name": "Rise", "stand": [0, 0, 0], "solid": {{rise}} },
              { "name": "Top", "stand": [0, 0, 5], "solid": { "size": [3, {{height}}, 6] } }] }
            """);
        Assert.True(game.Scene.Navigation.FindPath(new Vector3(0f, 0f, -5f), new Vector3(0f, height, 5f), path));
        // Eight steps to 2 m are 0.25 m each and can be climbed; three are about 0.67 m each and
        // can't.
        Assert.Equal(status, path.Status.ToString());
    }

    /// <summary>A low roof, a forbidden lawn, a gate that is left out, and a road that not everybody may use.</summary>
    [Theory]
    [InlineData("""{ "position": [0, 1.6, 0], "solid": { "size": [40, 0.2, 2] } }""", "Partial")]
    [InlineData("""{ "position": [0, 2.1, 0], "solid": { "size": [40, 0.2, 2] } }""", "Complete")]
    [InlineData("""{ "position": [0, -0.1, 0], "solid": { "size": [40, 0.3, 2] }, "NavigationArea": { "isForbidden": true } }""", "Partial")]
    [InlineData("""{ "position": [0, 1, 0], "solid": { "size": [40, 2, 0.2] }, "NavigationArea": { "isLeftOut": true } }""", "Complete")]
    [InlineData("""{ "position": [0, 1, 0], "solid": { "size": [40, 2, 0.2] }, "Rigidbody": {} }""", "Complete")]
    [InlineData("""{ "position": [0, -0.1, 0], "solid": { "size": [40, 0.3, 2] }, "NavigationArea": { "area": 3 } }""", "Complete")]
    [InlineData("""{ "position": [0, -0.1, 0], "solid": { "size": [40, 0.3, 2] }, "NavigationArea": { "area": 3 } }""", "Partial", 1u)]
    public void ThingsInTheWay(string thing, string status, uint areas = uint.MaxValue)
    {
        using TestGame game = TestGame.FromText(
            $$"""{ "objects": [{{Ground}}, {{thing.Replace("{ \"position", "{ \"name\": \"Thing\", \"position")}}] }""");
        // The thing spans the whole width of 40 m between start and goal, so there is no way round
        // it. The low roof leaves 1.5 m beneath it, the higher one 2 m. With areas 1 the road of
        // area 3 is barred, as fits a mask with one bit per area, where area 3 would be 8.
        Assert.True(game.Scene.Navigation.FindPath(new Vector3(0f, 0f, -5f), new Vector3(0f, 0f, 5f), path, areas));
        Assert.Equal(status, path.Status.ToString());
    }

    /// <summary>Who enters a level that somebody was in already finds the same ground, with gates of its own.</summary>
    [Fact]
    public void TheSameLevelAgainHasItsOwnGates()
    {
        // The walls end at x = -0.7 and 0.7, which leaves a gap of 1.4 m with the gate in its
        // middle. Their outer ends go past the edge of the ground, so there is no way round.
        const string Fence = """
            { "name": "Left", "stand": [-10.7, 0, 0], "solid": { "size": [20, 2, 0.2] } },
            { "name": "Right", "stand": [10.7, 0, 0], "solid": { "size": [20, 2, 0.2] } },
            { "name": "Gate", "NavigationGate": {} }
            """;
        using TestGame closed = TestGame.FromText($$"""{ "objects": [{{Ground}}, {{Fence}}] }""");
        closed.Get<NavigationGate>("Gate").IsClosed = true;
        Assert.Equal(PathStatus.Partial, Find(closed));
        using TestGame open = TestGame.FromText($$"""{ "objects": [{{Ground}}, {{Fence}}] }""");
        Assert.Equal(PathStatus.Complete, Find(open));
        // The first game is asked again after the second, since opening or closing a gate in one
        // must not reach the other.
        Assert.Equal(PathStatus.Partial, Find(closed));

        // The same things, but one of them stands in the gap.
        using TestGame shut = TestGame.FromText($$"""{ "objects": [{{Ground}}, {{Fence.Replace("-10.7", "-9.6")}}] }""");
        // Moved by 1.1 m, the left wall ends at x = 0.4 and leaves only 0.3 m. Names and sizes are
        // the same, so grounds must be told apart by position as well.
        Assert.Equal(PathStatus.Partial, Find(shut));

        PathStatus Find(TestGame game)
        {
            Assert.True(game.Scene.Navigation.FindPath(new Vector3(0f, 0f, -5f), new Vector3(0f, 0f, 5f), path));
            return path.Status;
        }
    }

    [Fact]
    public void PlacesOffTheGroundHaveNoWay()
    {
        using TestGame game = TestGame.FromText($$"""{ "objects": [{{Ground}}] }""");
        // The goal is 10 m beyond the edge. Unlike a goal that is merely cut off, it gives no
        // partial way at all.
        Assert.False(game.Scene.Navigation.FindPath(Vector3.Zero, new Vector3(0f, 0f, 30f), path));
        Assert.Equal(PathStatus.Invalid, path.Status);
        // The nearest place is about 0.3 m inside the edge at z = 20 and some 2.5 m away, within
        // the 4 m allowed. From z = 25 it is more than 5 m.
        Assert.True(game.Scene.Navigation.FindNearest(new Vector3(3f, 1f, 22f), 4f, out Vector3 place));
        Assert.True(Vector3.Distance(new Vector3(3f, 0f, 19.7f), place) < 0.3f, $"{place}");
        Assert.False(game.Scene.Navigation.FindNearest(new Vector3(3f, 1f, 25f), 4f, out _));
        // Coordinates far beyond the range of an int must simply find nothing, not throw or land
        // on some square by overflow.
        Assert.False(game.Scene.Navigation.FindNearest(new Vector3(3e9f, 1f, -3e30f), 4f, out _));
    }

    /// <summary>The way round the corner of a house leads close along its wall.</summary>
    [Fact]
    public void WhatStandsBesideAWallIsSeenFromRoundTheCorner()
    {
        using TestGame game = TestGame.FromText(
            $$"""{ "objects": [{{Ground}}, { "name": "House", "position": [5, 1, -2], "solid": { "size": [10, 2, 4] } }] }""");
        // The house covers x from 0 to 10 and z from -4 to 0. The crate stands close to its long
        // wall, round the corner from the walker, who starts beside the short one.
        game.Scene.Crate(new Vector3(4f, 0.5f, 0.6f));
        NavigationAgent walker = game.Scene.Create("Walker", new Vector3(-0.6f, 0f, -2f))
            .Add<NavigationAgent>(static agent => agent.Obstacles = LayerMask.Everything);
        game.Frames(2);
        walker.GoTo(new Vector3(8f, 0f, 0.1f));
        game.Frames(2);
        IReadOnlyList<Vector3> corners = walker.Path.Corners;
        Assert.Equal(PathStatus.Complete, walker.Path.Status);
        for (int i = 0; i + 1 < corners.Count; i++)
        {
            // Looks along each leg half a metre up, where both house and crate would be hit.
            Assert.False(
                game.Scene.Physics.Look(
                    corners[i] + (Vector3.UnitY * 0.5f), corners[i + 1] - corners[i], out _, Vector3.Distance(corners[i], corners[i + 1])),
                $"from {corners[i]} to {corners[i + 1]}");
        }
    }

    /// <summary>As in the menu after a chapter, where nobody walks.</summary>
    [Fact]
    public void WhatLayInTheWayGoesWithItsLevelEvenIfNobodyLooksForWaysInTheNext()
    {
        using TestGame game = TestGame.FromText($$"""{ "objects": [{{Ground}}] }""", ("levels/next.json", """{ "objects": [] }"""));
        // The crate is made in a method of its own that isn't inlined, so no local variable of
        // this test keeps it alive when the collector runs.
        WeakReference old = RollPastSomebody();
        game.Scene.LoadLevel("next");
        game.Frames(1);
        GC.Collect();
        Assert.False(old.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference RollPastSomebody()
        {
            Rigidbody crate = game.Scene.Crate(new Vector3(0f, 1f, 2f));
            NavigationAgent walker = game.Scene.Create("Walker")
                .Add<NavigationAgent>(static agent => agent.Obstacles = LayerMask.Everything);
            game.Frames(2);
            crate.Velocity = new Vector3(3f, 0f, 0f);
            // Makes sure that the walker has taken note of the moving crate; otherwise there would
            // be nothing to let go of and the test would prove nothing.
            Assert.True(walker.SeesMotion(5f));
            return new WeakReference(crate.Object);
        }
    }
}
