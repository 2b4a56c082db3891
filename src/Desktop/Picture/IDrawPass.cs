namespace Tarnwick.Desktop;

/// <summary>Readies the graphics card for the items that a queue draws.</summary>
internal interface IDrawPass
{
    void Use(in DrawQueue.Item item);
}
