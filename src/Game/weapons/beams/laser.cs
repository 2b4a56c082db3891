namespace Tarnwick.Game;

/// <summary>
/// The look of every beam: a line whose texture runs along it and whose width pulses. Where it points, each kind says itself.
/// </summary>
public abstract class laser : Component
{
    /// <summary>Length of a beam that meets nothing, in metres.</summary>
    protected internal const float Endless = 1000f;

    /// <summary>How quickly the texture runs.</summary>
    public float scrollSpeed = 0.09f;
    public float pulseSpeed = 0.28f;

    /// <summary>In metres.</summary>
    public float maxWidth = 0.1f;

    /// <summary>The thinnest, as a part of <see cref="maxWidth"/>.</summary>
    [BeginsAnew("a beam flickers")] public float minWidth = 0.2f;

    private float aniDir;

    public LineRenderer? lRenderer { get; private set; }

    /// <summary>Carries the material, whose "_TintColor" is the beam's colour.</summary>
    public Renderer? mainRenderer { get; private set; }

    /// <summary>In metres; each kind of beam writes it.</summary>
    [BeginsAnew("reaches as far as nothing is in its way")] public float laserDistance { get; protected internal set; }

    /// <summary>To be called in each frame in which the beam shows.</summary>
    public void animateLaser()
    {
        if (!lRenderer.IsAlive())
        {
            return;
        }

        Material material = lRenderer.Material;
        material.TextureOffset += new Vector2(Time.Delta * aniDir * scrollSpeed, 0f);
        material.TextureScale = material.TextureScale with { X = laserDistance * 0.1f };
        lRenderer.StartWidth = lRenderer.EndWidth = MathF.Max(minWidth, Maths.PingPong((float)(Time.Now * pulseSpeed), 1f)) * maxWidth;
    }

    /// <summary>Makes each beam a little different from the others. Start it when the beam begins.</summary>
    public IEnumerator<Wait> laserAnimation()
    {
        aniDir = (aniDir * 0.9f) + (Scene.Random.Range(0.5f, 1.5f) * 0.1f);
        yield return Wait.NextFrame;
        minWidth = (minWidth * 0.8f) + (Scene.Random.Range(0.1f, 1f) * 0.2f);
    }

    /// <summary>The beam of a puzzle that it took over goes on without it.</summary>
    internal virtual void handOver() => Object.SetActive(false);

    protected override void OnCreate()
    {
        lRenderer = Get<LineRenderer>();
        mainRenderer = Get<Renderer>();
    }

    /// <summary>A straight beam between two places in the world.</summary>
    internal void draw(Vector3 start, Vector3 end)
    {
        begin(start);
        drawOn(end);
    }

    /// <summary>A new line, to be drawn on.</summary>
    internal void begin(Vector3 start)
    {
        if (lRenderer.IsAlive())
        {
            lRenderer.PointCount = 1;
            lRenderer.SetPoint(0, start);
        }
    }

    /// <summary>From where it ended to another place.</summary>
    internal void drawOn(Vector3 end)
    {
        if (lRenderer.IsAlive())
        {
            lRenderer.PointCount++;
            lRenderer.SetPoint(lRenderer.PointCount - 1, end);
        }
    }
}
