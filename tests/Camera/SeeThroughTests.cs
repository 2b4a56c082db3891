using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Walls between a standing camera and its player.</summary>
public sealed class SeeThroughTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("see-through");
    private readonly Renderer wall;

    public SeeThroughTests()
    {
        wall = game.Get<Renderer>("Left wall");
        game.Run(0.5);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void LetsThePlayerShineThroughAndClosesBehind()
    {
        Assert.Equal(1f, wall.OpacityInTheWay);
        StandAt(-5f);
        Assert.Equal(0.2f, wall.OpacityInTheWay, 0.001f);
        StandAt(0f);
        Assert.Equal(1f, wall.OpacityInTheWay);

        // Also when it is hit again on its way back.
        StandAt(-5f);
        StandAt(0f, 0.05);
        StandAt(-5f);
        StandAt(0f);
        Assert.Equal(1f, wall.OpacityInTheWay);
    }

    /// <summary>A shelf on the wall is before his eyes at one moment and beside them at the next: it doesn't flash.</summary>
    [Fact]
    public void WhatHangsOnAWallIsAsClearAsTheWall()
    {
        SceneObject shelf = game.Scene.Create("Shelf", wall.Transform);
        shelf.Transform.LocalPosition = new Vector3(-1f, 0f, -0.3f);
        shelf.Add<BoxCollider>(static box => box.Size = new Vector3(0.3f, 2.6f, 0.3f));
        MeshRenderer picture = shelf.Add<MeshRenderer>();
        StandAt(-6f);
        Assert.Equal(0.2f, picture.OpacityInTheWay, 0.001f);
        for (int frame = 0; frame < 60; frame++)
        {
            StandAt(-6f + (frame * 0.03f), game.FrameLength);
            Assert.Equal((0.2f, 0.2f), (wall.OpacityInTheWay, picture.OpacityInTheWay));
        }
    }

    [Fact]
    public void StaysOpenWhileAnotherPlayerNeedsIt()
    {
        setTransparentSurfacesSystem surfaces = game.Get<setTransparentSurfacesSystem>("Views");
        StandAt(-5f);
        surfaces.addPlayerIDToSurface(7, wall.Object);
        game.Scene.Find<setTransparentSurfaces>()!.setCheckSurfaceEnabled(false);
        game.Run(1);
        Assert.Equal(0.2f, wall.OpacityInTheWay, 0.001f);
        surfaces.removePlayerIDToSurface(7, wall.Object);
        game.Run(1);
        Assert.Equal(1f, wall.OpacityInTheWay);
        game.Scene.Find<setTransparentSurfaces>()!.setCheckSurfaceEnabled(true);
        game.Run(1);
        Assert.Equal(0.2f, wall.OpacityInTheWay, 0.001f);
    }

    /// <summary>A second of the button turns a quarter, and the stick with it.</summary>
    [Fact]
    public void ButtonsTurnTheViewAroundThePlayer()
    {
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        game.Hold(1, KeyCode.Period);
        game.Run(0.5);
        Assert.Equal(90f, rig.mainCamera!.Transform.EulerAngles.Y, 3f);
        game.Hold(0.5, KeyCode.W);
        Assert.True(game["Player/Character"].Transform.Position.X > 0.5f);
    }

    /// <summary>Whoever lets the button go after he has left the view doesn't come back to one that turns by itself.</summary>
    [Fact]
    public void AButtonThatWasLetGoOutsideTurnsNothing()
    {
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        lockedCameraSystem.cameraAxis view = rig.currentLockedCameraAxisInfo!;
        game.Scene.Input.Press(KeyCode.Period);
        game.Run(0.2);
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.free, view);
        game.RunUntil(rig.isCameraTypeFree);
        game.Scene.Input.Release(KeyCode.Period);
        game.Run(0.2);
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, view);
        game.Run(1.5);
        Vector3 before = rig.mainCamera!.Transform.Forward;
        game.Run(0.5);
        Assert.InRange(Maths.Angle(before, rig.mainCamera.Transform.Forward), 0f, 1f);
    }

    private void StandAt(float x, double seconds = 1)
    {
        game["Player/Character"].Transform.Position = new Vector3(x, 0f, 0f);
        game.Run(seconds);
    }
}
