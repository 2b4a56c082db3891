using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// A cycle of two steps over the ground. The left heel strikes at the start of the cycle and the right one half a
/// cycle later, in every gait, so that gaits can be blended at equal places in their cycle.
/// A planted foot moves exactly as the ground does under the root; in between it follows the keys of the swing.
/// </summary>
internal sealed class Gait
{
    public required string Name { get; init; }

    /// <summary>Length of both steps in frames: an even number, so that each foot lands on a frame.</summary>
    public required int Frames { get; init; }

    /// <summary>Frames during which a foot is on the ground.</summary>
    public required int Contact { get; init; }

    /// <summary>Metres a second in the root's own frame.</summary>
    public Vector3 Speed { get; init; }

    /// <summary>Degrees a second to the figure's own left.</summary>
    public float TurnSpeed { get; init; }

    /// <summary>Ball of the foot at the middle of its time on the ground; x counts outward.</summary>
    public Vector2 Under { get; init; } = new(0.075f, 0.06f);

    /// <summary>How much of the ground's speed a foot keeps when it leaves, and already has when it lands.</summary>
    public float Leave { get; init; } = 0.8f;
    public float Land { get; init; } = 0.5f;

    /// <summary>Height of the ball over the swing, 0 at both ends.</summary>
    public required Curve Lift { get; init; }

    /// <summary>Shifts the ball along the way and outward during the swing.</summary>
    public Curve? SwingAhead { get; init; }
    public Curve? SwingOut { get; init; }

    /// <summary>Pitch of the foot over its whole cycle.</summary>
    public required Curve Pitch { get; init; }

    /// <summary>Degrees the feet point outward.</summary>
    public float ToesOut { get; init; } = 6;

    /// <summary>Everything but the feet, over the cycle.</summary>
    public required Carriage Body { get; init; }

    private float Cycle => (float)Frames / Clip.Rate;

    private float Duty => (float)Contact / Frames;

    public Clip Make(Skeleton skeleton)
    {
        var poser = new Poser(skeleton);
        var clip = Clip.Sample(Name, true, Cycle, time => poser.Apply(At(time / Cycle, skeleton)), [Bears(0)], [Bears(0.5f)]);
        if (poser.LongestLeg > TwoBone.MostStretch)
        {
            Console.WriteLine($"{Name}: a leg would have to stretch to {poser.LongestLeg:P1}");
        }

        return clip;

        Span Bears(float start) => new(start * Cycle, (start + Duty) * Cycle);
    }

    private Stance At(float phase, Skeleton skeleton)
    {
        var stance = new Stance();
        Body.Apply(stance, phase);
        Vector3 root = Travel(phase * Cycle);
        stance[Channel.RootX] = root.X;
        stance[Channel.RootZ] = root.Z;
        stance[Channel.RootYaw] = TurnSpeed * phase * Cycle;
        PlaceFoot(stance, Side.Left, phase, skeleton);
        PlaceFoot(stance, Side.Right, phase + 0.5f, skeleton);
        return stance;
    }

    /// <summary>Way of the root after a time, from its place and heading at time 0.</summary>
    private Vector3 Travel(float time)
    {
        if (TurnSpeed == 0)
        {
            return Speed * time;
        }

        float w = Turn.Radians(TurnSpeed);
        float sin = MathF.Sin(w * time) / w, cos = (1 - MathF.Cos(w * time)) / w;
        return new((Speed.X * sin) + (Speed.Z * cos), 0, (Speed.Z * sin) - (Speed.X * cos));
    }

    /// <summary>Where a point of the ground is, seen from the root, when it was at <paramref name="point"/> some time ago.</summary>
    private Vector3 Ground(Vector3 point, float time) =>
        Vector3.Transform(point - Travel(time), Turn.Yaw(-TurnSpeed * time));

    private void PlaceFoot(Stance stance, Side side, float phase, Skeleton skeleton)
    {
        phase -= MathF.Floor(phase);
        // The feet stand under the hips and point with them, also when those are turned into a sideways step.
        var middle = Vector3.Transform(new Vector3(Under.X * side.Sign(), 0, Under.Y), Turn.Yaw(Body.HipsYaw));
        float pitch = Pitch.At(phase);
        float yaw = (ToesOut * side.Sign()) + Body.HipsYaw;
        Vector3 ball;
        if (phase <= Duty)
        {
            float time = (phase - (Duty / 2)) * Cycle;
            ball = Ground(middle, time);
            yaw -= TurnSpeed * time;
        }
        else
        {
            float u = (phase - Duty) / (1 - Duty);
            float half = Duty / 2 * Cycle;
            float swing = (1 - Duty) * Cycle;
            Vector3 from = Ground(middle, half), to = Ground(middle, -half);
            const float Step = 0.001f;
            Vector3 leave = (Ground(middle, half + Step) - from) / Step * swing * Leave;
            Vector3 land = (to - Ground(middle, -half - Step)) / Step * swing * Land;
            ball = new(
                Curve.Hermite(u, from.X, leave.X, to.X, land.X), 0, Curve.Hermite(u, from.Z, leave.Z, to.Z, land.Z));
            yaw += TurnSpeed * half * ((2 * u * u * (3 - (2 * u))) - 1);
            ball.Y = Lift.At(u);
            Vector3 way = Speed.LengthSquared() > 0 ? Vector3.Normalize(Speed) : Vector3.UnitZ;
            ball += way * (SwingAhead?.At(u) ?? 0);
            ball.X += (SwingOut?.At(u) ?? 0) * side.Sign();
        }

        if (pitch > 0)
        {
            // With raised toes the foot stands on its heel: the ball rises and moves back a little.
            float sole = skeleton[Bone.LeftToes].Z - skeleton[Bone.LeftFoot].Z + 0.05f;
            float angle = Turn.Radians(pitch);
            float grounded = phase <= Duty ? 1 : 1 - MathF.Min(1, ball.Y / 0.05f);
            ball.Y = MathF.Max(ball.Y, sole * MathF.Sin(angle));
            ball -= Vector3.Transform(Vector3.UnitZ, Turn.Yaw(yaw)) * (sole * (1 - MathF.Cos(angle)) * grounded);
        }

        stance[side, Limb.FootX] = ball.X * side.Sign();
        stance[side, Limb.FootY] = ball.Y;
        stance[side, Limb.FootZ] = ball.Z;
        stance[side, Limb.FootPitch] = pitch;
        stance[side, Limb.FootYaw] = yaw * side.Sign();
    }
}
