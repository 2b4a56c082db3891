namespace Tarnwick.Game;

/// <summary>
/// Players hit what they look at: the body turns there as the fist starts, or the weapon that strikes. The camera looks over a shoulder, so
/// whoever stands close is beside the middle of the picture; he is meant all the same, and a step brings fist and foot up to him.
/// </summary>
public sealed class aimedBlows : ComponentPart<closeCombatSystem>
{
    private const float Seconds = 0.25f;
    private const float DegreesASecond = 900f;

    /// <summary>Metres to whom a step and an arm reach.</summary>
    private const float Near = 1.8f;

    /// <summary>Degrees beside the look.</summary>
    private const float Aside = 80f;

    /// <summary>Metres at which every fist and foot meets him.</summary>
    private const float ArmsLength = 0.95f;

    /// <summary>Metres a second, for each second, that a step loses on the ground.</summary>
    private const float Grip = 50f;

    /// <summary>Metres before and behind the player in which something looked at is struck.</summary>
    private const float Reach = 2.5f;
    private const float Back = 0.6f;
    private const float ChestHeight = 1.2f;

    private readonly List<Collider> near = [];
    private Transform? opponent;
    private Vector3 direction;
    private float secondsLeft;

    /// <summary>For a blow with whatever is in the hands.</summary>
    public void turnToView()
    {
        if (Owner.playerCameraManager is { } view && view.IsAlive() && !view.isFirstPersonActive())
        {
            Transform eye = view.aiming.eye;
            opponent = findOpponent(eye.Forward);
            direction = findWay(eye);
            secondsLeft = Seconds;
        }
    }

    internal void begin()
    {
        if (Owner.combatCanBeUsed)
        {
            bool isUnderWay = secondsLeft > 0f;
            turnToView();
            if (!isUnderWay && opponent.IsAlive())
            {
                stepUpTo(opponent);
            }
        }
    }

    internal void turn()
    {
        if (secondsLeft <= 0f || Owner.playerControllerManager.OrNull()?.isFree(claims.hands | claims.weapons) != true)
        {
            secondsLeft = 0f;
            return;
        }

        secondsLeft -= Time.Delta;
        Vector3 way = opponent.IsAlive() ? opponent.Position - Transform.Position : direction;
        float angle = Maths.SignedAngleOnPlane(Transform.Forward, way, Transform.Up), most = Time.Delta * DegreesASecond;
        Transform.Turn(Vector3.UnitY, Maths.Clamp(angle, -most, most));
    }

    private void stepUpTo(Transform target)
    {
        Vector3 way = (target.Position - Transform.Position).OnPlane(Transform.Up);
        float missing = way.Length() - ArmsLength;
        if (missing > 0f)
        {
            Owner.playerControllerManager.OrNull()?.externalForce(way.Normalized() * MathF.Sqrt(2f * Grip * missing));
        }
    }

    private Transform? findOpponent(Vector3 look)
    {
        near.Clear();
        Physics.OverlapSphere(Transform.Position + Transform.Up, Near, near, Owner.limbs.layerMaskToDamage);
        Transform? nearest = null;
        float least = Near;
        foreach (Collider other in near)
        {
            if (other.IsTrigger || other.Tag == "friend" || other.Object.GetInParents<health>() is not { dead: false } life || life.Object == Object)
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

    /// <summary>To a thing at arm's length that the player looks at, and else where he looks.</summary>
    private Vector3 findWay(Transform eye)
    {
        Vector3 chest = Transform.Position + (Transform.Up * ChestHeight);
        Vector3 beside = eye.Position + (eye.Forward * (Vector3.Dot(chest - eye.Position, eye.Forward) - Back));
        return Physics.Look(beside, eye.Forward, out RayHit hit, Back + Reach) && !hit.Object.Transform.IsAtOrBelow(Transform)
            ? hit.Point - Transform.Position
            : eye.Forward;
    }
}
