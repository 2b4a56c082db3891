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
            Transform follower = mainTransform.OrNull() ?? Transform;
            follower.SetPose(objectToFollow.Position, objectToFollow.Rotation);
            if (follower.Object.Get<Rigidbody>() is { IsKinematic: false } body)
            {
                // Its weight would make it faster and faster.
                (body.Velocity, body.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
            }
        }
    }
}
