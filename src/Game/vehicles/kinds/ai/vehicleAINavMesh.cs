namespace Tarnwick.Game;

public sealed class vehicleAINavMesh : Component
{
    /// <summary>What a driver that is no player asks of its car.</summary>
    public sealed class movementInfo
    {
        /// <summary>-1 to 1, to the right.</summary>
        public float steering;

        /// <summary>-1 to 1; below 0 brakes and backs up.</summary>
        public float accel;
        public float footbrake;
        public float handbrake;
    }
}
