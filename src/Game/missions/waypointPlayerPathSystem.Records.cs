namespace Tarnwick.Game;

public sealed partial class waypointPlayerPathSystem
{
    /// <summary>A place that the runner has to reach.</summary>
    public sealed class wayPointInfo
    {
        public string Name = "";

        /// <summary>The point's object carries a <see cref="mapObjectInformation"/>.</summary>
        public Transform? point;
        public float triggerRadius;

        [BeginsAnew("of a race that is over, only the victory is kept")] public bool reached { get; internal set; }
    }
}
