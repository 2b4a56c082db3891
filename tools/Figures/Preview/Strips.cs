/*
 * Lays out sheets of pictures: each method sizes one Canvas as a grid of equal cells, draws a view
 * into each cell and returns the whole as PNG bytes.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>Pictures to judge the work by: a clip in eight phases from three sides, and a figure all around.</summary>
internal static class Strips
{
    private const int Phases = 8;

    public static byte[] Of(Figure figure, Clip clip, int high = 300)
    {
        int wide = high * 4 / 5;
        bool climbs = clip.Name is "hang" or "hold-on-ledge" or "climb-ledge";
        // The wall shows only in the top row, the one seen from Yaw 90.
        var canvas = new Canvas(wide * Phases, high * 3) { Wall = climbs ? new(Ledge.Ahead, Ledge.Height) : default };
        for (int i = 0; i < Phases; i++)
        {
            // A loop leaves out its end, which would repeat the start; other clips show their last
            // frame. With 33 frames the eighth phase is frame 28 in a loop, otherwise frame 32.
            float share = clip.Loop ? (float)i / Phases : (float)i / (Phases - 1);
            Pose pose = clip.Frames[(int)MathF.Round(share * (clip.Frames.Length - 1))];
            // The view follows the root, so a figure that travels stays in its cell.
            Vector3 centre = pose.Root + new Vector3(0, climbs ? 1.3f : 0.92f, 0);
            canvas.Draw(figure, pose, new View(90, 0, centre, climbs ? 2.9f : 2.15f), i * wide, 0, wide, high);
            canvas.Draw(figure, pose, new View(0, 0, centre, 2.15f), i * wide, high, wide, high);
            canvas.Draw(figure, pose, new View(35, 18, centre, 2.3f), i * wide, 2 * high, wide, high);
        }

        return canvas.ToPng();
    }

    /// <summary>The forms for views from afar below each other, larger than anybody sees them.</summary>
    public static byte[] FromAfar(Figure figure, Pose pose, int high = 620)
    {
        int wide = high / 2;
        // One row for each form: three angles of the whole figure, then the same three of the
        // head.
        var canvas = new Canvas(wide * 6, high * figure.Simpler.Length);
        for (int form = 0; form < figure.Simpler.Length; form++)
        {
            float head = figure.Skeleton[Bone.Head].Y + 0.1f;
            for (int i = 0; i < 3; i++)
            {
                canvas.Draw(figure, pose, new View(i * 45, 6, new(0, 0.93f, 0), 2.1f), i * wide, form * high, wide, high, figure.Simpler[form]);
                canvas.Draw(figure, pose, new View(i * 45, 6, new(0, head, 0), 0.6f), (i + 3) * wide, form * high, wide, high, figure.Simpler[form]);
            }
        }

        return canvas.ToPng();
    }

    public static byte[] Around(Figure figure, Pose pose, int high = 620, float from = 0, float to = 1.86f)
    {
        int wide = high * 3 / 4;
        var canvas = new Canvas(wide * 4, high);
        float[] sides = [0, 40, 90, 180];
        for (int i = 0; i < 4; i++)
        {
            // The extra 0.1 leaves 5 cm above and below: 0 to 1.86 is centred on 0.93 and shows
            // 1.96 m. The view stays at x = z = 0, so the pose's root should be near there.
            canvas.Draw(figure, pose, new View(sides[i], 6, new(0, (from + to) / 2, 0), to - from + 0.1f), i * wide, 0, wide, high);
        }

        return canvas.ToPng();
    }
}
