/*
 * Casts a thousand rays from the origin through a thousand boxes strewn around it, once through
 * the engine's physics and once through the collision tree beneath. The tree is the one of the
 * engine's own scene, so both runs meet the same boxes, and the ratio shows what the engine adds
 * to a ray.
 */
using System.Numerics;
using Jitter2.Collision;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>Rays in all directions through a thousand boxes, against the same rays asked of the bare library.</summary>
internal sealed class RayThroughManyBoxes : Measurement
{
    private readonly Scene scene = new();
    private readonly DynamicTree tree;
    private readonly Vector3[] directions = new Vector3[1000];

    public RayThroughManyBoxes()
    {
        for (int i = 0; i < 1000; i++)
        {
            scene.Create("box", scene.Random.InSphere(40f)).Add<BoxCollider>();
            // Brought to length one, so that the 100 given to both casts is a distance, well
            // beyond the 40 within which the boxes are placed.
            directions[i] = scene.Random.InSphere(1f).Normalized();
        }

        scene.Frame(0.02);
        tree = scene.Physics.Library.DynamicTree;
    }

    public override double Limit => 2;

    public override void RunEngine()
    {
        foreach (Vector3 direction in directions)
        {
            scene.Physics.RayCast(Vector3.Zero, direction, out _, 100f, LayerMask.Of(0));
        }
    }

    public override void RunPlain()
    {
        foreach (Vector3 direction in directions)
        {
            tree.RayCast(Vector3.Zero, direction, 100f, null, null, out _, out _, out _);
        }
    }
}
