namespace Tarnwick.Game;

/// <summary>Finds what a player may want to look at.</summary>
public sealed class targetSearch : ComponentPart<playerCamera>
{
    private const double SecondsBetweenGlances = 0.5;

    /// <summary>Metres within which somebody beats the player, who can mean nobody else when he fires.</summary>
    private const float ArmsLength = 2.5f;

    public float maxDistanceToFindTarget;

    /// <summary>Targets need one of these tags, whichever way they are found.</summary>
    [NameOf<TagName>] public List<string> tagToLookList = [];

    /// <summary>Looks around on these layers instead of through the whole scene. They also hide what is behind them.</summary>
    public bool useLayerToSearchTargets;
    public LayerMask layerToLook;
    public bool searchPointToLookComponents;
    public LayerMask pointToLookComponentsLayer;
    public bool lookOnlyIfTargetOnScreen;
    public bool checkObstaclesToTarget;

    private readonly List<Collider> around = [];
    private readonly List<SceneObject> candidates = [];
    private readonly List<SceneObject> points = [];
    private readonly List<pointToLook> marked = [];
    private float originalMaxDistanceToFindTarget;
    private double nextGlance;
    private bool foundAtGlance;

    /// <summary>What the last search found.</summary>
    [NotLevelData]
    public List<Transform> targetsListToLookTransform { get; } = [];

    /// <summary>The key for it would find somebody to look at. Looks round now and then.</summary>
    internal bool seesAnybody
    {
        get
        {
            if (Time.Now >= nextGlance)
            {
                nextGlance = Time.Now + SecondsBetweenGlances;
                findCandidates();
                foundAtGlance = candidates.Exists(isOpenToView) || findAttacker() != null;
            }

            return foundAtGlance;
        }
    }

    public void setMaxDistanceToFindTargetValue(float newValue) => maxDistanceToFindTarget = newValue;

    public void setOriginalmaxDistanceToFindTargetValue() => maxDistanceToFindTarget = originalMaxDistanceToFindTarget;

    /// <summary>Takes the best target in a free view.</summary>
    public bool getClosestTargetToLook()
    {
        findCandidates();
        targetsListToLookTransform.Clear();
        foreach (SceneObject candidate in candidates)
        {
            if (isOpenToView(candidate) && Owner.targets.helpsWith(candidate.Transform.Position))
            {
                targetsListToLookTransform.Add(candidate.Transform);
            }
        }

        if ((Owner.ranking.chooseBest(targetsListToLookTransform) ?? findAttacker()) is not { } best)
        {
            return false;
        }

        Owner.outline.checkTargetToLookShader(best.Object);
        Owner.targets.setTargetToLook(Owner.ranking.choosePart(best));
        return Owner.targets.targetToLook != null;
    }

    /// <summary>Takes the nearest target in a view that stands in the level, and lists the others behind it.</summary>
    public bool getClosestTargetToLookOnLockedCamera()
    {
        lockedCameraSystem.cameraAxis view = Owner.lockedView.currentLockedCameraAxisInfo!;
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
        Transform[] sorted =
            [.. targetsListToLookTransform.OrderBy(target => Vector3.DistanceSquared(target.Position, Transform.Position))];
        targetsListToLookTransform.Clear();
        targetsListToLookTransform.AddRange(sorted);
        Owner.outline.checkTargetToLookShader(sorted[0].Object);
        Owner.targets.setTargetToLook(aimPointOf(sorted[0]));
        return true;
    }

    internal void begin() => originalMaxDistanceToFindTarget = maxDistanceToFindTarget;

    /// <summary>The chest of a character; of other things, where they are.</summary>
    internal static Transform aimPointOf(Transform target) => applyDamage.getPlaceToShoot(target.Object).OrNull() ?? target;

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

            candidates.RemoveAll(
                candidate => Vector3.Distance(candidate.Transform.Position, Transform.Position) >= maxDistanceToFindTarget);
        }

        findPoints();
        candidates.RemoveAll(candidate =>
            !(tagToLookList.Contains(candidate.Tag) || points.Contains(candidate)) || candidate == Owner.playerControllerGameObject
            || applyDamage.checkIfDead(candidate));
    }

    private void findPoints()
    {
        if (!searchPointToLookComponents)
        {
            return;
        }

        // There are few or none, and the ground within reach has triangles by the thousand.
        marked.Clear();
        Scene.FindAll(marked);
        foreach (pointToLook point in marked)
        {
            if (point.isWithin(Transform.Position, maxDistanceToFindTarget, pointToLookComponentsLayer))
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

    /// <summary>
    /// Whoever is shot at from beyond the picture's edge turns round to the nearest who does it. Whoever only fires is helped with one who
    /// beats him, and whom he sees.
    /// </summary>
    private Transform? findAttacker()
    {
        Transform? nearest = null;
        bool isHelping = Owner.targets.isHelping;
        float least = isHelping ? ArmsLength : float.PositiveInfinity;
        foreach (SceneObject candidate in candidates)
        {
            float distance = Vector3.Distance(candidate.Transform.Position, Transform.Position);
            if (distance < least && fightWatch.isAfter(candidate, Owner.playerControllerGameObject!)
                && (!isHelping || Owner.mainCamera!.Sees(aimPointOf(candidate.Transform).Position))
                && (!checkObstaclesToTarget || isReachable(candidate, Owner.targets.lookOrigin)))
            {
                (nearest, least) = (candidate.Transform, distance);
            }
        }

        return nearest;
    }

    /// <summary>Nothing but the target and whoever looks is on the way.</summary>
    private bool isReachable(SceneObject candidate, Vector3 from)
    {
        Vector3 target = candidate.Transform.Position + (candidate.Transform.Up * 0.5f);
        return !Physics.LookBetween(target, from, out RayHit hit, layerToLook) || hit.Transform.IsAtOrBelow(candidate.Transform)
            || hit.Object == Owner.playerControllerGameObject;
    }
}
