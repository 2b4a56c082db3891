/*
 * Checks that moving floors carry whoever stands on them and that light, loose things don't. The
 * constructor prepares a scene with a shuttling platform and puts the player on top, and xUnit
 * runs it anew for each test case, so the fields are never shared between cases. Most tests follow
 * the player's place relative to the floor; the one about light things loads a room of its own.
 * Another parents the player to the platform, takes it away and checks that he and his camera are
 * still there.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever stands on something that moves goes along, without any wiring in the level.</summary>
public sealed class MovingFloorTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("on-foot");
    private readonly playerController player;
    private readonly Transform floor;

    public MovingFloorTests()
    {
        // Fixes the step at a sixtieth of a second, so that 60 frames are one second in the loops
        // below.
        game.FrameLength = 1 / 60.0;
        player = game.Scene.Find<playerController>()!;
        SceneObject platform = game.Scene.Create("Platform", new Vector3(-20f, 0.5f, -20f));
        // One metre high around a centre at 0.5, so the top lies at y = 1, where the player is set
        // down.
        platform.Add<BoxCollider>(box => box.Size = new Vector3(3f, 1f, 3f));
        platform.Add<Shuttle>(shuttle => (shuttle.Way, shuttle.Seconds, shuttle.Rest) = (new Vector3(9f, 4f, 0f), 3f, 0.5f));
        floor = platform.Transform;
        game.Run(0.1);
        player.Transform.Position = new Vector3(-20f, 1f, -20f);
    }

    /// <summary>
    /// How far the player's feet are from the middle of the top. Half the height of the box is
    /// taken off, so zero means standing exactly there.
    /// </summary>
    private Vector3 PlaceOnFloor => player.Transform.Position - floor.Position - new Vector3(0f, 0.5f, 0f);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CarriesWhoStandsOnIt(bool firstPerson)
    {
        if (firstPerson)
        {
            player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
        }

        // Eight seconds, looked at frame by frame, since a floor lost for a single frame would go
        // unnoticed in a check at the end.
        for (int i = 0; i < 60 * 8; i++)
        {
            game.Frames(1);
            Assert.True(player.playerOnGround, $"lost the floor at {floor.Position}");
            // The limit is tighter for height, 3 cm against 30 cm overall: he may drift a little
            // sideways but must neither sink in nor float.
            Assert.True(PlaceOnFloor.Length() < 0.3f && MathF.Abs(PlaceOnFloor.Y) < 0.03f, $"stands at {PlaceOnFloor} of it");
        }
    }

    /// <summary>Planks roll under the feet. On a small planet whoever took up their pace would fly off it.</summary>
    [Theory]
    [InlineData("on-foot", "Game/Players/Player 1/Character")]
    [InlineData("hovercraft", "Hovercraft")]
    public void WhatIsLightTakesNobodyAlong(string room, string who)
    {
        using TestGame other = TestGame.Load(room);
        // Lets the body settle first, because the plank is then laid at the place where it came to
        // rest.
        other.Run(1);
        Rigidbody body = other.Get<Rigidbody>(who);
        SceneObject plank = other.Scene.Create("Plank", body.Transform.Position);
        plank.Add<BoxCollider>(static box => box.Size = new Vector3(8f, 0.05f, 8f));
        Rigidbody loose = plank.Add<Rigidbody>();
        other.Run(1);
        Vector3 start = body.Transform.Position;
        float fastest = 0f;
        for (int i = 0; i < 20; i++)
        {
            // Set again before each frame, as friction and contact would otherwise slow the plank
            // down and make the test too easy.
            loose.Velocity = new Vector3(0f, 0f, 9f);
            other.Frames(1);
            fastest = MathF.Max(fastest, body.Velocity.Length());
        }

        // The plank runs at 9 m/s; a body that took up its pace would come near that and far above
        // this limit.
        Assert.True(fastest < 3.5f, $"{fastest} m/s");
    }

    /// <summary>A wreck takes nobody out of the world who hung on it, nor his picture.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void WhoseShipIsGoneStaysInTheWorld(bool isDestroyed, bool hasFixedView)
    {
        game.Run(0.3);
        // Makes the player a child of the platform, which is the dangerous case: what happens to a
        // parent also happens to its children.
        player.Get<gravitySystem>()!.addParent(floor.Object);
        playerCamera rig = player.getPlayerCameraManager()!;
        if (hasFixedView)
        {
            Transform eye = game.Scene.Create("Eye", new Vector3(-20f, 4f, -28f)).Transform;
            var view = new lockedCameraSystem.cameraAxis
            {
                axis = eye,
                cameraPosition = eye,
                lockedCameraPivot = eye,
                followPlayerPosition = true
            };
            // A locked view that follows the player gives the camera another place to hang while
            // the platform goes away.
            rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, view);
        }

        game.Run(0.3);
        // Makes sure that he really hangs on the platform, or its end would prove nothing.
        Assert.Equal(floor, player.Transform.Parent);
        if (isDestroyed)
        {
            floor.Object.Destroy();
        }
        else
        {
            floor.Object.SetActive(false);
        }

        game.Run(1);
        // Being alive isn't enough: a child of a switched-off object still exists but no longer
        // runs, so both are asked of the player, and of his camera too.
        Assert.True(player.IsAlive() && player.IsRunning && rig.IsRunning
            && rig.getMainCamera().IsAlive() && rig.getMainCamera()!.IsRunning);
        Vector3 before = player.Transform.Position;
        game.Hold(0.7, KeyCode.S);
        // He must be able to walk off, but not be flung away, hence an upper limit as well.
        Assert.InRange(Vector3.Distance(before, player.Transform.Position), 1f, 3f);
    }

    [Fact]
    public void WhoJumpsOnItLandsOnIt()
    {
        // By now the platform is on its way, so he jumps from a floor that is moving.
        game.Run(1.2);
        player.inputJump();
        game.Run(0.1);
        Assert.False(player.playerOnGround);
        game.RunUntil(() => player.playerOnGround);
        // Landing within half a metre of the middle means that he kept the floor's pace in the
        // air; otherwise it would have moved on beneath him.
        Assert.InRange(PlaceOnFloor.Length(), 0f, 0.5f);
    }
}
