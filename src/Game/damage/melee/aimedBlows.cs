namespace Tarnwick.Game;

/// <summary>
/// Players hit what they look at: the body turns there as the fist starts. The camera looks over a shoulder, so whoever stands close is
/// beside the middle of the picture; he is meant all the same.
/// </summary>
public sealed class aimedBlows : ComponentPart<closeCombatSystem>
{
    private const float Seconds = 0.25f;
    private const float DegreesASecond = 900f;

    /// <summary>Metres to whom a step and an arm reach.</summary>
    private const float Reach = 1.8f;

    /// <summary>Degrees beside the look.</summary>
    private const float Aside = 80f;

    private readonly List<Collider> near = [];
    private Transform? opponent;
    private float secondsLeft;

    internal void begin()
    {
        if (Owner.combatCanBeUsed && Owner.playerCameraManager is { } view && view.IsAlive() && view.isCameraTypeFree() && !view.isFirstPersonActive())
        {
            secondsLeft = Seconds;
            opponent = findOpponent(view.getCameraTransform().OrNull()?.Forward ?? Transform.Forward);
        }
    }

    internal void turn()
    {
        if (secondsLeft <= 0f || !Owner.combatCanBeUsed || Owner.playerCameraManager.OrNull()?.getCameraTransform() is not { } view)
        {
            secondsLeft = 0f;
            return;
        }

        secondsLeft -= Time.Delta;
        Vector3 way = opponent.IsAlive() ? opponent.Position - Transform.Position : view.Forward;
        float angle = Maths.SignedAngleOnPlane(Transform.Forward, way, Transform.Up), most = Time.Delta * DegreesASecond;
        Transform.Turn(Vector3.UnitY, Maths.Clamp(angle, -most, most));
    }

    private Transform? findOpponent(Vector3 look)
    {
        near.Clear();
        Physics.OverlapSphere(Transform.Position + Transform.Up, Reach, near, Owner.layerMaskToDamage);
        Transform? nearest = null;
        float least = Reach;
        foreach (Collider other in near)
        {
            if (other.IsTrigger || other.Object.Tag == "friend" || other.Object.GetInParents<health>() is not { dead: false } life || life.Object == Object)
            {
                continue;
            }

            Vector3 way = (life.Transform.Position - Transform.Position).OnPlane(Transform.Up);
            if (way.Length() < least && Maths.Angle(way, look.OnPlane(Transform.Up)) < Aside)
            {
                (nearest, least) = (life.Transform, way.Length());
            }
        }

        return nearest;
    }
}
