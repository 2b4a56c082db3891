namespace Tarnwick.Game;

/// <summary>Dust and drops that feet raise.</summary>
public sealed class stepParticles : ComponentPart<footStepManager>
{
    public bool useFootParticles;

    /// <summary>A template with a <see cref="ParticleSystem"/>, whose burst is emitted.</summary>
    public SceneObject? footParticles;

    /// <summary>Surfaces with particles of their own get those.</summary>
    public bool useFootParticlesFromStates;

    internal void raise(footStep.footType side, stepSurfaces.footStepsLayer surface, float? waterLevel)
    {
        SceneObject? template = useFootParticlesFromStates && surface.useFootParticles ? surface.footParticles : footParticles;
        if (useFootParticles && template.IsAlive())
        {
            SceneObject? foot = side == footStep.footType.left ? Owner.leftFoot : Owner.rightFoot;
            Vector3 place = foot.IsAlive() && foot.IsActive ? foot.Transform.Position : Transform.Position;
            place.Y = waterLevel ?? place.Y;
            particleEmitters.Emit(template, footPrints.Parent(Scene), place, Transform.Up, Object);
        }
    }
}
