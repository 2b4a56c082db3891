using System.Numerics;
using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>Cuts the corners off pictures: for live maps, portraits and icons.</summary>
internal sealed class RoundCorners : IDisposable
{
    private readonly Shader shader = Raylib.LoadShaderFromMemory(null, ShaderProgram.Read("round.frag"));
    private readonly int shape;

    public RoundCorners() => shape = Raylib.GetShaderLocation(shader, "uShape");

    /// <summary>From here to <see cref="End"/>, whole pictures of this size are drawn round.</summary>
    public void Begin(Vector2 size, float radius)
    {
        Raylib.BeginShaderMode(shader);
        Raylib.SetShaderValue(shader, shape, new Vector3(size, MathF.Min(radius, MathF.Min(size.X, size.Y) * 0.5f)), ShaderUniformDataType.Vec3);
    }

    public static void End() => Raylib.EndShaderMode();

    public void Dispose() => Raylib.UnloadShader(shader);
}
