/*
 * Checks the marks on a player's HUD that lead to places and things: where icons and arrows stand,
 * what they must not cover, when they vanish, and which colour a marked object takes and gets
 * back. A test changes the scene, the player or the camera, lets the game run for a moment, and
 * then reads the marks. Turn sets the camera's heading, while Icons, Find and IconOf look marks up
 * by the name of what they lead to. Tests that need another scene, a phone or two players load a
 * game of their own beside the shared field.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What leads players to places, in the room "markers": the far post lies 40 m ahead, the other one behind.</summary>
public sealed class MarkerTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("markers");

    /// <summary>
    /// xUnit builds the class anew for each case, so a test starts half a second into a fresh
    /// scene. The marks have to exist by then, as IconOf fails on a missing one.
    /// </summary>
    public MarkerTests() => game.Run(0.5);

    private Transform Player => game["Game/Players/Player 1/Character"].Transform;

    [Fact]
    public void APlaceInViewHasAnIconWithItsDistanceAndElseAnArrowAtTheBorder()
    {
        // The same icon object is read after both turns, so icon and arrow must be switched on one
        // lasting mark instead of being made anew.
        objectiveIconInfo icon = IconOf("Far post");
        Assert.True(icon.onScreenIcon!.IsActive);
        Assert.Equal("40", icon.iconText!.Value);

        // A quarter turn to the left: the place is now on the right.
        Turn(-90f);
        Assert.False(icon.onScreenIcon.IsActive);
        Assert.False(icon.iconText.Object.IsActive);
        Assert.True(icon.offScreenIcon!.IsActive);
        // Offsets count from the middle of the screen, X to the right and Y upwards, so this range
        // is the right part of the view.
        Assert.InRange(icon.Get<Element>()!.Offset.X, 400f, 640f);
        // The arrow points along its Up. More than 0.8 in X means it is within about 37 degrees of
        // straight right.
        Assert.True(icon.offScreenIcon.Transform.Up.X > 0.8f);

        // Half a turn: it is behind, below the lower border, never mirrored to the top.
        Turn(180f);
        Assert.InRange(icon.Get<Element>()!.Offset.Y, -360f, -200f);
        Assert.True(icon.offScreenIcon.Transform.Up.Y < 0f);
    }

    /// <summary>Hunters fly high, and players look up and down.</summary>
    [Theory]
    [InlineData(0f, -20f)]
    [InlineData(0f, 25f)]
    [InlineData(30f, -20f)]
    [InlineData(30f, 25f)]
    public void WhatIsBehindLiesBelowHoweverHighItIs(float height, float pitch)
    {
        // Twenty metres behind, a height of 30 puts the post about 56 degrees above the horizon.
        // Projecting a point behind a camera mirrors it, so height and pitch could otherwise throw
        // the arrow to the top.
        game["Far post"].Transform.Position = new Vector3(0f, height, -20f);
        // Set directly, because Turn would put the pitch back to zero.
        game["Game/Players/Player 1/Camera Rig"].Transform.EulerAngles = new Vector3(pitch, 0f, 0f);
        game.Run(0.3);
        objectiveIconInfo icon = IconOf("Far post");
        Assert.True(icon.offScreenIcon!.IsActive);
        Assert.InRange(icon.Get<Element>()!.Offset.Y, -360f, -200f);
    }

    /// <summary>The step that had shown it happens again in a loaded game, and doesn't send anybody back.</summary>
    [Fact]
    public void APlaceThatWasReachedStaysAwayAfterLoading()
    {
        // The box of "Start" reaches 1.5 m around the origin, so the player sets it off by
        // standing there. As the car has activateAtStart off, this trigger is what puts its mark
        // up.
        using var shown = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "goal", "name": "Car", "position": [0, 0, 30], "mapObjectInformation": { "activateAtStart": false } },
            {
              "name": "Start", "position": [0, 1, 0], "BoxCollider": { "isTrigger": true, "size": [3, 2, 3] },
              "eventTriggerSystem": { "useTagToTrigger": true, "tagNeededToTrigger": "Player", "eventList": [{ "useEventFunction": true, "eventFunction": ["Car", "createMapIconInfo"] }] },
            },
            """);
        shown.Run(0.5);
        Assert.True(IsShown());
        // The first round trip is the counterpart of the second: a place not yet reached must keep
        // its mark through saving and loading.
        shown.SaveAndLoad();
        shown.Run(0.5);
        Assert.True(IsShown());
        // One metre short of the car, which is near enough to count as reached.
        shown["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, 29f);
        shown.Run(0.5);
        Assert.False(IsShown());
        shown.SaveAndLoad();
        shown.Run(0.5);
        Assert.False(IsShown());

        bool IsShown() => shown.Get<playerScreenObjectivesSystem>("Game/Players/Player 1/HUD").objectAlreadyOnList(shown["Car"]);
    }

    /// <summary>A car rolls on behind an open map. Nobody is sent back for that.</summary>
    [Fact]
    public void WhoPassesAPlaceBehindAMenuHasReachedIt()
    {
        playerScreenObjectivesSystem signs = game.Get<playerScreenObjectivesSystem>("Game/Players/Player 1/HUD");
        Vector3 start = Player.Position;
        signs.showHudPart(false);
        Player.Position = game["Far post"].Transform.Position;
        game.Run(0.1);
        // The player is back at the start before the HUD returns, so the visit can only be noticed
        // while the HUD is hidden.
        Player.Position = start;
        game.Run(0.1);
        // Removal waits for the HUD: the place stays listed while hidden and goes once the HUD is
        // shown, although the player is no longer near it.
        Assert.True(signs.objectAlreadyOnList(game["Far post"]));
        signs.showHudPart(true);
        game.Run(0.1);
        Assert.False(signs.objectAlreadyOnList(game["Far post"]));
    }

    [Fact]
    public void NoArrowLiesOverTheCompass()
    {
        Element compass = game.Get<Element>("Game/Players/Player 1/HUD/Map View/Compass"), arrow = IconOf("Far post").Get<Element>()!;
        game.Get<mapSystem>("Game/Players/Player 1/HUD").compassEnabled = true;
        // Sixty metres up and 20 ahead is about 72 degrees above the horizon, which sends the
        // arrow to the middle of the upper border, where it could meet the compass.
        game["Far post"].Transform.Position = new Vector3(0f, 60f, 20f);
        game.Run(0.5);
        Assert.True(IconOf("Far post").offScreenIcon!.IsActive);
        Assert.InRange(arrow.Offset.X, -200f, 200f);
        // Half the canvas height is the upper border as an offset. On a canvas 720 high the limit
        // would be 360 - 74 = 286.
        Assert.InRange(arrow.Offset.Y, 200f, (compass.Canvas!.Size.Y * 0.5f) - 74f);
    }

    [Fact]
    public void NoMarkLiesOverWhatFingersPress()
    {
        using TestGame phone = TestGame.LoadOnPhone("markers");
        phone.Run(0.5);
        List<touchButtonListener> buttons = phone.Scene.Find<inputManager>()!.touchButtonList;
        Transform marks = phone["Game/Players/Player 1/HUD/Objective Icons"].Transform;
        // Overlaps are gathered over all 60 headings and checked at the end, so a failure names
        // each heading, mark and button at once.
        List<string> covered = [];
        for (float heading = 0f; heading < 360f; heading += 6f)
        {
            phone["Game/Players/Player 1/Camera Rig"].Transform.EulerAngles = new Vector3(0f, heading, 0f);
            phone.Run(0.2);
            // Inactive buttons are left out, but marks are not filtered. What is tested is the
            // mark's position, not its whole area.
            covered.AddRange(
                from mark in marks.ChildList
                from button in buttons
                where button.Object.IsActive
                    && button.Get<Element>()!.Contains(new Vector2(mark.Position.X, mark.Position.Y))
                select $"{heading}: {mark.Object.Name} on {button.Name}");
        }

        Assert.Empty(covered);
    }

    /// <summary>They list in the corner what the player can do right now.</summary>
    [Fact]
    public void NoArrowLiesOverTheKeys()
    {
        game.Get<playerInputManager>("Game/Players/Player 1/Character").enableOrDisableActionScreen("Use Powers", true);
        Element keys = game.Get<Element>("Game/Players/Player 1/HUD/Corner/Power Keys"), arrow = IconOf("Far post").Get<Element>()!;
        // Facing 130 degrees to the left leaves the post behind on the right, so the arrow heads
        // for the lower right, where the keys are listed.
        Turn(-130f);
        Assert.True(IconOf("Far post").offScreenIcon!.IsActive);
        // A point 100 lower must be on the keys. This proves that the arrow stands just above
        // them; without it the next check would also pass for an arrow far away.
        Assert.True(keys.Contains(new Vector2(arrow.Transform.Position.X, arrow.Transform.Position.Y - 100f)), $"{arrow.Offset}");
        Assert.False(keys.Contains(new Vector2(arrow.Transform.Position.X, arrow.Transform.Position.Y)), $"{arrow.Offset}");
    }

    /// <summary>They fill half of the lower border: beside them an arrow would point somewhere else.</summary>
    [Fact]
    public void ArrowsStandOverTheKeysOfVehicles()
    {
        playerInputManager input = game.Get<playerInputManager>("Game/Players/Player 1/Character");
        Element keys = game.Get<Element>("Game/Players/Player 1/HUD/Corner/Driving Keys"), arrow = IconOf("Far post").Get<Element>()!;
        int moved = 0;
        for (float angle = 180f; angle <= 210f; angle += 5f)
        {
            // The keys are switched off first to learn where the arrow stands without them; that
            // place is what the later position is compared with.
            input.enableOrDisableActionScreen("Drive Vehicle", false);
            Turn(angle);
            Vector2 place = arrow.Offset;
            input.enableOrDisableActionScreen("Drive Vehicle", true);
            // Written after the keys are switched on, and followed by a run so that size and arrow
            // can adapt to this long line.
            keys.Object.GetInChildren<Text>()!.Value = "Move and steer  W A S D     View  V     Boost  Left shift";
            game.Run(0.2);
            Assert.True(keys.Object.IsActive && IconOf("Far post").offScreenIcon!.IsActive);
            Assert.False(keys.Contains(new Vector2(arrow.Transform.Position.X, arrow.Transform.Position.Y)), $"{angle}: {arrow.Offset}");
            // Only the height may change. A sideways shift of more than 1 would make the arrow
            // point elsewhere.
            Assert.Equal(place.X, arrow.Offset.X, 1f);
            moved += arrow.Offset.Y > place.Y + 1f ? 1 : 0;
        }

        // At least one of the seven angles must have lifted the arrow, or the keys were never in
        // its way and the loop proved nothing.
        Assert.True(moved > 0, $"{keys.ActualSize}");
    }

    [Fact]
    public void NoArrowLiesOverThePowerInHand()
    {
        // This player has none, so its display is shown by hand.
        game.Get<otherPowers>("Game/Players/Player 1/Character").Enabled = false;
        Element power = game.Get<Element>("Game/Players/Player 1/HUD/Power Display/Current"), arrow = IconOf("Far post").Get<Element>()!;
        game["Game/Players/Player 1/HUD/Power Display"].SetActive(true);
        power.Object.SetActive(true);
        // Sixteen headings on both sides of 180 move the arrow along the lower border, past the
        // display.
        for (float angle = 150f; angle <= 210f; angle += 4f)
        {
            Turn(angle);
            Assert.True(power.Object.IsActive && IconOf("Far post").offScreenIcon!.IsActive);
            Assert.False(power.Contains(new Vector2(arrow.Transform.Position.X, arrow.Transform.Position.Y)), $"{angle}: {arrow.Offset}");
        }
    }

    /// <summary>Beside the mission's text, the goal's mark and the key to light it come to the same place.</summary>
    [Fact]
    public void NoMarkLiesOverTheKeyOfTheThingItMarks()
    {
        using TestGame flight = TestGame.Load("homeward");
        const string Home = "Game/Players/Player 1";
        SceneObject hero = flight[$"{Home}/Character"];
        // Keeps the hero alive through 15 headings of 0.3 seconds.
        hero.Get<health>()!.invincible = true;
        hero.Transform.Position = new Vector3(-58.2f, 27.2f, 156f);
        Element prompt = flight.Get<Element>($"{Home}/HUD/Use Prompt");
        int shown = 0;
        for (float heading = 250f; heading < 295f; heading += 3f)
        {
            flight[$"{Home}/Camera Rig"].Transform.EulerAngles = new Vector3(0f, heading, 0f);
            flight.Run(0.3);
            SceneObject mark =
                flight[$"{Home}/HUD/Objective Icons"].Transform.ChildList.First(static icon => icon.Object.Name == "Gorge goal").Object;
            // Only headings at which both prompt and icon are visible can show an overlap, so only
            // those are counted.
            if (prompt.Object.IsActive && mark.Get<objectiveIconInfo>()!.onScreenIcon!.IsActive)
            {
                shown++;
                Vector3 place = mark.Transform.Position;
                Assert.False(prompt.Contains(new Vector2(place.X, place.Y)), $"{heading}: {place}");
            }
        }

        // At least six of the 15 headings must have shown both, otherwise the test would pass
        // without having compared much.
        Assert.True(shown > 5, $"{shown}");
    }

    [Fact]
    public void WhoeverIsThereHasReachedItOnceAndThePlaceCanBeShownAgain()
    {
        int reached = 0;
        mapObjectInformation place = game.Get<mapObjectInformation>("Far post");
        place.pointReachedEvent.Add(() => reached++);
        // Two metres short of the post. The player stays there for half a second, yet the event
        // may come only once.
        Player.Position = new Vector3(0f, 0f, 38f);
        game.Run(0.5);
        Assert.Equal(1, reached);
        Assert.Null(Find("Far post"));
        Assert.True(game["Lamp"].IsActive);
        Assert.NotNull(Find("Behind"));

        // The player has to leave first: a place shown again while somebody stands at it would be
        // reached at once.
        Player.Position = Vector3.Zero;
        game.Run(0.1);
        place.createMapIconInfo();
        game.Run(0.1);
        Assert.NotNull(Find("Far post"));
        Player.Position = new Vector3(0f, 0f, 38f);
        game.Run(0.5);
        Assert.Equal(2, reached);
    }

    /// <summary>Races are run again; any other place that was reached is done with, unless it says more.</summary>
    [Theory]
    [InlineData("Path Element", true)]
    [InlineData("Objective", false)]
    public void AWaypointCanBeReachedAgain(string kind, bool isKept)
    {
        // Two metres from the player at the origin, so the flag is reached during the next run
        // without anybody moving.
        SceneObject flag = game.Scene.Create("Flag", new Vector3(0f, 0f, 2f));
        flag.Add<mapObjectInformation>(place => (place.typeName, place.disableWhenPlayerHasReached) = (kind, true));
        game.Run(0.2);
        Assert.Null(Find("Flag"));
        // The component may be gone after the place was reached; then nothing is called and no
        // mark comes back.
        flag.Get<mapObjectInformation>()?.createMapIconInfo();
        // The register is asked without another run, since the player still stands at the flag and
        // would reach it again.
        Assert.Equal(isKept, markRegister.Of(game.Scene).find(flag) != null);
    }

    /// <summary>In whatever order both begin and end.</summary>
    [Theory]
    [InlineData(true, 0.5)]
    [InlineData(true, 4)]
    [InlineData(false, 0.5)]
    [InlineData(false, 4)]
    public void AMarkedThingThatIsSlowedGetsItsOwnColourBack(bool isMarkedFirst, double secondsMarked)
    {
        SceneObject crate = game["Wanted crate"];
        Renderer renderer = crate.GetInChildren<Renderer>()!;
        var manager = game.Get<screenObjectivesSystem>("Game");
        // The scene has already marked the crate. Its own colour can be read only after that mark
        // is removed and the colour has had time to return.
        manager.removeGameObjectFromList(crate);
        game.Run(1.5);
        Colour own = renderer.Material.Colour;
        for (int i = 0; i < 2; i++)
        {
            // True in exactly one of the two passes, so both effects start once, 0.3 seconds
            // apart, in the order the case asks for.
            if (isMarkedFirst == (i == 0))
            {
                manager.addElementToScreenObjectiveList(crate, false, 0f, true, true, "Enemy", true, new Colour(0f, 1f, 0f), false, 1f);
            }
            else
            {
                crate.Add<slowObjectsColor>().startSlowObject(new Colour(0f, 0f, 1f), 0.2f, 2f);
            }

            game.Run(0.3);
        }

        // With the mark first, it is removed 0.8 or 4.3 seconds after the slowing began; with the
        // slowing first, after 1.1 or 4.6 seconds.
        game.Run(secondsMarked);
        manager.removeGameObjectFromList(crate);
        // Leaves time for both effects to end before the colours are compared exactly.
        game.Run(4);
        Assert.Equal(own, renderer.Material.Colour);
    }

    [Fact]
    public void AMarkedThingTakesAColourAndGetsExactlyItsOwnBackHoweverOftenItWasMarked()
    {
        SceneObject crate = game["Wanted crate"];
        Renderer renderer = crate.GetInChildren<Renderer>()!;
        // This is the colour the scene's own mark has given the crate, not the crate's own.
        Colour marked = renderer.Material.Colour;
        var manager = game.Get<screenObjectivesSystem>("Game");
        manager.addElementToScreenObjectiveList(crate, false, 0f, true, true, "Enemy", true, new Colour(0f, 0f, 1f), false, 1f);
        Assert.Equal(new Colour(0f, 0f, 1f), renderer.Material.Colour);

        manager.removeGameObjectFromList(crate);
        game.Run(0.3);
        // Marked again 0.3 seconds after the removal, without a colour of its own: the crate must
        // take the colour of the scene's mark, and the value it had in between must not be kept as
        // its own.
        manager.addElementToScreenObjectiveList(crate, false, 0f, true, true, "Enemy", false, default, false, 1f);
        Assert.Equal(marked, renderer.Material.Colour);
        manager.removeGameObjectFromList(crate);
        game.Run(1.1);
        Assert.Equal(Original(), renderer.Material.Colour);

        Colour Original()
        {
            // Read from a second game that is not run first, unlike the shared one, whose crate
            // was marked by the time the test began.
            using var other = TestGame.Load("markers");
            return other["Wanted crate"].GetInChildren<Renderer>()!.Material.Colour;
        }
    }

    [Fact]
    public void AnEnemyWhomBothAimAtIsMarkedForTheOtherWhenOneLooksAway()
    {
        using TestGame two = Party.OfTwo("markers", new(0f, 0f, 0f), new(3f, 0f, 0f));
        SceneObject enemy = two["Lamp"];
        playerScreenObjectivesSystem[] screens =
            [.. new[] { 1, 2 }.Select(number => two.Get<playerScreenObjectivesSystem>($"Game/Players/Player {number}/HUD"))];
        foreach (playerScreenObjectivesSystem screen in screens)
        {
            screen.addElementToPlayerList(enemy, false, false, 0f, true, false, false, "Enemy", false, default, true, -1, 0f, false);
        }

        Assert.All(screens, screen => Assert.True(screen.objectAlreadyOnList(enemy)));
        // Removal by one player touches that player's list only; the second screen keeps the
        // enemy. The lists are read at once, without a run.
        screens[0].removeElementFromListByPlayer(enemy);
        Assert.Equal([false, true], screens.Select(screen => screen.objectAlreadyOnList(enemy)));
    }

    [Theory]
    [InlineData("dead")]
    [InlineData("gone")]
    public void AnEnemyThatOnePlayerFoundIsMarkedOnceUntilItIs(string how)
    {
        var player = game.Get<playerScreenObjectivesSystem>("Game/Players/Player 1/HUD");
        SceneObject enemy = game["Lamp"];
        // The enemy is added twice on purpose: the second call must not make a second icon.
        for (int i = 0; i < 2; i++)
        {
            player.addElementToPlayerList(enemy, false, false, 0f, true, false, false, "Enemy", false, default, true, -1, 0f, false);
        }

        Assert.True(player.objectAlreadyOnList(enemy));
        Assert.Single(Icons(), icon => icon.Name == "Lamp");
        if (how == "dead")
        {
            enemy.Add<health>();
            // Gives the new component a frame before it is told to kill its owner.
            game.Frames(1);
            enemy.Get<health>()!.killCharacter();
        }
        else
        {
            enemy.Destroy();
        }

        game.Run(0.1);
        Assert.Null(Find("Lamp"));
    }

    /// <summary>
    /// The second vector holds half the width and height of the rectangle. The way is scaled by the
    /// smaller of the two ratios: for (10, 20) these are 100/10 = 10 and 50/20 = 2.5, giving (25,
    /// 50), so points inside are pushed out to the border too. (-400, 100) shrinks by 0.25 to
    /// (-100, 25). Zero has no direction and goes to the middle of the lower side.
    /// </summary>
    [Theory]
    [InlineData(300, 0, 100, 0)]
    [InlineData(10, 20, 25, 50)]
    [InlineData(-400, 100, -100, 25)]
    [InlineData(0, 0, 0, -50)]
    public void ThingsOutOfViewLieWhereTheWayToThemLeavesTheRectangle(float x, float y, float borderX, float borderY) =>
        Assert.Equal(new Vector2(borderX, borderY), borderPoint.OnRectangle(new Vector2(x, y), new Vector2(100f, 50f)));

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The heading is absolute, so calls don't add up, and pitch and roll return to zero. The run
    /// lets the marks follow before they are read.
    /// </summary>
    private void Turn(float heading)
    {
        game["Game/Players/Player 1/Camera Rig"].Transform.EulerAngles = new Vector3(0f, heading, 0f);
        game.Run(0.5);
    }

    private List<SceneObject> Icons() =>
        [.. game["Game/Players/Player 1/HUD/Objective Icons"].Transform.ChildList.Select(child => child.Object)];

    /// <summary>
    /// For marks that must exist: a missing one ends the test with a null reference. Use Find to
    /// check for absence.
    /// </summary>
    private objectiveIconInfo IconOf(string target) => Find(target)!.Get<objectiveIconInfo>()!;

    /// <summary>
    /// An icon bears the name of what it marks, so it can be looked for even after its target was
    /// destroyed. Gives null if there is none, and the first if several share the name.
    /// </summary>
    private SceneObject? Find(string target) => Icons().Find(icon => icon.Name == target);
}
