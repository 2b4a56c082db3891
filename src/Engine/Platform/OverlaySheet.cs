namespace Tarnwick.Engine;

/// <summary>Makes what the platform itself lays over the game. It outlives levels.</summary>
internal static class OverlaySheet
{
    public static readonly Colour Shade = new(0.09f, 0.11f, 0.15f, 0.94f);

    public static SceneObject Create(Scene scene, string name, int drawOrder)
    {
        SceneObject sheet = scene.Create(name);
        sheet.KeepBetweenLevels = true;
        sheet.Add<Canvas>(canvas => canvas.DrawOrder = drawOrder);
        return sheet;
    }

    /// <summary>A box with a text in its middle.</summary>
    public static SceneObject AddBox(SceneObject sheet, string text, Action<Element> place)
    {
        SceneObject box = sheet.Scene.Create("Box", sheet.Transform);
        box.Add(place);
        box.Add<Image>(image =>
        {
            image.Colour = Shade;
            image.Corner = 8f;
        });
        SceneObject label = sheet.Scene.Create("Text", box.Transform);
        label.Add<Element>(element => element.Anchor = Anchor.Centre);
        label.Add<Text>(words => words.Value = text);
        return box;
    }
}
