using System.Text;

namespace Tarnwick.Game;

/// <summary>
/// Writes a text with the keys or buttons for actions, in the words of the device in hand: "{Jump}" is "Space" or "A". Beside the
/// actions of the scene's table it knows "{Walk}", "{Look}", "{Point}", which takes what the pointer is on, and "{Choose}", the way to another weapon or power. Changes with the device and with the player's own bindings.
/// </summary>
public sealed class keyHint : Component
{
    [MainValue]
    public string words = "";

    private readonly List<string> actions = [];
    private readonly List<string> shown = [];
    private inputManager? table;
    private Text? target;

    /// <summary>Whose screen it is on; a sign in the world speaks to everybody.</summary>
    private playerInputManager? hands;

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
        say(words);
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < actions.Count; i++)
        {
            if (find(actions[i]) != shown[i])
            {
                write();
                return;
            }
        }
    }

    private void write()
    {
        var text = new StringBuilder(words);
        for (int i = 0; i < actions.Count; i++)
        {
            shown[i] = find(actions[i]);
            text.Replace($"{{{actions[i]}}}", keyWords.of(shown[i]));
        }

        target.OrNull()?.Value = text.ToString();
    }

    private string find(string action)
    {
        bool touch = table.IsAlive() && table.isUsingTouchControls(), gamepad = hands.OrNull()?.hasGamepadInHand ?? table.OrNull()?.gamepadInHand ?? false;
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
