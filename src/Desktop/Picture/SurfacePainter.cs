/*
 * Sorts the meshes of a frame into queues and draws them for each camera. BeginFrame runs once and
 * gathers surfaces and bones; then each camera needs DrawShadow, DrawOpaque, DrawFaded and
 * DrawTransparent in this order. DrawShadow picks the map that DrawOpaque hands to the pass, and
 * DrawOpaque keeps the view and fills the queues that the two later steps draw from. Another
 * camera's DrawOpaque empties those queues, so one camera must be finished before the next begins.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;
using Tarnwick.Engine;
using Material = Tarnwick.Engine.Material;
using Mesh = Tarnwick.Engine.Mesh;
using Texture = Tarnwick.Engine.Texture;

namespace Tarnwick.Desktop;

/// <summary>Draws meshes: into the sun's shadow map, then the opaque ones near to far, then the see-through ones far to near.</summary>
internal sealed class SurfacePainter : IDisposable
{
    private readonly RenderingWorld world;
    private readonly MeshStore meshes;
    private readonly Sunlight light;
    private readonly List<SunShadow> shadows = [];
    private readonly SurfacePass pass;
    /// <summary>
    /// The pass's methods are turned into delegates once, as doing so at each draw would allocate
    /// anew.
    /// </summary>
    private readonly DrawQueue.UseItem useSurface;
    private readonly DrawQueue.UseItem useLine;
    private readonly DrawQueue.UseItem useDepthOfLine;
    private readonly DrawQueue.UseItem useLineOfFaded;
    private readonly DrawQueue.UseItem useFaded;
    private readonly DrawQueue.UseItem useDepthOfFaded;
    /// <summary>
    /// Sorted by KeyOf, like the outlined ones: the look in the upper 32 bits, then 16 bits of the
    /// mesh's hash, 4 of the part and 12 of the distance in sixteenths. A distance of 10 gives 160,
    /// and from about 256 on all count as equally far.
    /// </summary>
    private readonly DrawQueue opaque;
    private readonly DrawQueue transparent;
    private readonly DrawQueue outlined;
    private readonly DrawQueue faded;
    private readonly DrawQueue fadedWithLine;
    private readonly ShadowPainter shadowPainter;
    private readonly SceneryPainter sceneryPainter;
    private readonly Lamps lamps = new();
    private readonly Skins skins = new();
    private readonly Scenery scenery;
    private readonly Horizon horizon = new();
    private readonly Waters waters = new();
    private readonly RibbonPainter ribbons = new();
    private readonly MarkPainter marks;
    private readonly GrassPainter grass;
    private readonly ContactShadows contacts;
    private readonly List<DrawnSurface> surfaces = [];
    private SunShadow shadow;
    private View view;

    public SurfacePainter(
        RenderingWorld world, MeshStore meshes, TextureStore textures, Sunlight light, Texture? holes, Texture? dot, Statistics statistics)
    {
        this.world = world;
        this.meshes = meshes;
        scenery = new Scenery(world);
        sceneryPainter = new SceneryPainter(scenery, lamps, waters, statistics);
        this.light = light;
        pass = new SurfacePass(world, textures, light, lamps, skins, holes);
        useSurface = pass.Use;
        useLine = pass.UseLine;
        useDepthOfLine = pass.UseDepthOfLine;
        useLineOfFaded = pass.UseLineOfFaded;
        useFaded = pass.UseFaded;
        useDepthOfFaded = pass.UseDepthOfFaded;
        opaque = new DrawQueue(statistics);
        transparent = new DrawQueue(statistics);
        outlined = new DrawQueue(statistics);
        faded = new DrawQueue(statistics);
        fadedWithLine = new DrawQueue(statistics);
        marks = new MarkPainter(lamps, statistics);
        grass = new GrassPainter(lamps, statistics);
        contacts = new ContactShadows(dot, lamps, statistics);
        shadowPainter = new ShadowPainter(meshes, skins, statistics);
        // Fits the starting value of IsRich, which is false. With this one in the list, camera 0
        // finds its map ready.
        shadow = new SunShadow(shadowPainter, 1);
        shadows.Add(shadow);
    }

    /// <summary>More of everything, for graphics cards.</summary>
    public bool IsRich
    {
        get;
        set
        {
            if (field == value)
            {
                return;
            }

            field = value;
            grass.Reach = value ? 32f : 16f;
            shadows.ForEach(static shadow => shadow.Dispose());
            shadows.Clear();
            // List and field are set together, so that the field doesn't keep a disposed map.
            // Further cameras get theirs again in DrawShadow.
            shadows.Add(shadow = new SunShadow(shadowPainter, value ? 2 : 1));
        }
    }

    /// <summary>How far away a thing must be to be drawn in a simpler form.</summary>
    private float SimplerFrom => IsRich ? 2.5f : 1f;

    /// <summary>Takes over where everything stands in this frame.</summary>
    public void BeginFrame()
    {
        surfaces.Clear();
        scenery.BeginFrame();
        skins.BeginFrame();
        contacts.BeginFrame();
        foreach (Renderer renderer in world.RendererSpan)
        {
            // Ribbons, marks and grass are left out here, as their painters go through the world's
            // renderers themselves.
            if (renderer is MeshRenderer or SkinnedRenderer)
            {
                var surface = DrawnSurface.Of(renderer);
                bool isHeld = scenery.Holds(surface, surface.Refresh());
                // Contact shadows are wanted for what the scenery holds too, so this comes before
                // the test.
                contacts.Add(surface);
                if (!isHeld)
                {
                    surfaces.Add(surface);
                    if (surface.Mesh != null && renderer is SkinnedRenderer skinned)
                    {
                        // From here the instance no longer holds a place but the number of the
                        // mesh's row in the bone texture. Only the colour is carried over.
                        surface.Instance = skins.Add(skinned, surface.Instance.Colour);
                        // Seen from within, the bone around the eyes and all that hangs on it
                        // shrink to a point. That takes a second row of bones; without such a bone
                        // both views share the first.
                        surface.InstanceFromWithin = skinned.BoneAroundEyes.OrNull() is { } bone
                            ? skins.Add(skinned, surface.Instance.Colour, bone) : surface.Instance;
                    }
                }
            }
        }

        // Only after the loop are all rows written; a row added later would not reach the graphics
        // card in this frame.
        skins.Send();
        if (scenery.EndRound())
        {
            // A faded surface stays in the list even if it has a Scenery, so that Add can still
            // put it among the faded.
            surfaces.RemoveAll(static surface => surface is { Scenery: not null, IsFaded: false });
        }
    }

    /// <summary>Readies the shadows around a camera; each camera of a shared screen has its own.</summary>
    public void DrawShadow(in View seen, int number)
    {
        // Numbers must rise without a gap: with one map in the list, 1 adds the second, but 2
        // would fail at the index below.
        if (number == shadows.Count)
        {
            shadows.Add(new SunShadow(shadowPainter, IsRich ? 2 : 1));
        }

        shadow = shadows[number];
        // Set either way, so that a map switched off in one frame comes back once the sun casts
        // shadows again. While off it isn't refreshed.
        shadow.IsOff = !light.CastsShadow;
        if (light.CastsShadow)
        {
            shadow.Refresh(light.Direction, seen, surfaces, scenery);
        }
    }

    public void DrawOpaque(in View seen)
    {
        view = seen;
        pass.BeginView(view, shadow);
        // Add asks the lamps which of them reach a surface, so they must be gathered for this view
        // before the loop.
        lamps.Refresh(world, view);
        horizon.BeginView(world.Grounds, view);
        opaque.Clear();
        transparent.Clear();
        outlined.Clear();
        faded.Clear();
        fadedWithLine.Clear();
        waters.Clear();
        foreach (DrawnSurface surface in surfaces)
        {
            if (surface.Mesh != null && surface.Renderer.OpacityIn(view.Camera) > 0f
                && view.MaySee(surface.Renderer.Object.Layer, surface.Bounds) && !horizon.Hides(surface.Bounds))
            {
                Add(surface, surface.Mesh);
            }
        }

        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
        // A mirrored view turns the winding of each triangle round, so the side that is culled
        // must change too.
        Rlgl.SetCullFace(view.IsMirrored ? 1 : 0);
        opaque.Prepare();
        opaque.Draw(useSurface);
        sceneryPainter.Draw(view, horizon, SimplerFrom, useSurface);
        grass.Draw(world.RendererSpan, view, useSurface);
        DrawOutlined();
    }

    /// <summary>
    /// First only the depth, so that just the front of a thing shines through, and not its inside too. The plainer a thing is, the sooner
    /// it is drawn: what is nearly gone hides nobody who fades himself.
    /// </summary>
    public void DrawFaded()
    {
        // No line is lost by leaving here: Add puts nothing into fadedWithLine without putting it
        // here too.
        if (faded.Count == 0)
        {
            return;
        }

        faded.Prepare();
        int end;
        for (int start = 0; start < faded.Count; start = end)
        {
            // Things of one key are equally faded to within a step of 1/255. Their depth is laid
            // down together before any of their colour, so within such a group only the nearest
            // surface shows.
            end = faded.EndOfKey(start);
            Rlgl.ColorMask(false, false, false, false);
            faded.Draw(useDepthOfFaded, start, end);
            Rlgl.ColorMask(true, true, true, true);
            Rlgl.EnableColorBlend();
            faded.Draw(useFaded, start, end);
            Rlgl.DisableColorBlend();
        }

        // Lines wait until every group has left its depth, which keeps them off the things in
        // front.
        fadedWithLine.Prepare();
        DrawInsides(fadedWithLine, useLineOfFaded);
        Rlgl.EnableBackfaceCulling();
    }

    public void DrawTransparent()
    {
        // Ribbons join the same queue, and so must come before it is prepared, to be sorted in
        // with the rest.
        ribbons.Gather(world.RendererSpan, view, transparent);
        Rlgl.EnableColorBlend();
        // See-through things don't hide one another by depth; the order far to near does the work.
        // Contact shadows and marks on the ground go first, to lie beneath the water, and marks on
        // water last, to lie on it.
        Rlgl.DisableDepthMask();
        contacts.Draw(surfaces, view, useSurface);
        marks.Draw(world.RendererSpan, view, onWater: false, useSurface);
        transparent.Prepare();
        transparent.Draw(useSurface);
        marks.Draw(world.RendererSpan, view, onWater: true, useSurface);
        // Puts back plain blending for whoever draws next. Blending itself stays on, and
        // DrawOpaque turns it off.
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
    }

    public void Dispose()
    {
        scenery.Dispose();
        skins.Dispose();
        ribbons.Dispose();
        marks.Dispose();
        grass.Dispose();
        contacts.Dispose();
        pass.Dispose();
        opaque.Dispose();
        sceneryPainter.Dispose();
        transparent.Dispose();
        outlined.Dispose();
        faded.Dispose();
        fadedWithLine.Dispose();
        shadows.ForEach(static shadow => shadow.Dispose());
        shadowPainter.Dispose();
    }

    /// <summary>
    /// The insides of slightly larger copies, and then the things themselves: what all of them leave is one line round the whole.
    /// </summary>
    private void DrawOutlined()
    {
        if (outlined.Count > 0)
        {
            outlined.Prepare();
            // Without depth the lines can't hold back the things drawn next, which paint over
            // every line that falls inside the common shape.
            Rlgl.DisableDepthMask();
            DrawInsides(outlined, useLine);
            Rlgl.EnableDepthMask();
            outlined.Draw(useSurface);

            // Sky and water come later, and would cover what has no depth.
            Rlgl.ColorMask(false, false, false, false);
            DrawInsides(outlined, useDepthOfLine);
            Rlgl.ColorMask(true, true, true, true);
        }
    }

    private void DrawInsides(DrawQueue things, DrawQueue.UseItem use)
    {
        // Culls the opposite side from usual, so that only the far walls of a copy are drawn, and
        // then puts the usual one back.
        Rlgl.SetCullFace(view.IsMirrored ? 0 : 1);
        things.Draw(use);
        Rlgl.SetCullFace(view.IsMirrored ? 1 : 0);
    }

    private void Add(DrawnSurface surface, Mesh mesh)
    {
        // A larger factor keeps finer forms. A share of 0.3 becomes 0.75 when rich, which is above
        // 0.55 and keeps the full mesh; otherwise 0.3 and then 0.51 are both too small, and the
        // second simpler form is taken, if there is one. Parts are read from the chosen form.
        mesh = SimplerForms.Choose(mesh, view.ShareOf(surface.Bounds) * SimplerFrom);
        ReadOnlySpan<Material> materials = surface.Renderer.SharedMaterials;
        GpuMesh gpu = meshes.Get(mesh);
        UInt128 reaching = lamps.Reaching(surface.Bounds);
        float opacity = surface.Renderer.OpacityIn(view.Camera);
        Instance place = surface.InstanceIn(view);
        int parts = Math.Max(1, mesh.Parts.Length);
        for (int i = 0; i < parts; i++)
        {
            // A mesh without parts counts as a single one that spans all its triangles.
            MeshPart part = mesh.Parts.Length == 0 ? new MeshPart(0, gpu.TriangleEntries) : mesh.Parts[i];
            // Parts beyond the last material share it: three parts with two materials take 0, 1
            // and 1. At least one material is needed.
            var look = MaterialLook.Of(materials[Math.Min(i, materials.Length - 1)]);
            Vector4 colour = place.Colour * look.Colour;
            // Fading touches only the alpha: 0.8 at half opacity gives 0.4.
            Instance instance = place with { Colour = colour with { W = colour.W * opacity } };
            bool hasLine = look.OutlineWidth > 0f && surface.Renderer.HasOutlineIn(view.Camera);
            var item = new DrawQueue.Item(gpu, part.Start, part.Count, look, surface.IsSkinned, reaching, instance);
            // Asked before the opacity, so a see-through thing that fades stays in this queue,
            // merely thinner, and gets no line.
            if (look.IsTransparent)
            {
                if ((look.Features & SurfaceFeatures.Water) != 0)
                {
                    waters.Add(surface.Bounds);
                }

                // The squared distance is enough, as it sorts in the same order.
                transparent.AddFarFirst(Vector3.DistanceSquared(surface.Bounds.Centre, view.Eye), item);
            }
            else if (opacity < 1f)
            {
                // More opaque means a smaller key and an earlier turn: opacity 0.75 gives 63, and
                // 0.5 gives 127.
                faded.Add((ulong)((1f - opacity) * 255f), item with { IsOpening = surface.Renderer.OpensRoundSubject });
                if (hasLine)
                {
                    fadedWithLine.Add(0, item);
                }
            }
            else
            {
                (hasLine ? outlined : opaque).Add(KeyOf(look, gpu, i, Vector3.Distance(surface.Bounds.Centre, view.Eye)), item);
            }
        }
    }

    /// <summary>
    /// Equal things stand together, and among them the near before the far, which then needs no painting where it is hidden.
    /// </summary>
    private static ulong KeyOf(MaterialLook look, GpuMesh mesh, int part, float distance) =>
        ((ulong)((uint)look.Key >> 1) << 32) | ((uint)(RuntimeHelpers.GetHashCode(mesh) & 0xFFFF) << 16)
        | ((uint)(part & 15) << 12) | (uint)Math.Min(distance * 16f, 4095f);
}
