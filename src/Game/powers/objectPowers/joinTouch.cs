namespace Tarnwick.Game;

/// <summary>Notices when what flies to another thing touches any part of it.</summary>
[BeginsAnew("what flew has arrived in a loaded game")]
internal sealed class joinTouch : Component
{
    internal SceneObject? other;

    internal bool isThere { get; private set; }

    protected override void OnCollisionEnter(Collision collision) => isThere |= joinEnd.wholeOf(collision.Collider) == other;
}
