using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room `weapons`, and what the character in it holds.</summary>
public sealed class ArmedGame : IDisposable
{
    private const string Character = "Game/Players/Player 1/Character";

    public ArmedGame()
    {
        Game = TestGame.Load("weapons");
        Game.Frames(2);
    }

    public TestGame Game { get; }

    public playerWeaponsManager Weapons => Game.Get<playerWeaponsManager>(Character);

    public playerController Player => Game.Get<playerController>(Character);

    /// <summary>Their names, in the order of their keys; empty if there is none.</summary>
    public string InHands => string.Join(" and ", Weapons.weaponsList.FindAll(static weapon => weapon.isPlayerCarringWeapon())
        .ConvertAll(static weapon => weapon.getWeaponSystemName()));

    /// <summary>Those that aren't in their places: in the hands, or on the way there or back.</summary>
    public List<IKWeaponSystem> Out => Weapons.weaponsList.FindAll(static weapon =>
        weapon.carrying || weapon.isPlayerCarringWeapon() || weapon.isWeaponMoving());

    public IKWeaponSystem this[string name] => Weapons.getIKWeaponSystem(name)!;

    public void Own(params string[] names)
    {
        foreach (IKWeaponSystem weapon in Weapons.weaponsList)
        {
            weapon.setWeaponEnabledState(names.Contains(weapon.getWeaponSystemName()));
        }

        Weapons.setFirstWeaponWithLowerKeyNumber();
    }

    public void Draw(string name)
    {
        Weapons.selectWeaponByName(name, true);
        WaitForHands(name);
    }

    public void WaitForHands(string names) => Game.RunUntil(() => InHands == names && !Weapons.weaponsAreMoving(), 5, $"{names} in the hands");

    public void Dispose() => Game.Dispose();
}
