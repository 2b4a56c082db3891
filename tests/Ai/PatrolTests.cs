/*
 * Runs the "patrol" level and checks how a guard walks his round of posts, and how he takes it up
 * again after a pause, a fall, a chase or a noise. xUnit builds a new instance for every test
 * case, so each one gets a freshly loaded level and may move posts, players and cars in it. The
 * tests follow him by two members of the patrol: currentWayPoint, the post he is bound for or
 * stands at, and settingNextPoint, which is true while he stands there. A test that ends on
 * RunUntil has no other check and relies on that call to fail when its time is up.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class PatrolTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the body of the constructor, so the level is there when the
    /// guard's two components are looked up in it.
    /// </summary>
    private readonly TestGame game = TestGame.Load("patrol");
    private readonly AIPatrolSystem patrol;
    private readonly AINavMesh navigation;

    public PatrolTests()
    {
        patrol = game.Get<AIPatrolSystem>("Guard");
        navigation = game.Get<AINavMesh>("Guard");
    }

    /// <summary>Two seconds at each post, then the next; after the last comes the first.</summary>
    [Fact]
    public void HeStandsAtEachPostAndGoesOn()
    {
        // Three posts, and the first once more to show that the round closes.
        foreach (string post in (string[])["Post 1", "Post 2", "Post 3", "Post 1"])
        {
            game.RunUntil(() => patrol.settingNextPoint, atMost: 20);
            Assert.Equal(post, patrol.currentWayPoint!.Name);
            Assert.True(Vector3.Distance(patrol.Transform.Position, patrol.currentWayPoint.Position) < 0.5f);
            // RunUntil stops as he arrives, so the wait is counted from there: after 1.9 seconds
            // he still stands, after 2.1 he has gone on. That pins the wait to about two seconds.
            game.Run(1.9);
            Assert.True(patrol.settingNextPoint);
            Assert.Null(navigation.currentTarget);
            game.Run(0.2);
            // The next turn needs this too: were the flag still set, its RunUntil would return at
            // once, at the same post.
            Assert.False(patrol.settingNextPoint);
        }
    }

    [Fact]
    public void CalledBackWhileHeStandsAtAPostHeGoesOn()
    {
        game.RunUntil(() => patrol.settingNextPoint, atMost: 20);
        // He stands at Post 1, which is therefore the nearest one as well. Choosing it again must
        // not cancel the wait that leads on to Post 2.
        patrol.setClosestWayPoint();
        game.RunUntil(() => patrol.currentWayPoint?.Name == "Post 2", atMost: 10);
    }

    /// <summary>As guards are whose part of the level nobody sees.</summary>
    [Fact]
    public void SwitchedOffAndOnWhileHeStandsAtAPostHeGoesOn()
    {
        game.RunUntil(() => patrol.settingNextPoint, atMost: 20);
        // This falls into the two seconds of his wait, so the wait has to survive the object being
        // switched off, or begin again afterwards.
        patrol.Object.SetActive(false);
        game.Run(0.5);
        patrol.Object.SetActive(true);
        game.RunUntil(() => patrol.currentWayPoint?.Name == "Post 2", atMost: 10);
    }

    /// <summary>On his way, or away from the post at which he stood.</summary>
    [Theory]
    [InlineData(true, 0.5)]
    [InlineData(true, 4)]
    [InlineData(false, 0.5)]
    public void KnockedDownAndHiddenHeGoesOnLater(bool isAtPost, double secondsHidden)
    {
        // The name alone wouldn't tell the cases apart, since currentWayPoint is Post 2 both while
        // he walks there and while he stands there.
        game.RunUntil(() => patrol.settingNextPoint == isAtPost && patrol.currentWayPoint?.Name == "Post 2", atMost: 20);
        patrol.Get<ragdollActivator>()!.pushCharacter(new Vector3(-6f, 2f, 0f));
        game.Run(0.7);
        patrol.Object.SetActive(false);
        game.Run(secondsHidden);
        patrol.Object.SetActive(true);
        // Asking for the flag as well as the name means that he has arrived at Post 3, not just
        // chosen it.
        game.RunUntil(() => patrol.currentWayPoint?.Name == "Post 3" && patrol.settingNextPoint, atMost: 30);
    }

    [Fact]
    public void APausedGuardStaysWhereHeIsAndGoesOnLater()
    {
        game.RunUntil(() => patrol.currentWayPoint?.Name == "Post 2" && !patrol.settingNextPoint, atMost: 20);
        game.Run(1);
        patrol.pauseOrPlayPatrol(true);
        // He gets half a second to come to rest before his place is noted; after that, 5
        // centimetres are all he may drift.
        game.Run(0.5);
        Vector3 place = patrol.Transform.Position;
        game.Run(2);
        Assert.InRange(Vector3.Distance(place, patrol.Transform.Position), 0f, 0.05f);
        patrol.pauseOrPlayPatrol(false);
        game.RunUntil(() => patrol.settingNextPoint, atMost: 20);
        // A pause must not use up a post: he arrives at the one he was bound for before it.
        Assert.Equal("Post 2", patrol.currentWayPoint!.Name);
    }

    /// <summary>A post too high over the ground, one in a walled yard and one that no way leads near: he goes as far as he gets.</summary>
    [Theory]
    [InlineData(6f, 0.8f, -2f)]
    [InlineData(0f, 0f, 2f)]
    [InlineData(6f, 12f, -2f)]
    public void APostThatNobodyCanReachDoesNotHoldHim(float x, float y, float z)
    {
        // Near the guard the player would be spotted, and a chase would take the place of the
        // round.
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(25f, 0f, 25f);
        game["Round/Post 2"].Transform.Position = new Vector3(x, y, z);
        // He can't get to the post itself, so the flag shows that he counts as arrived where his
        // way ends. Only then can Post 3 follow.
        game.RunUntil(() => patrol.currentWayPoint?.Name == "Post 2" && patrol.settingNextPoint, atMost: 20);
        game.RunUntil(() => patrol.currentWayPoint?.Name == "Post 3" && patrol.settingNextPoint, atMost: 20);
    }

    /// <summary>He waits beside it, rather than push it off with his shoulder first.</summary>
    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(90f, 0.8f)]
    public void ACarOnHisPostDoesNotHoldHim(float turn, float aside)
    {
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(25f, 0f, 25f);
        Vector3 place = game["Round/Post 2"].Transform.Position + new Vector3(aside, 0.1f, 0f);
        SceneObject car = game.Scene.Copy(game.Scene.Templates.Find("car")!, place, Rotation.Euler(0f, turn, 0f));
        game.RunUntil(() => patrol.currentWayPoint?.Name == "Post 2" && patrol.settingNextPoint, atMost: 12);
        // The car is set down 0.1 above the post, so the 0.3 covers its drop as well as a light
        // touch.
        Assert.InRange(Vector3.Distance(car.Transform.Position, place), 0f, 0.3f);
        game.RunUntil(() => patrol.currentWayPoint?.Name == "Post 3" && patrol.settingNextPoint, atMost: 20);
    }

    /// <summary>
    /// The patrol names a transform, here the object itself, but no posts. Its children A and B
    /// have to serve as posts instead.
    /// </summary>
    [Fact]
    public void ARoundWithoutWordsIsWhatStandsBelowIt()
    {
        using TestGame level = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [12, 0, -12] } } },
            {
              "name": "Round", "AIWayPointPatrol": { "patrolList": [{ "patrolTransform": "." }] },
              "children": [{ "name": "A", "position": [-3, 0, 0] }, { "name": "B", "position": [1, 0, 0] }],
            },
            { "template": "guard", "name": "Guard", "position": [-3, 0, 0], "AIPatrolSystem": { "patrolPath": "Round" } },
            """);
        // He starts on A. B as his goal shows that the second child was found, and A after it that
        // the round closes.
        AIPatrolSystem walker = level.Get<AIPatrolSystem>("Guard");
        level.RunUntil(() => walker.currentWayPoint?.Name == "B", atMost: 5);
        level.RunUntil(() => walker.currentWayPoint?.Name == "A", atMost: 10);
    }

    /// <summary>They would walk it as one heap.</summary>
    [Fact]
    public void GuardsWhoComeFromOneFightTakeDifferentPosts()
    {
        // The spread runs the query right here, so both copies exist before the frames below.
        SceneObject[] guards = [patrol.Object, .. new[] { 1f, 2f }.Select(
            aside => game.Scene.Copy(patrol.Object, patrol.Transform.Position + new Vector3(aside, 0f, 0f), Quaternion.Identity))];
        game.Frames(2);
        foreach (SceneObject guard in guards)
        {
            // They stand within two metres of each other, so distance alone could send them all to
            // one post. Whoever is asked later has to heed what the others took.
            guard.Get<AIPatrolSystem>()!.setClosestWayPoint();
        }

        Assert.Equal(3, guards.Select(static guard => guard.Get<AIPatrolSystem>()!.currentWayPoint).Distinct().Count());
    }

    /// <summary>Two patrols of two posts: in order he walks all four, else the first two for ever.</summary>
    [Theory]
    [InlineData(true, "A B C D A")]
    [InlineData(false, "A B A B A")]
    public void PatrolsFollowEachOther(bool inOrder, string expected)
    {
        AIWayPointPatrol route = game.Get<AIWayPointPatrol>("Round");
        // Without a wait he goes straight on from post to post.
        route.waitTimeBetweenPoints = 0f;
        route.patrolList.Clear();
        for (int i = 0; i < 2; i++)
        {
            var patrolled = new AIWayPointPatrol.patrolElementInfo();
            for (int k = 0; k < 2; k++)
            {
                // Letters and places run on across both patrols: for i = 1 and k = 0 the post is C
                // at x = -3, one metre after B at -4.
                patrolled.wayPoints.Add(
                    game.Scene.Create($"{(char)('A' + (i * 2) + k)}", new Vector3(-5f + (i * 2) + k, 0f, -4f)).Transform);
            }

            route.patrolList.Add(patrolled);
        }

        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(15f, 0f, 15f);
        patrol.moveBetweenPatrolsInOrder = inOrder;
        List<string> reached = [];
        // Looks at every frame, as nothing holds him at a post. A name is added when it differs
        // from the last one, so the walk to B adds B once. The limit of 1000 frames lets a guard
        // who is stuck fail at the comparison below.
        for (int i = 0; i < 1000 && reached.Count < 5; i++)
        {
            game.Frames(1);
            if (patrol.currentWayPoint is { } post && (reached.Count == 0 || reached[^1] != post.Object.Name))
            {
                reached.Add(post.Object.Name);
            }
        }

        Assert.Equal(expected, string.Join(' ', reached));
    }

    [Fact]
    public void AfterAChaseHeResumesAtTheNearestPost()
    {
        findObjectivesSystem brain = patrol.Get<findObjectivesSystem>()!;
        game.RunUntil(() => patrol.currentWayPoint?.Name == "Post 2" && !patrol.settingNextPoint, atMost: 20);
        SceneObject decoy = game["Game/Players/Player 1/Character"];
        decoy.Transform.Position = patrol.Transform.Position + new Vector3(2f, 0f, 0f);
        game.RunUntil(() => brain.onSpotted);
        Assert.False(navigation.patrolling);

        // He chases his prey to the north, where it vanishes.
        decoy.Transform.Position = new Vector3(7f, 0f, 9f);
        // Either he has followed far enough north, or he has lost his prey already; both will do
        // for the way back.
        game.RunUntil(() => patrol.Transform.Position.Z > 6f || !brain.onSpotted, atMost: 20);
        decoy.Transform.Position = new Vector3(0f, 0f, -14f);
        game.RunUntil(() => !brain.onSpotted);
        Assert.True(navigation.patrolling);
        // Compared as soon as he gives up, for after some steps another post could be the nearest.
        Assert.Equal(patrol.closestWaypoint(patrol.Transform.Position), patrol.currentWayPoint);
    }

    /// <summary>Also when the noise comes while he stands at a post, and when it can't be reached.</summary>
    [Theory]
    [InlineData(4f, -8f)]
    [InlineData(0f, 2f)]
    public void AfterANoiseHeGoesBackToHisRound(float x, float z)
    {
        findObjectivesSystem brain = patrol.Get<findObjectivesSystem>()!;
        game.RunUntil(() => patrol.settingNextPoint && game.Scene.Time.Now > 2.5f, atMost: 20);
        // The second case lies in the walled yard, where no way leads in.
        brain.checkNoisePosition(new Vector3(x, 0.3f, z));
        Assert.True(game["Guard/Mood/Wondering"].IsActive);
        game.RunUntil(() => navigation.patrolling, atMost: 15);
        Assert.False(game["Guard/Mood/Wondering"].IsActive);
        // Measured at the moment he returns to his round, this shows that he did go and look, or
        // got as near as he could.
        Assert.InRange(Vector3.Distance(patrol.Transform.Position, new Vector3(x, 0f, z)), 0f, 3f);
        // The flag may still be set from the post where the noise caught him. It has to drop
        // first, or the next line would pass without a step.
        game.RunUntil(() => !patrol.settingNextPoint, atMost: 3);
        game.RunUntil(() => patrol.settingNextPoint, atMost: 20);
    }

    /// <summary>Every second or two he thinks of another post, reached or not.</summary>
    [Fact]
    public void ARoundWithoutOrder()
    {
        (patrol.changeBetweenPointRandomly, patrol.useTimeToChangeBetweenPointRandomly) = (true, true);
        (patrol.useRandomTimeToChangePatrol, patrol.randomTimeLimits) = (true, new Vector2(1f, 2f));
        (patrol.useGeneralWaitTime, patrol.generalWaitTimeBetweenPoints) = (true, 0.2f);
        int changes = 0;
        for (int i = 0; i < 40; i++)
        {
            Transform? before = patrol.currentWayPoint;
            game.Run(0.5);
            changes += patrol.currentWayPoint == before ? 0 : 1;
        }

        // Forty looks, half a second apart, cover 20 seconds; at one to two seconds a change, 10
        // to 20 are due. The lower bound is less strict, as drawing the same post again would not
        // be counted.
        Assert.InRange(changes, 7, 20);
    }

    public void Dispose() => game.Dispose();

    /// <summary>An event stops him on his way.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PausedOrSwitchedOffHeStands(bool isPaused)
    {
        game.Run(4);
        // He has to be in full stride, or standing still afterwards would prove nothing.
        game.RunUntil(() => navigation.playerControllerManager!.mainRigidbody!.Velocity.Length() > 0.8f, atMost: 10);
        if (isPaused)
        {
            navigation.pauseAI(true);
        }
        else
        {
            navigation.Enabled = false;
        }

        Vector3 place = navigation.Transform.Position;
        game.Run(5);
        // His place was noted in the frame of the stop, so 0.6 includes his last steps. At 0.8
        // metres a second he would have gone 4 metres in this time.
        Assert.InRange(Vector3.Distance(place, navigation.Transform.Position), 0f, 0.6f);
    }
}
