namespace Tarnwick.Game;

/// <summary>
/// Goes and looks where a noise came from, and then back to what it did before. Towards a shot far away it only looks, until one strikes
/// beside it.
/// </summary>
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

    /// <summary>Stands and looks to where somebody shoots far away.</summary>
    private bool isListening;

    private bool isDeaf => Owner.paused || !Owner.Enabled || Owner.alarm.onSpotted || Owner.company.partner.IsAlive() || !canHearNoises
        || Time.Now <= Owner.alarm.lastTimeSpotted + DeafAfterChase;

    public void checkNoisePosition(Vector3 noisePosition)
    {
        if (isDeaf)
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
                stopListening();
                isCurious = true;
                goThere(wonder(hit.Point + (hit.Normal * 0.3f)));
                return;
            }
        }
    }

    internal void checkFarShot(Vector3 place)
    {
        if (!isDeaf && !isCurious && !Owner.suspicion.checkingThreat)
        {
            isListening = true;
            Owner.navigation.setPatrolPauseState(true);
            Owner.navigation.lookAtTaget(true);
            wonder(place);
        }
    }

    /// <summary>Something struck beside him. Whoever has heard the shot knows where to look for who did it.</summary>
    internal void checkStrike(Vector3 place)
    {
        if (!isCurious)
        {
            checkNoisePosition(isListening && noise.IsAlive() ? noise.Position : place);
        }
    }

    /// <summary>Whoever was lured away goes on there in a loaded game.</summary>
    internal void write(savedValues kept)
    {
        if (isCurious && noise.IsAlive())
        {
            kept.put("noise", noise.Position);
        }
    }

    internal void tellAgain(savedValues kept)
    {
        if (kept.hasPlace("noise") && (Owner.comeback.goesOn || kept.isTrue(aiReturn.Stays)))
        {
            isCurious = true;
            goThere(wonder(kept.vector("noise")));
        }
    }

    internal void forget()
    {
        stopListening();
        isCurious = false;
    }

    /// <summary>The place stands in the level, not on him.</summary>
    internal void leave() => noise.OrNull()?.Object.Destroy();

    /// <summary>Each frame, since the navigation lets go of a place once he is there.</summary>
    internal void look()
    {
        if (isListening)
        {
            listen();
        }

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
        stopListening();
        if (isCurious)
        {
            isCurious = false;
            Owner.playerControllerManager!.disableCharacterStateIcon();
            Owner.navigation.removeTarget();
            Owner.alarm.goBack();
        }
    }

    private Transform wonder(Vector3 place)
    {
        noise = noise.OrNull() ?? Scene.Create("Empty Target Position Transform", Transform.Parent).Transform;
        noise.Position = place;
        standsSince = Time.Now;
        Owner.playerControllerManager!.setCharacterStateIcon(Owner.suspicion.wonderingCharacterStateName);
        return noise;
    }

    private void listen()
    {
        // Somebody in view is more than a noise.
        if (noise.IsAlive() && Time.Now < standsSince + LookSeconds && !Owner.suspicion.checkingThreat)
        {
            Owner.eyes.lootAtTarget(noise);
        }
        else
        {
            stopListening();
        }
    }

    private void stopListening()
    {
        if (isListening)
        {
            isListening = false;
            Owner.navigation.setPatrolPauseState(false);
            Owner.navigation.lookAtTaget(false);
            Owner.playerControllerManager!.disableCharacterStateIcon();
        }
    }

    private void goThere(Transform place)
    {
        Owner.navigation.setTarget(place);
        Owner.navigation.setTargetType(isFriendly: false, isObject: true);
        Owner.navigation.setPatrolState(false);
    }
}
