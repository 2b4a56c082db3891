namespace Tarnwick.Game;

/// <summary>
/// Makes the surface beside it water: whatever floats, wades or splashes finds it on the layer "Water", and falls through it otherwise.
/// Rings spread from whatever falls in, which is heard, and a wake from whatever moves. What drives or wades in is slowed.
/// </summary>
public sealed class water : Zone<Rigidbody>
{
    private const float Depth = 1f;

    /// <summary>Seconds between two parts of the same wake.</summary>
    private const float Interval = 0.08f;

    /// <summary>Seconds until a ring is gone.</summary>
    private const float RingLasts = 1.8f;

    /// <summary>So many of those later, whoever stays where he is sends out another ring: nobody stands or swims quite still.</summary>
    private const int Breath = 12;

    /// <summary>Metres a second along the surface; what is slower leaves no wake.</summary>
    private const float LeastSpeed = 0.6f;

    /// <summary>Metres a second downwards from which on something splashes, and at which it is as loud as it gets.</summary>
    private const float LeastFall = 1.5f;
    private const float LoudestFall = 8f;

    /// <summary>Of the speed at which something drives or rolls in from the bank: it throws up as much as such a fall.</summary>
    private const float PushedAside = 0.5f;

    /// <summary>Kilograms; lighter things raise no spray.</summary>
    private const float LeastMass = 5f;

    /// <summary>What share of its speed a thing loses in a second, for each metre that its middle lies below the surface.</summary>
    private const float Resistance = 1.6f;

    private MeshRenderer? surface;
    private float sinceWakes;
    private int wakes;
    private float turn;

    /// <summary>A template with <see cref="Marks"/>.</summary>
    public SceneObject? ring;

    /// <summary>The same. What is laid down behind somebody again and again makes one picture: its z axis is his way.</summary>
    public SceneObject? wake;

    /// <summary>A template with a <see cref="ParticleSystem"/>, whose burst is emitted where something falls in.</summary>
    public SceneObject? spray;
    public AudioClip? splash;

    /// <summary>Goes to wherever it splashes.</summary>
    public AudioSource? voice;

    /// <summary>What lies below the surface, and becomes as wide, such as a bed to stand on.</summary>
    public List<BoxCollider> below = [];

    /// <summary>A ring of this width spreads from here.</summary>
    public void stir(Vector3 place, float width)
    {
        turn += 137f;
        spread(ring, place, Rotation.AngleAxis(turn, Vector3.UnitY), width);
    }

    /// <summary>It makes its own.</summary>
    protected override string? FindGap(NameScope level) => null;

    protected override void OnCreate()
    {
        surface = Get<MeshRenderer>();
        if (surface == null)
        {
            Scene.Log.Error($"{Object.Path}: water has no MeshRenderer, which says how large it is");
            return;
        }

        Object.Layer = Scene.Project.FindLayer("Water") ?? Object.Layer;
        Object.Add<BoxCollider>(body =>
        {
            (body.IsTrigger, body.IsAlwaysSeen) = (true, true);
            (body.Centre, body.Size) = (new Vector3(0f, -0.5f * Depth, 0f), surface.Size with { Y = Depth });
        });
        below.ForEach(layer => layer.Size = surface.Size with { Y = layer.Size.Y });
    }

    protected override void OnEntered(Rigidbody who)
    {
        // Whoever leaps out of a boat hits the water as fast as he went in it. Whoever walks in is heard by his steps.
        playerController? character = who.Get<playerController>();
        float fall = character switch
        {
            null => MathF.Max(-who.Velocity.Y, PushedAside * (who.Velocity with { Y = 0f }).Length()),
            { pushes.hasLeapt: true } => MathF.Max(LeastFall, who.Velocity.Length()),
            _ => -who.Velocity.Y,
        };
        if (fall < LeastFall)
        {
            return;
        }

        Vector3 place = who.Transform.Position;
        stir(place, widthOf(who) * 1.5f);

        // A character's mass is what suits its walk, not what it displaces.
        bool isCharacter = character != null;
        if ((isCharacter || who.Mass >= LeastMass) && spray.IsAlive() && surface.IsAlive())
        {
            particleEmitters.Emit(spray, decalManager.decalParent(), place with { Y = surface.Bounds.Max.Y }, Vector3.UnitY, Object);
        }

        if (voice.IsAlive())
        {
            voice.Transform.Position = place;
            voice.PlayOnce(splash,
                Maths.Lerp(0.3f, 1f, Maths.Clamp01(fall / LoudestFall)) * (isCharacter ? 1f : Maths.Clamp01(widthOf(who))));
        }
    }

    protected override void OnFrame()
    {
        sinceWakes += Time.Delta;
        if (sinceWakes < Interval)
        {
            return;
        }

        sinceWakes = 0f;
        wakes++;
        foreach (Rigidbody who in Inside)
        {
            if (who.IsAlive() && who.Velocity with { Y = 0f } is var way && way.Length() > LeastSpeed)
            {
                spread(wake, who.Transform.Position, Rotation.Look(way), widthOf(who));
            }
            else if (wakes % Breath == 0 && who.IsAlive() && who.Get<playerController>() != null)
            {
                stir(who.Transform.Position, widthOf(who) * 1.3f);
            }
        }
    }

    protected override void OnStep()
    {
        if (!surface.IsAlive())
        {
            return;
        }

        float top = surface.Bounds.Max.Y;
        foreach (Rigidbody who in Inside)
        {
            if (who.IsAlive() && !who.IsKinematic && top - who.WorldCentreOfMass.Y is > 0f and var depth
                && who.Get<playerController>() == null)
            {
                who.AddForce(who.Velocity * (-Resistance * depth), ForceMode.Acceleration);
            }
        }
    }

    private void spread(SceneObject? marks, Vector3 place, Quaternion rotation, float width)
    {
        if (marks.IsAlive() && surface.IsAlive())
        {
            markSheets.Find(marks, decalManager.decalParent(), 1e-3f, RingLasts)?.Add(
                place with { Y = surface.Bounds.Max.Y + 0.015f }, rotation, new Vector2(width, width));
        }
    }

    /// <summary>Metres: things of the same kind are the wider, the heavier.</summary>
    private static float widthOf(Rigidbody who) => 0.26f * MathF.Cbrt(who.Mass);
}
