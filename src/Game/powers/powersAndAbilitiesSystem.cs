namespace Tarnwick.Game;

/// <summary>The powers that a character has.</summary>
[Outline("switching powers on and off by name")]
public sealed class powersAndAbilitiesSystem : Component
{
    public void enableGeneralPower(string powerName) { }
}
