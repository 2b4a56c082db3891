using System.Numerics;
using System.Runtime.InteropServices;

namespace Tarnwick.Engine;

/// <summary>All that a window draws of one scene: the running cameras, renderers and lights, in the order of their arrival.</summary>
public sealed class RenderingWorld
{
    private readonly List<Camera> cameras = [];
    private readonly List<Renderer> renderers = [];
    private readonly List<Light> lights = [];
    private readonly List<Atmosphere> atmospheres = [];
    private readonly List<Room> rooms = [];

    public IReadOnlyList<Camera> Cameras => cameras;

    /// <summary>
    /// Whose view counts where there can be only one: of those that draw on the screen the one that draws first, between equals the oldest.
    /// </summary>
    public Camera? MainCamera => FindFirst([]);

    public IReadOnlyList<Renderer> Renderers => renderers;

    public IReadOnlyList<Light> Lights => lights;

    public IReadOnlyList<Room> Rooms => rooms;

    /// <summary>Sky, haze and ambient light; the last one that was switched on rules.</summary>
    public Atmosphere? Atmosphere => atmospheres.Count > 0 ? atmospheres[^1] : null;

    /// <summary>Draws one camera's picture at a size. Null without a window.</summary>
    public Func<Camera, int, int, Picture>? TakePicture { get; set; }

    /// <summary>The landscapes, whose hills hide what lies behind.</summary>
    internal List<Landscape> Grounds { get; } = [];

    internal ReadOnlySpan<Renderer> RendererSpan => CollectionsMarshal.AsSpan(renderers);

    /// <summary>Of the cameras that draw the world at this pixel of the screen, the one that draws last.</summary>
    public Camera? CameraAt(Vector2 pixel, Vector2 screen)
    {
        Camera? front = null;
        foreach (Camera camera in cameras)
        {
            if (camera.Target == null && camera.Background != CameraBackground.Picture
                && (front == null || camera.DrawOrder >= front.DrawOrder)
                && camera.Viewport.Contains(pixel / screen))
            {
                front = camera;
            }
        }

        return front;
    }

    /// <summary>
    /// Whether something of this layer within the box may be on the screen now. What nobody sees need not be kept up to date.
    /// </summary>
    public bool IsInView(in Bounds box, int layer)
    {
        foreach (Camera camera in cameras)
        {
            if (camera.Target == null && camera.Layers.Contains(layer) && camera.Frustum.MaySee(box))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>The main camera of each part of the screen: players who share it have one each.</summary>
    internal void FindViews(List<Camera> views)
    {
        views.Clear();
        while (FindFirst(CollectionsMarshal.AsSpan(views)) is { } next)
        {
            views.Add(next);
        }
    }

    internal void Add(Camera camera) => cameras.Add(camera);

    internal void Remove(Camera camera) => cameras.Remove(camera);

    internal void Add(Renderer renderer) => renderers.Add(renderer);

    internal void Remove(Renderer renderer) => renderers.Remove(renderer);

    internal void Add(Light light) => lights.Add(light);

    internal void Remove(Light light) => lights.Remove(light);

    internal void Add(Room room) => rooms.Add(room);

    internal void Remove(Room room) => rooms.Remove(room);

    internal void Add(Atmosphere atmosphere) => atmospheres.Add(atmosphere);

    internal void Remove(Atmosphere atmosphere) => atmospheres.Remove(atmosphere);

    /// <summary>The camera that draws first on the part of the screen that others leave free.</summary>
    private Camera? FindFirst(ReadOnlySpan<Camera> others)
    {
        Camera? first = null;
        foreach (Camera camera in cameras)
        {
            if (camera.Target == null && (first == null || (camera.DrawOrder, camera.Birth).CompareTo((first.DrawOrder, first.Birth)) < 0)
                && IsBeside(camera.Viewport, others))
            {
                first = camera;
            }
        }

        return first;
    }

    private static bool IsBeside(Rectangle part, ReadOnlySpan<Camera> others)
    {
        foreach (Camera other in others)
        {
            if (part.Intersect(other.Viewport) is { Width: > 0f, Height: > 0f })
            {
                return false;
            }
        }

        return true;
    }
}
