/*
 * Builds the mesh of solids that keep one cross-section along their length. Build runs three steps
 * on one instance: AddCorners puts the vertices into the builder and notes their numbers, then
 * AddSides and AddCaps join those numbers into faces. Every corner has a slot for each end, i at
 * -half and i + outline.Length at +half. The builder turns triangles towards their normals and
 * drops those without area, so the steps need no care for winding or for a bevel of 0.
 */
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Pulls an outline along an axis into a solid with softened edges. Corners that turn by less than 30 degrees count as parts
/// of a curve: they stay where they are and are lit smoothly.
/// </summary>
internal sealed class Extrusion
{
    /// <summary>
    /// Compared with the dot product of two unit edges, which is the cosine of the turn: steps of
    /// 11.25 degrees in an arch give 0.98 and are smooth, a box corner gives 0 and is not.
    /// </summary>
    private const float SmoothCosine = 0.866f;

    /// <summary>Textures count from their top.</summary>
    private static readonly Vector2 Down = new(1f, -1f);

    private readonly MeshBuilder builder = new();
    private readonly Vector2[] outline;
    private readonly float half;
    private readonly float bevel;
    private readonly bool alongX;
    private readonly int[] before;
    private readonly int[] after;
    private readonly int[] cap;
    private readonly Vector2[] capOutline;

    /// <param name="outline">Counter-clockwise.</param>
    /// <param name="alongX">The outline lies in z and y and is pulled along x; else it lies in x and y and is pulled along z.</param>
    private Extrusion(Vector2[] outline, float length, float bevel, bool alongX)
    {
        this.outline = outline;
        this.bevel = bevel;
        this.alongX = alongX;
        half = length * 0.5f;
        before = new int[outline.Length * 2];
        after = new int[outline.Length * 2];
        cap = new int[outline.Length * 2];
        capOutline = new Vector2[outline.Length];
    }

    public static Mesh Build(string name, Vector2[] outline, float length, float bevel, bool alongX)
    {
        // At most 49% of the length, so that the softened edges of both ends never meet: a length
        // of 1 keeps at least 0.02 between them.
        var extrusion = new Extrusion(outline, length, MathF.Max(0f, MathF.Min(bevel, length * 0.49f)), alongX);
        extrusion.AddCorners();
        extrusion.AddSides();
        extrusion.AddCaps();
        return extrusion.builder.ToMesh(name);
    }

    private void AddCorners()
    {
        float along = 0f;
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 corner = outline[i];
            // Neighbouring corners must differ, since both edges are divided by their length.
            Vector2 entering = corner - outline[(i + outline.Length - 1) % outline.Length];
            Vector2 leaving = outline[(i + 1) % outline.Length] - corner;
            float enteringLength = entering.Length(), leavingLength = leaving.Length();
            entering /= enteringLength;
            leaving /= leavingLength;
            Vector2 normalBefore = new(entering.Y, -entering.X), normalAfter = new(leaving.Y, -leaving.X);
            // Positive where the outline bulges out. Only such corners can be cut, and only up to
            // a turn of about 107 degrees, whose cosine is -0.3.
            float turn = Polygon.Cross(entering, leaving);
            bool isSmooth = Vector2.Dot(entering, leaving) > SmoothCosine;
            if (isSmooth)
            {
                normalBefore = normalAfter = Vector2.Normalize(normalBefore + normalAfter);
            }

            // Hollow corners keep their place, and so do sharp tips, where a ramp meets the floor.
            float cut = isSmooth || turn <= 0f || Vector2.Dot(entering, leaving) < -0.3f
                ? 0f : MathF.Min(bevel, MathF.Min(enteringLength, leavingLength) * 0.49f);
            // Scaled so that the inset point lies one bevel from both edges: at a right angle the
            // normals (0, -1) and (1, 0) give (-1, 1).
            Vector2 inwards = -(normalBefore + normalAfter) / (1f + Vector2.Dot(normalBefore, normalAfter));
            Vector2 inset = capOutline[i] = corner + (inwards * bevel);
            for (int side = 0; side < 2; side++)
            {
                int slot = i + (side * outline.Length);
                float end = side == 0 ? -half : half, edge = side == 0 ? end + bevel : end - bevel;
                before[slot] = Add(corner - (entering * cut), edge, normalBefore, 0f, new Vector2(along - cut, edge));
                after[slot] = Add(corner + (leaving * cut), edge, normalAfter, 0f, new Vector2(along + cut, edge));
                cap[slot] = Add(inset, end, Vector2.Zero, side == 0 ? -1f : 1f, inset);
            }

            along += leavingLength;
        }
    }

    private void AddSides()
    {
        int count = outline.Length;
        for (int i = 0; i < count; i++)
        {
            int next = (i + 1) % count;
            builder.Quad(after[i], before[next], before[next + count], after[i + count]);
            // Without area where the cut is 0, and then dropped.
            builder.Quad(before[i], after[i], after[i + count], before[i + count]);
            for (int side = 0; side < 2 * count; side += count)
            {
                // Slants from side to end with the normals of both, so the light turns gradually
                // across the bevel.
                builder.Quad(after[i + side], before[next + side], cap[next + side], cap[i + side]);
                builder.Triangle(before[i + side], after[i + side], cap[i + side]);
            }
        }
    }

    private void AddCaps()
    {
        var triangles = new List<int>();
        // Numbers in the inset outline are also slots in cap, so one division serves both ends.
        Polygon.Triangulate(capOutline, triangles);
        for (int i = 0; i < triangles.Count; i += 3)
        {
            for (int side = 0; side < 2 * outline.Length; side += outline.Length)
            {
                builder.Triangle(cap[triangles[i] + side], cap[triangles[i + 1] + side], cap[triangles[i + 2] + side]);
            }
        }
    }

    /// <summary>
    /// Swapping x and z mirrors the solid; its faces still point outwards because the builder goes
    /// by the normals.
    /// </summary>
    private int Add(Vector2 position, float along, Vector2 normal, float normalAlong, Vector2 upright) => alongX
        ? builder.Add(new Vector3(along, position.Y, position.X), new Vector3(normalAlong, normal.Y, normal.X), upright * Down)
        : builder.Add(new Vector3(position, along), new Vector3(normal, normalAlong), upright * Down);
}
