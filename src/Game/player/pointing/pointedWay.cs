/*
 * Draws the agent's path as a line: pointedWalk calls show while it leads the character and hide
 * when it rests.
 */
namespace Tarnwick.Game;

/// <summary>Shows the way that was planned.</summary>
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

    internal void show(NavigationAgent agent)
    {
        if (!showPathRenderer)
        {
            return;
        }

        // Made when first needed, and again if the line was destroyed; otherwise the same one is
        // reused.
        if (!lineRenderer.IsAlive())
        {
            lineRenderer = wayLine.make(Object, 0.12f);
        }

        lineRenderer.SeenOnlyBy = Owner.mainCamera;
        c = wayLine.draw(lineRenderer, agent, new Colour(1f, 0.92f, 0.016f), 0.05f);
    }
}
