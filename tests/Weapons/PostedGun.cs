/*
 * Sets up a gun with one or more muzzles in a ShotLane and lets a test pull its trigger. The
 * constructor fills in the settings, gives the caller's change the last word, then aims and runs a
 * frame, so the gun can fire as soon as it returns. Disposing of it disposes of the lane.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A weapon without a character that stands in an empty hall and fires along z.</summary>
public sealed class PostedGun : IDisposable
{
    public PostedGun(Action<playerWeaponSystem.weaponInfo>? change = null, int muzzles = 1)
    {
        SceneObject post = Lane.Scene.Create("Gun", new Vector3(0f, 1f, 0f));
        Weapon = post.Add<playerWeaponSystem>(weapon =>
        {
            weapon.layer = LayerMask.Everything;
            weapon.weaponProjectile = Lane.Scene.Templates.Find("bullet");
            playerWeaponSystem.weaponInfo settings = weapon.weaponSettings;
            settings.copyShot(ShotLane.Shot());
            (settings.projectilesPerShoot, settings.fireRate, settings.clipSize, settings.remainAmmo) = (1, 0.1f, 30, 45);
            for (int i = 0; i < muzzles; i++)
            {
                settings.projectilePosition.Add(Lane.Scene.Create("Muzzle", post.Transform).Transform);
            }

            change?.Invoke(settings);
        });
        Weapon.setWeaponAimState(true, false);
        Game.Frames(1);
    }

    /// <summary>
    /// Initialised before the constructor's body runs, which already builds the gun in this scene.
    /// </summary>
    public ShotLane Lane { get; } = new();

    public TestGame Game => Lane.Game;

    public playerWeaponSystem Weapon { get; }

    public playerWeaponSystem.weaponInfo Settings => Weapon.weaponSettings;

    /// <summary>
    /// Zero also when there is no "Shots" object; inactive shots below it aren't counted.
    /// </summary>
    public int ShotsInTheAir => Lane.Scene.FindObject("Shots")?.Transform.ChildList.Count(static shot => shot.Object.IsActive) ?? 0;

    public void Press() => Weapon.shootWeapon(true, true);

    /// <summary>Holds the trigger for so many seconds.</summary>
    public void Hold(double seconds)
    {
        // Any positive time gives at least one press; zero gives none.
        for (double passed = 0; passed < seconds; passed += Game.FrameLength)
        {
            Press();
            Game.Frames(1);
        }
    }

    public void Dispose() => Lane.Dispose();
}
