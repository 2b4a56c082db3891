namespace Tarnwick.Game;

/// <summary>The requests of those who only say "show" and "hide", "freeze" and "release", without telling who they are.</summary>
public sealed class cursorStateInfo
{
    private int shows;
    private int freezes;

    public bool currentVisible
    {
        get => shows > 0;
        set => shows = value ? Math.Max(shows, 1) : 0;
    }

    /// <summary>Somebody else had asked for the cursor before the last request.</summary>
    public bool previousVisible
    {
        get => shows > 1;
        set => shows = value ? Math.Max(shows, 2) : Math.Min(shows, 1);
    }

    public bool currentCameraEnabled
    {
        get => freezes == 0;
        set => freezes = value ? 0 : Math.Max(freezes, 1);
    }

    public bool previousCameraEnabled
    {
        get => freezes <= 1;
        set => freezes = value ? Math.Min(freezes, 1) : Math.Max(freezes, 2);
    }

    internal void show(bool state) => shows = Math.Max(shows + (state ? 1 : -1), 0);

    internal void freeze(bool state) => freezes = Math.Max(freezes + (state ? 1 : -1), 0);
}
