using System.Numerics;

namespace Tarnwick.Game;

/// <summary>
/// Eyes that blink and look at somebody, and a mouth that moves while he speaks. Figures without such a face do without.
/// </summary>
public sealed class livingFace : Component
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

    private const float OpenMouth = 3.1f;
    private const float RaisedBrows = 0.006f;

    [Partner] public Animator? animator { get => field.OrNull(); set; }

    private Random chance = new(0);
    private Transform? head;
    private Transform? lids;
    private Transform? gaze;
    private Transform? brows;
    private Transform? mouth;
    private Vector3 browsRest;
    private Vector2 look;
    private Vector2 wanted;
    private double nextBlink;
    private double nextGlance;
    private double speaksUntil;
    private bool looksBack;

    /// <summary>Whom he talks with.</summary>
    internal Transform? partner { get; set; }

    internal bool isSpeaking => Time.Now < speaksUntil;

    internal void speak(float seconds) => speaksUntil = Time.Now + seconds;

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

        browsRest = brows.LocalPosition;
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

        float blink = MathF.Sin(MathF.PI * Maths.Clamp01((float)(now - nextBlink) / BlinkSeconds));
        lids!.LocalScale = new Vector3(1f, Maths.Lerp(1f, ShutLids, blink), 1f);
        lookAround(eye);
        speakOn((float)now);
    }

    private static Transform? below(Transform? bone, string name) =>
        Enumerable.Range(0, bone?.ChildCount ?? 0).Select(i => bone!.Child(i)).FirstOrDefault(child => child.Object.Name == name);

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
                goal = new Vector2(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, way.Z)) * (Maths.RadiansToDegrees * EyeShare);
                goal = Vector2.Clamp(goal, -new Vector2(MostAside, MostUp), new Vector2(MostAside, MostUp));
            }
        }

        // Eyes leap from one thing to the next.
        look = Maths.Lerp(look, goal, Maths.Clamp01(Time.Delta * 22f));
        gaze!.LocalRotation = Rotation.Euler(look.Y, look.X, 0f);
    }

    private void speakOn(float now)
    {
        // Two rhythms that never meet: nobody sees a loop.
        float word = isSpeaking ? MathF.Abs(MathF.Sin(now * 10.7f) * MathF.Sin(now * 3.1f)) : 0f;
        float open = Maths.Lerp(mouth!.LocalScale.Y, 1f + (OpenMouth * word), Maths.Clamp01(Time.Delta * 25f));
        mouth.LocalScale = new Vector3(1f - (0.05f * (open - 1f)), open, 1f);
        float raised = isSpeaking ? MathF.Max(0f, MathF.Sin(now * 1.9f)) * RaisedBrows : 0f;
        brows!.LocalPosition = Maths.Lerp(brows.LocalPosition, browsRest + new Vector3(0f, raised, 0f), Maths.Clamp01(Time.Delta * 10f));
    }
}
