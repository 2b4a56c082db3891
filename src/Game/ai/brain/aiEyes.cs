namespace Tarnwick.Game;

/// <summary>What the character can see: rays from its eyes that walls stop.</summary>
[ActsOnce]
public sealed class aiEyes : ComponentPart<findObjectivesSystem>
{
    private const float TurnSpeed = 10f;
    private const int MostFriendsInTheWay = 3;
    private const float PastSomebody = 0.7f;

    /// <summary>The eyes. They turn to whom the character looks at.</summary>
    public Transform? rayCastPosition;

    /// <summary>What stops the look at somebody who is suspected or spotted. Keep triggers off these layers.</summary>
    public LayerMask layerMask;

    /// <summary>Nobody is spotted through a wall.</summary>
    public bool checkRaycastToViewTarget = true;
    public LayerMask layerToCheckRaycastToViewTarget;

    /// <summary>Width of the field of view in degrees.</summary>
    public float visionRange = 90f;

    /// <summary>After <see cref="findObjectivesSystem.pauseAction"/> it looks all around for a while.</summary>
    public bool ignoreVisionRangeWhenGetUp;
    public float timeToIgnoreVisionRange = 1f;

    private double ignoresUntil = double.NegativeInfinity;
    private Quaternion gaze;
    private double gazeTime = double.NegativeInfinity;

    public bool ignoreVisionRangeActive => Time.Now <= ignoresUntil;

    /// <summary>Whether a free line leads from the eyes to the target.</summary>
    public bool checkIfTargetIsPhysicallyVisible(SceneObject target, bool checkingSuspect)
    {
        Vector3 from = rayCastPosition!.Position, way = (Owner.target.aimPointOf(target) - from).Normalized();

        // Friends don't hide anybody: whoever follows has his leader's back before him.
        for (int i = 0; i < MostFriendsInTheWay
            && Physics.Look(from, way, out RayHit hit, float.PositiveInfinity, layerToCheckRaycastToViewTarget); i++)
        {
            if (aiTarget.isPartOf(hit.Collider, target))
            {
                return true;
            }

            if (applyDamage.getCharacterOrVehicle(hit.Object)?.Get<characterFactionManager>() is not { } somebody
                || !Owner.faction.isCharacterFriendly(somebody.factionName))
            {
                return false;
            }

            from = hit.Point + (way * PastSomebody);
        }

        return false;
    }

    /// <summary>Turns the eyes softly; without a target they go back to straight ahead.</summary>
    public void lootAtTarget(Transform? objective) =>
        turnTo(objective.IsAlive() ? objective.Position - rayCastPosition!.Position : Transform.Forward);

    internal void watch(SceneObject target) => turnTo(Owner.target.aimPointOf(target) - rayCastPosition!.Position);

    internal void dazzle() => ignoresUntil = ignoreVisionRangeWhenGetUp ? Time.Now + timeToIgnoreVisionRange : ignoresUntil;

    /// <summary>The field is as wide above and below: somebody on a wall or a roof may stand high over his head.</summary>
    internal bool isInCone(SceneObject target) =>
        Maths.Angle(Transform.Forward, (target.Transform.Position - Transform.Position).OnPlane(Transform.Up)) < visionRange * 0.5f;

    internal bool see(SceneObject target) => restOn(target) == true;

    /// <summary>Whether the eyes rest on this very target; null when they look into the open.</summary>
    internal bool? restOn(SceneObject target) =>
        Physics.Look(rayCastPosition!.Position, rayCastPosition.Forward, out RayHit hit, float.PositiveInfinity, layerMask)
            ? aiTarget.isPartOf(hit.Collider, target) : null;

    /// <summary>
    /// The body turns after the eyes and takes them along. They go on from where they looked before, or both would overshoot in turns and
    /// the head would shake.
    /// </summary>
    private void turnTo(Vector3 way)
    {
        bool looksOn = Time.Since(gazeTime) < 2f * Time.Delta;
        gaze = Rotation.Slerp(looksOn ? gaze : rayCastPosition!.Rotation, Rotation.Look(way, Transform.Up), Time.Delta * TurnSpeed);
        gazeTime = Time.Now;
        rayCastPosition!.Rotation = gaze;
    }
}
