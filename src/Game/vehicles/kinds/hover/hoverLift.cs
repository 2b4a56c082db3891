namespace Tarnwick.Game;

/// <summary>
/// The engines that hold a vehicle over the ground, on or off: what floats never crashes down when its driver leaves. It goes down softly
/// then, to where it rests on the ground, or lies in the water like a boat.
/// </summary>
public sealed class hoverLift : ComponentPart<hoverVehicle>
{
    /// <summary>The part of its speed up and down that the air below it takes in a second: else it would bob for ever.</summary>
    private const float Calm = 3f;

    /// <summary>Seconds between rings on the water below, and how wide they begin.</summary>
    private const float RingInterval = 0.15f;
    private const float RingWidth = 1.3f;

    /// <summary>
    /// The parts of its usual height at which it lies in water, and skims it; and the seconds that it takes to go up or down. Over a level
    /// surface more would be a gap to look through.
    /// </summary>
    private const float Draught = 0.32f;
    private const float Skim = 0.7f;
    private const float SecondsToRise = 1.2f;

    /// <summary>
    /// Land gives less dust than water gives spray, and none to who stands still: so fast, in metres a second, all of it flies.
    /// </summary>
    private const float DustOnLand = 0.35f;
    private const float SpeedOfDust = 8f;

    private float sinceRings;

    /// <summary>0 rests, 1 is ready to drive.</summary>
    private float rise;

    /// <summary>How fast the ground below carries what floats over it: a ferry takes it along as it does a car.</summary>
    internal Vector3 carried { get; private set; }

    /// <summary>Radians a second that the ground turns it to the right.</summary>
    internal float turning { get; private set; }

    /// <summary>Metres a second squared by which the engines push it down a slope, to which they are turned.</summary>
    internal Vector3 slip { get; private set; }

    /// <summary>Power of the engine that works most, 0..1.</summary>
    internal float strongest { get; private set; }

    internal void hold()
    {
        Rigidbody body = Owner.mainRigidbody!;
        float share = body.Mass / MathF.Max(1, Owner.Engines.Count - 1);
        LayerMask layers = Owner.Floats.layer;
        Collider? below = null;
        Vector3 way = Vector3.Zero, aside = Vector3.Zero;
        int bearing = 0;
        rise = Maths.MoveTowards(rise, Owner.ignition.isTurnedOn ? 1f : 0f, Time.StepLength / SecondsToRise);
        for (int i = 0; i < Owner.Engines.Count; i++)
        {
            hoverEngineSettings engine = Owner.Engines[i];
            if (engine.mainEngine)
            {
                continue;
            }

            Transform place = engine.engineTransform!;
            Vector3 up = towards(place.Up, Owner.normal, engine.maxEngineAngle);
            engine.maxEnginePower = 0f;
            engine.hasGround = Physics.LookPast(Transform, place.Position, -up, out RayHit hit, engine.maxHeight, layers);

            // Under water the surface still bears it: over the bed it would stay down for good.
            if (shallows.FindOver(Scene, place.Position, out RayHit surface) && layers.Contains(surface.Object.Layer))
            {
                (engine.hasGround, hit) = (true, surface with { Distance = 0f });
            }

            if (engine.hasGround)
            {
                engine.hit = hit;
                Owner.steep.feel(hit.Normal);
                float height = engine.maxHeight
                    * (shallows.IsSurface(hit.Object) ? Maths.Lerp(Draught, Skim, rise) : Maths.Lerp(engine.heightAtRest, 1f, rise));
                engine.maxEnginePower = MathF.Pow(Maths.Clamp01((height - hit.Distance) / height), engine.Exponent);
                bool givesWay = hit.Body is { IsKinematic: false } loose && loose.Mass < body.Mass;
                Vector3 ride = givesWay ? Vector3.Zero : body.VelocityOf(hit.Collider, hit.Point);
                (below, bearing) = (hit.Collider, bearing + 1);
                way += givesWay ? Vector3.Zero : body.VelocityOf(hit.Collider, body.WorldCentreOfMass);
                float speed = Vector3.Dot(body.VelocityAt(place.Position) - ride, up);

                // Never more than stops it within this step: a hard landing would throw it up again.
                float most = MathF.Abs(speed) * share * 0.25f / Time.StepLength;
                float damping = Maths.Clamp(speed * MathF.Abs(speed) * engine.damping, -most, most) + (speed * share * Calm);
                Vector3 force = up * ((engine.maxEnginePower * engine.engineForce) - damping);
                body.AddForceAt(force, place.Position);
                aside += force.OnPlane(Owner.normal);
            }
        }

        slip = aside / body.Mass;
        Owner.steep.stop();
        carried = bearing > 0 ? (way / bearing).OnPlane(Owner.normal) : Vector3.Zero;
        turning = Vector3.Dot(body.GlideOn(below, carried), Owner.normal);
    }

    internal bool feelsGround()
    {
        LayerMask ground = Owner.Floats.layer;
        for (int i = 0; i < Owner.Engines.Count; i++)
        {
            hoverEngineSettings engine = Owner.Engines[i];
            if (Physics.LookPast(Transform, engine.engineTransform!.Position, -engine.engineTransform.Up, out _, engine.maxHeight, ground))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Turbines, dust, and rings on water.</summary>
    internal void show()
    {
        strongest = 0f;
        sinceRings += Time.Delta;
        bool stirs = sinceRings > RingInterval && Owner.ignition.isTurnedOn;
        sinceRings = stirs ? 0f : sinceRings;
        float moved = Maths.Clamp01((Owner.mainRigidbody!.Velocity - carried).Length() / SpeedOfDust);
        for (int i = 0; i < Owner.Engines.Count; i++)
        {
            hoverEngineSettings engine = Owner.Engines[i];
            strongest = MathF.Max(strongest, engine.maxEnginePower);
            if (engine.turbine.IsAlive())
            {
                float power = engine.mainEngine ? MathF.Abs(Owner.motorInput) : engine.maxEnginePower;
                engine.turbine.LocalRotation = Rotation.AngleAxis(
                    (Owner.ignition.isTurnedOn ? Maths.Lerp(engine.minRPM, engine.maxRPM, power) : 0f) * Time.Delta * 6f, Vector3.UnitZ)
                    * engine.turbine.LocalRotation;
            }

            if (engine.ParticleSystem is { } dust && dust.IsAlive())
            {
                dust.Emission = engine.hasGround && Owner.ignition.isTurnedOn
                    ? engine.maxEmission * engine.maxEnginePower * (shallows.IsSurface(engine.hit.Object) ? 1f : moved * DustOnLand) : 0f;
                if (engine.hasGround)
                {
                    dust.Transform.SetPose(
                        engine.hit.Point + (engine.hit.Normal * engine.dustHeight), Rotation.Look(engine.hit.Normal, Transform.Forward));
                    if (stirs && engine.hit.Object.OrNull()?.Get<water>() is { } below)
                    {
                        below.stir(engine.hit.Point, RingWidth);
                    }
                }
            }
        }
    }

    private static Vector3 towards(Vector3 from, Vector3 to, float degrees)
    {
        float angle = Maths.Angle(from, to);
        return angle <= degrees ? to : Maths.Slerp(from, to, degrees / angle);
    }
}
