using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Where a car can fall down, it gets out again by its own wheels, however it stands there.</summary>
public sealed class TurningRoundTests
{
    /// <summary>Metres that count as out, and seconds in which a patient driver has managed it.</summary>
    private const float Away = 7f;
    private const double Patience = 24;

    /// <param name="level">A chapter with a buggy.</param>
    /// <param name="x">The middle of the place, which is open to the east and the west.</param>
    /// <param name="y">A little above its ground.</param>
    /// <param name="z">The same.</param>
    [Theory]
    [InlineData("long-road", 38f, 1.6f, 52.5f)]
    public void ACarGetsOutOfWhereItFell(string level, float x, float y, float z)
    {
        using var game = TestGame.Load(level);
        game.Run(0.5);
        SceneObject car = game["Buggy"];
        car.Get<vehicleHUDManager>()!.invincible = true;
        game.Get<IKDrivingSystem>("Buggy/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(0.5);
        List<string> stuck = [];
        for (float aside = -6f; aside <= 6f; aside += 3f)
        {
            for (float ahead = -2.5f; ahead <= 2.5f; ahead += 2.5f)
            {
                for (float turn = 0f; turn < 360f; turn += 45f)
                {
                    Vector3 place = new(x + aside, y, z + ahead);
                    if (!GetsOut(game, car.Get<Rigidbody>()!, place, turn))
                    {
                        stuck.Add($"from {place} at {turn}° to {car.Transform.Position} {car.Transform.Forward}");
                    }
                }
            }
        }

        Assert.True(stuck.Count == 0, $"{stuck.Count}\n{string.Join('\n', stuck)}");
    }

    /// <summary>He steers to where it is open, and changes between ahead and back wherever he can't go on.</summary>
    private static bool GetsOut(TestGame game, Rigidbody car, Vector3 place, float turn)
    {
        car.Transform.SetPose(place, Rotation.Euler(0f, turn, 0f));
        car.Velocity = car.AngularVelocity = Vector3.Zero;
        game.Run(0.3);
        Vector3 from = car.Transform.Position, last = from;
        bool isBack = false;
        double end = game.Passed + Patience;
        while (game.Passed < end && Vector3.Distance(from, car.Transform.Position) < Away)
        {
            Vector3 local = car.Transform.ToLocalDirection(car.Transform.Forward.X < 0f ? -Vector3.UnitX : Vector3.UnitX);
            KeyCode gear = isBack ? KeyCode.S : KeyCode.W;
            if (MathF.Abs(local.X) < 0.2f)
            {
                game.Hold(0.5, gear);
            }
            else
            {
                game.Hold(0.5, gear, local.X > 0f == isBack ? KeyCode.A : KeyCode.D);
            }

            isBack ^= Vector3.Distance(last, car.Transform.Position) < 0.15f;
            last = car.Transform.Position;
        }

        return game.Passed < end;
    }
}
