namespace Tarnwick.Game;

/// <summary>An element of a player's HUD that nobody sees while something else, such as a conversation, needs the whole picture.</summary>
public sealed class stepsAside : Component, IHudPart
{
    bool IHudPart.isOverlay => false;

    void IHudPart.showHudPart(bool state) => Object.Get<Element>()?.Opacity = state ? 1f : 0f;
}
