namespace Tarnwick.Game;

public sealed partial class lockedCameraSystem
{
    public enum numberOfAimDirection
    {
        two = 2,
        four = 4,
        eight = 8,
    }

    /// <summary>A part of the level with views of its own, or one that brings the free view back.</summary>
    public sealed class cameraElement
    {
        public string name = "";
        public List<cameraAxis> cameraTransformList = [];

        /// <summary>Whoever enters gets the free view back.</summary>
        public bool setCameraToFree;

        [NotLevelData]
        [BeginsAnew("who was there last")] public bool isCurrentCameraTransform;
    }

    /// <summary>One view: where its camera stands, what it does there, and how a character moves and aims below it.</summary>
    public sealed class cameraAxis
    {
        public string name = "";

        /// <summary>Turns the view sideways. The camera stands below it; around it there may be a pivot that follows the player.</summary>
        public Transform? axis;
        public Transform? cameraPosition;
        public Transform? lockedCameraPivot;
        public bool useDifferentCameraFov;
        public float fovValue;

        /// <summary>Slides over instead of cutting; the speed is 1 / seconds.</summary>
        public bool smoothCameraTransition;
        public float cameraTransitionSpeed;

        /// <summary>The pivot is with the player from the start.</summary>
        public bool useZeroCameraTransition;
        public bool startGameWithThisView;
        public SceneObject? playerForView;
        public bool useMultiplePlayers;
        public List<SceneObject> playerForViewList = [];
        public bool smoothTransitionAtStart;

        public bool followPlayerPosition;
        public bool followPlayerPositionSmoothly;

        /// <summary>Metres a second when following evenly; otherwise the seconds it lags behind.</summary>
        public float followPlayerPositionSpeed;
        public bool useLerpToFollowPlayerPosition;
        public bool useSeparatedVerticalHorizontalSpeed;
        public float verticalFollowPlayerPositionSpeed;
        public float horizontalFollowPlayerPositionSpeed;

        /// <summary>Follows a box around the player, which only moves when the player pushes against its sides.</summary>
        public bool useBoundToFollowPlayer;
        public float heightBoundTop;
        public float widthBoundRight;
        public float widthBoundLeft;
        public float depthBoundFront;
        public float depthBoundBackward;
        public Vector3 boundOffset;

        /// <summary>Looks ahead to the side that the player faces; the speeds are seconds.</summary>
        public bool useHorizontalOffsetOnFaceSide;
        public float horizontalOffsetOnFaceSide;
        public float inputToleranceOnFaceSide;
        public float horizontalOffsetOnFaceSideSpeed;
        public bool useHorizontalOffsetOnFaceSideOnMoving;
        public float horizontalOffsetOnFaceSideOnMoving;
        public float inputToleranceOnFaceSideOnMoving;
        public float horizontalOffsetOnFaceSideOnMovingSpeed;
        public bool use2_5dVerticalOffsetOnMove;
        public float verticalTopOffsetOnMove;
        public float verticalBottomOffsetOnMove;
        public float verticalOffsetOnMoveSpeed;

        /// <summary>Runs along a row of places and turns with its bends.</summary>
        public bool useWaypoints;
        public float waypointCameraRotationSpeed;
        public bool useNextWaypointDirection;
        public List<Transform> waypointList = [];

        public bool lookAtPlayerPosition;
        public float lookAtPlayerPositionSpeed;
        public bool useRotationLimits;
        public Vector2 rotationLimitsX = new(-90f, 90f);
        public Vector2 rotationLimitsY = new(-90f, 90f);
        public bool usePositionOffset;
        public Vector3 positionOffset;

        /// <summary>The player may look around a little; with a spring the view returns.</summary>
        public bool cameraCanRotate;
        public Vector2 rangeAngleX = new(-90f, 90f);
        public Vector2 rangeAngleY = new(-90f, 90f);
        public bool useSpringRotation;
        public float springRotationDelay;
        public bool smoothRotation;
        public float rotationSpeed;
        public bool canUseZoom;
        public float zoomValue;
        public bool canMoveCamera;
        public float moveCameraSpeed;
        public Vector2 moveCameraLimitsX = new(-2f, 2f);
        public Vector2 moveCameraLimitsY = new(-2f, 2f);
        public bool smoothCameraMovement;
        public float smoothCameraSpeed;
        public bool useSpringMovement;
        public float springMovementDelay;

        /// <summary>Buttons turn the view around the player.</summary>
        public bool canRotateCameraHorizontally;
        public float horizontalCameraRotationSpeed;

        public bool useTankControls;
        public bool useRelativeMovementToLockedCamera = true;
        public bool changeRootMotionActive;
        public bool useRootMotionActive = true;

        /// <summary>A flat world, seen from the side, along x or else along z.</summary>
        public bool use2_5dView;
        public Transform? pivot2_5d;
        public Transform? lookDirection2_5d;
        public bool useDefaultZValue2_5d;
        public bool moveInXAxisOn2_5d;
        public Vector2 moveCameraLimitsX2_5d = new(-3f, 3f);
        public Vector2 moveCameraLimitsY2_5d = new(-3f, 3f);
        public bool clampAimDirections;
        public numberOfAimDirection numberOfAimDirections = numberOfAimDirection.eight;
        public bool useTopDownView;
        public Transform? topDownPivot;
        public Transform? topDownLookDirection;
        public float extraTopDownYRotation;
        public Vector2 moveCameraLimitsXTopDown = new(-4f, 4f);
        public Vector2 moveCameraLimitsYTopDown = new(-3f, 3f);
        public bool use8DiagonalAim;
        public bool usePointAndClickSystem;
        public float moveCameraCursorSpeed = 0.1f;
        public bool checkPossibleTargetsBelowCursor = true;
        public bool useAimAssist = true;
        public bool lookOnlyIfTargetOnScreen;
        public bool lookOnlyIfTargetVisible;
        public bool useTransparetSurfaceSystem;

        public bool useAxisEvents;
        public bool useEventOnEnter;
        public SceneEvent eventOnEnter = new();
        public bool useEventOnExit;
        public SceneEvent eventOnExit = new();

        /// <summary>How the level has it; looking around starts from there.</summary>
        [NotLevelData]
        public float originalPivotRotationY;

        [NotLevelData]
        public float originalCameraRotationX;

        [NotLevelData]
        public Vector3 originalCameraAxisLocalPosition;

        [NotLevelData]
        public Vector3 originalLockedCameraPivotPosition;
    }
}
