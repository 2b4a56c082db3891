namespace Tarnwick.Game;

/// <summary>How hard a throw will be: the longer the button is held, the harder.</summary>
internal sealed class throwCharge
{
    /// <summary>Up to here things are only put down.</summary>
    private const float Least = 300f;

    private const string Hint = "Throw Things";

    private Slider? bar;
    private playerInputManager? player;

    public float force { get; private set; }

    public bool isThrow => force > Least;

    /// <summary>Metres a second. The force acts for one usual step, however short that is in slow motion.</summary>
    public float speed => speedOf(force, ForceMode.Force);

    public static float speedOf(float force, ForceMode mode) => mode is ForceMode.Force or ForceMode.Acceleration ? force * 0.02f : force;

    /// <param name="shownBy">A bar that fills.</param>
    /// <param name="toldTo">Whose screen tells the keys.</param>
    public void begin(Slider? shownBy, float limit, playerInputManager? toldTo)
    {
        force = 0f;
        (bar, player) = (shownBy, toldTo);
        player.OrNull()?.enableOrDisableActionScreen(Hint, true);
        if (bar.IsAlive())
        {
            bar.Max = limit;
            bar.Value = 0f;
            bar.Object.SetActive(false);
        }
    }

    public void grow(float amount, float limit)
    {
        force = MathF.Min(limit, force + amount);
        if (isThrow && bar.IsAlive())
        {
            bar.Object.SetActive();
            bar.Value = force;
        }
    }

    public void end()
    {
        force = 0f;
        bar.OrNull()?.Object.SetActive(false);
        player.OrNull()?.enableOrDisableActionScreen(Hint, false);
        player = null;
    }
}
