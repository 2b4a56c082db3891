using System.Globalization;

namespace Tarnwick.Game;

/// <summary>One marked thing on one player's screen.</summary>
internal sealed class objectiveMarker
{
    /// <summary>The arrow to a friend stands inside of those to goals, which are often in the same direction.</summary>
    private static readonly Vector2 RoomForGoals = new(40f, 40f);

    /// <summary>A second.</summary>
    private const float FadeSpeed = 1.6f;

    private readonly SceneObject icon;
    private readonly Element place;
    private readonly objectiveIconInfo parts;
    private readonly placedSign sign;

    /// <summary>The distance below the sign isn't written across a face.</summary>
    private readonly bool isOverHead;
    private Vector2 wanted;
    private int shownDistance = -1;
    private string? shownName;
    private bool wasPassed;
    private float strength;

    public objectiveMarker(mark mark, Element parent)
    {
        this.mark = mark;
        shown = mark.onScreen!;
        icon = parent.Scene.Copy(shown.kind.iconInfoElement!.Object, parent.Transform);
        icon.Name = mark.target.Name;
        parts = icon.Get<objectiveIconInfo>()!;
        place = icon.GetOrAdd<Element>();
        icon.SetActive(true);
        sign = new placedSign(place, placedSign.ranks.mark);
        isOverHead = shown.showDistance && mark.target.GetInParents<playerController>() != null;
        place.Opacity = strength = shown.kind.besideDistance > 0f ? 0f : 1f;
        show(isOnScreen: false, isOffScreen: false);
    }

    public mark mark { get; }

    public screenMark shown { get; }

    public bool isInView => parts.onScreenIcon.OrNull() is { IsActiveSelf: true };

    public Vector3 target => mark.place.Position + (mark.place.Up * MathF.Max(shown.iconOffset, 0f));

    /// <summary>Whether the player is there, or was while his map or another menu hid the signs: a car rolls on behind it.</summary>
    /// <param name="player">He stands at the foot of what carries its sign above his head.</param>
    public bool isReached(Vector3 player) => wasPassed |= shown.useCloseDistance && mark.target.IsActive
        && MathF.Min(Vector3.Distance(player, target), Vector3.Distance(player, mark.place.Position)) < shown.closeDistance;

    /// <param name="point">Where the thing is on this player's screen.</param>
    /// <param name="bearing">The way there, see <see cref="borderPoint.Bearing"/>.</param>
    /// <param name="border">Half the size of the rectangle on which arrows stand.</param>
    /// <param name="edge">Half the size of the rectangle that a sign with its distance doesn't leave.</param>
    /// <param name="distance">From the player, in metres.</param>
    public void follow(in overlayPoint point, Vector2 bearing, Vector2 border, Vector2 edge, float distance)
    {
        bool isOffScreen = !point.IsOnScreen && shown.showOffScreenIcon;
        show(point.IsOnScreen, isOffScreen);
        if (point.IsOnScreen)
        {
            write(distance);
            Vector2 above = isOverHead && parts.iconText.IsAlive() ? new(0f, -areaOf(parts.iconText.Object).Y) : Vector2.Zero;
            wanted = Vector2.Clamp(point.Offset + above, -edge, edge);
        }
        else if (isOffScreen)
        {
            // Nobody looks up for what flies behind him.
            Vector2 way = bearing.Y < 0f ? bearing : point.Offset;
            wanted = borderPoint.OnRectangle(way, border - (shown.kind.besideDistance > 0f ? RoomForGoals : Vector2.Zero));
            parts.offScreenIcon.OrNull()?.Transform.LocalEulerAngles = borderPoint.TurnOfArrow(way == Vector2.Zero ? wanted : way);
        }
    }

    /// <summary>As near to its thing as everything that is written lets it.</summary>
    public void settle()
    {
        Rectangle own = areaOf(isInView ? parts.onScreenIcon : parts.offScreenIcon);
        if (parts.iconText.OrNull() is { Object.IsActive: true } distance)
        {
            Rectangle below = areaOf(distance.Object);
            float left = MathF.Min(own.X, below.X), right = MathF.Max(own.X + own.Width, below.X + below.Width);
            own = new Rectangle(left, below.Y, right - left, own.Y + own.Height - below.Y);
        }

        sign.settle(wanted, own);
    }

    /// <summary>As seen from where the marker stands.</summary>
    private static Rectangle areaOf(SceneObject? part)
    {
        if (part.OrNull()?.Get<Element>() is not { } element)
        {
            return default;
        }

        Rectangle area = element.Area;
        return area with { X = area.X + element.Offset.X, Y = area.Y + element.Offset.Y };
    }

    /// <summary>It comes and goes gently: somebody may walk behind one tree after another.</summary>
    public void fade(bool isNeeded, float seconds)
    {
        float wanted = Maths.MoveTowards(strength, isNeeded ? 1f : 0f, seconds * FadeSpeed);
        if (wanted != strength)
        {
            place.Opacity = strength = wanted;
        }
    }

    public void hide() => show(isOnScreen: false, isOffScreen: false);

    public void remove() => icon.OrNull()?.Destroy();

    private void show(bool isOnScreen, bool isOffScreen)
    {
        parts.onScreenIcon.OrNull()?.SetActive(isOnScreen);
        parts.offScreenIcon.OrNull()?.SetActive(isOffScreen);
        parts.iconText.OrNull()?.Object.SetActive(isOnScreen && shown.showDistance);
    }

    /// <summary>Who goes back for what he dropped reads what it is.</summary>
    private void write(float distance)
    {
        int metres = (int)MathF.Round(distance);
        if (shown.showDistance && (metres != shownDistance || mark.nameOfLost != shownName))
        {
            (shownDistance, shownName) = (metres, mark.nameOfLost);
            string number = metres.ToString(CultureInfo.InvariantCulture);
            parts.iconText.OrNull()?.Value = shownName == null ? number : $"{shownName} {number}";
        }
    }
}
