using System.Numerics;
using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>Cuts the corners off pictures: for live maps, portraits and icons.</summary>
internal sealed class RoundCorners : IDisposable
{
    private readonly Shader shader = Raylib.LoadShaderFromMemory(null, ShaderProgram.Read("round.frag"));
    private readonly int shape;
    private readonly int part;

    public RoundCorners()
    {
        shape = Raylib.GetShaderLocation(shader, "uShape");
        part = Raylib.GetShaderLocation(shader, "uPart");
    }

    /// <summary>From here to <see cref="End"/>, pictures of this size that show this part of their texture are drawn round.</summary>
    public void Begin(Vector2 size, float radius, MaskPlace shown)
    {
        Raylib.BeginShaderMode(shader);
        Raylib.SetShaderValue(
            shader, part, new Vector4(shown.From, shown.To.X - shown.From.X, shown.To.Y - shown.From.Y), ShaderUniformDataType.Vec4);
        Raylib.SetShaderValue(
            shader, shape, new Vector3(size, MathF.Min(radius, MathF.Min(size.X, size.Y) * 0.5f)), ShaderUniformDataType.Vec3);
    }

    public static void End() => Raylib.EndShaderMode();

    public void Dispose() => Raylib.UnloadShader(shader);
}
