namespace Tarnwick.Game;

/// <summary>The flight toward a surface, and the landing on it.</summary>
public sealed class gravityFlight : ComponentPart<gravitySystem>
{
    /// <summary>The part of the way to its full speed that a body makes each second, and more.</summary>
    private const float Thrust = 2f;

    /// <summary>Times the character's weight: how fast the flight gets.</summary>
    public float searchSurfaceSpeed = 5f;

    /// <summary>Metres a second that come on top while the player hurries, and those by which he steers.</summary>
    public float accelerateSpeed = 20f;
    public float airControlSpeed = 5f;

    /// <summary>Of a way to something, the part that has to lead along the flight: 60° to the side at most.</summary>
    private const float LeastAhead = 0.5f;

    private bool searchingNewSurfaceBelow;
    private Vector3 rightAxis;

    /// <summary>The next thing that the body touches may show it the way.</summary>
    private bool searchAround;

    public bool searchingSurface { get; private set; }

    public Vector3 gravityDirection { get; private set; }

    /// <summary>From here it looks for surfaces.</summary>
    private Vector3 origin => Owner.pivotCameraTransform.OrNull()?.Position ?? Owner.middle;

    public bool isSearchingSurface() => searchingSurface;

    /// <summary>Falls in this direction until there is ground, whatever the player does.</summary>
    /// <param name="right">Where a push to the right steers.</param>
    public void changeOnTrigger(Vector3 direction, Vector3 right)
    {
        Owner.power.endFlight();
        Owner.power.takeOff();
        begin(direction, right);
    }

    internal void begin(Vector3 direction, Vector3 right)
    {
        gravityDirection = direction.Normalized();
        rightAxis = right;
        searchingSurface = searchAround = true;
        searchingNewSurfaceBelow = false;
        Owner.walk.forgetSurface();
        Owner.model.checkRotateCharacter(-gravityDirection);
        Owner.playerCameraManager?.shakeCamera();
    }

    /// <summary>Only what is right below the feet counts: for falls under another gravity.</summary>
    internal void searchBelow() => searchingSurface = searchingNewSurfaceBelow = true;

    internal void end() => searchingSurface = searchingNewSurfaceBelow = searchAround = false;

    /// <summary>The ground came before the search found it.</summary>
    internal void endBelow()
    {
        if (searchingNewSurfaceBelow)
        {
            end();
        }
    }

    /// <summary>In each step.</summary>
    internal void search()
    {
        if (!searchingSurface)
        {
            return;
        }

        RayHit hit;
        if (searchingNewSurfaceBelow)
        {
            float speed = MathF.Max(0f, -Vector3.Dot(Owner.body.Velocity, Transform.Up));
            if (Owner.probes.findSurface(Transform.Position, -Transform.Up, 0.6f + (speed * Time.Delta), out hit))
            {
                land(hit);
            }

            return;
        }

        fly();
        float distance = Owner.ownUp.isUsingRegularGravity() ? Vector3.Distance(origin, Transform.Position) + 0.5f : 2f;
        distance += MathF.Max(0f, Vector3.Dot(Owner.body.Velocity, gravityDirection)) * Time.Delta;
        if (Owner.probes.findSurface(origin, gravityDirection, distance, out hit))
        {
            land(hit);
        }
    }

    /// <summary>Whatever solid it touches first, it turns to.</summary>
    internal void correct(Collision collision)
    {
        bool looksAround = searchingSurface && searchAround && !searchingNewSurfaceBelow;
        if (looksAround && collision.Object.Tag != "Player" && collision.Points.Count > 0 && surfaceProbes.isFirm(collision.Collider))
        {
            Vector3 direction = (collision.Points[0] - origin).Normalized();

            // The ground that it leaves touches it, too, and what it slides along is no goal.
            if (Vector3.Dot(direction, gravityDirection) > LeastAhead)
            {
                gravityDirection = direction;
                searchAround = false;
            }
        }
    }

    private void fly()
    {
        Rigidbody body = Owner.body;
        Vector3 target = gravityDirection * (MathF.Abs(Owner.character.gravityForce) * body.Mass * searchSurfaceSpeed);
        Vector3 steering = (Vector3.Cross(gravityDirection, rightAxis) * Owner.character.verticalInput)
            + (rightAxis * Owner.character.horizontalInput);
        target += steering.ClampLength(1f) * airControlSpeed;
        target += Owner.power.accelerating ? gravityDirection * accelerateSpeed : Vector3.Zero;
        body.Velocity = Maths.Lerp(body.Velocity, target, Thrust * Time.Delta);
    }

    private void land(in RayHit hit)
    {
        Owner.power.isWhereItBrought |= Owner.power.powerActivated;
        Owner.power.endFlight();
        Owner.walk.arrive(hit);
        Owner.character.stopAtOnce();
        Owner.tint.changeColor(!Maths.Approximately(hit.Normal, Owner.ownUp.regularGravity));
        if (Maths.Approximately(hit.Normal, Owner.ownUp.currentNormal))
        {
            Owner.model.straighten();
        }
        else
        {
            Owner.turn.checkRotateToSurface(hit.Normal, Owner.turn.rotateToSurfaceSpeed);
        }
    }
}
