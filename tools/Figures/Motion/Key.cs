namespace Tarnwick.Figures;

/// <summary>The channels of one moment, by body part. What isn't set stays free to move on.</summary>
internal sealed class Key
{
    public Key(Stance? first)
    {
        Stance = first ?? new Stance();
        if (first == null)
        {
            Stance.Values.Fill(float.NaN);
        }
    }

    public Stance Stance { get; }

    public Key Root(float x, float y, float z, float yaw = 0) =>
        Set(Channel.RootX, x, y, z, yaw);

    /// <summary>Offset of the hips from standing height.</summary>
    public Key Hips(float x, float y, float z) => Set(Channel.HipsX, x, y, z);

    public Key HipsTurn(float pitch, float yaw = 0, float roll = 0) => Set(Channel.HipsPitch, pitch, yaw, roll);

    /// <summary>Bend of the spine.</summary>
    public Key Chest(float pitch, float yaw = 0, float roll = 0) => Set(Channel.ChestPitch, pitch, yaw, roll);

    /// <summary>Where the head looks, whatever the body does.</summary>
    public Key Head(float pitch, float yaw = 0, float roll = 0) => Set(Channel.HeadPitch, pitch, yaw, roll);

    public Key Arm(Side side, float forward, float outward, float elbow, float twist = 16) =>
        Set(side, Limb.ArmForward, forward, outward, twist, elbow);

    public Key Arms(float forward, float outward, float elbow, float twist = 16) =>
        Arm(Side.Left, forward, outward, elbow, twist).Arm(Side.Right, forward, outward, elbow, twist);

    public Key Shoulders(float up, float forward = 0) =>
        Set(Side.Left, Limb.ShoulderUp, up, forward).Set(Side.Right, Limb.ShoulderUp, up, forward);

    public Key Shoulder(Side side, float up, float forward = 0) => Set(side, Limb.ShoulderUp, up, forward);

    public Key Grip(Side side, float fingers) => Set(side, Limb.Fingers, fingers, fingers * 0.5f);

    public Key Grip(float fingers) => Grip(Side.Left, fingers).Grip(Side.Right, fingers);

    public Key Wrist(Side side, float bend) => Set(side, Limb.Wrist, bend);

    /// <summary>Leads the hand to a point, or lets the arm swing free with hold 0.</summary>
    public Key Hand(Side side, float hold, float x, float y, float z) => Set(side, Limb.HandHold, hold, x, y, z);

    public Key Hands(float hold, float x, float y, float z) => Hand(Side.Left, hold, x, y, z).Hand(Side.Right, hold, x, y, z);

    public Key Hold(Side side, float hold) => Set(side, Limb.HandHold, hold);

    /// <summary>Rolled palm-in by <paramref name="roll"/>; all zero is palm down and fingers ahead.</summary>
    public Key Palm(Side side, float pitch, float yaw, float roll, float elbowOut) =>
        Set(side, Limb.HandPitch, pitch, yaw, roll, elbowOut);

    /// <inheritdoc cref="Palm"/>
    public Key Palms(float pitch, float yaw, float roll, float elbowOut) =>
        Palm(Side.Left, pitch, yaw, roll, elbowOut).Palm(Side.Right, pitch, yaw, roll, elbowOut);

    /// <summary>Ball of the foot; x outward, y above the ground, a negative pitch lifts the heel.</summary>
    public Key Foot(Side side, float x, float y, float z, float pitch = 0, float yaw = 8) =>
        Set(side, Limb.FootX, x, y, z, pitch, yaw);

    public Key Knee(Side side, float outward) => Set(side, Limb.KneeOut, outward);

    public Key Set(Side side, Limb first, params ReadOnlySpan<float> values)
    {
        for (int i = 0; i < values.Length; i++)
        {
            Stance[side, first + i] = values[i];
        }

        return this;
    }

    private Key Set(Channel first, params ReadOnlySpan<float> values)
    {
        for (int i = 0; i < values.Length; i++)
        {
            Stance[first + i] = values[i];
        }

        return this;
    }
}
