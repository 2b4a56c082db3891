/*
 * Finds one of two players by his save number and runs the game until he is in good order. Check
 * goes through its conditions in turn, from his freedom and stance to his camera, the sounds, his
 * health and his weapon. Each has a wait of its own, with a message that names the condition, the
 * player, his place and whoever has a claim on him.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>Two players in one game: where each of them is, and whether all is well with him.</summary>
internal static class Friends
{
    /// <summary>Metres to the end of the largest level.</summary>
    private const float EndOfWorld = 900f;

    /// <summary>Wherever he hangs: a zipline or a seat takes him away from his place.</summary>
    public static playerController Find(TestGame game, int player)
    {
        List<playerController> all = [];
        game.Scene.FindAll(all);
        // Those led by the computer are passed over, whatever number they have. A missing player
        // ends the test here, so callers needn't ask for null.
        return all.Find(one => !one.usedByAI && one.getPlayerSaveID() == player) ?? throw new XunitException($"player {player} is gone");
    }

    public static menuPause MenusOf(playerController who) => who.Get<playerStatesManager>()!.pauseManager!;

    /// <summary>He is free, upright and solid, sees himself, and his half of the screen shows what is so.</summary>
    public static void Check(TestGame game, int player)
    {
        playerController who = Find(game, player);
        playerCamera rig = who.getPlayerCameraManager()!;
        menuPause menus = MenusOf(who);
        Until("he is free",
            () => !who.isPlayerDead() && !menus.dead && !menus.gamePaused && !menus.playerMenuActive && !menus.usingDevice && who.canMove);
        // Taken once, when he is free: the waits for body, camera and view below measure against
        // this one direction.
        Vector3 up = who.currentNormal;
        Until("he is upright", () => who.isPlayerOnFFOrZeroGravityModeOn()
            || (Maths.Angle(who.Transform.Up, up) < 4f && Maths.Angle(rig.Transform.Up, up) < 4f));
        Until("he is solid", () => who.Get<CapsuleCollider>() is { IsTrigger: false, Enabled: true } && !who.mainRigidbody!.IsKinematic);
        Until("he is in the world", () => Maths.IsFinite(who.Transform.Position) && who.Transform.Position.Length() < EndOfWorld);
        Until("he sees himself", () => Vector3.Distance(rig.getCameraTransform()!.Position, who.Transform.Position + up) < 12f);
        // Width times height is the share of the screen: a half gives 0.5 and passes, the whole
        // gives 1 and doesn't.
        Until("he has half of the screen", () => rig.getMainCamera() is { IsRunning: true, Viewport: var part, Transform.Parent: not null }
            && part.Width * part.Height < 0.6f);
        Until("time passes and sounds", () => game.Scene.Time.Scale > 0f && !game.Scene.Audio.IsPaused);
        health life = who.healthManager!;
        Until("his health is shown",
            () => life.healthSlider is { Object.IsActive: true } bar && MathF.Abs(bar.Value - life.healthAmount) < 1.5f);
        Until("his weapon is shown", () => IsWeaponShown(who.weaponsManager!));

        // The message is put together before the wait begins, so it tells his place and his takers
        // as they were then.
        void Until(string what, Func<bool> condition) =>
            game.RunUntil(condition, 6,
                $"{what} (player {player} at {who.Transform.Position}, {who.claimed} by {string.Join(" and ", TakersOf(game, who))})");
    }

    public static List<Component> TakersOf(TestGame game, playerController who)
    {
        List<Component> all = [];
        game.Scene.FindAll(all);
        return all.FindAll(who.isOccupiedBy);
    }

    private static bool IsWeaponShown(playerWeaponsManager weapons)
    {
        // Nothing has to be shown while weapons are away, moving or in both hands, or for a gun
        // without this display, so that counts as well.
        if (!weapons.isUsingWeapons() || weapons.weaponsAreMoving() || weapons.usingDualWeapon
            || weapons.getCurrentWeaponSystem() is not { weaponSettings.useCanvasHUD: true } gun)
        {
            return true;
        }

        return weapons.weaponsHUD!.IsActive && weapons.currentWeaponNameText!.Value == gun.weaponSettings.Name
            && weapons.currentWeaponAmmoText!.Value == gun.getCurrentAmmoText();
    }
}
