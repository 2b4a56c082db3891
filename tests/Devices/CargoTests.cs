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
        game.Run(4);
        (Transform Thing, Vector3 Place)[] cargo =
        [
            .. ((string[])["car", "crate", "pistol", "figure"]).Select(thing => game.Scene.FindPath($"{name} {thing}")).OfType<SceneObject>()
                .Select(thing => thing.GetInChildren<Rigidbody>()!.Transform).Select(thing => (thing, carrier.ToLocalPoint(thing.Position))),
        ];
        Assert.True(cargo.Length >= 3);
        float made = 0f;
        for (int i = 0; i < 1500; i++)
        {
            if (name == "Lift" && i % 600 == 0)
            {
                game.Get<simpleSwitch>($"Lift/Landing {(i % 1200 == 0 ? 2 : 1)}/Call/Use").activateDevice();
            }

            (Vector3 position, Quaternion turn) = (carrier.Position, carrier.Rotation);
            game.Frames(1);
            made += Vector3.Distance(position, carrier.Position) + Rotation.Angle(turn, carrier.Rotation);
            foreach ((Transform thing, Vector3 place) in cargo)
            {
                float slip = Vector3.Distance(place, carrier.ToLocalPoint(thing.Position));
                Assert.True(slip < 0.04f, $"{thing.Object.Path} slipped {slip} m in {i / 50} s");
            }
        }

        Assert.True(made > way, $"{name} made {made}");
    }
}
