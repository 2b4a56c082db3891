/*
 * Builds a small scene for each deed, does the deed, saves, loads and looks whether the lamp is
 * still lit. A deed pairs the JSON of one object, whose event switches the lamp on, with the
 * method that brings that event about through the game's components. The lamp begins inactive, so
 * it can't shine unless the event ran. Talk index and number of things are compared across the
 * loading, too, which shows whether something was done twice.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What players did once has lit a lamp. It shines in a loaded game, too, where nobody does it again.</summary>
public sealed class OpenedForGoodTests
{
    private const string Player = "Game/Players/Player 1/Character";
    /// <summary>
    /// An event call as JSON: the object, what is called on it, and the value. It is spliced into
    /// the event field of each deed, so all of them light the same lamp.
    /// </summary>
    private const string Light = """["Light of all", "setActive", true]""";

    /// <summary>
    /// The key is the name of the test case. In these strings doubled braces insert a value, while
    /// single ones belong to the JSON.
    /// </summary>
    private static readonly Dictionary<string, (string Thing, Action<TestGame> Act)> Deeds = new()
    {
        ["a race was won"] = (
            $$"""{ "template": "timed-path", "name": "Race", "waypointPlayerPathSystem": { "eventOnPathComplete": {{Light}} }, "children": [{ "template": "waypoint", "name": "1", "position": [0, 0, 20] }] }""",
            WinRace),
        ["a talk is over, and the next one is another"] = (
            $$"""
            {
              "template": "person", "name": "Mira", "position": [0, 0, 3],
              "children": [{ "template": "talk", "dialogContentSystem": { "completeDialogInfoList": [
                { "dialogInfoList": [{ "dialogContent": "I'll light it.", "eventOnDialog": [{{Light}}, [".", "dialogContentSystem.setNextCompleteDialogIndex"]] }] },
                { "dialogInfoList": ["It shines."] },
              ] } }],
            }
            """,
            Talk),
        ["somebody travelled"] = (
            $$"""{ "template": "travel-station", "name": "Station", "position": [0, 0, 9], "quickTravelStationSystem": { "callEventOnTeleport": true, "eventOnTeleport": {{Light}} } }""",
            Travel),
        ["something was handed over"] = (
            $$"""{ "name": "Giver", "getInventoryObjectSystem": { "objectToGiveToplayer": "template:dropped-battery", "useEventIfObjectStored": true, "eventIfObjectStored": {{Light}} } }""",
            TakeGift),
        ["a machine was paid that wants a battery each time"] = (
            $$"""
            {
              "template": "needs-things", "name": "Machine", "position": [0, 0, 5],
              "useInventoryObject": { "useInventoryType": "button", "canBeReUsed": true, "unlockFunctionCall": {{Light}}, "inventoryObjectNeededList": [{ "objectNeeded": "template:thing-battery", "amountNeeded": 1 }] },
            }
            """,
            Pay),
        ["a part of something was taken"] = (
            $$"""{ "template": "health-pickup", "name": "Box", "position": [0, 0, 9], "pickUpObject": { "pickUpOption": "button", "useEventOnTaken": true, "eventOnTaken": {{Light}} } }""",
            TakePart),
    };

    /// <summary>
    /// Hands on the names alone; the test looks up the JSON and the method by name.
    /// </summary>
    public static TheoryData<string> All => [.. Deeds.Keys];

    [Theory]
    [MemberData(nameof(All))]
    public void TheLampShinesInALoadedGame(string deed)
    {
        (string thing, Action<TestGame> act) = Deeds[deed];
        using var game = TestGame.FromObjects(
            $$"""{ "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "lamp-post", "name": "Light of all", "active": false, "position": [6, 0, 6] }, {{thing}}""");
        game.Run(0.5);
        act(game);
        game.Run(0.5);
        // The deed must have worked before saving, or the check after loading would say nothing
        // about what was kept.
        Assert.True(game["Light of all"].IsActive);
        (int, int) before = (NextTalk(game), CountThings(game));
        game.SaveAndLoad(frames: 20);
        Assert.True(game["Light of all"].IsActive, "It is dark again.");
        // Lighting the lamp by running the whole event again would show here: the talk's event
        // also moves the dialog index on, so a second run could change it.
        Assert.Equal(before, (NextTalk(game), CountThings(game)));
    }

    /// <summary>
    /// Scenes without a talk give 0 before and after, so the comparison holds for them as well.
    /// </summary>
    private static int NextTalk(TestGame game) => game.Scene.Find<dialogContentSystem>()?.currentDialogIndex ?? 0;

    /// <summary>
    /// Adds up amounts, not slots: one slot with 2 and another with 1 count as 3.
    /// </summary>
    private static int CountThings(TestGame game) => game.Get<inventoryManager>(Player).inventoryList.Sum(static slot => slot.amount);

    private static void WinRace(TestGame game)
    {
        game.Get<waypointPlayerPathSystem>("Race").resetPath();
        // The race has a single waypoint, so reaching it completes the path and sets off
        // eventOnPathComplete.
        game.Get<waypointPlayerPathSystem>("Race").pointReached(game["Race/1"].Transform);
    }

    private static void Talk(TestGame game)
    {
        dialogContentSystem mira = game.Get<dialogContentSystem>("Mira/Talk");
        mira.setCurrentPlayer(game[Player]);
        mira.activateDialog();
        game.Run(0.1);
        // The first call opens the talk. The second, a moment later, goes past its one line and so
        // ends it.
        mira.activateDialog();
    }

    private static void Travel(TestGame game)
    {
        game.Get<quickTravelStationSystem>("Station").activateStation();
        // The station is activated first; the event hangs on the travelling, not on the
        // activation.
        game.Get<quickTravelStationSystem>("Station").travelToThisStation(game[Player].Transform);
    }

    private static void TakeGift(TestGame game)
    {
        game.Get<getInventoryObjectSystem>("Giver").getCurrentPlayer(game[Player]);
        game.Get<getInventoryObjectSystem>("Giver").giveObjectToPlayer();
    }

    private static void Pay(TestGame game)
    {
        // The machine asks for one battery, so the player has to own one before it is selected and
        // paid with.
        game.Get<inventoryManager>(Player).tryToPickUpObjectByName("Battery");
        useInventoryObject machine = game.Get<useInventoryObject>("Machine");
        machine.setCurrentPlayer(game[Player]);
        machine.selectObjectOnInventory();
        machine.activateDevice();
    }

    private static void TakePart(TestGame game)
    {
        // The player is hurt first, so that he has some use for the box.
        game.Get<health>(Player).takeHealth(20f);
        pickUpObject box = game.Get<pickUpObject>("Box");
        box.checkTriggerInfo(game[Player].Get<Collider>()!);
        box.pickObjectByButton();
        // A rest between 0 and 50 must stay in the box. This is the case where the event has run
        // though the thing isn't used up.
        Assert.True(box.amount is > 0 and < 50);
    }
}
