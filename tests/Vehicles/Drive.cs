using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A player beside a vehicle gets in and drives.</summary>
internal static class Drive
{
    /// <summary>Takes the driver's seat, and waits until the view has arrived there.</summary>
    public static T GetIn<T>(this TestGame game, string vehicle)
        where T : vehicleKind
    {
        game.Run(0.5);
        game.Tap(KeyCode.E);
        T kind = game.Get<T>(vehicle);
        game.RunUntil(() => kind.driving, atMost: 3);
        game.Run(0.5);
        return kind;
    }
}
