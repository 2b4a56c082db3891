namespace Tarnwick.Game;

/// <summary>On a thing that somebody drives from afar: its controller learns what it rams.</summary>
public sealed class controlledBody : Component
{
    [NotLevelData]
    public overrideController? driver { get; internal set; }

    protected override void OnCollisionEnter(Collision collision) => driver.OrNull()?.strike(collision);
}
