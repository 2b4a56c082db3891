namespace Tarnwick.Game;

/// <summary>Which of several targets is meant: the nearest, or the one in the middle of the picture, and which part of it.</summary>
public sealed class targetRanking : ComponentPart<playerCamera>
{
    /// <summary>Chooses by the middle of the picture instead of by the way to the target.</summary>
    public bool getClosestToCameraCenter;
    public bool useMaxDistanceToCameraCenter;

    /// <summary>In pixels of a picture that is 720 high; how far the target is away counts too.</summary>
    public float maxDistanceToCameraCenter;
    public bool lookAtBodyPartsOnCharacters;
    public List<string> bodyPartsToLook = [];

    private bool originalUsemaxDistanceToCameraCenterValue;
    private float originalMaxDistanceToCameraCenterValue;

    /// <summary>Until the aim assist ends.</summary>
    public void setMaxDistanceToCameraCenter(bool useMaxDistance, float maxDistance)
    {
        useMaxDistanceToCameraCenter = useMaxDistance;
        maxDistanceToCameraCenter = maxDistance;
    }

    /// <summary>By how far they are from the middle of the picture.</summary>
    public int sortTargetsListToLookTransformByDistance(Transform a, Transform b) =>
        onScreen(a.Position).Length().CompareTo(onScreen(b.Position).Length());

    internal void begin()
    {
        originalUsemaxDistanceToCameraCenterValue = useMaxDistanceToCameraCenter;
        originalMaxDistanceToCameraCenterValue = maxDistanceToCameraCenter;
    }

    internal void forgetLimit() =>
        setMaxDistanceToCameraCenter(originalUsemaxDistanceToCameraCenterValue, originalMaxDistanceToCameraCenterValue);

    internal Transform? chooseBest(List<Transform> targets)
    {
        Transform? best = null;
        bool isByPicture = getClosestToCameraCenter || useMaxDistanceToCameraCenter;
        float bestDistance = useMaxDistanceToCameraCenter && !lookAtBodyPartsOnCharacters
            ? maxDistanceToCameraCenter : float.PositiveInfinity;
        foreach (Transform target in targets)
        {
            float distance = isByPicture
                ? fromCentre(targetSearch.aimPointOf(target).Position).Length() : Vector3.Distance(target.Position, Transform.Position);
            if (distance < bestDistance)
            {
                (best, bestDistance) = (target, distance);
            }
        }

        return best;
    }

    /// <summary>The point to look at: a listed part of a character, or its chest. None if that is too far from the middle.</summary>
    internal Transform? choosePart(Transform target)
    {
        if (lookAtBodyPartsOnCharacters && findBodyPart(target.Object) is { } part)
        {
            return part;
        }

        Transform aimPoint = targetSearch.aimPointOf(target);
        return lookAtBodyPartsOnCharacters && useMaxDistanceToCameraCenter && getClosestToCameraCenter
            && fromCentre(aimPoint.Position).Length() > maxDistanceToCameraCenter ? null : aimPoint;
    }

    /// <summary>Pixels from the middle of the player's picture.</summary>
    internal Vector2 onScreen(Vector3 place)
    {
        Vector3 seen = fromCentre(place);
        return new Vector2(seen.X, seen.Y);
    }

    /// <summary>The same, with the metres in front of the camera as the third.</summary>
    private Vector3 fromCentre(Vector3 place) => pictureCentre.wayTo(place, Owner.mainCamera!);

    /// <summary>The listed part that is nearest to the middle of the picture.</summary>
    private Transform? findBodyPart(SceneObject character)
    {
        Transform? best = null;
        float bestDistance = useMaxDistanceToCameraCenter ? maxDistanceToCameraCenter : float.PositiveInfinity;
        foreach (health.weakSpot spot in applyDamage.getCharacterWeakSpotList(character) ?? [])
        {
            if (!spot.spotTransform.IsAlive() || !bodyPartsToLook.Contains(spot.name))
            {
                continue;
            }

            float distance = fromCentre(spot.spotTransform.Position).Length();
            if (distance < bestDistance)
            {
                (best, bestDistance) = (spot.spotTransform, distance);
            }
        }

        return best;
    }
}
