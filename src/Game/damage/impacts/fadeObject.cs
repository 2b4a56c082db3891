/*
 * Lowers the opacity of one renderer frame by frame once vanish is set, and destroys the whole
 * object when none is left.
 */
namespace Tarnwick.Game;

/// <summary>Fades its object away and removes it.</summary>
public sealed class fadeObject : Component, IUsedUp
{
    private Renderer? shown;

    public bool vanish;

    /// <summary>Alpha a second.</summary>
    public float vanishSpeed;

    bool IUsedUp.isUsedUp => vanish;

    public void activeVanish(float speed)
    {
        vanishSpeed = speed;
        vanish = true;
    }

    protected override void OnStart() => shown = Object.GetInChildren<Renderer>();

    protected override void OnFrame()
    {
        if (vanish && shown.IsAlive())
        {
            // At a speed of 0.5, full opacity is gone after two seconds.
            shown.Opacity -= Time.Delta * vanishSpeed;
            if (shown.Opacity <= 0f)
            {
                Object.Destroy();
            }
        }
    }
}
