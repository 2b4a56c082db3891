using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>
/// Two rifles fire in every frame at walls ten metres away: 120 shots a second with flashes, shells and marks. They may take 1 ms
/// of a frame, and the scene must not grow.
/// </summary>
internal sealed class SteadyFire : Allowance
{
    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<playerWeaponSystem> rifles = [];
    private readonly int objects;

    public SteadyFire()
    {
        scene.MakeCurrent();
        scene.Copy(scene.Templates.Find("surfaces")!, Vector3.Zero, Quaternion.Identity);
        for (int i = 0; i < 2; i++)
        {
            SceneObject wall = scene.Create("Wall", new Vector3(i * 20f, 0f, 10f));
            wall.Add<BoxCollider>(static box => box.Size = new Vector3(8f, 8f, 1f));
            wall.Add<decalTypeInformation>(static surface => surface.impactDecalIndex = 1);
            SceneObject weapon = scene.Copy(scene.Templates.Find("weapon-rifle")!, new Vector3(i * 20f, 1f, 0f), Quaternion.Identity);
            playerWeaponSystem rifle = weapon.GetInChildren<playerWeaponSystem>()!;
            rifle.setWeaponAimState(true, false);
            rifle.weaponSettings.fireRate = 0f;
            rifle.weaponSettings.weaponUsesAmmo = false;

            // Its bolt would hold it back.
            rifle.weaponSettings.useFireAnimation = false;
            rifles.Add(rifle);
        }

        // Everything that is used again must have been made once: marks, shells, sounds.
        for (int i = 0; i < 1000; i++)
        {
            RunEngine();
        }

        objects = CountObjects();
    }

    protected override double Seconds => 1e-3;

    public override void RunEngine()
    {
        foreach (playerWeaponSystem rifle in rifles)
        {
            rifle.shootWeapon(isThirdPersonView: true, shootAtKeyDown: true);
        }

        scene.Frame(FrameWithStep);
    }

    public override void CleanUp()
    {
        if (objects > 0 && CountObjects() != objects)
        {
            throw new InvalidOperationException($"The scene went from {objects} to {CountObjects()} objects.");
        }
    }

    private int CountObjects()
    {
        List<Transform> all = [];
        foreach (Transform root in scene.Roots)
        {
            root.Object.GetInChildren(all, includeInactive: true);
        }

        return all.Count;
    }
}
