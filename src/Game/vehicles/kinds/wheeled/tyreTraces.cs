namespace Tarnwick.Game;

/// <summary>What sliding tyres leave and how they squeal, and the thump when a wheel strikes a bump.</summary>
public sealed class tyreTraces : ComponentPart<wheeledVehicle>
{
    /// <summary>Metres a second; slower cars leave no marks, however they struggle.</summary>
    internal const float Walking = 2.5f;

    /// <summary>Metres a second from which a dirt road is dusty.</summary>
    private const float Dusty = 7f;
    private const float SecondsBetweenLooks = 0.2f;

    /// <summary>So many times its share of the weight presses on a wheel that strikes.</summary>
    private const float Blow = 4f;

    public skidsManager? skidMarksManager;

    private double nextBump;
    private double nextLook;
    private bool isOnDirt;
    private float squeal;

    internal void prepare()
    {
        skidMarksManager = skidMarksManager.OrNull() ?? skidsManager.of(Scene);

        // Nobody hears it settle on its wheels.
        nextBump = Time.Now + 1.0;
        foreach (vehicleWheel wheel in Owner.wheels)
        {
            wheel.wheelParticleSystem.OrNull()?.Stop();
        }
    }

    /// <summary>In each step.</summary>
    internal void leave()
    {
        Rigidbody body = Owner.mainRigidbody!;
        float speed = body.Velocity.Length(), strongest = 0f, blow = 0f,
            share = body.Mass * body.Gravity.Length() / MathF.Max(1, Owner.wheels.Count);
        if (Time.Now >= nextLook)
        {
            nextLook = Time.Now + SecondsBetweenLooks;
            isOnDirt = speed > Dusty && findDirt();
        }

        for (int i = 0; i < Owner.wheels.Count; i++)
        {
            vehicleWheel each = Owner.wheels[i];
            if (each.wheelCollider is not { } wheel)
            {
                continue;
            }

            bool isSliding = each.isSliding && speed > Walking && !each.isInWater;
            float side = MathF.Abs(wheel.SideSlip), ahead = MathF.Abs(wheel.ForwardSlip);
            if (isSliding && lies(wheel.Ground))
            {
                each.lastSkidmark = skidMarksManager!.AddSkidMark(
                    wheel.ContactPoint, wheel.ContactNormal, (side * 0.5f) + (ahead / 2.5f), each.lastSkidmark);
            }
            else if (each.lastSkidmark >= 0)
            {
                skidMarksManager!.end(each.lastSkidmark);
                each.lastSkidmark = -1;
            }

            bool raisesDust = isSliding || (isOnDirt && each.isDriven && wheel.IsGrounded && !each.isInWater);
            if (each.wheelParticleSystem.IsAlive() && each.wheelParticleSystem.IsPlaying != raisesDust)
            {
                smoke(each.wheelParticleSystem, raisesDust);
            }

            strongest = isSliding ? MathF.Max(strongest, side + (ahead * 0.5f)) : strongest;
            blow = MathF.Max(blow, wheel.Load / share);
        }

        // Slides of a moment don't chirp, and a long one doesn't break off.
        squeal = Maths.MoveTowards(squeal, Maths.Clamp01(strongest), Time.Delta * 4f);
        if (Owner.bodyParts.skidAudio.IsAlive())
        {
            Owner.bodyParts.skidAudio.Volume = squeal * 0.7f;
            Owner.bodyParts.skidAudio.Pitch = 0.9f + (0.2f * squeal);
        }

        // Whoever leans on a parked car rocks it, and that isn't heard.
        if (blow > Blow && Time.Now >= nextBump && (Owner.driving || speed > Walking))
        {
            nextBump = Time.Now + 0.25f;
            Owner.voices.playOnce(ref Owner.parts.crashAudio, Owner.bodyParts.bumpClip, Maths.Clamp(blow / (3f * Blow), 0.2f, 0.9f));
        }
    }

    internal void end()
    {
        squeal = 0f;
        Owner.bodyParts.skidAudio.OrNull()?.Stop();
        foreach (vehicleWheel wheel in Owner.wheels)
        {
            wheel.wheelParticleSystem.OrNull()?.Stop();
        }
    }

    /// <summary>A track on a ferry would stay behind, in the air.</summary>
    private static bool lies(Collider? ground) => ground.IsAlive() && ground.Body == null && ground.Object.GetInParents<Mover>() == null;

    private bool findDirt()
    {
        foreach (vehicleWheel each in Owner.wheels)
        {
            if (each.isDriven && each.wheelCollider.OrNull() is { } wheel && wheel.Ground.OrNull() is { } ground)
            {
                return Landscape.Of(ground.Object) is { } land
                    && decalManager.GetMainTexture(wheel.ContactPoint, land) is (int)GroundKind.Way or (int)GroundKind.Sand;
            }
        }

        return false;
    }

    private static void smoke(ParticleSystem effect, bool state)
    {
        if (state)
        {
            effect.Play();
        }
        else
        {
            effect.Stop();
        }
    }
}
