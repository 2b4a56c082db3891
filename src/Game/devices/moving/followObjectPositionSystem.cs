namespace Tarnwick.Game;

/// <summary>Is always where another object is.</summary>
public sealed class followObjectPositionSystem : Component
{
    public bool followObjectActive = true;
    public Transform? objectToFollow;

    /// <summary>What follows; left out, it is this object.</summary>
    public Transform? mainTransform;

    protected override void OnFrame()
    {
        if (followObjectActive && objectToFollow.IsAlive())
        {
            (mainTransform.OrNull() ?? Transform).SetPose(objectToFollow.Position, objectToFollow.Rotation);
        }
    }
}
