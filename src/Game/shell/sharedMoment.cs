namespace Tarnwick.Game;

/// <summary>As long as it is active, the moment belongs to the picture: all players watch without their displays, and no guard sees them.</summary>
public sealed class sharedMoment : Component
{
    private readonly List<menuPause> viewers = [];

    protected override void OnEnable()
    {
        Scene.FindAll(viewers);
        foreach (menuPause viewer in viewers)
        {
            viewer.playerControllerManager.OrNull()?.setVisibleToAIState(false);
            viewer.hold(this, claims.hud | claims.overlays | claims.control);
        }
    }

    protected override void OnDisable()
    {
        foreach (menuPause viewer in viewers)
        {
            if (viewer.IsAlive())
            {
                viewer.playerControllerManager.OrNull()?.setVisibleToAIState(true);
                viewer.letGo(this);
            }
        }

        viewers.Clear();
    }
}
