using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>While it lives, what is drawn lies flat on the screen, in pixels from its top left.</summary>
internal readonly ref struct FlatView : IDisposable
{
    public FlatView(Screen screen)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Apply(screen);
    }

    /// <summary>Again after something else was drawn in between.</summary>
    public static void Apply(Screen screen)
    {
        Rlgl.Viewport(0, 0, screen.Width, screen.Height);
        Rlgl.SetMatrixProjection(Matrix4x4.Transpose(Matrix4x4.CreateOrthographicOffCenter(0f, screen.Width, screen.Height, 0f, 0f, 1f)));
        Rlgl.SetMatrixModelView(Matrix4x4.Identity);
    }

    public void Dispose()
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableBackfaceCulling();
    }
}
