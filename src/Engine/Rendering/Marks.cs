using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Flat pictures on walls, grounds and moving things: holes, scorches, footprints. Thousands of them are one renderer and one draw call,
/// and no objects of the scene.
/// </summary>
[BeginsAnew("prints and holes fade")]
public sealed class Marks : Renderer
{
    private static readonly Material Flat = new(Shader.SkidMarks);

    private Mark[] marks = new Mark[16];
    private int next;

    /// <summary>The oldest make room for new ones beyond this number.</summary>
    public int Most { get; set; } = 1000;

    /// <summary>
    /// For large ones: they lie on all that is seen there, and end where it does. Small ones are flat squares, which cost nothing.
    /// </summary>
    public bool Bends { get; set; }

    /// <summary>Seconds until a mark begins to fade; 0 keeps it for ever.</summary>
    public float Lasts { get; set; }

    /// <summary>Seconds that fading takes.</summary>
    public float Fades { get; set; } = 1f;

    /// <summary>The size of a mark when it is gone, as a part of the first: ripples spread.</summary>
    public float Growth { get; set; } = 1f;

    /// <summary>Drawn after the water, which hides whatever lies under it.</summary>
    public bool LiesOnWater { get; set; }

    /// <summary>Those that still show.</summary>
    public int Count
    {
        get
        {
            int count = 0;
            foreach (ref readonly Mark mark in All)
            {
                count += StrengthOf(mark) > 0f ? 1 : 0;
            }

            return count;
        }
    }

    public override Bounds Bounds
    {
        get
        {
            Vector3 min = Transform.Position, max = min;
            foreach (ref readonly Mark mark in All)
            {
                if (StrengthOf(mark) > 0f)
                {
                    var reach = new Vector3(mark.Size.Length() * 0.5f * MathF.Max(1f, Growth));
                    Vector3 position = mark.PositionInWorld;
                    min = Vector3.Min(min, position - reach);
                    max = Vector3.Max(max, position + reach);
                }
            }

            return new Bounds(min, max);
        }
    }

    internal ReadOnlySpan<Mark> All => marks.AsSpan(0, Math.Min(next, marks.Length));

    private protected override Material DefaultMaterial => Flat;

    /// <summary>Puts a mark down.</summary>
    /// <param name="position">On the surface, in the world.</param>
    /// <param name="rotation">The y axis of the mark leaves the surface, its z axis is the picture's up.</param>
    /// <param name="size">Width and height in metres.</param>
    /// <param name="carrier">What it moves and vanishes with; null for what never moves.</param>
    public void Add(Vector3 position, Quaternion rotation, Vector2 size, Transform? carrier = null)
    {
        if (marks.Length > Most)
        {
            KeepNewest(Math.Max(Most, 1));
        }
        else if (next >= marks.Length && marks.Length < Most)
        {
            Array.Resize(ref marks, Math.Min(marks.Length * 2, Most));
        }

        marks[next++ % marks.Length] = new Mark(
            carrier?.ToLocalPoint(position) ?? position,
            carrier == null ? rotation : carrier.Rotation.Inverse() * rotation, size, Colour, carrier, Time.Now,
            Bends ? MarkPatch.Cut(Scene, position, rotation, size, carrier) : null);
        if (next >= marks.Length * 2)
        {
            next -= marks.Length;
        }
    }

    public void Clear()
    {
        marks.AsSpan().Clear();
        next = 0;
    }

    /// <summary>Takes away what lies on something that is no longer to be seen, though it is still there.</summary>
    public void Wipe(Transform carrier)
    {
        foreach (ref Mark mark in marks.AsSpan())
        {
            if (mark.Carrier.IsAlive() && mark.Carrier.IsAtOrBelow(carrier))
            {
                mark = default;
            }
        }
    }

    private void KeepNewest(int most)
    {
        var kept = new Mark[most];
        int count = Math.Min(next, most);
        for (int i = 0; i < count; i++)
        {
            kept[i] = marks[(next - count + i) % marks.Length];
        }

        (marks, next) = (kept, count);
    }

    /// <summary>0 once it is gone.</summary>
    internal float StrengthOf(in Mark mark) =>
        mark.Size == Vector2.Zero || (mark.HasCarrier && !(mark.Carrier.IsAlive() && mark.Carrier.Object.IsActive)) ? 0f
        : Lasts <= 0f ? 1f : Maths.Clamp01(1f - ((Time.Since(mark.Born) - Lasts) / MathF.Max(Fades, 1e-4f)));

    /// <summary>How large a mark is by now, as a part of its first size.</summary>
    internal float SizeOf(in Mark mark) =>
        Lasts > 0f ? Maths.Lerp(1f, Growth, Maths.Clamp01(Time.Since(mark.Born) / (Lasts + Fades))) : 1f;
}

/// <summary>One of the flat pictures, in its carrier's space if it has one.</summary>
internal readonly struct Mark(
    Vector3 position, Quaternion rotation, Vector2 size, Colour colour, Transform? carrier, double born, MarkPatch? patch)
{
    public Vector2 Size { get; } = size;

    public Colour Colour { get; } = colour;

    public Transform? Carrier { get; } = carrier;

    public bool HasCarrier => Carrier is not null;

    public double Born { get; } = born;

    /// <summary>What it covers; null for a flat square.</summary>
    public MarkPatch? Patch { get; } = patch;

    public Vector3 PositionInWorld => Carrier?.ToWorldPoint(position) ?? position;

    public Quaternion RotationInWorld => Carrier == null ? rotation : Carrier.Rotation * rotation;
}
