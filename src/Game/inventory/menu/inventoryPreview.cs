namespace Tarnwick.Game;

/// <summary>The selected thing as a model beside the slots.</summary>
public sealed class inventoryPreview : modelView<inventoryManager>
{
    public RawImage? objectImage;

    protected override RawImage? picture => objectImage;

    protected override playerInputManager? input => Owner.playerInput;

    public void inputSetZoomInState(bool state) => setZoomIn(state && Owner.menu.inventoryOpened);

    public void inputSetZoomOutState(bool state) => setZoomOut(state && Owner.menu.inventoryOpened);
}
