namespace Tarnwick.Game;

/// <summary>Puts all bodies below its object back to where they began, again and again, and gives them a push.</summary>
public sealed class encore : Component
{
    private readonly List<(Rigidbody body, Vector3 position, Quaternion rotation)> places = [];
    private float passed;

    public float seconds = 8f;

    /// <summary>Metres a second that all of them begin with, as seen from the object.</summary>
    public Vector3 push;

    protected override void OnFrame()
    {
        passed += Time.Delta;
        if (places.Count == 0)
        {
            remember();
            begin();
        }
        else if (passed >= seconds)
        {
            passed = 0f;
            begin();
        }
    }

    private void remember()
    {
        var bodies = new List<Rigidbody>();
        Object.GetInChildren(bodies);
        foreach (Rigidbody body in bodies)
        {
            places.Add((body, body.Transform.Position, body.Transform.Rotation));
        }
    }

    private void begin()
    {
        foreach ((Rigidbody body, Vector3 position, Quaternion rotation) in places)
        {
            if (body.IsAlive())
            {
                body.Transform.SetPose(position, rotation);
                body.Velocity = Transform.ToWorldDirection(push);
                body.AngularVelocity = Vector3.Zero;
            }
        }
    }
}
