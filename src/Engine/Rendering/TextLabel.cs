using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// A short text in the world that turns to whoever looks at it: names, numbers, hints. Its middle is where the object is.
/// </summary>
public sealed class TextLabel : Renderer
{
    private const int MeasuredLine = 100;

    private readonly TextBlock measured = new();
    private readonly TextBlock shown = new();

    /// <summary>What is written; line breaks count.</summary>
    [MainValue]
    public string Value { get; set => field = value ?? ""; } = "";

    /// <summary>Height of a line in metres, at the object's scale.</summary>
    public float Size { get; set; } = 0.25f;

    public TextStyle Style { get; set; } = TextStyle.Label;

    /// <summary>Off, it stands as its object does, to be read along the z axis.</summary>
    public bool FacesViewer { get; set; } = true;

    /// <summary>A dark rim, so that it can be read before anything.</summary>
    public bool HasShadow { get; set; } = true;

    /// <summary>Nothing in the world hides it.</summary>
    public bool IsAlwaysInFront { get; set; }

    public override Bounds Bounds
    {
        get
        {
            measured.Set(Value, Theme.Face(Style), MeasuredLine, float.PositiveInfinity);
            var reach = new Vector3(measured.Size.Length() * 0.5f * LineSize / MeasuredLine);
            return new Bounds(Transform.Position - reach, Transform.Position + reach);
        }
    }

    /// <summary>In metres of the world.</summary>
    internal float LineSize => Size * Transform.Scale.Y;

    /// <summary>The text for lines of so many pixels.</summary>
    internal TextBlock Lay(int lineHeight)
    {
        shown.Set(Value, Theme.Face(Style), lineHeight, float.PositiveInfinity);
        return shown;
    }
}
