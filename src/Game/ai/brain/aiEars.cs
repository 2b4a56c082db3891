namespace Tarnwick.Game;

/// <summary>Goes and looks where a noise came from, and then back to what it did before.</summary>
[ActsOnce]
public sealed class aiEars : ComponentPart<findObjectivesSystem>
{
    /// <summary>Seconds after a chase in which noises go unheard.</summary>
    private const float DeafAfterChase = 2f;

    /// <summary>Seconds that it stands and looks, at the noise or as near as it gets.</summary>
    private const float LookSeconds = 3f;

    public bool canHearNoises = true;

    /// <summary>The surfaces on which something can have made a noise.</summary>
    public LayerMask layerToCheckNoises;
    public float raycastDistanceToCheckNoises = 2f;

    private readonly List<RayHit> below = [];
    private Transform? noise;
    private Vector3 lastPlace;
    private double standsSince;

    /// <summary>On the way to a noise, or standing there.</summary>
    private bool isCurious;

    public void checkNoisePosition(Vector3 noisePosition)
    {
        if (Owner.paused || !Owner.Enabled || Owner.alarm.onSpotted || Owner.company.partner.IsAlive() || !canHearNoises
            || Time.Now <= Owner.alarm.lastTimeSpotted + DeafAfterChase)
        {
            return;
        }

        Vector3 up = Physics.UpOf(Object);
        Physics.RayCastAll(noisePosition + up, -up, below, raycastDistanceToCheckNoises, layerToCheckNoises);
        below.Sort(static (one, other) => one.Distance.CompareTo(other.Distance));
        foreach (RayHit hit in below)
        {
            // Not what made the noise, but what it lies on.
            if (hit.Body is null or { IsKinematic: true })
            {
                noise = noise.OrNull() ?? Scene.Create("Empty Target Position Transform", Transform.Parent).Transform;
                noise.Position = hit.Point + (hit.Normal * 0.3f);
                isCurious = true;
                standsSince = Time.Now;
                Owner.playerControllerManager!.setCharacterStateIcon(Owner.suspicion.wonderingCharacterStateName);
                goThere(noise);
                return;
            }
        }
    }

    internal void forget() => isCurious = false;

    /// <summary>The place stands in the level, not on him.</summary>
    internal void leave() => noise.OrNull()?.Object.Destroy();

    /// <summary>Each frame, since the navigation lets go of a place once he is there.</summary>
    internal void look()
    {
        if (!isCurious)
        {
            return;
        }

        if (Vector3.Distance(Transform.Position, lastPlace) > 0.2f)
        {
            (lastPlace, standsSince) = (Transform.Position, Time.Now);
        }

        if (noise.IsAlive() && Time.Now < standsSince + LookSeconds)
        {
            goThere(noise);
        }
        else
        {
            giveUp();
        }
    }

    /// <summary>Back to what it did before.</summary>
    internal void giveUp()
    {
        if (isCurious)
        {
            isCurious = false;
            Owner.playerControllerManager!.disableCharacterStateIcon();
            Owner.navigation.removeTarget();
            Owner.alarm.goBack();
        }
    }

    private void goThere(Transform place)
    {
        Owner.navigation.setTarget(place);
        Owner.navigation.setTargetType(isFriendly: false, isObject: true);
        Owner.navigation.setPatrolState(false);
    }
}
