namespace Tarnwick.Game;

/// <summary>Take-off and landing.</summary>
public sealed class airCraftLanding : ComponentPart<airCraftController>
{
    /// <summary>Metres a second with which it sinks onto its wheels.</summary>
    private const float Sinking = 3f;

    /// <summary>From high up it comes down quicker at first: by so many metres a second for each metre.</summary>
    private const float Descent = 0.5f;

    /// <summary>Metres below its belly at which it stands.</summary>
    private const float Standing = 2f;

    /// <summary>Metres a second from which on it can be pulled up.</summary>
    private const float FastEnough = 15f;

    /// <summary>Metres under its belly as long as it rolls: nothing there catches on a joint of the runway.</summary>
    private const float WheelHeight = 0.06f;

    /// <summary>Seconds on the ground after which its engines give up: nobody flies on along it.</summary>
    private const float LongestScrape = 0.8f;

    private Routine? moving;
    private RayHit ground;
    private double scrapeBegan;
    private double lastScrape;

    /// <summary>Nothing lifted it: it rolls until its wings do.</summary>
    private bool isRolling;

    /// <summary>On its way down, with its engines off.</summary>
    internal bool isLanding { get; private set; }

    /// <summary>They push; else it only has its key turned.</summary>
    public bool enginesOn { get; private set; }

    /// <summary>The aircraft has left the ground.</summary>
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
        markBelow.show(Owner, Owner.vehicleParts.landMark, canLand && enginesOn && Owner.settings.useLandMark, ground);
    }

    /// <summary>Lands where it can, stops the engines where it can't, and takes off from the ground or starts again in the air.</summary>
    internal void change()
    {
        StopRoutine(moving);
        Owner.resetInputValues();
        if (!enginesOn)
        {
            // Whoever changes his mind on the way down is lifted up again first: he would race along just over the ground.
            moving = StartRoutine(isOnGround() || (isLanding && isLifted) ? leave() : fly());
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

    /// <summary>Nobody who saved in the air begins with a fall, and whoever was landing lands.</summary>
    internal void flyOn(Vector3 velocity, bool lands)
    {
        probe();
        takeOff = lands && canLand;
        fall(false);
        moving = StartRoutine(takeOff ? land() : fly());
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

        enginesOn = takeOff = isLanding = isRolling = false;
        Owner.realistic.end();
        Owner.vehicleGravityControlManager?.setCheckDownSpeedActiveState(true);
        fall(true);
        Owner.look.endTrails();
        Owner.vehicleParts.landMark.OrNull()?.SetActive(false);
    }

    /// <summary>
    /// The aircraft touches the ground with its engines on: at once on its back or side, after a moment on its belly, it is down.
    /// </summary>
    internal void scrape(Vector3 surface)
    {
        if (isRolling && Vector3.Dot(Transform.Up, Owner.normal) > 0.7f && Vector3.Dot(surface, Owner.normal) > 0.5f)
        {
            return;
        }

        // It skips over the ground more than it slides.
        scrapeBegan = Time.Since(lastScrape) > 0.3f ? Time.Now : scrapeBegan;
        lastScrape = Time.Now;
        bool isDown = Time.Since(scrapeBegan) > LongestScrape && Vector3.Dot(surface, Owner.normal) > 0.5f;
        if (isDown || Vector3.Dot(Transform.Up, Owner.normal) < 0.3f)
        {
            stopEngines(isHeard: true);
        }
    }

    /// <summary>
    /// In each step, after it flew: along the runway until its wings bear it, or, where it needs none, until its pilot pulls it up.
    /// </summary>
    internal void roll()
    {
        if (!isRolling)
        {
            return;
        }

        Vector3 up = Owner.normal;
        bool isOver = !Physics.LookPast(Transform, Transform.Position + up, -up, out RayHit runway, 1f + Standing, Owner.settings.layer);
        if (isOver || (Owner.realisticMovements ? Owner.realistic.isBorne : Owner.pitchInput < 0f && Owner.currentSpeed > FastEnough))
        {
            isRolling = false;
            draw();
            return;
        }

        float climb = Maths.Clamp((1f + WheelHeight - runway.Distance) * 10f, -2f, 1f);
        body.Velocity = body.Velocity.OnPlane(up) + (up * climb);
        Vector3 steering = body.AngularVelocity.Along(up);
        bodyTurn.towards(body, bodyTurn.upright(Transform.Forward, up, Transform.Up), 4f, 2f);
        body.AngularVelocity += steering;
    }

    private bool isOnGround() => Owner.vehicleGravityControlManager?.OnGround == true
        || (body.OwnVelocity.Length() < 1f && isStanding());

    private bool isStanding() => Physics.LookPast(Transform, belly.Position, -Transform.Up, out _, Standing, Owner.settings.layer);

    /// <summary>Jets below it lift it off the ground; else it needs a runway.</summary>
    private bool isLifted => Owner.settings.extraTakeOffForce > 0f;

    private IEnumerator<Wait> leave()
    {
        takeOff = true;
        isLanding = false;
        isRolling = !isLifted;
        Owner.startSound();
        fall(isRolling);
        if (isLifted)
        {
            body.Velocity -= Owner.normal * MathF.Min(0f, Vector3.Dot(body.Velocity, Owner.normal));
            body.AddForce(Transform.Up * Owner.settings.extraTakeOffForce, ForceMode.VelocityChange);
            draw();
        }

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
        isLanding = false;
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
        enginesOn = isRolling = false;
        isLanding = true;
        Owner.realistic.end();
        Owner.vehicleGravityControlManager?.setCheckDownSpeedActiveState(true);
        Owner.look.endTrails();
        play(Owner.vehicleParts.landingGear, Owner.settings.landingGearAnimation, isForward: false);
        play(Owner.vehicleParts.wings, Owner.settings.wingsAnimation, isForward: true);
        Vector3 up = Owner.settings.rotateToSurfaceInLand ? ground.Normal : Owner.normal;
        Owner.vehicleGravityControlManager?.rotateVehicleToLandSurface(up);
        float reach = Owner.settings.distanceToLand + Standing;
        for (float limit = 5f + (reach / Sinking); limit > 0f; limit -= Time.Delta)
        {
            bool isOver = Physics.LookPast(Transform, Transform.Position + (up * 0.5f), -up, out RayHit hit, reach, Owner.settings.layer);
            float height = isOver ? hit.Distance - 0.5f : reach;
            if (height < 0.1f)
            {
                break;
            }

            // A deck may be on its way.
            Vector3 ride = isOver ? body.VelocityOf(hit.Collider, hit.Point) : Vector3.Zero;
            body.Velocity = ride - (up * MathF.Min(MathF.Max(Sinking, height * Descent), 0.5f + (height * 2f)));
            bodyTurn.towards(body, bodyTurn.upright(Transform.Forward, up, Transform.Up), 4f, 2f);
            yield return Wait.NextFrame;
        }

        body.AngularVelocity = Vector3.Zero;
        takeOff = isLanding = false;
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
        Owner.realistic.begin(isLifted: !isRolling);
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
