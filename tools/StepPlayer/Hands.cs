/*
 * Turns lines of text into input for a StillGame and lets its time pass, so that a caller can play
 * it by commands. Obey splits a line and gives each command to Do, which sets the input and then
 * calls game.Pass, because the game sees input only in frames that run. The fingers that are down
 * and the gamepads plugged in are remembered from one line to the next. A command that throws ends
 * its line: those before it have taken effect, those after it are not run, and no report is made.
 */
using System.Globalization;
using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.StepPlayer;

/// <summary>Reads what a player is to do, and does it with keys, mouse, gamepads and fingers.</summary>
internal sealed class Hands(StillGame game)
{
    /// <summary>
    /// Six frames at the game's sixty a second.
    /// </summary>
    private const double TapSeconds = 0.1;
    private const double LookSeconds = 0.2;

    /// <summary>
    /// The place in this list is the button number given to InputState.GamepadButton, so the order
    /// matters. Names are compared with their case.
    /// </summary>
    private static readonly string[] PadButtons = ["A", "B", "X", "Y", "LB", "RB", "Back", "Start", "LeftStick", "RightStick"];

    /// <summary>Where each finger lies that is down.</summary>
    private readonly Dictionary<int, Vector2> fingers = [];
    /// <summary>
    /// Slots are only ever added, so a gamepad stays plugged in once a command has named it.
    /// </summary>
    private readonly HashSet<int> gamepads = [];

    /// <param name="commands">One or several, parted by semicolons.</param>
    public string Obey(string commands)
    {
        // The line is parted before any command is looked at, so a text to write cannot hold a
        // semicolon. Empty commands are dropped, which is why Do can rely on a first word.
        foreach (string command in commands.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            Do(command.Split(' ', StringSplitOptions.RemoveEmptyEntries), command);
        }

        return game.Report();
    }

    /// <summary>
    /// The same on every machine: "0.5" is a half even where the system writes a comma.
    /// </summary>
    private static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    /// <summary>
    /// For words that may be left out. Those that must be there are read by index and throw when
    /// missing.
    /// </summary>
    private static float Number(string[] words, int index, double usual) => words.Length > index ? Number(words[index]) : (float)usual;

    private void Do(string[] words, string whole)
    {
        // Set before the command runs, so that its own frames already go by it. Mouse commands
        // show the pointer, "finger" hides it, and others leave it: after "finger", a "wait" keeps
        // it hidden.
        game.HasMouseInHand = words[0] is "point" or "click" or "look" || (game.HasMouseInHand && words[0] != "finger");
        switch (words[0])
        {
            case "wait":
                game.Pass(Number(words, 1, 1.0));
                break;
            case "hold":
                Press(words[1], isDown: true);
                game.Pass(Number(words, 2, 1.0));
                Press(words[1], isDown: false);
                // Even zero seconds run one frame, in which the game notices the release before
                // the next command.
                game.Pass(0.0);
                break;
            case "tap":
                Press(words[1], isDown: true);
                // Time passes after the press and again after the release, so two taps in a row do
                // not melt into one.
                game.Pass(TapSeconds);
                Press(words[1], isDown: false);
                game.Pass(TapSeconds);
                break;
            // A key put down stays down over later commands and lines until "up" names it.
            case "down" or "up":
                Press(words[1], words[0] == "down");
                game.Pass(0.0);
                break;
            case "write":
                // Taken from the whole command and not from the words, so that several spaces in a
                // row survive. Each letter gets a frame of its own.
                foreach (char letter in whole["write ".Length..])
                {
                    game.Input.Write(letter);
                    game.Pass(0.0);
                }

                break;
            case "look":
                Look(new Vector2(Number(words[1]), Number(words[2])), Number(words, 3, LookSeconds));
                break;
            case "point":
                game.Input.MoveMouse(game.Pixel(Number(words[1]), Number(words[2])));
                game.Pass(TapSeconds);
                break;
            case "click":
                game.Input.MoveMouse(game.Pixel(Number(words[1]), Number(words[2])));
                // The pointer rests on its place for some frames before the button goes down, so
                // the game knows what lies under it.
                game.Pass(TapSeconds);
                Do(["tap", "Mouse0"], whole);
                break;
            case "wheel":
                game.Input.TurnWheel(Number(words[1]));
                game.Pass(TapSeconds);
                break;
            case "stick":
                int slot = (int)Number(words[1]);
                // First the gamepad, then its axis. The stick stays where it is put until another
                // command moves it.
                Plug(slot);
                game.Input.MoveGamepad(slot, Enum.Parse<GamepadAxis>(words[2], ignoreCase: true), Number(words[3]));
                game.Pass(0.0);
                break;
            case "finger":
                Touch((int)Number(words[1]), game.Pixel(Number(words[2]), Number(words[3])), Number(words, 4, TapSeconds));
                break;
            case "lift":
                int finger = (int)Number(words[1]);
                game.Input.TouchUp(finger);
                // Forgotten here, so that the next "finger" with this number touches down anew
                // instead of being drawn from the old place.
                fingers.Remove(finger);
                game.Pass(TapSeconds);
                break;
            case "picture":
                game.TakePicture(words[1]);
                break;
            case "series":
                for (int i = 0; i < (int)Number(words[2]); i++)
                {
                    // "run.png" becomes "run.0.png", "run.1.png" and so on.
                    game.TakePicture(Path.ChangeExtension(words[1], $"{i}.png"));
                    // A picture itself takes four frames, about 0.07 s, which is taken off the
                    // wait: for 0.5 s, 26 frames pass here and 4 in the picture, 30 in all. As at
                    // least one frame passes, the shortest step is five frames.
                    game.Pass(Math.Max(0.0, Number(words[3]) - 0.07));
                }

                break;
            default:
                throw new ArgumentException($"\"{words[0]}\" is no command.");
        }
    }

    /// <param name="names">Joined by a plus: "W+LeftShift", "Mouse1", "Pad1A".</param>
    private void Press(string names, bool isDown)
    {
        // Presses or releases the keys without letting a frame pass between them; the caller does
        // that afterwards. Only a gamepad named for the first time costs time here.
        foreach (string name in names.Split('+'))
        {
            KeyCode key = Find(name);
            if (isDown)
            {
                game.Input.Press(key);
            }
            else
            {
                game.Input.Release(key);
            }
        }
    }

    private KeyCode Find(string name)
    {
        // "Pad1A" is slot 1 and button "A". The slot is a single digit, and a name with no such
        // button is tried as a key below.
        if (name.StartsWith("Pad", StringComparison.Ordinal) && name.Length > 4 && char.IsDigit(name[3]))
        {
            int slot = name[3] - '0', button = Array.IndexOf(PadButtons, name[4..]);
            if (button >= 0)
            {
                Plug(slot);
                return InputState.GamepadButton(slot, button);
            }
        }

        // A lone digit means the key with that digit. Without the prefix, Enum.TryParse would take
        // "1" as the number behind some KeyCode.
        return Enum.TryParse(name.Length == 1 && char.IsDigit(name[0]) ? $"Alpha{name}" : name, ignoreCase: true, out KeyCode key) ? key
            : throw new ArgumentException($"There is no key \"{name}\".");
    }

    private void Plug(int slot)
    {
        // Add is true only the first time. Then a few frames pass, so that the game has met the
        // gamepad before it is used.
        if (gamepads.Add(slot))
        {
            game.Input.PlugGamepad(slot, "Gamepad");
            game.Pass(TapSeconds);
        }
    }

    private void Look(Vector2 way, double seconds)
    {
        double done = 0.0;
        game.Pass(seconds, part =>
        {
            // Pass tells the part done so far, but the mouse wants steps, so only the difference
            // is sent. Over 0.2 s a way of 120 goes out as twelve steps of 10.
            game.Input.MoveMouseBy(way * (float)(part - done));
            done = part;
        });
    }

    /// <summary>Puts a finger down, or draws one that is down to a new place.</summary>
    private void Touch(int finger, Vector2 place, double seconds)
    {
        if (fingers.TryGetValue(finger, out Vector2 start))
        {
            // Drawn in a straight line from where the finger lay. The last part is 1, so it
            // arrives exactly.
            game.Pass(seconds, part => game.Input.TouchMove(finger, Vector2.Lerp(start, place, (float)part)));
        }
        else
        {
            game.Input.TouchDown(finger, place);
            game.Pass(seconds);
        }

        // Kept only after the movement, as the start of the next one.
        fingers[finger] = place;
    }
}
