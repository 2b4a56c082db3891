namespace Tarnwick.Game;

/// <summary>Stands as high as the button that leads out of the player's open page, wherever that page has its upper edge.</summary>
public sealed class besideWayOut : Component
{
    private readonly List<Button> buttons = [];

    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    protected override void OnFrame()
    {
        if (Get<Element>() is not { } own)
        {
            return;
        }

        float home = heightOf(own) - own.Shift.Y;
        own.Shift = new(0f, findWayOut() is { } wayOut ? heightOf(wayOut) - home : 0f);
    }

    private static float heightOf(Element element)
    {
        Rectangle area = screenPlaces.areaOf(element);
        return area.Y + (area.Height * 0.5f);
    }

    private Element? findWayOut()
    {
        buttons.Clear();
        pauseManager?.openMenu.OrNull()?.GetInChildren(buttons);
        return buttons.Find(static button => button.LeadsOut)?.Get<Element>();
    }
}
