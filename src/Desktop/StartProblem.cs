using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Says on the screen why no level could begin: whoever started the game by a click sees no terminal.</summary>
internal static class StartProblem
{
    private const float Width = 1000f;

    /// <summary>What is wrong is often the same in many places.</summary>
    private const int MostLetters = 900;

    /// <summary>Goes as soon as a level begins: its author may mend it meanwhile.</summary>
    public static void Show(Scene scene)
    {
        string problems = string.Join('\n', scene.Log.Entries.Where(static entry => entry.IsError).Select(static entry => entry.Text));
        string why = problems.Length <= MostLetters ? problems : problems[..MostLetters] + "…";
        scene.Create("No level").Add<Canvas>();
        OverlaySheet.AddBox(scene.FindObject("No level")!, "", static box =>
        {
            box.Anchor = Anchor.Centre;
            box.Size = new(Width, 560f);
        }).GetInChildren<Text>()!.Value = $"The game can't begin.\n\n{why}";
    }
}
