namespace Tarnwick.Engine;

/// <summary>Many small flat pictures that fly from the object along its z axis: sparks, smoke, dust.</summary>
public sealed class ParticleSystem : Renderer
{
    /// <summary>Begins by itself when the object is first active.</summary>
    public bool PlaysOnStart { get; set; } = true;

    /// <summary>Goes on for ever. Switched off, living particles die out.</summary>
    public bool Loops { get; set; } = true;

    /// <summary>Seconds of one round.</summary>
    public float Duration { get; set; } = 5f;

    /// <summary>New particles a second.</summary>
    public float Emission { get; set; } = 10f;

    /// <summary>Particles at the start of each round.</summary>
    public int Burst { get; set; }

    /// <summary>Seconds that a particle lives.</summary>
    public float Lifetime { get; set; } = 5f;

    public float StartSpeed { get; set; } = 5f;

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

    public bool IsPlaying { get; private set; }

    public override Bounds Bounds => default;

    /// <summary>Does nothing while playing.</summary>
    public void Play() => IsPlaying = true;

    /// <summary>No new particles; living ones die out.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Removes all particles and begins anew.</summary>
    public void Restart() => IsPlaying = true;
}
