using System.Text;

namespace Tarnwick.Game;

/// <summary>
/// Writes a text with the keys or buttons for actions, in the words of the device in hand: "{Jump}" is "Space" or "A". Beside the
/// actions of the scene's table it knows "{Walk}", "{Sideways}", "{Look}", "{Point}", which takes what the pointer is on, "{Pointer}", how
/// a gamepad leads one, "{Choose}", the way to another weapon or power, and "{F1}" and "{F2}" for help. Changes with the device and with
/// the player's own bindings.
/// </summary>
public sealed class keyHint : Component, INames
{
    /// <summary>Beside the actions of the table.</summary>
    private static readonly string[] OwnWords = ["Walk", "Sideways", "Look", "Point", "Pointer", "Choose", "F1", "F2"];

    /// <summary>Parts the hints of a line that has several. There, those are left out for which the device has no key.</summary>
    private const string Gap = "    ";

    /// <summary>On a screen in three by three parts, from the bottom left.</summary>
    private static readonly string[] Places =
        ["Bottom left", "Bottom", "Bottom right", "Left", "Middle", "Right", "Top left", "Top", "Top right"];

    [MainValue, NameOf<keyHint>(InBraces = true)]
    public string words = "";

    /// <summary>
    /// What it is the key for, where that stands on its own. Of a touch button that bears the same name it says where that is.
    /// </summary>
    public Text? beside;

    static string INames.Kind => "action to show the key for";

    static IEnumerable<string>? INames.In(NameScope place) =>
        place.Find<inputManager>()
            ?.multiAxesList.SelectMany(static group => group.axes).Select(static action => action.Name).Concat(OwnWords);

    private readonly List<string> actions = [];
    private readonly List<string> shown = [];
    private inputManager? table;
    private Text? target;

    /// <summary>
    /// Whose screen it is on. A sign in the world speaks to everybody: it has the words of each device that somebody holds.
    /// </summary>
    private playerInputManager? hands;
    private List<playerCharactersManager.playerInfo>? readers;
    private bool isForBoth;

    /// <summary>A key, and how it is written together with the one to aim.</summary>
    private (string Key, string Whole) aimed = ("", "");

    /// <summary>The actions of the table that a text names.</summary>
    internal static IEnumerable<string> actionsIn(string text) => namesIn(text).Except(OwnWords);

    private static IEnumerable<string> namesIn(string text)
    {
        for (int from = text.IndexOf('{'); from >= 0; from = text.IndexOf('{', from + 1))
        {
            int to = text.IndexOf('}', from);
            yield return text[(from + 1)..(to < 0 ? text.Length : to)];
        }
    }

    /// <summary>Says something else from now on.</summary>
    public void say(string newWords)
    {
        words = newWords;
        actions.Clear();
        shown.Clear();
        foreach (string action in namesIn(words))
        {
            actions.Add(action);
            shown.Add("");
            if (table.IsAlive() && !OwnWords.Contains(action) && table.actions.find(action) == null)
            {
                Scene.Log.Error($"{Object.Path}: the input manager knows no action `{action}`; its template lists them");
            }
        }

        write();
    }

    protected override void OnStart()
    {
        target = Get<Text>();
        table = Scene.Find<inputManager>();
        hands = Object.GetInParents<menuPause>()?.playerInput;
        readers = hands == null ? Scene.Find<playerCharactersManager>()?.playerList : null;
        say(words);
    }

    protected override void OnFrame()
    {
        bool isChanged = isReadWithBothDevices() != isForBoth;
        for (int i = 0; i < actions.Count && !isChanged; i++)
        {
            isChanged = find(actions[i], isForGamepad) != shown[i];
        }

        if (isChanged)
        {
            write();
        }
    }

    /// <summary>All that it says are these words: fingers read them on the button.</summary>
    internal bool isNameOfButton(string name) => isForFingers && !isForBoth && shown.Count == 1 && isSame(name, shown[0]);

    /// <summary>On a guest's screen beside a tablet nobody reads of fingers.</summary>
    private bool isForFingers => hands.OrNull()?.usingTouchControls ?? table.OrNull()?.usingTouchControls == true;

    private bool isForGamepad => hands.OrNull()?.hasGamepadInHand ?? (!isForBoth && table.OrNull()?.gamepadInHand == true);

    /// <summary>True when one of two players has the keyboard and the other a gamepad.</summary>
    private bool isReadWithBothDevices()
    {
        bool hasKeyboard = false, hasGamepad = false;
        for (int i = 0; i < readers?.Count && readers.Count > 1; i++)
        {
            bool isGamepad = readers[i].playerInput.OrNull()?.hasGamepadInHand == true;
            hasGamepad |= isGamepad;
            hasKeyboard |= !isGamepad;
        }

        return hasKeyboard && hasGamepad;
    }

    private void write()
    {
        isForBoth = isReadWithBothDevices();
        string line = words;
        for (int i = 0; i < actions.Count; i++)
        {
            shown[i] = find(actions[i], isForGamepad);
            if (lacksKey(actions[i]) && (actions[i] == "Pointer" || line.Contains(Gap, StringComparison.Ordinal)))
            {
                line = without(line, $"{{{actions[i]}}}");
            }
            else if (isForFingers && !isForBoth)
            {
                line = withoutEcho(line, $"{{{actions[i]}}}", shown[i]);
            }
        }

        if (target.IsAlive())
        {
            target.Keys.Clear();
            target.Value = beside.IsAlive() && isNameOfButton(beside.Value) ? placeOfButton(actions[0]) : fill(line, target.Keys);
        }
    }

    private string placeOfButton(string action)
    {
        if (table.OrNull() is not { } known || known.actions.find(action) is not { } binding
            || known.buttons.of(binding) is not { } button || button.Object.GetInParents<Canvas>() is not { } screen)
        {
            return "";
        }

        Vector2 part = (new Vector2(button.Transform.Position.X, button.Transform.Position.Y)
            - new Vector2(screen.PixelArea.X, screen.PixelArea.Y)) / new Vector2(screen.PixelArea.Width, screen.PixelArea.Height);
        return Places[(3 * Math.Clamp((int)(part.Y * 3f), 0, 2)) + Math.Clamp((int)(part.X * 3f), 0, 2)];
    }

    /// <summary>Puts the keys into their places, and notes where they stand.</summary>
    private string fill(string line, List<Range> keys)
    {
        var text = new StringBuilder();
        int from = 0;
        for (int open = line.IndexOf('{'); open >= 0 && line.IndexOf('}', open) is > 0 and var close; open = line.IndexOf('{', from))
        {
            string action = line[(open + 1)..close];
            text.Append(line, from, open - from);
            int start = text.Length;
            string key = keyWords.of(find(action, isForGamepad)), other = isForBoth ? keyWords.of(find(action, gamepad: true)) : key;
            if (!isForBoth && keys.Count > 0 && line[from..open] == ", " && keyWords.ofPair(text.ToString()[keys[^1]], key) is { } pair)
            {
                start = keys[^1].Start.Value;
                text.Length = start;
                keys.RemoveAt(keys.Count - 1);
                (key, other) = (pair, pair);
            }

            text.Append(key);
            if (other != key)
            {
                text.Append('\n').Append(other);
            }

            keys.Add(start..text.Length);
            from = close + 1;
        }

        return text.Append(line, from, line.Length - from).ToString();
    }

    /// <summary>"Walk" is the way to move here; the table's action of that name is a slow pace.</summary>
    private bool lacksKey(string action) => action == "Pointer" ? find(action, isForGamepad).Length == 0
        : action != "Walk" && table.OrNull() is { } known && known.actions.find(action) is { } binding
        && (isForFingers ? known.buttons.of(binding) == null
            : isForGamepad ? binding.joystickButton == inputManager.joystickButtons.None : binding.key == KeyCode.None);

    /// <summary>The line without the hint in which this place stands.</summary>
    private static string without(string line, string place)
    {
        int at = line.IndexOf(place, StringComparison.Ordinal);
        if (at < 0)
        {
            return line;
        }

        int from = startOf(line, at), to = line.IndexOf(Gap, at, StringComparison.Ordinal), end = line.IndexOf('\n', at);
        to = to < 0 || (end >= 0 && end < to) ? end : to;
        (string before, string after) = (line[..from].TrimEnd(' '), to < 0 ? "" : line[to..]);
        return (before + (before.EndsWith('\n') ? after.TrimStart() : after)).Trim();
    }

    /// <summary>Hints are parted by a gap or a new line.</summary>
    private static int startOf(string line, int at)
    {
        int gap = line.LastIndexOf(Gap, at, StringComparison.Ordinal);
        return Math.Max(gap < 0 ? 0 : gap + Gap.Length, line.LastIndexOf('\n', at) + 1);
    }

    /// <summary>Touch buttons say what they do: "Jump  {Jump}" would name it twice.</summary>
    private static string withoutEcho(string line, string place, string key)
    {
        for (int at = line.IndexOf(place, StringComparison.Ordinal); at >= 0;)
        {
            int from = startOf(line, at);
            if (isSame(line[from..at], key))
            {
                line = line.Remove(from, at - from);
                at = from;
            }

            at = line.IndexOf(place, at + place.Length, StringComparison.Ordinal);
        }

        return line;
    }

    private static bool isSame(string name, string key) => string.Equals(name.Trim(), keyWords.of(key), StringComparison.OrdinalIgnoreCase);

    private string find(string action, bool gamepad)
    {
        bool touch = isForFingers && !(isForBoth && gamepad);
        return action switch
        {
            "Walk" => touch || gamepad ? "Left stick" : "W A S D",
            "Sideways" => touch || gamepad ? "Left stick" : "A D",
            "Look" => touch ? "Swipe" : gamepad ? "Right stick" : "Mouse",
            "Point" => touch ? "Finger" : gamepad ? "A" : "Mouse0",
            "F1" or "F2" => action,
            "Pointer" => touch || !gamepad ? "" : "Right stick + A",
            _ when !table.IsAlive() => action,
            _ when touch => table.actions.getTouchWords(action),
            "Choose" => table.actions.getButtonKey(gamepad ? "Next Weapon" : "Weapon Wheel", gamepad),
            _ => withAim(action, table.actions.getButtonKey(action, gamepad), gamepad),
        };
    }

    /// <summary>Where a click sends him, his hands have another way.</summary>
    private string withAim(string action, string key, bool gamepad)
    {
        if (gamepad || hands.OrNull() is not { } player || table!.actions.find(action) is not { } binding || !player.clicksWithAim(binding))
        {
            return key;
        }

        if (aimed.Key != key)
        {
            aimed = (key, $"{table.actions.getButtonKey("Aim", forGamepad: false)} + {key}");
        }

        return aimed.Whole;
    }
}
