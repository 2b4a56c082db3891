namespace Tarnwick.Game;

/// <summary>Buttons that do something else than fire: what, the level says.</summary>
public sealed class weaponActions : ComponentPart<playerWeaponSystem>
{
    private playerWeaponSystem.weaponInfo settings => Owner.weaponSettings;

    /// <param name="keyDown">Fire was pressed, or let go.</param>
    public void checkWeaponAbility(bool keyDown)
    {
        if (settings.weaponWithAbility)
        {
            raise(keyDown ? settings.useDownButton : settings.useUpButton, keyDown ? settings.downButtonAction : settings.upButtonAction);
        }
    }

    public void checkWeaponAbilityHoldButton() => raise(settings is { weaponWithAbility: true, useHoldButton: true }, settings.holdButtonAction);

    public void activateSecondaryAction() => raise(settings.useSecondaryAction, settings.secondaryAction);

    public void activateSecondaryActionOnDownPress() => raise(settings.useSecondaryActionOnDownPress, settings.secondaryActionOnDownPress);

    public void activateSecondaryActionOnUpPress() => raise(settings.useSecondaryActionOnUpPress, settings.secondaryActionOnUpPress);

    public void activateSecondaryActionOnUpHold() => raise(settings.useSecondaryActionOnHoldPress, settings.secondaryActionOnHoldPress);

    private static void raise(bool isUsed, SceneEvent action)
    {
        if (isUsed)
        {
            action.Raise();
        }
    }
}
