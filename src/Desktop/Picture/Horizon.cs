using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Tells what the hills hide from an eye, so that nobody has to draw it. In each direction it walks away from the eye and notes how steeply
/// one must look up to see over all the ground so far.
/// </summary>
internal sealed class Horizon
{
    /// <summary>All around.</summary>
    private const int Directions = 720;
    private const int Steps = 160;

    /// <summary>In metres.</summary>
    private const float StepLength = 4f;

    /// <summary>For each direction and step the rise over the run; worked out when first asked for.</summary>
    private readonly float[] rises = new float[Directions * Steps];
    private readonly bool[] isKnown = new bool[Directions];
    private GroundRelief? relief;
    private Vector3 middle;
    private Vector3 eye;

    /// <summary>
    /// Only who stands above the ground sees hills: nothing is hidden from other eyes, nor in pictures without perspective.
    /// </summary>
    public void BeginView(IReadOnlyList<Landscape> grounds, in View view)
    {
        relief = null;
        isKnown.AsSpan().Clear();
        for (int i = 0; i < grounds.Count && relief == null && view.HasPerspective; i++)
        {
            Landscape land = grounds[i];
            if (view.Layers.Contains(land.Object.Layer) && land.IsBelow(view.Eye))
            {
                relief = land.Relief;
                middle = land.Transform.Position;
                eye = view.Eye;
            }
        }
    }

    /// <summary>True only for a box that is surely out of sight.</summary>
    public bool Hides(in Bounds box)
    {
        if (relief == null)
        {
            return false;
        }

        Vector2 from = new(eye.X, eye.Z), low = new Vector2(box.Min.X, box.Min.Z) - from, high = new Vector2(box.Max.X, box.Max.Z) - from;
        float nearest = Vector2.Clamp(Vector2.Zero, low, high).Length();
        int step = Math.Min((int)(nearest / StepLength), Steps) - 1;
        if (step < 0)
        {
            return false;
        }

        float height = box.Max.Y - eye.Y, farthest = Vector2.Max(Vector2.Abs(low), Vector2.Abs(high)).Length();
        float rise = height / (height > 0f ? nearest : farthest);
        (int first, int last) = DirectionsOf(low, high);
        for (int direction = first; direction <= last; direction++)
        {
            if (RiseAt((direction + (Directions * 2)) % Directions, step) <= rise)
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>Those in which a box lies; the eye stands outside, so they are less than half of all.</summary>
    private static (int First, int Last) DirectionsOf(Vector2 low, Vector2 high)
    {
        const float PerRadian = Directions / MathF.Tau;
        Vector2 centre = (low + high) * 0.5f;
        float heading = MathF.Atan2(centre.X, centre.Y), left = 0f, right = 0f;
        foreach (Vector2 corner in (ReadOnlySpan<Vector2>)[low, high, new Vector2(low.X, high.Y), new Vector2(high.X, low.Y)])
        {
            float aside = MathF.Atan2((corner.X * centre.Y) - (corner.Y * centre.X), Vector2.Dot(corner, centre));
            left = MathF.Min(left, aside);
            right = MathF.Max(right, aside);
        }

        return ((int)MathF.Floor((heading + left) * PerRadian), (int)MathF.Ceiling((heading + right) * PerRadian));
    }

    private float RiseAt(int direction, int step)
    {
        if (!isKnown[direction])
        {
            isKnown[direction] = true;
            Walk(direction);
        }

        return rises[(direction * Steps) + step];
    }

    private void Walk(int direction)
    {
        (float sin, float cos) = MathF.SinCos(direction * MathF.Tau / Directions);
        Vector2 way = new Vector2(sin, cos) * StepLength, place = new(eye.X - middle.X, eye.Z - middle.Z);
        float steepest = float.NegativeInfinity;
        for (int step = 0; step < Steps; step++)
        {
            place += way;
            float height = relief!.LowestAt(place) + middle.Y - eye.Y;
            steepest = MathF.Max(steepest, height / ((step + 1) * StepLength));
            rises[(direction * Steps) + step] = steepest;
        }
    }
}
