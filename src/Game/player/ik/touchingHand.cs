namespace Tarnwick.Game;

/// <summary>A hand on a thing that somebody works at.</summary>
public sealed class touchingHand : ComponentPart<IKSystem>
{
    /// <summary>Where the wrist is; null while it touches nothing.</summary>
    internal Transform? place { private get; set; }

    internal void lead()
    {
        if (place.IsAlive())
        {
            Owner.limbs.lead(IkGoal.RightHand, place, 1f);
        }
    }
}
