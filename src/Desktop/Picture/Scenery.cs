using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Merges what rests into few large meshes, so that a level of a thousand pieces takes few draw calls. A piece that moves or
/// changes leaves its block and is drawn on its own from then on.
/// </summary>
internal sealed class Scenery(RenderingWorld world) : IDisposable
{
    private const int FramesUntilResting = 3;

    /// <summary>Fewer aren't worth a new mesh: they wait for more, a while at most.</summary>
    private const int WorthMerging = 16;

    /// <summary>From so many lamps on, it matters that each surface is painted only with its own.</summary>
    private const int ManyLamps = 5;

    private readonly List<SceneryBlock> blocks = [];
    private readonly List<DrawnSurface> members = [];
    private readonly List<DrawnSurface> waiting = [];
    private readonly List<DrawnSurface> faded = [];
    private int frame;
    private int lastMerge = -1000;

    public List<SceneryBlock> Blocks => blocks;

    /// <summary>Members that are drawn on their own for now, since they shine through. They rest all the same.</summary>
    public List<DrawnSurface> Faded => faded;

    /// <summary>Counts up whenever something joined or left: shadows of resting things must be drawn anew.</summary>
    public int Version { get; private set; }

    public void BeginFrame()
    {
        frame++;
        waiting.Clear();
    }

    /// <summary>Called for each surface in each frame. Returns whether the scenery shows it.</summary>
    public bool Holds(DrawnSurface surface, bool hasChanged)
    {
        surface.LastFrame = frame;
        if (surface.Scenery != null)
        {
            if (!hasChanged)
            {
                Fade(surface);
                return !surface.IsFaded;
            }

            surface.IsRestless = true;
            Remove(surface);
            members.Remove(surface);
        }
        else if (!surface.IsRestless && !surface.IsFaded
            && (surface.FramesAtRest >= FramesUntilResting || members.Count == 0) && CanMerge(surface))
        {
            waiting.Add(surface);
        }

        return false;
    }

    /// <summary>Lets go of what vanished and merges what came to rest; a new level at once. Returns whether it merged.</summary>
    public bool EndRound()
    {
        for (int i = members.Count - 1; i >= 0; i--)
        {
            if (members[i].LastFrame != frame)
            {
                Remove(members[i]);
                members.RemoveAt(i);
            }
        }

        if (waiting.Count >= WorthMerging && (members.Count == 0 || frame - lastMerge > 120))
        {
            lastMerge = frame;
            Merge();
            return true;
        }

        return false;
    }

    public void Dispose()
    {
        foreach (SceneryBlock block in blocks)
        {
            block.Dispose();
        }

        blocks.Clear();
    }

    private static bool CanMerge(DrawnSurface surface)
    {
        if (surface.Renderer is not MeshRenderer { SeenOnlyBy: null } || surface.Mesh == null)
        {
            return false;
        }

        // What a body carries will be pushed sooner or later.
        if (surface.Renderer.Object.GetInParents<Rigidbody>() != null)
        {
            surface.IsRestless = true;
            return false;
        }

        foreach (Material material in surface.Renderer.SharedMaterials)
        {
            if (!MaterialLook.Of(material).IsPlain)
            {
                return false;
            }
        }

        return true;
    }

    private void Merge()
    {
        Dictionary<(int Look, int Layer, bool Shadow, bool IsGround, (int, int) Square, float Side), SceneryBlock> open = [];
        var parts = new List<SceneryPart>();
        foreach (DrawnSurface surface in waiting.OrderByDescending(SceneryBlock.SizeOf))
        {
            Mesh mesh = surface.Mesh!;
            Mesh? fromAfar = ((MeshRenderer)surface.Renderer).MeshFromAfar;
            ReadOnlySpan<Material> materials = surface.Renderer.SharedMaterials;
            bool isAmongLamps = CountLamps(surface.Bounds) >= ManyLamps;
            bool hasSimplerForm = fromAfar != null || mesh.Simpler.Length > 0;
            int layer = surface.Renderer.Object.Layer;
            bool shadow = surface.Renderer.CastsShadow, isGround = Landscape.Of(surface.Renderer.Object) != null;
            for (int i = 0; i < Math.Max(1, mesh.Parts.Length); i++)
            {
                var look = MaterialLook.Of(materials[Math.Min(i, materials.Length - 1)]);
                MeshPart part = mesh.Parts.Length == 0 ? new MeshPart(0, mesh.Triangles.Length) : mesh.Parts[i];
                foreach (SceneryPiece piece in SceneryPiece.Of(mesh, part, surface.Bounds, surface.Instance, hasSimplerForm, isAmongLamps))
                {
                    (int, int, bool, bool, (int, int), float) key = (look.Key, layer, shadow, isGround, piece.Square, piece.Side);
                    if (!open.TryGetValue(key, out SceneryBlock? block)
                        || !block.HasRoomFor(Math.Min(piece.Mesh.Vertices.Length, piece.Corners.Length)))
                    {
                        open[key] = block = new SceneryBlock(look, layer, shadow, isGround);
                        blocks.Add(block);
                    }

                    parts.Add(block.Add(surface, piece, piece.Mesh == mesh ? fromAfar : null, surface.Instance.Colour * look.Colour));
                }
            }

            surface.Scenery = [.. parts];
            parts.Clear();
            members.Add(surface);
        }

        foreach (SceneryBlock block in blocks)
        {
            if (!block.IsFinished)
            {
                block.Finish();
            }
        }

        Version++;
    }

    private int CountLamps(Bounds box)
    {
        int count = 0;
        foreach (Light light in world.Lights)
        {
            count += light.Type != LightKind.Sun && box.DistanceSquared(light.Transform.Position) < light.Range * light.Range ? 1 : 0;
        }

        return count;
    }

    /// <summary>Takes what shines through out of its blocks, and puts it back.</summary>
    private void Fade(DrawnSurface surface)
    {
        if (surface.IsFaded == faded.Contains(surface))
        {
            return;
        }

        foreach (SceneryPart part in surface.Scenery!)
        {
            if (surface.IsFaded)
            {
                part.Block.Hide(part);
            }
            else
            {
                part.Block.Show(part);
            }
        }

        if (!faded.Remove(surface))
        {
            faded.Add(surface);
        }
    }

    private void Remove(DrawnSurface surface)
    {
        faded.Remove(surface);
        foreach (SceneryPart part in surface.Scenery!)
        {
            part.Block.Remove(part);
            if (part.Block.IsEmpty)
            {
                blocks.Remove(part.Block);
                part.Block.Dispose();
            }
        }

        surface.Scenery = null;
        Version++;
    }
}
