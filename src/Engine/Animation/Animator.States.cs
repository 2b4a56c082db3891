using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Where the state machine stands. Layer 0 is the whole body.</summary>
public sealed partial class Animator
{
    /// <summary>In a transition, the old state is the current one.</summary>
    public bool IsInState(string state, int layer = 0) => false;

    /// <summary>How often the current state was played through; its fraction is the place in the loop.</summary>
    public float NormalizedTime(int layer = 0) => 0f;

    public bool IsInTransition(int layer = 0) => false;

    /// <summary>Goes over to a state from its beginning within so many seconds.</summary>
    public void CrossFade(string state, float seconds, int layer = 0) { }

    /// <summary>
    /// Bends the root motion so that the limb is at the place when the current state reaches <paramref name="endTime"/>.
    /// Call it every frame; outside the window of normalised time and in transitions it does nothing.
    /// </summary>
    public void MatchTarget(
        Vector3 position, Quaternion rotation, IkGoal limb, Vector3 positionWeight, float rotationWeight, float startTime, float endTime)
    {
    }
}
