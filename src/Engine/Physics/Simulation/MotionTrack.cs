using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Lets the simulation see something glide that code moves in jerks: frames and steps have different lengths, so that from one step
/// to the next a lift seems to move now once, now twice as far. Crates on it would hop.
/// </summary>
internal sealed class MotionTrack
{
    /// <summary>A move that leaves the simulation further behind than this is a jump, which hits nobody.</summary>
    public const float Jump = 1f;

    /// <summary>The part of the remaining distance that is made up in each step.</summary>
    private const float CatchUp = 0.15f;

    private RigidPose sample;
    private double sampleTime;
    private Vector3 glide;
    private Vector3 spinGlide;
    private bool isGliding;

    /// <summary>Where the coming step starts and ends for the simulation.</summary>
    public RigidPose Start { get; private set; }

    public RigidPose End { get; private set; }

    /// <summary>Metres a second in the coming step.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>Radians a second in the coming step.</summary>
    public Vector3 Spin { get; private set; }

    /// <summary>Nothing moved so far.</summary>
    public void Begin(in RigidPose start)
    {
        sample = Start = End = start;
        sampleTime = double.NegativeInfinity;
        Velocity = Spin = Vector3.Zero;
        isGliding = false;
    }

    /// <summary>Plans the coming step. False when nothing moves any more.</summary>
    public bool Plan(in RigidPose aim, double movedAt, double now, double lastFrame, float step)
    {
        Start = End;
        float gain = CatchUp;
        if (movedAt >= now - 1e-6)
        {
            // Moved inside this very step: the target is exactly where it will be.
            gain = 1f;
            isGliding = false;
        }
        else if (movedAt > sampleTime && movedAt >= lastFrame - 1e-6)
        {
            float span = (float)(movedAt - sampleTime);
            isGliding = span is > 1e-4f and < 0.2f;
            if (isGliding)
            {
                glide = (aim.Position - sample.Position) / span;
                spinGlide = Engine.Rotation.Between(sample.Rotation, aim.Rotation) / span;
            }
        }
        else if (movedAt < lastFrame - 1e-6)
        {
            isGliding = false;
        }

        if (movedAt > sampleTime)
        {
            sample = aim;
            sampleTime = movedAt;
        }

        Vector3 velocity = isGliding ? glide : Vector3.Zero;
        Vector3 spin = isGliding ? spinGlide : Vector3.Zero;
        float lead = isGliding ? (float)(now - movedAt) : 0f;
        Vector3 way = aim.Position + (velocity * lead) - Start.Position;
        Vector3 turn = Engine.Rotation.Between(Start.Rotation, Advance(aim.Rotation, spin * lead));
        bool isResting = gain < 1f && !isGliding && way.LengthSquared() < 1e-6f && turn.LengthSquared() < 1e-6f;
        if (isResting || (way - (velocity * step)).LengthSquared() > Jump * Jump)
        {
            Start = End = aim;
            Velocity = Spin = Vector3.Zero;
            return !isResting;
        }

        Velocity = velocity + ((way - (velocity * step)) * (gain / step));
        Spin = spin + ((turn - (spin * step)) * (gain / step));
        End = new RigidPose(Start.Position + (Velocity * step), Advance(Start.Rotation, Spin * step));
        return true;
    }

    /// <summary>Turns on by an axis times radians.</summary>
    internal static Quaternion Advance(Quaternion rotation, Vector3 turn)
    {
        float angle = turn.Length();
        return angle < 1e-7f
            ? rotation
            : Engine.Rotation.Normalize(Quaternion.CreateFromAxisAngle(turn / angle, angle) * rotation);
    }
}
