using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>One walk through a corridor, a flat world and a yard.</summary>
public sealed class CorridorTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("corridor");
    private readonly playerCamera rig;
    private readonly Transform character;

    public CorridorTests()
    {
        rig = game.Scene.Find<playerCamera>()!;
        character = game["Player/Character"].Transform;
        game.Run(0.5);
    }

    private Transform Eye => rig.mainCamera!.Transform;

    private Vector3 Place => character.Position;

    public void Dispose() => game.Dispose();

    [Fact]
    public void EachViewTakesTheStickOnlyAfterItWasLetGo()
    {
        Walk(KeyCode.W, () => Place.Z > 8.7f);
        Assert.Equal(0f, Place.X, 0.1f);
        game.Run(0.3);
        Walk(KeyCode.D, () => Place.X > 3f);
        Assert.InRange(Place.Z, 8f, 10f);
        game.Run(1.5);
        Assert.InRange(Eye.EulerAngles.Y, 60f, 91f);

        // Through the bend: what leads on in the picture leads on in the corridor, and further into the flat world.
        Walk(KeyCode.W, () => Place.X > 20f);
        Assert.True(rig.using2_5ViewActive);
        Assert.Equal(9f, Place.Z, 0.01f);
        game.Run(1.5);
        Assert.Equal(0f, Maths.AngleDifference(0f, Eye.EulerAngles.Y), 0.1f);
        float x = Place.X;
        game.Hold(0.5, KeyCode.W);
        Assert.Equal(x, Place.X, 0.05f);

        Walk(KeyCode.D, () => Place.X > 31f);
        Assert.False(rig.using2_5ViewActive);
        Assert.Equal(9f, Place.Z, 0.2f);
        game.Run(1.5);
        Assert.Equal(80f, Eye.EulerAngles.X, 1f);
        game.Hold(0.5, KeyCode.W);
        Assert.True(Place.Z > 9.5f);
    }

    /// <summary>Also round those who walk past the middle of a bend, as to the far wall.</summary>
    [Fact]
    public void TheViewStaysNearRoundABend()
    {
        Walk(KeyCode.W, () => Place.Z > 10.3f);
        game.Scene.Input.Press(KeyCode.D);
        while (Place.X < 12f)
        {
            game.Frames(1);
            Assert.InRange(Vector3.Distance(Eye.Position, Place), 2f, 7.5f);
        }

        Assert.Equal(90f, Eye.EulerAngles.Y, 3f);
        game.Scene.Input.Release(KeyCode.D);
        game.Run(0.5);
        Walk(KeyCode.S, () => Place.X < 1f);
        Assert.InRange(Vector3.Distance(Eye.Position, Place), 2f, 7.5f);
    }

    /// <summary>The view only moves when the player pushes against its box.</summary>
    [Fact]
    public void ABoxLeavesRoomToMove()
    {
        StandAt(15f);
        StandAt(20f);
        float camera = Eye.Position.X;
        StandAt(19f);
        Assert.Equal(camera, Eye.Position.X, 0.001f);
        StandAt(20.3f);
        Assert.Equal(camera + 0.3f, Eye.Position.X, 0.001f);
    }

    private void StandAt(float x)
    {
        character.Position = new Vector3(x, 0f, 9f);
        game.Run(1.5);
    }

    private void Walk(KeyCode key, Func<bool> until)
    {
        game.Scene.Input.Press(key);
        game.RunUntil(until);
        game.Scene.Input.Release(key);
    }
}
