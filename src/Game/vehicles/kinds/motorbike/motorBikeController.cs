namespace Tarnwick.Game;

/// <summary>
/// A motorbike: the back wheel drives, the front wheel steers, and the rider keeps it upright, leans into bends and puts a foot down when
/// it stands. Its speeds, here and in its settings, are kilometres an hour.
/// </summary>
public sealed partial class motorBikeController : wheeledVehicle
{
    public List<Wheels> wheelsList = [];
    public OtherCarParts otherCarParts = new();
    public motorBikeSettings settings = new();

    /// <summary>Holds the bike upright; one is made where the level has none.</summary>
    [Partner] public Balance? balance { get => field.OrNull(); set; }

    /// <summary>Swings the stand down or up when somebody gets off or on.</summary>
    public bool useStandAnimation;
    public string standAnimationName = "";
    public ClipPlayer? mainAnimation;

    [Part] internal readonly bikeLean lean = new();
    [Part] internal readonly riderFoot foot = new();

    public motorBikeController() => collisionForceLimit = 10;

    public enum wheelType
    {
        front,
        rear,
    }

    internal override IReadOnlyList<vehicleWheel> wheels => wheelsList;

    internal override wheeledParts bodyParts => otherCarParts;

    internal override wheeledSettings Drives => settings;

    internal override float SpeedUnit => 3.6f;

    internal override float MostBackward => settings.maxBackwardSpeed;

    internal override float MostHelp => 30f;

    internal override float DeepestWater => 1.05f;

    /// <summary>The rider of a motorbike that slides would fall.</summary>
    internal override bool SlidesOnHandbrake => false;

    /// <summary>Over a crest the front wheel alone would throw it round.</summary>
    internal override bool HoldsItsLine => drive.hasGround();

    protected override float MostSpin => 3f;

    protected override float WorkingSpeed => 20f;

    public override void disableVehicle()
    {
        base.disableVehicle();

        // Nobody holds it any more.
        balance?.Enabled = false;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (Enabled)
        {
            balance = balance ?? mainRigidbody!.Object.Add<Balance>();
            lean.prepare();
        }
    }

    protected override void OnDriverChanged()
    {
        base.OnDriverChanged();
        if (!useStandAnimation || !mainAnimation.IsAlive())
        {
            return;
        }

        if (driving)
        {
            mainAnimation.PlayForward(standAnimationName);
        }
        else
        {
            mainAnimation.PlayBackward(standAnimationName);
        }
    }

    protected override void OnShown()
    {
        balance!.Up = normal;
        foot.watch();
        lean.lean();
    }

    /// <summary>One of the two wheels.</summary>
    public sealed class Wheels : vehicleWheel
    {
        public wheelType wheelSide;

        internal override bool isSteered => wheelSide == wheelType.front;

        internal override bool isDriven => wheelSide == wheelType.rear;
    }

    public sealed class OtherCarParts : wheeledParts
    {
        /// <summary>Turns with the front wheel.</summary>
        public Transform? steeringHandlebar;
    }
}
