namespace Tarnwick.Game;

/// <summary>
/// A weapon in the hands, or about to be there again, leaves only those touch buttons that it has a use for. Without one they are others'
/// affair, but for the ones that draw it.
/// </summary>
public sealed class weaponsTouchButtons : ComponentPart<playerWeaponsManager>
{
    public string secondTouchButtonName = "Second Trigger";
    public string editTouchButtonName = "Edit Weapon";
    public string nextTouchButtonName = "Next Weapon";
    public string drawTouchButtonName = "Draw Weapon";
    public string wordsToDraw = "Draw";

    private bool isSecondOffered = true;
    private bool isEditOffered = true;
    private bool isNextOffered = true;
    private bool isToDraw;

    internal void refresh()
    {
        if (Owner.playerInput is not { usingTouchControls: true, playerIsDead: false } player)
        {
            return;
        }

        bool isArmed = Owner.drawing.isUsingWeapons() || Owner.playerManager is { hands.willBeArmed: true }, isOthers = !Owner.bearer.isReady || !isArmed;
        player.offerTouchButton(secondTouchButtonName, ref isSecondOffered, isOthers || Owner.secondary.hasAction);
        player.offerTouchButton(editTouchButtonName, ref isEditOffered, isOthers || Owner.attachments.canEdit);
        player.offerTouchButton(nextTouchButtonName, ref isNextOffered, !Owner.bearer.isReady || Owner.rack.moreThanOneWeaponAvailable());
        if (isToDraw == isArmed)
        {
            isToDraw = !isArmed;
            player.input.OrNull()?.buttons.setTouchButtonWords(isToDraw ? wordsToDraw : "", drawTouchButtonName);
        }
    }
}
