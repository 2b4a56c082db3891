using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a newcomer finds in the training ground besides walking and jumping.</summary>
public sealed class PractiseTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("training-ground");
    private readonly Adventurer player;

    public PractiseTests() => player = new Adventurer(game);

    public void Dispose() => game.Dispose();

    /// <summary>The first shot falls within a minute, and the gate leads on.</summary>
    [Fact]
    public void FromTheFirstShotToTheAdventure()
    {
        player.GoTo(new(9.4f, 1.5f, -33.7f), near: 0.3f);
        player.Pass(1.5);
        Assert.True(player.HasWeapon);
        SceneObject target = game["Armoury/shooting-target 1"];
        player.Shoot(target.Transform.Position + Vector3.UnitY);
        Assert.False(target.Get<Rigidbody>()!.IsKinematic, "the target stands beside the shot");
        Assert.InRange(player.Passed, 0, 60);

        player.GoTo(new(0f, 1.5f, -41.4f));
        player.Tap(KeyCode.E);
        Assert.Equal("stolen-light", game.Scene.ActiveLevel);
    }

    /// <summary>Whichever side he comes from: the plate that leads home lies beside his way, and he may look round first.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(90f)]
    [InlineData(180f)]
    [InlineData(270f)]
    public void PlatesThrowOntoTheIslandAndHome(float side)
    {
        Step("Plate to the island", side);
        game.RunUntil(() => player.Body.playerOnGround && Vector3.Distance(player.Place, game["Island"].Transform.Position) < 1.5f,
            atMost: 6);
        player.Pass(3);
        Assert.InRange(Vector3.Distance(player.Place, game["Island"].Transform.Position), 0f, 1.5f);
        Step("Plate home", 90f);
        game.RunUntil(() => Vector3.Distance(player.Place, game["Home"].Transform.Position) < 2.5f, atMost: 6);
        player.Pass(1.5);
        Assert.InRange(player.Body.Get<health>()!.healthAmount, 60f, 100f);

        void Step(string plate, float direction)
        {
            Quaternion turn = Rotation.Euler(0f, direction, 0f);
            player.Body.Transform.Position = game[plate].Transform.Position + turn.Rotate(new Vector3(0f, 0.4f, -2f));
            player.Body.getPlayerCameraManager()!.Transform.Rotation = turn;
            player.Pass(0.5);
            game.Scene.Input.Press(KeyCode.W);
            game.RunUntil(() => player.Body.mainRigidbody!.Velocity.Y > 2f, atMost: 3);
            game.Scene.Input.Release(KeyCode.W);
        }
    }

    /// <summary>Beside the steps under the pillars there is nothing but a wall.</summary>
    [Theory]
    [InlineData(2.9f, 26.4f)]
    [InlineData(3.1f, 26.13f)]
    public void NobodyIsToldToHangFromTheInsideOfAWall(float height, float z)
    {
        player.Body.Transform.Position = new Vector3(-14.85f, height + 0.1f, z);
        player.Pass(0.3);
        game.Hold(0.3, KeyCode.A);
        Assert.True(player.Body.Transform.Forward.X < -0.9f, "he doesn't look at the wall");
        Assert.False(player.Body.Get<climbLedgeSystem>()!.surfaceToHangOnGroundFound);
    }

    /// <summary>Whoever reads that he can fly tries it at once.</summary>
    [Fact]
    public void TheJetpackIsExplainedToWhoeverHasIt()
    {
        // Ada says her welcome first.
        player.Pass(9);
        game["Parcel"].SetActive(true);
        playerTutorialSystem pages = game.Get<playerTutorialSystem>("Game/Players/Player 1/HUD");
        var place = new Vector3(15f, 0.3f, -23.2f);
        for (; !pages.tutorialOpened && place.X > 11f; place.X -= 0.1f)
        {
            player.Body.Transform.Position = place;
            player.Pass(0.1);
        }

        Assert.True(pages.tutorialOpened, "nobody explains it");
        Assert.True(player.Body.Get<jetpackSystem>()!.jetpackEnabled, "he can't fly yet");
    }

    /// <summary>Balls belong into the goal, and hands and gun carry them there.</summary>
    [Fact]
    public void ABallCanBeCarriedToTheGoal()
    {
        SceneObject ball = game["Court/Ball 1"];
        player.GoTo(ball.Transform.Position - new Vector3(0f, 0f, 1.2f), near: 0.4f);
        player.Tap(KeyCode.G);
        Assert.Equal(ball, player.Body.Get<grabObjects>()!.getGrabbedObject());
    }

    /// <summary>Also for whoever came by the east road, and passed no flag that saves.</summary>
    [Fact]
    public void ALitBeaconIsSaved()
    {
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        player.Position = game["Beacon lever"].Transform.ToWorldPoint(new(0f, 0.2f, -1.4f));
        game.Run(1.5);
        game.Get<objectiveEventSystem>("Beacon").setObjectiveComplete();
        game.Run(2);
        game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
        game.Run(1);
        Assert.True(game["Lamps"].IsActive);
        Assert.InRange(
            Vector3.Distance(game["Beacon lever"].Transform.Position, game["Game/Players/Player 1/Character"].Transform.Position), 0f, 4f);
    }

    /// <summary>Whoever lit the beacon sees it burn, is led on to the next adventure, and finds a quick way down.</summary>
    [Fact]
    public void TheHillLeadsOn()
    {
        foreach (Vector3 place in new[] { new Vector3(10f, 9.1f, 31.2f), new Vector3(-30.8f, 6.1f, 5.4f), new Vector3(10f, 9.1f, 31.2f) })
        {
            // A short way up to the hill leads past the oil.
            Assert.False(game["Film"].IsActive);
            player.Body.Transform.Position = place;
            player.Pass(1);
            player.Tap(KeyCode.E);
            player.Pass(0.5);
        }

        Assert.True(game["Film"].IsActive);
        game.RunUntil(() => !game["Film"].IsActive);
        Assert.Contains(markRegister.Of(game.Scene).all, mark => mark.onScreen != null && mark.target.Name == "Gate goal");

        player.Body.Transform.Position = new Vector3(19.2f, 9.1f, 26.8f);
        player.Pass(1);
        player.Tap(KeyCode.E);
        player.Pass(8);
        Assert.InRange(player.Place.Z, -4f, 8f);
        Assert.Equal(0, player.Deaths);
    }

    /// <summary>
    /// A goal, the moon and the chest each light a lamp at the landing. With the third comes a board, and a rail carries it up to the
    /// beacon.
    /// </summary>
    [Fact]
    public void ThreeLightsBringABoardThatRidesOverTheTarn()
    {
        Assert.Equal("Light the beacon", game.Get<Text>("Game/Players/Player 1/HUD/Story/Mission/Name").Value);
        SceneObject goal = game["Court/Goal"];
        foreach (SceneObject ball in new[] { game["Court/Heavy ball"], game["Court/Ball 1"] })
        {
            ball.Transform.Position = goal.Transform.ToWorldPoint(new Vector3(0f, 0.8f, -0.3f));
            player.Pass(0.3);
            Assert.True(game["Court/Goal/Lamp"].IsActive);
            ball.Transform.Position = goal.Transform.ToWorldPoint(new Vector3(0f, 0.8f, 4f));
            player.Pass(0.3);
        }

        Assert.True(game["Court light"].IsActive);
        player.Body.Transform.Position = game["Moon garden/Moon"].Transform.Position - Vector3.UnitY;
        player.Pass(0.3);
        Assert.True(game["Moon light"].IsActive);
        Assert.False(game["Board"].IsActive);
        game.Get<electronicDevice>("Island chest/Padlock").unlockObject();
        player.Pass(0.3);
        Assert.True(game["Board"].IsActive);

        SceneObject board = game["Board/Hoverboard"];
        player.Body.Transform.Position = board.Transform.Position + new Vector3(-1.2f, 0f, 0f);
        player.Pass(1);
        var rider = new Chauffeur(game, player.Device, "Board/Hoverboard");
        rider.GetIn();
        rider.DriveTo(new(2.8f, 0f, -16f), 6f, near: 2f);
        game.RunUntil(() => rider.Place.Y > 9f, atMost: 12);
        player.Device.LetGo();
        game.Run(3);
        Assert.InRange(rider.Place.Y, 8.5f, 11f);
        Assert.Equal(0, player.Deaths);
    }
}
