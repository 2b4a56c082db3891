namespace Tarnwick.Game;

/// <summary>A soft way of something solid from one place to another, which waits while somebody is in the way.</summary>
internal struct glidePlan(Vector3 place, Quaternion turn)
{
    private Vector3 fromPlace = place;
    private Quaternion fromTurn = turn;
    private Vector3 toPlace = place;
    private Quaternion toTurn = turn;
    private float progress = 1f;

    /// <summary>The way ends where it begins.</summary>
    public readonly bool leadsNowhere => Vector3.Distance(fromPlace, toPlace) < 0.001f && fromTurn == toTurn;

    /// <summary>Begins where the last one ended.</summary>
    public void begin(Vector3 place, Quaternion turn)
    {
        (Vector3 nowPlace, Quaternion nowTurn) = at(progress);
        (fromPlace, fromTurn, toPlace, toTurn, progress) = (nowPlace, nowTurn, place, turn, 0f);
    }

    /// <summary>Goes on by a share of the way. True when it has arrived.</summary>
    public bool advance(Mover mover, float share)
    {
        float next = MathF.Min(1f, progress + share);
        (Vector3 place, Quaternion turn) = at(next);
        if (fromTurn == toTurn ? mover.MoveTo(place) : mover.MoveTo(place, turn))
        {
            progress = next;
        }

        return progress >= 1f;
    }

    /// <summary>For a saved game, which has it under way again.</summary>
    public readonly void write(savedValues kept)
    {
        kept.put("from", fromPlace);
        kept.put("from turn", fromTurn);
        kept.put("to", toPlace);
        kept.put("to turn", toTurn);
        kept.put("progress", progress);
    }

    /// <summary>And puts there what moves on it, before a player is put onto that.</summary>
    public static glidePlan read(savedValues kept, Transform moved)
    {
        glidePlan way = new(kept.vector("from"), kept.turn("from turn"))
        {
            toPlace = kept.vector("to"),
            toTurn = kept.turn("to turn"),
            progress = Maths.Clamp01(kept.number("progress")),
        };
        (moved.LocalPosition, moved.LocalRotation) = way.at(way.progress);
        return way;
    }

    private readonly (Vector3 Place, Quaternion Turn) at(float share)
    {
        float way = Maths.Ease(share);
        return (Vector3.Lerp(fromPlace, toPlace, way), Rotation.Slerp(fromTurn, toTurn, way));
    }
}
