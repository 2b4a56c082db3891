namespace Tarnwick.Engine;

/// <summary>A picture of a model, as the file holds it (PNG or JPEG).</summary>
public sealed class ModelTexture
{
    public required string Name { get; init; }

    public required ReadOnlyMemory<byte> Encoded { get; init; }
}
