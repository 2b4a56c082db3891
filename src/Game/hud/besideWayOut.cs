namespace Tarnwick.Game;

/// <summary>Stands as high as the button that leads out of the player's open page, wherever that page has its upper edge.</summary>
public sealed class besideWayOut : Component
{
    private readonly List<Button> buttons = [];
    private SceneObject? page;
    private Element? wayOut;

    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    protected override void OnFrame()
    {
        if (Get<Element>() is not { } own)
        {
            return;
        }

        float home = heightOf(own) - own.Shift.Y;
        findWayOut();
        own.Shift = new(0f, wayOut.IsAlive() ? heightOf(wayOut) - home : 0f);
    }

    private static float heightOf(Element element)
    {
        Rectangle area = screenPlaces.areaOf(element);
        return area.Y + (area.Height * 0.5f);
    }

    /// <summary>Only as another page opens, or the button goes.</summary>
    private void findWayOut()
    {
        SceneObject? open = pauseManager?.openMenu.OrNull();
        if (open != page || wayOut.OrNull() is not { Object.IsActive: true })
        {
            page = open;
            buttons.Clear();
            open?.GetInChildren(buttons);
            wayOut = buttons.Find(static button => button.LeadsOut)?.Get<Element>();
        }
    }
}
