/*
 * Checks that two lamps hand the light over in time, and that a timedLamp without a lamp reports
 * an error with its object's name.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class TimedLampTests
{
    [Fact]
    public void LampsLightEachOtherInTurn()
    {
        using var game = TestGame.Load("timed-lamps");
        // The checks at 1.9 and 2.1 seconds enclose the change, so it may come neither early nor
        // late.
        game.Run(1.9);
        Assert.True(game.Get<Light>("Left/Lamp").Enabled);
        Assert.False(game.Get<Light>("Right/Lamp").Enabled);

        game.Run(0.2);
        Assert.False(game.Get<Light>("Left/Lamp").Enabled);
        Assert.True(game.Get<Light>("Right/Lamp").Enabled);
    }

    [Fact]
    public void WithoutALampItSaysSo()
    {
        using var game = TestGame.FromText("""{ "objects": [ { "name": "Broken", "timedLamp": {} } ] }""");
        game.ExpectError("Broken: timedLamp has no lamp", () => game.Get<timedLamp>("Broken").turnOn());
    }
}
