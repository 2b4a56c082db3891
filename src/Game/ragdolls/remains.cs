namespace Tarnwick.Game;

/// <summary>How somebody lies, or flies from a blow, for saved games: a loaded one finds him so.</summary>
public sealed class remains : ComponentPart<ragdollActivator>
{
    private const string Speed = "lies moving", Rest = "lies for";

    /// <summary>Of who lives.</summary>
    internal bool isFallen => Owner.playerState == ragdollActivator.healthState.fallen;

    /// <summary>
    /// Also in a game that saved itself: players are on their feet there, and whoever was in a fight is back at his post, but not out of an
    /// abyss into which somebody threw him.
    /// </summary>
    internal bool staysDown => Owner.usedByAI && (Object.Get<findObjectivesSystem>()?.comeback.staysHere != false
        || (Owner.body.hipsRigidbody.OrNull() is { } hips && !Physics.Look(hips.Transform.Position, -hips.Up, layers: Owner.layer)));

    /// <summary>Until a dead player reads how he can go on. Whoever read it already does so at once.</summary>
    internal float timeLeft(savedValues kept) => MathF.Max(kept.number(Rest), 0.01f);

    internal void write(savedValues kept)
    {
        lyingPose.write(kept, Owner.mainAnimator);
        if (isFallen || !Owner.usedByAI)
        {
            kept.put(Rest, Owner.deadMenuTimer);
        }

        if (Owner.body.rigidbodyBodyParts.FindAll(static part => part.IsAlive()) is { Count: > 0 } parts)
        {
            // One limb got the blow, and takes all others along.
            Vector3 push = Vector3.Zero;
            parts.ForEach(part => push += part.OwnVelocity * part.Mass);
            kept.put(Speed, push / parts.Sum(static part => part.Mass));
        }
    }

    /// <summary>The body has just been left to physics.</summary>
    internal void read(savedValues kept)
    {
        if (Owner.body.rootMotion.OrNull() is { } hips && lyingPose.read(kept, Owner.mainAnimator))
        {
            Transform.Position = hips.Position;
            Owner.model.startFromHere();
            Vector3 speed = kept.hasPlace(Speed) ? kept.vector(Speed) : Vector3.Zero;
            Owner.body.rigidbodyBodyParts.ForEach(part => part.OrNull()?.Velocity = speed);
            if (kept.number(Rest) is > 0f and var seconds)
            {
                Owner.waitAnew(seconds);
            }
        }
    }
}
