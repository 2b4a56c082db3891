namespace Tarnwick.Game;

/// <summary>Buttons that do something else than fire: what, the level says.</summary>
[ActsOnce]
public sealed class weaponActions : ComponentPart<playerWeaponSystem>
{
    private playerWeaponSystem.weaponInfo settings => Owner.weaponSettings;

    /// <summary>
    /// Fire is pressed, and the weapon heard it: only then it hears what follows, so that a press on its way up counts once.
    /// </summary>
    internal bool isPressed { get; private set; }

    /// <param name="keyDown">Fire was pressed, or let go.</param>
    public void checkWeaponAbility(bool keyDown)
    {
        if (keyDown || isPressed)
        {
            isPressed = keyDown;
            raise(
                settings.weaponWithAbility && (keyDown ? settings.useDownButton : settings.useUpButton),
                keyDown ? settings.downButtonAction : settings.upButtonAction);
        }
    }

    public void checkWeaponAbilityHoldButton() =>
        raise(isPressed && settings is { weaponWithAbility: true, useHoldButton: true }, settings.holdButtonAction);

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
