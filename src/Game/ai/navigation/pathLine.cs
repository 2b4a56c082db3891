/*
 * Draws the agent's remaining path through wayLine whenever pathKeeping walks, and switches the
 * line off when it rests.
 */
namespace Tarnwick.Game;

/// <summary>Shows the way that was planned.</summary>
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

    internal void show(NavigationAgent agent)
    {
        if (!showPathRenderer)
        {
            hide();
            return;
        }

        // Covers both the first call and a renderer destroyed since; draw then enables it again
        // after hide.
        if (!drawn.IsAlive())
        {
            drawn = wayLine.make(Object, 0.5f);
        }

        c = wayLine.draw(drawn, agent, new Colour(1f, 1f, 0f), 0f);
    }
}
