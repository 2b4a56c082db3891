namespace Tarnwick.Engine;

/// <summary>A loaded game tells once more what had happened when it was saved.</summary>
public sealed partial class Scene
{
    /// <summary>
    /// That is being told. Doors open and lamps light up as they did then, but nobody hears or sees it happen. Operations that do more than
    /// that say so by <see cref="ActsOnceAttribute"/>, and are left out.
    /// </summary>
    public bool IsReplay { get; private set; }

    /// <summary>Components have their first frame, and do what they do each time when a level begins or something wakes.</summary>
    public bool IsStarting => Callbacks.IsStarting;

    /// <summary>Remembers what the events of the level call, for saved games. Each level has its own.</summary>
    public ICallListener? CallListener { get; set; }

    /// <summary>
    /// Somebody comes into a zone where he stood when the loaded game was saved. Whoever senses him has to hear of it again; what the level
    /// called for good then is so already, and what it gave him he has.
    /// </summary>
    public bool IsBack { get; internal set; }

    /// <summary>Somebody goes on with what he did when the loaded game was saved, see <see cref="IsBack"/>.</summary>
    public void GoOn(Action tell)
    {
        bool wasBack = IsBack;
        IsBack = true;
        try
        {
            tell();
        }
        finally
        {
            IsBack = wasBack;
        }
    }

    /// <summary>What woke just now begins, before anybody tells it anything. False while others begin.</summary>
    public bool StartWoken()
    {
        Callbacks.StartWaiting();
        return !IsStarting;
    }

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
