namespace Tarnwick.Game;

/// <summary>How somebody dead lies, for saved games: a loaded one finds him so.</summary>
public sealed class remains : ComponentPart<ragdollActivator>
{
    internal void write(savedValues kept) => lyingPose.write(kept, Owner.mainAnimator);

    /// <summary>The body has just been left to physics.</summary>
    internal void read(savedValues kept)
    {
        if (Owner.body.rootMotion.OrNull() is { } hips && lyingPose.read(kept, Owner.mainAnimator))
        {
            Transform.Position = hips.Position;
            Owner.model.startFromHere();
            Owner.body.rigidbodyBodyParts.ForEach(static part => part.OrNull()?.Velocity = Vector3.Zero);
        }
    }
}
