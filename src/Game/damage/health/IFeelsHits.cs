namespace Tarnwick.Game;

/// <summary>On the object of a <see cref="health"/>: hears of every hit that took something from the living.</summary>
public interface IFeelsHits
{
    void feelHit(in hitNews hit);

    /// <summary>Hears of hits on those whom nothing hurts, too. That is no reason for a fight.</summary>
    bool feelsHarmlessHits => false;
}
