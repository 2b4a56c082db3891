/*
 * Turns the state of flight into sticks, flames, trails and sound, and never steers the craft
 * itself. The controller calls prepare once at the start, then show in every frame and once more
 * when the vehicle is disabled. Engine state, speed, power and inputs are read afresh each time,
 * while stick angles and trail length are kept here so that they can glide. Landing code only sets
 * the wanted trail length through beginTrails and endTrails; show carries it out.
 */
namespace Tarnwick.Game;

/// <summary>What is seen and heard of a flying craft: sticks, flames, trails, engine and wind.</summary>
public sealed class airCraftLook : ComponentPart<airCraftController>
{
    public float engineMasterVolume = 0.5f;
    public float windMasterVolume = 0.5f;
    public float m_EngineMinThrottlePitch = 0.4f;
    public float m_EngineMaxThrottlePitch = 2f;
    public float m_EngineFwdSpeedMultiplier = 0.002f;
    public float m_WindBasePitch = 0.2f;
    public float m_WindSpeedPitchFactor = 0.004f;

    /// <summary>Metres a second at which the wind is loudest.</summary>
    public float m_WindMaxSpeedVolume = 100f;

    private readonly List<exhaustsParticlesInfo> exhausts = [];
    private Vector2 rightJoystickAngle;
    private Vector2 leftJoystickAngle;
    private float trail;
    private float wantedTrail;

    internal void prepare()
    {
        List<ParticleSystem> found = [];
        Owner.vehicleParts.exhausts.OrNull()?.GetInChildren(found, includeInactive: true);
        // Keeps each start speed before blow changes it. A second run would add every flame again,
        // with an already altered speed as its full one.
        exhausts.AddRange(found.Select(static particles => new exhaustsParticlesInfo(particles, particles.StartSpeed)));
        foreach (exhaustsParticlesInfo exhaust in exhausts)
        {
            exhaust.particles.Stop();
        }

        stretch(0f);
    }

    internal void beginTrails() => wantedTrail = Owner.settings.trailsTime;

    internal void endTrails() => wantedTrail = 0f;

    internal void show()
    {
        blow();
        sound();
        if (trail != wantedTrail)
        {
            // With a trailsTime of 5 the trails grow by 5 seconds in each second, so they are out
            // or gone after one second.
            stretch(Maths.MoveTowards(trail, wantedTrail, Time.Delta * MathF.Max(1f, Owner.settings.trailsTime)));
        }

        if (Owner.driving)
        {
            // Degrees for this frame at full input: the sensitivity itself when the frame lasts
            // pace.UsualFrame, twice that when it lasts double.
            float reach = Owner.settings.joysticksSensitivity * Time.Delta / pace.UsualFrame;
            float thrust = Owner.boost.usingBoost ? 0.5f : Owner.braking ? -0.5f : 0f;
            rightJoystickAngle = new(
                move(rightJoystickAngle.X, Owner.axes.horizontalAxis, reach), move(rightJoystickAngle.Y, Owner.axes.verticalAxis, reach));
            // Roll counts positive to the left, the horizontal axis to the right, hence the minus.
            leftJoystickAngle = new(move(leftJoystickAngle.X, -Owner.rollInput, reach), move(leftJoystickAngle.Y, thrust, reach));
            Owner.vehicleParts.rightJoystick.OrNull()?.LocalRotation = Rotation.Euler(rightJoystickAngle.Y, 0f, -rightJoystickAngle.X);
            Owner.vehicleParts.leftJoystick.OrNull()?.LocalRotation = Rotation.Euler(leftJoystickAngle.Y, 0f, -leftJoystickAngle.X);
        }
    }

    private float move(float angle, float input, float reach)
    {
        // Input up to 0.1 counts as a released stick, which eases back to the middle.
        angle = MathF.Abs(input) <= 0.1f
            ? Maths.Lerp(angle, 0f, Time.Delta * Owner.settings.joysticksSensitivity) : angle + (input * reach);
        // X limits the negative side and Y the positive one, for both axes of a stick.
        return Maths.Clamp(angle, -Owner.settings.joystickClamps.X, Owner.settings.joystickClamps.Y);
    }

    private void blow()
    {
        foreach (exhaustsParticlesInfo exhaust in exhausts)
        {
            ParticleSystem flame = exhaust.particles;
            if (flame.IsPlaying != Owner.landing.enginesOn)
            {
                if (Owner.landing.enginesOn)
                {
                    // The search in prepare also took in inactive objects, which could not play.
                    flame.Object.SetActive(true);
                    flame.Play();
                }
                else
                {
                    flame.Stop();
                }
            }

            // Measured against the arcade top speed in realistic flight too. At a start speed of
            // 10 and a top speed of 50, flying 25 aims for 5, or 8 with boost; standing still aims
            // for 3.
            float part = Owner.currentSpeed / MathF.Max(1f, Owner.arcade.nonRealisticSettings.maxForwardSpeed);
            float most = exhaust.startSpeed * (Owner.boost.usingBoost ? 1.6f : 1f);
            flame.StartSpeed = Maths.Lerp(flame.StartSpeed, Maths.Clamp(part * most, exhaust.startSpeed * 0.3f, most), Time.Delta * 5f);
        }
    }

    private void sound()
    {
        if (Owner.parts.engineAudio is { } engine && engine.IsAlive() && engine.IsPlaying)
        {
            // Arcade flight feeds this power through idle, at a tenth of its speed: 50 gives 5 of
            // 40, so 0.125 and a pitch of 0.6.
            float power = Maths.Clamp01(Owner.realistic.EnginePower / Owner.realistic.maxEnginePower);
            engine.Pitch = Maths.Lerp(m_EngineMinThrottlePitch, m_EngineMaxThrottlePitch, power)
                + (Owner.realistic.ForwardSpeed * m_EngineFwdSpeedMultiplier);
            engine.Volume = Maths.Lerp(engine.Volume, MathF.Max(0.25f, power) * engineMasterVolume * 2f, Time.Delta * 3f);
        }

        if (Owner.parts.windAudio is { } wind && wind.IsAlive())
        {
            // Depends on speed alone, so wind is also heard with the engines off.
            wind.Pitch = MathF.Max(0.1f, m_WindBasePitch + (Owner.currentSpeed * m_WindSpeedPitchFactor)) + 0.4f;
            wind.Volume = Maths.Clamp01(Owner.currentSpeed / m_WindMaxSpeedVolume) * windMasterVolume;
        }
    }

    private void stretch(float seconds)
    {
        trail = seconds;
        foreach (TrailRenderer renderer in Owner.vehicleParts.trails)
        {
            renderer.Lifetime = seconds;
        }
    }

    /// <summary>A flame, and how fast it blows at full speed.</summary>
    private sealed record exhaustsParticlesInfo(ParticleSystem particles, float startSpeed);
}
