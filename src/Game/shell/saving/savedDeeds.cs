using System.Runtime.CompilerServices;

namespace Tarnwick.Game;

/// <summary>What somebody or something did and a loaded game tells again, in the order in which it happened: the last word holds.</summary>
public sealed class savedDeeds : ComponentPart<gameManager>
{
    private const string Deed = "deed";

    /// <summary>What is to be told, by whom, and as which of all deeds.</summary>
    private readonly List<(int Number, Component Teller, Action Tell)> news = [];

    /// <summary>Which of all deeds was the last one of each.</summary>
    private readonly ConditionalWeakTable<Component, StrongBox<int>> last = [];

    /// <summary>Also before the game was saved.</summary>
    private int all;
    private bool isTelling;

    /// <summary>The one that is being told.</summary>
    private int told;

    /// <summary>Something happens now that this component will tell again. Whoever never says so is told first.</summary>
    public static void count(Component who)
    {
        // Whoever only tells it again did it then.
        if (who.Scene.Find<gameManager>()?.deeds is { } deeds && !(who.Scene.IsReplay && deeds.last.TryGetValue(who, out _)))
        {
            deeds.last.GetOrCreateValue(who).Value = ++deeds.all;
        }
    }

    /// <summary>
    /// For whoever has several things to tell, each in its turn: its number, to be put down as <see cref="nameFor"/> says. What is only
    /// told again keeps the one that it had.
    /// </summary>
    internal static int count(Scene scene) =>
        scene.Find<gameManager>()?.deeds is { } deeds ? scene.IsReplay ? deeds.told : ++deeds.all : 0;

    internal static string nameFor(string happening) => $"{happening} {Deed}";

    /// <summary>Older saves know only when its keeper did something last.</summary>
    internal static int numberOf(string happening, savedValues kept) =>
        kept.whole(kept.has(nameFor(happening)) ? nameFor(happening) : Deed);

    /// <summary>While the teller reads what the loaded game keeps of him.</summary>
    internal static void tellInTurn(Component teller, int number, Action tell) =>
        teller.Scene.Find<gameManager>()?.deeds.news.Add((number, teller, tell));

    /// <summary>
    /// Everybody has started, and hears what happened. Whoever is called now was called then: what he did at once came in the middle of
    /// that.
    /// </summary>
    internal static bool areTold(Scene scene) => scene.Find<gameManager>()?.deeds.isTelling == true;

    /// <summary>New deeds come after those of the loaded game.</summary>
    internal void countOnFrom(string name, savedValues kept)
    {
        if (name.EndsWith(Deed, StringComparison.Ordinal))
        {
            all = Math.Max(all, kept.whole(name));
        }
    }

    internal void write(Component who, savedValues kept)
    {
        if (kept.all.Count > 0 && last.TryGetValue(who, out StrongBox<int>? number))
        {
            kept.put(Deed, number.Value);
        }
    }

    internal void read<T>(T who, savedValues kept)
        where T : Component, ISavedProgress
    {
        int number = kept.whole(Deed);
        last.GetOrCreateValue(who).Value = number;
        Scene.Remind(who);
        who.read(kept);
        news.Add((number, who, () => who.tellAgain(kept)));
    }

    /// <summary>Once everybody has started and before anybody sees the level.</summary>
    internal void tellAgain()
    {
        // What wakes from it may have news, too, once it has started.
        isTelling = true;
        while (news.Count > 0)
        {
            Scene.Replay(tellNews);
        }

        isTelling = false;
    }

    private void tellNews()
    {
        (int, Component, Action)[] inTurn = [.. news.OrderBy(static one => one.Number)];
        news.Clear();
        foreach ((int number, Component teller, Action tell) in inTurn)
        {
            if (teller.IsAlive())
            {
                told = number;
                tell();
            }
        }
    }
}
