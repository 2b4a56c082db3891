/*
 * Turns an entered line into events that the level has wired. checkCurrentCommand stores the line
 * in the history, takes the first matching command and prints the outcome; run reads the
 * parameters from the lower-case line, and raise hands them to the command's events. The methods
 * that list, kill or destroy stand outside that path and act directly on the command list or the
 * scene.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using static Tarnwick.Game.consoleMode;

namespace Tarnwick.Game;

/// <summary>What entered lines do.</summary>
[ActsOnce]
public sealed partial class consoleCommands : ComponentPart<consoleMode>
{
    public List<commandInfo> commandInfoList = [];

    public string incorrectCommandMessage = "";

    /// <summary>Runs one line; true when a command ran.</summary>
    public bool checkCurrentCommand(string currentCommand)
    {
        // An empty line only prints a prompt; history and completion stay as they are.
        if (currentCommand.Length == 0)
        {
            Owner.lines.print("> ");
            return false;
        }

        // Remembered before it is checked, so a mistyped command can be recalled and corrected as
        // well.
        Owner.typing.remember(currentCommand);
        Owner.typing.forgetCompletion();
        Owner.lines.print($"> {currentCommand}");

        string line = currentCommand.ToLowerInvariant();
        // The first match in list order wins, and commands with parameters match anywhere in the
        // line. If "kill" and "killall" both take parameters and "kill" is listed first, "killall
        // 3" runs "kill".
        if (commandInfoList.Find(command => command.isMeantBy(line)) is not { } found)
        {
            Owner.lines.print(incorrectCommandMessage);
            return false;
        }

        if (!run(found, line))
        {
            Owner.lines.print(found.incorrectParametersText);
            return false;
        }

        Owner.lines.print(found.commandExecutedText);
        return true;
    }

    public void showCommandList()
    {
        foreach (commandInfo command in commandInfoList)
        {
            Owner.lines.print($"{command.Name} -> {command.description}");
        }
    }

    /// <summary>
    /// Whatever isn't tagged exactly "Player" or "friend" counts as an enemy; upper and lower case
    /// matter.
    /// </summary>
    public void killAllEnemies() => killAll(static tag => tag is not ("Player" or "friend"));

    public void killAllCharacters() => killAll(static _ => true);

    public void destroyAllVehicles()
    {
        List<vehicleHUDManager> vehicles = [];
        Scene.FindAll(vehicles);
        vehicles.ForEach(static vehicle => vehicle.destroyVehicle());
    }

    private void killAll(Predicate<string> isMeant)
    {
        List<health> found = [];
        Scene.FindAll(found);
        foreach (health one in found)
        {
            // Tested when its turn comes, so one that vanished through an earlier kill in this
            // loop is skipped.
            if (one.IsAlive() && isMeant(one.Object.Tag))
            {
                one.killByButton();
            }
        }
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex DigitRuns();

    /// <summary>Reads the parameters and calls what the level wired; false when they are wrong.</summary>
    private bool run(commandInfo command, string line)
    {
        string name = "";
        bool isRight = true;
        if (command.containsName)
        {
            // "give sword" leaves "sword". With nothing typed after the command the replacement
            // finds no match, the name stays equal to the command's own, and the next line rejects
            // it.
            name = line.Replace($"{command.Name.ToLowerInvariant()} ", "", StringComparison.Ordinal);
            isRight = name.Length > 0 && name != command.Name.ToLowerInvariant() && !line.Any(char.IsAsciiDigit);
        }

        int amount = 0;
        if (command.containsAmount)
        {
            // Replaces the verdict on the name, since that check refuses digits and an amount
            // needs them.
            isRight = readAmount(line, out amount);
            if (command.containsName)
            {
                // For "give sword 3" the name is still "sword 3" here; taking out the amount
                // leaves "sword ", and the next line cuts the blank.
                name = name.Replace(amount.ToString(CultureInfo.InvariantCulture), "", StringComparison.Ordinal);
                name = name.Length > 0 ? name[..^1] : name;
            }
        }

        // "true" anywhere in the line counts and wins over "false"; with neither word the
        // parameters are wrong.
        bool value = command.containsBool && line.Contains("true", StringComparison.Ordinal);
        if (command.containsBool)
        {
            isRight = value || line.Contains("false", StringComparison.Ordinal);
            Scene.Log.Info(value ? "True" : "False");
        }

        if (isRight)
        {
            raise(command, amount, value, name);
        }

        return isRight;
    }

    private void raise(commandInfo command, int amount, bool value, string name)
    {
        // Such a command raises its plain event; parameters were checked in run but aren't handed
        // over.
        if (!command.eventSendValues)
        {
            if (command.eventToCall.ListenerCount > 0)
            {
                command.eventToCall.Raise();
            }

            return;
        }

        if (command.containsAmount)
        {
            command.eventToCallAmount.Raise(amount);
        }

        if (command.containsBool)
        {
            command.eventToCallBool.Raise(value);
        }

        Scene.Log.Info(name);
        if (command.containsName)
        {
            command.eventToCallName.Raise(name);
        }
    }

    /// <summary>The number at the end of the line, or 0; false when there is no number anywhere.</summary>
    internal bool readAmount(string line, out int amount)
    {
        bool found = false;
        amount = 0;
        foreach (Match digits in DigitRuns().Matches(line))
        {
            // A run of digits too large for an int is passed over and doesn't count as a number.
            if (int.TryParse(digits.ValueSpan, NumberStyles.None, CultureInfo.InvariantCulture, out int number))
            {
                Scene.Log.Info(number.ToString(CultureInfo.InvariantCulture));
                // Each number overwrites the one before, and only one that touches the end of the
                // line keeps its value: "crate 3" gives 3, while "3 crates" gives 0 and still
                // counts as found.
                amount = digits.Index + digits.Length == line.Length ? number : 0;
                found = true;
            }
        }

        return found;
    }
}
