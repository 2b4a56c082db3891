namespace Tarnwick.Game;

/// <summary>Take-off and landing.</summary>
public sealed class airCraftLanding : ComponentPart<airCraftController>
{
    /// <summary>Metres a second with which it sinks onto its wheels.</summary>
    private const float Sinking = 3f;
    private const float MarkTurn = 100f;
    private const float MarkHeight = 0.2f;

    /// <summary>Metres below its belly at which it stands.</summary>
    private const float Standing = 2f;

    /// <summary>Seconds on the ground after which its engines give up: nobody flies on along it.</summary>
    private const float LongestScrape = 0.8f;

    private Routine? moving;
    private RayHit ground;
    private double scrapeBegan;
    private double lastScrape;

    /// <summary>They push; else it only has its key turned.</summary>
    public bool enginesOn { get; private set; }

    /// <summary>It has left the ground.</summary>
    public bool takeOff { get; private set; }

    /// <summary>There is ground below, near enough.</summary>
    [BeginsAnew("what lies below now")] public bool canLand { get; private set; }

    private Rigidbody body => Owner.mainRigidbody!;

    private Transform belly => Owner.vehicleParts.COM.OrNull() ?? Transform;

    internal void prepare()
    {
        Owner.vehicleParts.landMark.OrNull()?.SetActive(false);
        play(Owner.vehicleParts.wings, Owner.settings.wingsAnimation, isForward: true);
    }

    internal void probe()
    {
        canLand = Owner.settings.distanceToLand > 0f
            && Physics.LookPast(Transform, belly.Position, -Transform.Up, out ground, Owner.settings.distanceToLand, Owner.settings.layer);
        if (Owner.vehicleParts.landMark is not { } mark || !mark.IsAlive())
        {
            return;
        }

        bool isShown = canLand && enginesOn && Owner.settings.useLandMark;
        mark.SetActive(isShown);
        if (isShown)
        {
            mark.Transform.SetPose(
                ground.Point + (ground.Normal * MarkHeight), bodyTurn.upright(Transform.Forward, ground.Normal, Transform.Up) * Rotation.Euler(0f, (float)(Time.Now * MarkTurn), 0f));
        }
    }

    /// <summary>Lands where it can, stops the engines where it can't, and takes off from the ground or starts again in the air.</summary>
    internal void change()
    {
        StopRoutine(moving);
        Owner.resetInputValues();
        if (!enginesOn)
        {
            moving = StartRoutine(isOnGround() ? leave() : fly());
        }
        else if (canLand)
        {
            moving = StartRoutine(land());
        }
        else
        {
            stopEngines(isHeard: true);
        }
    }

    /// <summary>Nobody who saved in the air begins with a fall.</summary>
    internal void flyOn(Vector3 velocity)
    {
        moving = StartRoutine(fly());
        body.Velocity = velocity;
    }

    /// <summary>Wherever it is.</summary>
    internal void stopEngines(bool isHeard)
    {
        StopRoutine(moving);
        Owner.stopSound(isHeard);
        if (enginesOn || takeOff)
        {
            play(Owner.vehicleParts.landingGear, Owner.settings.landingGearAnimation, isForward: false);
            play(Owner.vehicleParts.wings, Owner.settings.wingsAnimation, isForward: true);
        }

        enginesOn = takeOff = false;
        Owner.realistic.end();
        Owner.vehicleGravityControlManager?.setCheckDownSpeedActiveState(true);
        fall(true);
        Owner.look.endTrails();
        Owner.vehicleParts.landMark.OrNull()?.SetActive(false);
    }

    /// <summary>It touches the ground with its engines on: at once on its back or side, after a moment on its belly, it is down.</summary>
    internal void scrape(Vector3 surface)
    {
        // It skips over the ground more than it slides.
        scrapeBegan = Time.Since(lastScrape) > 0.3f ? Time.Now : scrapeBegan;
        lastScrape = Time.Now;
        bool isDown = Time.Since(scrapeBegan) > LongestScrape && Vector3.Dot(surface, Owner.normal) > 0.5f;
        if (isDown || Vector3.Dot(Transform.Up, Owner.normal) < 0.3f)
        {
            stopEngines(isHeard: true);
        }
    }

    private bool isOnGround() => Owner.vehicleGravityControlManager?.OnGround == true
        || (body.Velocity.Length() < 1f && Physics.LookPast(Transform, belly.Position, -Transform.Up, out _, Standing, Owner.settings.layer));

    private IEnumerator<Wait> leave()
    {
        takeOff = true;
        Owner.startSound();
        fall(false);
        body.AddForce(Transform.Up * Owner.settings.extraTakeOffForce, ForceMode.VelocityChange);
        draw();

        // It rises ever slower until the engines push.
        float left = Owner.settings.waitTimeToTakeOff;
        while (left > 0f)
        {
            left -= Time.Delta;
            body.Velocity *= MathF.Max(0f, 1f - (1.2f * Time.Delta));
            yield return Wait.NextFrame;
        }

        push();
    }

    private IEnumerator<Wait> fly()
    {
        if (!takeOff)
        {
            takeOff = true;
            draw();
        }

        Owner.startSound();
        fall(false);
        push();
        yield break;
    }

    private IEnumerator<Wait> land()
    {
        enginesOn = false;
        Owner.realistic.end();
        Owner.vehicleGravityControlManager?.setCheckDownSpeedActiveState(true);
        Owner.look.endTrails();
        play(Owner.vehicleParts.landingGear, Owner.settings.landingGearAnimation, isForward: false);
        play(Owner.vehicleParts.wings, Owner.settings.wingsAnimation, isForward: true);
        Vector3 up = Owner.settings.rotateToSurfaceInLand ? ground.Normal : Owner.normal;
        Owner.vehicleGravityControlManager?.rotateVehicleToLandSurface(up);
        for (float limit = 5f; limit > 0f; limit -= Time.Delta)
        {
            float height = Physics.LookPast(Transform, Transform.Position + (up * 0.5f), -up, out RayHit hit, 20f, Owner.settings.layer) ? hit.Distance - 0.5f : 20f;
            if (height < 0.1f)
            {
                break;
            }

            body.Velocity = -up * MathF.Min(Sinking, 0.5f + (height * 2f));
            bodyTurn.towards(body, bodyTurn.upright(Transform.Forward, up, Transform.Up), 4f, 2f);
            yield return Wait.NextFrame;
        }

        body.AngularVelocity = Vector3.Zero;
        takeOff = false;
        fall(true);
        Owner.stopSound(isHeard: true);
        Owner.vehicleParts.landMark.OrNull()?.SetActive(false);
    }

    /// <summary>Wheels in, wings out.</summary>
    private void draw()
    {
        play(Owner.vehicleParts.landingGear, Owner.settings.landingGearAnimation, isForward: true);
        play(Owner.vehicleParts.wings, Owner.settings.wingsAnimation, isForward: false);
    }

    private void push()
    {
        enginesOn = true;
        Owner.vehicleGravityControlManager?.setCheckDownSpeedActiveState(false);
        Owner.realistic.begin();
        fall(Owner.realisticMovements);
        Owner.look.beginTrails();
    }

    private void fall(bool state)
    {
        body.UseGravity = state;
        Owner.vehicleGravityControlManager?.pauseDownForce(!state);
    }

    private static void play(ClipPlayer? player, string clip, bool isForward)
    {
        if (!player.IsAlive() || clip.Length == 0)
        {
            return;
        }

        if (isForward)
        {
            player.PlayForward(clip);
        }
        else
        {
            player.PlayBackward(clip);
        }
    }
}
