namespace Tarnwick.Game;

/// <summary>Finds what a player may want to look at.</summary>
public sealed class targetSearch : ComponentPart<playerCamera>
{
    public float maxDistanceToFindTarget;

    /// <summary>Targets need one of these tags, whichever way they are found.</summary>
    public List<string> tagToLookList = [];

    /// <summary>Looks around on these layers instead of through the whole scene. They also hide what is behind them.</summary>
    public bool useLayerToSearchTargets;
    public LayerMask layerToLook;
    public bool searchPointToLookComponents;
    public LayerMask pointToLookComponentsLayer;
    public bool lookOnlyIfTargetOnScreen;
    public bool checkObstaclesToTarget;

    /// <summary>Chooses by the middle of the picture instead of by the way to the target.</summary>
    public bool getClosestToCameraCenter;
    public bool useMaxDistanceToCameraCenter;

    /// <summary>In pixels; how far the target is away counts too.</summary>
    public float maxDistanceToCameraCenter;
    public bool lookAtBodyPartsOnCharacters;
    public List<string> bodyPartsToLook = [];

    private readonly List<Collider> around = [];
    private readonly List<SceneObject> candidates = [];
    private readonly List<SceneObject> points = [];
    private float originalMaxDistanceToFindTarget;
    private bool originalUsemaxDistanceToCameraCenterValue;
    private float originalMaxDistanceToCameraCenterValue;

    /// <summary>What the last search found.</summary>
    [NotLevelData]
    public List<Transform> targetsListToLookTransform { get; } = [];

    public void setMaxDistanceToFindTargetValue(float newValue) => maxDistanceToFindTarget = newValue;

    public void setOriginalmaxDistanceToFindTargetValue() => maxDistanceToFindTarget = originalMaxDistanceToFindTarget;

    /// <summary>Until the aim assist ends.</summary>
    public void setMaxDistanceToCameraCenter(bool useMaxDistance, float maxDistance)
    {
        useMaxDistanceToCameraCenter = useMaxDistance;
        maxDistanceToCameraCenter = maxDistance;
    }

    /// <summary>Takes the best target in a free view.</summary>
    public bool getClosestTargetToLook()
    {
        findCandidates();
        targetsListToLookTransform.Clear();
        foreach (SceneObject candidate in candidates)
        {
            if (isOpenToView(candidate))
            {
                targetsListToLookTransform.Add(candidate.Transform);
            }
        }

        if (chooseBest() is not { } best)
        {
            return false;
        }

        Owner.checkTargetToLookShader(best.Object);
        if (lookAtBodyPartsOnCharacters && findBodyPart(best.Object) is { } part)
        {
            Owner.setTargetToLook(part);
            return true;
        }

        Transform aimPoint = aimPointOf(best);
        bool isFar = lookAtBodyPartsOnCharacters && useMaxDistanceToCameraCenter && getClosestToCameraCenter
            && fromCentre(aimPoint.Position).Length() > maxDistanceToCameraCenter;
        Owner.setTargetToLook(isFar ? null : aimPoint);
        return !isFar;
    }

    /// <summary>Takes the nearest target in a view that stands in the level, and lists the others behind it.</summary>
    public bool getClosestTargetToLookOnLockedCamera()
    {
        lockedCameraSystem.cameraAxis view = Owner.currentLockedCameraAxisInfo!;
        findCandidates();
        targetsListToLookTransform.Clear();
        foreach (SceneObject candidate in candidates)
        {
            if (isReachable(candidate, Transform.Position + (Transform.Up * 0.5f))
                && (!view.lookOnlyIfTargetOnScreen || (Owner.mainCamera!.Sees(candidate.Transform.Position)
                    && (!view.lookOnlyIfTargetVisible || isReachable(candidate, Owner.mainCamera.Transform.Position)))))
            {
                targetsListToLookTransform.Add(candidate.Transform);
            }
        }

        if (targetsListToLookTransform.Count == 0)
        {
            return false;
        }

        // Stable: of two that are equally far, the first found stays first.
        Transform[] sorted = [.. targetsListToLookTransform.OrderBy(target => Vector3.DistanceSquared(target.Position, Transform.Position))];
        targetsListToLookTransform.Clear();
        targetsListToLookTransform.AddRange(sorted);
        Owner.checkTargetToLookShader(sorted[0].Object);
        Owner.setTargetToLook(aimPointOf(sorted[0]));
        return true;
    }

    /// <summary>By how far they are from the middle of the picture.</summary>
    public int sortTargetsListToLookTransformByDistance(Transform a, Transform b) =>
        onScreen(a.Position).Length().CompareTo(onScreen(b.Position).Length());

    internal void begin()
    {
        originalMaxDistanceToFindTarget = maxDistanceToFindTarget;
        originalUsemaxDistanceToCameraCenterValue = useMaxDistanceToCameraCenter;
        originalMaxDistanceToCameraCenterValue = maxDistanceToCameraCenter;
    }

    internal void forgetLimit() => setMaxDistanceToCameraCenter(originalUsemaxDistanceToCameraCenterValue, originalMaxDistanceToCameraCenterValue);

    /// <summary>The chest of a character; of other things, where they are.</summary>
    internal static Transform aimPointOf(Transform target) => applyDamage.getPlaceToShoot(target.Object).OrNull() ?? target;

    /// <summary>Pixels from the middle of the player's picture.</summary>
    internal Vector2 onScreen(Vector3 place)
    {
        Vector3 seen = fromCentre(place);
        return new Vector2(seen.X, seen.Y);
    }

    /// <summary>The same, with the metres in front of the camera as the third.</summary>
    private Vector3 fromCentre(Vector3 place)
    {
        Camera camera = Owner.mainCamera!;
        Vector3 seen = camera.ToViewport(place);
        Vector2 pixels = Scene.Screen.Size * new Vector2(camera.Viewport.Width, camera.Viewport.Height);
        return new Vector3((seen.X - 0.5f) * pixels.X, (seen.Y - 0.5f) * pixels.Y, seen.Z);
    }

    private void findCandidates()
    {
        candidates.Clear();
        points.Clear();
        if (useLayerToSearchTargets)
        {
            Physics.OverlapSphere(Transform.Position, maxDistanceToFindTarget, around, layerToLook);
            foreach (Collider collider in around)
            {
                candidates.Add(collider.Object);
            }
        }
        else
        {
            foreach (string tag in tagToLookList)
            {
                Scene.FindAllWithTag(tag, candidates);
            }

            candidates.RemoveAll(candidate => Vector3.Distance(candidate.Transform.Position, Transform.Position) >= maxDistanceToFindTarget);
        }

        findPoints();
        candidates.RemoveAll(candidate =>
            !(tagToLookList.Contains(candidate.Tag) || points.Contains(candidate)) || candidate == Owner.playerControllerGameObject);
    }

    private void findPoints()
    {
        if (!searchPointToLookComponents)
        {
            return;
        }

        Physics.OverlapSphere(Transform.Position, maxDistanceToFindTarget, around, pointToLookComponentsLayer);
        foreach (Collider collider in around)
        {
            if (collider.IsTrigger && collider.Object.Get<pointToLook>() is { } point)
            {
                points.Add(point.getPointToLookTransform().Object);
            }
        }

        candidates.AddRange(points);
    }

    private bool isOpenToView(SceneObject candidate)
    {
        Vector3 place = lookOnlyIfTargetOnScreen ? aimPointOf(candidate.Transform).Position : candidate.Transform.Position;
        return (!lookOnlyIfTargetOnScreen || Owner.mainCamera!.Sees(place))
            && (!checkObstaclesToTarget || isReachable(candidate, Owner.targets.lookOrigin));
    }

    /// <summary>Nothing but the target and whoever looks is on the way.</summary>
    private bool isReachable(SceneObject candidate, Vector3 from)
    {
        Vector3 target = candidate.Transform.Position + (candidate.Transform.Up * 0.5f);
        return !Physics.SegmentCast(target, from, out RayHit hit, layerToLook) || hit.Transform.IsAtOrBelow(candidate.Transform)
            || hit.Object == Owner.playerControllerGameObject;
    }

    private Transform? chooseBest()
    {
        Transform? best = null;
        float bestDistance = getClosestToCameraCenter && useMaxDistanceToCameraCenter && !lookAtBodyPartsOnCharacters
            ? maxDistanceToCameraCenter : float.PositiveInfinity;
        foreach (Transform target in targetsListToLookTransform)
        {
            float distance = getClosestToCameraCenter
                ? fromCentre(aimPointOf(target).Position).Length() : Vector3.Distance(target.Position, Transform.Position);
            if (distance < bestDistance)
            {
                (best, bestDistance) = (target, distance);
            }
        }

        return best;
    }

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
