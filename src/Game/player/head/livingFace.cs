using System.Numerics;

namespace Tarnwick.Game;

/// <summary>
/// Eyes that blink and look at somebody, a mouth that moves while he speaks, and brows and lips that tell effort and pain. Figures without
/// such a face do without.
/// </summary>
public sealed class livingFace : Component, IFeelsHits
{
    /// <summary>From farther away nobody sees it.</summary>
    private const float Farthest = 16f;

    private const float BlinkSeconds = 0.16f;
    private const float ShutLids = 0.07f;

    /// <summary>Metres within which he looks back at whoever looks at him.</summary>
    private const float LookBack = 6f;

    /// <summary>Of the eyes about the middle of the head; the lids end there.</summary>
    private const float MostAside = 4.6f;
    private const float MostUp = 3.4f;

    /// <summary>Degrees that the eyes turn for each degree to what they look at.</summary>
    private const float EyeShare = 0.14f;

    /// <summary>Degrees that the head turns to whom he talks with.</summary>
    private const float MostTurned = 35f;

    private const float OpenMouth = 1.6f;
    private const float RaisedBrows = 0.006f;
    private const float LoweredBrows = 0.006f;

    /// <summary>Metres that the upper lip would sink while the mouth opens.</summary>
    private const float Lip = 0.005f;

    /// <summary>Of the strain that a face can show: whoever fights, compared with whoever is in pain.</summary>
    private const float Effort = 0.5f;
    private const float SecondsOfPain = 0.7f;

    /// <summary>How fast smile and brows turn into their opposites as the strain grows.</summary>
    private const float MouthBend = 2.7f;
    private const float BrowBend = 4f;

    private static readonly Quaternion UpsideDown = Rotation.Euler(0f, 0f, 180f);

    [Partner] public Animator? animator { get => field.OrNull(); set; }
    [Partner] public playerController? character { get => field.OrNull(); set; }
    [Partner] public closeCombatSystem? fists { get => field.OrNull(); set; }
    [Partner] public speech? voice { get => field.OrNull(); set; }

    private Random chance = new(0);
    private Transform? head;
    private Transform? lids;
    private Transform? gaze;
    private Transform? brows;
    private Transform? mouth;
    private Vector3 browsRest;
    private Vector3 mouthRest;
    private Vector2 turned;
    private Vector2 look;
    private Vector2 wanted;
    private double nextBlink;
    private double nextGlance;
    private double hurtsUntil;
    private float open = 1f;
    private bool looksBack;

    /// <summary>Whom he talks with.</summary>
    internal Transform? partner { get; set; }

    /// <summary>From 0, at ease, to 1, in pain.</summary>
    internal float strain { get; private set; }

    public void feelHit(in hitNews hit) => hurtsUntil = Time.Now + SecondsOfPain;

    protected override void OnStart()
    {
        chance = new Random(nameSeed.of(Object.Name));
        head = animator?.Bone(HumanBone.Head);
        lids = below(head, "Lids");
        gaze = below(lids, "Gaze");
        brows = below(head, "Brows");
        mouth = below(head, "Mouth");
        if (gaze == null || brows == null || mouth == null)
        {
            Enabled = false;
            return;
        }

        (browsRest, mouthRest) = (brows.LocalPosition, mouth.LocalPosition);
        nextBlink = Time.Now + (4.5 * chance.NextDouble()) + BlinkSeconds;
    }

    protected override void OnAfterFrame()
    {
        if (!mouth.IsAlive() || !onlookers.see(Transform, Farthest, out Transform? eye))
        {
            return;
        }

        double now = Time.Now;
        if (now > nextBlink + BlinkSeconds)
        {
            nextBlink = now + 1.2 + (4.5 * chance.NextDouble());
        }

        bool isDown = character is { isDown: true };
        float wanted = isDown || now < hurtsUntil ? 1f : fists is { stance.isUp: true } ? Effort : 0f;
        strain = Maths.Lerp(strain, wanted, Maths.Clamp01(Time.Delta * 14f));
        float blink = character is { isDead: true } ? 1f : MathF.Sin(MathF.PI * Maths.Clamp01((float)(now - nextBlink) / BlinkSeconds));
        lids!.LocalScale = new Vector3(1f, Maths.Lerp(1f - (0.4f * strain), ShutLids, blink), 1f);
        turnHead(isDown);
        lookAround(eye);
        speakOn((float)now);
    }

    private static Transform? below(Transform? bone, string name) =>
        Enumerable.Range(0, bone?.ChildCount ?? 0).Select(i => bone!.Child(i)).FirstOrDefault(child => child.Object.Name == name);

    /// <summary>To whom he talks with, and back afterwards.</summary>
    private void turnHead(bool isDown)
    {
        Vector2 goal = partner.OrNull() is { } other ? anglesTo(head!.ToLocalPoint(other.Position)) : Vector2.Zero;
        turned = isDown ? Vector2.Zero : Maths.Lerp(turned, Vector2.Clamp(goal, new(-MostTurned), new(MostTurned)), Time.Delta * 4f);
        if (turned.LengthSquared() > 0.01f)
        {
            head!.LocalRotation *= Rotation.Euler(turned.Y, turned.X, 0f);
        }
    }

    /// <summary>To the side and down, in degrees.</summary>
    private static Vector2 anglesTo(Vector3 way) =>
        new Vector2(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, way.Z)) * Maths.RadiansToDegrees;

    private void lookAround(Transform eye)
    {
        if (Time.Now > nextGlance)
        {
            nextGlance = Time.Now + 0.7 + (2.2 * chance.NextDouble());
            looksBack = chance.NextDouble() < 0.6;
            wanted = new Vector2((float)chance.NextDouble() - 0.5f, (float)chance.NextDouble() - 0.5f) * new Vector2(MostAside, MostUp);
        }

        bool isNear = Vector3.DistanceSquared(eye.Position, head!.Position) < LookBack * LookBack;
        Transform? seen = partner.OrNull() ?? (looksBack && isNear ? eye : null);
        Vector2 goal = wanted;
        if (seen != null)
        {
            Vector3 way = head.ToLocalPoint(seen.Position) - gaze!.LocalPosition;
            if (way.Z > 0.1f)
            {
                goal = Vector2.Clamp(anglesTo(way) * EyeShare, -new Vector2(MostAside, MostUp), new Vector2(MostAside, MostUp));
            }
        }

        // Eyes leap from one thing to the next.
        look = Maths.Lerp(look, goal, Maths.Clamp01(Time.Delta * 22f));
        gaze!.LocalRotation = Rotation.Euler(look.Y, look.X, 0f);
    }

    private void speakOn(float now)
    {
        open = Maths.Lerp(open, 1f + (OpenMouth * (voice?.openness ?? 0f)), Maths.Clamp01(Time.Delta * 25f));
        bend(mouth!, open - (MouthBend * strain), 0.25f);
        float frown = MathF.Max((MouthBend * strain) - open, 0f);
        mouth!.LocalPosition = mouthRest + new Vector3(0f, ((open - 1f) * Lip) - (frown * 0.012f), strain * 0.005f);
        bend(brows!, MathF.Max(1f - (BrowBend * strain), -1f), 0.4f);
        float raised = voice?.isSpeaking == true ? MathF.Max(0f, MathF.Sin(now * 1.9f)) * RaisedBrows : 0f;
        Vector3 place = browsRest + new Vector3(0f, raised - (LoweredBrows * strain), 0f);
        brows!.LocalPosition = Maths.Lerp(brows.LocalPosition, place, Maths.Clamp01(Time.Delta * 10f));
    }

    /// <summary>From an arch over a line, never thinner than it may be, to the arch upside down.</summary>
    private static void bend(Transform part, float arch, float thinnest)
    {
        float height = MathF.Max(MathF.Abs(arch), thinnest);
        part.LocalScale = new Vector3(1f - (0.05f * MathF.Max(height - 1f, 0f)), height, 1f);
        part.LocalRotation = arch < 0f ? UpsideDown : Quaternion.Identity;
    }
}
