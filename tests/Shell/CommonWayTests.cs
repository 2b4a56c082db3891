/*
 * Checks that a chapter's exit holds back the player who gets there first until his friend has
 * come too, and that it doesn't wait for a friend who is dead or has left. The tests move the
 * characters by setting their positions, let the game run, and read the outcome from the active
 * level, from objects that the exit switches on and from the message on each player's HUD. Where a
 * party is unpacked from a tuple, the extra variable "played" is there for disposal, because a
 * deconstruction can't be declared with using.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two players, and one of them reaches the way to the next chapter.</summary>
public sealed class CommonWayTests
{
    private const string Host = "Game/Players/Player 1/Character", Guest = "Game/Players/Player 2/Character";
    private const string Waits = "Waiting for the other player";

    /// <summary>Where a chapter ends by going somewhere. Elsewhere it ends by a deed, which both watch.</summary>
    private static readonly (string Level, string Way)[] Ways =
        [("training-ground", "Way on"), ("the-lake", "Way down"), ("long-road", "Landing")];

    /// <summary>
    /// Yields 16 rows: three ways with five kinds of friend, and one more for the friend who was
    /// knocked over, who is tried on the long road alone. The strings are matched by the switches
    /// in the test that takes them, so a kind renamed only here would silently get no preparation
    /// and the default arrival.
    /// </summary>
    public static TheoryData<string, string> AllWays()
    {
        TheoryData<string, string> all = [];
        foreach ((string level, string way) in Ways)
        {
            foreach (string friend in (string[])["comes later", "drives up", "is dead", "has left", "is fetched"])
            {
                all.Add(level, friend);
            }
        }

        all.Add("long-road", "was knocked over");

        return all;
    }

    /// <summary>Alone at the goal he waits there, and not in the lake behind it.</summary>
    [Fact]
    public void WhoArrivesAtFullSpeedBeforeHisFriendStopsThere()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("long-road");
        using TestGame played = game;
        game.Get<IKDrivingSystem>("Buggy/Seats").setDriverExternally(game[Host]);
        game.Run(0.3);
        Transform car = game["Buggy"].Transform;
        car.SetPose(new Vector3(8f, 2.4f, 334f), Quaternion.Identity);
        car.Object.Get<Rigidbody>()!.Velocity = new Vector3(0f, 0f, 8f);
        game.Run(4);
        // Unhindered, 8 units a second for 4 seconds would take the car from 334 to 366. The upper
        // bound shows that something stops it, the lower one that it did roll on.
        Assert.InRange(car.Position.Z, 345f, 359f);
        Assert.False(game["Last look"].IsActive);

        // He isn't held there.
        game.Hold(2, KeyCode.S);
        // 343 is less than the nearest stop accepted above, so the car has really backed away.
        Assert.InRange(car.Position.Z, 300f, 343f);
    }

    [Theory]
    [MemberData(nameof(AllWays))]
    public void WhoeverIsThereFirstWaitsForHisFriendAndNeverForNobody(string level, string friend)
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends(level);
        using TestGame played = game;
        SceneObject way = game[Array.Find(Ways, one => one.Level == level).Way];
        way.SetActive();
        playerController host = game.Get<playerController>(Host), guest = game.Get<playerController>(Guest);
        if (level == "training-ground")
        {
            // It begins at the gate.
            guest.Transform.Position = new Vector3(-27f, 1.7f, -24f);
            game.Run(0.3);
        }

        // Noted only after the move to the gate, so that this move doesn't count as being pulled
        // along by the other player.
        Vector3 before = guest.Transform.Position;
        // The friends who come later, drive up or are fetched need nothing here, as they differ
        // only in how they arrive at the end.
        switch (friend)
        {
            case "is dead":
                guest.Get<health>()!.killCharacter();
                break;
            case "has left":
                // Gamepads count from 0, so this is the second player's.
                game.Scene.Input.UnplugGamepad(1);
                break;
            case "was knocked over":
                guest.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 1f, -1f));
                break;
        }

        // The first one comes on foot, and asks again and again.
        game.Run(0.3);
        host.Transform.Position = way.Transform.Position + new Vector3(1f, 0.3f, 0f);
        game.Run(0.3);
        // A way without a switch has to react to the arrival itself, hence the null check.
        way.Get<simpleSwitch>()?.activateDevice();
        game.Run(0.5);
        // With nobody left to wait for, the first player goes on at once, and the steps about a
        // later arrival don't apply.
        if (friend is "is dead" or "has left")
        {
            Assert.True(HasGoneOn());
            return;
        }

        // The third value guards the knocked-over case: 0.3 + 0.3 + 0.5 = 1.1 seconds after the
        // push he must still be lying there, or the row would test nothing that "comes later"
        // doesn't.
        Assert.Equal((false, Waits, friend == "was knocked over"), (HasGoneOn(), WordsFor(1), guest.isDown));
        Assert.StartsWith("The other player waits for you", WordsFor(2));
        // Waiting must not drag the friend to the goal. The 2 units leave room for small shifts.
        Assert.InRange(Vector3.Distance(before, guest.Transform.Position), 0f, 2f);

        // Who goes away again waits no longer, and takes nobody along.
        host.Transform.Position += new Vector3(0f, 0.3f, -45f);
        game.Run(0.3);
        Assert.Equal("", WordsFor(1));
        host.Transform.Position = way.Transform.Position + new Vector3(1f, 0.3f, 0f);
        game.Run(0.3);
        way.Get<simpleSwitch>()?.activateDevice();
        game.Run(0.3);
        switch (friend)
        {
            case "drives up":
                // The car starts 40 units above the friend's old place and gets a few frames
                // before anybody is put into it. Sitting in a car far from the way must not count
                // as having arrived, so the car is moved there only after that check.
                SceneObject car = game.Scene.Copy(
                    game.Scene.FindTemplate("car")!, before + new Vector3(0f, 40f, 0f), Quaternion.Identity);
                game.Frames(3);
                car.GetInChildren<IKDrivingSystem>()!.setDriverExternally(guest.Object);
                game.Run(0.1);
                Assert.True(guest.driving);
                Assert.False(HasGoneOn());
                car.Transform.Position = way.Transform.Position + new Vector3(-4f, 1.5f, 0f);
                break;
            case "is fetched":
                game.Tap(KeyCode.Escape);
                game.Run(0.1);
                // No position is set in this case: the button itself has to bring the two
                // together.
                Hand.Touch(game, "Game/Players/Player 2/HUD/Pause Menu/Panel/Friend");
                break;
            default:
                // Only the one who was knocked over has to get up first. For "comes later" the
                // condition holds from the start.
                game.RunUntil(() => !guest.isDown, 10);
                guest.Transform.Position = way.Transform.Position + new Vector3(-1f, 0.3f, 0f);
                break;
        }

        game.Run(0.5);
        Assert.True(HasGoneOn());
        Assert.Equal("", WordsFor(2));

        // Going on shows in one of two ways: another level is active, or a levelEnd exists and
        // holds the first player's menu. The second covers a chapter that ends without the active
        // level changing.
        bool HasGoneOn() => game.Scene.ActiveLevel != level || game.Scene.Find<levelEnd>() is { } end
            && game.Get<menuPause>("Game/Players/Player 1/HUD").isHeldBy(end);

        string WordsFor(int player) => Words(game, player);
    }

    /// <summary>He needn't walk away and come again, nor press once more. His friend reads to the end that he waits.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverIsSavedWhileHeWaitsStillDoes(bool hasPressed)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "grid-floor" }, { "template": "game" }, { "name": "Lamp", "active": false },
            {
              "name": "Way", "position": [0, 1, 8], "BoxCollider": { "isTrigger": true, "size": [3, 2, 3] },
              {{(hasPressed ? "" : "\"TriggerEvents\": { \"onlyTag\": \"Player\", \"entered\": [\".\", \"commonWay.goOn\"] },")}}
              "simpleSwitch": { "objectToCallFunctions": [".", "commonWay.goOn"] }, "AudioSource": {},
              "commonWay": { "reach": 3, "allHere": ["Lamp", "setActive", true] },
            },
            """);
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        game[Host].Transform.Position = new Vector3(0f, 0f, 8f);
        game.Run(0.5);
        // With a press only the switch calls goOn, without one only the trigger does, so the
        // waiting is saved after either beginning.
        if (hasPressed)
        {
            game.Get<simpleSwitch>("Way").activateDevice();
            game.Run(0.5);
        }

        Assert.Equal(Waits, Words(game, 1));
        // In the first round the friend's message is still fresh and must come back after loading.
        // The 8 seconds let it run out, and the second load must not show it anew, while the one
        // who waits keeps his.
        foreach (bool isStillToRead in (bool[])[true, false])
        {
            game.SaveAndLoad(frames: 10);
            Assert.Equal((false, Waits), (game["Lamp"].IsActive, Words(game, 1)));
            Assert.Equal(isStillToRead, Words(game, 2).StartsWith("The other player waits for you", StringComparison.Ordinal));
            game.Run(8);
        }

        // About 1.4 units from the way at (0, 1, 8), so within its reach of 3.
        game[Guest].Transform.Position = new Vector3(1f, 0f, 8f);
        game.Run(0.5);
        Assert.True(game["Lamp"].IsActive);
    }

    /// <summary>Nobody finds himself in the next chapter in the middle of a sentence.</summary>
    [Theory]
    [InlineData("talks")]
    [InlineData("reads the map")]
    public void NobodyIsTakenAwayFromWhatHeDoesBesideTheGate(string deed)
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("training-ground");
        using TestGame played = game;
        playerController guest = game.Get<playerController>(Guest);
        guest.Transform.Position = new Vector3(0.4f, 1.6f, -36.4f);
        game[Host].Transform.SetPose(new Vector3(0f, 1.6f, -42f), Rotation.Euler(0f, 180f, 0f));
        game.Run(0.5);
        const int Y = 3, Back = 6;
        game.Tap(InputState.GamepadButton(1, deed == "talks" ? Y : Back));
        game.Run(1);
        // Makes sure that the friend is really busy, since otherwise the waiting below would prove
        // nothing about it.
        Assert.False(guest.isFree(claims.menus));
        game.Tap(KeyCode.E);
        game.Run(6);
        Assert.Equal(("training-ground", Waits), (game.Scene.ActiveLevel, Words(game, 1)));

        // He reads it before it happens.
        guest.interrupt(claims.menus);
        game.Run(1);
        // One second after the interruption the message is there but the level is still the old
        // one. The change has to come within the 4 seconds after that.
        Assert.Equal(("training-ground", "The other player goes on, and you with him"), (game.Scene.ActiveLevel, Words(game, 2)));
        game.Run(4);
        Assert.Equal("stolen-light", game.Scene.ActiveLevel);
    }

    [Fact]
    public void WhoWaitedWhenHeSavedStillWaits()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("long-road");
        using TestGame played = game;
        game[Host].Transform.Position = game["Landing"].Transform.Position + new Vector3(1f, 0.3f, 0f);
        game.Run(1);
        Assert.Equal(Waits, Words(game, 1));
        game.SaveAndLoad();
        // The second save is made from a loaded game, so the waiting must survive being written
        // out of restored state too.
        game.SaveAndLoad();
        game.Run(1);
        Assert.False(game["Last look"].IsActive);
        game[Guest].Transform.Position = game["Landing"].Transform.Position + new Vector3(-1f, 0.3f, 0f);
        game.RunUntil(() => game["Last look"].IsActive, 3);
    }

    /// <summary>
    /// Gives an empty string when the message is missing or inactive, so words left in a hidden
    /// message don't count as shown.
    /// </summary>
    private static string Words(TestGame game, int player) =>
        game.Scene.FindPath($"Game/Players/Player {player}/HUD/Device Message") is { IsActive: true } shown
            ? shown.Find("Words")!.Get<Text>()!.Value : "";
}
