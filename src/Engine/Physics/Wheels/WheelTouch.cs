using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>How a wheel stands on the ground in the coming step, and what it pushed in the last one.</summary>
internal sealed class WheelTouch
{
    /// <summary>Newton seconds in this step: away from the ground, forward and to the right.</summary>
    public float Press { get; set; }

    public float Drive { get; set; }

    public float Hold { get; set; }

    /// <summary>Metres by which the tyre is bent while it stands: what draws it back to where it stood.</summary>
    public float DriveBend { get; set; }

    public float HoldBend { get; set; }

    public WheelAxis Normal { get; } = new();

    public WheelAxis Forward { get; } = new();

    public WheelAxis Side { get; } = new();

    /// <summary>The free body that it stands on.</summary>
    public SimBody? Carrier { get; set; }

    /// <summary>How fast the ground moves that no wheel can move.</summary>
    public Vector3 GroundVelocity { get; set; }

    /// <summary>The part of it that the ground has still to go in this step.</summary>
    public Vector3 GroundAhead { get; set; }

    /// <summary>Metres that the spring would be pressed in after this step if the body came to rest now.</summary>
    public float Pressed { get; set; }

    /// <summary>Metres that the hub sank to the ground, from where its spring is pressed in.</summary>
    public float Sunk { get; set; }

    /// <summary>1 where the ground lies across the spring, less where it leans.</summary>
    public float Upright { get; set; }

    /// <summary>Spring and damper in this step, along the normal.</summary>
    public float SpringPush { get; set; }

    public float SpringEase { get; set; }

    /// <summary>Metres a second at which the body must at least leave the ground, or mostly may come nearer.</summary>
    public float Slowest { get; set; }

    /// <summary>Speed of the wheel over the ground.</summary>
    public float Speed { get; set; }

    public float ForwardGrip { get; set; }

    public float SideGrip { get; set; }

    public float ForwardEase { get; set; }

    public float SideEase { get; set; }

    /// <summary>Where the ground was when the car fell asleep on it.</summary>
    public RigidPose GroundPose { get; set; }

    public void Forget()
    {
        Press = Drive = Hold = DriveBend = HoldBend = 0f;
        Carrier = null;
        GroundVelocity = GroundAhead = Vector3.Zero;
    }
}
