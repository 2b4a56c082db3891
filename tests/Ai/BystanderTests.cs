/*
 * Checks how people who are there to talk behave among guards and after rough handling. Each test
 * loads a level, brings about one situation by placing, pushing or hitting somebody, and then
 * polls the running game until the expected words or position appear. Complaints are read from the
 * message line on the first player's display, so the order of blow, wait and reading matters.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class BystanderTests
{
    /// <summary>
    /// Whoever only talks can't be beaten down, and a guard would strike at him for ever while the player stands beside them.
    /// </summary>
    [Theory]
    [InlineData("stolen-light", "Ada", "Sentry")]
    [InlineData("old-station", "Ira", "Station guard")]
    [InlineData("long-road", "Tam", "Watchman")]
    public void GuardsLeaveThoseAloneWhoOnlyTalk(string level, string talker, string guard)
    {
        using var game = TestGame.Load(level);
        Transform place = game[talker].Transform;
        // The guard stands 2 in front of the talker and is turned by half a circle, so that they
        // look each other in the face.
        game[guard].Transform.SetPose(
            place.Position + (place.Forward * 2f), place.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI));
        game.Run(4);
        Assert.False(game.Get<findObjectivesSystem>(guard).onSpotted);
    }

    /// <summary>He gets up and turns to whoever comes, not to the wall.</summary>
    [Theory]
    [InlineData("conversation", "Mira", 0f, 9f)]
    [InlineData("old-station", "Ira", 1.2f, 0f)]
    [InlineData("training-ground", "Ada", 6f, 3f)]
    public void WhoWasThrownSaysSoAndGoesBackToHisPlace(string level, string who, float right, float forward)
    {
        using var game = TestGame.Load(level);
        game.Run(1);
        Transform body = game[who].Transform;
        (Vector3 place, Vector3 facing) = (body.Position, body.Forward);

        // From afar nobody hears him.
        game["Game/Players/Player 1/Character"].Transform.SetPose(place - (body.Forward * 2f) + (body.Up * 0.3f), body.Rotation);
        // The push is given along his own axes: for Mira it is 9 forward and 1.5 up, whichever way
        // she faces in the level.
        body.Object.Get<ragdollActivator>()!.pushFullCharacter((body.Right * right) + (body.Forward * forward) + (body.Up * 1.5f));
        // He has to be gone first. Otherwise the last wait, for a distance below 0.5, would be
        // fulfilled before he had moved.
        game.RunUntil(() => Vector3.Distance(body.Position, place) > 1f, 5, "he flies");
        Text told = game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words");
        game.RunUntil(() => told.Value.StartsWith($"{who}: ", StringComparison.Ordinal), 15);
        // A dot product above 0.99 allows him to be turned by about 8 degrees from where he looked
        // at first.
        game.RunUntil(() => Vector3.Distance(body.Position, place) < 0.5f && Vector3.Dot(body.Forward, facing) > 0.99f, 30,
            $"{who} is back from {body.Position}");
    }

    /// <summary>The push, the wall that he flies against and the ground are one thing to him.</summary>
    [Fact]
    public void WhoIsPushedComplainsOnce()
    {
        using var game = TestGame.Load("conversation");
        game.Run(1);
        SceneObject hero = game["Game/Players/Player 1/Character"];
        Transform body = game["Mira"].Transform;
        Text told = game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words");
        Hit();
        body.Object.Get<ragdollActivator>()!.pushFullCharacter((body.Forward * 3f) + (body.Up * 1.5f));
        // The text is read without a frame in between, so the blow itself must have set it.
        HashSet<string> read = [told.Value];
        Assert.StartsWith("Mira: ", told.Value);
        game.Run(1);
        Hit();
        game.RunUntil(() => !IsDown(), 20);
        // Add returns false for a text already seen. While the first complaint stays, the count is
        // 1 and the wait goes on; a new text is added on one look and ends the wait on the next.
        game.RunUntil(() => !read.Add(told.Value) && read.Count > 1, 5);
        Assert.Equal(2, read.Count);

        // The next one is another matter.
        game.Run(6);
        Hit();
        // Add must return true here, so the new complaint has to differ from both texts read
        // before.
        Assert.True(read.Add(told.Value));

        bool IsDown() => body.Object.Get<playerController>()!.isDown;

        void Hit() => applyDamage.checkHealth(
            null, body.Object, 5f, body.Forward, body.Position, hero, damageConstant: true, searchClosestWeakSpot: false);
    }

    /// <summary>Wherever he was thrown, he is on his way back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NeitherATalkNorALoadedGameKeepsHimFromHisPlace(bool isLoaded)
    {
        const string Hero = "Game/Players/Player 1";
        using var game = TestGame.LoadToSave("conversation");
        game.Run(1);
        Transform body = game["Mira"].Transform;
        Vector3 place = body.Position;
        body.Object.Get<ragdollActivator>()!.pushFullCharacter((body.Forward * 3f) + (body.Up * 1.5f));
        game.RunUntil(() => Vector3.Distance(body.Position, place) > 1f, 5, "she flies");
        // Until the ragdoll is animated again she lies or gets up, and couldn't be on her way.
        game.RunUntil(() => body.Object.Get<ragdollActivator>()!.currentState == ragdollActivator.ragdollState.animated, 15);
        game.Run(1);
        if (isLoaded)
        {
            game.SaveAndLoad();
        }
        else
        {
            game.Run(2);
            // The hero stands 1.2 before her, and both he and his camera look at her, so that the
            // key reaches her and nothing else.
            Vector3 before = body.Position + (body.Forward * 1.2f);
            game[$"{Hero}/Character"].Transform.SetPose(before, Rotation.Look(-body.Forward));
            game[$"{Hero}/Camera Rig"].Transform.Rotation = Rotation.Look(-body.Forward);
            game.Run(0.1);
            game.Tap(KeyCode.E);
            game.Run(6);
            Assert.True(game.Get<dialogContentSystem>("Mira/Talk").dialogActive);
            game.Tap(KeyCode.Escape);
        }

        // She is looked up by name again, because after loading a game the earlier reference may
        // no longer be the one in the scene.
        body = game["Mira"].Transform;
        // She must still be far off after the interruption, or the wait below couldn't show that
        // she resumed her way.
        Assert.True(Vector3.Distance(body.Position, place) > 3f);
        game.RunUntil(() => Vector3.Distance(body.Position, place) < 0.5f, 20, $"Mira is back from {body.Position}");
    }
}
