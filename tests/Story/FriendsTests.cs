/*
 * Watches people who stand about: their idle habits, blinking, speaking, listening, cheering and
 * looks. Tests load a level of their own, move time on with Run, Frames, Tap or RunUntil, and then
 * look at animator states, bone scales or positions. Habits are looked for by state name on the
 * layer manners.Gestures, where "None" stands for no gesture at all. RunUntil takes a condition
 * and the time it may take at most, so a movement may begin at any moment within that span.
 */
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
        // The order of the two waits matters: the layer may also be in "None" before a habit
        // begins, so the second wait alone could pass without any gesture having been played.
        game.RunUntil(() => body.IsInState(own.habit, manners.Gestures), atMost: 20, "he falls into his habit");
        game.RunUntil(() => body.IsInState("None", manners.Gestures), atMost: 8, "he stands as before");
    }

    /// <summary>Whoever tugs her cap every few seconds is a machine.</summary>
    [Fact]
    public void BetweenTwoTimesOfAHabitThereAreOthers()
    {
        using TestGame game = TestGame.Load("friends");
        Animator body = game.Get<Animator>("Ada");
        manners own = game.Get<manners>("Ada");
        game.RunUntil(() => body.IsInState(own.habit, manners.Gestures), atMost: 20, "she falls into her habit");
        game.RunUntil(() => body.IsInState("None", manners.Gestures), atMost: 8, "she stands as before");
        HashSet<string> seen = [];
        // 220 steps of 0.1 make 22 seconds of play, looked at ten times a second.
        for (int i = 0; i < 220; i++)
        {
            game.Run(0.1);
            // The habit itself is appended to the list that is looked for. Without it the set
            // could not contain the habit, and the check that it didn't return would hold whatever
            // happened.
            seen.UnionWith(own.habits.Append(own.habit).Where(one => body.IsInState(one, manners.Gestures)));
        }

        // With a hand at the brow, too.
        Assert.DoesNotContain("Look Out", own.habits);
        Assert.DoesNotContain(own.habit, seen);
        Assert.True(seen.Count > 1, string.Join(", ", seen));
    }

    /// <summary>A line is read in a few seconds; then the mouth is shut, though the window still shows it.</summary>
    [Fact]
    public void AMouthMovesWhileWordsComeAndEyesBlink()
    {
        using TestGame game = TestGame.Load("conversation");
        Transform head = game.Get<Animator>("Mira").Bone(HumanBone.Head)!;
        Transform mouth = head.Object.Find("Mouth")!.Transform, lids = head.Object.Find("Lids")!.Transform;
        // Lids at rest have a height near 1, so below 0.4 they are nearly shut. The blink is
        // awaited before anybody speaks, with the mouth still at its resting height of 1, give or
        // take 0.05.
        game.RunUntil(() => lids.LocalScale.Y < 0.4f, atMost: 10, "she blinks");
        Assert.InRange(mouth.LocalScale.Y, 0.95f, 1.05f);
        game.Tap(KeyCode.E);
        game.RunUntil(() => mouth.LocalScale.Y > 1.8f, atMost: 3, "she speaks");
        game.Run(9);
        // The dialog must still be open after the nine seconds. Otherwise a mouth at rest would
        // merely show that the talk had been closed.
        Assert.True(game.Get<dialogSystem>("Game/Players/Player 1").dialogActive);
        Assert.InRange(mouth.LocalScale.Y, 0.95f, 1.05f);
    }

    /// <summary>He shifts his weight and nods, and afterwards stands as before.</summary>
    [Fact]
    public void WhoeverListensIsNoPost()
    {
        using TestGame game = TestGame.Load("conversation");
        SceneObject listener = game["Game/Players/Player 1/Character"];
        Transform head = listener.Get<Animator>()!.Bone(HumanBone.Head)!;
        game.Run(1);
        float idle = Sway();
        game.Tap(KeyCode.E);
        game.Run(1);
        // The bounds hang on the idle sway: with 0.04 at rest, a listener must reach 0.06 and stay
        // within 0.15. If the idle sway were above 0.1, no value could pass.
        Assert.InRange(Sway(), idle * 1.5f, 0.15f);
        game.Get<dialogSystem>("Game/Players/Player 1").closeDialog();
        game.Run(2);
        Assert.InRange(Sway(), 0f, idle * 1.2f);

        // Measures how far the head travels sideways in 420 frames, which moves the game on as
        // well. The position is taken in the listener's own space, so that turning or walking
        // isn't counted. The starting pair (1, -1) is replaced by the first frame as long as the
        // head is within one unit of the middle: sides of -0.02 and 0.03 give 0.05.
        float Sway()
        {
            (float least, float most) = (1f, -1f);
            for (int frame = 0; frame < 420; frame++)
            {
                game.Frames(1);
                float side = listener.Transform.ToLocalPoint(head.Position).X;
                (least, most) = (MathF.Min(least, side), MathF.Max(most, side));
            }

            return most - least;
        }
    }

    [Fact]
    public void WhoeverIsToldToCheersUntilHeCalmsDown()
    {
        using TestGame game = TestGame.Load("friends");
        game.Get<manners>("Ada").cheer();
        Animator body = game.Get<Animator>("Ada");
        game.RunUntil(() => body.IsInState("Cheer"), atMost: 12, "she leaps for joy");
        game.Get<manners>("Ada").calmDown();
        // Six seconds leave a leap that has already begun the time to end before the body is
        // expected on the ground.
        game.Run(6);
        Assert.True(body.IsInState("Grounded"));
    }

    [Fact]
    public void PeopleOfOneModelDifferAndStayWhoTheyAre()
    {
        string[] names = ["Mira", "Jon", "Sol", "Kit"];
        // Look loads the level anew on both calls, so equal results mean that looks don't change
        // from one loading to the next. The four must also differ from one another.
        string[] first = Look(), second = Look();
        Assert.Equal(first, second);
        Assert.Equal(names.Length, first.Distinct().Count());

        string[] Look()
        {
            using TestGame game = TestGame.Load("neighbours");
            // A person's look becomes one text, the dyes followed by the scale of the figure, so
            // two people count as different if either of these differs.
            return [.. names.Select(name => string.Join(' ', game[name].GetInChildren<SkinnedRenderer>()!.Dyes)
                + game[$"{name}/Figure"].Transform.LocalScale)];
        }
    }

    /// <summary>Not four of them in the same jumper, who only sway.</summary>
    [Fact]
    public void NeighboursHaveClothesAndHabitsOfTheirOwn()
    {
        using TestGame game = TestGame.Load("neighbours");
        string[] names = ["Mira", "Jon", "Sol", "Kit"];
        Assert.True(names.Select(name => game[name].GetInChildren<SkinnedRenderer>()!.Mesh).Distinct().Count() > 1);
        HashSet<string> seen = [], busy = [];
        for (int frame = 0; frame < 600; frame++)
        {
            game.Frames(1);
            foreach (string name in names)
            {
                // States are looked at after each single frame, because the four fall into their
                // habits at different times and a gesture may be over before a later look.
                if (game.Get<Animator>(name).IsInState(game.Get<manners>(name).habit, manners.Gestures))
                {
                    busy.Add(name);
                    seen.Add(game.Get<manners>(name).habit);
                }
            }
        }

        // All four must have been seen at their habit, and among them there must be at least two
        // different habits.
        Assert.Equal(names.Length, busy.Count);
        Assert.True(seen.Count > 1);
    }
}
