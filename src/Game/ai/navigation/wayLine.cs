namespace Tarnwick.Game;

/// <summary>Shows a way as a line: white where it leads to the goal, yellow where only near it, red where nowhere.</summary>
internal static class wayLine
{
    public static Colour draw(LineRenderer line, NavigationPath path, Colour partial, float height)
    {
        Colour colour = path.Status switch
        {
            PathStatus.Complete => Colour.White,
            PathStatus.Partial => partial,
            _ => new Colour(1f, 0f, 0f),
        };
        line.StartColour = line.EndColour = colour;
        line.PointCount = path.Corners.Count;
        Vector3 up = line.Scene.Physics.UpOf(line.Object);
        for (int i = 0; i < path.Corners.Count; i++)
        {
            line.SetPoint(i, path.Corners[i] + (up * height));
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
