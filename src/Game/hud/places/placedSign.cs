namespace Tarnwick.Game;

/// <summary>A sign that follows something in the world over one player's screen, and stands where it can be read.</summary>
internal sealed class placedSign
{
    private readonly screenPlaces? screen;
    private Rectangle own;
    private long settledIn = -2;

    /// <param name="element">Hangs at the middle of a canvas.</param>
    /// <param name="rank">The lower one stays where two meet.</param>
    public placedSign(Element element, ranks rank)
    {
        (this.element, this.rank) = (element, rank);
        screen = element.Object.GetInParents<screenPlaces>();
        screen.OrNull()?.join(this);
    }

    public enum ranks
    {
        /// <summary>The key to use something.</summary>
        prompt = 0,
        mark = 1,
        bar = 2,
    }

    public Element element { get; }

    public ranks rank { get; }

    internal Rectangle area => own with { X = own.X + element.Offset.X, Y = own.Y + element.Offset.Y };

    /// <summary>As near to the wanted place as others let it. Returns how far from there it stands.</summary>
    /// <param name="wanted">From the middle of the canvas, in its units.</param>
    /// <param name="size">What it covers, as seen from its place.</param>
    public float settle(Vector2 wanted, in Rectangle size)
    {
        Vector2 last = isStanding() ? element.Offset : wanted;
        own = size;
        element.Offset = screen.OrNull()?.find(this, wanted, size, last) ?? wanted;
        settledIn = element.Scene.Time.FrameCount;
        return Vector2.Distance(element.Offset, wanted);
    }

    public float settle(Vector2 wanted) => settle(wanted, around(element.ActualSize));

    public static Rectangle around(Vector2 size) => new(size.X * -0.5f, size.Y * -0.5f, size.X, size.Y);

    internal bool isStanding() => element.IsAlive() && element.Scene.Time.FrameCount <= settledIn + 1 && element.IsSeen;
}
