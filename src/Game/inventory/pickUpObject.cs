namespace Tarnwick.Game;

/// <summary>Something that lies in the world to be picked up.</summary>
[Outline("picking things up")]
public sealed class pickUpObject : Component
{
    public pickUpType pickType;

    /// <summary>The name of a weapon.</summary>
    public string secondaryString = "";

    public enum pickUpType
    {
        health = 0,
        weapon = 5,
    }

    public SphereCollider? getPickupTrigger() => null;
}
