using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public class SpeechTests
{
    [Theory]
    [InlineData("Is the lamp still up on the hill behind the old mill?", 1.08f, 1.4f)]
    [InlineData("The lamp is still up on the hill behind the old mill.", 0.8f, 0.94f)]
    public void QuestionsRiseToTheirEndAndOthersFall(string words, float least, float most)
    {
        using TestGame game = TestGame.FromObjects("""{ "template": "tam" }""");
        speech tam = game.Get<speech>("Tam");
        tam.say(words);
        List<string> said = [];
        game.RunUntil(
            () =>
            {
                said.AddRange(game.Scene.Audio.Voices.Select(static sound => sound.Clip.Name).Where(static name => name.StartsWith("voice-")));
                return !tam.isSpeaking;
            },
            atMost: 6, "he has said it");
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
        game.Run(0.4);
        Assert.False(mira.isSpeaking || mira.mouth!.IsPlaying);
    }

    [Fact]
    public void WhoCallsOutIsHeard()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game" }, { "template": "ada", "position": [0, 0, 5] }, { "template": "bo", "position": [2, 0, 5] },
            { "template": "said-aloud", "interactionObjectMessage": { "message": "Ada: Over here!" } }
            """);
        game.RunUntil(() => game.Get<speech>("Ada").mouth!.IsPlaying, atMost: 3, "she calls");
        Assert.False(game.Get<speech>("Bo").isSpeaking);
    }

    [Fact]
    public void WhoHasNoVoiceOnlyMovesHisLips()
    {
        using TestGame game = TestGame.FromObjects("""{ "template": "person", "name": "Mute", "speech": { "voices": [] } }""");
        speech mute = game.Get<speech>("Mute");
        mute.say("Hello there.");
        game.RunUntil(() => mute.openness > 0.5f, atMost: 1, "his lips move");
        Assert.False(mute.mouth!.IsPlaying);
    }
}
