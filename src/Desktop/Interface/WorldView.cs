using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// While it lives, what is drawn stands in the world, at places counted from the camera: hidden by what is nearer, seen from both sides.
/// </summary>
internal readonly ref struct WorldView : IDisposable
{
    private readonly Matrix4x4 oldProjection;
    private readonly Matrix4x4 oldView;

    public WorldView(Camera camera)
    {
        Rlgl.DrawRenderBatchActive();
        oldProjection = Rlgl.GetMatrixProjection();
        oldView = Rlgl.GetMatrixModelview();
        var view = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(camera.Transform.Rotation));

        // The library multiplies from the other side.
        Rlgl.SetMatrixProjection(Matrix4x4.Transpose(camera.Projection));
        Rlgl.SetMatrixModelView(Matrix4x4.Transpose(view));
        Rlgl.EnableDepthTest();
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
    }

    public void Dispose()
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetMatrixProjection(oldProjection);
        Rlgl.SetMatrixModelView(oldView);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
    }
}
