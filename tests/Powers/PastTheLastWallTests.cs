/*
 * Takes away the wall or ceiling that a car, a crate or the character had for his ground, and
 * checks that he ends up on the world's floor with the world's up. The first test sets things on
 * the side of a wall and lifts them over its upper edge. The second has a car carry the player to
 * a ceiling and then destroys the car or turns its gravity back. Both first make sure that the
 * other up really held, since otherwise a fall would prove nothing.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whoever or whatever loses the ground that gave him another up falls as everybody does, whichever way he fell before.
/// </summary>
public sealed class PastTheLastWallTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>A wall to the right, for which a zone makes things fall to the right.</summary>
    private const string Place = """
        { "template": "daylight" },
        { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [300, 1, 300] } },
        { "template": "game" },
        { "name": "Wall", "position": [10.5, 6, 10], "solid": { "size": [1, 12, 20] } },
        { "template": "car", "name": "Car", "position": [-30, 0.45, 0] },
        { "template": "crate", "name": "Crate", "position": [-34, 0.45, 0] },
        """;

    [Theory]
    [InlineData("Car", false)]
    [InlineData("Car", true)]
    [InlineData("Crate", false)]
    [InlineData(Character, false)]
    public void WhatGoesOverTheEdgeOfItsWallComesDown(string what, bool isDriven)
    {
        using var game = TestGame.FromObjects(Place);
        game.Run(0.5);
        if (isDriven)
        {
            // He has to sit in the car before it is moved, so that he goes along to the wall.
            Moments.Find("sits in the car").Begin(game);
        }

        Transform thing = game[what].Transform;
        Rigidbody body = thing.Object.Get<Rigidbody>()!;
        thing.Object.Get<gravitySystem>()?.setNormal(-Vector3.UnitX);
        // The wall's face is at X = 10. The character's position is at his feet, so he goes close
        // to it; the others are placed by their middle and need 0.6. Their up points away from the
        // wall.
        thing.SetPose(new Vector3(what == Character ? 9.95f : 9.4f, 9f, 10f), Rotation.Look(Vector3.UnitY, -Vector3.UnitX));
        if (what != Character)
        {
            // Car and crate are given their pull towards the wall directly, while the character
            // has his from the normal set above.
            body.OwnGravity = new Vector3(9.81f, 0f, 0f);
        }

        game.Run(1);
        Assert.True(thing.Position.Y is > 8f and < 10f, $"it should stay on the wall, and is at {thing.Position}");
        // The wall ends at 12, so from about 9 this takes the thing to 14, past the edge, with its
        // sideways pull still on.
        thing.Position += new Vector3(0f, 5f, 0f);
        game.Run(9);
        Assert.True(thing.Position.Y is > -0.5f and < 3f && MathF.Abs(thing.Position.X) < 60f, $"it is at {thing.Position}");
        // Lying on the floor isn't enough: physics must also name the usual up for it, within
        // about 8 degrees.
        Assert.True(Vector3.Dot(game.Scene.Physics.UpOf(thing.Object), Vector3.UnitY) > 0.99f);
    }

    /// <summary>Nothing on a ceiling leads down again but the car that drove him up there.</summary>
    [Theory]
    [InlineData("it bursts", true, true)]
    [InlineData("it bursts", true, false)]
    [InlineData("it bursts", false, true)]
    [InlineData("it falls down", true, false)]
    [InlineData("it bursts in the loaded game", true, false)]
    public void WhoLosesHisGravityCarOnACeilingComesDown(string how, bool keepsUpOfCar, bool sitsInIt)
    {
        using var game = TestGame.LoadToSave("gravity-car");
        game.Run(0.5);
        playerController player = game.Get<playerController>(Character);
        vehicleGravityControl gravity = game.Get<vehicleGravityControl>("Car");
        // In the cases where he gets out on the ceiling this is true, so he keeps the car's up and
        // stands there head down.
        gravity.changeDriverGravityWhenGetsOff = keepsUpOfCar;
        game.Get<IKDrivingSystem>("Car/Seats").ejectPlayerWhenDestroyed = true;
        Moments.Find("sits in the car").Begin(game);
        game.Run(0.3);
        gravity.activateGravityPower(new Vector3(0f, 1f, 0.2f), Vector3.UnitX);
        // On its way the car may touch ground or be high up while still turning, so footing, rest
        // and height are asked for together.
        game.RunUntil(() => gravity.OnGround && !gravity.rotating && gravity.Transform.Position.Y > 9f, 10);
        game.Run(1);
        if (!sitsInIt)
        {
            game.Tap(KeyCode.E);
            game.Run(1.5);
            Assert.True(player.currentNormal.Y < -0.99f && player.playerOnGround, $"he stands at {player.Transform.Position}");
        }

        if (how == "it falls down")
        {
            // The car falls away while he stands beside it, so he loses what gave him his up
            // though nothing is destroyed.
            gravity.setCustomNormal(Vector3.UnitY);
        }
        else
        {
            if (how == "it bursts in the loaded game")
            {
                game.SaveAndLoad(atCheckpoint: true);
                game.Run(1);
                player = game.Get<playerController>(Character);
                Assert.True(player.currentNormal.Y < -0.99f && player.playerOnGround, $"loaded, he stands at {player.Transform.Position}");
            }

            game.Get<vehicleHUDManager>("Car").destroyVehicle();
        }

        game.Run(0.1);
        // His head is 1.7 from his feet along his up. If he were turned upright on the spot with
        // his feet at 11, it would be at 12.7, inside the ceiling.
        Assert.False(player.Transform.Position.Y + player.Transform.Up.Y * 1.7f > 11.75f, "he is in the slab");
        game.Run(6);
        Assert.True(player.currentNormal.Y > 0.99f && player.playerOnGround && player.Transform.Position.Y < 0.5f,
            $"he is at {player.Transform.Position}, his up {player.currentNormal}");
        // The fall from the ceiling must not kill him either.
        Assert.False(player.isPlayerDead());
    }
}
