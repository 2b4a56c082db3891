namespace Tarnwick.Game;

/// <summary>
/// Who has no player doesn't stand like a post: he shifts his weight from leg to leg and looks about. Shots and beatings nearby make him
/// duck and look there, and once more when it is over. Before a player who died he bends down until that one is up again. Only his figure
/// moves, and only while he has nothing else to do.
/// </summary>
[Order(-1)]
public sealed class livingBody : Component, ISavedProgress
{
    /// <summary>Metres to the side, by which the hips also sink a little, and degrees by which they tilt.</summary>
    private const float Aside = 0.055f;
    private const float Tilt = 4f;
    private const float SecondsToShift = 1.1f;

    /// <summary>Degrees to the side. A guard never looks out of what he sees.</summary>
    private const float Glance = 38f;
    private const float LongestLook = 75f;

    /// <summary>How far he goes down, and by how many degrees he bends.</summary>
    private const float Depth = 0.26f;
    private const float Bend = 24f;
    private const float SecondsDown = 0.13f;
    private const float SecondsUp = 0.7f;

    /// <summary>After the last shot: low, with his eyes on the place, and then with his eyes there once more.</summary>
    private const float StaysLow = 0.8f;
    private const float Stares = 3f;
    private const float LooksAgain = 4.5f;
    private const float LooksAway = 6f;

    /// <summary>As long as somebody lies dead it is as if that had been so many seconds ago.</summary>
    private const float Mourning = 1.5f;

    /// <summary>Metres.</summary>
    private const float FromBeating = 9f;

    /// <summary>Metres within which he minds that a player dies, how far he goes down to him, and by how many degrees he bends.</summary>
    private const float FromDead = 14f;
    private const float Kneeling = 0.3f;
    private const float Bowing = 26f;
    private const float SecondsToKneel = 1.2f;

    /// <summary>Part of the way down for whoever is used to shots. Who aims stands as tall as ever, or he would be hit elsewhere.</summary>
    private const float Brave = 0.5f;

    /// <summary>Seconds from one remark about a shot to the next.</summary>
    private const float Patience = 30f;

    private static readonly (HumanBone Bone, float Degrees)[] Raised =
    [
        (HumanBone.LeftUpperArm, -45f), (HumanBone.RightUpperArm, -45f), (HumanBone.LeftLowerArm, -95f), (HumanBone.RightLowerArm, -95f),
    ];

    /// <summary>A shot this near makes him start; 0 leaves it to a guard's own mind.</summary>
    public float startledWithin;

    [Partner] public playerController? character { get => field.OrNull(); set; }
    [Partner] public AINavMesh? navigation { get => field.OrNull(); set; }

    private Random chance = new(0);
    private float ease;
    private float side;
    private float nextSide = 1f;
    private double nextShift;
    private double nextGlance;
    private float glance;
    private float look;
    private float duck;
    private float grief;
    private playerController? fallen;
    private Vector3 noise;
    private double startledAt = double.NegativeInfinity;
    private double remarkedAt = double.NegativeInfinity;

    private bool isAiming => character!.isPlayerAiming();

    internal bool isStartled => Time.Since(startledAt) < LooksAway;

    private bool isFree => character is { playerOnGround: true, posture.crouching: false } body && body.isFree(claims.body | claims.legs)
        && !body.isPlayerMoving(0.05f);

    /// <summary>A shot was fired there.</summary>
    internal static void tellOfShot(Scene scene, Vector3 place) => tell(scene, place, float.PositiveInfinity, null);

    internal static void tellOfBlow(SceneObject victim) => tell(victim.Scene, victim.Transform.Position, FromBeating, victim);

    void ISavedProgress.write(savedValues kept)
    {
        if (Time.Since(startledAt) < Patience)
        {
            kept.put("noise", noise);
            kept.put("startled", Time.Since(startledAt));
            kept.put("remarked", MathF.Min(Time.Since(remarkedAt), Patience));
            kept.put("duck", duck);
            kept.put("look", look);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        if (kept.hasPlace("noise") && savedProgress.isSameMoment(Scene))
        {
            (noise, startledAt) = (kept.vector("noise"), Time.Now - kept.number("startled"));
            remarkedAt = Time.Now - kept.number("remarked");
            (ease, duck, look) = (1f, Maths.Clamp01(kept.number("duck")), kept.number("look"));
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        chance = new Random(nameSeed.of(Object.Name));
        nextShift = Time.Now + (6 * chance.NextDouble());
    }

    protected override void OnPose(Animator posed)
    {
        if (!onlookers.see(Transform))
        {
            return;
        }

        mourn();
        bool stands = isFree && posed.IsInState("Grounded");
        ease = Maths.MoveTowards(ease, stands ? 1f : 0f, Time.Delta / 0.3f);
        if (ease > 0f && posed.Bone(HumanBone.Hips) is { } hips && posed.Bone(HumanBone.Spine) is { } spine
            && posed.Bone(HumanBone.Head) is { } head)
        {
            stand(posed, hips, spine, head);
            lookAbout(spine, head);
        }
    }

    private static void tell(Scene scene, Vector3 place, float reach, SceneObject? victim)
    {
        if (scene.IsReplay)
        {
            return;
        }

        List<livingBody> around = spareLists<livingBody>.rent();
        scene.FindAll(around);
        foreach (livingBody one in around)
        {
            if (one.Object != victim && Vector3.Distance(one.Transform.Position, place) < MathF.Min(reach, one.startledWithin))
            {
                one.start(place);
            }
        }

        spareLists<livingBody>.giveBack(around);
    }

    /// <summary>He starts when it happens, and then has eyes for nothing else.</summary>
    private void mourn()
    {
        playerController? dead = startledWithin > 0f ? findDead() : null;
        if (dead != null && fallen == null)
        {
            start(dead.Transform.Position);
            Get<speech>()?.say("Oh no!");
        }

        fallen = dead;
        if (dead != null && Time.Since(startledAt) > Mourning)
        {
            (noise, startledAt) = (dead.Transform.Position, Time.Now - Mourning);
            Get<bystander>()?.turnTo(noise);
        }

        bool kneels = dead != null && Time.Since(startledAt) > StaysLow;
        grief = Maths.MoveTowards(grief, kneels ? 1f : 0f, Time.Delta / SecondsToKneel);
    }

    private playerController? findDead()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.isDead && Vector3.Distance(player.Transform.Position, Transform.Position) < FromDead)
            {
                return player;
            }
        }

        return null;
    }

    private void start(Vector3 place)
    {
        if (isFree)
        {
            (noise, startledAt) = (place, Time.Now);
            Get<bystander>()?.turnTo(place);
        }
    }

    /// <summary>Over feet that stay.</summary>
    private void stand(Animator posed, Transform hips, Transform spine, Transform head)
    {
        if (Time.Now > nextShift)
        {
            nextShift = Time.Now + ((3.5 + (6 * chance.NextDouble())) * (isAiming ? 0.4 : 1));
            nextSide = -MathF.Sign(nextSide) * (0.5f + (0.5f * chance.NextSingle()));
        }

        side = Maths.MoveTowards(side, nextSide, 2f * Time.Delta / SecondsToShift);
        bool isLow = Time.Since(startledAt) < StaysLow;
        float depth = !isLow || isAiming ? 0f : navigation == null ? 1f : Brave;
        duck = Maths.MoveTowards(duck, depth, Time.Delta / (isLow ? SecondsDown : SecondsUp));
        float down = Maths.Ease(duck) * ease, sorrow = Maths.Ease(grief) * ease;
        float shift = MathF.Sin(side * MathF.PI * 0.5f) * ease * (1f - down);
        Vector3 up = Transform.Up, right = Transform.Right, ahead = Transform.Forward;
        float sunk = (down * Depth) + (sorrow * Kneeling) + (MathF.Abs(shift) * 0.012f);
        hips.Position += (right * (shift * Aside)) - (up * sunk);
        hips.TurnInWorld(ahead, shift * Tilt);
        spine.TurnInWorld(right, (down * Bend) + (sorrow * Bowing));
        spine.TurnInWorld(ahead, shift * -1.6f * Tilt);
        head.TurnInWorld(right, down * -0.5f * Bend);
        head.TurnInWorld(ahead, shift * 0.6f * Tilt);
        foreach (IkGoal foot in (ReadOnlySpan<IkGoal>)[IkGoal.LeftFoot, IkGoal.RightFoot])
        {
            posed.SetGoal(foot, posed.GoalPosition(foot), posed.GoalRotation(foot), 1f);
        }

        if (down > 0f)
        {
            shield(posed, down);
        }

        if (!isLow && fallen == null && Time.Since(startledAt) < Stares && Time.Since(remarkedAt) > Patience
            && navigation?.orders.partner.IsAlive() == true)
        {
            remarkedAt = Time.Now;
            posed.CrossFade("Look Out", SecondsUp, manners.Gestures);
            Get<speech>()?.say("What was that?");
        }
    }

    /// <summary>The hands come up before him.</summary>
    private void shield(Animator posed, float part)
    {
        foreach ((HumanBone bone, float degrees) in Raised)
        {
            posed.Bone(bone)?.TurnInWorld(Transform.Right, degrees * part);
        }
    }

    private void lookAbout(Transform spine, Transform head)
    {
        if (Time.Now > nextGlance)
        {
            nextGlance = Time.Now + 1.5 + (4 * chance.NextDouble());
            glance = chance.NextDouble() < 0.35 ? 0f : Glance * ((2f * chance.NextSingle()) - 1f);
        }

        float since = Time.Since(startledAt);
        Vector3 way = Transform.ToLocalPoint(noise);
        bool isBusy = navigation?.request.AIMoveInput.lookAtTarget == true;
        float wanted = isBusy ? 0f : since is < Stares or (> LooksAgain and < LooksAway)
            ? Maths.Clamp(MathF.Atan2(way.X, way.Z) * Maths.RadiansToDegrees, -LongestLook, LongestLook) : glance;
        look = Maths.Lerp(look, wanted, Maths.Clamp01(Time.Delta * (since < 1f ? 12f : 4f)));
        spine.TurnInWorld(Transform.Up, look * 0.3f * ease);
        head.TurnInWorld(Transform.Up, look * 0.7f * ease);
    }
}
