using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A part of a player's HUD that only notes whether it is shown.</summary>
public sealed class hudProbe : Component, IHudPart
{
    public bool isShown = true;

    public bool isOverlay { get; set; }

    public void showHudPart(bool state) => isShown = state;
}
