namespace Tarnwick.Game;

/// <summary>The selected thing as a model beside the slots.</summary>
public sealed class inventoryPreview : modelView<inventoryManager>
{
    public RawImage? objectImage;

    protected override RawImage? picture => objectImage;

    protected override playerInputManager? input => Owner.playerInput;

    public void inputSetZoomInState(bool state) => setZoomIn(state && Owner.menu.inventoryOpened);

    public void inputSetZoomOutState(bool state) => setZoomOut(state && Owner.menu.inventoryOpened);

    /// <summary>For the mouse wheel, which scrolls the slots unless a thing is looked at closely.</summary>
    public void inputZoomByWheel(bool closer)
    {
        if (Owner.examination.examiningObject)
        {
            nudgeZoom(closer);
        }
    }
}
