namespace Tarnwick.Game;

/// <summary>What the map consists of.</summary>
public sealed partial class mapCreator
{
    public sealed class buildingInfo
    {
        public string Name = "";

        /// <summary>The object that triggers send to change to this building.</summary>
        public SceneObject? buildingMapParent;
        public List<floorInfo> buildingFloorsList = [];

        /// <summary>Players begin here.</summary>
        public bool isCurrentMap;
        public bool isInterior;

        /// <summary>Turning to this building on the open map shows it from here.</summary>
        public bool useCameraPositionOnMapMenu;
        public Transform? cameraPositionOnMapMenu;

        /// <summary>From where the plan is seen: from above, or for levels that are played from the side, from there.</summary>
        public mapSystem.mapCameraMovement mapCameraMovementType = mapSystem.mapCameraMovement.XZ;
    }

    public sealed class floorInfo
    {
        public string Name = "";

        /// <summary>As players read it. Floors without numbers count from 0.</summary>
        public int floorNumber;

        /// <summary>Holds the floor's parts, at its height.</summary>
        public SceneObject? floor;

        /// <summary>Off, nothing of it is discovered at first.</summary>
        public bool floorEnabled = true;

        /// <summary>All below <see cref="floor"/>, unless some are named here.</summary>
        public List<mapTileBuilder> mapTileBuilderList = [];

        /// <summary>The height at which the floor lies.</summary>
        internal float height => floor.OrNull()?.Transform.Position.Y ?? 0f;

        /// <summary>Opposite corners of the rectangle around all its parts, or around those that players know, if they know some.</summary>
        internal (Vector2 Low, Vector2 High) measure(bool onlyKnown = false)
        {
            onlyKnown &= mapTileBuilderList.Exists(static part => part.mapPartEnabled);
            Vector2 low = new(float.PositiveInfinity), high = new(float.NegativeInfinity);
            foreach (mapTileBuilder part in mapTileBuilderList)
            {
                if (part.mapPartEnabled || !onlyKnown)
                {
                    low = Vector2.Min(low, part.shape.low);
                    high = Vector2.Max(high, part.shape.high);
                }
            }

            return (low, high);
        }
    }
}
