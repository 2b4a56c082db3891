using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class PatrolTests : IDisposable
{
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
        foreach (string post in (string[])["Post 1", "Post 2", "Post 3", "Post 1"])
        {
            game.RunUntil(() => patrol.settingNextPoint, atMost: 20);
            Assert.Equal(post, patrol.currentWayPoint!.Name);
            Assert.True(Vector3.Distance(patrol.Transform.Position, patrol.currentWayPoint.Position) < 0.5f);
            game.Run(1.9);
            Assert.True(patrol.settingNextPoint);
            Assert.Null(navigation.currentTarget);
            game.Run(0.2);
            Assert.False(patrol.settingNextPoint);
        }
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
        game.RunUntil(() => patrol.Transform.Position.Z > 6f || !brain.onSpotted, atMost: 20);
        decoy.Transform.Position = new Vector3(0f, 0f, -14f);
        game.RunUntil(() => !brain.onSpotted);
        Assert.True(navigation.patrolling);
        Assert.Equal(patrol.closestWaypoint(patrol.Transform.Position), patrol.currentWayPoint);
    }

    public void Dispose() => game.Dispose();
}
