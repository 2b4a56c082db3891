namespace Tarnwick.Game;

/// <summary>
/// Players hit what they look at: the body turns there as the fist starts, or the weapon that strikes. The camera looks over a shoulder, so
/// whoever stands close is beside the middle of the picture; he is meant all the same. So is somebody at one's back whom one has run past,
/// when nobody stands in front. Fists go a step to whom they don't reach. Another player is meant only by who looks straight at him while
/// no foe is near, and no other blow touches him.
/// </summary>
[ActsOnce]
public sealed class aimedBlows : ComponentPart<closeCombatSystem>
{
    private const float Seconds = 0.25f;

    /// <summary>Metres to whom a step and an arm reach.</summary>
    private const float Near = 1.8f;

    /// <summary>Metres to whom an arm reaches. Guards are seen from the side: nearer, their blows would go right through him.</summary>
    private const float ArmsLength = 0.85f;
    private const float GuardsArmsLength = 1.05f;

    /// <summary>Degrees beside the look.</summary>
    private const float Aside = 80f;

    /// <summary>Metres before and behind the player in which something looked at is struck.</summary>
    private const float Reach = 2.5f;
    private const float Back = 0.6f;
    private const float ChestHeight = 1.2f;

    /// <summary>Metres before the body at which a raised fist and one that strikes are.</summary>
    private const float Chin = 0.35f;
    private const float Stretched = 0.65f;

    /// <summary>Metres below the edge of what they strike.</summary>
    private const float Knuckles = 0.2f;

    /// <summary>Metres over one's own ground: down to here reach fists, and boots.</summary>
    private const float LowestForFists = 0.95f;
    private const float OverGround = 0.15f;

    /// <summary>Metres from the middle of somebody to the wrist or ankle of whoever strikes him.</summary>
    private const float ToWrist = 0.3f;
    private const float ToAnkle = 0.4f;

    /// <summary>Metres beside the look at which somebody is still in its way.</summary>
    private const float Girth = 0.45f;

    private readonly List<Collider> near = [];
    private Transform? opponent;
    private Collider? body;

    /// <summary>The place of a thing that the player looks at, if a blow does something to it.</summary>
    private Vector3? mark;
    private Vector3 direction;
    private float secondsLeft;

    /// <summary>For a blow with whatever is in the hands.</summary>
    public void turnToView()
    {
        (opponent, mark, body) = (null, null, null);
        if (Owner.playerCameraManager is not { } view)
        {
            return;
        }

        Transform eye = view.aiming.eye;
        Vector3 look = eye.Forward.OnPlane(Transform.Up);
        bool turns = !view.firstPersonActive;
        opponent = findOpponent(look) ?? (turns ? findOpponent(look: null) : null) ?? findFriend(look);
        if (turns)
        {
            direction = findWay(eye);
            secondsLeft = Seconds;
        }
    }

    internal void begin(bool kicks)
    {
        if (Owner.canStrike(kicks))
        {
            turnToView();
            stepUp();
        }
    }

    /// <summary>Who has no player goes a step to his enemy, too, or one back from him, if there is ground.</summary>
    internal void lunge(SceneObject? enemy)
    {
        if (enemy.IsAlive() && applyDamage.isCharacter(enemy) && Vector3.Distance(enemy.Transform.Position, Transform.Position) < Near)
        {
            (opponent, secondsLeft) = (enemy.Transform, Seconds);
            stepUp();
        }

        body = enemy.OrNull()?.Get<Collider>();
    }

    /// <summary>Fists go down to whoever crouches, and boots to whoever does so on lower ground. Neither go into somebody.</summary>
    internal void placeLimbs(Animator posed)
    {
        if (!Owner.combo.isSeen || !body.IsAlive())
        {
            return;
        }

        Vector3 up = Transform.Up;
        float top = heightOf(body);
        Vector3? foe = opponent.IsAlive() && isSomebody(opponent.Object) ? Transform.ToLocalPoint(opponent.Position) * size : null;
        foreach (IkGoal limb in (ReadOnlySpan<IkGoal>)[IkGoal.LeftHand, IkGoal.RightHand, IkGoal.LeftFoot, IkGoal.RightFoot])
        {
            Vector3 place = posed.GoalPosition(limb), local = Transform.ToLocalPoint(place) * size;
            bool isHand = limb is IkGoal.LeftHand or IkGoal.RightHand;
            float reach = Maths.Clamp01(((local.Z / size) - Chin) / (Stretched - Chin));
            float down = Maths.Clamp(local.Y - top + Knuckles, 0f, MathF.Max(local.Y - OverGround, 0f)) * reach;
            float back = foe is { Z: > 0f } other && MathF.Abs(local.X - other.X) < Girth
                ? MathF.Max(0f, local.Z - other.Z + (isHand ? ToWrist : ToAnkle)) : 0f;
            Owner.limbs.holdBack(limb, Transform.Forward * back);
            if (down > 0f || back > 0f)
            {
                posed.SetGoal(limb, place - (up * down) - (Transform.Forward * back), posed.GoalRotation(limb), 1f);
            }
        }
    }

    internal void turn()
    {
        if (secondsLeft <= 0f || Owner.playerControllerManager is not { } character || !Owner.hasFreeFeet(character))
        {
            secondsLeft = 0f;
            return;
        }

        secondsLeft -= Time.Delta;
        character.facing.hurryTo(opponent.IsAlive() ? opponent.Position - Transform.Position : direction);
    }

    /// <summary>Whoever crouches on lower ground is out of reach for fists.</summary>
    internal bool needsBoots(SceneObject? enemy) => enemy.OrNull()?.Get<Collider>() is { } low && heightOf(low) < LowestForFists * size;

    /// <summary>Metres from the ground of whoever strikes to the upper edge of what he strikes.</summary>
    private float heightOf(Collider struck) =>
        Vector3.Dot(struck.Bounds.Centre - Transform.Position, Transform.Up) + struck.Bounds.ReachAlong(Transform.Up);

    /// <summary>Another player who only stands in the way.</summary>
    internal bool passes(SceneObject who) => isFriend(who) && opponent != who.Transform;

    /// <summary>
    /// A blow at somebody who stands lower or higher, as on a slope, goes down or up to his chest, and one at a thing to where the player
    /// looks at it.
    /// </summary>
    /// <param name="from">Where it begins.</param>
    /// <param name="ahead">Where it goes on level ground.</param>
    internal Vector3 lead(Vector3 from, Vector3 ahead)
    {
        Vector3? goal = !opponent.IsAlive() ? mark
            : isSomebody(opponent.Object) ? opponent.Position + (Transform.Up * ChestHeight)
            : mark ?? body.OrNull()?.Bounds.Centre;
        if (goal is not { } place)
        {
            return ahead;
        }

        Vector3 way = place - from;
        return Maths.Angle(way.OnPlane(Transform.Up), ahead) < Aside ? way.Normalized() : ahead;
    }

    /// <summary>Whoever strikes at eye level hits what is below the head: weapons that are swung break no neck.</summary>
    internal static Vector3 spareHead(SceneObject whole, Vector3 place)
    {
        Vector3 up = whole.Transform.Up;
        float height = Vector3.Dot(place - whole.Transform.Position, up);
        return isSomebody(whole) && height > ChestHeight ? place - (up * (height - ChestHeight)) : place;
    }

    /// <summary>A small one has short arms.</summary>
    private float size => Transform.Scale.Y;

    private static bool isSomebody(SceneObject whole) => whole.Get<playerController>() != null;

    private bool isFriend(SceneObject who) =>
        who != Object && who.Get<playerController>() is { usedByAI: false } && friendlyFire.isBetween(Object, who);

    private void stepUp()
    {
        if (secondsLeft <= 0f || !opponent.IsAlive() || !applyDamage.isCharacter(opponent.Object))
        {
            return;
        }

        playerController character = Owner.playerControllerManager!;
        Vector3 way = (opponent.Position - Transform.Position).OnPlane(Transform.Up);
        float room = way.Length() - ((character.usedByAI ? GuardsArmsLength : ArmsLength) * MathF.Min(size, 1f));
        if (character.usedByAI ? character.wayAhead.hasGroundAt(way.Normalized() * room) : room > 0f)
        {
            character.pushes.slideBy(way.Normalized() * room);
        }
    }

    /// <summary>Somebody or something before the player, or a foe anywhere.</summary>
    private Transform? findOpponent(Vector3? look)
    {
        near.Clear();
        Physics.OverlapSphere(Transform.Position + Transform.Up, Near, near, Owner.limbs.layerMaskToDamage);
        Transform? nearest = null;
        float least = Near;
        foreach (Collider other in near)
        {
            if (other.IsTrigger || other.Tag == "friend"
                || other.Object.GetInParents<health>() is not { dead: false } life || life.Object == Object || isFriend(life.Object))
            {
                continue;
            }

            Vector3 way = (life.Transform.Position - Transform.Position).OnPlane(Transform.Up);
            if (way.Length() < least && (look is { } ahead ? Maths.Angle(way, ahead) < Aside : applyDamage.isCharacter(life.Object)))
            {
                (nearest, body, least) = (life.Transform, other, way.Length());
            }
        }

        return nearest;
    }

    /// <summary>The other player, if he is what one looks at.</summary>
    private Transform? findFriend(Vector3 look)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            Vector3 way = player.Transform.Position - Transform.Position;
            if (way.Length() < Near && Vector3.Dot(way, look) > 0f && way.OnPlane(Transform.Up).OnPlane(look.Normalized()).Length() < Girth
                && isFriend(player.Object) && !applyDamage.checkIfDead(player.Object))
            {
                return player.Transform;
            }
        }

        return null;
    }

    /// <summary>To a thing at arm's length that the player looks at, and else where he looks.</summary>
    private Vector3 findWay(Transform eye)
    {
        Vector3 chest = Transform.Position + (Transform.Up * ChestHeight);
        Vector3 beside = eye.Position + (eye.Forward * (Vector3.Dot(chest - eye.Position, eye.Forward) - Back));
        if (!Physics.Look(beside, eye.Forward, out RayHit hit, Back + Reach) || hit.Object.Transform.IsAtOrBelow(Transform)
            || passes(applyDamage.getCharacterOrVehicle(hit.Object) ?? hit.Object))
        {
            return eye.Forward;
        }

        body = hit.Collider;
        mark = applyDamage.getCurrentHealthAmount(hit.Object) > 0f || applyDamage.applyForce(hit.Object) != null ? hit.Point : null;
        return hit.Point - Transform.Position;
    }
}
