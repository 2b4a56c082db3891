/*
 * Works the inventory menu with keys, mouse, wheel and gamepad, and checks what it shows, what the
 * bag then holds and whether the player may walk. Most tests take the same path through the shared
 * room: Open, then Choose for an icon, then Press for an action, and then a look at the
 * inventoryManager or the HUD. Where a state is hard to reach by clicks, a test sets it in the bag
 * directly before the step it is about. The last test loads a game for two players and leaves the
 * room alone.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class InventoryMenuTests : IDisposable
{
    private readonly InventoryRoom room = new();
    private readonly TestGame game;

    public InventoryMenuTests() => game = room.Game;

    public void Dispose() => room.Dispose();

    [Fact]
    public void WhileItIsOpenThePlayerStandsAndTheThingTurns()
    {
        game.Tap(KeyCode.I);
        Assert.True(room.Inventory.inventoryOpened);
        Assert.True(game.Scene.Input.Cursor.IsVisible);
        Vector3 place = game[InventoryRoom.Player].Transform.Position;
        game.Hold(0.5, KeyCode.W);
        // He may settle a little, but half a second of walking would take him further: the same
        // key for the same time moves him more than 0.3 once the menu is closed, at the end of
        // this test.
        Assert.True(Vector3.Distance(place, game[InventoryRoom.Player].Transform.Position) < 0.1f);

        room.Choose("Rifle");
        Assert.Equal("Rifle", game.Get<Text>($"{InventoryRoom.Panel}/Thing/Name").Value);
        Quaternion before = room.Inventory.objectInCamera!.Transform.Rotation;
        Vector2 picture = Hand.Middle(game, $"{InventoryRoom.Panel}/Thing/Picture");
        Hand.Press(game, picture);
        Hand.Move(game, picture + new Vector2(60f, 0f));
        Hand.Release(game);
        Assert.NotEqual(before, room.Inventory.objectInCamera.Transform.Rotation);

        game.Tap(KeyCode.I);
        game.Frames(2);
        Assert.False(room.Inventory.inventoryOpened);
        game.Hold(0.5, KeyCode.W);
        Assert.True(Vector3.Distance(place, game[InventoryRoom.Player].Transform.Position) > 0.3f);
    }

    [Fact]
    public void InTheCloserLookAPointerTurnsTheThingAndTheWheelZooms()
    {
        room.Open();
        room.Choose("Rifle");
        room.Press("Examine");
        // The thing first comes in from a distance, so its rotation is read after it has arrived,
        // and what changes from here on is the pointer's work.
        game.Run(2);
        Transform rifle = room.Inventory.objectInCamera!.Transform;
        Quaternion before = rifle.Rotation;
        Vector2 picture = Hand.Middle(game, "Game/Players/Player 1/HUD/Inventory Menu/Closer Look/Picture");
        Hand.Press(game, picture);
        Hand.Move(game, picture + new Vector2(60f, 0f));
        Hand.Release(game);
        // More than a rounding error, which a plain comparison for inequality could take for a
        // turn.
        Assert.True(Rotation.Angle(before, rifle.Rotation) > 1f);
        float view = room.Inventory.inventoryCamera!.FieldOfView;
        game.Scene.Input.TurnWheel(1f);
        game.Run(1);
        // A smaller field of view brings the thing nearer. The wheel is given a second, as the
        // view may take time to follow it.
        Assert.True(room.Inventory.inventoryCamera.FieldOfView < view - 2f);
    }

    [Fact]
    public void ItDoesNotOpenOverAnotherMenuAndClosesForAPause()
    {
        menuPause pause = game.Get<menuPause>("Game/Players/Player 1/HUD");
        // Stands for any other menu that fills the screen. The same owner has to let go below,
        // before the inventory can open.
        pause.hold(game.Get<playerController>(InventoryRoom.Player), claims.fullScreenMenu);
        game.Tap(KeyCode.I);
        Assert.False(room.Inventory.inventoryOpened);
        pause.letGo(game.Get<playerController>(InventoryRoom.Player));
        game.Frames(2);
        game.Tap(KeyCode.I);
        Assert.True(room.Inventory.inventoryOpened);
        game.Frames(2);
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        // One press of Escape does one thing: it closes the bag, and doesn't pause the game as
        // well.
        Assert.False(room.Inventory.inventoryOpened || pause.gamePaused);
    }

    [Fact]
    public void DeathClosesIt()
    {
        room.Open();
        game.Get<health>(InventoryRoom.Player).killByButton();
        game.Frames(3);
        Assert.False(room.Inventory.inventoryOpened);
        // Closing the menu otherwise lets him walk again, but a dead player must stay where he is.
        Assert.False(game.Get<playerController>(InventoryRoom.Player).canMove);
        // The button to go on is clicked once the pause menu knows of the death; before that there
        // may be no screen to click on.
        game.RunUntil(() => game.Get<menuPause>("Game/Players/Player 1/HUD").dead);
        Hand.Click(game, "Game/Players/Player 1/HUD/Death Screen/Panel/Go On");
        game.RunUntil(() => game.Get<playerController>(InventoryRoom.Player).canMove);
        Assert.False(game.Scene.Input.Cursor.IsVisible);
    }

    /// <summary>From a thing to what can be done with it, and back to the bag for the other half of a pair.</summary>
    [Fact]
    public void WhoeverHasNoPointerGoesFromAThingToWhatItIsGoodFor()
    {
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Tap(KeyCode.I);
        game.Frames(2);
        // Puts the focus there directly, since the way through the slots isn't what is tested
        // here.
        game.Scene.Interface.Focus(game.Get<Button>(room.IconOf("Battery")), isSeen: true);
        PressPad();
        Assert.Equal("Battery", room.Inventory.currentInventoryObject?.Name);
        // Declared outside the loop because the number of steps is judged after it. If Drop isn't
        // found, the loop stops at 6 and the range of 0 to 3 fails.
        int steps = 0;
        for (; steps < 6 && game.Scene.Interface.Focused!.Name != "Drop"; steps++)
        {
            game.Tap(KeyCode.DownArrow);
            game.Frames(2);
        }

        Assert.InRange(steps, 0, 3);
        game.Scene.Interface.Focus(game.Get<Button>($"{InventoryRoom.Panel}/Thing/Actions/Combine"), isSeen: true);
        PressPad();
        // Combine sends the focus back to the first half in the bag, from where the second can be
        // reached.
        Assert.Same(game.Get<Button>(room.IconOf("Battery")), game.Scene.Interface.Focused);
        game.Scene.Interface.Focus(game.Get<Button>(room.IconOf("Lamp bulb")), isSeen: true);
        PressPad();
        Assert.Equal(1, room.Count("Torch"));

        // Acts on whatever has the focus, so the focus must be set before it is called.
        void PressPad()
        {
            game.Tap(KeyCode.Gamepad1Button0);
            game.Frames(2);
        }
    }

    [Fact]
    public void TheCloserLookIsWider()
    {
        room.Open();
        room.Choose("Medkit");
        Camera eye = room.Inventory.inventoryCamera!;
        // Lets the view settle before the normal width is measured, with which the closer look is
        // compared.
        game.Run(1);
        Assert.Equal(46f, eye.FieldOfView, 1f);
        room.Press("Examine");
        // Read without a further wait: the view is wide from the start, while the thing is still
        // on its way.
        Assert.Equal(66f, eye.FieldOfView, 1f);
        Transform thing = room.Inventory.objectInCamera!.Transform;
        // The thing starts more than 8 from its resting place, and even so must be in the picture
        // and nearer than the far plane, or it would appear out of nothing.
        Assert.True(thing.LocalPosition.Length() > 8f);
        Assert.True(eye.Sees(thing.Position) && Vector3.Distance(eye.Transform.Position, thing.Position) < eye.Far);
        game.Run(1.2);
        // Compared exactly, so it has to end on its place and not just close to it.
        Assert.Equal(Vector3.Zero, room.Inventory.objectInCamera.Transform.LocalPosition);
        Hand.Click(game, "Game/Players/Player 1/HUD/Inventory Menu/Closer Look/Corner/Back");
        Assert.Equal(46f, eye.FieldOfView, 1f);
        Assert.True(room.Inventory.inventoryOpened);
    }

    [Theory]
    [InlineData(KeyCode.Escape)]
    [InlineData(KeyCode.Gamepad1Button1)]
    public void TheWayBackFromTheCloserLookLeadsToTheThings(KeyCode back)
    {
        SceneObject look = game["Game/Players/Player 1/HUD/Inventory Menu/Closer Look"];
        // One of the two cases goes back with a button of this pad; for Escape it does no harm.
        game.Scene.Input.PlugGamepad(1, "Pad");
        room.Open();
        room.Choose("Medkit");
        room.Press("Examine");
        Assert.Equal((true, false), (look.IsActive, game[InventoryRoom.Panel].IsActive));
        // The same key is pressed twice. The first press closes the closer look and brings the
        // panel back, with the inventory still open; the second closes the inventory too.
        foreach (bool staysOpen in new[] { true, false })
        {
            game.Tap(back);
            game.Frames(3);
            Assert.Equal((false, staysOpen), (look.IsActive, game[InventoryRoom.Panel].IsActive));
            Assert.Equal(staysOpen, room.Inventory.inventoryOpened);
        }
    }

    /// <summary>In letters that one can read, from its beginning, and in the closer look beside its name.</summary>
    [Fact]
    public void ALongDescriptionIsScrolled()
    {
        inventoryInfo rifle = room.Inventory.inventoryList.Single(static slot => slot.Name == "Rifle");
        // Eight sentences of 37 characters with 7 spaces between them make 303. The text is set
        // before the thing is chosen, which is when it gets shown.
        rifle.objectInfo = string.Join(' ', Enumerable.Repeat("It has a story, and it is a long one.", 8));
        room.Open();
        room.Choose("Rifle");
        ScrollBar bar = room.Inventory.inventoryObjectInforScrollbar!;
        Assert.DoesNotContain(TextsFitTests.FindProblems(game.Scene.Interface), isAboutIt);
        // The pointer has to be over the text for the wheel to scroll it.
        game.Scene.Input.MoveMouse(Hand.Middle(game, $"{InventoryRoom.Panel}/Thing/Told"));
        game.Frames(1);
        game.Scene.Input.TurnWheel(-1f);
        game.Frames(2);
        // 1 is the top, as the check after the next choice shows. One notch must leave the top
        // without running to the end, so there is more than one step to scroll.
        Assert.InRange(bar.Value, 0.1f, 0.9f);
        // Another thing is chosen in between, so that the rifle's text is shown anew and has to
        // start from its beginning.
        room.Choose("Key");
        room.Choose("Rifle");
        Assert.Equal(1f, bar.Value);
        room.Press("Examine");
        game.Frames(2);
        Assert.DoesNotContain(TextsFitTests.FindProblems(game.Scene.Interface), isAboutIt);

        // Other texts in the interface may have problems of their own; those that name this one
        // count here.
        static bool isAboutIt(string problem) => problem.Contains("Told");
    }

    [Fact]
    public void WhatIsDroppedLiesAhead()
    {
        room.Open();
        room.Choose("Bolts");
        room.Press("Drop");
        // The first Drop asked how many, starting at 1, so two clicks make 3. The second Drop
        // below carries it out.
        Hand.Click(game, $"{InventoryRoom.Panel}/How Many/More");
        Hand.Click(game, $"{InventoryRoom.Panel}/How Many/More");
        Assert.Equal(3, room.Inventory.numberOfObjectsToUse);
        room.Press("Drop");
        List<pickUpObject> lying = [];
        game.Scene.FindAll(lying);
        lying.RemoveAll(static thing => thing.Object.Name != "Bolts (inventory)");
        Assert.Equal(9, room.Count("Bolts"));
        // Three bolts lie there as three things of one each, not as a single heap of 3. With 9
        // left in the bag, he had 12.
        Assert.Equal([1, 1, 1], lying.Select(static thing => thing.amount));
        Vector3 ahead = game[InventoryRoom.Player].Transform.Position + game[InventoryRoom.Player].Transform.Forward;
        // Measured from a point ahead of him and not from himself, with room for the bolts to
        // scatter.
        Assert.All(lying, thing => Assert.True(Vector3.Distance(thing.Transform.Position, ahead) < 2.2f));

        room.Choose("Bolts");
        // Unlike Drop, this takes the nine that are left without asking for a number.
        room.Press("Discard");
        Assert.Equal(0, room.Count("Bolts"));
    }

    [Fact]
    public void ThingsThatGoTogetherBecomeAnother()
    {
        room.Open();
        room.Choose("Battery");
        room.Press("Combine");
        room.Choose("Medkit");
        Assert.Equal(0, room.Count("Torch"));
        // Begins again with the first half, since the try with the medkit is over.
        room.Choose("Battery");
        room.Press("Combine");
        room.Choose("Lamp bulb");
        // He starts with 4 batteries and 2 bulbs, and one of each goes into the torch: 4 - 1 = 3
        // and 2 - 1 = 1.
        Assert.Equal((1, 3, 1), (room.Count("Torch"), room.Count("Battery"), room.Count("Lamp bulb")));
        Assert.Equal("Torch", room.Inventory.currentInventoryObject?.Name);
    }

    /// <summary>The last one was used up, or given away, before a second thing was chosen.</summary>
    [Fact]
    public void NothingStaysMarkedThatCannotBeCombinedAnyMore()
    {
        room.Open();
        room.Choose("Battery");
        room.Press("Combine");
        inventoryInfo slot = room.Inventory.currentInventoryObject!;
        // Empties the whole slot behind the menu's back, while the battery is still marked as the
        // first half of a pair.
        room.Inventory.selection.spend(slot, slot.amount);
        room.Choose("Medkit");
        Assert.DoesNotContain(room.Inventory.inventoryList, static one => one.menuIconElement!.combineIcon!.IsActive);
    }

    [Fact]
    public void WhatHasNoRoomIsNotMade()
    {
        // So many rounds take up the free slots, and the torch would need one. Both halves must
        // then stay in the bag, at 4 and 2.
        room.Inventory.setCustomAmountToUse(10000f);
        room.Inventory.tryToPickUpObjectByName("Rifle ammo");
        room.Open();
        room.Choose("Battery");
        room.Press("Combine");
        room.Choose("Lamp bulb");
        Assert.Equal((0, 4, 2), (room.Count("Torch"), room.Count("Battery"), room.Count("Lamp bulb")));
        Assert.Equal("There is no room for what they would become.",
            game.Get<Text>("Game/Players/Player 1/HUD/Inventory Menu/Message/Words").Value);
    }

    /// <summary>It counts as a finger.</summary>
    [Fact]
    public void AFriendsPointerTurnsNothingThatTheOtherHolds()
    {
        using TestGame party = Party.OfTwo("inventory", Vector3.Zero, new Vector3(2f, 0f, 0f));
        inventoryManager bag = party.Get<inventoryManager>(InventoryRoom.Player);
        // Opened and chosen by calls and not by clicks, so that no pointer of the first player
        // plays a part.
        bag.openOrCloseInventory(true);
        party.Frames(2);
        bag.getPressedButton(bag.inventoryList[0].button!.Object);
        // The picture now counts as held by its owner, the state in which a moving pointer turns
        // the thing.
        bag.enableObjectRotation();
        // A friend's pointer comes in as a finger, with 20 added to his playerID as its number.
        int friend = 20 + party.Get<playerInputManager>("Game/Players/Player 2/Character").playerID;
        party.Scene.Input.TouchDown(friend, new Vector2(100f, 100f));
        party.Frames(2);
        Quaternion before = bag.objectInCamera!.Transform.Rotation;
        party.Scene.Input.TouchMove(friend, new Vector2(400f, 100f));
        party.Frames(2);
        // The friend has moved 300 to the right, and the thing must not have turned at all.
        Assert.Equal(before, bag.objectInCamera.Transform.Rotation);
    }
}
