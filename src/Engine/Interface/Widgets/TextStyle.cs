namespace Tarnwick.Engine;

/// <summary>The few sizes and weights that the whole interface uses.</summary>
public enum TextStyle
{
    Body,
    Title,
    Heading,
    Label,
    Small,
}
