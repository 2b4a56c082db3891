namespace Tarnwick.Engine;

/// <summary>How much of each kind the ground has at a point; together 1.</summary>
public readonly record struct GroundMix(float Way, float Sand, float Rock, float Grass)
{
    /// <summary>The kind that there is most of; between equals the one that <see cref="GroundKind"/> names first.</summary>
    public GroundKind Main
    {
        get
        {
            GroundKind main = GroundKind.Way;
            for (GroundKind kind = GroundKind.Sand; kind <= GroundKind.Grass; kind++)
            {
                main = this[kind] > this[main] ? kind : main;
            }

            return main;
        }
    }

    public float this[GroundKind kind] => kind switch
    {
        GroundKind.Way => Way,
        GroundKind.Sand => Sand,
        GroundKind.Rock => Rock,
        _ => Grass,
    };
}
