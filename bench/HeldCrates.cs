/*
 * Times two hundred crates that are carried in circles, thrown and picked up again. Each crate has
 * a holder of its own and goes through a cycle of 100 frames, shifted by its number so that the
 * work spreads evenly. RunEngine changes the holds and then advances the scene, and CleanUp checks
 * that enough crates hang in the air.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>
/// Two hundred crates, each held by somebody who swings it about and now and then throws it and takes it again. They may take 0.5 ms of a
/// frame.
/// </summary>
internal sealed class HeldCrates : Allowance
{
    private const int Count = 200;

    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<Component> holders = [];
    private readonly List<SceneObject> crates = [];
    private readonly holdWay way = new();
    private int frame;

    public HeldCrates()
    {
        scene.MakeCurrent();
        scene.Create("Ground", new Vector3(0f, -0.5f, 0f)).Add<BoxCollider>(static box => box.Size = new Vector3(100f, 1f, 100f));
        SceneObject template = scene.Templates.Find("crate")!;
        for (int i = 0; i < Count; i++)
        {
            Vector3 place = Home(i);
            holders.Add(scene.Create("Holder", place).Add<Holder>());
            crates.Add(scene.Copy(template, place, Quaternion.Identity));
        }

        scene.Frame(FrameWithStep);
    }

    /// <summary>Who takes something says what is to happen when he loses it.</summary>
    public override bool MayAllocate => true;

    protected override double Seconds => 0.5e-3;

    public override void RunEngine()
    {
        frame++;
        for (int i = 0; i < Count; i++)
        {
            heldThing? held = heldThing.Of(crates[i]);
            // Two crates reach phase 0 in each frame. In frame 30 these are numbers 70 and 170.
            if (held != null && (frame + i) % 100 == 0)
            {
                held.letGo();
                // Only after letting go, when the crate is a free body again.
                crates[i].Get<Rigidbody>()!.AddForce(new Vector3(0f, 4f, 0f), ForceMode.VelocityChange);
            }
            else if (held != null || (frame + i) % 100 > 20)
            {
                held ??= heldThing.take(crates[i], holders[i], way, static () => { })!;
                (float sin, float cos) = MathF.SinCos((frame + i) * 0.05f);
                // A circle of radius 1 around homes that are 4 apart, so neighbouring places stay
                // at least 2 apart.
                held.place = Home(i) + new Vector3(sin, 0.5f, cos);
            }
        }

        scene.Frame(FrameWithStep);
    }

    public override void CleanUp()
    {
        // With 79 of 100 phases held, about 158 crates should be up at y = 2. The first hundred
        // frames are let off.
        if (frame > 100 && crates.Count(static crate => heldThing.Of(crate) != null && crate.Transform.Position.Y > 1f) < Count / 2)
        {
            throw new InvalidOperationException("Hardly any crate is held up.");
        }
    }

    private static Vector3 Home(int number) => new((number % 20 * 4f) - 38f, 1.5f, (number / 20 * 4f) - 18f);

    private sealed class Holder : Component;
}
