namespace Tarnwick.Game;

/// <summary>Dust and splinters: the scene has one emitter for each template, which goes wherever it is needed.</summary>
internal sealed class particleEmitters
{
    private readonly Dictionary<SceneObject, List<ParticleSystem>> emitters = [];

    /// <summary>Emits the template's burst along the normal.</summary>
    /// <param name="source">The particles fall as this does.</param>
    public static void Emit(SceneObject template, Transform parent, Vector3 place, Vector3 normal, SceneObject source)
    {
        foreach (ParticleSystem system in template.Scene.SingleOfLevel<particleEmitters>().Find(template, parent))
        {
            system.Transform.SetPose(
                place + (normal * 0.03f), Rotation.Look(normal, MathF.Abs(normal.Y) > 0.9f ? Vector3.Forward : Vector3.Up));
            system.Up = template.Scene.Physics.UpOf(source);
            system.Emit(system.Burst);
        }
    }

    private List<ParticleSystem> Find(SceneObject template, Transform parent)
    {
        if (!emitters.TryGetValue(template, out List<ParticleSystem>? systems) || !systems.TrueForAll(static system => system.IsAlive()))
        {
            emitters[template] = systems = [];
            template.Scene.Copy(template, parent).GetInChildren(systems);
            foreach (ParticleSystem system in systems)
            {
                system.Stop();
                system.Clear();
            }
        }

        return systems;
    }
}
