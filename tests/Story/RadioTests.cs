/*
 * Follows the radio from a folder of sound files to what is heard and shown. Fill writes the
 * files, Load points songsManager to the folder and has it read, and the tests then work the radio
 * by key, click, gamepad, finger or direct call. Load comes after Fill, and again once the folder
 * has changed or the level was reloaded. xUnit makes a new instance for each test case, so folder
 * and game are fresh and Dispose ends both. Songs last two seconds, and the times in the tests are
 * reckoned from that.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class RadioTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";

    private readonly TemporaryFolder folder = new();
    private readonly TestGame game = TestGame.Load("radio");

    /// <summary>
    /// Looked up at each use and not kept, so that after ReloadLevel it is the radio of the new
    /// scene.
    /// </summary>
    private radioSystem Radio => game.Get<radioSystem>($"{Player}/HUD/Radio");

    /// <summary>
    /// What the panel shows, which is the file's name without its ending: "b" for "b.wav".
    /// </summary>
    private string Song => game.Get<Text>($"{Player}/HUD/Radio/Window/Panel/Song").Value;

    [Fact]
    public void ItFindsTheSongsOfAFolderAndPlaysThemInTurn()
    {
        Fill("a#1 b.ogg", "b.wav", "c.mp3", "d.WAV", "Z b.wav");
        File.WriteAllText(Path.Combine(folder.Path, "broken.wav"), "no sound");
        game.ExpectError("neither a WAV nor", Load);
        // The mp3, the file ending in capitals and the broken one are left out. The order ignores
        // case: by character codes "Z b" would stand before "a#1 b".
        Assert.Equal(["a#1 b.ogg", "b.wav", "Z b.wav"], game.Get<songsManager>("Game").getSongsList().Select(static song => song.Name));
        game.Tap(KeyCode.F3);
        game.Run(0.2);

        // The one that was pressed, not the first whose name contains its text.
        Hand.Click(game, $"{Player}/HUD/Radio/Window/Panel/Songs/List/Song List Element (b)");
        Assert.Equal("b", Song);
        Radio.songLenghtSlider!.Value = 0.5f;
        Radio.setSongPart();
        // Half of a song of two seconds is 1 second.
        Assert.Equal(1f, Radio.source!.PlayTime, 0.1f);
        Radio.pauseCurrentSong();
        // Three seconds are longer than the whole song, so a radio that wasn't really paused would
        // have gone on to the next one.
        game.Run(3);
        Assert.Equal("b", Song);
        Radio.playCurrentSong();
        // From about 1 second, 1.2 more lead past the end at 2, and the next song begins.
        game.Run(1.2);
        Assert.Equal("Z b", Song);

        // A long frame may jump over the last moment of a song.
        game.FrameLength = 0.2;
        // One frame of 0.2 leads from 1.97 to 2.17 without stopping near 2. "Z b" is the last of
        // the list, so the first song follows.
        Radio.source.PlayTime = 1.97f;
        game.Frames(3);
        Assert.Equal("a#1 b", Song);
        // Going back from the first song leads round to the last.
        Radio.setPreviousSong();
        Assert.Equal("Z b", Song);
        Radio.setRepeatListState(false);
        game.FrameLength = 0.02;
        game.Run(2.2);
        // With the repeating of the list turned off, the end of the last song stops the radio and
        // puts the index back to 0.
        Assert.Equal((false, 0), (Radio.playingSong, Radio.currentIndex));
        Radio.setNextSong();
        // From index 0 the next song is "b". It ends after 2 of the 2.2 seconds, and "Z b" follows
        // by itself, as it isn't the end of the list.
        game.Run(2.2);
        Assert.Equal((true, "Z b"), (Radio.playingSong, Song));
    }

    [Fact]
    public void ItPlaysOnWhenThereAreFewerSongs()
    {
        Fill("a.wav", "b.wav", "c.wav");
        Load();
        Radio.setRadioActiveState(true);
        // From the first song back to the last, so the index is 2 when the list later shrinks to
        // one song. Playing must then not reach beyond the list.
        Radio.setPreviousSong();
        Assert.Equal("c", Song);
        Radio.stopCurrentSong();
        File.Delete(Path.Combine(folder.Path, "b.wav"));
        File.Delete(Path.Combine(folder.Path, "c.wav"));
        Load();
        Radio.playCurrentSong();
        Assert.Equal((true, "a"), (Radio.playingSong, Song));
        // Counts rows by the start of their name, so that other children of the list are left out.
        // One row must remain, not the three of the first loading as well.
        Assert.Single(game[$"{Player}/HUD/Radio/Window/Panel/Songs/List"].Transform.ChildList,
            static row => row.Object.Name.StartsWith("Song List Element (", StringComparison.Ordinal));
    }

    /// <summary>The first page to the left of the inventory.</summary>
    [Fact]
    public void AGamepadOpensItAndPlaysAtOnce()
    {
        Fill("a.wav");
        game.Scene.Input.PlugGamepad(1, "Pad");
        Load();
        Press(6);
        Press(4);
        Press(0);
        Assert.True(Radio.playingSong);
        // The same button pauses what it has just started.
        Press(0);
        Assert.True(Radio.songPaused);

        // Holds the button for a moment, then gives the menu 0.3 seconds to answer before the next
        // press.
        void Press(int button)
        {
            game.Hold(0.1, InputState.GamepadButton(1, button));
            game.Run(0.3);
        }
    }

    [Fact]
    public void ItGoesOnInACarAndTheLevelsMusicMakesRoom()
    {
        Fill("a.wav");
        Load();
        levelMusic music = game.Scene.Copy(game.Scene.Templates.Find("level-music")!, Vector3.Zero, Quaternion.Identity).Get<levelMusic>()!;
        game.Run(0.5);
        Assert.Equal(music.walkVolume, music.walk!.Volume, 0.01f);
        playerController hero = game.Get<playerController>($"{Player}/Character");
        game.Tap(KeyCode.E);
        game.RunUntil(hero.isPlayerDriving);
        game.Run(1);
        // Nobody has touched the radio so far: getting into the car has turned it on.
        Assert.True(game.Get<songsManager>("Game").isRadioHeard);
        // Waits for exactly 0, so the level's music has to fade out entirely and not just grow
        // quieter.
        game.RunUntil(() => music.walk.Volume == 0f);

        // Whoever can't stand the song needn't get out.
        game.Tap(KeyCode.F3);
        game.Run(0.2);
        Hand.Click(game, $"{Player}/HUD/Radio/Window/Panel/Buttons/Pause");
        game.Tap(KeyCode.F3);
        game.Run(0.2);
        Assert.True(Radio.songPaused);
        game.Tap(KeyCode.E);
        game.RunUntil(() => !hero.driving);
        game.Run(0.1);
        // Leaving the car ends the radio, and a paused song counts as not playing.
        Assert.Equal((false, false), (Radio.playingSong, game.Get<songsManager>("Game").isRadioHeard));
        // An exact comparison again: the fade has to arrive at walkVolume, not merely come near
        // it.
        game.RunUntil(() => music.walk.Volume == music.walkVolume);
    }

    /// <summary>They sit beside each other, and there is one loudspeaker.</summary>
    [Fact]
    public void FriendsInACarHearOneRadioWhichTheOtherTakesOver()
    {
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        Fill("a.wav", "b.wav");
        Load();
        radioSystem[] radios = [Radio, game.Get<radioSystem>("Game/Players/Player 2/HUD/Radio")];
        SceneObject car = game.Scene.Find<vehicleHUDManager>()!.Object;
        playerController[] friends =
            [.. new[] { 1, 2 }.Select(number => game.Get<playerController>($"Game/Players/Player {number}/Character"))];
        friends[0].setDrivingState(true, car);
        game.Run(0.1);
        friends[1].setDrivingState(true, car);
        game.Run(0.3);
        // The second to get in doesn't start a radio of his own, since one is playing in the car
        // already.
        Assert.Equal([true, false], radios.Select(static radio => radio.playingSong));

        // The song's name stands in the picture of whoever plays it.
        Assert.Equal([true, false], new[] { 1, 2 }.Select(
            number => game[$"Game/Players/Player {number}/HUD/Corner/Received"].GetInChildren<Text>()?.Value == "Radio: a"));

        // Whoever wants another song plays it for both.
        radios[1].setNextSong();
        game.Run(0.1);
        Assert.Equal([false, true], radios.Select(static radio => radio.playingSong));
        // Whoever started a song last is heard. Radio 0 takes up "a" again, while radio 1 had
        // moved on to the other song, so when the first friend leaves, radio 1 has to continue
        // with "a" and from its place.
        radios[0].PlayCurrent();
        game.Frames(2);
        friends[0].setDrivingState(false, null);
        game.Run(0.1);
        Assert.Equal([false, true], radios.Select(static radio => radio.playingSong));

        // And the song goes on where the other one's radio was.
        Assert.Equal(("a", true), (radios[1].source!.Clip!.Name.Split('.')[0], radios[1].source!.PlayTime > 0.1f));

        // A tune beside the road, or the level's last: neither of them plays over it.
        friends[0].setDrivingState(true, car);
        game.Run(0.1);
        // Both friends are in the car again, so without this call one radio would be playing.
        game.Get<songsManager>("Game").fallSilent();
        game.Run(0.5);
        Assert.Equal([false, false], radios.Select(static radio => radio.playingSong));
    }

    /// <summary>Whoever of them gets out, and each time.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void ASongGoesOnForWhoeverStaysInTheCar(int leaver)
    {
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        Fill("a.wav", "b.wav");
        Load();
        radioSystem[] radios = [Radio, game.Get<radioSystem>("Game/Players/Player 2/HUD/Radio")];
        SceneObject car = game.Scene.Find<vehicleHUDManager>()!.Object;
        playerController[] friends =
            [.. new[] { 1, 2 }.Select(number => game.Get<playerController>($"Game/Players/Player {number}/Character"))];
        friends[leaver].setDrivingState(true, car);
        game.Run(0.1);
        // The one who will leave got in first, and the other joins him. With 0 and 1 as leaver,
        // both radios have to hand over and take over.
        friends[1 - leaver].setDrivingState(true, car);
        radios[leaver].setNextSong();
        radios[leaver].source!.PlayTime = 1f;
        game.Run(0.2);
        friends[leaver].setDrivingState(false, null);
        game.Run(0.1);
        Assert.Equal(("b.wav", true), (radios[1 - leaver].source!.Clip!.Name, radios[1 - leaver].playingSong));
        // Set to 1, then 0.2 seconds together and 0.1 after the handover make about 1.3. A song
        // begun anew would be near 0.1.
        Assert.InRange(radios[1 - leaver].source!.PlayTime, 1.2f, 1.5f);

        // The same for one who gets in again.
        friends[1 - leaver].setDrivingState(false, null);
        // The car is empty for a whole second. The song must wait meanwhile, as the range below
        // ends at 1.7: from about 1.3 it would otherwise have run past its end.
        game.Run(1);
        friends[leaver].setDrivingState(true, car);
        game.Run(0.1);
        Assert.Equal("b.wav", radios[leaver].source!.Clip!.Name);
        Assert.InRange(radios[leaver].source!.PlayTime, 1.2f, 1.7f);
    }

    [Fact]
    public void InTheNextLevelASongGoesOnWhereItWas()
    {
        Fill("a.wav", "b.wav");
        Load();
        Drive();
        Radio.setNextSong();
        game.Run(1);
        game.Scene.ReloadLevel();
        game.Run(0.2);
        Load();
        Drive();
        Assert.Equal("b", Song);
        // It had played for about 1 second, and 0.1 is added after getting in again. The 0.9
        // seconds of reloading in between don't count.
        Assert.InRange(Radio.source!.PlayTime, 0.9f, 1.4f);

        void Drive()
        {
            // Hero and car are looked up on each call, because the second call comes after the
            // level was reloaded.
            game.Get<playerController>($"{Player}/Character").setDrivingState(true, game.Scene.Find<vehicleHUDManager>()!.Object);
            game.Run(0.1);
        }
    }

    [Fact]
    public void HowLoudItIsAndThatNobodyWantsItIsKept()
    {
        Fill("a.wav");
        Load();
        playerController hero = game.Get<playerController>($"{Player}/Character");
        SceneObject car = game.Scene.Find<vehicleHUDManager>()!.Object;
        hero.setDrivingState(true, car);
        game.Run(0.1);
        // Shows that the radio starts by itself in a car. Only then does the silence after
        // reloading prove that the pause was kept.
        Assert.True(Radio.playingSong);
        game.Tap(KeyCode.F3);
        game.Run(0.2);
        Radio.volumeScrollbar!.Value = 0.25f;
        // Moving the scrollbar's value is followed by this call, which applies it to the radio.
        Radio.setRadioVolume();
        Hand.Click(game, $"{Player}/HUD/Radio/Window/Panel/Buttons/Pause");
        game.Tap(KeyCode.F3);
        game.Run(0.2);

        game.Scene.ReloadLevel();
        game.Run(0.2);
        Load();
        Assert.Equal(0.25f, Radio.source!.Volume);
        game.Get<playerController>($"{Player}/Character").setDrivingState(true, game.Scene.Find<vehicleHUDManager>()!.Object);
        game.Run(0.3);
        Assert.False(Radio.playingSong);
    }

    /// <summary>From the inventory, the menus' own buttons lead there.</summary>
    [Fact]
    public void AFingerOpensIt()
    {
        using var phone = TestGame.LoadOnPhone("radio");
        phone.Run(0.5);
        // The order counts: the first button opens the menu at the inventory, the second turns to
        // the page before it, the radio.
        foreach (string button in new[] { "Touch Controls/Panel/Player Menu", "Menu Pages/Previous" })
        {
            Hand.Touch(phone, $"{Player}/HUD/{button}");
            phone.Run(0.4);
        }

        Assert.True(phone[$"{Player}/HUD/Radio/Window"].IsActive);
        Assert.Empty(TextsFitTests.FindProblems(phone.Scene.Interface));
        const string wayOut = $"{Player}/HUD/Radio/Window/Panel/Title/Close";
        // Close and Next have to lie at the same height, within 1.
        Assert.Equal(Hand.Middle(phone, wayOut).Y, Hand.Middle(phone, $"{Player}/HUD/Menu Pages/Next").Y, 1f);
        Hand.Touch(phone, wayOut);
        phone.Run(0.4);
        Assert.False(phone[$"{Player}/HUD/Menu Pages"].IsActive);
    }

    public void Dispose()
    {
        // The game goes first, so that it no longer uses the folder when that is removed.
        game.Dispose();
        folder.Dispose();
    }

    /// <summary>Two seconds of silence each.</summary>
    private void Fill(params string[] names)
    {
        foreach (string name in names)
        {
            // The ending alone decides what is written. "c.mp3" gets the bytes of a good WAV too,
            // so it is its name that keeps it out of the list.
            File.WriteAllBytes(Path.Combine(folder.Path, name), name.EndsWith("ogg", StringComparison.Ordinal) ? Ogg() : Wave());
        }
    }

    private void Load()
    {
        songsManager manager = game.Get<songsManager>("Game");
        manager.absolutePathBuild = folder.Path;
        game.Run(0.2);
        // The path has to be set before the folder is read. The half second afterwards leaves time
        // for the songs to arrive.
        manager.ReloadSounds();
        game.Run(0.5);
    }

    /// <summary>
    /// A WAV with one channel of 16 bits at 1000 samples a second: 4000 bytes at 2000 a second last
    /// 2 seconds. The size after RIFF is the data plus 36 bytes of header.
    /// </summary>
    private static byte[] Wave() =>
        [.. "RIFF"u8, .. BitConverter.GetBytes(36 + 4000), .. "WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 1, 0, .. BitConverter.GetBytes(1000),
            .. BitConverter.GetBytes(2000), 2, 0, 16, 0, .. "data"u8, .. BitConverter.GetBytes(4000), .. new byte[4000]];

    /// <summary>
    /// Has the headers of an Ogg Vorbis file but no real sound. The length comes from the last
    /// page: its position of 88200 samples at 44100 a second gives 2 seconds.
    /// </summary>
    private static byte[] Ogg() =>
        [.. "OggS"u8, .. new byte[24], .. "\u0001vorbis"u8, 0, 0, 0, 0, 1, 0x44, 0xAC, 0, 0,
            .. new byte[40], .. "OggS"u8, 0, 4, .. BitConverter.GetBytes(88200L), .. new byte[100]];
}
