/*
 * Collects what casts a shadow within a ShadowFit and draws its depth into an area of a ShadowMap.
 * One public Draw takes resting scenery and clears the area first; the other adds moving surfaces
 * on top of what is there. Both set the fit, refill the shared queue and end in the private Draw,
 * where the queue calls Use to choose the shader.
 */
using System.Runtime.CompilerServices;
using Raylib_cs;
using Tarnwick.Engine;
using Mesh = Tarnwick.Engine.Mesh;

namespace Tarnwick.Desktop;

/// <summary>Draws what stands in the sun's way into shadow maps.</summary>
internal sealed class ShadowPainter : IDisposable
{
    /// <summary>
    /// Use never reads an item's look, so all items share this one.
    /// </summary>
    private static readonly MaterialLook NoLook = new();

    private readonly ShaderProgram plain = new("", "surface.vert", "depth.frag");
    private readonly ShaderProgram skinned = new("#define SKINNED", "surface.vert", "depth.frag");
    private readonly DrawQueue queue;
    private readonly DrawQueue.UseItem use;
    private readonly MeshStore meshes;
    private readonly Skins skins;
    /// <summary>
    /// Set by both public Draws before the queue is drawn, since Use takes its matrix from here.
    /// </summary>
    private ShadowFit fit;

    public ShadowPainter(MeshStore meshes, Skins skins, Statistics statistics)
    {
        this.meshes = meshes;
        this.skins = skins;
        queue = new DrawQueue(statistics);
        use = Use;
    }

    /// <summary>Draws a part of a map anew.</summary>
    public void Draw(ShadowMap map, in PixelArea area, in ShadowFit covered, Scenery scenery, bool isCoarse)
    {
        fit = covered;
        var frustum = new Frustum(fit.View);
        queue.Clear();
        foreach (SceneryBlock block in scenery.Blocks)
        {
            if (block.CastsShadow && frustum.MaySee(block.Bounds))
            {
                (GpuMesh mesh, IReadOnlyList<MeshPart> runs) = isCoarse
                    ? block.FarShadow : (block.Near, [new MeshPart(0, block.Near.TriangleEntries)]);
                // A fine map gets the whole near mesh as a single run. For a coarse one there may
                // be several runs, or none if the block holds only thin things.
                foreach (MeshPart run in runs)
                {
                    // The places of the things went into the merged mesh when it was built, so the
                    // block itself stands at the origin.
                    Add(mesh, run, false, Instance.Origin);
                }
            }
        }

        // These are drawn one by one with their own full mesh, into the coarse map too.
        foreach (DrawnSurface surface in scenery.Faded)
        {
            if (surface.Renderer.CastsShadow && frustum.MaySee(surface.Bounds))
            {
                GpuMesh mesh = meshes.Get(surface.Mesh!);
                Add(mesh, new MeshPart(0, mesh.TriangleEntries), false, surface.Instance);
            }
        }

        // Must happen here, as the private Draw returns early when nothing is queued, and old
        // shadows would then stay.
        map.Clear(area);
        Draw(map, area);
    }

    /// <summary>Adds what moves to a map, and tells which parts of it that touched.</summary>
    public void Draw(ShadowMap map, in PixelArea area, in ShadowFit covered, List<DrawnSurface> surfaces, List<PixelArea> touched)
    {
        fit = covered;
        var frustum = new Frustum(fit.View);
        queue.Clear();
        foreach (DrawnSurface surface in surfaces)
        {
            // Surfaces that belong to scenery are skipped. Only the first material decides whether
            // a surface counts as transparent.
            if (surface is { Mesh: not null, Scenery: null } && surface.Renderer.ThrowsShadow && frustum.MaySee(surface.Bounds)
                && !MaterialLook.Of(surface.Renderer.SharedMaterials[0]).IsTransparent)
            {
                Mesh simplest = surface.Mesh.Simpler.Length > 0 ? surface.Mesh.Simpler[^1] : surface.Mesh;
                GpuMesh mesh = meshes.Get(simplest);
                Add(mesh, new MeshPart(0, mesh.TriangleEntries), surface.IsSkinned, surface.Instance);
                // Cover counts texels from 0, so the area must be a square at the map's origin.
                // With a reach of 16 and 2048 texels there are 64 to a metre: a box from 1 before
                // the centre to 1 behind it covers 958 to 1091, margins included. The list is only
                // added to; the caller empties it.
                touched.Add(fit.Cover(surface.Bounds, area.Width));
            }
        }

        Draw(map, area);
    }

    private void Use(in DrawQueue.Item item)
    {
        ShaderProgram program = item.IsSkinned ? skinned : plain;
        program.Use();
        program.Set("uViewProjection", fit.View);
        if (item.IsSkinned)
        {
            skins.Bind(program);
        }
    }

    public void Dispose()
    {
        // The meshes and skins came from outside and are not disposed of here.
        plain.Dispose();
        skinned.Dispose();
        queue.Dispose();
    }

    /// <summary>
    /// The same mesh gets the same key, so its items can stand together in the queue. The 0 stands
    /// for no lamps.
    /// </summary>
    private void Add(GpuMesh mesh, MeshPart run, bool isSkinned, in Instance instance) => queue.Add(
        (uint)RuntimeHelpers.GetHashCode(mesh), new DrawQueue.Item(mesh, run.Start, run.Count, NoLook, isSkinned, 0, instance));

    private void Draw(ShadowMap map, in PixelArea area)
    {
        if (queue.Count == 0)
        {
            return;
        }

        map.Begin(area);
        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
        // In rlgl 0 means front faces, so those are left out. ShadowMap.End doesn't undo this, nor
        // the depth test and blending set above.
        Rlgl.SetCullFace(0);
        queue.Prepare();
        queue.Draw(use);
        ShadowMap.End();
    }
}
