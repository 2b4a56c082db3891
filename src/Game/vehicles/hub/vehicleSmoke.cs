namespace Tarnwick.Game;

/// <summary>A damaged vehicle smokes and burns, the more the worse it is.</summary>
public sealed class vehicleSmoke : ComponentPart<vehicleHUDManager>
{
    /// <summary>Fire and smoke, as particle effects on this object and below it.</summary>
    public SceneObject? damageParticles;

    /// <summary>Percent of the health at which it begins.</summary>
    public float healthPercentageDamageParticles = 40f;

    private readonly List<(ParticleSystem Effect, float Size, float Emission)> effects = [];

    internal void prepare()
    {
        if (damageParticles.IsAlive())
        {
            List<ParticleSystem> found = [];
            damageParticles.GetInChildren(found, includeInactive: true);
            found.ForEach(effect => effects.Add((effect, effect.StartSize, effect.Emission)));
            found.ForEach(static effect => effect.Object.SetActive(false));
        }
    }

    internal void follow()
    {
        float threshold = Owner.hull.maxhealthAmount * healthPercentageDamageParticles / 100f;
        bool burns = Owner.hull.healthAmount > 0f && Owner.hull.healthAmount <= threshold;
        float strength = burns ? 1f - (0.6f * Owner.hull.healthAmount / threshold) : 0f;
        foreach ((ParticleSystem effect, float size, float emission) in effects)
        {
            if (!effect.IsAlive())
            {
                continue;
            }

            effect.Loops = burns;
            if (burns)
            {
                effect.StartSize = size * strength;
                effect.Emission = emission * strength;
                effect.Object.SetActive();
                if (!effect.IsPlaying)
                {
                    effect.Play();
                }
            }
            else
            {
                // What is in the air goes on its way.
                effect.Stop();
            }
        }
    }
}
