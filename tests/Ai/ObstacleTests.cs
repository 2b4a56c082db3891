using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public class ObstacleTests
{
    /// <summary>The mesh doesn't know the crate; the guard passes beside it without touching it and reaches his goal.</summary>
    [Fact]
    public void HeSteersRoundWhatCanBePushed()
    {
        using TestGame game = TestGame.Load("obstacles");
        AINavMesh guard = Walker(game, new Vector3(0f, 0f, -8f));
        game.Run(0.5);
        Transform crate = game["Crate"].Transform;
        Vector3 start = crate.Position;
        game.RunUntil(() => !guard.followingTarget, atMost: 12);
        Assert.True(Vector3.Distance(start, crate.Position) < 0.01f, $"{crate.Position}");
        Assert.InRange(guard.Transform.Position.X, -1f, 1f);
    }

    /// <summary>
    /// Whatever a player leaves between them, and however it lies: he comes round it, even to somebody who leans on its far side.
    /// </summary>
    [Theory]
    [InlineData("car", 0f)]
    [InlineData("car", 90f)]
    [InlineData("car", 35f)]
    [InlineData("motorbike", 90f)]
    [InlineData("explosive-barrel", 0f)]
    [InlineData("breakable-crate", 0f)]
    public void NothingThatIsLeftInHisWayStopsHim(string left, float turn)
    {
        using TestGame game = TestGame.Load("obstacles");
        game["Crate"].DestroyNow();
        SceneObject thing = game.Scene.Copy(game.Scene.Templates.Find(left)!, new Vector3(0f, 0.2f, 2f), Rotation.Euler(0f, turn, 0f));
        game.Run(1);
        AINavMesh guard = Walker(game, thing.Transform.Position with { Y = 0f } - new Vector3(0f, 0f, turn == 90f ? 1.3f : 2.4f));
        guard.minDistanceToEnemy = 0.8f;
        game.Run(0.5);
        game.RunUntil(() => !guard.followingTarget, atMost: 8);
        Assert.True(guard.currentDistanceToTarget < 0.8f, $"{guard.Transform.Position}");
    }

    /// <summary>
    /// What stands there for now and can't be pushed: by its own body, on its way to and fro, moved by code, or set there when he knew the
    /// level already. Free ground is beside it.
    /// </summary>
    [Theory]
    [InlineData("turret")]
    [InlineData("gun-seat")]
    [InlineData("shooting-target")]
    [InlineData("road-gate")]
    [InlineData("gate")]
    [InlineData("a platform that rests")]
    [InlineData("a moved wall")]
    [InlineData("a late wall")]
    public void HeWalksRoundWhatCannotBePushed(string what)
    {
        using TestGame game = TestGame.Load("obstacles");
        game["Crate"].DestroyNow();
        AINavMesh guard = Walker(game, new Vector3(0f, 0f, -8f));
        if (!what.Contains(' '))
        {
            game.Scene.Copy(game.Scene.Templates.Find(what)!, Vector3.Zero, Quaternion.Identity).Get<health>()?.setInvincibleState(true);
        }
        else
        {
            Vector3 place = new(0f, 0.8f, 0f), size = new(3f, 1.6f, 0.6f);
            SceneObject? wall = what == "a late wall"
                ? null : game.Scene.Wall(what == "a moved wall" ? place with { X = 20f } : place, size).Object;
            if (what == "a platform that rests")
            {
                wall!.Add<Shuttle>(static shuttle => shuttle.Way = Vector3.Zero);
            }

            Assert.True(game.Scene.Navigation.FindPath(guard.Transform.Position, new Vector3(0f, 0f, -8f), new NavigationPath()));
            wall ??= game.Scene.Wall(place, size).Object;
            wall.Transform.Position = place;
        }

        game.Run(0.1);
        game.RunUntil(() => !guard.followingTarget, atMost: 11);
        Assert.InRange(guard.Transform.Position.Z, -8.1f, -6f);
    }

    /// <summary>His enemy sits in the car at which he stands: no way is nearer than the place where he is.</summary>
    [Fact]
    public void WhoeverStandsBesideTheCarHasNoFartherToGo()
    {
        using TestGame game = TestGame.Load("obstacles");
        game["Crate"].DestroyNow();
        Transform car = game.Scene.Copy(game.Scene.Templates.Find("car")!, new Vector3(0f, 0.2f, 2f), Quaternion.Identity).Transform;
        game.Run(1);
        AINavMesh guard = Walker(game, car.Position);
        NavigationAgent agent = guard.agent!;
        for (float along = -2f; along < 2f; along += 0.1f)
        {
            for (float aside = 1.1f; aside < 1.6f; aside += 0.1f)
            {
                guard.Transform.Position = car.Position + new Vector3(aside, -car.Position.Y, along);
                Assert.True(agent.GoTo(car.Position + new Vector3(0.8f, -car.Position.Y, along)));
                Assert.InRange(agent.Path.LengthFrom(guard.Transform.Position, 0), 0f, 2.5f);
            }
        }
    }

    /// <summary>The door before him is shut, and what leaves him no room to step aside isn't before him.</summary>
    [Fact]
    public void HePushesAsideWhatStandsAtHisShoulder()
    {
        using TestGame game = TestGame.Load("obstacles");
        game.Scene.Wall(new Vector3(0.8f, 1f, 8f), new Vector3(0.4f, 2f, 3f));
        game.Scene.Wall(new Vector3(-2.8f, 1f, 8f), new Vector3(0.4f, 2f, 3f));
        game.Scene.Wall(new Vector3(-1f, 1f, 9.3f), new Vector3(4f, 2f, 0.4f));
        game.Scene.Wall(new Vector3(-1f, 1f, 7.1f), new Vector3(3.2f, 2f, 0.4f), "Door").Object.Add<Rigidbody>(
            static door => door.IsKinematic = true);
        AINavMesh guard = Walker(game, new Vector3(0f, 0f, -8f));
        guard.Transform.Position = new Vector3(0f, 0f, 8f);
        Transform crate = game["Crate"].Transform;
        crate.SetPose(new Vector3(-1.1f, crate.Position.Y, 8f), Quaternion.Identity);
        game.RunUntil(() => crate.Position.X < -1.5f, atMost: 6);
    }

    private static AINavMesh Walker(TestGame game, Vector3 goal)
    {
        game.Get<findObjectivesSystem>("Guard").Enabled = false;
        AINavMesh guard = game.Get<AINavMesh>("Guard");
        guard.setOnGroundState(true);
        guard.setTarget(game.Scene.Create("Goal", goal).Transform);
        return guard;
    }
}
