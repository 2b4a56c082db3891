namespace Tarnwick.Game;

/// <summary>
/// Keeps a sign that hangs over a thing from covering the player's own figure, which often stands before that thing; in first person, from
/// covering what he aims at.
/// </summary>
internal struct besideFigure
{
    /// <summary>Metres from the middle of the body to its side, and from the head's bone to the hair.</summary>
    private const float HalfWidth = 0.36f;
    private const float OverHead = 0.22f;

    /// <summary>A sign that would cover less of the head than this part of itself moves up, else aside.</summary>
    private const float CoveredPart = 0.6f;
    private const float Gap = 6f;

    /// <summary>Units of the canvas round its middle, where the cross is.</summary>
    private const float AimRadius = 26f;

    /// <summary>Parts of the canvas. Beside and above them nobody looks for the key to what lies at his feet.</summary>
    private static readonly Vector2 Sight = new(0.3f, 0.27f);

    private bool isAside;
    private float side;

    /// <param name="wanted">Where the sign would hang, from the middle of the canvas, in its units.</param>
    /// <param name="size">That of the sign.</param>
    /// <param name="rig">The player's own.</param>
    /// <param name="canvas">The size of the canvas.</param>
    public Vector2 place(Vector2 wanted, Vector2 size, playerCamera rig, Vector2 canvas)
    {
        if (!rig.seesFigure)
        {
            return besideAim(wanted, size * 0.5f, canvas * Sight);
        }

        if (rig.mainCamera.OrNull() is not { } camera
            || rig.playerControllerManager?.occupation.presence is not { } body
            || body.Object.Get<playerController>()?.head.OrNull() is not { } head)
        {
            return wanted;
        }

        Vector3 hair = head.Position + (body.Up * OverHead);
        overlayPoint top = overlayPoint.Of(hair, camera, canvas), bottom = overlayPoint.Of(body.Position, camera, canvas);
        float height = Vector3.Distance(hair, body.Position);
        if (!top.IsInFront || !bottom.IsInFront || height < 0.1f)
        {
            return wanted;
        }

        // Some hang from the ceiling, or lie.
        Vector2 middle = (top.Offset + bottom.Offset) * 0.5f, half = Vector2.Abs(top.Offset - bottom.Offset) * 0.5f;
        half = Vector2.Max(half, new Vector2(HalfWidth * (top.Offset - bottom.Offset).Length() / height));
        Vector2 room = half + (size * 0.5f), away = wanted - middle;
        if (MathF.Abs(away.X) >= room.X || MathF.Abs(away.Y) >= room.Y)
        {
            isAside = false;
            return wanted;
        }

        // Neither trembles as the figure breathes.
        isAside = room.Y - away.Y > size.Y * (isAside ? CoveredPart * 0.7f : CoveredPart);
        if (!isAside)
        {
            return wanted with { Y = middle.Y + room.Y };
        }

        side = side == 0f || MathF.Abs(away.X) > half.X * 0.5f ? away.X < 0f ? -1f : 1f : side;
        return wanted with { X = middle.X + (side * (room.X + Gap)) };
    }

    private static Vector2 besideAim(Vector2 wanted, Vector2 half, Vector2 edge)
    {
        wanted = new Vector2(Maths.Clamp(wanted.X, -edge.X, edge.X), MathF.Min(wanted.Y, edge.Y));
        Vector2 room = half + new Vector2(AimRadius);
        return MathF.Abs(wanted.X) >= room.X || MathF.Abs(wanted.Y) >= room.Y ? wanted
            : wanted with { Y = wanted.Y < 0f ? -room.Y : room.Y };
    }
}
