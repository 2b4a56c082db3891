/*
 * Steps the same heap of a thousand boxes in two worlds: one behind the engine's scene, one made
 * directly with the physics library. The constructor builds both side by side from the same places
 * and lets them settle together. Each run first wakes the boxes of its world, then takes a step of
 * 0.02 seconds. CleanUp throws if either world has fewer than a thousand active bodies, since
 * sleeping boxes would spoil the comparison.
 */
using System.Numerics;
using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>
/// A frame with one step of a heap of a thousand boxes that never fall asleep, against the bare library with the same heap.
/// </summary>
internal sealed class StepOfManyBoxes : Measurement
{
    private const int Count = 1000;

    /// <summary>Until the heap lies still, so that every step costs the same.</summary>
    private const int StepsToSettle = 600;

    private readonly Scene scene = new();
    private readonly World world = new();

    public StepOfManyBoxes()
    {
        SceneObject floor = scene.Create("floor", new Vector3(0f, -0.5f, 0f));
        floor.Add<BoxCollider>().Size = new Vector3(100f, 1f, 100f);
        RigidBody plainFloor = world.CreateRigidBody();
        plainFloor.AddShape(new BoxShape(100f, 1f, 100f));
        plainFloor.Position = new Vector3(0f, -0.5f, 0f);
        // The floor's top lies at 0 in both worlds, and being static it doesn't fall with the
        // boxes.
        plainFloor.MotionType = MotionType.Static;
        for (int i = 0; i < Count; i++)
        {
            int layer = i / 100;
            // Ten layers of ten by ten, with gaps between the boxes and each layer shifted a
            // little. Box 237 is in layer 2 and starts at x = 7.8, y = 4, z = 3.36.
            var place = new Vector3((i % 10 * 1.1f) + (layer * 0.05f), 1f + (layer * 1.5f), (i / 10 % 10 * 1.1f) + (layer * 0.03f));
            SceneObject box = scene.Create("box", place);
            box.Add<BoxCollider>();
            box.Add<Rigidbody>();
            RigidBody plainBox = world.CreateRigidBody();
            plainBox.AddShape(new BoxShape(1f));
            plainBox.Position = place;
            plainBox.Friction = 0.6f;
        }

        // Both worlds take the same number of steps, 12 seconds of simulated time, so that neither
        // heap is further along than the other when the timing starts.
        for (int i = 0; i < StepsToSettle; i++)
        {
            RunEngine();
            RunPlain();
        }
    }

    public override double Limit => 1.3;

    public override TakenTime Time => TakenTime.OnWall;

    public override void RunEngine()
    {
        // Before every step, because a heap at rest would otherwise fall asleep and cost next to
        // nothing.
        KeepAwake(scene.Physics.Library);
        scene.Frame(0.02);
    }

    public override void RunPlain()
    {
        KeepAwake(world);
        world.Step(0.02f, multiThread: false);
    }

    public override void CleanUp()
    {
        if (scene.Physics.Library.RigidBodies.ActiveCount < Count || world.RigidBodies.ActiveCount < Count)
        {
            throw new InvalidOperationException("Some boxes sleep.");
        }
    }

    private static void KeepAwake(World library)
    {
        foreach (RigidBody body in library.RigidBodies.Elements)
        {
            // Leaves out the static floor, which has no motion to keep up.
            if (body.MotionType == MotionType.Dynamic)
            {
                body.SetActivationState(true);
            }
        }
    }
}
