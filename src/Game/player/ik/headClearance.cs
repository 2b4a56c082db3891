namespace Tarnwick.Game;

/// <summary>
/// Whoever crouches leans out over his feet. Before a wall the whole figure moves back, so that the head stays on this side of it.
/// </summary>
public sealed class headClearance : Component
{
    /// <summary>Metres from the neck to the forehead, and a little air.</summary>
    private const float Forehead = 0.16f;

    /// <summary>The part of the way that the figure makes in a second, and more.</summary>
    private const float Speed = 10f;

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public Animator? mainAnimator { get => field.OrNull(); set; }
    public LayerMask layer;

    private Transform? head;
    private Transform? hips;
    private Vector3 retreat;
    private bool isPosed;

    protected override void OnStart()
    {
        head = mainAnimator?.Bone(HumanBone.Head);
        hips = mainAnimator?.Bone(HumanBone.Hips);
    }

    protected override void OnPose(Animator posed) => isPosed = true;

    /// <summary>The limbs are solved by now. What the animation doesn't pose in this frame has been moved already.</summary>
    protected override void OnAfterFrame()
    {
        if (!isPosed || !head.IsAlive() || !hips.IsAlive() || !playerControllerManager.IsAlive())
        {
            return;
        }

        isPosed = false;
        bool leans = playerControllerManager.crouching && !playerControllerManager.firstPersonActive
            && playerControllerManager.isFree(claims.body | claims.dead) && onlookers.see(Transform);
        if (leans || retreat != Vector3.Zero)
        {
            Vector3 wanted = leans ? findRetreat() : Vector3.Zero;
            retreat = Maths.Lerp(retreat, wanted, Speed * Time.Delta);
            retreat = wanted == Vector3.Zero && retreat.Length() < 0.002f ? Vector3.Zero : retreat;
            hips.Position += retreat;
        }
    }

    private Vector3 findRetreat()
    {
        Vector3 up = Transform.Up, lean = (head!.Position - Transform.Position).OnPlane(up), way = lean.Normalized();
        float reach = lean.Length() + Forehead;
        return Physics.Look(head.Position - lean, way, out RayHit wall, reach, layer) ? way * (wall.Distance - reach) : Vector3.Zero;
    }
}
