namespace Tarnwick.Game;

/// <summary>
/// Shows on a body that it was hit, how hard, and on which side: the trunk gives way and comes back, the voice answers, and whoever is no
/// player stops for a moment.
/// </summary>
public sealed class flinching : Component, IFeelsHits
{
    /// <summary>The way there is this part of the whole.</summary>
    private const float Onset = 0.18f;

    /// <summary>What flows hurts audibly each time it has taken this part of a full life.</summary>
    private const float Ache = 0.08f;

    /// <summary>Metres over the feet: what strikes lower doubles him up, and what strikes higher throws back his head.</summary>
    private const float Ribs = 1.15f;
    private const float Chin = 1.33f;

    /// <summary>Of the whole: one sees a light hit, too, and from behind him.</summary>
    private const float LeastPart = 0.5f;
    private const float LeastTwist = 0.5f;

    /// <summary>What gives way, and the parts of the whole bend; arms lag behind the shoulders.</summary>
    private static readonly (HumanBone Bone, float Part)[] Body =
    [
        (HumanBone.Spine, 0.35f), (HumanBone.Chest, 0.4f), (HumanBone.Head, 0.5f),
        (HumanBone.LeftUpperArm, -0.5f), (HumanBone.RightUpperArm, -0.5f),
    ];

    private static readonly (HumanBone Bone, float Part)[] Head =
        [(HumanBone.Spine, 0.35f), (HumanBone.Chest, 0.45f), (HumanBone.Head, 1.2f)];

    private static readonly (HumanBone Bone, float Part)[] Belly =
    [
        (HumanBone.Spine, 0.45f), (HumanBone.Chest, 0.5f), (HumanBone.Head, 0.3f),
        (HumanBone.LeftUpperArm, -0.9f), (HumanBone.RightUpperArm, -0.9f),
    ];

    /// <summary>Of a full life; a hit that takes more bends the body all the way and makes it stagger.</summary>
    public float heavyShare = 0.25f;
    public float degrees = 38f;
    public float seconds = 0.45f;

    /// <summary>For how long a guard neither walks nor shoots after a heavy hit; light ones hold him for a third of it.</summary>
    public float staggerSeconds = 0.7f;

    /// <summary>One of them answers a hit, unless the last one still sounds.</summary>
    public List<AudioClip> voices = [];
    public float secondsBetweenVoices = 0.35f;
    [Partner] public playerController? character { get => field.OrNull(); set; }
    [Partner] public AINavMesh? navigation { get => field.OrNull(); set; }

    private (HumanBone Bone, float Part)[] struck = Body;
    private Vector3 axis;

    /// <summary>Metres by which the hips give way, over feet that stay.</summary>
    private Vector3 yielding;
    private float strength;
    private double hitAt = double.NegativeInfinity;
    private double spokeAt = double.NegativeInfinity;
    private float flowed;
    private double standsUntil;

    /// <summary>Too busy with itself to attack.</summary>
    public bool isStaggering => Time.Now < standsUntil;

    bool IFeelsHits.feelsHarmlessHits => true;

    public void feelHit(in hitNews hit)
    {
        // What flows, as poison and beams do, isn't felt as blows.
        if (hit.share < 0.01f)
        {
            flowed += hit.share;
            if (flowed >= Ache)
            {
                speak(0f);
            }

            return;
        }

        float weight = Maths.Clamp01(hit.share / heavyShare);
        bend(hit, weight);
        speak(weight);
        if (navigation.IsAlive())
        {
            standsUntil = Math.Max(standsUntil, Time.Now + (staggerSeconds * Maths.Lerp(0.3f, 1f, weight)));
        }
    }

    /// <summary>After the animation and before the hands look for what they hold.</summary>
    protected override void OnPose(Animator animator)
    {
        float part = Time.Since(hitAt) / seconds;
        if (part is not (>= 0f and < 1f) || character?.isDown == true)
        {
            return;
        }

        float angle = strength * (part < Onset ? part / Onset : 1f - Maths.Ease((part - Onset) / (1f - Onset)));
        if (character is { playerOnGround: true } && character.isFree(claims.body) && animator.Bone(HumanBone.Hips) is { } hips)
        {
            hips.Position += Transform.ToWorldDirection(yielding) * (angle / degrees);
            foreach (IkGoal foot in (ReadOnlySpan<IkGoal>)[IkGoal.LeftFoot, IkGoal.RightFoot])
            {
                animator.SetGoal(foot, animator.GoalPosition(foot), animator.GoalRotation(foot), 1f);
            }
        }

        Vector3 around = Transform.ToWorldDirection(axis);
        foreach ((HumanBone bone, float share) in struck)
        {
            animator.Bone(bone)?.TurnInWorld(around, angle * share);
        }
    }

    private void speak(float weight)
    {
        flowed = 0f;
        if (voices.Count > 0 && Time.Now > spokeAt + secondsBetweenVoices)
        {
            spokeAt = Time.Now;
            Get<AudioSource>()?.PlayOnce(Scene.Random.Pick(voices), Maths.Lerp(0.45f, 1f, weight));
        }
    }

    /// <summary>
    /// Away from where the hit came, or over what strikes him in the belly; one that strikes a shoulder turns the body about itself, too.
    /// </summary>
    private void bend(in hitNews hit, float weight)
    {
        Vector3 way = Transform.ToLocalDirection(-hit.direction.Normalized()) with { Y = 0f }, place = Transform.ToLocalPoint(hit.place);
        float off = Vector3.Cross(place with { Y = 0f }, way).Y * 4f, twist = Maths.Clamp(off + MathF.CopySign(LeastTwist, off), -1f, 1f);
        Vector3 turned = (Vector3.Cross(Vector3.UnitY, way) * (place.Y < Ribs ? -1f : 1f)) + (Vector3.UnitY * twist);
        if (turned == Vector3.Zero)
        {
            return;
        }

        axis = turned.Normalized();
        (struck, yielding) = place.Y < Ribs ? (Belly, (way * 0.2f) - (Vector3.UnitY * 0.1f))
            : place.Y > Chin ? (Head, way * 0.14f) : (Body, (way * 0.12f) - (Vector3.UnitY * 0.04f));
        float part = Maths.Lerp(LeastPart, 1f, weight);
        yielding *= part;
        strength = degrees * part;
        hitAt = Time.Now;
    }
}
