/*
 * Lends modelView the picture of the bank's window and the input of whoever visits the bank.
 */
namespace Tarnwick.Game;

/// <summary>The selected thing as a model.</summary>
public sealed class bankView : modelView<inventoryBankManager>
{
    public RawImage? inventoryMenuRenderTexture;

    protected override RawImage? picture => inventoryMenuRenderTexture;

    protected override playerInputManager? input => Owner.visitor.playerInput;
}
