namespace Tarnwick.Engine;

/// <summary>A value between two ends, set with a knob.</summary>
public sealed class Slider : Control
{
    private float value;

    public float Min { get; set; }

    public float Max { get; set; } = 1f;

    /// <summary>Only whole numbers.</summary>
    public bool IsWhole { get; set; }

    /// <summary>Reads within the two ends. Setting it raises no event.</summary>
    public float Value
    {
        get => Math.Clamp(IsWhole ? MathF.Round(value) : value, Min, MathF.Max(Min, Max));
        set => this.value = value;
    }

    /// <summary>A person moved the knob.</summary>
    public SceneEvent<float> Changed { get; set; } = new();

    /// <summary>A person let the knob go.</summary>
    public SceneEvent<float> Released { get; set; } = new();
}
