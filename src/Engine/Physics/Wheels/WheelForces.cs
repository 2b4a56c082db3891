using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>What a single wheel pushes in a step: its spring and damper, its grip, and what motor and brake make of it.</summary>
internal static class WheelForces
{
    /// <summary>Metres a second; below it a wheel keeps the place where it stands.</summary>
    private const float Walking = 0.5f;

    /// <summary>The part of the way back to that place that is made up in each step.</summary>
    private const float Return = 0.2f;

    /// <summary>Metres a second with which a spring that is pressed in altogether lifts the body out of the ground.</summary>
    private const float Lift = 0.5f;

    /// <summary>A hair more than 1: wheels that push against each other give in, little by little.</summary>
    private const float Yield = 1.002f;

    public static void Begin(WheelTouch touch, ref RigidBodyData data)
    {
        if (touch.Press > 0f)
        {
            touch.Normal.Push(touch.Press, ref data, touch.Carrier);
            touch.Forward.Push(touch.Drive, ref data, touch.Carrier);
            touch.Side.Push(touch.Hold, ref data, touch.Carrier);
        }
    }

    public static void PrepareSpring(Wheel wheel, in RigidBodyData data, float step)
    {
        WheelTouch touch = wheel.Touch;
        float reach = step / touch.Upright, before = wheel.WorldTravel - wheel.Drop;
        float speed = touch.Normal.SpeedOf(data, touch.Carrier, touch.GroundVelocity);

        // A kerb at full speed would throw the car into the air: a damper gives way to that.
        float sinking = MathF.Abs(touch.Pressed - (speed * reach) - before) / step;
        float damping = MathF.Min(wheel.SpringDamping, wheel.Spring * wheel.WorldTravel / MathF.Max(sinking, 1e-3f));
        float tilt = wheel.Opposite.IsAlive() ? wheel.AntiRoll * (wheel.Opposite.Drop - wheel.Drop) : 0f;
        float strength = wheel.Spring + (damping / step);
        touch.SpringPush = reach * ((strength * touch.Pressed) - (damping * before / step) + tilt);
        touch.SpringEase = reach * reach * strength;

        // At the end of its way it stops the body, and lifts it gently where there is too little room.
        touch.Slowest = MathF.Min((touch.Pressed - wheel.WorldTravel) / reach, MathF.Max(0f, MathF.Min(speed, Lift)) + Lift);
    }

    public static void PrepareGrip(Wheel wheel, in RigidBodyData data, Collider ground)
    {
        WheelTouch touch = wheel.Touch;
        float forward = touch.Forward.SpeedOf(data, touch.Carrier, touch.GroundVelocity);
        float side = touch.Side.SpeedOf(data, touch.Carrier, touch.GroundVelocity);
        float rolling = wheel.Spin * wheel.WorldRadius;
        float speed = touch.Speed = MathF.Max(MathF.Abs(forward), MathF.Abs(rolling));
        wheel.ForwardSlip = (rolling - forward) / MathF.Max(speed, Walking);
        wheel.SideSlip = side / MathF.Max(speed, Walking);
        float surface = (ground.Material ?? SurfaceMaterial.Ordinary).Friction / SurfaceMaterial.Ordinary.Friction;
        touch.ForwardGrip = GripAt(wheel.ForwardGrip, wheel.ForwardSlip) * surface;
        touch.SideGrip = GripAt(wheel.SideGrip, wheel.SideSlip) * surface;
        touch.ForwardEase = speed / MathF.Max(wheel.ForwardGrip.Stiffness(wheel.ForwardSlip) * surface, 1e-3f);
        touch.SideEase = speed / MathF.Max(wheel.SideGrip.Stiffness(wheel.SideSlip) * surface, 1e-3f);

        static float GripAt(WheelGrip grip, float slip) => MathF.Abs(slip) < grip.PeakSlip ? grip.Peak : grip.At(slip);
    }

    /// <summary>Spring and damper, and the stop at the end of their way.</summary>
    public static void Carry(WheelTouch touch, ref RigidBodyData data)
    {
        float speed = touch.Normal.SpeedOf(data, touch.Carrier, touch.GroundVelocity), ease = touch.Normal.Ease;
        float spring = (touch.SpringPush - (touch.SpringEase * (speed - (ease * touch.Press)))) / (1f + (touch.SpringEase * ease));
        float stop = touch.Press + ((touch.Slowest - speed) / ease);
        float press = MathF.Max(0f, MathF.Max(spring, stop));
        touch.Normal.Push(press - touch.Press, ref data, touch.Carrier);
        touch.Press = press;
    }

    /// <summary>Motor, brake and grip along and across, which share what the load allows.</summary>
    public static void Roll(Wheel wheel, ref RigidBodyData data, float step)
    {
        WheelTouch touch = wheel.Touch;
        float drive = 0f, hold = 0f;
        if (touch.Press > 1e-6f)
        {
            float most = touch.ForwardGrip * touch.Press, mostAside = touch.SideGrip * touch.Press;
            drive = Maths.Clamp(FindDrive(wheel, data, most, step, out _), -most, most);
            float speed = touch.Side.SpeedOf(data, touch.Carrier, touch.GroundVelocity), ease = touch.Side.Ease;
            hold = ((ease * touch.Hold) - speed - (touch.HoldBend * Return / step)) / ((ease * Yield) + (touch.SideEase / touch.Press));
            hold = Maths.Clamp(hold, -mostAside, mostAside);
            float share = most * mostAside > 0f ? new Vector2(drive / most, hold / mostAside).Length() : 0f;
            if (share > 1f)
            {
                drive /= share;
                hold /= share;
            }
        }

        touch.Forward.Push(drive - touch.Drive, ref data, touch.Carrier);
        touch.Side.Push(hold - touch.Hold, ref data, touch.Carrier);
        (touch.Drive, touch.Hold) = (drive, hold);
    }

    /// <summary>
    /// The push along the ground that fits to how the wheel turns after this step. A brake holds the wheel if it is strong enough.
    /// </summary>
    private static float FindDrive(Wheel wheel, in RigidBodyData data, float most, float step, out float spin)
    {
        WheelTouch touch = wheel.Touch;
        float inertia = wheel.Inertia, brake = wheel.BrakeTorque * step;
        float turning = wheel.Spin + (wheel.MotorTorque * step / inertia);
        float ease = touch.Forward.Ease, soft = touch.ForwardEase / touch.Press;
        float rest = (ease * touch.Drive) - touch.Forward.SpeedOf(data, touch.Carrier, touch.GroundVelocity);
        float locked = Maths.Clamp((rest - (touch.DriveBend * Return / step)) / ((ease * Yield) + soft), -most, most);
        float hold = (locked * wheel.WorldRadius) - (inertia * turning);
        if (MathF.Abs(hold) <= brake)
        {
            spin = 0f;
            return locked;
        }

        turning += Maths.Clamp(hold, -brake, brake) / inertia;
        float drive = (rest + (turning * wheel.WorldRadius)) / (ease + (wheel.WorldRadius * wheel.WorldRadius / inertia) + soft);
        drive = Maths.Clamp(drive, -most, most);
        spin = turning - (drive * wheel.WorldRadius / inertia);
        return drive;
    }

    public static void Finish(Wheel wheel, SimBody sim, ref RigidBodyData data, float step)
    {
        WheelTouch touch = wheel.Touch;
        wheel.Load = touch.Press / step;
        if (wheel.Ground != null)
        {
            float speed = touch.Normal.SpeedOf(data, touch.Carrier, touch.GroundVelocity);
            wheel.Drop = Maths.Clamp(wheel.WorldTravel - touch.Pressed + (speed * step / touch.Upright), 0f, wheel.WorldTravel);
        }

        if (wheel.Ground == null || touch.Press <= 1e-6f)
        {
            float turning = wheel.Spin + (wheel.MotorTorque * step / wheel.Inertia);
            wheel.Spin = Maths.MoveTowards(turning, 0f, wheel.BrakeTorque * step / wheel.Inertia) * (1f - (0.2f * step));
            touch.DriveBend = touch.HoldBend = 0f;
        }
        else
        {
            float most = touch.ForwardGrip * touch.Press;
            FindDrive(wheel, data, most, step, out float spin);
            wheel.Spin = spin;
            bool stands = touch.Speed < Walking;
            touch.HoldBend = stands && MathF.Abs(touch.Hold) < touch.SideGrip * touch.Press * 0.98f
                ? touch.HoldBend + (touch.Side.SpeedOf(data, touch.Carrier, touch.GroundVelocity) * step) : 0f;
            touch.DriveBend = stands && spin == 0f && MathF.Abs(touch.Drive) < most * 0.98f
                ? touch.DriveBend + (touch.Forward.SpeedOf(data, touch.Carrier, touch.GroundVelocity) * step) : 0f;
        }

        wheel.EndStep(step);
    }
}
