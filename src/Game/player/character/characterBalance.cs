namespace Tarnwick.Game;

/// <summary>A hard blow makes whoever stands take a step with it. It leads him over no edge.</summary>
public sealed class characterBalance : characterPart
{
    /// <summary>Until the feet have caught up with the body.</summary>
    private const float Seconds = 0.45f;

    private double thrownAt = double.NegativeInfinity;

    internal bool isLost => Time.Now < thrownAt + Seconds;

    internal void stagger(Vector3 way)
    {
        if (isLost || !Owner.footing.playerOnGround || Owner.posture.crouching || !Owner.firstPersonPace.usingAnimator
            || !Owner.activity.isFree(claims.legs | claims.body | claims.dead | claims.flight)
            || Owner.animator is not { } animator || !animator.HasParameter("Stagger Ahead"))
        {
            return;
        }

        thrownAt = Time.Now;
        Vector3 local = Transform.ToLocalDirection(way.OnPlane(Transform.Up)).Normalized();
        animator.SetFloat("Stagger Aside", local.X);
        animator.SetFloat("Stagger Ahead", local.Z);
        animator.CrossFade("Stagger", 0.06f);
    }
}
