namespace Tarnwick.Game;

/// <summary>
/// Whoever runs on for a while runs up walls: each becomes the ground on which he stands, until he stops or leaves it, or until somebody
/// else says where his up is.
/// </summary>
public sealed class wallRun : ComponentPart<otherPowers>
{
    /// <summary>Seconds of running.</summary>
    private const float RunUp = 0.5f;
    private const float Ahead = 2f;
    private const float Below = 5f;

    /// <summary>Metres to the next step, and beyond an edge.</summary>
    private const float NextStep = 0.45f;
    private const float Beyond = 0.4f;

    /// <summary>Metres to one side at least on which a wall goes on, and by which it may bend there.</summary>
    private const float Width = 0.5f;
    private const float Bend = 0.15f;

    /// <summary>
    /// By how much a wall leans away there, if it is a tower's: whoever runs to its door would be carried up and round it. 0.14 is a tower
    /// of seven metres.
    /// </summary>
    private const float Lean = 0.14f;

    /// <summary>Metres over his middle that a runner needs to turn to a wall: in a hut he would be flung about below its roof.</summary>
    private const float Room = 2.5f;

    /// <summary>Metres that a wall is high at least: he would be over a lower one before the view has turned with him.</summary>
    private const float Lowest = 2.8f;

    /// <summary>Metres that the ground on top of a wall goes on at least, and degrees that it rises or falls at most.</summary>
    private const float Meadow = 1.2f;
    private const float SteepestMeadow = 35f;

    /// <summary>Seconds to step over an edge.</summary>
    private const float OverSeconds = 0.25f;

    /// <summary>Turns a second, on the way back down.</summary>
    private const float ReturnSpeed = 2f;

    public bool wallWalkEnabled;

    /// <summary>Turns a second, onto a wall.</summary>
    public float wallWalkRotationSpeed = 10f;

    /// <summary>Whoever stops comes back down.</summary>
    public bool stopGravityAdherenceWhenStopRun = true;

    private bool wasRunning;

    /// <summary>Somebody else turned the runner: he stays there, and runs up no more walls.</summary>
    private bool isOver;

    /// <summary>His wall ended below him: what he falls past would only throw him to and fro.</summary>
    private bool isFalling;
    private Vector3 wayOver;
    private float shareLeft;

    /// <summary>Walls count as ground now.</summary>
    public bool wallWalk { get; private set; }

    /// <summary>Only round an edge something else moves the runner.</summary>
    internal bool keepsPace => wallWalk && shareLeft <= 0f;

    [ActsOnce]
    public void setWalkWallEnabledState(bool state) => wallWalkEnabled = state;

    internal void advance()
    {
        if (Owner.playerControllerManager is not { } character
            || Owner.gravityManager is not { Enabled: true } gravity || !character.IsAlive())
        {
            return;
        }

        if (character.running != wasRunning)
        {
            wasRunning = character.running;
            if (wasRunning)
            {
                begin();
            }
            else
            {
                end(gravity);
            }
        }

        isFalling = isFalling && !character.playerOnGround;
        bool hasRunUp = wasRunning && !isOver && !isFalling && character.runKey.buttonTimer > RunUp;
        wallWalk |= wallWalkEnabled && hasRunUp && !gravity.circumnavigableSurfaceFound;
        if (wallWalk)
        {
            search(gravity);
        }
    }

    internal void giveWay()
    {
        isOver = wasRunning;
        wallWalk = false;
        shareLeft = 0f;
    }

    private void begin()
    {
        isOver = false;
        if (wallWalkEnabled)
        {
            Owner.runLook.show(true);
        }
    }

    private void end(gravitySystem gravity)
    {
        Owner.runLook.show(false);
        if (!wallWalk)
        {
            return;
        }

        wallWalk = false;
        shareLeft = 0f;
        if (stopGravityAdherenceWhenStopRun)
        {
            gravity.turn.endRun(ReturnSpeed);
        }
        else
        {
            gravity.ownUp.take(gravity.currentNormal);
            gravity.changeColor(!gravity.isUsingRegularGravity());
        }
    }

    private void search(gravitySystem gravity)
    {
        if (shareLeft > 0f)
        {
            stepOver();
            return;
        }

        Vector3 up = Transform.Up, middle = Transform.Position + up;
        LayerMask layers = Owner.settings.layer == LayerMask.Nothing ? gravity.layer : Owner.settings.layer;
        if (gravity.ownUp.isOnRun && !gravity.rotating && isOverTheTop(up, layers))
        {
            gravity.turn.endRun(ReturnSpeed);
            return;
        }

        if (Physics.LookPast(Transform, middle, Transform.Forward, out RayHit wall, Ahead, layers)
            && wall.Collider.IsFirm && isWall(wall, layers))
        {
            turn(gravity, wall.Normal, wallWalkRotationSpeed);
        }
        else if (!gravity.rotating && !findEdge(gravity, layers) && !Physics.LookPast(Transform, middle, -up, out _, Below, layers))
        {
            isFalling = gravity.ownUp.isOnRun;
            wallWalk = !isFalling;
            gravity.turn.endRun(ReturnSpeed);
        }
    }

    /// <summary>
    /// Legs alone carry up a hill, and nobody runs up a post, the trunk of a tree, a round tower, a garden wall or the side of a low room,
    /// nor what stands behind a thing that he runs to.
    /// </summary>
    private bool isWall(in RayHit wall, LayerMask layers)
    {
        Vector3 up = Transform.Up;
        if (Owner.playerControllerManager is { } runner && Maths.Approximately(up, runner.lastingNormal)
            && ((runner.useMaxWalkSurfaceAngle && Maths.Angle(up, wall.Normal) <= runner.maxWalkSurfaceAngle)
                || Physics.LookPast(Transform, Transform.Position + up, up, out _, Room, layers)
                || !Physics.LookPast(
                    Transform, Transform.Position + (up * Lowest), Transform.Forward, out _, wall.Distance + Lowest, layers)
                || Owner.Get<usingDevicesSystem>()?.hasDeviceToUse() == true))
        {
            return false;
        }

        Vector3 side = Vector3.Cross(wall.Normal, Transform.Up).Normalized(), before = wall.Point + (wall.Normal * Bend);
        bool goesOn = Physics.LookPast(Transform, before + (side * Width), -wall.Normal, out RayHit one, Bend * 2f, layers);
        bool goesBack = Physics.LookPast(Transform, before - (side * Width), -wall.Normal, out RayHit other, Bend * 2f, layers);
        bool isRound = goesOn && goesBack && Vector3.Dot(one.Normal, side) > Lean && Vector3.Dot(other.Normal, side) < -Lean;
        return (goesOn || goesBack) && !isRound;
    }

    /// <summary>
    /// Where legs alone carry him again, also in his next steps, he stands as anybody does: else he would run on aslant over the whole
    /// meadow on top of a cliff. A ledge is too short for that.
    /// </summary>
    private bool isOverTheTop(Vector3 up, LayerMask layers)
    {
        Vector3 ahead = Transform.Forward;
        return goesOn(0f) && goesOn(Meadow * 0.5f) && goesOn(Meadow);

        bool goesOn(float way) =>
            Physics.LookPast(Transform, Transform.Position + up + (ahead * way), -up, out RayHit ground, 1f + Meadow, layers)
            && isMeadow(ground.Normal);
    }

    private bool isMeadow(Vector3 normal) =>
        Owner.playerControllerManager is { } runner && Maths.Angle(runner.lastingNormal, normal) < SteepestMeadow;

    /// <summary>The wall ends with the next step, and goes on round its edge: a roof, or the next wall.</summary>
    private bool findEdge(gravitySystem gravity, LayerMask layers)
    {
        Vector3 up = Transform.Up, ahead = Transform.Forward, feet = Transform.Position;
        if (!gravity.ownUp.isOnRun
            || Physics.LookPast(Transform, feet + (ahead * NextStep) + (up * Beyond), -up, out _, Beyond * 2f, layers)
            || !Physics.LookPast(Transform, feet + (ahead * NextStep) - (up * Beyond), -ahead, out RayHit face, NextStep * 2f, layers)
            || !face.Collider.IsFirm)
        {
            return false;
        }

        // The body turns about its middle, which has to come over the new ground.
        Vector3 next = isMeadow(face.Normal) ? Owner.playerControllerManager!.lastingNormal : face.Normal;
        wayOver = face.Point + (next * (gravity.middle - feet).Length()) - gravity.middle;
        shareLeft = 1f;
        turn(gravity, next, 1f / OverSeconds);
        return true;
    }

    private void stepOver()
    {
        float share = MathF.Min(shareLeft, Time.Delta / OverSeconds);
        shareLeft -= share;
        Transform.Position += wayOver * share;
    }

    private static void turn(gravitySystem gravity, Vector3 normal, float speed)
    {
        if (!Maths.Approximately(gravity.currentRotatingNormal, normal))
        {
            gravity.checkRotateToSurfaceWithoutParent(normal, speed);
        }
    }
}
