using System.Text;

namespace Tarnwick.Game;

/// <summary>
/// What players read of keys and buttons, as it stands on them: "LeftShift" is "Left shift", "Slash" is "/". Signs that get lost in a
/// sentence have quotes: "Turn with , and .." can't be read.
/// </summary>
internal static class keyWords
{
    private static readonly Dictionary<string, string> Special = new()
    {
        ["Mouse0"] = "Left mouse button",
        ["Mouse1"] = "Right mouse button",
        ["Mouse2"] = "Middle mouse button",
        ["Comma"] = "“,”",
        ["Period"] = "“.”",
        ["Quote"] = "“'”",
        ["BackQuote"] = "“`”",
        ["Semicolon"] = "“;”",
        ["Minus"] = "“-”",
        ["Slash"] = "/",
        ["Backslash"] = "\\",
        ["Equals"] = "=",
        ["LeftBracket"] = "“[”",
        ["RightBracket"] = "“]”",
        ["LeftDPadX"] = "Pad left",
        ["RightDPadX"] = "Pad right",
        ["TopDPadY"] = "Pad up",
        ["BottomDPadY"] = "Pad down",
    };

    public static string of(string name)
    {
        if (name.IndexOf(" + ", StringComparison.Ordinal) is > 0 and var gap)
        {
            return $"{of(name[..gap])} + {of(name[(gap + 3)..])}";
        }

        if (Special.TryGetValue(name, out string? known))
        {
            return known;
        }

        var text = new StringBuilder(name.StartsWith("Alpha", StringComparison.Ordinal) ? name["Alpha".Length..] : name);
        for (int i = text.Length - 1; i > 0; i--)
        {
            if (char.IsUpper(text[i]) && char.IsLower(text[i - 1]))
            {
                text[i] = char.ToLowerInvariant(text[i]);
                text.Insert(i, ' ');
            }
        }

        return text.ToString();
    }

    /// <summary>In short what both are that lie side by side on a gamepad; null for others.</summary>
    public static string? ofPair(string one, string other) => (one, other) switch
    {
        ("Left bumper", "Right bumper") or ("Right bumper", "Left bumper") => "Bumpers",
        ("Left trigger", "Right trigger") or ("Right trigger", "Left trigger") => "Triggers",
        _ => null,
    };

    /// <summary>Capitals begin a sentence; those of "AI" and "3D" stay.</summary>
    public static string inSentenceCase(string name)
    {
        var text = new StringBuilder(name);
        for (int i = 2; i < text.Length; i++)
        {
            bool beginsWord = text[i - 1] is ' ' or '-';
            if (beginsWord && (i + 1 == text.Length || !char.IsUpper(text[i + 1])))
            {
                text[i] = char.ToLowerInvariant(text[i]);
            }
        }

        return text.ToString();
    }
}
