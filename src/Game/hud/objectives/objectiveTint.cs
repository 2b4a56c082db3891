namespace Tarnwick.Game;

/// <summary>
/// The colour that a marked thing has while it is marked. Each material's own is remembered once, and comes back exactly.
/// </summary>
internal sealed class objectiveTint
{
    private const float FadeSeconds = 1f;
    private const float FadeShare = 3f;

    private readonly List<(Renderer renderer, int index, Colour original)> materials = [];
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
                materials.Add((renderer, i, renderer.MaterialAt(i).Colour));
            }
        }
    }

    public SceneObject target { get; }

    public void show(Colour colour)
    {
        faded = -1f;
        foreach ((Renderer renderer, int index, _) in materials)
        {
            if (renderer.IsAlive())
            {
                renderer.MaterialAt(index).Colour = colour;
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
        foreach ((Renderer renderer, int index, Colour original) in materials)
        {
            if (renderer.IsAlive())
            {
                Material material = renderer.MaterialAt(index);
                material.Colour = isOver
                    ? original : new Colour(Vector4.Lerp(material.Colour.Channels, original.Channels, faded / FadeShare));
            }
        }

        return !isOver;
    }
}
