using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class BystanderTests
{
    /// <summary>
    /// Whoever only talks can't be beaten down, and a guard would strike at him for ever while the player stands beside them.
    /// </summary>
    [Theory]
    [InlineData("stolen-light", "Ada", "Sentry")]
    [InlineData("old-station", "Ira", "Station guard")]
    [InlineData("long-road", "Tam", "Watchman")]
    public void GuardsLeaveThoseAloneWhoOnlyTalk(string level, string talker, string guard)
    {
        using var game = TestGame.Load(level);
        Transform place = game[talker].Transform;
        game[guard].Transform.SetPose(
            place.Position + (place.Forward * 2f), place.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI));
        game.Run(4);
        Assert.False(game.Get<findObjectivesSystem>(guard).onSpotted);
    }
}
