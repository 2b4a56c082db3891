namespace Tarnwick.Game;

/// <summary>
/// The colour that a marked thing has while it is marked. What it had before comes back exactly.
/// </summary>
internal sealed class objectiveTint
{
    private const float FadeSeconds = 1f;
    private const float FadeShare = 3f;

    private readonly List<(Renderer renderer, int index)> materials = [];
    private float faded = -1f;

    public objectiveTint(SceneObject target)
    {
        this.target = target;
        List<Renderer> renderers = [];
        target.GetInChildren(renderers);
        foreach (Renderer renderer in renderers)
        {
            for (int i = 0; i < renderer.MaterialCount; i++)
            {
                materials.Add((renderer, i));
            }
        }
    }

    public SceneObject target { get; }

    public void show(Colour colour)
    {
        faded = -1f;
        foreach ((Renderer renderer, int index) in materials)
        {
            if (renderer.IsAlive())
            {
                coats.paint(this, renderer.MaterialAt(index), colour);
            }
        }
    }

    /// <summary>The mark is gone: the thing takes its own colour again within a second.</summary>
    public void fade() => faded = MathF.Max(faded, 0f);

    /// <summary>False as soon as nothing of it is left.</summary>
    public bool step(float seconds)
    {
        if (faded < 0f)
        {
            return true;
        }

        faded += seconds;
        bool isOver = faded >= FadeSeconds;
        foreach ((Renderer renderer, int index) in materials)
        {
            if (!renderer.IsAlive())
            {
                continue;
            }

            Material material = renderer.MaterialAt(index);
            if (isOver)
            {
                coats.strip(this, material);
            }
            else
            {
                Vector4 now = coats.seenBy(this, material).Channels, goal = coats.below(this, material).Channels;
                coats.paint(this, material, new Colour(Vector4.Lerp(now, goal, faded / FadeShare)));
            }
        }

        return !isOver;
    }
}
