namespace Tarnwick.Game;

/// <summary>A loaded game finds its player hurt as he was, and crouching where he crouched.</summary>
public sealed class characterReturn : characterPart
{
    /// <summary>The part of his health with which somebody begins who saved in need, or when he was dead already.</summary>
    private const float LeastHealth = 0.3f;

    private bool isLoaded;
    private bool isCrouchDue;
    private float damage;

    /// <summary>The game was saved while nothing pulled him: he needs no ground where he goes on.</summary>
    internal bool floated { get; private set; }

    /// <summary>Those of an AI are kept with what they know.</summary>
    internal void write(savedValues kept)
    {
        if (!Owner.requests.usedByAI && Owner.healthManager?.life is { } life)
        {
            kept.put("damage", life.limit - life.amount);
            kept.put("crouches", Owner.posture.crouching);
            kept.put("floats", Owner.floating.isPlayerOnFFOrZeroGravityModeOn());
        }
    }

    internal void read(savedValues kept)
    {
        isLoaded = true;
        damage = kept.number("damage");
        isCrouchDue = kept.isTrue("crouches");
        floated = kept.isTrue("floats");
    }

    internal void begin()
    {
        if (damage > 0f && Owner.healthManager?.life is { } life)
        {
            life.lose(MathF.Min(damage, life.limit * (1f - LeastHealth)));
        }

        isCrouchDue |= isLoaded && !Owner.posture.playerCanGetUpFromCrouch();
        if (isCrouchDue)
        {
            Owner.posture.scaleCapsule(true);
        }
    }

    /// <summary>When camera and body can follow.</summary>
    internal void makeSmall()
    {
        if (isCrouchDue)
        {
            isCrouchDue = false;
            Owner.posture.crouchAtOnce();
        }
    }
}
