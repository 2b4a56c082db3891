namespace Tarnwick.Engine;

/// <summary>The joints in the middle of the limbs, which can be told where to point.</summary>
public enum IkHint
{
    LeftKnee = 0,
    RightKnee = 1,
    LeftElbow = 2,
    RightElbow = 3,
}
