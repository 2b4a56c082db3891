using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Which rows of a long list show through the view that cuts it. The others keep their place, but nobody looks into them: what a frame
/// costs depends on what is seen, not on how much there is.
/// </summary>
internal struct RowsInSight
{
    private Rectangle sight;
    private bool isCut;

    /// <summary>Looks for the view above a list that stands where it belongs.</summary>
    public void Refresh(Transform list)
    {
        isCut = false;
        Vector2 offset = Vector2.Zero;
        for (Transform? transform = list; transform?.Parent is { } above && IsPlain(transform); transform = above)
        {
            offset += new Vector2(transform.LocalPosition.X, transform.LocalPosition.Y);
            if (above.Object.Element is { ClipsChildren: true } view)
            {
                sight = view.Area with { X = view.Area.X - offset.X, Y = view.Area.Y - offset.Y };
                isCut = true;
                return;
            }
        }
    }

    /// <summary>What sticks out of a row, by up to its own size, counts too.</summary>
    public readonly bool Contain(Transform row)
    {
        if (!isCut || row.Object.Element is not { } element || !IsPlain(row))
        {
            return true;
        }

        Rectangle area = element.Area;
        float x = row.LocalPosition.X + area.X, y = row.LocalPosition.Y + area.Y;
        return x - area.Width <= sight.X + sight.Width && x + (area.Width * 2f) >= sight.X
            && y - area.Height <= sight.Y + sight.Height && y + (area.Height * 2f) >= sight.Y;
    }

    private static bool IsPlain(Transform transform) => transform.LocalRotation.IsIdentity && transform.LocalScale == Vector3.One;
}
