namespace Tarnwick.Game;

/// <summary>
/// Keeps an animated figure in its place and moves the floor below it instead, so that one can watch it walk. Sits beside the animator.
/// </summary>
public sealed class treadmill : Component
{
    /// <summary>A floor whose pattern repeats every <see cref="spacing"/> metres along its own x and z.</summary>
    public Transform? belt;
    public float spacing = 1f;

    /// <summary>How fast a figure that climbed something sinks back to the floor.</summary>
    public float sinkSpeed = 1.5f;

    private Animator? animator;
    private float floorHeight;

    public void setForward(float value) => animator.OrNull()?.SetFloat("Forward", value);

    public void setTurn(float value) => animator.OrNull()?.SetFloat("Turn", value);

    protected override void OnCreate()
    {
        animator = Get<Animator>();
        floorHeight = Transform.Position.Y;
        if (animator == null)
        {
            Scene.Log.Error($"{Object.Path}: a treadmill needs an Animator beside it");
            Enabled = false;
            return;
        }

        animator.SetBool("OnGround", true);
    }

    protected override void OnRootMotion(RootMotion motion)
    {
        Vector3 place = Transform.Position;
        place.Y = motion.Displacement.Y > 0f ? place.Y + motion.Displacement.Y : Maths.MoveTowards(place.Y, floorHeight, sinkSpeed * Time.Delta);
        Transform.Position = place;
        if (belt.OrNull() is { } floor)
        {
            float turned = Maths.AngleDifference(Transform.EulerAngles.Y, motion.Rotation.ToEuler().Y);
            floor.TurnAround(place, Vector3.Up, -turned);
            floor.Position -= motion.Displacement with { Y = 0f };
            Wrap(floor, place);
        }
    }

    /// <summary>The pattern looks the same one spacing further on, so the floor never leaves the figure.</summary>
    private void Wrap(Transform floor, Vector3 place)
    {
        Vector3 away = floor.ToLocalDirection(place - floor.Position);
        var steps = new Vector3(MathF.Round(away.X / spacing), 0f, MathF.Round(away.Z / spacing));
        floor.Position += floor.ToWorldDirection(steps * spacing);
    }
}
