namespace Tarnwick.Figures;

/// <summary>
/// What an animator sets. Lengths are metres, angles degrees. Channels of a limb are listed once, for the left:
/// <see cref="Stance"/> holds them for both sides, mirrored, so equal values give a symmetrical body.
/// </summary>
internal enum Channel
{
    /// <summary>The root on the ground; x is the figure's own left.</summary>
    RootX,
    RootY,
    RootZ,
    RootYaw,

    /// <summary>Hips from their place in the T-pose, in the space of the root.</summary>
    HipsX,
    HipsY,
    HipsZ,
    HipsPitch,
    HipsYaw,
    HipsRoll,

    /// <summary>Chest relative to the hips, shared out over the spine.</summary>
    ChestPitch,
    ChestYaw,
    ChestRoll,

    /// <summary>Head relative to the root: where it looks, whatever the body does.</summary>
    HeadPitch,
    HeadYaw,
    HeadRoll,

    Count,
}

/// <summary>Channels that exist for the left and the right side.</summary>
internal enum Limb
{
    ShoulderUp,
    ShoulderForward,

    /// <summary>Upper arm from hanging down: forward, and away from the body.</summary>
    ArmForward,
    ArmOut,

    /// <summary>Positive turns the forearm in front of the belly.</summary>
    ArmTwist,
    Elbow,
    ForearmTwist,

    /// <summary>Positive bends toward the palm.</summary>
    Wrist,
    Fingers,
    Thumb,

    /// <summary>How far the hand is held by the point below instead of the angles above, 0 to 1.</summary>
    HandHold,

    /// <summary>Wrist in the space of the root; x counts outward from the middle.</summary>
    HandX,
    HandY,
    HandZ,

    /// <summary>Of a held hand: fingers up or down, turned outward, rolled palm-in.</summary>
    HandPitch,
    HandYaw,
    HandRoll,

    /// <summary>Where the elbow of a held hand points: 0 down, 90 out to the side.</summary>
    ElbowOut,

    /// <summary>Ball of the foot in the space of the root; x counts outward, y is 0 when it rests on the ground.</summary>
    FootX,
    FootY,
    FootZ,

    /// <summary>Positive lifts the toes, negative the heel.</summary>
    FootPitch,
    FootYaw,
    FootRoll,

    /// <summary>1 keeps the toes level while the heel lifts, 0 leaves them straight.</summary>
    ToesLevel,

    /// <summary>Turns the knee outward.</summary>
    KneeOut,

    Count,
}
