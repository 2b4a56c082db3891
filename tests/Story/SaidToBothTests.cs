/*
 * Compares what stands in the message boxes of two players at one screen: calls meant for both,
 * notices meant for one, and a friend's talk overheard nearby. Read turns a player's box into
 * plain text, empty when it is hidden, and the tests compare these texts after moving the game on.
 * The last two tests look at room instead, where the help with the keys must not cover a message
 * or the vehicle's speed.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two players at one screen: each has a half with texts of its own.</summary>
public sealed class SaidToBothTests : IDisposable
{
    private readonly TestGame game = Party.OfFriends("training-ground").Game;

    public void Dispose() => game.Dispose();

    /// <summary>Ada calls when they come; a notice is read by one.</summary>
    [Fact]
    public void BothReadWhatIsCalledOutAndOneWhatHeLooksAt()
    {
        game.RunUntil(() => Read(1).Length > 0);
        Assert.StartsWith("Ada: There you are!", Read(1));
        Assert.Equal(Read(1), Read(2));
        // Eight seconds are enough for the call to vanish from both halves again.
        game.Run(8);
        Assert.Equal(("", ""), (Read(1), Read(2)));

        interactionObjectMessage lever = game.Get<interactionObjectMessage>("Beacon lever/Dry");
        lever.setCurrentUser(game["Game/Players/Player 2/Character"]);
        lever.activateDevice();
        // Player 2 was set as the user, so the notice appears in his half and the other stays
        // empty.
        Assert.Equal(("", lever.message), (Read(1), Read(2)));

        // Without a time it ends for both.
        lever.activateDevice();
        (lever.isSaidAloud, lever.showMessageTime) = (true, 0f);
        // The call before the change put the notice away, so this one shows it anew, now to both.
        // With a time of 0 it stays until the next call ends it.
        lever.activateDevice();
        Assert.Equal((lever.message, lever.message), (Read(1), Read(2)));
        lever.activateDevice();
        Assert.Equal("", Read(1));
    }

    /// <summary>The story is his, too, though his friend has the window with the answers.</summary>
    [Fact]
    public void WhoeverStandsByReadsWhatAFriendTalksAbout()
    {
        using TestGame room = Party.OfTwo("conversation", new Vector3(0f, 0f, -1.2f), new Vector3(0f, 0f, -40f));
        Transform guest = room["Game/Players/Player 2/Character"].Transform;
        dialogSystem talk = room.Get<dialogSystem>("Game/Players/Player 1");
        room.Tap(KeyCode.E);
        room.Run(0.5);
        Assert.True(talk.dialogActive);
        // The guest starts far away and reads nothing, though the talk has begun. Moved near to
        // the speakers, he gets the current line without a new one being said.
        Assert.Equal("", Read(room, 2));
        guest.Position = new Vector3(3f, 0f, -3f);
        room.Frames(2);
        Assert.Equal(("", "Mira: You made it! The beacon is dark, and the ferry waits outside."), (Read(room, 1), Read(room, 2)));
        talk.setNextDialog();
        // Picks the second answer, index 1. The guest has no window with answers, so his text
        // holds the question together with the reply.
        talk.setDialogContentAnswer(talk.lines.currentDialogInfo!.dialogLineInfoList[1].dialogLineButton!);
        room.Frames(2);
        Assert.Equal("\"Who are you?\"\nMira: I keep the light, as my mother did.", Read(room, 2));
        talk.closeDialog();
        room.Run(2);
        // The last line outlives the talk: it is still there 2 seconds after closing and gone
        // after 5.
        Assert.EndsWith("as my mother did.", Read(room, 2), StringComparison.Ordinal);
        room.Run(3);
        Assert.Equal("", Read(room, 2));
    }

    /// <summary>In half a screen what somebody says takes more lines.</summary>
    [Fact]
    public void TheKeysLeaveItToBeRead()
    {
        // The message has to be on the screen before the keys are opened, or there would be
        // nothing they could cover.
        game.RunUntil(() => Read(1).Length > 0);
        game.Tap(KeyCode.F1);
        game.Frames(3);
        SceneObject keys = game["Game/Players/Player 1/HUD/Help"];
        Assert.True(keys.IsActive);
        Assert.False(ScreenRoomTests.DoOverlap(keys.Get<Element>()!, game.Get<Element>("Game/Players/Player 1/HUD/Device Message")));
    }

    /// <summary>Also in the vehicle with the most keys, with the longest names.</summary>
    [Fact]
    public void TheKeysOfAVehicleLeaveItsSpeedToBeRead()
    {
        using TestGame road = Party.OfFriends("long-road").Game;
        foreach (int player in (int[])[1, 2])
        {
            string place = $"Game/Players/Player {player}";
            // Seats the player directly, without a walk to the car, so that both halves are tried
            // in turn with the same vehicle.
            road.Get<IKDrivingSystem>("Guards' car/Seats").setDriverExternally(road[$"{place}/Character"]);
            road.Run(0.5);
            Element keys = road.Get<Element>($"{place}/HUD/Corner/Driving Keys"), speed = road.Get<Element>($"{place}/HUD/Vehicle Speed");
            // Both must be visible, since hidden elements that don't overlap would prove nothing.
            Assert.Equal((true, true), (keys.Object.IsActive, speed.Object.IsActive));
            Assert.False(ScreenRoomTests.DoOverlap(keys, speed));
            road.Tap(KeyCode.E);
            road.Run(1.5);
        }
    }

    private string Read(int player) => Read(game, player);

    private static string Read(TestGame game, int player)
    {
        string place = $"Game/Players/Player {player}/HUD/Device Message";
        // A hidden box counts as empty whatever its text still holds, so words that were shown
        // earlier aren't taken for current ones.
        return game[place].IsActive ? game.Get<Text>($"{place}/Words").Value : "";
    }
}
