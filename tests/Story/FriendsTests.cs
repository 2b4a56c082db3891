using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public class FriendsTests
{
    [Theory]
    [InlineData("Ada")]
    [InlineData("Tam")]
    [InlineData("Una")]
    [InlineData("Bo")]
    [InlineData("Ira")]
    public void EachHasAHabitThatLeavesHimAsHeStood(string name)
    {
        using TestGame game = TestGame.Load("friends");
        Animator body = game.Get<Animator>(name);
        manners own = game.Get<manners>(name);
        game.RunUntil(() => body.IsInState(own.habit, manners.Gestures), atMost: 20, "he falls into his habit");
        game.RunUntil(() => body.IsInState("None", manners.Gestures), atMost: 8, "he stands as before");
    }

    /// <summary>A line is read in a few seconds; then the mouth is shut, though the window still shows it.</summary>
    [Fact]
    public void AMouthMovesWhileWordsComeAndEyesBlink()
    {
        using TestGame game = TestGame.Load("conversation");
        Transform head = game.Get<Animator>("Mira").Bone(HumanBone.Head)!;
        Transform mouth = head.Object.Find("Mouth")!.Transform, lids = head.Object.Find("Lids")!.Transform;
        game.RunUntil(() => lids.LocalScale.Y < 0.4f, atMost: 10, "she blinks");
        Assert.InRange(mouth.LocalScale.Y, 0.95f, 1.05f);
        game.Tap(KeyCode.E);
        game.RunUntil(() => mouth.LocalScale.Y > 2f, atMost: 3, "she speaks");
        game.Run(9);
        Assert.True(game.Get<dialogSystem>("Game/Players/Player 1").dialogActive);
        Assert.InRange(mouth.LocalScale.Y, 0.95f, 1.05f);
    }

    [Fact]
    public void WhoeverIsToldToCheersUntilHeCalmsDown()
    {
        using TestGame game = TestGame.Load("friends");
        game.Get<manners>("Ada").cheer();
        Animator body = game.Get<Animator>("Ada");
        game.RunUntil(() => body.IsInState("Cheer"), atMost: 12, "she leaps for joy");
        game.Get<manners>("Ada").calmDown();
        game.Run(6);
        Assert.True(body.IsInState("Grounded"));
    }

    [Fact]
    public void PeopleOfOneModelDifferAndStayWhoTheyAre()
    {
        string[] names = ["Mira", "Jon", "Sol", "Kit"];
        string[] first = Look(), second = Look();
        Assert.Equal(first, second);
        Assert.Equal(names.Length, first.Distinct().Count());

        string[] Look()
        {
            using TestGame game = TestGame.Load("neighbours");
            return [.. names.Select(name => string.Join(' ', game[name].GetInChildren<SkinnedRenderer>()!.Dyes)
                + game[$"{name}/Figure"].Transform.LocalScale)];
        }
    }
}
