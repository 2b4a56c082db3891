/*
 * Plays chapters through with their goals reached in different orders, and saves and loads after
 * each goal. One test takes its cases from a table of errands: it reports steps directly to the
 * mission and compares the task and the marks on the screen with the first goal of the table that
 * is still open. The other lights the three fires through their switches and waits for the Moth.
 * Because the table's order decides which goal comes next, the goals must stand there in the order
 * in which the mission names them.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Players find their own ways, and do things in orders that nobody had in mind.</summary>
[Trait("Length", "Long")]
public sealed class AnyOrderTests
{
    private const string Words = "Game/Players/Player 1/HUD/Story/Mission/Words";
    private static readonly string[] Towers = ["Gorge fire", "Needle/Fire tower", "Hill fire"];

    /// <summary>Each order of goals that are near enough to each other to be reached in any.</summary>
    public static TheoryData<string, string> Ways
    {
        get
        {
            // Hands over plain strings, from which the test finds its errand again. Two goals have
            // 2 orders and three have 6, so the table makes 2 + 6 + 6 = 14 cases.
            TheoryData<string, string> ways = [];
            foreach ((string chapter, Errand errand) in Errands)
            {
                foreach (Goal[] order in OrdersOf(errand.Goals))
                {
                    ways.Add(chapter, string.Join(", ", order.Select(static goal => goal.Step)));
                }
            }

            return ways;
        }
    }

    /// <summary>
    /// Builds the table anew at each access, so no case can change another's. The second argument
    /// lists the steps that must be done before the goals can be reached in any order.
    /// </summary>
    private static Dictionary<string, Errand> Errands => new()
    {
        ["stolen-light"] = new("Bring it back", [],
        [
            new("Lamp", "Stolen lamp", "Find the lamp in the pit."),
            new("Battery", "Stolen battery", "Find the battery in the ravine."),
        ]),
        ["old-station"] = new("Who blinks", ["Door", "Corridor", "Beam", "Shaft"],
        [
            new("Hut lamp", "Hut goal", "Wake the star: light its three lamps. One hangs in the air."),
            new("Buried lamp", "Heap goal", "Wake the star: light its three lamps. One hangs in the air."),
            new("Lookout lamp", "Lookout goal", "Wake the star: light its three lamps. One hangs in the air."),
        ]),
        ["homeward"] = new("Home before night", [],
        [
            new("Gorge", "Gorge goal", "Fly to the gorge and light its signal fire."),
            new("Needle", "Needle goal", "Hunters! Land on the Needle. Light its fire."),
            new("Hill fire", "Hill goal", "Fly to the hill and light the last fire."),
        ]),
    };

    /// <summary>Also in a loaded game.</summary>
    [Theory]
    [MemberData(nameof(Ways))]
    public void TaskAndMarkNameWhatIsStillToDo(string chapter, string order)
    {
        Errand errand = Errands[chapter];
        using TestGame game = TestGame.LoadToSave(chapter);
        game.Run(0.5);
        foreach (string step in errand.Before)
        {
            game.Get<objectiveEventSystem>(errand.Mission).addSubObjectiveComplete(step);
        }

        // Keeps the table's order, not the order played. With "Battery, Lamp" the list is just the
        // lamp after the first step, with "Lamp, Battery" just the battery.
        List<Goal> left = [.. errand.Goals];
        foreach (string step in order.Split(", "))
        {
            game.Get<objectiveEventSystem>(errand.Mission).addSubObjectiveComplete(step);
            game.Run(0.2);
            left.RemoveAll(goal => goal.Step == step);
            CheckNext();
            game.SaveAndLoad();
            game.Run(0.2);
            CheckNext();
        }

        void CheckNext()
        {
            IEnumerable<string> marks = markRegister.Of(game.Scene).all
                .Where(static mark => mark.onScreen != null).Select(static mark => mark.target.Name);
            string task = game.Get<Text>(Words).Value;
            if (left.Count > 0)
            {
                // Compares the whole list of marks on the screen, so a second mark fails as surely
                // as a wrong one.
                Assert.Equal([left[0].Task, left[0].Mark], [task, .. marks]);
            }
            else
            {
                // With the goals done the mission may already show its next step, so nothing is
                // said about what stands there, except that it is none of these goals.
                Assert.DoesNotContain(errand.Goals, goal => marks.Contains(goal.Mark) || goal.Task == task);
            }
        }
    }

    /// <summary>Also for whoever flies straight to the hill below it: one fire doesn't wake it.</summary>
    [Theory]
    [InlineData(0, 1, 2)]
    [InlineData(2, 1, 0)]
    [InlineData(1, 2, 0)]
    [InlineData(2, 0, 1)]
    public void TheMothWakesWhenAllFiresBurn(params int[] order)
    {
        using TestGame game = TestGame.LoadToSave("homeward");
        game.Run(0.5);
        for (int i = 0; i < order.Length; i++)
        {
            // Fires lit in earlier rounds must have outlasted the saving and loading at the end of
            // each round.
            Assert.Equal(0, order.Take(i).Count(fire => !game[$"{Towers[fire]}/Fire"].IsActive));
            game.Get<simpleSwitch>($"{Towers[order[i]]}/Use").activateDevice();
            // After the first and second fire, 9 seconds give the Moth time to wake wrongly. After
            // the third it is about to wake rightly, so the check comes after half a second,
            // before it can have done so.
            game.Run(i < 2 ? 9 : 0.5);
            Assert.False(game["Moth/Hungry"].IsActive, $"it woke after {i + 1}");
            game.SaveAndLoad();
        }

        game.RunUntil(() => game["Heart/Lever/Use"].IsActive, atMost: 12, what: "the Moth's awakening");
        game.RunUntil(() => !game["Awakening"].IsActive, atMost: 4);
        // Once it is awake, the fires are out and their switches are gone, also for a game that
        // was loaded in between.
        Assert.All(Towers, tower => Assert.False(game[$"{tower}/Fire"].IsActive || game[$"{tower}/Use"].IsActive, $"{tower} burns, or can"));
    }

    /// <summary>
    /// Takes each goal in turn as the first and puts it before every order of the others, down to a
    /// single goal: A, B gives A, B and B, A. Goals are records and compare by value, so two equal
    /// ones would drop out together.
    /// </summary>
    private static IEnumerable<Goal[]> OrdersOf(Goal[] goals) =>
        goals.Length < 2
            ? [goals]
            : goals.SelectMany(
                first => OrdersOf([.. goals.Where(goal => goal != first)]), static (first, rest) => (Goal[])[first, .. rest]);

    private sealed record Errand(string Mission, string[] Before, Goal[] Goals);

    /// <summary>A step, its place, and what its players read while it is the next.</summary>
    private sealed record Goal(string Step, string Mark, string Task);
}
