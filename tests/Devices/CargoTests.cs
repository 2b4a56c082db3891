/*
 * Loads the cargo scene and checks that loose bodies hold their place on carriers that move. One
 * test measures each thing in the carrier's own space, where a thing that travels along reads as
 * still, and adds up the carrier's way, so that a carrier that doesn't move can't pass. The other
 * packs crates around a figure in the lift's cabin and asks for complete rest. Fifty frames count
 * as one second here.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>People trust moving things with whatever lies on them: a parked car, a crate, a pistol, somebody without life.</summary>
public sealed class CargoTests
{
    /// <param name="way">Metres that it makes, or degrees that it turns, in half a minute.</param>
    [Theory]
    [InlineData("Ferry", 25f)]
    [InlineData("Swing", 15f)]
    [InlineData("Wheel", 800f)]
    [InlineData("Table", 700f)]
    [InlineData("Lift/Cabin", 7f)]
    public void WhatLiesOnItKeepsItsPlace(string path, float way)
    {
        using var game = TestGame.Load("cargo");
        string name = path.Split('/')[0];
        Transform carrier = game[path].Transform;
        // Four seconds let the things settle before their places are taken, so that what they sink
        // or slide until then doesn't count as slip.
        game.Run(4);
        (Transform Thing, Vector3 Place)[] cargo =
        [
            .. ((string[])["car", "crate", "pistol", "figure"]).Select(thing => game.Scene.FindPath($"{name} {thing}"))
                .OfType<SceneObject>()
                .Select(thing => thing.GetInChildren<Rigidbody>()!.Transform)
                .Select(thing => (thing, carrier.ToLocalPoint(thing.Position))),
        ];
        // A thing that the scene lacks is skipped above, so this keeps the loop below from passing
        // with next to nothing to look at.
        Assert.True(cargo.Length >= 3);
        float made = 0f;
        for (int i = 0; i < 1500; i++)
        {
            // Frames 0 and 1200 call the lift to landing 2 and frame 600 calls it to landing 1,
            // which leaves it twelve seconds between calls.
            if (name == "Lift" && i % 600 == 0)
            {
                game.Get<simpleSwitch>($"Lift/Landing {(i % 1200 == 0 ? 2 : 1)}/Call/Use").activateDevice();
            }

            (Vector3 position, Quaternion turn) = (carrier.Position, carrier.Rotation);
            game.Frames(1);
            // Metres and degrees go into one sum: what only travels gathers metres, what only
            // turns about itself gathers degrees.
            made += Vector3.Distance(position, carrier.Position) + Rotation.Angle(turn, carrier.Rotation);
            foreach ((Transform thing, Vector3 place) in cargo)
            {
                float slip = Vector3.Distance(place, carrier.ToLocalPoint(thing.Position));
                Assert.True(slip < 0.04f, $"{thing.Object.Path} slipped {slip} m in {i / 50} s");
            }
        }

        Assert.True(made > way, $"{name} made {made}");
    }

    /// <summary>Somebody who falls between crates is held up by them, and quivers for a moment at most.</summary>
    [Fact]
    public void WhoIsWedgedInAFullLiftComesToRest()
    {
        using var game = TestGame.Load("cargo");
        Transform cabin = game["Lift/Cabin"].Transform;
        game.Run(0.1);
        game["Lift figure"].Transform.SetPose(cabin.Position + new Vector3(0f, 0.6f, 0f), Rotation.Euler(15f, 40f, 0f));
        foreach (Vector3 place in (Vector3[])[new(-0.62f, 0f, 0f), new(0.62f, 0f, 0f), new(0f, 0f, -0.62f), new(0f, 0f, 0.62f)])
        {
            // The two rows begin 0.05 m and 0.67 m above the cabin's origin, on four sides of the
            // figure, who was put at 0.6 m.
            for (int row = 0; row < 2; row++)
            {
                game.Scene.Copy(game["Lift crate"], null).Transform.Position = cabin.Position
                    + place + new Vector3(0f, 0.05f + (row * 0.62f), 0f);
            }
        }

        game.Run(6);
        List<Rigidbody> limbs = [];
        game["Lift figure"].GetInChildren(limbs);
        Assert.True(limbs.Find(static limb => limb.Object.Name == "Hips")!.Transform.Position.Y > 0.5f, "he lies on the ground");
        Vector3[] places = [.. limbs.Select(static limb => limb.Transform.Position)];
        for (int i = 0; i < 100; i++)
        {
            game.Frames(1);
            // There is no tolerance: a limb that still creeps by the least amount in one of these
            // hundred frames fails the test.
            Assert.Equal(places, limbs.Select(static limb => limb.Transform.Position));
        }
    }
}
