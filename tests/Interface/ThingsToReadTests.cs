/*
 * Plays the level things-to-read and checks how long a text stays on the player's HUD, which one
 * shows when two meet, and which claims hold the reader meanwhile. xUnit builds the class anew for
 * each test, so each starts with a freshly loaded game that Dispose ends. Signs are read through
 * Use or activated directly, and calls go straight to usingDevicesSystem. The tests then let game
 * time pass with game.Run and compare the HUD and the claims. Times expected after Use include the
 * 0.2 s it lets pass after the key.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ThingsToReadTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";

    private readonly TestGame game = TestGame.Load("things-to-read");

    /// <summary>
    /// Looked up anew at each read, as are Words and Reader, so a test sees the state after the
    /// time it has just let pass.
    /// </summary>
    private bool IsTextShown => game[$"{Player}/HUD/Device Message"].IsActive;

    private string Words => game.Get<Text>($"{Player}/HUD/Device Message/Words").Value;

    private playerController Reader => game.Get<playerController>($"{Player}/Character");

    public void Dispose() => game.Dispose();

    [Fact]
    public void ATextShowsForItsTimeAndLeavesItsReaderFree()
    {
        Use("Bridge");
        Assert.True(IsTextShown && Reader.isFree(claims.legs));
        Assert.Equal("The bridge is closed. Take the ferry.", game.Get<Text>($"{Player}/HUD/Device Message/Words").Value);
        // With the 0.2 s from Use, the text must still stand about 4.7 s after the key and be gone
        // after about 5.3 s.
        game.Run(4.5);
        Assert.True(IsTextShown);
        game.Run(0.6);
        Assert.False(IsTextShown || game.Get<interactionObjectMessage>("Bridge").usingDevice);
    }

    /// <summary>Somebody calls out while one reads: neither's end hides the other.</summary>
    [Fact]
    public void OneTextsEndLeavesTheOther()
    {
        Use("Rules");
        string rules = Words;
        usingDevicesSystem eyes = Reader.Get<usingDevicesSystem>()!;
        eyes.checkShowObjectMessage("Ada: Wait!", 1f);
        Assert.Equal("Ada: Wait!", Words);
        // The call lasts 1 s while Rules stays until it is used again, so after 1.2 s the older
        // text must be back.
        game.Run(1.2);
        Assert.Equal((true, rules), (IsTextShown, Words));

        eyes.checkShowObjectMessage("Ada: Come!", 1f);
        // Now the reading ends first: the key closes Rules, and the call, only 0.2 s into its 1 s,
        // must stay.
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.Equal((true, "Ada: Come!"), (IsTextShown, Words));
        game.Run(1);
        Assert.False(IsTextShown);
    }

    /// <summary>Two call out at once, as whoever drives fast hears it: he reads both.</summary>
    [Fact]
    public void WhoeverCallsOutLetsTheOtherFinish()
    {
        foreach ((string sign, float seconds) in (ReadOnlySpan<(string, float)>)[("Bridge", 2f), ("Secret", 1f)])
        {
            interactionObjectMessage voice = game.Get<interactionObjectMessage>(sign);
            (voice.isSaidAloud, voice.showMessageTime, voice.message) = (true, seconds, $"{sign}!");
            // The sign is activated without approach or key, so its user has to be set first.
            voice.setCurrentUser(Reader.Object);
            voice.activateDevice();
            game.Run(0.5);
        }

        // Bridge starts at 0 s for 2 s, Secret at 0.5 s for 1 s, and the loop ends at 1 s. At 1.8
        // s Bridge still shows. At 2.3 s Secret shows, though counted from its call it would have
        // ended at 1.5 s: its time begins only when Bridge is done, so it is over by 3.3 s.
        game.Run(0.8);
        Assert.Equal((true, "Bridge!"), (IsTextShown, Words));
        game.Run(0.5);
        Assert.Equal((true, "Secret!"), (IsTextShown, Words));
        game.Run(1);
        Assert.False(IsTextShown);
    }

    /// <summary>The map and the task stand in the corners.</summary>
    [Fact]
    public void ALongTextLeavesTheCornersFree()
    {
        game.Run(0.3);
        Reader.Get<usingDevicesSystem>()!.checkShowObjectMessage(
            string.Join(' ', Enumerable.Repeat("Follow the pipes to the pump house.", 8)), 0f);
        game.Run(0.1);
        float wide = game.Get<menuPause>($"{Player}/HUD").getMainCanvasSizeDelta().X;
        // On a canvas 1920 wide the text must be between 576 and 1460 wide.
        Assert.InRange(game.Get<Element>($"{Player}/HUD/Device Message").ActualSize.X, wide * 0.3f, wide - 460f);
    }

    /// <summary>Who has a menu open reads it afterwards.</summary>
    [Fact]
    public void ATextWaitsForItsReader()
    {
        game.Run(0.3);
        Reader.Get<usingDevicesSystem>()!.checkShowObjectMessage("Ada: Wait!", 1f);
        game.Tap(KeyCode.I);
        // The menu stays open three times as long as the text lasts. Since the text still shows
        // 0.5 s after the menu closes and is gone after 1.2 s, time in the menu must not use up
        // its 1 s.
        game.Run(3);
        game.Tap(KeyCode.I);
        game.Run(0.5);
        Assert.True(IsTextShown);
        game.Run(0.7);
        Assert.False(IsTextShown);
    }

    /// <summary>Without a time it is the second use that ends it, whether or not the sign asks for one.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AHeldReaderGoesOnAfterASecondUse(bool asksForSecondUse)
    {
        game.Get<interactionObjectMessage>("Rules").pressSecondTimeToStopReading = asksForSecondUse;
        Use("Rules");
        game.Run(3);
        Assert.True(IsTextShown);
        Assert.False(Reader.isFree(claims.legs));
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.False(IsTextShown);
        Assert.True(Reader.isFree(claims.legs | claims.devices));
    }

    [Fact]
    public void TheCameraLooksAtTheSignAndComesBack()
    {
        Transform camera = Reader.getPlayerCameraManager()!.getMainCamera()!.Transform;
        Use("Map");
        // The camera has 1 s to come within 0.05 of the viewpoint, and 5 s later it must be more
        // than 1 away from it.
        game.Run(1);
        Assert.True(Vector3.Distance(camera.Position, game["Map/Viewpoint"].Transform.Position) < 0.05f);
        game.Run(5);
        Assert.True(Vector3.Distance(camera.Position, game["Map/Viewpoint"].Transform.Position) > 1f);
        Assert.True(Reader.isFree(claims.legs | claims.devices | claims.appearance));
    }

    /// <summary>It is retired while somebody reads it, who must not be held by it for ever.</summary>
    [Fact]
    public void ARetiredSignLetsItsReaderFinishAndIsNeverReadAgain()
    {
        // Makes the sign hold its reader, so that the free legs checked below prove the end of the
        // text let him go.
        game.Get<interactionObjectMessage>("Secret").pausePlayerWhileReading = true;
        Use("Secret");
        Assert.True(IsTextShown);
        game.Run(2.2);
        Assert.False(IsTextShown);
        Assert.True(Reader.isFree(claims.legs));
        Use("Secret");
        Assert.False(IsTextShown);
    }

    [Theory]
    [InlineData(false, "begin end")]
    [InlineData(true, "begin end begin end")]
    public void EventsComeWithTheFirstReadingOrWithEach(bool every, string expected)
    {
        // Rules ends on its second use, so four uses make two readings. Without every, only the
        // first begin and end are reported.
        interactionObjectMessage sign = game.Get<interactionObjectMessage>("Rules");
        List<string> seen = [];
        (sign.callEventOnInteraction, sign.callEventOnEveryInteraction) = (true, every);
        sign.eventOnInteraction.Add(() => seen.Add("begin"));
        sign.eventOnEndInteraction.Add(() => seen.Add("end"));
        for (int i = 0; i < 4; i++)
        {
            Use("Rules");
        }

        Assert.Equal(expected, string.Join(' ', seen));
    }

    private void Use(string sign)
    {
        // A reader whose legs are held is still at the sign, and this use is to end his reading,
        // so he is not moved.
        if (Reader.isFree(claims.legs))
        {
            Reader.Transform.Position = game[sign].Transform.Position - new Vector3(0f, 0f, 1f);
        }

        game.Run(0.4);
        game.Tap(KeyCode.E);
        game.Run(0.2);
    }
}
