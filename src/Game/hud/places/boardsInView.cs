namespace Tarnwick.Game;

/// <summary>The boards in the world that a player can read from where he stands: signs leave their words free.</summary>
internal sealed class boardsInView
{
    /// <summary>Metres; from farther away hardly a word can be read.</summary>
    private const float ReadingDistance = 14f;

    /// <summary>From the middle of the canvas, in its units.</summary>
    public List<Rectangle> areas { get; } = [];

    public void look(Scene scene, Camera eye, Vector2 canvas)
    {
        areas.Clear();
        IReadOnlyList<Canvas> all = scene.Interface.Canvases;
        for (int i = 0; i < all.Count; i++)
        {
            Vector3 way = all[i].Transform.Position - eye.Transform.Position;

            // Names over things turn to whoever looks, and tell less than the mark. What fades before the eye can't be read.
            if (all[i] is { Mode: CanvasMode.World, Turntable: null } && way.LengthSquared() < ReadingDistance * ReadingDistance
                && Vector3.Dot(way, all[i].Transform.Forward) > 0f && all[i].Object.Get<Element>() is not { Opacity: < 0.5f })
            {
                add(all[i], eye, canvas);
            }
        }
    }

    private void add(Canvas board, Camera eye, Vector2 canvas)
    {
        Vector2 half = board.ReferenceSize * 0.5f, low = new(float.PositiveInfinity), high = new(float.NegativeInfinity);
        for (int corner = 0; corner < 4; corner++)
        {
            var own = new Vector3(corner % 2 == 0 ? -half.X : half.X, corner < 2 ? -half.Y : half.Y, 0f);
            overlayPoint point = overlayPoint.Of(board.Transform.ToWorldPoint(own), eye, canvas);
            if (!point.IsInFront)
            {
                return;
            }

            (low, high) = (Vector2.Min(low, point.Offset), Vector2.Max(high, point.Offset));
        }

        areas.Add(new Rectangle(low.X, low.Y, high.X - low.X, high.Y - low.Y));
    }
}
