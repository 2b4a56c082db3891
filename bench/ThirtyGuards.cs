/*
 * Measures the cost of a frame full of guards. The constructor builds a walled field and copies
 * thirty guards from a template into it, all in one scene that lives as long as the object.
 * RunEngine then advances that scene by one frame per call, so each run goes on from where the
 * last one left the guards. CleanUp puts nothing back; it only checks that the load is still
 * whole.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>
/// Thirty guards among walls: one half flees, the other sees, chases and strikes, without end. They may take 8 ms of a frame.
/// </summary>
internal sealed class ThirtyGuards : Allowance
{
    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<findObjectivesSystem> guards = [];

    public ThirtyGuards()
    {
        SceneObject ground = scene.Create("Ground", new Vector3(0f, -0.5f, 0f));
        ground.Add<BoxCollider>(box => box.Size = new Vector3(60f, 1f, 60f));
        for (int i = 0; i < 16; i++)
        {
            SceneObject wall = scene.Create("Wall", new Vector3(((i % 4) * 10f) - 15f, 1f, ((i / 4) * 10f) - 15f));
            wall.Add<BoxCollider>(box => box.Size = new Vector3(i % 2 == 0 ? 4f : 0.5f, 2f, i % 2 == 0 ? 0.5f : 4f));
        }

        // Who flees must not fall off the edge.
        for (int side = 0; side < 4; side++)
        {
            SceneObject border = scene.Create("Border");
            border.Transform.Rotation = Rotation.Euler(0f, side * 90f, 0f);
            border.Add<BoxCollider>(static box => (box.Centre, box.Size) = (new Vector3(0f, 4f, 30f), new Vector3(62f, 10f, 2f)));
        }

        scene.Copy(scene.Templates.Find("factions")!, Vector3.Zero, Quaternion.Identity);
        SceneObject guard = scene.Templates.Find("guard")!;
        for (int i = 0; i < 30; i++)
        {
            // Rows hold six, so the factions stand in alternating columns. Guard 7 gets x = 1 * 7
            // - 18 = -11 and z = 1 * 9 - 18 = -9, and as an odd one is a "Friend" that doesn't
            // flee.
            SceneObject made = scene.Copy(guard, new Vector3(((i % 6) * 7f) - 18f, 0f, ((i / 6) * 9f) - 18f), Quaternion.Identity);
            made.Get<characterFactionManager>()!.factionName = i % 2 == 0 ? "Enemy" : "Friend";
            made.Get<findObjectivesSystem>()!.avoidEnemies = i % 2 == 0;
            made.Get<health>()!.invincible = true;
            guards.Add(made.Get<findObjectivesSystem>()!);
        }
    }

    protected override double Seconds => 8e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);

    public override void CleanUp()
    {
        if (guards.Exists(static guard => guard.Transform.Position.Y < -1f))
        {
            throw new InvalidOperationException("A guard fell out of the world: the others have less to do.");
        }
    }
}
