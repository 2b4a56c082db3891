/*
 * Keeps a list of text elements, one per named map part or place of the building on view, and lays
 * them out whenever place runs. A call to refresh only marks the list as stale; the next place
 * that finds the window at least partly open rebuilds it through write. Each name is then
 * projected into the window, moved off icons by besideIcons and tested against the names already
 * placed in that pass. List order is therefore priority.
 */
namespace Tarnwick.Game;

/// <summary>
/// The names of places on the large map, in three dimensions those of all floors. They stand aside for icons. Where two would lie over each
/// other, the later one waits until there is room.
/// </summary>
public sealed class mapNames : ComponentPart<mapSystem>
{
    private readonly List<placeName> names = [];
    /// <summary>
    /// Areas of the names shown so far in the current pass, emptied at the start of each layout.
    /// </summary>
    private readonly List<Rectangle> taken = [];
    private bool isOld = true;
    private bool isOfAllFloors;

    /// <summary>Holds all names; in the middle of the window.</summary>
    public Element? mapNamesParent;

    /// <summary>The look of a name.</summary>
    public SceneObject? mapNameText;

    /// <summary>Another floor is shown, or more of it.</summary>
    internal void refresh() => isOld = true;

    internal void place()
    {
        if (!mapNamesParent.IsAlive())
        {
            return;
        }

        mapNamesParent.Opacity = Owner.window.openness;
        if (Owner.window.openness <= 0f)
        {
            mapNamesParent.Object.SetActive(false);
            return;
        }

        mapNamesParent.Object.SetActive(true);
        Camera? depth = Owner.orbit.isFlat ? null : Owner.eye.view;
        // Switching between flat and depth changes which floors belong in the list, so it is
        // rewritten even without a refresh.
        if (isOld || isOfAllFloors != (depth != null))
        {
            isOld = false;
            isOfAllFloors = depth != null;
            write();
        }

        Vector2 half = Owner.window.size * 0.5f;
        taken.Clear();
        foreach (placeName name in names)
        {
            Vector2 middle = depth == null ? Owner.eye.toWindow(name.at)
                : Owner.orbit.toWindow(new Vector3(name.at.X, name.height, name.at.Y), depth);
            Vector2 size = name.element.ActualSize;
            Rectangle area = besideIcons(new Rectangle(middle.X - (size.X * 0.5f), middle.Y - (size.Y * 0.5f), size.X, size.Y));
            middle = area.Centre;
            // The whole name must lie inside the window: with a half width of 200, a name 80 wide
            // fits while its middle is less than 160 from the centre.
            bool fits = MathF.Abs(middle.X) + (size.X * 0.5f) < half.X && MathF.Abs(middle.Y) + (size.Y * 0.5f) < half.Y && isFree(area);
            // A name without room turns transparent but stays active and in the list, so the next
            // pass can try it again.
            name.element.Opacity = fits ? 1f : 0f;
            if (fits)
            {
                taken.Add(area);
                name.element.Offset = middle;
            }
        }
    }

    /// <summary>Where it should be, or just above or below the icon that lies there.</summary>
    private Rectangle besideIcons(Rectangle wanted)
    {
        if (findIcon(wanted) is not { } icon)
        {
            return wanted;
        }

        // Y is the lower edge and grows upwards. For an icon at Y 10 with height 20 and a name 12
        // high, below starts at -2 and above at 30.
        Rectangle below = wanted with { Y = icon.Y - wanted.Height }, above = wanted with { Y = icon.Y + icon.Height };
        return findIcon(below) == null ? below : findIcon(above) == null ? above : wanted;
    }

    /// <summary>
    /// Gives the first visible icon in list order that overlaps the area, then the player's own
    /// icon, or null.
    /// </summary>
    private Rectangle? findIcon(Rectangle area)
    {
        IReadOnlyList<mapIcon> icons = Owner.icons.all;
        for (int i = 0; i < icons.Count; i++)
        {
            if (icons[i].isVisible && icons[i].area is var icon && lieOver(icon, area))
            {
                return icon;
            }
        }

        return Owner.icons.playerArea is { } player && lieOver(player, area) ? player : null;
    }

    /// <summary>
    /// Areas that only touch at an edge don't count, which lets a name sit flush against an icon.
    /// </summary>
    private static bool lieOver(Rectangle one, Rectangle other) => one.Intersect(other) is { Width: > 0f, Height: > 0f };

    private bool isFree(Rectangle area)
    {
        foreach (Rectangle other in taken)
        {
            if (lieOver(area, other))
            {
                return false;
            }
        }

        return true;
    }

    private void write()
    {
        foreach (placeName name in names)
        {
            name.element.Object.Destroy();
        }

        names.Clear();
        if (!mapNameText.IsAlive())
        {
            return;
        }

        List<mapPlaceName> places = [];
        Scene.FindAll(places);
        // Floors are numbered from 0, and the first index without one ends the loop.
        for (int i = 0; Owner.map!.findFloor(Owner.place.currentBuildingIndex, i) is { } floor; i++)
        {
            if (isOfAllFloors || i == Owner.place.currentFloorIndex)
            {
                write(i, floor, places);
            }
        }
    }

    private void write(int index, mapCreator.floorInfo floor, List<mapPlaceName> places)
    {
        // Parts go in before places, so on the same floor a part's name wins the room.
        foreach (mapTileBuilder part in floor.mapTileBuilderList)
        {
            if (!part.IsAlive() || !part.mapPartEnabled)
            {
                continue;
            }

            add(part.mapPartName, part.shape.middle, floor.height);
        }

        foreach (mapPlaceName place in places)
        {
            Vector3 here = place.Transform.Position;
            // Only the nearest floor takes a place, so it is listed once even when all floors are
            // written.
            if (place.buildingIndex == Owner.place.currentBuildingIndex
                && Owner.map!.findNearestFloor(place.buildingIndex, here.Y) == index)
            {
                Vector2 at = mapSheets.flatten(here, Owner.eye.mapCameraMovementType);
                // Inside a part that isn't enabled, the name becomes empty and add skips it.
                bool isUnknown = floor.mapTileBuilderList.Exists(part => part is { mapPartEnabled: false } && part.shape.contains(at));
                add(isUnknown ? "" : place.shown, at, here.Y);
            }
        }
    }

    private void add(string text, Vector2 at, float height)
    {
        if (text.Length > 0)
        {
            SceneObject made = Scene.Copy(mapNameText!, mapNamesParent!.Transform);
            made.SetActive(true);
            made.Get<Text>()?.Value = text;
            names.Add(new placeName(made.GetOrAdd<Element>(), at, height));
        }
    }

    private sealed record placeName(Element element, Vector2 at, float height);
}
