namespace Tarnwick.Game;

/// <summary>Shows the rest of a way as a line: white where it leads to the goal, yellow where only near it, red where nowhere.</summary>
internal static class wayLine
{
    public static Colour draw(LineRenderer line, NavigationAgent agent, Colour partial, float height)
    {
        NavigationPath path = agent.Path;
        Colour colour = path.Status switch
        {
            PathStatus.Complete => Colour.White,
            PathStatus.Partial => partial,
            _ => new Colour(1f, 0f, 0f),
        };
        line.StartColour = line.EndColour = colour;
        int next = agent.NextCorner;
        line.PointCount = 1 + path.Corners.Count - next;
        Vector3 lift = line.Scene.Physics.UpOf(line.Object) * height;
        line.SetPoint(0, agent.Transform.Position + lift);
        for (int i = next; i < path.Corners.Count; i++)
        {
            line.SetPoint(1 + i - next, path.Corners[i] + lift);
        }

        line.Enabled = true;
        return colour;
    }

    public static LineRenderer make(SceneObject owner, float width)
    {
        LineRenderer line = owner.GetOrAdd<LineRenderer>();
        line.Material = new Material(Shader.UnlitTransparent);
        line.StartWidth = line.EndWidth = width;
        return line;
    }
}
