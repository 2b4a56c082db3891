namespace Tarnwick.Game;

/// <summary>The key to the map: the kinds of icons on it, each of which can be hidden, and how the map stands.</summary>
public sealed class mapIndex : ComponentPart<mapSystem>
{
    private readonly List<glossaryElement> rows = [];

    /// <summary>The large map has one.</summary>
    public bool useMapIndexWindow;
    public SceneObject? mapIndexWindow;

    /// <summary>A row, copied for each kind.</summary>
    public glossaryElement? mapIndexRow;

    public bool mapIndexEnabled { get; private set; }

    /// <summary>Keys and sticks go through its rows; else they move the map.</summary>
    internal bool isSteered => mapIndexEnabled && mapIndexWindow.IsAlive()
        && Scene.Interface.Focused.OrNull()?.Transform.IsAtOrBelow(mapIndexWindow.Transform) == true;

    public void changeMapIndexWindowState() => showOrHideMapIndexWindow(!mapIndexEnabled);

    public void inputOpenOrCloseMapIndex()
    {
        if (Owner.window.mapOpened)
        {
            changeMapIndexWindowState();
            Scene.Interface.Focus(
                mapIndexEnabled ? mapIndexWindow.OrNull()?.GetInChildren<Toggle>() : Owner.window.steered, isSeen: mapIndexEnabled);
        }
    }

    public void showOrHideMapIndexWindow(bool state)
    {
        mapIndexEnabled = state &= useMapIndexWindow;
        if (state)
        {
            // Only what is on this map, as it stands: an event may have hidden some.
            foreach (glossaryElement row in rows)
            {
                row.Object.SetActive(Owner.icons.all.Any(icon => icon.kind.typeName == row.typeName));
                row.show(!Owner.icons.isHidden(row.typeName));
            }
        }

        mapIndexWindow.OrNull()?.SetActive(state);
    }

    /// <summary>Shows all kinds, or none.</summary>
    public void enableOrDisableAllMapIconType(bool state)
    {
        foreach (glossaryElement row in rows)
        {
            row.show(state);
            Owner.icons.enableOrDisableMapIconTypeByName(state, row.typeName);
        }
    }

    internal void begin()
    {
        if (useMapIndexWindow && mapIndexRow.IsAlive())
        {
            foreach (mapIconType kind in Owner.map!.mapIconTypes)
            {
                rows.Add(add(mapIndexRow, kind));
            }

            mapIndexRow.Object.SetActive(false);
        }

        showOrHideMapIndexWindow(false);
    }

    private glossaryElement add(glossaryElement template, mapIconType kind)
    {
        glossaryElement row = Scene.Copy(template.Object, template.Transform.Parent).Get<glossaryElement>()!;
        row.Object.Name = kind.typeName;
        row.fill(kind, state => Owner.icons.enableOrDisableMapIconTypeByName(state, kind.typeName));
        return row;
    }
}
