/*
 * Builds a field of a hundred armed guards in two alternating factions and times one frame of
 * their fight. The constructor places them and lets 400 frames pass, RunEngine then advances the
 * same scene frame by frame, and CleanUp counts who still aims. The fight goes on from run to run,
 * so all of them share one lasting state.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>Fifty guards with pistols against fifty others, without end. They may take 10 ms of a frame.</summary>
internal sealed class ArmedFight : Allowance
{
    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<playerWeaponsManager> armed = [];

    public ArmedFight()
    {
        SceneObject ground = scene.Create("Ground", new Vector3(0f, -0.5f, 0f));
        ground.Add<BoxCollider>(box => box.Size = new Vector3(100f, 1f, 100f));
        scene.Copy(scene.Templates.Find("factions")!, Vector3.Zero, Quaternion.Identity);
        SceneObject guard = scene.Templates.Find("armed-guard")!;
        for (int i = 0; i < 100; i++)
        {
            SceneObject made = scene.Copy(
                guard, new Vector3(((i % 10) * 5f) - 22f, 0f, ((i / 10) * 4f) - 18f), Rotation.Euler(0f, i % 2 == 0 ? 90f : -90f, 0f));
            // Ten columns make odd and even numbers fall into alternate columns, so neighbours in
            // a row, five metres apart, are of different factions.
            made.Get<characterFactionManager>()!.factionName = i % 2 == 0 ? "Enemy" : "Friend";
            // Nobody may die, or the load would shrink with each run.
            made.Get<health>()!.invincible = true;
            armed.Add(made.Get<playerWeaponsManager>()!);
        }

        // Until they have seen each other and drawn.
        for (int i = 0; i < 400; i++)
        {
            scene.Frame(FrameWithStep);
        }
    }

    /// <summary>Shots bring shells, marks and sounds.</summary>
    public override bool MayAllocate => true;

    protected override double Seconds => 10e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);

    public override void CleanUp()
    {
        // Half of the hundred must be aiming, otherwise the measured time would be that of a
        // quieter scene.
        if (armed.Count(static weapons => weapons.isAimingWeapons()) < 50)
        {
            throw new InvalidOperationException("Hardly anybody fights: the others have less to do.");
        }
    }
}
