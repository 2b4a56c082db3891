namespace Tarnwick.Game;

/// <summary>
/// Writes a text with the keys or buttons for actions, in the words of the device in hand: "{Jump}" is "Space" or "A". Beside the
/// actions of the scene's table it knows "{Walk}", "{Look}", "{Point}", which takes what the pointer is on, and "{Choose}", the way to another
/// weapon or power. Changes with the device and with the player's own bindings. In a line of several hints, parted by four spaces or more, those are
/// left out for which the device has no key.
/// </summary>
public sealed class keyHint : Component
{
    private const string Gap = "    ";

    [MainValue]
    public string words = "";

    private readonly List<string> actions = [];
    private readonly List<string> shown = [];
    private inputManager? table;
    private Text? target;

    /// <summary>Whose screen it is on. A sign in the world speaks to everybody: it has the words of each device that somebody holds.</summary>
    private playerInputManager? hands;
    private List<playerCharactersManager.playerInfo>? readers;
    private bool isForBoth;

    /// <summary>Says something else from now on.</summary>
    public void say(string newWords)
    {
        words = newWords;
        actions.Clear();
        shown.Clear();
        for (int from = words.IndexOf('{'); from >= 0; from = words.IndexOf('{', from + 1))
        {
            int to = words.IndexOf('}', from);
            actions.Add(words[(from + 1)..(to < 0 ? words.Length : to)]);
            shown.Add("");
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
        bool isChanged = findReaders() != isForBoth;
        for (int i = 0; i < actions.Count && !isChanged; i++)
        {
            isChanged = find(actions[i], isForGamepad) != shown[i];
        }

        if (isChanged)
        {
            write();
        }
    }

    private bool isForGamepad => hands.OrNull()?.hasGamepadInHand ?? (!isForBoth && table.OrNull()?.gamepadInHand == true);

    /// <summary>True when one of two players has the keyboard and the other a gamepad.</summary>
    private bool findReaders()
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
        isForBoth = findReaders();
        string text = words;
        for (int i = 0; i < actions.Count; i++)
        {
            string sign = $"{{{actions[i]}}}";
            shown[i] = find(actions[i], isForGamepad);
            string keys = keyWords.of(shown[i]);
            text = !hasKey(actions[i]) && text.Contains(Gap, StringComparison.Ordinal) ? without(text, sign)
                : text.Replace(sign, isForBoth ? $"{keys}\n{keyWords.of(find(actions[i], gamepad: true))}" : keys, StringComparison.Ordinal);
        }

        target.OrNull()?.Value = text;
    }

    private bool hasKey(string action) => action is "Walk" or "Look" or "Point" or "Choose" || !table.IsAlive() || table.isUsingTouchControls() || table.actions.find(action) is not { } known
        || (isForGamepad ? known.joystickButton != inputManager.joystickButtons.None : known.key != KeyCode.None);

    private static string without(string line, string sign)
    {
        int at = line.IndexOf(sign, StringComparison.Ordinal);
        if (at < 0)
        {
            return line;
        }

        int from = Math.Max(0, line.LastIndexOf(Gap, at, StringComparison.Ordinal)), to = line.IndexOf(Gap, at, StringComparison.Ordinal);
        return (line[..from].TrimEnd() + (to < 0 ? "" : line[to..])).TrimStart();
    }

    private string find(string action, bool gamepad)
    {
        bool touch = table.IsAlive() && table.isUsingTouchControls();
        return action switch
        {
            "Walk" => touch || gamepad ? "Left stick" : "W A S D",
            "Look" => touch ? "Swipe" : gamepad ? "Right stick" : "Mouse",
            "Point" => touch ? "Finger" : gamepad ? "A" : "Mouse0",
            _ when !table.IsAlive() => action,
            _ when touch => table.actions.getTouchWords(action),
            "Choose" => table.actions.getButtonKey(gamepad ? "Next Weapon" : "Weapon Wheel", gamepad),
            _ => table.actions.getButtonKey(action, gamepad),
        };
    }
}
