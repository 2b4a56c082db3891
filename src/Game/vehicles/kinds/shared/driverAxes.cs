namespace Tarnwick.Game;

/// <summary>What the driver asks for, from keys, sticks or fingers.</summary>
public sealed class driverAxes : ComponentPart<motorVehicle>
{
    /// <summary>Steers with the smoothed axis, which eases in after a key is pressed.</summary>
    public bool useHorizontalInputLerp = true;

    [NotLevelData] public float horizontalAxis;
    [NotLevelData] public float verticalAxis;

    [BeginsAnew("nobody steers it")] public Vector2 axisValues { get; private set; }

    public Vector2 rawAxisValues { get; private set; }

    public bool touchPlatform { get; private set; }

    /// <summary>The driver wants to get on: it costs fuel.</summary>
    public bool moving { get; internal set; }

    internal void prepare() => touchPlatform = touchJoystick.checkTouchPlatform();

    internal void read()
    {
        if (!Owner.driving || Owner.usingGravityControl || !Owner.actionManager.IsAlive())
        {
            clear();
            return;
        }

        axisValues = Owner.actionManager.getPlayerMovementAxis("keys");
        if (Owner.HasPedals && Owner.hudManager?.weaponsManager is not { weaponsActivate: true })
        {
            axisValues = axisValues with { Y = Maths.Clamp(axisValues.Y + Owner.actionManager.getPedals(), -1f, 1f) };
        }

        horizontalAxis = axisValues.X;
        if (!useHorizontalInputLerp && Owner.TakesRawAxis)
        {
            rawAxisValues = Owner.actionManager.getPlayerRawMovementAxis();
            horizontalAxis = rawAxisValues.X;
        }

        verticalAxis = Owner.ignition.isTurnedOn ? axisValues.Y : 0f;
    }

    internal void clear()
    {
        horizontalAxis = verticalAxis = 0f;
        moving = false;
    }
}
