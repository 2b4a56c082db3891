namespace Tarnwick.Desktop;

/// <summary>
/// The top left corners of round boxes and their outlines, each size drawn once. Around a corner lies one empty pixel on the outer sides
/// and one like the straight edge on the inner ones, so that stretched and turned boxes keep smooth edges.
/// </summary>
internal sealed class CornerStore(MaskAtlas atlas)
{
    private const int Samples = 4;

    private readonly Dictionary<(int Radius, int Line), MaskPlace> corners = [];
    private int generation;

    /// <summary>The mask has two pixels more than the radius on both axes. A line of 0 gives a full corner.</summary>
    public MaskPlace Get(int radius, int line)
    {
        ForgetLost();
        if (!corners.TryGetValue((radius, line), out MaskPlace found))
        {
            found = atlas.Add(Draw(radius, line), radius + 2, radius + 2);

            // All others may have made room for it.
            ForgetLost();
            corners[(radius, line)] = found;
        }

        return found;
    }

    private void ForgetLost()
    {
        if (generation != atlas.Generation)
        {
            corners.Clear();
            generation = atlas.Generation;
        }
    }

    private static byte[] Draw(int radius, int line)
    {
        int side = radius + 2;
        byte[] mask = new byte[side * side];
        float outer = radius * radius, inner = line == 0 ? -1f : MathF.Max(0, radius - line) * MathF.Max(0, radius - line);
        for (int i = 0; i < mask.Length; i++)
        {
            int covered = 0;
            for (int sample = 0; sample < Samples * Samples; sample++)
            {
                // Beyond the corner's own pixels the edge is straight.
                float x = MathF.Max(0f, radius + 1 - (i % side) - (((sample % Samples) + 0.5f) / Samples));
                float y = MathF.Max(0f, radius + 1 - (i / side) - (((sample / Samples) + 0.5f) / Samples));
                float squared = (x * x) + (y * y);
                covered += squared <= outer && squared >= inner ? 1 : 0;
            }

            mask[i] = (byte)(covered * byte.MaxValue / (Samples * Samples));
        }

        return mask;
    }
}
