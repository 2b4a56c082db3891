namespace Tarnwick.Game;

/// <summary>
/// Keeps an animated figure in its place and moves the floor below it instead, so that one can watch it walk. Sits beside the animator.
/// </summary>
public sealed class treadmill : Component
{
    /// <summary>A floor whose pattern repeats every <see cref="spacing"/> metres along its own x and z.</summary>
    public Transform? belt;
    public float spacing = 1f;

    /// <summary>How fast the floor comes back after the figure climbed something.</summary>
    public float riseSpeed = 1.5f;

    private Animator? animator;
    private float floorHeight;

    public void setForward(float value) => animator.OrNull()?.SetFloat("Forward", value);

    public void setTurn(float value) => animator.OrNull()?.SetFloat("Turn", value);

    protected override void OnCreate()
    {
        animator = Get<Animator>();
        floorHeight = belt.OrNull()?.Position.Y ?? 0f;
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
        if (belt.OrNull() is not { } floor)
        {
            return;
        }

        Vector3 place = Transform.Position;
        float turned = Maths.AngleDifference(Transform.EulerAngles.Y, motion.Rotation.ToEuler().Y);
        floor.TurnAround(place, Vector3.Up, -turned);
        Vector3 next = floor.Position - motion.Displacement;
        if (MathF.Abs(motion.Displacement.Y) < 1e-4f)
        {
            next.Y = Maths.MoveTowards(next.Y, floorHeight, riseSpeed * Time.Delta);
        }

        floor.Position = next;
        Wrap(floor, place);
    }

    /// <summary>The pattern looks the same one spacing further on, so the floor never leaves the figure.</summary>
    private void Wrap(Transform floor, Vector3 place)
    {
        Vector3 away = floor.ToLocalDirection(place - floor.Position);
        var steps = new Vector3(MathF.Round(away.X / spacing), 0f, MathF.Round(away.Z / spacing));
        floor.Position += floor.ToWorldDirection(steps * spacing);
    }
}
