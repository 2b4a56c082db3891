using System.Globalization;

namespace Tarnwick.Game;

/// <summary>Shows where a player wants to go or look: as a dot in a ring, and in numbers.</summary>
[Order(10)]
public sealed class axisDial : Component
{
    public playerInputManager? player;

    /// <summary>"keys" is movement, "mouse" the look.</summary>
    public string controlType = "keys";
    public Element? dot;
    public Text? numbers;

    /// <summary>How far the dot goes for a full deflection.</summary>
    public float radius = 40f;

    private Vector2 shown = new(float.NaN);

    protected override void OnFrame()
    {
        Vector2 axis = player.OrNull()?.getPlayerMovementAxis(controlType) ?? Vector2.Zero;
        if (axis == shown)
        {
            return;
        }

        shown = axis;
        dot.OrNull()?.Offset = axis / MathF.Max(axis.Length(), 1f) * radius;
        numbers.OrNull()?.Value = string.Create(CultureInfo.InvariantCulture, $"{axis.X:0.0}, {axis.Y:0.0}");
    }
}
