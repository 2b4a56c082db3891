/*
 * Holds the actions that the templates listen to against the game's table of keys, gamepad buttons
 * and touch buttons. It copies each template that mentions one of the two input components,
 * gathers the names of its actions and destroys it again. The gaps found for those names must be
 * exactly the ones listed in Reasons.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whatever a vehicle, a turret or a body that is led from afar listens to can be pressed with keyboard, gamepad and fingers.
/// </summary>
public sealed class ButtonsOnEachDeviceTests
{
    /// <summary>
    /// Compared as a whole: a new gap fails, and so does an entry whose gap has been closed.
    /// Because is only for the reader.
    /// </summary>
    private static readonly (string Action, string Device, string Because)[] Reasons =
    [
        ("Previous Weapon", PlayedDevice.Fingers, "the next ones come round to it"),
        ("Look With Free Cursor", PlayedDevice.Fingers, "a finger beside the panels looks round"),
        ("Load Guns", PlayedDevice.Fingers, "empty guns load themselves"),
    ];

    [Fact]
    public void NothingIsAskedForThatADeviceLacks()
    {
        using TestGame game = TestGame.LoadOnPhone("weapons");
        game.Run(0.3);
        List<inputManager.Axes> table = [.. game.Scene.Find<inputManager>()!.multiAxesList.SelectMany(static group => group.axes)];
        HashSet<string> asked = [];
        foreach (string template in Directory.EnumerateFiles(
            Path.Combine(ContentFiles.FindFolder(), "templates"), "*.json", SearchOption.AllDirectories))
        {
            string text = File.ReadAllText(template);
            // A search in the text spares making a copy of each template that has neither
            // component.
            if (!text.Contains("\"inputActionManager\"", StringComparison.Ordinal)
                && !text.Contains("\"overrideInputManager\"", StringComparison.Ordinal))
            {
                continue;
            }

            // The name of a template is that of its JSON without the ending. The copy is made 300
            // away from the room's origin.
            SceneObject made = game.Scene.Copy(
                game.Scene.Templates.Find(Path.GetFileNameWithoutExtension(template))!, new Vector3(300f, 0f, 0f), Quaternion.Identity);
            List<inputActionManager> vehicles = [];
            List<overrideInputManager> bodies = [];
            // Inactive children count too, since a component may sit on something that is switched
            // on later.
            made.GetInChildren(vehicles, includeInactive: true);
            made.GetInChildren(bodies, includeInactive: true);
            asked.UnionWith(vehicles.SelectMany(static map => map.multiAxesList).SelectMany(static group => group.axes)
                .Select(static action => action.Name));
            asked.UnionWith(bodies.SelectMany(static map => map.multiAxesList).SelectMany(static group => group.axes)
                .Select(static action => action.Name));
            // Gone at once, so that the copies don't pile up in the scene.
            made.DestroyNow();
        }

        // Makes sure that the gathering has found a vehicle's actions before any gaps are judged.
        Assert.Contains("Engine", asked);
        List<(string, string)> missing = [];
        foreach (inputManager.Axes action in table.Where(action => asked.Contains(action.Name)))
        {
            if (action.key == KeyCode.None)
            {
                missing.Add((action.Name, PlayedDevice.Keys));
            }

            if (action.joystickButton == inputManager.joystickButtons.None)
            {
                missing.Add((action.Name, PlayedDevice.Gamepad));
            }

            // Touch buttons are counted from 1 here, so 0 means that there is none.
            if (action.touchButtonIndex == 0)
            {
                missing.Add((action.Name, PlayedDevice.Fingers));
            }
        }

        // Both sides are sorted, so the order of the table doesn't matter.
        Assert.Equal(Reasons.Select(static reason => (reason.Action, reason.Device)).Order(), missing.Order());
    }
}
