/*
 * Drives vehicles at steep banks under full gas and checks how high they get, whether they stick
 * there and where the camera looks. The tests build their own small scene from JSON text, seat
 * Player 1 through setDriverExternally, press W without letting go and then read the rigid body or
 * the main camera. The order of calls matters: the scene runs for a moment so that things settle,
 * then the driver is seated, and the key goes down last.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SteepGroundTests
{
    /// <summary>A bank grows steeper and steeper, as at the foot of a cliff, and somebody runs up it at 80 km/h.</summary>
    [Theory]
    [InlineData("car", 36f, true)]
    [InlineData("car", 62f, false)]
    [InlineData("motorbike", 36f, true)]
    [InlineData("motorbike", 62f, false)]
    [InlineData("hovercraft", 25f, true)]
    [InlineData("hovercraft", 62f, false)]
    [InlineData("hoverboard", 62f, false)]
    public void ARunUpCarriesAVehicleUpAHillButUpNoCliff(string template, float angle, bool getsUp)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [200, 1, 100], "material": "concrete" } },
            { "template": "{{template}}", "name": "It", "position": [0, 0.6, 20] },
            { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
            """);
        var foot = new Vector3(0f, 0f, 50f);
        // For 36° the sections slope 6, 12, 18, 24, 30 and 36 degrees: five short ones of 2.5 m,
        // then a face of 30 m.
        for (int i = 1; i <= 6; i++)
        {
            (float slope, float length) = (angle * i / 6f, i < 6 ? 2.5f : 30f);

            // Each begins in the one before: a hull would bump into its edge.
            BoxCollider bank = game.Scene.Wall(Vector3.Zero, new Vector3(60f, 1f, length + 2f), "Bank");
            bank.Transform.Rotation = Rotation.Euler(-slope, 0f, 0f);
            // foot runs along the upper surface. A short section's box is 4.5 m long with its
            // centre 0.25 m past foot, so it reaches from 2 m before foot to 2.5 m after it. Half
            // the thickness is taken off along Up, which brings the top face, not the middle,
            // through foot.
            bank.Transform.Position = foot + (bank.Transform.Forward * ((length * 0.5f) - 1f)) - (bank.Transform.Up * 0.5f);
            foot += bank.Transform.Forward * length;
        }

        game.Run(0.5);
        game.Get<IKDrivingSystem>("It/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(1);
        Rigidbody body = game.Get<Rigidbody>("It");
        // 22 m/s is about 79 km/h. The vehicle started at Z 20, so 30 m of flat floor lie before
        // the first section.
        body.Velocity = body.Transform.Forward * 22f;
        game.Scene.Input.Press(KeyCode.W);
        float highest = 0f;
        for (int i = 0; i < 250; i++)
        {
            game.Frames(1);
            highest = MathF.Max(highest, body.Transform.Position.Y);
        }

        // The limits follow from the bank. At 62° the five short sections end about 6.2 m up, so
        // staying below 6 means the last face wasn't climbed. At 36° that face runs from 3.8 to 21
        // m, and at 25° it ends near 15 m, so 12 is well up either.
        Assert.True(getsUp ? highest > 12f : highest < 6f && body.Transform.Position.Y < 5f, $"{highest}, at last {body.Transform.Position}");
    }

    /// <summary>Neither engine nor tyres hold a car there for ever that brushed the bank: it comes down to where it can drive.</summary>
    [Theory]
    [InlineData(46f, 20f)]
    [InlineData(46f, 45f)]
    [InlineData(43f, 20f)]
    [InlineData(43f, 45f)]
    public void UnderFullGasNobodyHangsOnABank(float slope, float heading)
    {
        using TestGame game = TestGame.FromObjects("""
            { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [200, 1, 100], "material": "concrete" } },
            { "name": "Bank", "solid": { "size": [200, 1, 60], "material": "concrete" } },
            { "template": "car", "name": "It", "position": [0, 0.6, -20] },
            { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
            """);
        Transform bank = game["Bank"].Transform;
        bank.Rotation = Rotation.Euler(-slope, 0f, 0f);
        // Puts the top face through the origin: the 60 m slab reaches from 5 m below the floor
        // line to 55 m up the slope.
        bank.Position = (bank.Forward * 25f) - (bank.Up * 0.5f);
        game.Run(0.3);
        game.Get<IKDrivingSystem>("It/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        Transform car = game["It"].Transform;
        // Six metres up the slope, about 4.3 m high at 46°. The heading is multiplied on the
        // right, so it turns the car about the bank's own normal and the wheels stay flat on it.
        car.SetPose((bank.Forward * 6f) + (bank.Up * 0.1f), bank.Rotation * Rotation.Euler(0f, heading, 0f));
        game.Get<Rigidbody>("It").Velocity = Vector3.Zero;
        game.Scene.Input.Press(KeyCode.W);
        float still = 0f, longest = 0f;
        for (int i = 0; i < 250; i++)
        {
            game.Frames(1);
            // One frame at 0.5 m/s or more sets the count back to zero, so longest is the longest
            // unbroken standstill. The limit of 1.2 s equals 60 frames and leaves room for the
            // halt between rolling up and rolling down.
            still = game.Get<Rigidbody>("It").Velocity.Length() < 0.5f ? still + 0.02f : 0f;
            longest = MathF.Max(longest, still);
        }

        Assert.InRange(longest, 0f, 1.2f);
    }

    /// <summary>And doesn't look straight down on its roof.</summary>
    [Theory]
    [InlineData("car", 34f)]
    [InlineData("car", -34f)]
    [InlineData("hovercraft", 30f)]
    public void OnABankOneSeesTheWayAhead(string template, float slope)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "name": "Bank", "position": [0, 0, 0], "rotation": [{{-slope}}, 0, 0], "solid": { "size": [200, 1, 400], "material": "concrete" } },
            { "template": "{{template}}", "name": "It", "position": [0, 1.4, 0], "rotation": [{{-slope}}, 0, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [-10, 0.8, 0] } } }
            """);
        game.Run(0.2);
        game.Get<IKDrivingSystem>("It/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(2.5);
        Vector3 look = game.Scene.Rendering.MainCamera!.Transform.Forward, ground = game["Bank"].Transform.Up;
        // Measured against the bank's normal, so one range serves uphill and downhill. Zero looks
        // along the slope, and an angle of 110° gives 20, which is 20° down towards it. Allowed
        // are 8° up to 28° down.
        Assert.InRange(Maths.Angle(look, ground) - 90f, -8f, 28f);
    }
}
