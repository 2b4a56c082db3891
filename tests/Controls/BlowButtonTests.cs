/*
 * Presses the button for a blow once in 42 situations, three devices by two views by seven states
 * of the hands, and checks what comes of it. Cases builds the combinations from Answers, and the
 * test reads the words of each state to set up powers, shield, weapon, aim and energy. Then it
 * puts a dummy within reach and tells the answer by lost health, a raised shield or a power bar
 * that changes colour.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// The button for a blow is one of the first that anybody presses with a guard before him. Whatever the hands hold, it does something, on
/// each device and in each view.
/// </summary>
public sealed class BlowButtonTests
{
    private const string Blow = "blow", Shield = "shield", Refusal = "refusal";

    /// <summary>
    /// The words on the left are parsed by the test, so changing them changes the setup. "empty,
    /// with a shield at home" turns the shield on because it contains "shield", but not the powers,
    /// because it doesn't begin with "power".
    /// </summary>
    private static readonly (string Hands, string Answer)[] Answers =
    [
        ("empty", Blow),
        ("empty, with a shield at home", Blow),
        ("rifle", Blow),
        ("power", Blow),
        ("power that is aimed", Blow),
        ("power and shield", Shield),
        ("power and shield without energy", Refusal),
    ];

    public static TheoryData<string, bool, string, string> Cases
    {
        get
        {
            TheoryData<string, bool, string, string> cases = [];
            foreach (string device in (string[])[PlayedDevice.Keys, PlayedDevice.Gamepad, PlayedDevice.Fingers])
            {
                foreach ((string hands, string answer) in Answers)
                {
                    cases.Add(device, false, hands, answer);
                    cases.Add(device, true, hands, answer);
                }
            }

            return cases;
        }
    }

    [Theory]
    [MemberData(nameof(Cases))]
    public void WhoeverPressesItGetsAnAnswer(string device, bool isFirstPerson, string hands, string answer)
    {
        (TestGame begun, Grip grip) = Grip.Begin("powers", device, "Player 1");
        using TestGame game = begun;
        otherPowers powers = grip.Character.Get<otherPowers>()!;
        game["Guard"].Destroy();
        if (isFirstPerson)
        {
            grip.Tap("Change View");
        }

        powers.enableOrDisableAllPowers(true);
        powers.setShieldEnabledState(hands.Contains("shield"));
        powers.setPowersModeState(hands.StartsWith("power"));
        if (hands == "rifle")
        {
            grip.Character.weaponsManager!.selectWeaponByName("Rifle", true);
        }

        game.Run(2);
        if (hands.Contains("aimed"))
        {
            // A finger's tap aims until the next one.
            if (grip.IsFingers)
            {
                grip.Tap("Aim");
            }
            else
            {
                // Pressed and not released, so that he still aims when the blow comes.
                grip.Press("Aim");
            }

            game.Run(0.5);
        }

        if (hands.Contains("without energy"))
        {
            // Takes away exactly what is left, just before the press.
            powers.removeEnergy(powers.getCurrentEnergyAmount());
        }

        Transform foe = game["Dummy 1"].Transform, player = grip.Character.Transform;
        Transform view = grip.Character.getPlayerCameraManager()!.getCameraTransform()!;
        // Flattens the view onto the ground before normalizing it, so that the dummy stands 0.9
        // ahead however far the camera looks up or down.
        foe.Position = player.Position + (view.Forward.OnPlane(player.Up).Normalized() * 0.9f);
        game.Frames(2);
        health life = foe.Object.Get<health>()!;
        float before = life.healthAmount;
        Colour? bar = powers.settings.powerBar!.FillColour;
        // Fingers have a button of its own for the shield. On the other devices the one action has
        // to do for both.
        grip.Tap(grip.IsFingers && answer != Blow ? "Shield" : "Strike");
        // Read directly after the tap, while the shield or the colour can still be seen. The empty
        // string matches no expected answer, so a press without effect fails.
        string given = powers.activatedShield ? Shield : powers.settings.powerBar.FillColour != bar ? Refusal : "";
        game.Run(1);
        // The blow needs time to land, so health is compared only after the second has passed, and
        // a loss of it outweighs the other signs.
        Assert.Equal(answer, life.healthAmount < before ? Blow : given);
    }
}
