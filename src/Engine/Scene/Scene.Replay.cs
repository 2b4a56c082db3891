namespace Tarnwick.Engine;

/// <summary>A loaded game tells once more what had happened when it was saved.</summary>
public sealed partial class Scene
{
    /// <summary>
    /// That is being told. Doors open and lamps light up as they did then, but nobody hears or sees it happen; and whoever gives, pays, counts,
    /// speaks or makes something has done so: it asks this first, and does nothing.
    /// </summary>
    public bool IsReplay { get; private set; }

    /// <summary>Tells it. What wakes from it has started when this returns, unless all are just starting.</summary>
    public void Replay(Action tell)
    {
        bool isWithin = IsReplay;
        IsReplay = true;
        try
        {
            tell();
            Callbacks.StartWaiting();
        }
        finally
        {
            IsReplay = isWithin;
        }
    }
}
