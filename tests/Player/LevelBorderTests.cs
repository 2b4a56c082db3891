using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Nobody sees what holds him at the end of a level: he reads it, on foot and in the air.</summary>
public sealed class LevelBorderTests
{
    [Theory]
    [InlineData("guard", false)]
    [InlineData("flyer", true)]
    public void WhoRunsAgainstTheEndOfALevelReadsThatItIsOne(string room, bool flies)
    {
        using var game = TestGame.Load(room);
        game.Run(0.3);
        if (flies)
        {
            game.GetIn<flyingController>("Flyer");
            game.Hold(1.5, KeyCode.Space);
        }

        Transform hero = game["Game/Players/Player 1/Character"].Transform;
        game.Scene.Copy(game.Scene.Templates.Find("unseen-wall")!, hero.Position + new Vector3(0f, 0f, 5f), Quaternion.Identity);
        Assert.DoesNotContain("farther", Told());
        game.Hold(3, KeyCode.W);
        Assert.Contains("farther", Told());

        string Told() => game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value;
    }
}
