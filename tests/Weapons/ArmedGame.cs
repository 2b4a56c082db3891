using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room `weapons` or another one with an armed character, and what that holds.</summary>
public sealed class ArmedGame : IDisposable
{
    private const string Character = "Game/Players/Player 1/Character";

    public ArmedGame(string room = "weapons")
    {
        Game = TestGame.Load(room);
        Game.Frames(2);
    }

    public TestGame Game { get; }

    public playerWeaponsManager Weapons => Player.weaponsManager!;

    /// <summary>Wherever he rides along.</summary>
    public playerController Player => field = field.IsAlive() ? field : Game.Get<playerController>(Character);

    /// <summary>Their names, in the order of their keys; empty if there is none.</summary>
    public string InHands => string.Join(" and ", Weapons.weaponsList.FindAll(static weapon => weapon.carryingWeapon)
        .ConvertAll(static weapon => weapon.getWeaponSystemName()));

    /// <summary>Those that aren't in their places: in the hands, or on the way there or back.</summary>
    public List<IKWeaponSystem> Out => Weapons.weaponsList.FindAll(static weapon =>
        weapon.carrying || weapon.carryingWeapon || weapon.moving);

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

    public void WaitForHands(string names) =>
        Game.RunUntil(() => InHands == names && !Weapons.weaponsAreMoving(), 5, $"{names} in the hands");

    /// <summary>Draws it and waits until both hands hold it.</summary>
    public void TakeUp(string name)
    {
        Draw(name);
        Game.RunUntil(() => !this[name].moving && this[name].isWeaponHandsOnPositionToAim(), 3);
        Game.Frames(2);
    }

    /// <summary>Turns the view, as a steady hand would, until somebody's chest is in its middle, or something lower.</summary>
    public void AimAt(string target, float height = 1.2f)
    {
        playerCamera rig = Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        for (int frame = 0; frame < 40; frame++)
        {
            Transform view = rig.getCameraTransform()!;
            Vector3 way = Game[target].Transform.Position + (Vector3.UnitY * height) - view.Position;
            Vector3 turn = Rotation.Look(way).ToEuler() - Rotation.Look(view.Forward).ToEuler();
            rig.Transform.Turn(Vector3.UnitY, turn.Y);
            rig.setLookAngleValue(rig.lookAngle + new Vector2(0f, MathF.IEEERemainder(turn.X, 360f)));
            Game.Frames(1);
        }
    }

    public void Dispose() => Game.Dispose();
}
