/*
 * Picks the surfaces that throw a shadow and draws their depth into the sun's map. Draw fills the
 * queue first and only then opens the map; the queue is handed this object, so that Use can ready
 * the plain or the bending shader for an item. SunShadow must have been fitted beforehand, since
 * its View both sorts out what is in reach and places what is drawn.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Draws everything that stands in the sun's way into its shadow map.</summary>
internal sealed class ShadowPainter(MeshStore meshes, SunShadow shadow, Statistics statistics) : IDrawPass, IDisposable
{
    private static readonly MaterialLook NoLook = new();

    private readonly ShaderProgram plain = new("", "surface.vert", "depth.frag");
    private readonly ShaderProgram skinned = new("#define SKINNED", "surface.vert", "depth.frag");
    private readonly DrawQueue queue = new(statistics);

    public void Draw(List<DrawnSurface> surfaces)
    {
        var frustum = new Frustum(shadow.View);
        queue.Clear();
        foreach (DrawnSurface surface in surfaces)
        {
            // The first material speaks for the whole mesh, which goes in undivided below: if that
            // one is see-through, no part casts a shadow.
            if (surface.Mesh != null && surface.Renderer.CastsShadow && frustum.MaySee(surface.Bounds)
                && !MaterialLook.Of(surface.Renderer.SharedMaterials[0]).IsTransparent)
            {
                GpuMesh mesh = meshes.Get(surface.Mesh);
                // Copies of one mesh share a key, and the look is empty because the map holds
                // nothing but depth.
                queue.Add(
                    (uint)RuntimeHelpers.GetHashCode(mesh),
                    new DrawQueue.Item(mesh, 0, mesh.TriangleEntries, NoLook, surface.Renderer as SkinnedRenderer, surface.Instance));
            }
        }

        shadow.Begin();
        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(0);
        queue.Prepare();
        queue.Draw(this);
        shadow.End();
    }

    public void Use(in DrawQueue.Item item)
    {
        ShaderProgram program = item.Skin != null ? skinned : plain;
        program.Use();
        program.Set("uViewProjection", shadow.View);
        if (item.Skin != null)
        {
            Skin.Send(item.Skin, program);
        }
    }

    public void Dispose()
    {
        plain.Dispose();
        skinned.Dispose();
        queue.Dispose();
    }
}
