/*
 * Checks that finds, missions, options and gifts belong to both characters and outlast saving and
 * loading. The theory lets player 1 find or finish something, notes what ListOf gives for him,
 * sends the game through GoOn twice and compares both players with that note. GoOn sets the number
 * of players between saving and reloading, so people come and go at the reload. The other tests
 * deal with a friend who arrives during a mission, a person who changes characters, and a gift
 * followed at once by a save.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// What one of two people finds or is told, and how they go on: each has it, and nobody loses anything. The same for one person who plays
/// two characters in turn.
/// </summary>
public sealed class TwoPeopleTests
{
    /// <summary>
    /// The way chooses the start and the first reload. Together starts as friends and reloads with
    /// 2 and 2, Alone starts as friends and reloads with 1 and 2, Joining starts from the plain
    /// level and reloads with 1 and 2.
    /// </summary>
    private const string Together = "together", Alone = "after one went on alone", Joining = "with a friend who joins";

    /// <summary>What, in which level, and where it lies.</summary>
    private static readonly (string What, string Level, string Place)[] Finds =
    [
        ("a weapon", "stolen-light", "Pistol"),
        ("a part for it", "stolen-light", "Silencer in the ruin"),
        ("a power", "old-station", "Push"),
        ("a mission", "stolen-light", ""),
        ("a mission that is done", "stolen-light", ""),
    ];

    /// <summary>
    /// Five finds in three ways make 15 cases. Only the name of a find is passed on; the test looks
    /// up its level and place by that name, so the names in Finds must differ.
    /// </summary>
    public static TheoryData<string, string> Cases
    {
        get
        {
            TheoryData<string, string> all = [];
            foreach ((string what, _, _) in Finds)
            {
                all.Add(what, Together);
                all.Add(what, Alone);
                all.Add(what, Joining);
            }

            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Cases))]
    public void BothGoOnWithWhatOneFound(string what, string way)
    {
        (_, string level, string place) = Array.Find(Finds, find => find.What == what);
        using TestGame game = way == Joining ? TestGame.Load(level) : Party.OfFriends(level).Game;
        game.Run(0.5);
        // An empty place means there is nothing to pick up. For "a mission" neither branch runs,
        // and the list is taken as the level has left it after a second.
        if (place.Length > 0)
        {
            PickUp(game, place);
        }
        else if (what == "a mission that is done")
        {
            game.Get<objectiveEventSystem>("Bring it back").setObjectiveComplete();
        }

        game.Run(0.5);
        // Noted before the first save. The arrays are compared in order, so a weapon or mission
        // that changes its place in the list fails as well as a lost or doubled one.
        string[] before = ListOf(game, 1);
        GoOn(game, way == Together ? 2 : 1);
        // Ends with two players in each of the ways, because the list of player 2 can be read only
        // when he is there.
        GoOn(game, 2);
        Assert.Equal(before, ListOf(game, 1));
        Assert.Equal(before, ListOf(game, 2));
    }

    /// <summary>With the time that is left.</summary>
    [Fact]
    public void WhoComesDuringAMissionIsToldOfIt()
    {
        using TestGame game = Party.Open("missions");
        game.Run(0.3);
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("Three gates");
        mission.startObjective();
        // Time passes before the friend comes, so that a clock begun afresh for him would differ
        // from the mission's own.
        game.Run(2);
        SceneObject friend = Party.Become(game, 2).playerList[1].playerParentGameObject!;
        game.Run(0.3);
        Assert.Equal("Three gates", Assert.Single(friend.GetInChildren<objectiveLogSystem>()!.objectiveSlotInfoList).objectiveName);
        Assert.Equal(mission.convertSeconds(), game.Get<Text>($"{friend.Path}/HUD/Story/Timer").Value);
        Assert.True(game[$"{friend.Path}/HUD/Story/Timer"].IsActive);
    }

    /// <summary>One person plays another character from now on: his mission, its clock, his friend and his options go along.</summary>
    [Fact]
    public void WhoPlaysAnotherCharacterGoesOnWithAllThatWasHis()
    {
        const string First = "Game/Players/Player 1", Second = "Game/Players/Player 2";
        using TestGame game = TestGame.Load("two-characters");
        game.Run(0.5);
        SceneObject ally = game.Scene.Copy(game.Scene.Templates.Find("ally")!, new Vector3(2f, 0f, -5f), Quaternion.Identity);
        objectiveEventSystem errand = game.Scene.Create("Errand").Add<objectiveEventSystem>(static made =>
        {
            (made.showObjectiveName, made.generalObjectiveName, made.useTimeLimit, made.secondsToComplete) = (true, "Errand", true, 90f);
        });
        errand.setCurrentPlayer(game[$"{First}/Character"]);
        errand.startObjective();
        game.Get<gameOptions>($"{First}/HUD").setMouseSpeed(2.5f);
        game.Get<gameOptions>($"{First}/HUD").setLookUp(0f);
        // The ally must have chosen the first character before the change, or the check of his
        // partner below wouldn't show that he went over to the other.
        game.RunUntil(() => ally.Get<findObjectivesSystem>()!.partner == game[$"{First}/Character"]);
        // There and back: the second round shows that the first character gets everything again,
        // and not only that a new one receives it.
        foreach ((string now, string before) in new[] { (Second, First), (First, Second) })
        {
            // The last eight characters of the path are the character's name: "Game/Players/Player
            // 2" gives "Player 2".
            game.Scene.Find<playerCharactersManager>()!.setAsCurrentPlayerActive(now[^8..]);
            game.Run(0.5);
            Assert.Equal("Errand", Assert.Single(game.Get<objectiveLogSystem>($"{now}/HUD").objectiveSlotInfoList).objectiveName);
            Assert.Equal((true, "Errand"),
                (game[$"{now}/HUD/Story/Mission/Name"].IsActive, game.Get<Text>($"{now}/HUD/Story/Mission/Name").Value));
            Assert.Equal((true, errand.convertSeconds()),
                (game[$"{now}/HUD/Story/Timer"].IsActive, game.Get<Text>($"{now}/HUD/Story/Timer").Value));
            Assert.Same(game[$"{now}/Character"], ally.Get<findObjectivesSystem>()!.partner);
            playerInputManager hand = game.Get<playerInputManager>($"{now}/Character");
            // 2.5 is the mouse speed set above, and -1 is what setLookUp(0f) comes to. Both were
            // set on the first character's HUD only.
            Assert.Equal((2.5f, -1), (hand.mouseSensitivity, hand.verticalCameraOrientation));
        }
    }

    /// <summary>A level gives both the same, and saves the game in that moment.</summary>
    [Fact]
    public void AGiftForBothReachesBoth()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
            { "name": "Giver", "getInventoryObjectSystem": { "objectToGiveToplayer": "template:dropped-battery" } },
            """);
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        getInventoryObjectSystem giver = game.Get<getInventoryObjectSystem>("Giver");
        for (int player = 1; player <= 2; player++)
        {
            // Names the receiver of the next gift, so it has to come before giveObjectToPlayer in
            // each round.
            giver.getCurrentPlayer(game[$"Game/Players/Player {player}/Character"]);
            giver.giveObjectToPlayer();
        }

        // No frame runs between the gifts and the save: what a gift leaves for a later frame must
        // come through the reload too.
        game.SaveAndLoad();
        game.Run(2);
        for (int player = 1; player <= 2; player++)
        {
            // Amounts are added over all slots named "Battery", so a lost gift gives 0 and a
            // doubled one 2, whether it lies in one slot or in two.
            Assert.Equal(1, game.Get<inventoryManager>($"Game/Players/Player {player}/Character").inventoryList
                .Where(static slot => slot.Name == "Battery").Sum(static slot => slot.amount));
        }
    }

    private static void PickUp(TestGame game, string place)
    {
        SceneObject found = game[place];
        game["Game/Players/Player 1/Character"].Transform.Position = found.Transform.Position;
        game.Run(0.5);
        game.Tap(KeyCode.E);
        // A thing that is taken is either gone from the scene or stays and says that it is used
        // up. IsAlive is asked first, so no component is sought on an object that is gone.
        game.RunUntil(() => !found.IsAlive() || found.Get<IUsedUp>()?.isUsedUp == true, 5, place);
    }

    /// <summary>All that he owns and knows.</summary>
    private static string[] ListOf(TestGame game, int player)
    {
        string hero = $"Game/Players/Player {player}/Character";
        // The list runs in a fixed order: enabled weapons, enabled parts, enabled powers, then
        // missions. Parts are gathered from all weapons, also from those he doesn't have yet, and
        // a weapon without attachments adds none. A finished mission reads like "name:
        // description, done", so losing only its completion shows up too.
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>(hero);
        return
        [
            .. weapons.weaponsList.Where(static weapon => weapon.weaponEnabled).Select(static weapon => weapon.getWeaponSystemName()),
            .. weapons.weaponsList.SelectMany(static weapon =>
                    weapon.getWeaponSystemManager()?.Get<weaponAttachmentSystem>()?.attachmentInfoList ?? [])
                .SelectMany(static part => part.attachmentPlaceInfoList).Where(static part => part.attachmentEnabled)
                .Select(static part => part.Name),
            .. game.Get<otherPowers>(hero).shootsettings.powersList
                .Where(static power => power.powerEnabled).Select(static power => power.Name),
            .. game.Get<objectiveLogSystem>($"Game/Players/Player {player}/HUD").objectiveSlotInfoList.Select(static slot =>
                $"{slot.objectiveName}: {slot.objectiveDescription}{(slot.objectiveCompletePanel is { IsActiveSelf: true } ? ", done" : "")}"),
        ];
    }

    /// <summary>So many of them save, and go on.</summary>
    private static void GoOn(TestGame game, int count)
    {
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        // Saved before the party changes, so the checkpoint holds the game as it was with the
        // former number of players. Overwriting lets the second call use the same checkpoint
        // again.
        menu.saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        if (game.Scene.Find<localParty>() is not { } party)
        {
            SceneObject made = game.Scene.Create("Party");
            // The party has to outlive the reload, because it carries the new count into the level
            // that is loaded. The second call finds it again and makes no other.
            made.KeepBetweenLevels = true;
            party = made.Add<localParty>();
        }

        // Count and alone must both be set before the reload: 1 gives a single player who is
        // alone, 2 gives two who are not.
        party.setCount(count);
        party.setAlone(count == 1);
        menu.reloadLastCheckpoint();
        game.Run(0.5);
        Assert.Equal(count > 1, game.Scene.FindPath("Game/Players/Player 2") != null);
    }
}
