using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// A clip from key poses. A key sets only the channels that matter at that moment; between its keys each channel
/// moves on its own, so a body never stops as a whole. All places are those of the world in which the clip starts,
/// so a planted foot or hand needs the same numbers in two keys, whatever the root does.
/// </summary>
internal sealed class Act(string name, float length, bool loop = false)
{
    /// <summary>How much later than the hips each part follows, in seconds: loose parts trail and overshoot.</summary>
    public float Drag { get; init; } = 0.03f;

    public Span[] Left { get; init; } = [];

    public Span[] Right { get; init; } = [];

    /// <summary>The lowest a knee may come: where it would sink into the ground, the ground bears the body up instead.</summary>
    public float Knees { get; init; }

    /// <summary>The moment of a loop with which it begins.</summary>
    public float Opening { get; init; }

    private readonly List<(float Time, float[] Values)> keys = [];

    public Act Key(float time, Action<Key> set)
    {
        var key = new Key(keys.Count == 0 ? new Stance() : null);
        set(key);
        keys.Add((time, key.Stance.Values.ToArray()));
        return this;
    }

    public Clip Make(Skeleton skeleton)
    {
        var curves = new Curve[Stance.Size];
        for (int i = 0; i < Stance.Size; i++)
        {
            (float, float)[] set =
                keys.Where(k => !float.IsNaN(k.Values[i])).Select(k => (loop ? k.Time / length : k.Time, k.Values[i])).ToArray();
            curves[i] = new Curve(loop, set);
        }

        var poser = new Poser(skeleton);
        Curve? bearing = Knees > 0 ? Bearing(new Poser(skeleton), curves) : null;
        var clip = Clip.Sample(name, loop, length, time =>
        {
            Stance stance = At(loop ? (time + Opening) % length : time, curves);
            stance[Channel.HipsY] += bearing?.At(time) ?? 0;
            return poser.Apply(stance);
        }, Left, Right);
        if (poser.LongestLeg > TwoBone.MostStretch)
        {
            Console.WriteLine($"{name}: a leg would have to stretch to {poser.LongestLeg:P1}");
        }

        return clip;
    }

    /// <summary>How much the ground must bear up the hips at each frame, eased in and out so that nothing jerks.</summary>
    private Curve Bearing(Poser poser, Curve[] curves)
    {
        int frames = (int)MathF.Round(length * Clip.Rate) + 1;
        float[] needed = new float[frames];
        for (int i = 0; i < frames; i++)
        {
            Stance stance = At((float)i / Clip.Rate, curves);
            for (int round = 0; round < 8; round++)
            {
                float lift = MathF.Max(0, Knees - poser.LowestKnee(poser.Apply(stance)));
                stance[Channel.HipsY] += lift;
                needed[i] += lift;
            }
        }

        const int Ease = 7;
        var keys = new (float, float)[frames];
        for (int i = 0; i < frames; i++)
        {
            float lift = 0f;
            for (int j = Math.Max(0, i - Ease); j <= Math.Min(frames - 1, i + Ease); j++)
            {
                lift = MathF.Max(lift, needed[j] * (0.5f + (0.5f * MathF.Cos(MathF.PI * (i - j) / (Ease + 1)))));
            }

            keys[i] = ((float)i / Clip.Rate, lift);
        }

        return new Curve(false, keys);
    }

    private Stance At(float time, Curve[] curves)
    {
        var stance = new Stance();
        for (int i = 0; i < Stance.Size; i++)
        {
            float late = time - (Drag * Trail(i));
            stance.Values[i] = curves[i].At(loop ? late / length : MathF.Max(0, late));
        }

        ToRoot(stance);
        return stance;
    }

    private static void ToRoot(Stance s)
    {
        var root = new Vector3(s[Channel.RootX], s[Channel.RootY], s[Channel.RootZ]);
        float yaw = s[Channel.RootYaw];
        Quaternion back = Turn.Yaw(-yaw);
        Vector3 rest = Skeleton.Reference[Bone.Hips];
        Vector3 hips = Vector3.Transform(rest + new Vector3(s[Channel.HipsX], s[Channel.HipsY], s[Channel.HipsZ]) - root, back) - rest;
        (s[Channel.HipsX], s[Channel.HipsY], s[Channel.HipsZ]) = (hips.X, hips.Y, hips.Z);
        s[Channel.HipsYaw] -= yaw;
        s[Channel.HeadYaw] -= yaw;
        foreach (Side side in Sides.Both)
        {
            Place(side, Limb.HandX);
            Place(side, Limb.FootX);
            s[side, Limb.FootYaw] -= yaw * side.Sign();
            s[side, Limb.HandYaw] -= yaw * side.Sign();
        }

        void Place(Side side, Limb x)
        {
            var place = new Vector3(s[side, x] * side.Sign(), s[side, x + 1], s[side, x + 2]);
            place = Vector3.Transform(place - root, back);
            (s[side, x], s[side, x + 1], s[side, x + 2]) = (place.X * side.Sign(), place.Y, place.Z);
        }
    }

    /// <summary>How loosely a channel hangs on the hips; feet and held hands must keep their exact time.</summary>
    private static float Trail(int index)
    {
        if (index < (int)Channel.Count)
        {
            return (Channel)index switch
            {
                < Channel.ChestPitch => 0,
                < Channel.HeadPitch => 0.6f,
                _ => 1,
            };
        }

        return (Limb)((index - (int)Channel.Count) % (int)Limb.Count) switch
        {
            < Limb.ArmForward => 0.6f,
            < Limb.Elbow => 1,
            < Limb.Wrist => 1.8f,
            < Limb.HandHold => 2.6f,
            _ => 0,
        };
    }
}
