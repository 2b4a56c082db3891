/*
 * Checks that body, camera, walking, ragdoll, saved games, dropped crates and a moving sled all
 * work when the player's up is no longer the world's. The constructor loads the scene, keeps the
 * player, his gravity component and the camera rig for the tests, and runs one second first. A
 * test then changes the gravity, waits until he stands, and compares positions and angles with the
 * new up. Those about the teal wall begin with StandOnTealWall, which leaves him at X = -12 with
 * UnitX as his up.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Standing on another wall than before: the body, the view, the stick, and everything that falls.</summary>
public sealed class GravityTurnTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("gravity-power");
    private readonly playerController player;
    private readonly gravitySystem gravity;
    private readonly Transform rig;

    public GravityTurnTests()
    {
        player = game.Get<playerController>("Game/Players/Player 1/Character");
        gravity = player.Get<gravitySystem>()!;
        rig = game["Game/Players/Player 1/Camera Rig"].Transform;
        game.Run(1);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(0, 0, -1)]
    [InlineData(0, -1, 0)]
    public void TurnsSoftlyAndWalksWhereThePictureShows(float x, float y, float z)
    {
        var up = new Vector3(x, y, z);
        gravity.changeGravityDirectionDirectly(up, false);
        Quaternion before = rig.Rotation;
        // Each pass advances one frame and counts it as 0.02 s. The limit on passed also ends the
        // loop, after about 30 frames, if the turn never finishes.
        for (double passed = 0; gravity.rotating; passed += 0.02)
        {
            game.Frames(1);
            Assert.True(passed < 0.6, "it takes longer than half a second");
            // A half turn in half a second takes 25 frames of 7.2 degrees on average, so 15 leaves
            // room for uneven speed but not for a jump.
            Assert.True(Rotation.Angle(before, rig.Rotation) < 15f, "the picture jumps");
            Assert.True(Maths.Angle(rig.Up, player.Transform.Up) < 2f, "body and picture go different ways");
            before = rig.Rotation;
        }

        game.RunUntil(() => player.playerOnGround);
        game.Run(0.5);
        Assert.Equal(up, gravity.currentNormal);
        Assert.True(Maths.Angle(player.Transform.Up, up) < 0.1f);
        // The view is recorded before the walk, since the way he takes is measured against what
        // the picture showed when W went down.
        Vector3 start = player.Transform.Position, ahead = rig.Forward;
        game.Hold(0.8, KeyCode.W);
        Vector3 way = player.Transform.Position - start;
        Assert.True(Vector3.Dot(way, ahead) > 1.5f, $"forward leads to {way}, the picture shows {ahead}");
        Assert.Equal(0f, Vector3.Dot(way, up), 0.03f);
    }

    /// <summary>The body has let go of a turn half way: nothing may hold it, and it comes upright again.</summary>
    [Fact]
    public void AnInterruptedTurnLeavesNobodyLeaning()
    {
        gravity.changeGravityDirectionDirectly(Vector3.UnitX, false);
        game.Run(0.25);
        gravity.stopRotateToSurfaceCoroutine();
        Assert.False(gravity.rotating);
        // Nothing is called after the stop: body and view have to find back to UnitY by
        // themselves, although the turn was meant for UnitX.
        game.Run(2);
        Assert.True(player.playerOnGround);
        Assert.True(Maths.Angle(player.Transform.Up, Vector3.UnitY) < 1f);
        Assert.True(Maths.Angle(rig.Up, Vector3.UnitY) < 1f);
    }

    [Fact]
    public void TheDeadLieOnTheWallTheyStoodOnAndGetUpThere()
    {
        StandOnTealWall();
        player.healthManager!.killCharacter();
        game.Run(4);
        Transform hips = player.animator!.Bone(HumanBone.Hips)!;
        // The wall is at X = -12, so hips less than half a unit from it belong to someone lying on
        // it.
        Assert.InRange(hips.Position.X, -12f, -11.5f);
        player.Get<ragdollActivator>()!.getUp();
        game.RunUntil(() => player.canMove, 8);
        game.Run(0.5);
        Assert.Equal(-12f, player.Transform.Position.X, 0.05f);
        Assert.True(Maths.Angle(player.Transform.Up, Vector3.UnitX) < 1f);
        Assert.True(Maths.Angle(rig.Up, Vector3.UnitX) < 1f);
    }

    [Fact]
    public void ASavedGameKnowsWhichWallThePlayerStoodOn()
    {
        StandOnTealWall();
        var saves = game.Get<saveGameSystem>("Game/Players/Player 1");
        saves.setSaveGameTransformInfo(player.Transform, true);
        Vector3 place = player.Transform.Position, ahead = rig.Forward;
        saveGameSystem.saveStationInfo saved = saves.saveInfo;
        StoredSettings settings = game.Scene.Settings;
        // The test does the work of a save file: it writes the recorded values under the names
        // that loading reads, and these two flags make the next load use them.
        settings.Write("loadingGame", 1);
        settings.Write("usePlayerCameraOrientation", 1);
        (string Name, float Value)[] values =
        [
            ("saveStationPositionX", saved.saveStationPositionX),
            ("saveStationPositionY", saved.saveStationPositionY), ("saveStationPositionZ", saved.saveStationPositionZ),
            ("saveStationRotationX", saved.saveStationRotationX),
            ("saveStationRotationY", saved.saveStationRotationY), ("saveStationRotationZ", saved.saveStationRotationZ),
            ("playerCameraRotationX", saved.playerCameraRotationX),
            ("playerCameraRotationY", saved.playerCameraRotationY), ("playerCameraRotationZ", saved.playerCameraRotationZ),
        ];
        foreach ((string name, float value) in values)
        {
            settings.Write(name, value);
        }

        game.Scene.LoadLevel("gravity-power");
        game.Run(1);
        // Loading replaces the scene, so player, gravity and rig still refer to the old one and
        // everything has to be looked up again.
        SceneObject loaded = game["Game/Players/Player 1/Character"];
        Assert.True(Vector3.Distance(place, loaded.Transform.Position) < 0.1f);
        Assert.True(loaded.Get<playerController>()!.playerOnGround);
        // None of the nine values written above is a gravity direction; the wall has to follow
        // from the saved position and rotations.
        Assert.True(Maths.Angle(Vector3.UnitX, loaded.Get<gravitySystem>()!.currentNormal) < 1f);
        Assert.True(Maths.Angle(ahead, game["Game/Players/Player 1/Camera Rig"].Transform.Forward) < 1f);
    }

    [Fact]
    public void WhatIsDroppedOnAWallStaysThere()
    {
        StandOnTealWall();
        SceneObject crate = game.Scene.Copy(
            game.Scene.Templates.Find("crate")!, player.Transform.Position + new Vector3(2f, 0f, 1f), Quaternion.Identity);
        // The crate takes over the player's gravity here; with its own it would drop towards the
        // floor instead of along X.
        crate.Get<Rigidbody>()!.FallLike(player.Object);
        game.Run(2);
        // It was let go about 2 units from the wall, near X = -10, and comes to rest with its
        // centre 0.3 away from -12.
        Assert.Equal(-11.7f, crate.Transform.Position.X, 0.03f);
    }

    [Fact]
    public void ASledOnAWallCarriesWhoeverStandsOnIt()
    {
        Transform sled = game["Hall/Sled"].Transform;
        // He is put on the side of the sled that faces -X, so his up has to be -UnitX for him to
        // fall onto it.
        player.Transform.Position = sled.Position + new Vector3(-1.2f, 0f, 0f);
        gravity.setNormal(-Vector3.UnitX);
        game.RunUntil(() => player.playerOnGround);
        game.Run(0.3);
        Vector3 place = player.Transform.Position - sled.Position;
        float way = 0f;
        for (int i = 0; i < 200; i++)
        {
            Vector3 before = sled.Position;
            game.Frames(1);
            // The way is summed frame by frame, because a sled that turns back could end near its
            // start and seem not to have moved.
            way += Vector3.Distance(before, sled.Position);
        }

        // Keeping his place on the sled proves something only if it has really travelled.
        Assert.True(way > 4f);
        Assert.True(Vector3.Distance(place, player.Transform.Position - sled.Position) < 0.2f,
            $"{place} became {player.Transform.Position - sled.Position}");
    }

    /// <summary>
    /// Returns with him standing on the wall, which the callers rely on. The normal is set before
    /// he is moved, so that he falls towards the wall, only 0.1 away, and not down along it.
    /// </summary>
    private void StandOnTealWall()
    {
        gravity.setNormal(Vector3.UnitX);
        player.Transform.Position = new Vector3(-11.9f, 5f, -6f);
        game.RunUntil(() => player.playerOnGround);
        game.Run(0.3);
    }
}
