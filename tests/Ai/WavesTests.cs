/*
 * Plays through raids in which enemies come in waves, break barricades and attack whoever is
 * behind them. Some tests load the room "waves", and others build a small scene from JSON to
 * single out one rule, such as whom a raider turns to or how players call the next wave. Raiders
 * lists the living attackers afresh at every call, so tests use it both to count a wave and to
 * pick whom to kill. The outcome is read from the last pages named Won and Lost.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "waves": who comes by himself, what he breaks, and how it ends.</summary>
public sealed class WavesTests
{
    private const string First = "Game/Players/Player 1/Character";
    private static readonly string[] Barricades = ["Left barricade", "Right barricade"];

    /// <summary>Nobody shows himself, and nobody is seen over the wall.</summary>
    [Theory]
    [InlineData("guard")]
    [InlineData("armed-guard")]
    public void TheyBreakTheBarricadesAndComeToWhoeverIsBehind(string kind)
    {
        using TestGame game = kind == "guard" ? TestGame.Load("waves") : TestGame.LoadChanged(
            "waves", "levels/rooms/waves.json", text => text.Replace("\"template\": \"guard\"", $"\"template\": \"{kind}\""));
        SceneObject player = game[First];
        // The negated pattern also holds when the barricade or its health is gone, so a broken one
        // counts whether it still stands in the scene as dead or was removed.
        game.RunUntil(() => Barricades.Any(name => game.Scene.FindPath(name)?.Get<health>() is not { healthAmount: > 0f }), atMost: 30);
        // He must be unhurt until the first barricade falls, or the raiders would have reached him
        // some other way.
        Assert.Equal(100f, player.Get<health>()!.healthAmount);
        game.RunUntil(() => player.Get<health>()!.dead, atMost: 30);
        game.RunUntil(() => game["Lost/Last Page"].IsActive, atMost: 10);
        Assert.False(game["Won/Last Page"].IsActive);
    }

    /// <summary>Also in a game that was saved in the midst of a wave. The last one is made by a machine.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhenAllOfAWaveFellTheNextOneComes(bool isSaved)
    {
        using TestGame game = isSaved ? TestGame.LoadToSave("waves") : TestGame.Load("waves");
        // The player has to outlast three waves without fighting back, or the game would be lost
        // first.
        game[First].Get<health>()!.setInvincibleState(true);
        foreach (int size in (int[])[2, 3, 3])
        {
            game.RunUntil(() => Raiders(game).Count == size, atMost: 8);
            for (int left = size; left > 0; left--)
            {
                // The count is checked again after every kill, and in the saved case after loading
                // too: the dead must not come back and the living must not be lost.
                Assert.Equal(left, Raiders(game).Count);
                Raiders(game)[0].killCharacter();
                game.Run(0.5);
                if (isSaved)
                {
                    game.SaveAndLoad();
                    // Loading is followed by a fresh lookup of the player, who is made invincible
                    // again for the rest of the wave.
                    game[First].Get<health>()!.setInvincibleState(true);
                }
            }
        }

        game.RunUntil(() => game["Won/Last Page"].IsActive, atMost: 10);
        Assert.False(game["Lost/Last Page"].IsActive);
    }

    /// <summary>Those from one machine are called alike.</summary>
    [Fact]
    public void EachWhoSawThePlayerCounts()
    {
        using TestGame game = TestGame.Load("waves");
        game[First].Get<health>()!.setInvincibleState(true);
        // With the first wave gone, the raiders that count come from the machine. Without
        // barricades they have a clear view of the player.
        foreach (string name in (string[])["Wave 1", .. Barricades])
        {
            game[name].DestroyNow();
        }

        // Three calls make three raiders of the same name, and the end has to count them one by
        // one and not merge them by name.
        for (int i = 0; i < 3; i++)
        {
            game.Get<vendingMachine>("Boat").getObject();
        }

        // TrueForAll also holds for an empty list, so the raiders must have been made before this
        // wait.
        game.RunUntil(() => Raiders(game).TrueForAll(static one => one.Get<findObjectivesSystem>()!.onSpotted), atMost: 20);
        game.Get<levelEnd>("Won").finish();
        game.RunUntil(() => game["Won/Last Page"].IsActive);
        Assert.Equal("3 guards saw you.", game.Get<Text>("Won/Last Page/Panel/Sightings").Value);
    }

    [Fact]
    public void TheYardIsLostWhenBothAreDead()
    {
        using TestGame game = Party.OfTwo("waves", new Vector3(-1f, 0f, -9f), new Vector3(1f, 0f, -9f));
        game["Game/Players/Player 2/Character"].Get<health>()!.killCharacter();
        // Six seconds with one dead player must not end the game; only the second death may.
        game.Run(6);
        Assert.False(game["Lost/Last Page"].IsActive);
        game[First].Get<health>()!.killCharacter();
        game.RunUntil(() => game["Lost/Last Page"].IsActive, atMost: 10);
    }

    /// <summary>Not to whoever stands behind what he has to break first.</summary>
    [Theory]
    [InlineData(14f, 12f, true)]
    [InlineData(40f, 12f, true)]
    [InlineData(0f, -3f, false)]
    public void ARaiderTurnsToWhoeverHurtsHimAndThenGoesOn(float x, float z, bool turns)
    {
        using TestGame game = TestGame.FromObjects(FormattableString.Invariant($$"""
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [200, 1, 200] } },
            { "template": "game", "inside": { "Players/Player": { "position": [{{x}}, 0, {{z}}] } } },
            {
              "name": "Barricade", "layer": "Character", "BoxCollider": { "centre": [0, 0.6, 0], "size": [3, 1.2, 0.3] }, "NavigationArea": { "isLeftOut": true },
              "characterFactionManager": { "factionName": "Player" }, "health": { "healthAmount": 9999 },
            },
            { "template": "guard", "name": "Raider", "position": [0, 0, 7], "rotation": 180 }
            """));
        findObjectivesSystem raider = game.Get<findObjectivesSystem>("Raider");
        SceneObject player = game[First], barricade = game["Barricade"];
        // The raider starts at z 7 and must have chosen the barricade first, otherwise there would
        // be nothing to turn away from. In the last row the player is at z -3, on the far side of
        // it.
        game.RunUntil(() => raider.onSpotted && raider.enemyToShoot == barricade, atMost: 6);
        // The blow names the player as attacker while nothing is really fired, so only the
        // question of who hurt him is tested.
        applyDamage.checkHealth(
            null, raider.Object, 5f, Vector3.UnitZ, raider.Transform.Position, player, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(0.5);
        Assert.Equal(turns ? player : barricade, raider.enemyToShoot);
        // Taking the player far out of reach should make the raider give up on him. The barricade
        // has 9999 hit points so that it is still there to go back to.
        player.Transform.Position = new Vector3(-90f, 0f, -90f);
        game.RunUntil(() => raider.enemyToShoot == barricade && raider.onSpotted, atMost: 20);
    }

    [Fact]
    public void OnlyEnemiesBreakABarricade()
    {
        using TestGame game = TestGame.Load("waves");
        health barricade = game.Get<health>("Left barricade");
        game.Run(0.3);
        Strike(game[First]);
        Assert.Equal(42f, barricade.healthAmount, 0.01f);
        // Together with the first blow the player strikes six times and the barricade still
        // stands; a single equal blow from a raider then breaks it.
        for (int i = 0; i < 5; i++)
        {
            Strike(game[First]);
        }

        Assert.False(barricade.dead);
        Strike(Raiders(game)[0].Object);
        Assert.True(barricade.dead);

        // Everything but the attacker is the same for each blow, so a different result can only
        // come from who struck.
        void Strike(SceneObject attacker) => applyDamage.checkHealth(
            null, barricade.Object, 60f, Vector3.UnitZ, barricade.Transform.Position, attacker, damageConstant: true,
            searchClosestWeakSpot: false);
    }

    /// <summary>The example of the page: a thing to defend, and a pause that ends when the players ring the bell.</summary>
    [Fact]
    public void PlayersCallTheNextWave()
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [60, 1, 60] } },
            { "template": "game", "inside": { "Players/Player": { "position": [-3, 0, -1] } } },
            {{DocsPage.Example("how-to-make-waves.md", "## Between the waves")}}
            """);
        game.Run(0.5);
        // Single fails unless exactly one bar carries the lantern's name, so a missing bar and a
        // doubled one are both caught.
        AIHealtSliderInfo bar = game["Game/Players/Player 1/HUD/Floating Bars"].Transform.ChildList
            .Select(static bar => bar.Object.Get<AIHealtSliderInfo>()!).Single(static bar => bar.nameText!.Value == "The lantern");
        // The green parts of the two colours serve as a simple measure of contrast between the
        // name and its plate.
        Assert.True(MathF.Abs(bar.nameText!.Colour.G - bar.namePlate!.Get<Image>()!.Colour.G) > 0.5f, "nobody can read the name");

        Raiders(game)[0].killCharacter();
        game.RunUntil(() => game["Pause"].IsActive, atMost: 3);
        game.Run(0.5);
        // The pause must hold the next wave back until the bell is rung with E.
        Assert.False(game["Wave 2"].IsActive);
        game.Tap(KeyCode.E);
        game.RunUntil(() => game["Wave 2"].IsActive, atMost: 2);
        Assert.False(game["Pause"].IsActive);

        game.Get<health>("Lantern").killCharacter();
        game.RunUntil(() => game["Lost/Last Page"].IsActive, atMost: 5);
        // The lost page of this example has no line about sightings, and the end has to work
        // without one.
        Assert.Null(game.Scene.FindPath("Lost/Last Page/Panel/Sightings"));
    }

    /// <summary>
    /// Whoever has the component for finding targets counts as a raider, and the dead are left out.
    /// The list is a snapshot, so call this again after a kill; its first entry is missing when
    /// nobody is left.
    /// </summary>
    private static List<health> Raiders(TestGame game)
    {
        List<findObjectivesSystem> all = [];
        game.Scene.FindAll(all);
        return [.. all.Select(static one => one.Get<health>()!).Where(static body => !body.dead)];
    }
}
