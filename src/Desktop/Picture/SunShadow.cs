using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// How far the sun's light reaches, around the place that a camera looks at. The map moves in whole texels, so that resting
/// shadows don't flicker while the camera moves.
/// </summary>
internal sealed class SunShadow : IDisposable
{
    public const int Size = 2048;

    private const float Reach = 32f;
    private const float Depth = 120f;
    private const float TexelLength = Reach * 2f / Size;

    private readonly uint map;
    private readonly uint target;

    public SunShadow()
    {
        map = Rlgl.LoadTextureDepth(Size, Size, false);
        Rlgl.EnableTexture(map);
        OpenGl.TexParameter(OpenGl.Texture2D, OpenGl.TextureCompareMode, OpenGl.CompareRefToTexture);
        OpenGl.TexParameter(OpenGl.Texture2D, OpenGl.TextureMinFilter, OpenGl.Linear);
        OpenGl.TexParameter(OpenGl.Texture2D, OpenGl.TextureMagFilter, OpenGl.Linear);
        Rlgl.DisableTexture();
        target = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(target, map, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.DisableFramebuffer();
    }

    /// <summary>From the world into the map while it is drawn.</summary>
    public Matrix4x4 View { get; private set; }

    /// <summary>From the world to where the map is read, each axis 0..1.</summary>
    public Matrix4x4 Reading => View * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);

    public void Fit(Vector3 toSun, Vector3 eye, Vector3 forward)
    {
        Quaternion turn = Rotation.Look(-toSun).Inverse();
        Vector3 centre = Vector3.Transform(eye + (forward * (Reach * 0.7f)), turn);
        float x = MathF.Floor(centre.X / TexelLength) * TexelLength, y = MathF.Floor(centre.Y / TexelLength) * TexelLength;
        View = Matrix4x4.CreateFromQuaternion(turn) * Projection.Orthographic(
            x - Reach, x + Reach, y - Reach, y + Reach, centre.Z - Depth, centre.Z + Depth);
    }

    /// <summary>From here on everything is drawn into the map.</summary>
    public void Begin()
    {
        Rlgl.EnableFramebuffer(target);
        Rlgl.Viewport(0, 0, Size, Size);
        OpenGl.Clear(OpenGl.DepthBuffer);
        OpenGl.Enable(OpenGl.PolygonOffsetFill);
        OpenGl.PolygonOffset(2f, 2f);
    }

    public void End()
    {
        OpenGl.Disable(OpenGl.PolygonOffsetFill);
        Rlgl.DisableFramebuffer();
    }

    public void Bind(int slot)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(map);
        Rlgl.ActiveTextureSlot(0);
    }

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(target);
        Rlgl.UnloadTexture(map);
    }
}
