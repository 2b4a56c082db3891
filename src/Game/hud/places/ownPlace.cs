namespace Tarnwick.Game;

/// <summary>What stands here has this part of the player's screen to itself, see <see cref="screenPlaces"/>.</summary>
public sealed class ownPlace : Component
{
    /// <summary>It comes for a moment, and makes room for whatever was there before.</summary>
    public bool isBrief;

    private screenPlaces? screen;

    /// <summary>Counts up with each that appears; 0 while it can't be seen.</summary>
    internal long since { get; private set; }

    /// <summary>From the middle of the canvas.</summary>
    internal Rectangle area => Get<Element>() is { } element ? screenPlaces.areaOf(element) : default;

    internal void watch(ref long appearances) =>
        since = Get<Element>() is not { IsSeen: true } ? 0 : since > 0 ? since : ++appearances;

    protected override void OnEnable()
    {
        screen = Object.GetInParents<screenPlaces>();
        screen.OrNull()?.join(this);
    }

    protected override void OnDisable()
    {
        since = 0;
        screen.OrNull()?.leave(this);
    }
}
