/*
 * Draws the remaining course with a LineRenderer that prepare sets up, switched off. The race
 * turns it on and off with show and has draw lay it anew in each frame while it runs. Where
 * prepare made no line, both do nothing.
 */
namespace Tarnwick.Game;

/// <summary>A line through the waypoints that are left, where their order counts and all are shown.</summary>
public sealed class raceLine : ComponentPart<waypointPlayerPathSystem>
{
    private LineRenderer? line;

    public bool useLineRenderer;
    public Colour lineRendererColor = new(1f, 0.9216f, 0.0157f);
    public float lineRendererWidth;

    internal void prepare()
    {
        if (useLineRenderer && Owner is { inOrder: true, showOneByOne: false })
        {
            line = Object.GetOrAdd<LineRenderer>();
            line.Material = new Material(Shader.UnlitTransparent) { Colour = lineRendererColor };
            line.StartWidth = line.EndWidth = lineRendererWidth;
            line.Enabled = false;
        }
    }

    internal void show(bool state) => line.OrNull()?.Enabled = state;

    internal void draw(List<waypointPlayerPathSystem.wayPointInfo> wayPoints, int reached)
    {
        if (!line.IsAlive())
        {
            return;
        }

        line.StartColour = line.EndColour = lineRendererColor;
        // With 5 waypoints and 2 reached, 3 points are left, and waypoint 2 becomes point 0.
        line.PointCount = wayPoints.Count - reached;
        for (int i = reached; i < wayPoints.Count; i++)
        {
            // A waypoint that is gone still fills its point, with the position of Transform.
            line.SetPoint(i - reached, wayPoints[i].point.OrNull()?.Position ?? Transform.Position);
        }
    }
}
