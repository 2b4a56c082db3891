using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Many small flat pictures that fly from the object along its z axis: sparks, smoke, dust.</summary>
[BeginsAnew("sparks and smoke fly anew")]
public sealed class ParticleSystem : Renderer
{
    private const int Most = 2000;

    /// <summary>The part of a picture's half height that shows: its rim is clear.</summary>
    private const float Shown = 0.8f;

    /// <summary>Metres that the object moves before it looks anew for the ground below it.</summary>
    private const float Stride = 0.5f;

    private Particle[] particles = new Particle[16];
    private int count;
    private float roundTime;
    private float unborn;
    private uint chance;
    private Vector3 lastPlace;
    private Vector3 pull;
    private bool wasPlaying;
    private ParticleGround ground;
    private Vector3? groundPlace;

    /// <summary>Begins by itself when the object is first active.</summary>
    public bool PlaysOnStart { get; set; } = true;

    /// <summary>Goes on for ever. Switched off, the present round is the last and living particles die out.</summary>
    public bool Loops { get; set; } = true;

    /// <summary>Seconds of one round.</summary>
    public float Duration { get; set; } = 5f;

    /// <summary>New particles a second.</summary>
    public float Emission { get; set; } = 10f;

    /// <summary>Particles at the start of each round.</summary>
    public int Burst { get; set; }

    /// <summary>Seconds that a particle lives, give or take a fifth.</summary>
    public float Lifetime { get; set; } = 2f;

    public float StartSpeed { get; set; } = 3f;

    /// <summary>In metres.</summary>
    public float StartSize { get; set; } = 0.3f;

    /// <summary>The size at the end of a particle's life, as a part of the first.</summary>
    public float EndSize { get; set; } = 1f;

    public Colour StartColour { get; set; } = Colour.White;

    public Colour EndColour { get; set; } = new(1f, 1f, 1f, 0f);

    /// <summary>How far from the z axis they fly, in degrees; 180 is to all sides.</summary>
    public float Spread { get; set; } = 25f;

    /// <summary>They start anywhere in a ball of this size.</summary>
    public float Radius { get; set; } = 0.1f;

    /// <summary>Metres a second squared downwards; negative rises.</summary>
    public float Gravity { get; set; }

    /// <summary>
    /// Up for the particles that come from now on. Left out, it is that of what carries the object, see <see cref="PhysicsWorld.UpOf"/>.
    /// </summary>
    [NotLevelData]
    public Vector3? Up { get; set; }

    /// <summary>The part of its speed that a particle loses each second.</summary>
    public float Drag { get; set; }

    /// <summary>The part of the object's own speed that new particles have, as dust that a wheel drags along.</summary>
    public float Momentum { get; set; }

    /// <summary>
    /// Clouds rest on the ground below the object instead of sinking into it, which would cut them off in a straight line.
    /// </summary>
    public bool StaysAboveGround { get; set; }

    /// <summary>Particles move with the object instead of staying behind.</summary>
    public bool MovesAlong { get; set; }

    /// <summary>New particles come, or will in this round.</summary>
    public bool IsPlaying { get; private set; }

    public int ParticleCount => count;

    public override Bounds Bounds
    {
        get
        {
            Vector3 centre = MovesAlong ? Vector3.Zero : Transform.Position, min = centre, max = centre;
            foreach (Particle particle in Particles)
            {
                min = Vector3.Min(min, particle.Position);
                max = Vector3.Max(max, particle.Position);
            }

            var reach = new Vector3(StartSize * MathF.Max(1f, EndSize));
            var own = new Bounds(min - reach, max + reach);
            return MovesAlong ? own.At(Transform.Position, Transform.Rotation, Vector3.One) : own;
        }
    }

    internal Span<Particle> Particles => particles.AsSpan(0, count);

    private protected override Material DefaultMaterial => Ribbon;

    internal float HalfSizeOf(in Particle particle) => StartSize * 0.5f * (1f + ((EndSize - 1f) * particle.Age));

    /// <summary>Does nothing while playing. What flashed up once, before the game was saved, is over.</summary>
    public void Play()
    {
        if (!IsPlaying && (Loops || !Scene.IsReplay))
        {
            IsPlaying = true;
            roundTime = unborn = 0f;
            groundPlace = null;
            Emit(Burst);
        }
    }

    /// <summary>No new particles; living ones die out.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Removes all particles and begins anew.</summary>
    public void Restart()
    {
        Clear();
        IsPlaying = false;
        Play();
    }

    public void Clear() => count = 0;

    /// <summary>Adds so many at once, playing or not.</summary>
    public void Emit(int amount)
    {
        if (StaysAboveGround && !MovesAlong && amount > 0)
        {
            FindGround();
        }

        for (int i = 0; i < amount && count < Most; i++)
        {
            if (count == particles.Length)
            {
                Array.Resize(ref particles, count * 2);
            }

            particles[count] = Make();
            Lift(ref particles[count++]);
        }
    }

    protected internal override void OnCreate()
    {
        chance = (uint)Birth * 2654435761u;
        if (PlaysOnStart)
        {
            Play();
        }
    }

    protected internal override void OnAfterFrame()
    {
        float delta = Time.Delta;
        Vector3 place = Transform.Position;
        pull = Momentum > 0f && delta > 0f && wasPlaying ? (place - lastPlace) * (Momentum / delta) : Vector3.Zero;
        (lastPlace, wasPlaying) = (place, IsPlaying);
        Live(delta);
    }

    /// <summary>Shows at once what would be seen of a thing so many seconds later.</summary>
    public static void Advance(SceneObject thing, float seconds)
    {
        List<ParticleSystem> effects = [];
        thing.GetInChildren(effects);
        for (float step = thing.Scene.Time.StepLength; seconds > 0f; seconds -= step)
        {
            effects.ForEach(effect => effect.Live(MathF.Min(seconds, step)));
        }
    }

    private void Live(float delta)
    {
        Move(delta);
        if (!IsPlaying)
        {
            return;
        }

        unborn += Emission * delta;
        Emit((int)unborn);
        unborn -= (int)unborn;
        roundTime += delta;
        if (roundTime >= Duration)
        {
            roundTime = 0f;
            IsPlaying = Loops;
            Emit(Loops ? Burst : 0);
        }
    }

    private void Move(float delta)
    {
        float keep = MathF.Max(0f, 1f - (Drag * delta));
        for (int i = 0; i < count; i++)
        {
            ref Particle particle = ref particles[i];
            particle.Age += delta / particle.Lifetime;
            if (particle.Age >= 1f)
            {
                particles[i--] = particles[--count];
                continue;
            }

            particle.Velocity = (particle.Velocity * keep) - (particle.Up * (Gravity * delta));
            particle.Position += particle.Velocity * delta;
            Lift(ref particle);
        }
    }

    private void Lift(ref Particle particle) => particle.Ground.Lift(ref particle.Position, HalfSizeOf(particle) * Shown);

    /// <summary>What drives about raises dust here and there.</summary>
    private void FindGround()
    {
        Vector3 place = Transform.Position;
        if (groundPlace is not { } last || Vector3.DistanceSquared(place, last) > Stride * Stride)
        {
            groundPlace = place;
            ground = ParticleGround.Below(place, Up ?? Physics.UpOf(Object), Physics);
        }
    }

    private Particle Make()
    {
        Vector3 up = Gravity == 0f ? Vector3.Zero : Up ?? Physics.UpOf(Object);
        // Even over the cap of the ball that the spread leaves open.
        float height = Maths.Lerp(MathF.Cos(MathF.Min(Spread, 180f) * Maths.DegreesToRadians), 1f, Next());
        float side = MathF.Sqrt(MathF.Max(0f, 1f - (height * height)));
        (float sin, float cos) = MathF.SinCos(Next() * MathF.Tau);
        var direction = new Vector3(side * cos, side * sin, height);
        var position = new Vector3(Next() - 0.5f, Next() - 0.5f, Next() - 0.5f);
        position = position.Normalized() * (Radius * MathF.Sqrt(Next()));
        return new Particle
        {
            Position = MovesAlong ? position : Transform.Position + Transform.ToWorldDirection(position),
            Velocity = pull + ((MovesAlong ? direction : Transform.ToWorldDirection(direction)) * (StartSpeed * (0.8f + (0.4f * Next())))),
            Lifetime = MathF.Max(0.01f, Lifetime * (0.8f + (0.4f * Next()))),
            Turn = Next() * MathF.Tau,
            Up = MovesAlong ? Vector3.Transform(up, Transform.Rotation.Inverse()) : up,
            Ground = ground,
        };
    }

    /// <summary>0..1. Its own row of numbers, so that effects never change what the game's chance decides.</summary>
    private float Next()
    {
        chance = (chance * 1664525u) + 1013904223u;
        return (chance >> 8) / (float)(1 << 24);
    }
}

/// <summary>One of the flat pictures.</summary>
internal struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;

    /// <summary>Against its gravity, in the same space; zero without.</summary>
    public Vector3 Up;

    /// <summary>0 at birth, 1 at the end.</summary>
    public float Age;

    public float Lifetime;

    /// <summary>How the picture is turned, in radians.</summary>
    public float Turn;

    /// <summary>Where it was born.</summary>
    public ParticleGround Ground;

    /// <summary>The floor, wall or counter that its picture reaches into, seen from its middle; none without a normal.</summary>
    public Plane Face;
}
