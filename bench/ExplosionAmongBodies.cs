/*
 * Times a single explosion in the middle of a hundred bodies with health. RunEngine sets it off
 * without advancing the scene; time passes only in the constructor and in CleanUp. The constructor
 * also sets off one as a trial and checks that it hurt every body.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>An explosion hurts and throws a hundred bodies, half of them characters. It may take 1 ms.</summary>
internal sealed class ExplosionAmongBodies : Allowance
{
    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<health> hurt = [];

    /// <summary>Each hurts but once.</summary>
    private readonly List<SceneObject> grenades = [];
    /// <summary>
    /// Counts explosions and picks the grenade, modulo 256, so one comes round again only after 256
    /// explosions.
    /// </summary>
    private int thrown;

    public ExplosionAmongBodies()
    {
        scene.MakeCurrent();
        for (int i = 0; i < 256; i++)
        {
            grenades.Add(scene.Create("Grenade"));
        }

        for (int i = 0; i < 100; i++)
        {
            // The outermost bodies stand about 6.4 from the centre, well inside the radius of 20.
            SceneObject body = scene.Create("Body", new Vector3((i % 10) - 4.5f, 0f, (i / 10) - 4.5f));
            body.Tag = i % 2 == 0 ? "enemy" : "Untagged";
            body.Add<BoxCollider>(static box => box.Size = new Vector3(0.5f));
            // There is no ground here, so with gravity they would fall out of reach.
            body.Add<Rigidbody>(static rigid => rigid.UseGravity = false);
            // Far more than the damage of 1 for each explosion can use up in a measurement of
            // ordinary length.
            hurt.Add(body.Add<health>(static health => health.healthAmount = 1e6f));
        }

        scene.Frame(1 / 60.0);
        RunEngine();
        if (hurt.Exists(static one => one.healthAmount >= 1e6f))
        {
            throw new InvalidOperationException("The explosion missed somebody.");
        }
    }

    protected override double Seconds => 1e-3;

    /// <summary>
    /// The tiny force leaves the bodies practically in place, so later runs meet the same
    /// arrangement.
    /// </summary>
    public override void RunEngine()
    {
        SceneObject grenade = grenades[++thrown % grenades.Count];
        new explosion
        {
            centre = Vector3.Zero,
            radius = 20f,
            projectile = grenade,
            attacker = grenade,
            damage = 1f,
            throwsCharacters = true,
            forceOnVehicles = 1f,
            force = 1e-9f,
        }.goOff();
    }

    /// <summary>After a while nobody remembers them.</summary>
    public override void CleanUp()
    {
        for (int i = 0; i < 5; i++)
        {
            scene.Frame(0.1);
        }
    }
}
