using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;
using Transform = Tarnwick.Engine.Transform;

namespace Tarnwick.Desktop;

/// <summary>While it lives, what is drawn stands in the world: hidden by what is nearer, seen from both sides.</summary>
internal readonly ref struct WorldView : IDisposable
{
    private readonly Matrix4x4 oldProjection;
    private readonly Matrix4x4 oldView;

    public WorldView(Camera camera)
    {
        Rlgl.DrawRenderBatchActive();
        oldProjection = Rlgl.GetMatrixProjection();
        oldView = Rlgl.GetMatrixModelview();
        Transform place = camera.Transform;
        Matrix4x4 view = Matrix4x4.CreateTranslation(-place.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(place.Rotation));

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
