/*
 * Plays in a world that lies along x with z = 0 as its line, and checks that vehicles, climbers
 * and further players keep to it. Each case gets its own game, built by the field, and half a
 * second to settle in the constructor. The tests then act through keys or direct calls, let time
 * pass and measure how far positions or cameras are from the line.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What one drives, holds on to and shares in a flat world along x.</summary>
public sealed class FlatWorldTests : IDisposable
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// Sights.FlatWorld is joined on after the last comma and brings the view. Climbing on ledges
    /// is switched on here for the hanging test.
    /// </summary>
    private readonly TestGame game = TestGame.FromObjects("""
        { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [300, 1, 60] } },
        {
          "template": "game",
          "inside": {
            "Players": { "playerCharactersManager": { "mainCharacter": "Players/Player" } },
            "Players/Player/Character": { "climbLedgeSystem": { "climbLedgeActive": true } },
          },
        },
        """ + Sights.FlatWorld);

    private readonly playerController hero;

    public FlatWorldTests()
    {
        hero = game.Get<playerController>(Character);
        game.Run(0.5);
    }

    public void Dispose() => game.Dispose();

    /// <summary>Also one that was left askew beside it.</summary>
    [Theory]
    [InlineData("car", KeyCode.W, KeyCode.A)]
    [InlineData("car", KeyCode.W, KeyCode.D)]
    [InlineData("ball", KeyCode.D, KeyCode.W)]
    [InlineData("ball", KeyCode.A, KeyCode.S)]
    public void WhatIsDrivenStaysInItAndSoDoesWhoeverGetsOut(string vehicle, KeyCode ahead, KeyCode aside)
    {
        // Starts 0.6 beside the line and turned by 70°, so the vehicle must first be brought into
        // the flat world.
        vehicleHUDManager hub = game.Scene.Copy(
            game.Scene.Templates.Find(vehicle)!, new Vector3(5f, 0.7f, 0.6f), Rotation.Euler(0f, 70f, 0f)).Get<vehicleHUDManager>()!;
        game.Run(0.5);
        hub.IKDrivingManager!.setDriverExternally(hero.Object);
        game.Run(2);
        float start = hub.Transform.Position.X;
        // Thirty steps of 0.1 s, each checked, so that a swerve which corrects itself before the
        // end is still caught.
        for (int i = 0; i < 30; i++)
        {
            game.Hold(0.1, ahead, aside);
            Assert.InRange(hub.Transform.Position.Z, -0.3f, 0.3f);
        }

        float way = hub.Transform.Position.X - start;
        // A leads towards smaller x, so there the distance has to be below -3; the other keys lead
        // towards greater x.
        Assert.True(ahead == KeyCode.A ? way < -3f : way > 3f, $"drove {way} m");
        game.Run(3);
        hub.manualStartOrStopVehicle(false, hero.Object);
        game.Run(1);
        Vector3 place = hero.Transform.Position;
        Assert.True(!hero.driving && hero.playerOnGround);
        Assert.Equal(0f, place.Z, 0.01f);
        // Walks away from the vehicle, which would otherwise stand in his way. Moving at least 1 m
        // shows that he is free again, and z must still be 0.
        game.Hold(1, place.X < hub.Transform.Position.X ? KeyCode.A : KeyCode.D);
        Assert.InRange(MathF.Abs(hero.Transform.Position.X - place.X), 1f, 8f);
        Assert.Equal(0f, hero.Transform.Position.Z, 0.01f);
    }

    /// <summary>The picture shows the wall at his right or left, and up is up.</summary>
    [Theory]
    [InlineData(1f, KeyCode.D, true)]
    [InlineData(1f, KeyCode.W, true)]
    [InlineData(1f, KeyCode.A, false)]
    [InlineData(1f, KeyCode.S, false)]
    [InlineData(-1f, KeyCode.A, true)]
    [InlineData(-1f, KeyCode.D, false)]
    public void WhoHangsFromAnEdgePullsHimselfUpOrLetsGo(float side, KeyCode key, bool isUp)
    {
        // The wall is 6 wide around x = 6, so its near face is at 3 and its top at 2.5. He starts
        // at 1.8 and looks at it; side -1 mirrors all of this.
        game.Scene.Wall(new Vector3(6f * side, 1.25f, 0f), new Vector3(6f, 2.5f, 6f));
        hero.Transform.SetPose(new Vector3(1.8f * side, 0f, 0f), Rotation.Euler(0f, 90f * side, 0f));
        game.Run(0.3);
        KeyCode towards = side > 0f ? KeyCode.D : KeyCode.A;
        // The key towards the wall is held through the jump until he has hold of the ledge, then
        // let go, so that only the key under test decides what follows.
        game.Scene.Input.Press(towards);
        game.Run(0.1);
        game.Tap(KeyCode.Space);
        game.RunUntil(() => hero.Get<climbLedgeSystem>()!.climbingLedge, 2);
        game.Scene.Input.Release(towards);
        game.Run(1);
        // The hint for the keys has to show while he hangs and be gone once he stands again.
        SceneObject keys = game["Game/Players/Player 1/HUD/Corner/Hanging Keys"];
        Assert.True(keys.IsActive);
        game.Hold(0.3, key);
        game.Run(2.5);
        Assert.True(hero.playerOnGround && !keys.IsActive);
        // Up means standing on the top at 2.5, letting go means the ground at 0. With the wall at
        // his left, A is the key that leads up.
        Assert.Equal(isUp ? 2.5f : 0f, hero.Transform.Position.Y, 0.05f);
        Assert.Equal(0f, hero.Transform.Position.Z, 0.01f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverJoinsOrTakesAnothersPlaceSeesItAsHeDoes(bool takesPlace)
    {
        // The second player must be in the game before he can take over, so the party is made and
        // given time first.
        playerCharactersManager players = Party.Become(game, 2);
        game.Run(0.5);
        if (takesPlace)
        {
            players.setAsCurrentPlayerActive("Player 2");
            game.Run(0.5);
        }

        playerController other = players.playerList[1].playerControllerManager!;
        Transform eye = other.playerCameraManager!.mainCamera!.Transform;
        // The second player's camera has to stand at z = -9 and look along +z, whether he joined
        // or was switched to.
        Assert.Equal(-9f, eye.Position.Z, 0.1f);
        Assert.InRange(Maths.Angle(eye.Forward, Vector3.UnitZ), 0f, 3f);
        Assert.True(other.playerCameraManager.is2_5ViewActive());
    }
}
