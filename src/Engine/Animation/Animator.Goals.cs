using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Where hands, feet and eyes shall go. Set it in <see cref="Component.OnPose"/>, each frame anew: before, all weights are 0.
/// The limbs are solved after all callbacks, from where the object stands then.
/// </summary>
public sealed partial class Animator
{
    private readonly Goal[] goals = new Goal[LimbPlan.Count];
    private readonly Hint[] hints = new Hint[LimbPlan.Count];

    /// <summary>What the animation alone gives, seen from the object.</summary>
    private readonly (Vector3 Position, Quaternion Rotation)[] animated = new (Vector3, Quaternion)[LimbPlan.Count];

    private Gaze gaze;
    private bool hasGoals;

    /// <summary>The ankle or wrist in the world.</summary>
    public void SetGoalPosition(IkGoal goal, Vector3 position)
    {
        if (Maths.IsFinite(position))
        {
            goals[(int)goal].Position = position;
            hasGoals = true;
        }
    }

    /// <summary>
    /// The same for every model. Without rotation, toes point to z with the sole down; fingers point to z with the back of the hand up.
    /// </summary>
    public void SetGoalRotation(IkGoal goal, Quaternion rotation)
    {
        if (Maths.IsFinite(rotation))
        {
            goals[(int)goal].Rotation = Rotation.Normalize(rotation);
            hasGoals = true;
        }
    }

    public void SetGoalPositionWeight(IkGoal goal, float weight)
    {
        goals[(int)goal].PositionWeight = Maths.Clamp01(weight);
        hasGoals = true;
    }

    public void SetGoalRotationWeight(IkGoal goal, float weight)
    {
        goals[(int)goal].RotationWeight = Maths.Clamp01(weight);
        hasGoals = true;
    }

    /// <summary>Position, rotation and one weight for both.</summary>
    public void SetGoal(IkGoal goal, Vector3 position, Quaternion rotation, float weight)
    {
        SetGoalPosition(goal, position);
        SetGoalRotation(goal, rotation);
        SetGoalPositionWeight(goal, weight);
        SetGoalRotationWeight(goal, weight);
    }

    /// <summary>Where the animation alone put the ankle or wrist in this frame's pose, whatever was set since.</summary>
    public Vector3 GoalPosition(IkGoal goal) => Transform.ToWorldPoint(Animated(goal).Position);

    /// <inheritdoc cref="GoalPosition"/>
    public Quaternion GoalRotation(IkGoal goal) => Transform.Rotation * Animated(goal).Rotation;

    /// <summary>The knee or elbow points towards this place of the world.</summary>
    public void SetHint(IkHint hint, Vector3 position, float weight)
    {
        if (Maths.IsFinite(position))
        {
            hints[(int)hint] = new Hint(position, Maths.Clamp01(weight));
            hasGoals = true;
        }
    }

    public void SetLookAtPosition(Vector3 position)
    {
        if (Maths.IsFinite(position))
        {
            gaze.Position = position;
            hasGoals = true;
        }
    }

    /// <summary>
    /// How strongly the look-at acts overall, and how much of it body, head and eyes take.
    /// <paramref name="clamp"/> narrows the range: 0 is free, 0.5 is half.
    /// </summary>
    public void SetLookAtWeight(float weight, float body = 0f, float head = 1f, float eyes = 0f, float clamp = 0.5f)
    {
        gaze.Body = Maths.Clamp01(weight) * Maths.Clamp01(body);
        gaze.Head = Maths.Clamp01(weight) * Maths.Clamp01(head);
        gaze.Clamp = Maths.Clamp01(clamp);
        hasGoals = true;
    }

    private void ForgetGoals()
    {
        if (hasGoals)
        {
            hasGoals = false;
            Array.Clear(goals);
            Array.Clear(hints);
            gaze = default;
        }
    }

    private (Vector3 Position, Quaternion Rotation) Animated(IkGoal goal)
    {
        if (IsPoseDue)
        {
            WritePose();
        }

        return animated[(int)goal];
    }

    private struct Goal
    {
        public Vector3 Position;
        public Quaternion Rotation;
        public float PositionWeight;
        public float RotationWeight;
    }

    private readonly record struct Hint(Vector3 Position, float Weight);

    private struct Gaze
    {
        public Vector3 Position;
        public float Body;
        public float Head;
        public float Clamp;
    }
}
