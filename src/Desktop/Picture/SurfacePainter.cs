using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;
using Tarnwick.Engine;
using Material = Tarnwick.Engine.Material;
using Mesh = Tarnwick.Engine.Mesh;

namespace Tarnwick.Desktop;

/// <summary>Draws meshes: into the sun's shadow map, then the opaque ones near to far, then the see-through ones far to near.</summary>
internal sealed class SurfacePainter : IDrawPass, IDisposable
{
    private readonly RenderingWorld world;
    private readonly MeshStore meshes;
    private readonly TextureStore textures;
    private readonly Sunlight light;
    private readonly SunShadow shadow;
    private readonly SurfacePrograms programs;
    private readonly DrawQueue opaque;
    private readonly DrawQueue transparent;
    private readonly ShadowPainter shadowPainter;
    private readonly Lamps lamps = new();
    private readonly Scenery scenery = new();
    private readonly List<DrawnSurface> surfaces = [];
    private View view;

    public SurfacePainter(
        RenderingWorld world, MeshStore meshes, TextureStore textures, Sunlight light, Statistics statistics)
    {
        this.world = world;
        this.meshes = meshes;
        this.textures = textures;
        this.light = light;
        programs = new SurfacePrograms(DescribeView);
        opaque = new DrawQueue(statistics);
        transparent = new DrawQueue(statistics);
        shadowPainter = new ShadowPainter(meshes, statistics);
        shadow = new SunShadow(shadowPainter);
    }

    /// <summary>Takes over where everything stands in this frame.</summary>
    public void BeginFrame()
    {
        surfaces.Clear();
        scenery.BeginFrame();
        foreach (Renderer renderer in world.RendererSpan)
        {
            if (renderer is MeshRenderer or SkinnedRenderer)
            {
                var surface = DrawnSurface.Of(renderer);
                if (!scenery.Holds(surface, surface.Refresh()))
                {
                    surfaces.Add(surface);
                }
            }
        }

        scenery.EndRound();
    }

    public void DrawShadow(in View seen) => shadow.Refresh(light.Direction, seen, surfaces, scenery);

    public void DrawOpaque(in View seen)
    {
        view = seen;
        programs.BeginView();
        lamps.Refresh(world, view.Frustum);
        opaque.Clear();
        transparent.Clear();
        foreach (DrawnSurface surface in surfaces)
        {
            if (surface.Mesh != null && view.Layers.Contains(surface.Renderer.Object.Layer) && view.Frustum.MaySee(surface.Bounds))
            {
                Add(surface, surface.Mesh);
            }
        }

        foreach (SceneryBlock block in scenery.Blocks)
        {
            if (view.Layers.Contains(block.Layer) && view.Frustum.MaySee(block.Bounds))
            {
                // After all that moves, near to far: what is in front spares the work behind.
                float distance = block.Bounds.DistanceSquared(view.Eye);
                opaque.Add(
                    (1UL << 63) | BitConverter.SingleToUInt32Bits(distance),
                    new DrawQueue.Item(block.Mesh, 0, block.Mesh.TriangleEntries, block.Look, null, lamps.Reaching(block.Bounds), Instance.Origin));
            }
        }

        shadow.Bind();
        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(0);
        opaque.Prepare();
        opaque.Draw(this);
    }

    public void DrawTransparent()
    {
        if (transparent.Count == 0)
        {
            return;
        }

        Rlgl.EnableColorBlend();
        Rlgl.DisableDepthMask();
        transparent.Prepare();
        transparent.Draw(this);
        Rlgl.EnableDepthMask();
    }

    public void Use(in DrawQueue.Item item)
    {
        MaterialLook look = item.Look;
        bool hasLamps = item.Lamps != 0 && (look.Features & SurfaceFeatures.Lit) != 0;
        ShaderProgram program = programs.Use(
            look.Features | (item.Skin != null ? SurfaceFeatures.Skinned : 0) | (hasLamps ? SurfaceFeatures.Lamps : 0));
        program.Set("uTextureArea", look.TextureArea);
        program.Set("uWorldTexture", look.IsWorldTextured ? 1f : 0f);
        program.Set("uGlow", look.Glow);
        program.Set("uRoughness", look.Roughness);
        Rlgl.EnableTexture(textures.Get(look.Texture));
        if (hasLamps)
        {
            lamps.Send(item.Lamps, program);
        }

        if (item.Skin != null)
        {
            Skin.Send(item.Skin, program);
        }
    }

    public void Dispose()
    {
        scenery.Dispose();
        programs.Dispose();
        opaque.Dispose();
        transparent.Dispose();
        shadow.Dispose();
        shadowPainter.Dispose();
    }

    private void Add(DrawnSurface surface, Mesh mesh)
    {
        ReadOnlySpan<Material> materials = surface.Renderer.SharedMaterials;
        GpuMesh gpu = meshes.Get(mesh);
        ulong reaching = lamps.Reaching(surface.Bounds);
        int parts = Math.Max(1, mesh.Parts.Length);
        for (int i = 0; i < parts; i++)
        {
            MeshPart part = mesh.Parts.Length == 0 ? new MeshPart(0, gpu.TriangleEntries) : mesh.Parts[i];
            var look = MaterialLook.Of(materials[Math.Min(i, materials.Length - 1)]);
            Instance instance = surface.Instance with { Colour = surface.Instance.Colour * look.Colour };
            var item = new DrawQueue.Item(gpu, part.Start, part.Count, look, surface.Renderer as SkinnedRenderer, reaching, instance);
            if (look.IsTransparent)
            {
                float distance = Vector3.DistanceSquared(surface.Bounds.Centre, view.Eye);
                transparent.Add(ulong.MaxValue - BitConverter.SingleToUInt32Bits(distance), item);
            }
            else
            {
                ulong key = ((ulong)((uint)look.Key >> 1) << 32) | ((uint)RuntimeHelpers.GetHashCode(gpu) << 4) | (uint)(i & 15);
                opaque.Add(key, item);
            }
        }
    }

    private void DescribeView(ShaderProgram program)
    {
        light.DescribeAir(program, view.Eye);
        program.Set("uViewProjection", view.Matrix);
        shadow.Describe(program);
        program.Set("uSkyLight", light.SkyLight);
        program.Set("uGroundLight", light.GroundLight);
        program.SetSlot("uTexture", 0);
    }
}
