/*
 * Finishes the given steps of the homeward level, saves and reloads at a checkpoint, and expects
 * the hunters' state and the sun's brightness to be the same afterwards.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SavedChaseTests
{
    /// <summary>The hunters go on where they were, and those who gave up long ago don't come again. Nor does the day.</summary>
    [Theory]
    [InlineData(true, "Gorge")]
    [InlineData(true, "Gorge", "Needle", "Hill")]
    [InlineData(false, "Gorge", "Needle", "Hill", "Back", "Heart")]
    public void WhoWasHuntedOnTheWayHomeStillIs(bool isHunted, params string[] done)
    {
        using var game = TestGame.Load("homeward");
        game.Run(0.5);
        foreach (string step in done)
        {
            game.Get<objectiveEventSystem>("Home before night").addSubObjectiveComplete(step);
        }

        game.Run(8);
        // More than two finished steps mean the second group: the row with only "Gorge" looks at
        // "First hunters", the rows with three and five steps at "Second hunters".
        string hunters = done.Length > 2 ? "Second hunters" : "First hunters";
        Assert.Equal(isHunted, game[hunters].IsActive);
        float daylight = game.Get<Light>("Country/Daylight/Sun").Intensity;
        // Without this, a sun that stood at 1.2 both before and after would pass the last
        // comparison.
        Assert.NotEqual(1.2f, daylight);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        game.Run(8);
        Assert.Equal(isHunted, game[hunters].IsActive);
        Assert.Equal(daylight, game.Get<Light>("Country/Daylight/Sun").Intensity);
    }
}
