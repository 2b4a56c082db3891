/*
 * Lays out the menu on the screen while the editor is ready. Each draw() starts an empty list of
 * taken rectangles, enters the buttons that must stay free, then goes through the enabled places
 * in list order. For each one the place on the weapon is projected to the screen, keepInside moves
 * the panel to a free spot and enters it as taken, and join stretches the line to the point on the
 * weapon. Earlier places therefore choose first, and later ones make way for them.
 */
namespace Tarnwick.Game;

/// <summary>Keeps each icon of the menu beside its place on the weapon, and a line between them.</summary>
public sealed class attachmentLines : ComponentPart<weaponAttachmentSystem>
{
    /// <summary>Along the screen's upper edge the menus tell their keys.</summary>
    private const float HeightOfKeys = 46f;

    /// <summary>Pixels between two panels.</summary>
    private const float Gap = 6f;

    /// <summary>Where the panels of this frame stand already.</summary>
    private readonly List<Rectangle> taken = [];

    /// <summary>Icons stand beside the weapon instead of on it.</summary>
    public bool useOffsetPanels = true;

    /// <summary>Heights of the line's element for each unit of its way.</summary>
    public float UILinesScaleMultiplier = 0.1f;
    public float dualWeaponOffsetScale = 0.5f;

    /// <summary>Draws the weapon in first person.</summary>
    public Camera? weaponsCamera;

    /// <summary>
    /// Does nothing until the weapon and camera have come to rest, or if no camera is found. The
    /// menu is shown from here, not at the opening, so no icon appears while the view still moves.
    /// </summary>
    internal void draw()
    {
        if (Owner.editor.isReady && findCamera() is { } camera)
        {
            Owner.menu.show();
            taken.Clear();
            leave(Owner.pauseManager?.pagesForFingers);
            Owner.menu.buttons.ForEach(leave);
            foreach (weaponAttachmentSystem.attachmentPlace place in Owner.attachmentInfoList)
            {
                if (place.attachmentPlaceEnabled && place.attachmentIconManager is { } icon
                    && icon.iconRectTransform is { IsRunning: true })
                {
                    draw(place, icon, icon.iconRectTransform, camera);
                }
            }
        }
    }

    /// <summary>Buttons of others stay free.</summary>
    private void leave(SceneObject? others)
    {
        if (others.OrNull() is { IsActive: true } shown && shown.Get<Element>() is { } element)
        {
            taken.Add(placeOf(element));
        }
    }

    /// <summary>
    /// Both corners go through the transform, so position and scale are counted in. An area of 100
    /// by 50 at scale 0.5 gives a rectangle of 50 by 25.
    /// </summary>
    private static Rectangle placeOf(Element panel)
    {
        Rectangle area = panel.Area;
        Vector3 low = panel.Transform.ToWorldPoint(new Vector3(area.X, area.Y, 0f));
        Vector3 high = panel.Transform.ToWorldPoint(new Vector3(area.X + area.Width, area.Y + area.Height, 0f));
        return new Rectangle(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    /// <summary>
    /// The weapon's camera counts only in first person and while enabled; otherwise the main camera
    /// projects the places.
    /// </summary>
    private Camera? findCamera()
    {
        Camera? own = weaponsCamera.OrNull() ?? Owner.weaponsManager?.weaponsCamera.OrNull();
        return Owner.editor.isFirstPerson && own is { Enabled: true } ? own : Owner.playerCameraManager?.mainCamera.OrNull();
    }

    private void draw(
        weaponAttachmentSystem.attachmentPlace place, weaponAttachmentSystem.attachmentIcon icon, Element panel, Camera camera)
    {
        Transform? beside = (Owner.editor.usingDualWeapon ? place.dualWeaponOffsetAttachmentPlaceTransform.OrNull() : null)
            ?? place.offsetAttachmentPlaceTransform.OrNull();
        Transform? on = useOffsetPanels ? place.offsetAttachmentPointTransform.OrNull() : null;
        // Falls back step by step: the offset place, then the place itself, then the weapon's own
        // transform, so a panel has somewhere to stand even if nothing is set up.
        Transform stand = (useOffsetPanels ? beside : null) ?? place.attachmentPlaceTransform.OrNull() ?? Transform;
        // Scaled before keepInside, which measures the panel at its final size.
        panel.Transform.LocalScale = Vector3.One * (Owner.editor.usingDualWeapon ? dualWeaponOffsetScale : 1f);
        panel.Transform.Position = camera.ToScreen(stand.Position) with { Z = 0f };
        keepInside(panel);
        icon.attachmentPointTransform.OrNull()?.Object.SetActive(on != null);
        icon.attachmentLineTransform.OrNull()?.Object.SetActive(on != null);
        if (on != null && icon.attachmentPointTransform.IsAlive() && icon.attachmentLineTransform.IsAlive())
        {
            icon.attachmentPointTransform.Transform.Position = camera.ToScreen(on.Position) with { Z = 0f };
            join(icon.attachmentLineTransform, icon.attachmentPointTransform.Transform.Position);
        }
    }

    /// <summary>Wherever the weapon is, all can be read and pressed: inside the picture, and beside each other.</summary>
    private void keepInside(Element panel)
    {
        // Without a canvas there are no edges to keep to; the panel stays where it was projected
        // and is not entered as taken.
        if (panel.Canvas is not { } canvas)
        {
            return;
        }

        Rectangle screen = canvas.PixelArea, now = placeOf(panel);
        float top = screen.Y + screen.Height - (HeightOfKeys * panel.Transform.Parent!.Scale.Y);
        // room is how far the panel's lower left corner may move from that of the screen. On 1920
        // by 1080 at scale 1, top is 1034, and a panel of 200 by 100 has a room of 1720 by 934.
        Vector2 size = new(now.Width, now.Height), corner = new(screen.X, screen.Y),
            room = new(screen.Width - size.X, top - screen.Y - size.Y);
        // Max comes last, so a panel larger than the screen is held at the lower left corner.
        Vector2 wanted = Vector2.Max(Vector2.Min(new Vector2(now.X, now.Y), corner + room), corner);
        Vector2 place = findFree(wanted, size, corner, room);
        // Entered after the search, or the panel would be in its own way.
        taken.Add(new Rectangle(place.X, place.Y, size.X, size.Y));
        // Moved by the difference, because Position need not be the lower left corner that was
        // searched for.
        panel.Transform.Position += new Vector3(place.X - now.X, place.Y - now.Y, 0f);
    }

    /// <summary>
    /// The nearest place that touches no other panel, along the edges of those that stand already. Without any, the wanted one.
    /// </summary>
    private Vector2 findFree(Vector2 wanted, Vector2 size, Vector2 corner, Vector2 room)
    {
        Vector2 best = wanted;
        // A free wanted place starts with 0, which skips the search altogether.
        float least = isFree(wanted, size) ? 0f : float.PositiveInfinity;
        // -1 keeps the wanted coordinate. From 0 on, half the number picks the panel and the
        // remainder its side: 3 is the far side of taken[1]. Two taken panels give 5 by 5
        // candidates.
        for (int across = -1; least > 0f && across < taken.Count * 2; across++)
        {
            for (int up = -1; up < taken.Count * 2; up++)
            {
                Vector2 place = new(
                    across < 0 ? wanted.X : edge(taken[across / 2].X, taken[across / 2].Width, size.X, across % 2 == 0),
                    up < 0 ? wanted.Y : edge(taken[up / 2].Y, taken[up / 2].Height, size.Y, up % 2 == 0));
                bool isInside = place.X >= corner.X && place.Y >= corner.Y && place.X <= corner.X + room.X && place.Y <= corner.Y + room.Y;
                float way = Vector2.Distance(place, wanted);
                // Of two places equally far, the one found first stays.
                if (isInside && way < least && isFree(place, size))
                {
                    (best, least) = (place, way);
                }
            }
        }

        return best;

        // For a panel of 50 beside one that starts at 100 and is 200 long, before gives 44 and
        // after gives 306.
        static float edge(float start, float length, float own, bool isBefore) => isBefore ? start - own - Gap : start + length + Gap;
    }

    /// <summary>
    /// The comparisons are strict, so panels whose edges just meet do not count as overlapping.
    /// </summary>
    private bool isFree(Vector2 place, Vector2 size)
    {
        foreach (Rectangle other in taken)
        {
            if (place.X < other.X + other.Width && other.X < place.X + size.X
                && place.Y < other.Y + other.Height && other.Y < place.Y + size.Y)
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>The line hangs down from its place; turned and stretched it reaches the point.</summary>
    private void join(Element line, Vector3 point)
    {
        Vector3 way = point - line.Transform.Position;
        // Measured from straight down: a way of (0, -10) gives 0 degrees, (10, 0) gives 90.
        float turn = MathF.Atan2(way.X, -way.Y) * Maths.RadiansToDegrees;
        line.Transform.Rotation = Rotation.AngleAxis(turn, Vector3.UnitZ);
        // The parent's scale is divided out because it is applied again on top of LocalScale. A
        // way of 500 under a parent of scale 1 gives 50 with the multiplier of 0.1.
        line.Transform.LocalScale = new Vector3(1f, way.Length() / line.Transform.Parent!.Scale.Y * UILinesScaleMultiplier, 1f);
    }
}
