namespace Tarnwick.Game;

/// <summary>A place where characters weigh less: they jump higher and land softly.</summary>
public sealed class lowGravityZone : Component
{
    /// <summary>As <see cref="playerController.gravityMultiplier"/>; ordinary ground has 2.</summary>
    public float gravityMultiplier = 0.5f;

    protected override void OnTriggerEnter(Collider other) =>
        other.Get<playerController>()?.setGravityMultiplierValue(setOriginal: false, gravityMultiplier);

    protected override void OnTriggerExit(Collider other) => other.Get<playerController>()?.setGravityMultiplierValue(setOriginal: true, 0f);
}
