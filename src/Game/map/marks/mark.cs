namespace Tarnwick.Game;

/// <summary>
/// Something in the level that players are shown or led to. Their screens, maps and compasses show it each in their own way.
/// </summary>
public sealed class mark
{
    /// <summary>The kind of what a mission leads to, on maps and on screens.</summary>
    internal const string GoalKind = "Objective";

    internal mark(SceneObject target)
    {
        this.target = target;
        player = target.Get<playerController>();
    }

    public SceneObject target { get; }

    /// <summary>
    /// Where players are led: to what they are to bring there, if one of them has dropped it. A friend may be what he steers from afar.
    /// </summary>
    public Transform place => lost.OrNull()?.Transform ?? player.OrNull()?.occupation.presence ?? target.Transform;

    /// <summary>How it stands in the players' view of the world, and at its border; null if it doesn't.</summary>
    public screenMark? onScreen { get; internal set; }

    /// <summary>How it stands on map and compass; null if it doesn't.</summary>
    public mapMark? onMap { get; internal set; }

    /// <summary>What maps call the place.</summary>
    public string name => nameOfLost ?? onMap?.name ?? "";

    /// <summary>What somebody dropped on his way there, if players are led to that.</summary>
    internal string? nameOfLost => lost.IsAlive() ? lostName : null;

    /// <summary>What the marked device needs, and lies about somewhere.</summary>
    internal SceneObject? lost { get; private set; }

    private string? lostName { get; set; }

    /// <summary>If it is a character who is marked.</summary>
    private playerController? player { get; }

    /// <summary>Nobody needs a sign of himself.</summary>
    internal bool isOf(playerController? viewer) => player.IsAlive() && player == viewer;

    internal void leadTo(pickUpObject? thing)
    {
        lost = thing?.Object;
        lostName = thing?.Object.GetInChildren<deviceStringAction>()?.deviceName;
    }
}
