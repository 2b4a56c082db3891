namespace Tarnwick.Game;

/// <summary>Worth a look: whoever comes into its trigger turns the head to it.</summary>
public sealed class headTrackTarget : Zone<headTrack>
{
    /// <summary>What is looked at; else the object itself.</summary>
    public Transform? targetToLook;
    public Vector3 positionOffset;
    public float minDistanceToLook = 4f;
    public targetVisibilityTypes visibilityTypes;

    /// <summary>Tags of those who look.</summary>
    public List<string> tagsToLocate = [];

    /// <summary>Something else hides it than what hides other targets.</summary>
    public bool useCustomLayer;
    public LayerMask customLayer;
    public bool targetEnabled = true;

    public enum targetVisibilityTypes
    {
        None = 0,
        Raycast = 1,
    }

    public void setEnableState(bool state) => targetEnabled = state;

    public void disableState() => targetEnabled = false;

    public Vector3 getLookPositon() =>
        targetToLook.IsAlive() ? targetToLook.Position + positionOffset : Transform.ToWorldPoint(positionOffset);

    public bool lookTargetVisible(Vector3 headPosition, LayerMask layer)
    {
        Vector3 way = getLookPositon() - headPosition;
        float distance = way.Length();
        if (!targetEnabled || distance > minDistanceToLook)
        {
            return false;
        }

        return visibilityTypes == targetVisibilityTypes.None || distance < 0.01f
            || !Physics.RayCast(headPosition, way / distance, out RayHit hit, distance, useCustomLayer ? customLayer : layer)
            || hit.Object.Transform.IsAtOrBelow(Transform);
    }

    protected override void OnEntered(headTrack who)
    {
        if (tagsToLocate.Contains(who.Object.Tag))
        {
            who.checkHeadTrackTarget(this);
        }
    }

    protected override void OnLeft(headTrack who) => who.OrNull()?.removeHeadTrackTarget(this);
}
