namespace Tarnwick.Game;

/// <summary>Something worth a look, for characters within the trigger on the same object.</summary>
public sealed class headTrackTarget : Component
{
    /// <summary>Left out, it is this object.</summary>
    public Transform? targetToLook;
    public Vector3 positionOffset;

    /// <summary>Metres from the head.</summary>
    public float minDistanceToLook = 4f;
    public targetVisibilityTypes visibilityTypes;
    [NameOf<TagName>] public List<string> tagsToLocate = [];

    /// <summary>What hides it, if not what hides everything.</summary>
    public bool useCustomLayer;
    public LayerMask customLayer;
    public bool targetEnabled = true;

    public enum targetVisibilityTypes
    {
        /// <summary>Near enough is enough.</summary>
        None,

        /// <summary>Nothing may stand between.</summary>
        Raycast,
    }

    public void setEnableState(bool state) => targetEnabled = state;

    public void disableState() => targetEnabled = false;

    public Vector3 getLookPositon() =>
        targetToLook.IsAlive() ? targetToLook.Position + positionOffset : Transform.ToWorldPoint(positionOffset);

    /// <summary>Nobody has taken it or switched it off.</summary>
    internal bool isOffered => targetEnabled && IsRunning;

    public bool lookTargetVisible(Vector3 headPosition, LayerMask layer)
    {
        Vector3 place = getLookPositon();
        return isOffered && Vector3.Distance(headPosition, place) <= minDistanceToLook
            && (visibilityTypes == targetVisibilityTypes.None
                || !Physics.LookBetween(headPosition, place, out RayHit hit, useCustomLayer ? customLayer : layer)
                || hit.Collider.Object == Object);
    }

    protected override string? FindGap(NameScope level) =>
        tagsToLocate.Count == 0 ? "is looked at by nobody without `tagsToLocate`" : base.FindGap(level);

    protected override void OnTriggerEnter(Collider other) => findHead(other)?.checkHeadTrackTarget(this);

    protected override void OnTriggerExit(Collider other) => findHead(other)?.removeHeadTrackTarget(this);

    private headTrack? findHead(Collider other) => tagsToLocate.Contains(other.Tag) ? other.Object.Get<headTrack>() : null;
}
