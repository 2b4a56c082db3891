/*
 * Measures the cost of a frame with a thousand bullets in flight. The constructor sets up the
 * boxes and bullets, places the bullets through CleanUp and runs one frame ahead of any RunEngine.
 * Each CleanUp moves the same bullets back to their places, so they can be reused as long as none
 * has hit anything.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>A thousand bullets in the air among four hundred boxes. They may take 2.5 ms of a frame.</summary>
internal sealed class ThousandBullets : Allowance
{
    private const int Count = 1000;

    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<projectileSystem> bullets = [];

    public ThousandBullets()
    {
        // The create call below is handed no scene, so this one has to be current first.
        scene.MakeCurrent();
        for (int i = 0; i < 400; i++)
        {
            SceneObject box = scene.Create("Box", new Vector3(((i % 20) * 3f) - 30f, 0f, (i / 20) * 3f));
            box.Add<BoxCollider>(static box => box.Size = new Vector3(1f, 6f, 1f));
        }

        SceneObject template = scene.Templates.Find("bullet")!;
        for (int i = 0; i < Count; i++)
        {
            projectileSystem bullet = projectileSystem.create(template, Vector3.Zero, Quaternion.Identity)!;
            bullet.setProjectileInfo(new projectileInfo { projectileSpeed = 150f, targetToDamageLayer = LayerMask.Everything });
            bullets.Add(bullet);
        }

        CleanUp();
        scene.Frame(FrameWithStep);
    }

    protected override double Seconds => 2.5e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);

    /// <summary>Back to the lanes between the boxes.</summary>
    public override void CleanUp()
    {
        if (bullets.Exists(static bullet => bullet.projectileUsed))
        {
            throw new InvalidOperationException("A bullet has hit something.");
        }

        for (int i = 0; i < Count; i++)
        {
            // Boxes stand every 3 units from x = -30, so -28.5 is midway between two. Bullet 45
            // gets x = 5 * 3 - 28.5 = -13.5, y = 2 * 0.1 - 2.5 = -2.3 and z = 3 * 5 = 15.
            bullets[i].Transform.Position = new Vector3(((i % 20) * 3f) - 28.5f, (i / 20 * 0.1f) - 2.5f, (i % 7) * 5f);
        }
    }
}
