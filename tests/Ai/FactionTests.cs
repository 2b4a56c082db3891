/*
 * Tests how factions regard each other, on a small level written as JSON with three factions and
 * one character in each. Start loads it anew for every case, because asking about an attacker can
 * itself change relations for the rest of that game. Alarms are observed through a Listener that
 * notes who received one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public class FactionTests
{
    /// <summary>
    /// The order of the list matters, for tests name a faction by its index: 0 for Wolves, 1 for
    /// Ravens. Ravens and Bears have no entry for each other, which makes them strangers.
    /// </summary>
    private const string Level = """
        { "objects": [
          { "name": "Factions", "factionSystem": { "factionList": [
            { "name": "Wolves", "friendlyFireTurnIntoEnemies": true,
              "relationWithFactions": [{ "factionName": "Ravens", "relation": "friend" }, { "factionName": "Bears", "relation": "neutral" }] },
            { "name": "Ravens", "turnToEnemyIfAttack": true, "turnFactionToEnemy": true,
              "relationWithFactions": [{ "factionName": "Wolves", "relation": "friend" }] },
            { "name": "Bears", "turnToEnemyIfAttack": true,
              "relationWithFactions": [{ "factionName": "Wolves", "relation": "neutral" }] }] } },
          { "name": "Wolf", "characterFactionManager": { "factionName": "Wolves" } },
          { "name": "Raven", "characterFactionManager": { "factionName": "Ravens" } },
          { "name": "Bear", "characterFactionManager": { "factionName": "Bears" } }] }
        """;

    /// <summary>Friend, enemy, neutral, and enemy after an attack. Strangers are enemies and neutral at once.</summary>
    [Theory]
    [InlineData("Wolf", "Wolves", true, false, false, true)]
    [InlineData("Wolf", "Ravens", true, false, false, false)]
    [InlineData("Wolf", "Bears", false, false, true, false)]
    [InlineData("Raven", "Ravens", true, false, false, false)]
    [InlineData("Raven", "Bears", false, true, true, true)]
    [InlineData("Bear", "Wolves", false, false, true, true)]
    public void Relations(string who, string faction, bool isFriend, bool isEnemy, bool isNeutral, bool isEnemyAfterAttack)
    {
        using TestGame game = Start();
        characterFactionManager own = game.Get<characterFactionManager>(who);
        Assert.Equal((isFriend, isEnemy, isNeutral),
            (own.isCharacterFriendly(faction), own.isCharacterEnemy(faction), own.isCharacterNeutral(faction)));
        // This comes last, since the question counts as an attack and could alter the three
        // answers above.
        Assert.Equal(isEnemyAfterAttack, own.isAttackerEnemy(faction));
    }

    /// <summary>
    /// One blow from a friend turns all ravens against all wolves; the wolves hold no grudge. A bear minds only his attacker.
    /// </summary>
    [Fact]
    public void AnAttackCanTurnAFaction()
    {
        using TestGame game = Start();
        Assert.True(game.Get<characterFactionManager>("Raven").isAttackerEnemy("Wolves"));
        // The faction as a whole has changed now, through the call before: without it the Raven
        // counts Wolves as friends.
        Assert.True(game.Get<characterFactionManager>("Raven").isCharacterEnemy("Wolves"));
        Assert.False(game.Get<characterFactionManager>("Wolf").isCharacterEnemy("Ravens"));
        Assert.True(game.Get<characterFactionManager>("Bear").isAttackerEnemy("Wolves"));
        // Bears lack turnFactionToEnemy, so the attacker becomes an enemy but his faction stays
        // neutral.
        Assert.False(game.Get<characterFactionManager>("Bear").isCharacterEnemy("Wolves"));
    }

    /// <summary>Up to the very edge of the circle, and only comrades.</summary>
    [Fact]
    public void AlarmReachesComradesNearby()
    {
        using TestGame game = Start();
        // The alarm below has radius 10 around the origin. This wolf is exactly on the edge and
        // must hear it; his copy at 10.5 must not.
        game["Wolf"].Transform.Position = new Vector3(10f, 0f, 0f);
        (SceneObject far, SceneObject near) = (game.Scene.Copy(game["Wolf"], new Vector3(10.5f, 0f, 0f), Quaternion.Identity),
            game["Wolf"]);
        List<SceneObject> alarmed = [];
        foreach (SceneObject listener in (SceneObject[])[near, far, game["Raven"]])
        {
            // They all write to one list, so the comparison at the end also shows that nobody else
            // was alarmed and nobody twice.
            listener.Add<Listener>().Heard = alarmed;
        }

        game.Frames(2);
        game.Get<factionSystem>("Factions").alertFactionOnSpotted(0, 10f, game["Bear"], Vector3.Zero);
        Assert.Equal([near], alarmed);
    }

    /// <summary>Somebody who was destroyed without saying good-bye troubles nobody.</summary>
    [Fact]
    public void TheDeadAreDropped()
    {
        using TestGame game = Start();
        game["Raven"].DestroyNow();
        factionSystem factions = game.Get<factionSystem>("Factions");
        // The raven was the sole member of faction 1, so both calls meet a faction whose only
        // character is gone.
        factions.alertFactionOnSpotted(1, 10f, game["Wolf"], default);
        factions.changeFactionRelation(1, "Wolves", relationType.enemy);
        // Three characters were in the level, and the two left are the wolf and the bear.
        Assert.Equal(2, factions.characterFactionManagerList.Count);
    }

    private static TestGame Start()
    {
        TestGame game = TestGame.FromText(Level);
        game.Frames(1);
        return game;
    }

    private sealed class Listener : Component
    {
        public List<SceneObject> Heard { get; set; } = [];

        /// <summary>
        /// It notes the one who hears the alarm, not the target that the alarm is about.
        /// </summary>
        public void enemyAlert(SceneObject target) => Heard.Add(Object);
    }
}
