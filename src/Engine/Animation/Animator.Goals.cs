using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Where hands, feet and eyes shall go. Set it in <see cref="Component.OnPose"/>, each frame anew: before, all weights are 0.
/// The limbs are solved after all callbacks, from where the object stands then.
/// </summary>
public sealed partial class Animator
{
    /// <summary>The ankle or wrist in the world.</summary>
    public void SetGoalPosition(IkGoal goal, Vector3 position) { }

    /// <summary>
    /// The same for every model. Without rotation, toes point to z with the sole down; fingers point to z with the back of the hand up.
    /// </summary>
    public void SetGoalRotation(IkGoal goal, Quaternion rotation) { }

    public void SetGoalPositionWeight(IkGoal goal, float weight) { }

    public void SetGoalRotationWeight(IkGoal goal, float weight) { }

    /// <summary>Position, rotation and one weight for both.</summary>
    public void SetGoal(IkGoal goal, Vector3 position, Quaternion rotation, float weight)
    {
        SetGoalPosition(goal, position);
        SetGoalRotation(goal, rotation);
        SetGoalPositionWeight(goal, weight);
        SetGoalRotationWeight(goal, weight);
    }

    /// <summary>Where the animation alone put the limb in this frame's pose, whatever was set since.</summary>
    public Vector3 GoalPosition(IkGoal goal) => Transform.Position;

    /// <inheritdoc cref="GoalPosition"/>
    public Quaternion GoalRotation(IkGoal goal) => Transform.Rotation;

    /// <summary>The knee or elbow points towards this place of the world.</summary>
    public void SetHint(IkHint hint, Vector3 position, float weight) { }

    public void SetLookAtPosition(Vector3 position) { }

    /// <summary>
    /// How strongly the look-at acts overall, and how much of it body, head and eyes take.
    /// <paramref name="clamp"/> narrows the range: 0 is free, 0.5 is half.
    /// </summary>
    public void SetLookAtWeight(float weight, float body = 0f, float head = 1f, float eyes = 0f, float clamp = 0.5f) { }
}
