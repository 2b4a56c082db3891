namespace Tarnwick.Game;

/// <summary>A weapon in the hands, or about to be there again, leaves only those touch buttons that it has a use for. Without one they are others' affair.</summary>
public sealed class weaponsTouchButtons : ComponentPart<playerWeaponsManager>
{
    public string secondTouchButtonName = "Second Trigger";
    public string editTouchButtonName = "Edit Weapon";
    public string nextTouchButtonName = "Next Weapon";

    private bool isSecondOffered = true;
    private bool isEditOffered = true;
    private bool isNextOffered = true;

    internal void refresh()
    {
        if (Owner.playerInput.OrNull() is not { usingTouchControls: true, playerIsDead: false } player)
        {
            return;
        }

        bool isOthers = !Owner.bearer.isReady || !(Owner.drawing.isUsingWeapons() || Owner.playerManager is { hands.willBeArmed: true });
        player.offerTouchButton(secondTouchButtonName, ref isSecondOffered, isOthers || Owner.secondary.hasAction);
        player.offerTouchButton(editTouchButtonName, ref isEditOffered, isOthers || Owner.attachments.canEdit);
        player.offerTouchButton(nextTouchButtonName, ref isNextOffered, isOthers || Owner.rack.moreThanOneWeaponAvailable());
    }
}
