using System.Numerics;
using System.Runtime.CompilerServices;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>What the window keeps about one renderer from frame to frame: where it stands, and for how long it has rested there.</summary>
internal sealed class DrawnSurface(Renderer renderer)
{
    private Vector3 position;
    private Quaternion rotation;
    private Vector3 scale;
    private Mesh? mesh;
    private int meshVersion;
    private int looks;

    public Renderer Renderer { get; } = renderer;

    public Mesh? Mesh => mesh;

    public bool IsSkinned { get; } = renderer is SkinnedRenderer;

    public Bounds Bounds { get; private set; }

    /// <summary>The surface's place, and the renderer's own colour.</summary>
    public Instance Instance { get; set; }

    /// <summary>The same for the eyes that look out of a figure.</summary>
    public Instance InstanceFromWithin { get; set; }

    public int FramesAtRest { get; private set; }

    /// <summary>While it stands in a room.</summary>
    public FootShade? Foot { get; set; }

    /// <summary>The scenery that it is a part of while it rests.</summary>
    public SceneryPart[]? Scenery { get; set; }

    /// <summary>Shines through, or turns to each viewer: drawn on its own for now, though it may be a part of the scenery.</summary>
    public bool IsFaded => Renderer is { Opacity: < 1f } or { OpacityInTheWay: < 1f } || Renderer.Turntable != null;

    /// <summary>When it was last among the running renderers.</summary>
    public int LastFrame { get; set; }

    /// <summary>Left the scenery once: it will move again, so it is drawn on its own from now on.</summary>
    public bool IsRestless { get; set; }

    public static DrawnSurface Of(Renderer renderer)
    {
        if (renderer.Drawn is not DrawnSurface surface)
        {
            renderer.Drawn = surface = new DrawnSurface(renderer);
        }

        return surface;
    }

    /// <summary>Takes over the present state. Returns whether it changed.</summary>
    public bool Refresh()
    {
        Transform place = Renderer.Transform;
        Mesh? present = Renderer switch
        {
            MeshRenderer plain => plain.Mesh,
            SkinnedRenderer skinned => skinned.Mesh,
            _ => null,
        };
        if (present != null && IsSkinned)
        {
            // A figure's bones move while it stands.
            Bounds = Renderer.Bounds;
        }

        Vector4 colour = Renderer.Colour.ToLinear();
        int presentLooks = DescribeLooks();
        if (place.Position == position && place.Rotation == rotation && place.Scale == scale && present == mesh
            && (mesh == null || mesh.Version == meshVersion) && colour == Instance.Colour
            && presentLooks == looks)
        {
            FramesAtRest++;
            return false;
        }

        (position, rotation, scale, mesh) = (place.Position, place.Rotation, place.Scale, present);
        meshVersion = mesh?.Version ?? 0;
        looks = presentLooks;
        Instance = Instance.Of(position, rotation, scale, colour);
        Bounds = Renderer.Bounds;
        FramesAtRest = 0;
        return true;
    }

    /// <summary>The surface's place in a picture.</summary>
    public Instance InstanceIn(in View view)
    {
        if (Renderer.Turntable.OrNull() is not { } sign)
        {
            return Renderer is SkinnedRenderer { EyesInBone: { } eyes } && eyes == view.Camera ? InstanceFromWithin : Instance;
        }

        Quaternion turn = view.TurnOf(sign);
        return Instance.Of(sign.Position + Vector3.Transform(position - sign.Position, turn), turn * rotation, scale, Instance.Colour);
    }

    /// <summary>A number that changes with the materials, their values, the layer and the shadow.</summary>
    private int DescribeLooks()
    {
        int description = (Renderer.Object.Layer * 2) + (Renderer.CastsShadow ? 1 : 0);
        foreach (Material material in Renderer.SharedMaterials)
        {
            description = (description * 31) + RuntimeHelpers.GetHashCode(material.Values) + material.Values.Version;
        }

        return description;
    }
}
