/*
 * Plays the dark house level and checks that the first-person view, the lamp, the letter and the
 * map work together there. A fresh game is loaded for each test case, in a form that can be saved,
 * and disposed afterwards. The tests press keys or move the player, let the game run, and then
 * read the state of his camera, lamp or HUD.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "by-lamplight": a dark house and its garden, seen through the player's own eyes.</summary>
public sealed class ByLamplightTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";

    private readonly TestGame game = TestGame.LoadToSave("by-lamplight");

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheViewStaysAndTheLampNeedsNoWeapon()
    {
        SceneObject lamp = game[$"{Player}/Camera Rig/Pivot/View/Lamp/Lamp"];
        game.Tap(KeyCode.V);
        game.Tap(KeyCode.K);
        game.Run(0.5);
        Assert.True(game.Get<playerCamera>($"{Player}/Camera Rig").firstPersonActive);
        Assert.True(lamp.IsActive);
        game.SaveAndLoad(frames: 8);
        // Looked up by its path again, so that the lamp of the loaded game is asked and not the
        // object held from before.
        Assert.True(game[$"{Player}/Camera Rig/Pivot/View/Lamp/Lamp"].IsActive, "it still shines in a loaded game");
        game.Tap(KeyCode.K);
        Assert.False(game[$"{Player}/Camera Rig/Pivot/View/Lamp/Lamp"].IsActive);
    }

    /// <summary>Whoever puts the letter down at once still sees as before.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(50)]
    public void AfterReadingTheViewIsAsWideAsBefore(int frames)
    {
        Camera eye = game.Get<Camera>($"{Player}/Camera Rig/Pivot/View/Main Camera");
        float before = eye.FieldOfView;
        interactionObjectMessage letter = game.Get<interactionObjectMessage>("Letter");
        letter.setCurrentUser(game[$"{Player}/Character"]);
        letter.setDeviceState(true);
        // After one frame the letter is put down while the view may still be changing, after 50 it
        // has been read for a while. Both must end at the same width.
        game.Frames(frames);
        letter.setDeviceState(false);
        game.Run(1);
        // Compared without tolerance, so that small remains can't add up from letter to letter.
        Assert.Equal(before, eye.FieldOfView);
    }

    /// <summary>Up the stairs, too, and on the landing.</summary>
    [Theory]
    [InlineData(0f, 0f, -11f, "Garden/Garden")]
    [InlineData(0f, 0f, 0f, "House/Ground floor")]
    [InlineData(3.85f, 3f, 3.1f, "House/Upper floor")]
    public void TheMapIsThatOfWhereOneIs(float x, float y, float z, string expected)
    {
        game[$"{Player}/Character"].Transform.Position = new Vector3(x, y, z);
        game.Run(1.5);
        mapSystem map = game.Get<mapSystem>($"{Player}/HUD");
        // The map keeps only indices, which mean something only in the lists of this level's map
        // creator.
        mapCreator.buildingInfo shown = game.Get<mapCreator>("Map").buildingList[map.currentBuildingIndex];
        Assert.Equal(expected, $"{shown.Name}/{shown.buildingFloorsList[map.currentFloorIndex].Name}");
    }
}
