namespace Tarnwick.Game;

/// <summary>The character's up follows the ground it walks on: round a small planet, or over what moves and tilts.</summary>
public sealed class surfaceWalk : ComponentPart<gravitySystem>
{
    /// <summary>The cosine of the steepest slope that one stands on under the regular gravity.</summary>
    private const float LevelEnough = 0.7f;

    /// <summary>Seconds in which a planet takes whoever leapt to it: its zone feels him only once he is there.</summary>
    private const float TimeToTake = 0.3f;

    /// <summary>The tags of ground that one can walk round, and of ground that moves.</summary>
    [NameOf<TagName>] public string tagForCircumnavigate = "sphere";
    [NameOf<TagName>] public string tagForMovingObjects = "moving";

    /// <summary>Follows the ground under the regular gravity, too.</summary>
    public bool circumnavigateCurrentSurfaceActive;
    public bool checkCircumnavigateSurfaceOnZeroGravity = true;

    /// <summary>Moving ground counts under the regular gravity, too.</summary>
    public bool checkSurfaceBelowOnRegularState;

    /// <summary>Seconds in the air until the ground that moved is forgotten.</summary>
    public float timeToSetNullParentOnAir = 0.5f;

    /// <summary>Metres over a planet from which it takes whoever gets out of a vehicle there.</summary>
    private const float Pull = 12f;

    /// <summary>Metres below somebody's knees in which he finds his ground by himself.</summary>
    private const float Standing = 1.5f;

    private readonly List<Collider> near = [];
    private readonly List<RayHit> hits = [];
    private Vector3 surfaceNormal;

    /// <summary>What the next step has to turn the body by.</summary>
    private Quaternion bodyTurn = Quaternion.Identity;
    private bool recalculatingSurface;
    private double lastTimeOnGround;

    /// <summary>The side of a planet to which the character leapt, and until when it may take him.</summary>
    private Vector3 leapNormal;
    private double lastTimeToTake;

    /// <summary>The character stands on ground that it can walk round, or jumped from there.</summary>
    public bool circumnavigableSurfaceFound { get; private set; }

    /// <summary>
    /// The up of whoever leaves a planet, or a place where he floats, is that of the land again. Whoever is turning stands as he will then.
    /// </summary>
    internal Vector3 upOfLand =>
        circumnavigableSurfaceFound || Owner.character.zeroGravityModeOn ? Owner.ownUp.regularGravity : Owner.turn.currentRotatingNormal;

    /// <summary>The up that a leap to this ground leaves the character with at first.</summary>
    /// <param name="zoneUp">What the zones on the way say; a planet doesn't mind them.</param>
    internal Vector3 upAfterLeap(SceneObject? ground, Vector3 groundNormal, Vector3? zoneUp) =>
        goesRound(ground) ? Owner.turn.currentRotatingNormal
        : zoneUp ?? (Vector3.Dot(groundNormal, upOfLand) > LevelEnough ? upOfLand : Owner.turn.currentRotatingNormal);

    /// <summary>Whether it is a planet, or the like.</summary>
    internal bool goesRound(SceneObject? ground) => ground.OrNull()?.Tag == tagForCircumnavigate;

    /// <summary>
    /// Whoever leaps there may fall: a planet takes him on any side, and whoever falls from the land into the sky gets his usual down back.
    /// </summary>
    internal bool takes(SceneObject? ground, Vector3 groundNormal) => goesRound(ground)
        || (!Owner.ownUp.isUsingRegularGravity() && Vector3.Dot(groundNormal, Owner.ownUp.regularGravity) > LevelEnough);

    /// <summary>On the top of a planet the usual up is the right one, too: who came there by walking walks on round it.</summary>
    private bool follows => !Owner.ownUp.isUsingRegularGravity() || recalculatingSurface || circumnavigateCurrentSurfaceActive
        || (Owner.character.zeroGravityModeOn && checkCircumnavigateSurfaceOnZeroGravity);

    private bool isLeaping => Owner.character.powersManager.OrNull()?.teleportInProcess == true;

    public bool isCurcumnavigating() => circumnavigableSurfaceFound;

    public void setCircumnavigateSurfaceState(bool state)
    {
        circumnavigateCurrentSurfaceActive = state;
        if (!state)
        {
            forgetSurface();
        }
    }

    internal void forgetSurface()
    {
        circumnavigableSurfaceFound = recalculatingSurface = false;
        surfaceNormal = Vector3.Zero;
        Owner.carrier.removeParent();
    }

    /// <summary>
    /// A leap ends here. Whoever leapt off a planet onto the land below it would fall back up: the land's down is his again. And from the
    /// side of a planet he would fall before his up follows the ground.
    /// </summary>
    internal void leapTo(SceneObject? ground, Vector3 groundNormal, Vector3? zoneUp = null)
    {
        if (goesRound(ground))
        {
            (leapNormal, lastTimeToTake) = (groundNormal, Time.Now + TimeToTake);
        }
        else if (zoneUp is { } up)
        {
            if (!Maths.Approximately(up, Owner.character.lastingNormal) || Owner.turn.rotating)
            {
                Owner.ownUp.setNormal(up);
            }
        }
        else if (circumnavigableSurfaceFound && upAfterLeap(ground, groundNormal, null) == Owner.ownUp.regularGravity)
        {
            Owner.power.deactivateGravityPower();
        }
    }

    /// <summary>The planet that takes whoever gets out of a vehicle here, if he is over one, and doesn't stand on something else.</summary>
    internal bool findPlanetBelow(Vector3 place, Vector3 up, out RayHit planet)
    {
        planet = default;
        Vector3 start = place + (up * 0.5f);
        if (!follows || (Owner.probes.findSurface(start, -up, Standing, out RayHit below) && !goesRound(below.Object)))
        {
            return false;
        }

        float nearest = Pull;
        Physics.OverlapSphere(start, Pull, near, Owner.layer);
        foreach (Collider one in near)
        {
            if (!goesRound(one.Object) || !surfaceProbes.isFirm(one))
            {
                continue;
            }

            // Past whatever else stands on it.
            Physics.RayCastAll(start, one.Transform.Position - start, hits, nearest, Owner.layer);
            foreach (RayHit hit in hits)
            {
                if (hit.Collider == one && hit.Distance < nearest && Vector3.Dot(hit.Normal, up) > 0f)
                {
                    (planet, nearest) = (hit, hit.Distance);
                }
            }
        }

        return nearest < Pull;
    }

    /// <summary>A flight ends here.</summary>
    internal void arrive(in RayHit ground)
    {
        circumnavigableSurfaceFound = ground.Object.Tag == tagForCircumnavigate;
        Owner.carrier.stepOn(ground.Object, ground.Object.Tag == tagForMovingObjects);
        surfaceNormal = ground.Normal;
    }

    /// <summary>What is below the feet now?</summary>
    internal void track()
    {
        // Softly as a leap ends, the feet feel the new ground before it is over: the end has to know what they left.
        SceneObject? ground = Owner.character.getCurrentSurfaceBelowPlayer();
        if (Owner.power.powerActivated || Owner.turn.rotating || isLeaping)
        {
            return;
        }

        if (Time.Now < lastTimeToTake && follows)
        {
            lastTimeToTake = 0;
            if (Vector3.Dot(leapNormal, Owner.ownUp.currentNormal) < LevelEnough)
            {
                Owner.turn.checkRotateToSurface(leapNormal, Owner.turn.rotateToSurfaceSpeed);
                return;
            }
        }

        if (ground != null)
        {
            lastTimeOnGround = Time.Now;
            circumnavigableSurfaceFound = follows && ground.Tag == tagForCircumnavigate;
            Owner.carrier.stepOn(ground, ground.Tag == tagForMovingObjects && (follows || checkSurfaceBelowOnRegularState));
            recalculatingSurface = follows && (circumnavigableSurfaceFound || Owner.carrier.isMoving);
        }
        else if (Owner.carrier.isMoving && Time.Now > lastTimeOnGround + timeToSetNullParentOnAir)
        {
            Owner.carrier.removeParent();
        }
    }

    /// <summary>
    /// In steps, where the body is as it is. Between them it is seen where it was: whoever turned it on from there would take back
    /// what its legs have turned since.
    /// </summary>
    internal void turnBody()
    {
        if (bodyTurn != Quaternion.Identity)
        {
            if (Owner.character.flyModeActive)
            {
                // Level flight stays level.
                Owner.character.flight.turnAboutMiddle(bodyTurn * Transform.Rotation);
                Owner.body.Velocity = bodyTurn.Rotate(Owner.body.Velocity);
            }
            else
            {
                Transform.Rotation = bodyTurn * Transform.Rotation;
            }

            bodyTurn = Quaternion.Identity;
        }
    }

    /// <summary>In every frame, so that the picture goes round as softly as the feet.</summary>
    internal void follow()
    {
        if (!recalculatingSurface || Owner.turn.rotating || Owner.power.powerActivated)
        {
            return;
        }

        if (Owner.probes.find(out RayHit surface)
            && (surface.Object.Tag == tagForCircumnavigate || surface.Object.Tag == tagForMovingObjects))
        {
            surfaceNormal = surface.Normal;
        }

        // Whoever leaps fits there as he leaves: what he flies past turns him no more.
        playerController character = Owner.character;
        if (surfaceNormal == Vector3.Zero || (character.isPlayerOnFFOrZeroGravityModeOn() && !character.playerOnGround) || isLeaping)
        {
            return;
        }

        // Where nothing has weight, the body's own up counts, with what it still has to turn.
        bool floats = character.isPlayerOnFFOrZeroGravityModeOn();
        Vector3 up = floats ? bodyTurn.Rotate(Transform.Up) : Owner.ownUp.currentNormal;
        Vector3 next = Maths.Slerp(up, surfaceNormal, 1f - MathF.Exp(-Owner.probes.rotationSpeed * Time.Delta)).Normalized();
        if (next == up || next == Vector3.Zero)
        {
            return;
        }

        Quaternion turn = upright.findTurn(up, next, Transform.Forward);
        bodyTurn = turn * bodyTurn;
        if (Owner.rig is { } rig)
        {
            rig.Rotation = turn * rig.Rotation;
        }

        if (!floats)
        {
            Owner.ownUp.follow(next);
        }
    }
}
