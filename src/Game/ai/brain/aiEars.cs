namespace Tarnwick.Game;

/// <summary>Goes and looks where a noise came from.</summary>
public sealed class aiEars : ComponentPart<findObjectivesSystem>
{
    /// <summary>Seconds after a chase in which noises go unheard.</summary>
    private const float DeafAfterChase = 2f;

    public bool canHearNoises = true;

    /// <summary>The surfaces on which something can have made a noise.</summary>
    public LayerMask layerToCheckNoises;
    public float raycastDistanceToCheckNoises = 2f;

    private readonly List<RayHit> below = [];
    private Transform? noise;

    public void checkNoisePosition(Vector3 noisePosition)
    {
        if (Owner.onSpotted || Owner.partner.IsAlive() || !canHearNoises || Time.Now <= Owner.lastTimeSpotted + DeafAfterChase || !Owner.Enabled)
        {
            return;
        }

        Physics.RayCastAll(noisePosition + Vector3.UnitY, -Vector3.UnitY, below, raycastDistanceToCheckNoises, layerToCheckNoises);
        below.Sort(static (one, other) => one.Distance.CompareTo(other.Distance));
        foreach (RayHit hit in below)
        {
            // Not what made the noise, but what it lies on.
            if (hit.Body is null or { IsKinematic: true })
            {
                noise = noise.OrNull() ?? Scene.Create("Empty Target Position Transform", Transform.Parent).Transform;
                noise.Position = hit.Point + (hit.Normal * 0.3f);
                Owner.navigation.setTarget(noise);
                Owner.navigation.setTargetType(isFriendly: false, isObject: true);
                Owner.navigation.setPatrolState(false);
                return;
            }
        }
    }
}
