/*
 * Copies each template once, on its first use, and from then on moves that copy's particle systems
 * to the hit and emits a burst there.
 */
namespace Tarnwick.Game;

/// <summary>Dust and splinters: one emitter for each template, which goes wherever it is needed.</summary>
public sealed class impactParticles : ComponentPart<decalManager>
{
    private readonly Dictionary<SceneObject, List<ParticleSystem>> emitters = [];

    internal void emit(SceneObject template, Vector3 place, Vector3 normal)
    {
        if (!emitters.TryGetValue(template, out List<ParticleSystem>? systems))
        {
            SceneObject made = Scene.Copy(template, decalManager.decalParent());
            emitters[template] = systems = [];
            made.GetInChildren(systems);
            // Stopped and emptied, the copy shows nothing but the bursts emitted below.
            foreach (ParticleSystem system in systems)
            {
                system.Stop();
                system.Clear();
            }
        }

        foreach (ParticleSystem system in systems)
        {
            if (system.IsAlive())
            {
                // The up direction must not run along the normal: on level ground, where that is
                // (0, 1, 0), Forward replaces Up.
                system.Transform.SetPose(place + (normal * 0.03f), Rotation.Look(normal, MathF.Abs(normal.Y) > 0.9f ? Vector3.Forward : Vector3.Up));
                system.Emit(system.Burst);
            }
        }
    }
}
