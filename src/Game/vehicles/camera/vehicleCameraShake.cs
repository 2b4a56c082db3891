namespace Tarnwick.Game;

/// <summary>
/// Lets the view from a vehicle tremble: steadily while it boosts or flies to a wall, and for a moment when it is hit or fires. Both add
/// up, and both end where the view was.
/// </summary>
[ActsOnce]
public sealed class vehicleCameraShake : Component
{
    /// <summary>The steady ones, known by name.</summary>
    public List<bobStates> bobStatesList = [];
    public bool headBobEnabled = true;

    /// <summary>How fast the view comes to rest.</summary>
    public float resetSpeed = 5f;

    private bobStates? playerBobState;
    private externalShakeInfo? knock;
    private float knockLeft;
    private Vector3 angles;

    public bool shakingActive => playerBobState != null;

    /// <summary>What is added to the view now.</summary>
    internal Quaternion turn => Rotation.Euler(angles);

    /// <summary>A name that no state has changes nothing.</summary>
    public void startShake(string name) =>
        playerBobState = bobStatesList.FindLast(state => state.Name == name && state.stateEnabled) ?? playerBobState;

    public void stopShake() => playerBobState = null;

    /// <summary>For a moment.</summary>
    public void setExternalShakeState(externalShakeInfo shakeInfo)
    {
        knock = shakeInfo;
        knockLeft = shakeInfo.shakeDuration;
    }

    internal void advance(float deltaTime)
    {
        Vector3 goal = Vector3.Zero;
        float rate = resetSpeed;
        if (headBobEnabled && playerBobState is { } steady)
        {
            goal = wave(steady.eulSpeed, steady.eulAmount);
            rate = steady.eulSmooth;
        }

        if (headBobEnabled && knock != null && knockLeft > 0f)
        {
            knockLeft -= deltaTime;
            goal += wave(knock.shakeRotationSpeed, knock.shakeRotation) * Maths.Clamp01(knockLeft / knock.shakeDuration);
            rate = MathF.Max(rate, knock.shakeRotationSmooth);
        }

        angles = Maths.Lerp(angles, goal, pace.glide(rate, deltaTime));
    }

    private Vector3 wave(Vector3 speed, Vector3 amount) =>
        new Vector3(Time.Wave(speed.X), Time.Wave(speed.Y, MathF.PI / 2f), Time.Wave(speed.Z)) * amount;

    public sealed class bobStates
    {
        public string Name = "";

        /// <summary>Degrees about each axis.</summary>
        public Vector3 eulAmount;

        /// <summary>Radians a second.</summary>
        public Vector3 eulSpeed;

        /// <summary>How closely the view follows; less is softer and smaller.</summary>
        public float eulSmooth = 10f;
        public bool stateEnabled = true;
    }
}
