namespace Tarnwick.Game;

/// <summary>Breaks into pieces when it is destroyed or strikes something hard.</summary>
public sealed class crate : breakableBody
{
    /// <summary>The pieces. With a sound source on its topmost object, they sound.</summary>
    public SceneObject? brokenCrate;
    public AudioClip? brokenSound;

    /// <summary>Metres a second.</summary>
    public float minVelocityToBreak;

    /// <summary>How far the pieces of a crate that stood still fly apart.</summary>
    public float breakForce = 10f;
    public ForceMode forceMode;
    public bool canBeBroken = true;

    public bool broken => IsBroken;

    protected override float BreakingSpeed => minVelocityToBreak;

    protected override bool MayBreak => canBeBroken;

    public void breakCrate() => Break(mainRigidbody.OrNull()?.Velocity ?? Vector3.Zero);

    public void crateCanBeBrokenState(bool state) => canBeBroken = state;

    protected override void OnBroken(Vector3 velocity) => Scatter(brokenCrate, brokenSound, (piece, _) => piece.AddPush(
        velocity.Length() > minVelocityToBreak ? velocity : (piece.WorldCentreOfMass - Transform.Position) * breakForce, forceMode));
}
