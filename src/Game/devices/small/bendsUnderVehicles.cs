namespace Tarnwick.Game;

/// <summary>
/// What stands on thin posts, such as a sign or a lamp, lies down under whatever drives against it, and rises behind it. Put this on a
/// trigger right below it that reaches a little farther than it does. Only people bump into what bends.
/// </summary>
public sealed class bendsUnderVehicles : Zone<vehicleHUDManager>
{
    /// <summary>Degrees, and how many of them in a second.</summary>
    private const float Flat = 84f;
    private const float SpeedDown = 900f;

    /// <summary>It sways a little before it stands still.</summary>
    private const float Stiffness = 90f;
    private const float Damping = 6f;

    /// <summary>Seconds from the start in which it meets what stood on it when the game was saved.</summary>
    private const float TimeToNotice = 0.2f;

    public AudioClip? sound;

    /// <summary>Others than people who bump into it, such as the fallen.</summary>
    public LayerMask alsoStops;

    private readonly List<Collider> solids = [];
    private Routine? movement;
    private double beganAt;

    /// <summary>As the post sees it when it stands upright.</summary>
    private Vector3 axis;

    private Quaternion upright = Quaternion.Identity;

    private Transform post => Transform.Parent!;

    protected override void OnStart()
    {
        beganAt = Time.Now;
        if (Transform.Parent == null)
        {
            Scene.Log.Error($"{Object.Path}: bendsUnderVehicles belongs below what bends");
            Enabled = false;
            return;
        }

        post.Object.GetInChildren(solids, includeInactive: true);
        solids.RemoveAll(static solid => solid.IsTrigger);

        // A game may have been saved while it lay there.
        upright = post.LocalRotation * Transform.LocalRotation;
        stand();
    }

    protected override void OnEntered(vehicleHUDManager who)
    {
        if (movement is { IsRunning: true })
        {
            return;
        }

        // What comes from above, or hardly moves, presses it aside.
        Vector3 up = Transform.Up, way = (who.mainRigidbody.OrNull()?.Velocity ?? Vector3.Zero).OnPlane(up);
        Vector3 aside = way.Length() > 1f ? way : (Transform.Position - who.Transform.Position).OnPlane(up);
        axis = Transform.ToLocalDirection(Vector3.Cross(up, aside.Normalized()));
        if (Time.Now > beganAt + TimeToNotice)
        {
            Get<AudioSource>()?.PlayOnce(sound, 1f);
        }

        movement = StartRoutine(bend());
    }

    private IEnumerator<Wait> bend()
    {
        stop(LayerMask.Nothing);
        float angle = 0f, speed = 0f;
        do
        {
            if (Inside.Length > 0)
            {
                speed = 0f;
                angle = Maths.MoveTowards(angle, Flat, SpeedDown * Time.Delta);
            }
            else
            {
                speed -= ((angle * Stiffness) + (speed * Damping)) * Time.Delta;
                angle += speed * Time.Delta;
            }

            turn(Rotation.AngleAxis(angle, axis));
            yield return Wait.NextFrame;
        }
        while (Inside.Length > 0 || MathF.Abs(angle) > 0.3f || MathF.Abs(speed) > 5f);
        stand();
    }

    private void stand()
    {
        turn(Quaternion.Identity);
        stop(LayerMask.Of(Scene.Project.FindLayer("Character") ?? 0) | alsoStops);
    }

    /// <summary>The trigger stays where it was.</summary>
    private void turn(Quaternion lean)
    {
        post.LocalRotation = upright * lean;
        Transform.LocalRotation = lean.Inverse();
    }

    private void stop(LayerMask whom)
    {
        foreach (Collider solid in solids)
        {
            if (solid.IsAlive())
            {
                solid.Stops = whom;
            }
        }
    }
}
