namespace Tarnwick.Game;

/// <summary>A place where characters weigh less: they jump higher and land softly.</summary>
public sealed class lowGravityZone : Zone<playerController>
{
    /// <summary>As <see cref="playerController.gravityMultiplier"/>; ordinary ground has 2.</summary>
    public float gravityMultiplier = 0.5f;

    protected override void OnEntered(playerController who) => who.setGravityMultiplierValue(setOriginal: false, gravityMultiplier);

    protected override void OnLeft(playerController who) => who.OrNull()?.fall.leaveLightPlace();
}
