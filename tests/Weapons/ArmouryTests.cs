using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The counter of the training ground, where newcomers try each weapon.</summary>
public sealed class ArmouryTests
{
    [Fact]
    public void WhoWalksAlongTheCounterHasEachWeapon()
    {
        using var armed = new ArmedGame("training-ground");
        var lying = new List<pickUpObject>();
        armed.Game["Armoury"].GetInChildren(lying);
        lying.RemoveAll(static thing => thing.pickType != pickUpObject.pickUpType.weapon);
        Assert.Equal(9, lying.Count);
        foreach ((string name, Vector3 place) in lying.ConvertAll(static thing => (thing.secondaryString, thing.Transform.Position)))
        {
            armed.Player.Transform.Position = place + new Vector3(0f, -0.8f, 0.9f);
            armed.Game.RunUntil(() => armed[name]?.weaponEnabled == true, 2, $"{name} is taken");
        }
    }
}
