namespace Tarnwick.Game;

/// <summary>
/// As long as it is active, the moment belongs to the picture: all players watch without their displays, no guard sees them, and nothing
/// hurts them until they have found themselves again.
/// </summary>
public sealed class sharedMoment : Component
{
    private const float SecondsToLookAround = 2f;

    private readonly List<menuPause> viewers = [];
    private readonly List<health> sheltered = [];

    protected override void OnEnable()
    {
        Scene.FindAll(viewers);
        foreach (menuPause viewer in viewers)
        {
            viewer.playerControllerManager?.setVisibleToAIState(false);
            viewer.hold(this, claims.hud | claims.overlays | claims.control);
            if (viewer.playerControllerManager?.Get<health>() is { invincible: false } body)
            {
                body.setInvincibleState(true);
                sheltered.Add(body);
            }
        }
    }

    protected override void OnDisable()
    {
        foreach (menuPause viewer in viewers)
        {
            if (viewer.IsAlive())
            {
                viewer.playerControllerManager?.setVisibleToAIState(true);
                viewer.letGo(this);
            }
        }

        foreach (health body in sheltered)
        {
            if (body.IsAlive())
            {
                body.setInvincibleState(false);
                body.filter.shelter(SecondsToLookAround);
            }
        }

        sheltered.Clear();
        viewers.Clear();
    }
}
