using System.Runtime.CompilerServices;

namespace Tarnwick.Game;

/// <summary>What somebody or something did and a loaded game tells again, in the order in which it happened: the last word holds.</summary>
public sealed class savedDeeds : ComponentPart<gameManager>
{
    /// <summary>The number of all that a level does at its start.</summary>
    internal const int Beginning = 1;

    private const string Deed = "deed";

    /// <summary>What is to be told, by whom, and as which of all deeds.</summary>
    private readonly List<(int Number, Component Teller, Action Tell)> news = [];

    /// <summary>Which of all deeds was the last one of each.</summary>
    private readonly ConditionalWeakTable<Component, StrongBox<int>> last = [];

    /// <summary>Also before the game was saved.</summary>
    private int all = Beginning;

    /// <summary>What ends because the game was loaded.</summary>
    private readonly List<(Component Who, Action End)> ends = [];

    private bool isEnding;

    /// <summary>The one that is being told. Whatever a level does at its start comes first.</summary>
    private int told = Beginning;

    /// <summary>All that happened before is told.</summary>
    private bool isTold;

    /// <summary>Whatever a level does at its start is done. A loaded game does it, too, before anything else.</summary>
    internal bool hasBegun { get; private set; }

    internal bool isTelling { get; private set; }

    /// <summary>Something happens now that this component will tell again. Whoever never says so is told first.</summary>
    public static void count(Component who)
    {
        // Whoever only tells it again did it then.
        if (who.Scene.Find<gameManager>()?.deeds is { } deeds && !(who.Scene.IsReplay && deeds.last.TryGetValue(who, out _)))
        {
            deeds.last.GetOrCreateValue(who).Value = count(who.Scene);
        }
    }

    /// <summary>
    /// For whoever has several things to tell, each in its turn: its number, to be put down as <see cref="nameFor"/> says. What is only
    /// told again keeps the one that it had.
    /// </summary>
    internal static int count(Scene scene) =>
        scene.Find<gameManager>()?.deeds is { } deeds ? scene.IsReplay || !deeds.isTold ? deeds.told : ++deeds.all : 0;

    internal static string nameFor(string happening) => $"{happening} {Deed}";

    /// <summary>While the teller reads what the loaded game keeps of him.</summary>
    internal static void tellInTurn(Component teller, int number, Action tell) =>
        teller.Scene.Find<gameManager>()?.deeds.news.Add((number, teller, tell));

    /// <summary>For what nobody can go on with in a loaded game, such as a film. The rest of it comes last, and happens now.</summary>
    internal static void endAfterLoading(Component who, Action end) =>
        who.Scene.Find<gameManager>()?.deeds.ends.Add((who, end));

    /// <summary>Whoever left in the middle of a film has seen the next one, too, that begins where it ends.</summary>
    internal static bool isFilmOver(Scene scene) => scene.IsReplay || scene.Find<gameManager>()?.deeds.isEnding == true;

    /// <summary>
    /// The same for a locker or a device whose user stands before it now. Its events tell so, but whatever acts once has done it when the
    /// use began.
    /// </summary>
    internal static void letGoAfterLoading(Component who, Action tell) =>
        endAfterLoading(who, () => who.Scene.Find<gameManager>()!.deeds.letGo(tell));

    /// <inheritdoc cref="letGoAfterLoading"/>
    internal void letGo(Action tell)
    {
        told = ++all;
        Scene.Replay(tell);
    }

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
        who.read(kept);
        news.Add((number, who, () => who.tellAgain(kept)));
    }

    /// <summary>Who joins gets what a friend had. To him it is new: it happens now, instead of being told again.</summary>
    internal void readAsNew<T>(T who, savedValues kept)
        where T : Component, ISavedProgress
    {
        who.read(kept);
        ends.Add((who, () => who.tellAgain(kept)));
    }

    /// <summary>What an event woke just now knows how it stood before it is told more, or that would be undone.</summary>
    internal void catchUp()
    {
        if (isTold && !isTelling && !isEnding && news.Count + ends.Count > 0 && Scene.StartWoken())
        {
            tellAgain();
        }
    }

    /// <summary>Once everybody has started and before anything moves.</summary>
    internal void tellAgain()
    {
        // What wakes from it may have news, too, once it has started.
        hasBegun = isTelling = true;
        while (news.Count > 0)
        {
            tellNews();
        }

        (isTelling, isTold) = (false, true);
        isEnding = true;
        while (ends.Count > 0)
        {
            (Component who, Action end) = ends[0];
            ends.RemoveAt(0);
            if (who.IsAlive())
            {
                end();
            }
        }

        isEnding = false;
    }

    private void tellNews()
    {
        // Whoever wakes from it has started before the next thing happens.
        (int, Component, Action)[] inTurn = [.. news.OrderBy(static one => one.Number)];
        news.Clear();
        foreach ((int number, Component teller, Action tell) in inTurn)
        {
            if (teller.IsAlive())
            {
                told = number;
                Scene.Replay(tell);
            }
        }
    }
}
