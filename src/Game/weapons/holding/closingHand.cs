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
    private float wanted;
    private float bent;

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

    /// <param name="degrees">Of each joint.</param>
    internal void close(float degrees) => wanted = degrees;

    internal void open() => wanted = 0f;

    /// <summary>In each frame, after the figure was posed.</summary>
    internal void bend()
    {
        if ((wanted > 0f || bent > 0f) && axis != Vector3.Zero && fingers.IsAlive() && tips.IsAlive() && thumb.IsAlive())
        {
            bent = wanted;
            fingers.LocalRotation = Rotation.AngleAxis(bent, axis) * openFingers;
            tips.LocalRotation = Rotation.AngleAxis(bent, openFingers.Inverse().Rotate(axis)) * openTips;
            thumb.LocalRotation = Rotation.AngleAxis(bent * 0.5f, axis) * openThumb;
        }
    }
}
