namespace Tarnwick.Game;

/// <summary>How players give a device what it needs.</summary>
public enum useInventoryObjectType
{
    /// <summary>They choose it in the inventory.</summary>
    menu,

    /// <summary>With the key that uses devices.</summary>
    button,

    /// <summary>The device takes everything as soon as they come.</summary>
    automatic,
}
