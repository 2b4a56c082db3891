/*
 * Times a hundred hits in one frame, one on each dummy, together with the frame that follows.
 * RunEngine strikes all dummies through applyDamage and then advances the scene. The constructor
 * does this fifty times beforehand, and CleanUp makes sure that the hits arrived and killed
 * nobody.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>A hundred dummies are hit in every frame, each time somewhere else. It may take 3 ms of a frame.</summary>
internal sealed class HurtDummies : Allowance
{
    /// <summary>Single hit points still count.</summary>
    private const float Endless = 1e6f;

    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<SceneObject> dummies = [];
    /// <summary>
    /// Moves the point of impact on with each run; all dummies are hit at the same height.
    /// </summary>
    private int frame;

    public HurtDummies()
    {
        scene.MakeCurrent();
        scene.Create("Ground", new Vector3(0f, -0.5f, 0f)).Add<BoxCollider>(static box => box.Size = new Vector3(100f, 1f, 100f));
        for (int i = 0; i < 100; i++)
        {
            SceneObject dummy = scene.Copy(scene.Templates.Find("dummy")!, new Vector3(i % 10 * 3f, 0f, i / 10 * 3f), Quaternion.Identity);
            dummy.Get<health>()!.healthAmount = Endless;
            dummy.Get<health>()!.advancedSettings.useWeakSpots = false;
            dummies.Add(dummy);
        }

        for (int i = 0; i < 50; i++)
        {
            RunEngine();
        }
    }

    protected override double Seconds => 3e-3;

    public override void RunEngine()
    {
        frame++;
        foreach (SceneObject dummy in dummies)
        {
            // The height goes from 0.3 to 1.6 above the dummy's position in 14 steps and starts
            // over: frame 13 gives 1.6, frame 14 gives 0.3, frame 15 gives 0.4.
            Vector3 place = dummy.Transform.Position + new Vector3(0f, 0.3f + (frame % 14 * 0.1f), 0f);
            applyDamage.checkHealth(null, dummy, 1f, Vector3.UnitZ, place, null, damageConstant: false, searchClosestWeakSpot: true);
        }

        scene.Frame(FrameWithStep);
    }

    public override void CleanUp()
    {
        // Health that still equals the starting value means that not one hit has counted.
        if (dummies.Exists(static dummy => dummy.Get<health>()!.dead || dummy.Get<health>()!.healthAmount >= Endless))
        {
            throw new InvalidOperationException("A dummy is dead, or was never hurt.");
        }
    }
}
