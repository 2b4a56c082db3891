/*
 * Fades a group of objects out or in and switches their colliders to match. Each call of
 * changeStructureState flips the direction, OnFrame then advances the fade, and finish ends it.
 * The same fade also restores a saved state, in one full step.
 */
namespace Tarnwick.Game;

/// <summary>Lets things fade away, so that one can walk through, and come back.</summary>
public sealed class openStructure : Component, ISavedProgress
{
    public List<SceneObject> objectsToFade = [];

    /// <summary>While it fades, and when it is all there.</summary>
    public Shader transparent = Shader.Transparent;
    public Shader normalShader = Shader.Lit;

    private const float SharePerSecond = 0.5f;

    private bool activate;
    private bool changed;
    /// <summary>
    /// The direction as a sign: 1 is there or coming back, -1 is gone or fading away.
    /// </summary>
    private int option = 1;

    [ActsOnce]
    public void changeStructureState()
    {
        // A call during a fade turns it round from the alpha reached so far.
        option = -option;
        activate = true;
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (option < 0)
        {
            kept.put("faded", true);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        // Counts on option still being 1, so that the flip gives -1. The full share then takes
        // alpha from 1 to 0 in one call, and finish switches the colliders off.
        changeStructureState();
        fade(1f);
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnFrame()
    {
        if (activate)
        {
            fade(Time.Delta * SharePerSecond);
        }
    }

    private void fade(float share)
    {
        if (!changed)
        {
            // Stays set after fading out, because the objects keep the transparent shader until
            // they are fully back.
            changed = true;
            setShader(transparent);
        }

        bool isDone = false;
        foreach (SceneObject item in objectsToFade)
        {
            if (item.IsAlive() && item.Get<MeshRenderer>()?.Material is { } look)
            {
                // A full fade takes two seconds: a frame of 0.02 s changes alpha by 0.01. Clamping
                // lands on exactly 0 or 1, which the comparison below relies on.
                float alpha = Maths.Clamp01(look.Colour.A + (share * option));
                look.Colour = look.Colour with { A = alpha };
                isDone |= alpha == (option > 0 ? 1f : 0f);
            }
        }

        if (isDone)
        {
            finish();
        }
    }

    private void finish()
    {
        activate = false;
        foreach (SceneObject item in objectsToFade)
        {
            if (item.IsAlive() && item.Get<Collider>() is { } wall)
            {
                // Colliders change only at the end, so objects block until they are gone, and
                // don't block again until they are back.
                wall.Enabled = option > 0;
            }
        }

        if (option > 0)
        {
            changed = false;
            setShader(normalShader);
        }
    }

    private void setShader(Shader shader)
    {
        foreach (SceneObject item in objectsToFade)
        {
            if (item.IsAlive() && item.Get<MeshRenderer>()?.Material is { } look)
            {
                look.Shader = shader;
            }
        }
    }
}
