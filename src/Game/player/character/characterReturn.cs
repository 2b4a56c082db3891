namespace Tarnwick.Game;

/// <summary>
/// A loaded game finds its player hurt as he was, crouching where he crouched, and in the air where he leapt or fell. One that saved itself
/// spares him what he might not live through.
/// </summary>
public sealed class characterReturn : characterPart
{
    /// <summary>The part of his health with which somebody begins who saved in need.</summary>
    private const float LeastHealth = 0.3f;

    /// <summary>Those who were after him begin at their posts again, so he gets his breath back, too.</summary>
    private const float LeastHealthAfterFight = 0.7f;

    /// <summary>Metres. Whoever fell further goes on as if he had gone on falling.</summary>
    private const float LongestLeap = 30f;

    /// <summary>Until the picture is bright, and he has found himself and seen who is there.</summary>
    private const float SecondsOfPeace = 4f;

    /// <summary>Seconds by which a number in a file may be too large. A fall that just doesn't hurt must not get longer.</summary>
    private const float Rounding = 0.0001f;

    private const string Passing = "passing ";

    private double peaceUntil = double.NegativeInfinity;
    private bool isLoaded;
    private bool isFloatingDue;

    /// <summary>What the loaded game says of a player; nothing in one that begins.</summary>
    private savedValues saved = new();

    /// <summary>From where he leapt or fell on, and how fast.</summary>
    private savedValues leap = new();

    /// <summary>The vehicle that brought him to the wall or ceiling on which he stands.</summary>
    private string giver = "";

    /// <summary>Where he stood last on ground that doesn't move.</summary>
    private (Vector3 Place, Quaternion Turn)? lastStand;

    /// <summary>He has only just begun here, and nobody minds him yet.</summary>
    internal bool isLeftInPeace => Time.Now < peaceUntil;

    /// <summary>He was saved low, and will be so in a moment.</summary>
    internal bool isCrouchDue { get; private set; }

    /// <summary>He lay dead while a friend saved, who goes on in the same moment. Where all are dead, or one is alone, he rises.</summary>
    internal bool staysDead
    {
        get
        {
            bool livesAnybody = false;
            foreach (playerController player in localPlayers.In(Scene))
            {
                livesAnybody |= !player.comeback.saved.isTrue("dead");
            }

            return livesAnybody && saved.isTrue("dead") && savedProgress.isSameMoment(Scene);
        }
    }

    /// <summary>He sat in a vehicle.</summary>
    internal bool rode => saved.isTrue("rides");

    /// <summary>He stood on his feet, however narrow the thing below them.</summary>
    internal bool stood => saved.isTrue("stands");

    /// <summary>A seat or a cable is there for him again, or he flies on: he needs no ground.</summary>
    internal bool isHeld => saved.isTrue("held");

    /// <summary>Where he was himself, whoever saved.</summary>
    internal (Vector3 place, Quaternion turn)? place =>
        saved.hasPlace("place") ? (saved.vector("place"), Rotation.Euler(saved.vector("turn"))) : null;

    /// <summary>
    /// Where his camera looked: the way of its rig, and how far down. Null where an older game doesn't tell. Who rises at a checkpoint
    /// looks ahead.
    /// </summary>
    internal (Quaternion turn, float pitch)? gaze =>
        saved.has("pitch") && (!saved.isTrue("dead") || staysDead) ? (saved.turn("view"), saved.number("pitch")) : null;

    /// <summary>The game was saved while nothing pulled him: he needs no ground where he goes on.</summary>
    internal bool floated => saved.isTrue("floats");

    /// <summary>And he had done so by himself. Null where an older game doesn't tell.</summary>
    internal bool? floatedFreely => saved.has("floats freely") ? saved.isTrue("floats freely") : null;

    /// <summary>
    /// How he is to stand in a loaded game. In a car on a slope, in a dive, on the floor or up a wall at a run he leans: that isn't how it
    /// is to be for ever after. Where nothing pulls him, his own turn is as good as any.
    /// </summary>
    internal Quaternion lastingTurn =>
        Owner.floating.isPlayerOnFFOrZeroGravityModeOn() ? Transform.Rotation : upright.stand(Transform.Rotation, Owner.fall.lastingNormal);

    /// <summary>
    /// Where he goes on who is saved now. The dead rise at the checkpoint, or what killed them would kill them again, each time. Whoever
    /// hangs from an edge has got up, unless he goes on in the same moment. Whoever leaps over fire or a gap stands where he leapt from: he
    /// would begin with his death.
    /// </summary>
    internal (Vector3 place, Quaternion turn) findHaven()
    {
        if (Owner.isDead && Scene.Find<checkpointSystem>()?.findPlace(Object) is { } haven)
        {
            return haven;
        }

        if (Owner.Get<climbLedgeSystem>()?.standAbove is { } edge)
        {
            return (edge, lastingTurn);
        }

        return lastStand is { } stand && fallsNow() && Vector3.Distance(stand.Place, Transform.Position) < LongestLeap
            && Scene.Find<gameManager>()?.place.canLand(Transform.Position, lastingTurn) == false
            ? stand : (Transform.Position, lastingTurn);
    }

    private bool fallsNow() => !Owner.footing.playerOnGround && !isHeldNow() && !Owner.floating.isPlayerOnFFOrZeroGravityModeOn()
        && !Owner.flight.isFlying;

    private bool isHeldNow() => Owner.occupation.isInVehicle
        ? Owner.occupation.getCurrentVehicle().OrNull()?.Get<vehicleHUDManager>() is { ride.isLost: false }
        : Object.GetInParents<zipline>() != null || Owner.Get<flySystem>() is { flyModeActive: true };

    /// <summary>
    /// Where he was in the air, if he goes on in that moment and comes down on something: else he stands where he is put, as after any
    /// fall.
    /// </summary>
    internal (Vector3 Place, Quaternion Turn)? findLeap() =>
        savedProgress.isSameMoment(Scene) && leap.hasPlace("from") && Scene.Find<gameManager>() is { } game
        && game.place.comesDown(Owner, leap.vector("from"), leap.vector("speed"), pull: leap.vector("pull"))
            ? (leap.vector("from"), leap.turn("turn")) : null;

    /// <summary>He is there again.</summary>
    internal void leapOn()
    {
        // The first step of a level pulls him, and doesn't move him yet.
        Owner.mainRigidbody?.Velocity = leap.vector("speed") - (leap.vector("pull") * Time.StepLength);
        Owner.leaps.goOn(leap.isTrue("jump"));
        Owner.pushes.flyOn(leap.isTrue("thrown"), leap.isTrue("aimed"));
        Owner.fall.goOn(leap.number("seconds") - Time.StepLength - Rounding);
        goOnInPose(leap);
    }

    private void goOnInPose(savedValues then)
    {
        if (Owner.animator is { } figure && figure.GetStates().Contains(then.text("pose")))
        {
            figure.GoOn(then.text("pose"), then.number("pose time"));
            figure.SetFloat("JumpLeg", then.number("leg"));
        }
    }

    private void writePose(savedValues now)
    {
        now.put("from", Transform.Position);
        now.put("turn", Transform.Rotation);
        now.put("pose", Owner.animator?.State() ?? "");
        now.put("pose time", Owner.animator?.NormalizedTime() ?? 0f);
        now.put("leg", Owner.animator?.GetFloat("JumpLeg") ?? 0f);
    }

    private void writeLeap(savedValues kept)
    {
        if (Object.IsActive && Owner.IsRunning && !Owner.isDown && fallsNow() && !Owner.characterRotatingToSurface
            && Owner.Get<climbLedgeSystem>()?.standAbove == null)
        {
            var now = new savedValues();
            writePose(now);
            now.put("speed", body.Velocity);
            now.put("pull", Transform.Up * -(Owner.pushes.isOnTrajectory ? Physics.Gravity.Length() : Owner.fall.acceleration));
            now.put("jump", Owner.leaps.jump);
            now.put("thrown", Owner.pushes.isThrown);
            now.put("aimed", Owner.pushes.isOnTrajectory);
            now.put("seconds", Time.Since(Owner.fall.lastTimeFalling));
            kept.put("leap ", now);
        }
    }

    /// <summary>In each step.</summary>
    internal void rememberStand()
    {
        if (Owner.footing.playerOnGround && !Owner.ride.isOnLooseThing && Owner.ride.rideVelocity == Vector3.Zero)
        {
            lastStand = (Transform.Position, lastingTurn);
        }
    }

    /// <summary>Whoever saved by himself knows who is before him.</summary>
    internal void beginAfterLoading() =>
        peaceUntil = Time.Now + (savedProgress.isSameMoment(Scene) ? saved.number("peace") : SecondsOfPeace);

    /// <summary>A loaded game puts him here, or he comes back from the dead or out of the depth.</summary>
    internal void beginInPeace() => peaceUntil = Time.Now + SecondsOfPeace;

    /// <summary>He strikes first.</summary>
    internal void breakPeace() => peaceUntil = double.NegativeInfinity;

    /// <summary>Those of an AI are kept with what they know.</summary>
    internal void write(savedValues kept)
    {
        writeLeap(kept);
        lastPose.write(kept, Owner);
        if (Owner.gravityManager?.turn.lastingGoal is { } up)
        {
            kept.put("turns to", up);
            var now = new savedValues();
            writePose(now);
            kept.put("turning ", now);
        }

        if (!Owner.requests.usedByAI && Owner.healthManager?.life is { } life)
        {
            kept.put("damage", life.limit - life.amount);
            kept.put("peace", Time.Until(peaceUntil));
            kept.put("crouches", Owner.posture.crouching);
            kept.put("hunted", fightWatch.Of(Scene).isAnybodyInDanger());
            if (Object.IsActive)
            {
                (Vector3 haven, Quaternion turn) = findHaven();
                kept.put("place", haven);
                kept.put("turn", turn.ToEuler());
                writeView(kept);
            }

            if (Owner.footing.playerOnGround && Owner.activity.isFree(claims.body) && Owner.animator?.IsPassing() == true)
            {
                // He bends his knees after a fall.
                var now = new savedValues();
                writePose(now);
                kept.put(Passing, now);
            }

            Owner.IKSystemManager?.wading.write(kept);
            kept.put("dead", Owner.isDead);
            kept.put("rides", Owner.occupation.isInVehicle);
            kept.put("held", isHeldNow());
            kept.put("stands", Owner.footing.playerOnGround);
            kept.put("floats", Owner.floating.isPlayerOnFFOrZeroGravityModeOn());
            kept.put("goes round planets", Owner.gravityManager?.circumnavigateCurrentSurfaceActive == true);
            kept.put("floats freely", Owner.floating.freeFloatingModeOn);
            if (Owner.gravityManager?.ownUp.giverPath is { } vehicle)
            {
                kept.put("brought by", vehicle);
            }
        }
    }

    internal void read(savedValues kept)
    {
        leap = kept.below("leap ");
        if (!Owner.requests.usedByAI)
        {
            (saved, isLoaded) = (kept, true);
            (isCrouchDue, isFloatingDue, giver) = (kept.isTrue("crouches"), floated, kept.text("brought by"));
        }
    }

    /// <summary>What turned him then has done so, and lets him go on from where he was on his way.</summary>
    internal void tellAgain(savedValues kept)
    {
        if (savedProgress.isSameMoment(Scene))
        {
            lastPose.goOn(kept, Owner);
            goOnInPose(kept.below(Passing));
            Owner.IKSystemManager?.wading.goOn(kept);
        }

        if (kept.hasPlace("turns to") && Owner.gravityManager is { } gravity)
        {
            savedValues then = kept.below("turning ");
            if (savedProgress.isSameMoment(Scene) && then.hasPlace("from"))
            {
                Transform.SetPose(then.vector("from"), then.turn("turn"));
                goOnInPose(then);
                if (gaze is { } look && Owner.playerCameraManager is { } camera)
                {
                    savedPlace.turnView(camera, look);
                }
            }

            gravity.turn.checkRotateToSurface(kept.vector("turns to"), gravity.turn.rotateToSurfaceSpeed);
        }
    }

    private void writeView(savedValues kept)
    {
        if (Owner.playerCameraManager is { pivotCameraTransform: { } pivot } camera
            && camera.IsAlive() && pivot.IsAlive())
        {
            kept.put("view", camera.Transform.Rotation.ToEuler());
            kept.put("pitch", pivot.LocalRotation.ToEuler().X);
        }
    }

    /// <summary>Whoever loses his weight is pushed off the ground, but not once more in a loaded game.</summary>
    internal bool goesOnFloating()
    {
        (bool isDue, isFloatingDue) = (isFloatingDue, false);
        return isDue;
    }

    /// <summary>Once, when he has his place.</summary>
    internal string? recallGiver()
    {
        string path = giver;
        giver = "";
        return path.Length > 0 ? path : null;
    }

    internal void begin()
    {
        if (stood)
        {
            // On the rim of a thing only feet find a hold that stood there before.
            Owner.footing.setPlayerOnGroundState(true);
        }

        // The dead rise with all their strength, as after any death.
        float damage = saved.number("damage");
        if (damage > 0f && Owner.healthManager?.life is { } life && damage < life.limit)
        {
            float least = savedProgress.isSameMoment(Scene) ? 0f : saved.isTrue("hunted") ? LeastHealthAfterFight : LeastHealth;
            life.goOnWithout(MathF.Min(damage, life.limit * (1f - least)));
        }

        if (saved.isTrue("goes round planets"))
        {
            // The zone that says so may lie behind him.
            Owner.gravityManager?.circumnavigateCurrentSurfaceActive = true;
        }

        // Only who stands can stand up later. A car's roof is no reason: whoever rode sits there again in a moment.
        isCrouchDue |= isLoaded && !floated && !rode && Owner.posture.isUnderRoof();
        if (isCrouchDue)
        {
            Owner.posture.scaleCapsule(true);
        }
    }

    /// <summary>When camera and body can follow.</summary>
    internal void makeSmall()
    {
        if (isCrouchDue)
        {
            isCrouchDue = false;
            Owner.posture.crouchAtOnce();
        }
    }
}
