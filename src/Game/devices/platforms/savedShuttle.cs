namespace Tarnwick.Game;

/// <summary>Lets the <see cref="Shuttle"/> beside it go on in a loaded game from where it was, with whoever stands on it.</summary>
public sealed class savedShuttle : Component, ISavedProgress
{
    void ISavedProgress.write(savedValues kept)
    {
        if (Get<Shuttle>() is { } shuttle)
        {
            kept.put("progress", shuttle.Progress);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        Get<Shuttle>()?.BeginAt(kept.number("progress"));
    }

    protected override void OnCreate() => savedProgress.restore(this);
}
