namespace Tarnwick.Game;

/// <summary>The requests of those who only say "show" and "hide", "freeze" and "release", without telling who they are.</summary>
public sealed class cursorStateInfo
{
    private int shows;
    private int freezes;

    public bool currentVisible => shows > 0;

    public bool currentCameraEnabled => freezes == 0;

    internal void show(bool state) => shows = Math.Max(shows + (state ? 1 : -1), 0);

    internal void freeze(bool state) => freezes = Math.Max(freezes + (state ? 1 : -1), 0);

    internal void forgetShows() => shows = 0;
}
