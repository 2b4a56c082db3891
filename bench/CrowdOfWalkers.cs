/*
 * Times a frame of a hundred characters who roam between low boxes. The constructor lays out
 * ground, boxes and walkers; RunEngine only advances the scene. The walking comes from the
 * Wandering component, which picks random goals and hands a move request to the playerController
 * in each frame.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>
/// A hundred characters walk about among boxes, each on the way to a place of its own, with physics and animation. They may take 1.5 ms of
/// a frame.
/// </summary>
internal sealed class CrowdOfWalkers : Allowance
{
    private const int Count = 100;

    private readonly Scene scene = new();

    public CrowdOfWalkers()
    {
        SceneObject ground = scene.Create("Ground", new Vector3(0f, -0.5f, 0f));
        ground.Add<BoxCollider>(box => box.Size = new Vector3(80f, 1f, 80f));
        for (int i = 0; i < 25; i++)
        {
            // Height and centre grow together: each box has its bottom at -0.2, and the tops stand
            // at 0.2, 0.4, 0.6 or 0.8 above the ground.
            SceneObject box = scene.Create("Box", new Vector3(((i % 5) * 10f) - 20f, 0.1f * (i % 4), ((i / 5) * 10f) - 20f));
            box.Add<BoxCollider>(shape => shape.Size = new Vector3(2f, 0.4f + (0.2f * (i % 4)), 2f));
        }

        SceneObject template = scene.Templates.Find("character")!;
        for (int i = 0; i < Count; i++)
        {
            SceneObject walker = scene.Copy(template, new Vector3(((i % 10) * 5f) - 22f, 0f, ((i / 10) * 5f) - 22f), Quaternion.Identity);
            walker.Get<playerController>()!.usedByAI = true;
            walker.Add<Wandering>();
        }
    }

    protected override double Seconds => 1.5e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);

    /// <summary>Walks or runs to one place after another.</summary>
    private sealed class Wandering : Component
    {
        private readonly AINavMeshMoveInfo request = new();
        /// <summary>
        /// Starts at zero, so everybody first heads for the middle of the field.
        /// </summary>
        private Vector3 goal;
        private float pace = 1f;

        protected internal override void OnFrame()
        {
            Vector3 way = (goal - Transform.Position) with { Y = 0f };
            // The small chance, about once in 333 frames, also frees a walker whom something keeps
            // from his goal.
            if (way.Length() < 1f || Scene.Random.Range(0f, 1f) < 0.003f)
            {
                goal = new Vector3(Scene.Random.Range(-25f, 25f), 0f, Scene.Random.Range(-25f, 25f));
                pace = Scene.Random.Range(0.3f, 1f);
            }

            // The way was worked out before a new goal was drawn, so the new direction counts from
            // the next frame on.
            request.moveInput = way.Normalized() * pace;
            Get<playerController>()!.Move(request);
        }
    }
}
