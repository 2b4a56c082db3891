using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two dummies in sight and one behind a wall.</summary>
public sealed class TargetTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("look-at-targets");
    private readonly playerCamera rig;

    public TargetTests()
    {
        rig = game.Scene.Find<playerCamera>()!;
        game.Run(0.5);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void TurnsToTheNearestInSightAndToTheNextWithAPull()
    {
        game.Tap(KeyCode.T);
        game.Run(1.5);
        AssertLooksAt("Near");
        game.Scene.Input.MoveMouseBy(new Vector2(60f, 0f));
        game.Run(1.5);
        AssertLooksAt("Far");
        game.Tap(KeyCode.T);
        Assert.False(rig.isPlayerLookingAtTarget());
        Assert.False(game.Get<outlineObjectSystem>("Far").isOutlineActive());
        Assert.False(game["Player/HUD/Target Mark"].IsActive);
    }

    [Fact]
    public void FindsNobodyBehindAWallOrOutsideThePicture()
    {
        game["Near"].Destroy();
        game["Far"].Transform.Position = new Vector3(0f, 0f, -14f);
        game.Frames(1);
        game.Tap(KeyCode.T);
        Assert.False(rig.isPlayerLookingAtTarget());
        game["Wall"].Destroy();
        game.Frames(2);
        game.Tap(KeyCode.T);
        Assert.True(rig.isPlayerLookingAtTarget());
    }

    [Fact]
    public void LetsTheDeadRest()
    {
        game.Get<health>("Near").killCharacter();
        game.Tap(KeyCode.T);
        Assert.True(game.Get<outlineObjectSystem>("Far").isOutlineActive());
    }

    [Fact]
    public void EndsWhenTheTargetIsGone()
    {
        game.Tap(KeyCode.T);
        game["Near"].Destroy();
        game.Frames(2);
        Assert.False(rig.isPlayerLookingAtTarget());
    }

    /// <summary>The listed part nearest to the middle of the picture; without any, the chest.</summary>
    [Fact]
    public void LooksAtABodyPart()
    {
        health dummy = game.Get<health>("Near");
        Transform head = game.Scene.Create("Head", dummy.Transform).Transform;
        head.LocalPosition = new Vector3(0f, 1.7f, 0f);
        dummy.advancedSettings.weakSpots.Add(new health.weakSpot { name = "head", spotTransform = head });
        game.Tap(KeyCode.T);
        Assert.Equal("Chest", rig.targetToLook!.Object.Name);
        rig.setLookAtTargetState(false, null);
        rig.lookAtBodyPartsOnCharacters = true;
        rig.bodyPartsToLook = ["head"];
        rig.setLookAtTargetState(true, null);
        Assert.Equal(head, rig.targetToLook);
    }

    private void AssertLooksAt(string dummy)
    {
        Assert.True(rig.isPlayerLookingAtTarget());
        Assert.True(game.Get<outlineObjectSystem>(dummy).isOutlineActive());
        Assert.Equal(Shader.Outline, game[dummy].GetInChildren<Renderer>()!.Material.Shader);
        Vector3 seen = rig.mainCamera!.ToViewport(game[dummy].Transform.Position);
        Assert.Equal(0.5f, seen.X, 0.03f);
        Assert.True(game["Player/HUD/Target Mark"].IsActive);
    }
}
