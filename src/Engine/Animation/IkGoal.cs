namespace Tarnwick.Engine;

/// <summary>The ends of the limbs that can be pulled to a place.</summary>
public enum IkGoal
{
    LeftFoot = 0,
    RightFoot = 1,
    LeftHand = 2,
    RightHand = 3,
}
