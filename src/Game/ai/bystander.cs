namespace Tarnwick.Game;

/// <summary>
/// Somebody friendly who belongs where he stands. Whoever throws him about hears what he thinks of it, and then he goes back to his place.
/// He turns to shots, too, and back again.
/// </summary>
public sealed class bystander : Component, ISavedProgress
{
    private const float DegreesASecond = 260f;

    /// <summary>Seconds in which he looks at whoever it was.</summary>
    private const float Glare = 1.6f;

    /// <summary>The same for a shot.</summary>
    private const float Stare = 5f;

    /// <summary>Seconds without a step ahead after which he stays where he is.</summary>
    private const float Patience = 4f;
    private const float Step = 0.3f;

    private const float Walk = 0.5f;
    private const float Near = 0.3f;

    [Partner] public playerController? character { get => field.OrNull(); set; }
    [Partner] public NavigationAgent? agent { get => field.OrNull(); set; }

    private readonly AINavMeshMoveInfo steps = new();
    private GroundPlace place;
    private bool isAway;
    private double gotUp;
    private Vector3? noise;
    private (Vector3 Place, double Since) lastStep;

    /// <summary>For when he is on his feet again.</summary>
    [ActsOnce]
    public void goBack()
    {
        isAway = true;
        gotUp = Time.Now;
        noise = null;
        Get<complaints>()?.speak();
    }

    /// <summary>To look at it for a while, unless he is on his way.</summary>
    internal void turnTo(Vector3 place)
    {
        if (!isAway || noise != null)
        {
            (isAway, gotUp, noise) = (true, Time.Now + Stare - Glare, place);
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (isAway || character?.isDown == true)
        {
            kept.put("place", place.Position);
            kept.put("facing", place.Rotation);
        }

        if (isAway && noise is { } shot)
        {
            kept.put("noise", shot);
            kept.put("turned", Time.Since(gotUp));
        }
    }

    /// <summary>A loaded game finds him on his way, and he goes on.</summary>
    void ISavedProgress.read(savedValues kept)
    {
        if (kept.hasPlace("place"))
        {
            (place, isAway) = (new GroundPlace(null, kept.vector("place"), kept.turn("facing")), true);
        }

        if (kept.hasPlace("noise") && savedProgress.isSameMoment(Scene))
        {
            (noise, gotUp) = (kept.vector("noise"), Time.Now - kept.number("turned"));
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        place = isAway ? place : new GroundPlace(null, Transform.Position, Transform.Rotation);
        place = Ground.Below(Transform, place.Position).Mark(place.Position, place.Rotation);
    }

    protected override void OnFrame()
    {
        if (!isAway || character is not { } body)
        {
            return;
        }

        if (!body.isFree(claims.legs | claims.body))
        {
            // Whoever is held up by a talk hasn't lost his patience with the way.
            lastStep = (Transform.Position, Time.Now);
            return;
        }

        float since = Time.Since(gotUp);
        if (since < Glare)
        {
            lookAt(noise ?? localPlayers.In(Scene).nearestTo(Transform.Position)?.Transform.Position);
            lastStep = (Transform.Position, Time.Now);
        }
        else if (Vector3.Distance(place.Position, Transform.Position) < Near)
        {
            stand(body);
            turn(place.Rotation);
            isAway = Rotation.Angle(Transform.Rotation, place.Rotation) > 1f;
        }
        else if (Time.Since(lastStep.Since) < Patience)
        {
            walk(body);
        }
        else
        {
            stand(body);
            lookAt(localPlayers.In(Scene).nearestTo(Transform.Position)?.Transform.Position);
        }
    }

    /// <summary>Or his legs would go on.</summary>
    protected override void OnDisable()
    {
        if (isAway && character is { } body)
        {
            stand(body);
        }
    }

    private void lookAt(Vector3? thing)
    {
        if (thing is { } goal && (goal - Transform.Position).OnPlane(Transform.Up) is var way && way.Length() > Near)
        {
            turn(Rotation.Look(way.Normalized(), Transform.Up));
        }
    }

    private void walk(playerController body)
    {
        if (Vector3.Distance(lastStep.Place, Transform.Position) > Step)
        {
            lastStep = (Transform.Position, Time.Now);
        }

        Vector3 goal = place.Position;
        if (agent is { } guide && place.On == null && guide.Destination != goal)
        {
            guide.Destination = goal;
        }

        // No map knows the ways round a planet or on a ship: there one goes straight on.
        Vector3 way = place.On == null && agent is { Path.Status: not PathStatus.Invalid } mapped
            ? mapped.WantedVelocity : (goal - Transform.Position).OnPlane(Transform.Up).Normalized();
        steps.moveInput = way * Walk;
        body.Move(steps);
    }

    private void stand(playerController body)
    {
        agent?.ResetPath();
        steps.moveInput = Vector3.Zero;
        body.Move(steps);
    }

    private void turn(Quaternion to) => Transform.Rotation = Rotation.RotateTowards(Transform.Rotation, to, DegreesASecond * Time.Delta);
}
