using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class LevelEndTests
{
    [Fact]
    public void WhoReachesTheGoalSeesTheLastPageAndPlaysAgain()
    {
        using var game = TestGame.Load("level-end");
        game.Run(0.5);
        game.Hold(3, KeyCode.W);
        game.RunUntil(() => game["End/Last Page"].IsActive);

        // Nobody keeps watch in this room, so the page doesn't praise anybody for it.
        Assert.False(game["End/Last Page/Panel/Sightings"].IsActive);
        Hand.Click(game, "End/Last Page/Panel/Again");
        game.Run(2);
        Assert.False(game["End/Last Page"].IsActive);
    }

    [Fact]
    public void TheLastLookBelongsToThePictureForFingersToo()
    {
        using var phone = TestGame.LoadOnPhone("level-end");
        phone.Run(0.5);
        SceneObject controls = phone["Game/Players/Player 1/HUD/Touch Controls/Panel"];
        Assert.True(controls.IsActive);
        phone.Get<levelEnd>("End").finish();
        phone.Run(0.5);
        Assert.False(phone["End/Last Page"].IsActive);
        Assert.False(controls.IsActive);
    }

    /// <summary>Nobody can defend himself while a film holds him.</summary>
    [Fact]
    public void WhoWatchesAFilmIsNotHurtMeanwhile()
    {
        using var game = TestGame.Load("fight");
        game.Run(0.5);
        SceneObject player = game["Game/Players/Player 1/Character"];
        game.RunUntil(() => Health() < 100f);
        sharedMoment film = game["Crate"].Add<sharedMoment>();
        float before = Health();
        game.Run(6);
        Assert.Equal(before, Health());
        film.Enabled = false;
        game.Run(1.5);
        Assert.Equal(before, Health());
        game.RunUntil(() => Health() < before);

        float Health() => applyDamage.getCurrentHealthAmount(player);
    }

    [Fact]
    public void AnEndWithoutAPageSaysSo()
    {
        using var game = TestGame.FromText("""{ "objects": [{ "name": "End", "levelEnd": {} }] }""");
        game.ExpectError("levelEnd has no page", () => game.Get<levelEnd>("End").finish());
    }
}
