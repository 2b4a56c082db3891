namespace Tarnwick.Game;

/// <summary>Closes the fingers of a figure about what its hand holds.</summary>
internal sealed class closingHand
{
    private readonly Transform? fingers;
    private readonly Transform? tips;
    private readonly Transform? thumb;
    private readonly Quaternion openFingers;
    private readonly Quaternion openTips;
    private readonly Quaternion openThumb;

    /// <summary>The knuckles' own, as the hand has it.</summary>
    private readonly Vector3 axis;

    /// <param name="figure">With its arms stretched out to the sides, palms down, as all are built.</param>
    internal closingHand(Animator? figure, bool isRight)
    {
        Transform? hand = figure?.Bone(isRight ? HumanBone.RightHand : HumanBone.LeftHand);
        fingers = figure?.Bone(isRight ? HumanBone.RightFingers : HumanBone.LeftFingers);
        tips = figure?.Bone(isRight ? HumanBone.RightFingerTips : HumanBone.LeftFingerTips);
        thumb = figure?.Bone(isRight ? HumanBone.RightThumb : HumanBone.LeftThumb);
        if (hand != null && fingers != null && tips != null && thumb != null)
        {
            (openFingers, openTips, openThumb) = (fingers.LocalRotation, tips.LocalRotation, thumb.LocalRotation);
            Vector3 along = hand.ToLocalDirection(tips.Position - fingers.Position);
            axis = Vector3.Cross(along, hand.ToLocalDirection(-figure!.Transform.Up)).Normalized();
        }
    }

    /// <summary>In each frame, after the figure was posed.</summary>
    /// <param name="degrees">Of each joint; 0 for a flat hand.</param>
    internal void close(float degrees)
    {
        if (axis != Vector3.Zero && fingers.IsAlive() && tips.IsAlive() && thumb.IsAlive())
        {
            fingers.LocalRotation = Rotation.AngleAxis(degrees, axis) * openFingers;
            tips.LocalRotation = Rotation.AngleAxis(degrees, openFingers.Inverse().Rotate(axis)) * openTips;
            thumb.LocalRotation = Rotation.AngleAxis(degrees * 0.5f, axis) * openThumb;
        }
    }
}
