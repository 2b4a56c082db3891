namespace Tarnwick.Game;

/// <summary>Its colour says whether the door that it belongs to is locked, from the first picture on.</summary>
public sealed class doorLamp : Component
{
    public Colour unlockedColour = Colour.White;
    public Colour lockedColour = Colour.White;

    [Partner] public doorSystem? door { get => field.OrNull(); set; }

    protected override void OnFrame() => Get<MeshRenderer>()?.Colour = door?.locked == true ? lockedColour : unlockedColour;
}
