/*
 * Listens to how people speak, by the pitch of their mouths, the clips that play and the movement
 * of their lips. Small scenes are built from a few templates where one or two speakers are enough,
 * and a level is loaded where a real conversation is needed. A line begins with say, with a
 * dialogue or with a message that names its speaker, and sounds only while the game runs. One test
 * plays nothing and reads the folder of sounds instead.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public class SpeechTests
{
    /// <summary>
    /// The two ranges don't meet, so a voice that ended both sentences alike would fail one of the
    /// cases.
    /// </summary>
    [Theory]
    [InlineData("Is the lamp still up on the hill behind the old mill?", 1.08f, 1.4f)]
    [InlineData("The lamp is still up on the hill behind the old mill.", 0.8f, 0.94f)]
    public void QuestionsRiseToTheirEndAndOthersFall(string words, float least, float most)
    {
        using TestGame game = TestGame.FromObjects("""{ "template": "tam" }""");
        speech tam = game.Get<speech>("Tam");
        tam.say(words);
        List<string> said = [];
        // The condition also gathers the voice clips that are playing each time it is asked. One
        // clip may be noted many times, which is why they are made distinct before they are
        // counted.
        game.RunUntil(
            () =>
            {
                said.AddRange(game.Scene.Audio.Voices.Select(static sound => sound.Clip.Name).Where(static name => name.StartsWith("voice-")));
                return !tam.isSpeaking;
            },
            atMost: 6, "he has said it");
        // The pitch is read just after he has finished, so it is the one that he ended on.
        Assert.InRange(tam.mouth!.Pitch, least, most);
        Assert.True(said.Distinct().Count() >= 4, string.Join(' ', said));
        Assert.All(said, static name => Assert.StartsWith("voice-tam-", name));
    }

    [Fact]
    public void NobodyGoesOnOnceHisLineIsRead()
    {
        using TestGame game = TestGame.Load("conversation");
        speech mira = game.Get<speech>("Mira");
        game.Run(1);
        game.Tap(KeyCode.E);
        game.RunUntil(() => mira.mouth!.IsPlaying, atMost: 2, "she speaks");
        game.Get<dialogSystem>("Game/Players/Player 1").closeDialog();
        // He gets 0.4 seconds to fall silent, and then both his state and his mouth must have
        // stopped.
        game.Run(0.4);
        Assert.False(mira.isSpeaking || mira.mouth!.IsPlaying);
    }

    /// <summary>A child has a high voice.</summary>
    [Fact]
    public void WhoIsTallSpeaksLow()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "tam", "name": "Small", "inside": { "Body": { "scale": 0.8 } } }, { "template": "tam", "name": "Tall", "position": [3, 0, 0] }
            """);
        speech small = game.Get<speech>("Small"), tall = game.Get<speech>("Tall");
        // Both say the same word at the same moment, so the difference in pitch can only come from
        // the body's scale of 0.8 against that of the tall one.
        small.say("Hello.");
        tall.say("Hello.");
        game.Run(0.5);
        Assert.InRange(small.mouth!.Pitch / tall.mouth!.Pitch, 1.2f, 1.8f);
    }

    /// <summary>Of two of that name it is the one who is near.</summary>
    [Fact]
    public void WhoCallsOutIsHeard()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game" }, { "template": "ada", "position": [0, 0, 5] }, { "template": "bo", "position": [2, 0, 5] },
            { "name": "Far", "position": [0, 0, 9], "children": [{ "template": "ada" }] },
            { "template": "said-aloud", "interactionObjectMessage": { "message": "Ada: Over here!" } }
            """);
        // The name before the colon picks the speaker. One Ada stands at 5 and the other, under
        // Far, at 9, so a choice by name alone could take the wrong one.
        game.RunUntil(() => game.Get<speech>("Ada").mouth!.IsPlaying, atMost: 3, "she calls");
        Assert.False(game.Get<speech>("Bo").isSpeaking || game.Get<speech>("Far/Ada").isSpeaking);
    }

    /// <summary>Whoever lacks one is silent in the middle of his words.</summary>
    [Fact]
    public void EachVoiceHasAllItsSounds()
    {
        string folder = Path.Combine(ContentFiles.FindFolder(), "sounds");
        string[] sounds = [.. Directory.GetFiles(folder, "voice-*").Select(Path.GetFileNameWithoutExtension)!];
        // The check of all sounds would pass on an empty list, so a wrong folder or prefix has to
        // fail here.
        Assert.NotEmpty(sounds);
        // The last letter of a file's name is its vowel. Each name is tried with all five in its
        // place, so one that ends in "ka" also needs "ke", "ki", "ko" and "ku" with the same
        // beginning.
        Assert.All(sounds, sound => Assert.All("aeiou", vowel => Assert.Contains(sound[..^1] + vowel, sounds)));
    }

    /// <summary>Not a syllable of it is left when he comes again.</summary>
    [Fact]
    public void WhoGoesAwayInMidSentenceIsSilentLater()
    {
        using TestGame game = TestGame.FromObjects("""{ "template": "tam" }""");
        speech tam = game.Get<speech>("Tam");
        tam.say("The lamp is still up on the hill.");
        game.Run(0.5);
        // He is switched off in mid sentence and left so for a second. Two frames after he is
        // back, no rest of the old clip may be playing.
        tam.Object.SetActive(false);
        game.Run(1);
        tam.Object.SetActive();
        game.Frames(2);
        Assert.False(tam.mouth!.IsPlaying);
    }

    [Fact]
    public void WhoHasNoVoiceOnlyMovesHisLips()
    {
        using TestGame game = TestGame.FromObjects("""{ "template": "person", "name": "Mute", "speech": { "voices": [] } }""");
        speech mute = game.Get<speech>("Mute");
        mute.say("Hello there.");
        // The lips must open although there is no clip to follow, and at that very moment the
        // mouth must be silent.
        game.RunUntil(() => mute.openness > 0.5f, atMost: 1, "his lips move");
        Assert.False(mute.mouth!.IsPlaying);
    }
}
