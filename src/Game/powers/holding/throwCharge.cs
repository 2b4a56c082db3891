namespace Tarnwick.Game;

/// <summary>How hard a throw will be: the longer the button is held, the harder.</summary>
internal sealed class throwCharge
{
    /// <summary>Up to here things are only put down.</summary>
    private const float Least = 300f;

    private const string Hint = "Throw Things";

    private Slider? bar;
    private otherPowers? caster;

    public float force { get; private set; }

    public bool isThrow => force > Least;

    /// <summary>Metres a second. The force acts for one usual step, however short that is in slow motion.</summary>
    public float speed => speedOf(force, ForceMode.Force);

    public static float speedOf(float force, ForceMode mode) => mode is ForceMode.Force or ForceMode.Acceleration ? force * 0.02f : force;

    /// <param name="shownBy">A bar that fills.</param>
    /// <param name="thrower">Whose screen tells the keys, and where things will fly.</param>
    public void begin(Slider? shownBy, float limit, otherPowers? thrower)
    {
        force = 0f;
        (bar, caster) = (shownBy, thrower);
        tell(true);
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

    /// <summary>The key was let go where it means something else, such as in an open bag.</summary>
    public void forget()
    {
        if (force > 0f)
        {
            force = 0f;
            bar.OrNull()?.Object.SetActive(false);
        }
    }

    public void end()
    {
        force = 0f;
        bar.OrNull()?.Object.SetActive(false);
        tell(false);
        caster = null;
    }

    private void tell(bool state)
    {
        if (caster.IsAlive())
        {
            caster.playerInput?.enableOrDisableActionScreen(Hint, state);
            caster.aim.isAboutToThrow = state;
        }
    }
}
