/*
 * Compares two sets of names: the public methods starting with "input" that reflection finds on
 * the components of a player, of nine vehicle templates and of one added control system, and the
 * names that the JSON content files mention. What is offered but not mentioned must be exactly the
 * keys of Reasons. So a new operation needs a binding or an entry there, and an entry has to go
 * once its operation is bound or gone.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What players and vehicles offer to buttons has a button, or a reason to have none.</summary>
public sealed partial class UnboundOperationTests
{
    private static readonly Dictionary<string, string> Reasons = new()
    {
        ["inputAimWeapon"] = "aims until the next press; players hold the button",
        ["inputAimPower"] = "aims until the next press; players hold the button",
        ["inputDrawRightWeapon"] = "the key for the grip parts a pair, and the wheel chooses for each hand",
        ["inputDrawLeftWeapon"] = "the key for the grip parts a pair, and the wheel chooses for each hand",
        ["inputEnableOrDisableGravityControl"] = "the key switches it with inputToggleGravityControl",
        ["inputSetWeaponsState"] = "whoever takes a turret's grips draws its weapons with them",
        ["inputStopOverrideControl"] = "the thing that is controlled answers to the button that ends it",
        ["inputShootWeaponOnPress"] = "for a second trigger that fires on and on; no weapon has one",
    };

    [Fact]
    public void WhateverAPlayerCanDoHasAButton()
    {
        using TestGame game = TestGame.Load("weapons");
        var components = new List<Component>();
        foreach (string vehicle in (string[])["armed-car", "gravity-car", "motorbike",
            "hoverboard", "hovercraft", "flyer", "jet", "rowing-boat", "steered-turret"])
        {
            game.Scene.Copy(game.Scene.Templates.Find(vehicle)!, new Vector3(200f, 0f, 0f), Quaternion.Identity)
                .GetInChildren(components, includeInactive: true);
        }

        var ofPlayer = new List<Component>();
        game["Game/Players/Player 1"].GetInChildren(ofPlayer, includeInactive: true);
        components.AddRange(ofPlayer);
        components.Add(game.Scene.Create("Taker").Add<overrideElementControlSystem>());
        // Inherited methods count too, and overloads fall together into one name.
        string[] offered = [.. components.Select(static component => component.GetType()).Distinct()
            .SelectMany(static type => type.GetMethods(BindingFlags.Public | BindingFlags.Instance))
            .Select(static method => method.Name).Where(static name => name.StartsWith("input", StringComparison.Ordinal)).Distinct()];
        // This name has no entry in Reasons, so the last comparison alone wouldn't notice if the
        // scan missed it.
        Assert.Contains("inputJump", offered);

        HashSet<string> bound = [.. Directory.EnumerateFiles(ContentFiles.FindFolder(), "*.json", SearchOption.AllDirectories)
            .SelectMany(static file => Operation().Matches(File.ReadAllText(file))).Select(static match => match.Groups[1].Value)];
        Assert.Equal(Reasons.Keys.Order(), offered.Where(name => !bound.Contains(name)).Order());
    }

    /// <summary>
    /// The name must run up to a closing quote: both "inputJump" and "some.inputJump" give
    /// inputJump, while inputJump followed by a space gives nothing.
    /// </summary>
    [GeneratedRegex(@"\b(input[A-Z]\w*)""")]
    private static partial Regex Operation();
}
