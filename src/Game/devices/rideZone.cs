namespace Tarnwick.Game;

/// <summary>Characters in its trigger ride along with the object above it: a lift's cabin, the space over a ferry.</summary>
public sealed class rideZone : Component
{
    protected override void OnTriggerEnter(Collider other) => other.Get<playerController>()?.setPlayerAndCameraParent(Transform.Parent);

    protected override void OnTriggerExit(Collider other) => other.Get<playerController>()?.setPlayerAndCameraParent(null);
}
