namespace Tarnwick.Game;

/// <summary>Shows the way as a line: white where it leads to the goal, yellow where only near it, red where nowhere.</summary>
public sealed class pointedWay : ComponentPart<playerNavMeshSystem>
{
    public bool showPathRenderer = true;
    public LineRenderer? lineRenderer;

    public Colour c { get; private set; } = Colour.White;

    internal void hide()
    {
        if (lineRenderer.IsAlive())
        {
            lineRenderer.Enabled = false;
        }
    }

    internal void show(NavigationPath path)
    {
        if (!showPathRenderer)
        {
            return;
        }

        if (!lineRenderer.IsAlive())
        {
            lineRenderer = Object.GetOrAdd<LineRenderer>();
            lineRenderer.Material = new Material(Shader.UnlitTransparent);
            lineRenderer.StartWidth = lineRenderer.EndWidth = 0.12f;
        }

        c = path.Status switch
        {
            PathStatus.Complete => Colour.White,
            PathStatus.Partial => new Colour(1f, 0.92f, 0.016f),
            _ => new Colour(1f, 0f, 0f),
        };
        lineRenderer.StartColour = lineRenderer.EndColour = c;
        lineRenderer.PointCount = path.Corners.Count;
        for (int i = 0; i < path.Corners.Count; i++)
        {
            lineRenderer.SetPoint(i, path.Corners[i] + (Vector3.Up * 0.05f));
        }

        lineRenderer.Enabled = true;
    }
}
