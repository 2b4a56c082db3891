namespace Tarnwick.Game;

/// <summary>Shows the way as a line: white where it leads to the goal, yellow where only near it, red where nowhere.</summary>
public sealed class pathLine : ComponentPart<AINavMesh>
{
    public bool showPathRenderer = true;

    private LineRenderer? drawn;

    public Colour c { get; private set; } = Colour.White;

    internal void hide()
    {
        if (drawn.IsAlive())
        {
            drawn.Enabled = false;
        }
    }

    internal void show(NavigationPath path)
    {
        if (!showPathRenderer)
        {
            hide();
            return;
        }

        if (!drawn.IsAlive())
        {
            drawn = Object.GetOrAdd<LineRenderer>();
            drawn.Material = new Material(Shader.UnlitTransparent);
            drawn.StartWidth = drawn.EndWidth = 0.5f;
        }

        c = path.Status switch
        {
            PathStatus.Complete => Colour.White,
            PathStatus.Partial => new Colour(1f, 1f, 0f),
            _ => new Colour(1f, 0f, 0f),
        };
        drawn.StartColour = drawn.EndColour = c;
        drawn.PointCount = path.Corners.Count;
        for (int i = 0; i < path.Corners.Count; i++)
        {
            drawn.SetPoint(i, path.Corners[i]);
        }

        drawn.Enabled = true;
    }
}
