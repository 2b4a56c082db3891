namespace Tarnwick.Game;

public sealed partial class playerCamera
{
    /// <summary>One named view.</summary>
    [CopiesFields]
    public sealed partial class cameraStateInfo
    {
        public string Name = "";

        /// <summary>From the pivot; z is negative.</summary>
        public Vector3 camPositionOffset;

        /// <summary>From the rig's root.</summary>
        public Vector3 pivotPositionOffset;

        /// <summary>From the character, along the rig's own axes.</summary>
        public Vector3 pivotParentPossitionOffset;

        /// <summary>The lowest and highest pitch.</summary>
        public Vector2 yLimits;
        public float initialFovValue;
        public float fovTransitionSpeed = 10f;
        public float maxFovValue;
        public float minFovValue = 17f;
        public Vector3 originalCamPositionOffset;

        public cameraStateInfo()
        {
        }

        public cameraStateInfo(cameraStateInfo other) => copyFields(other);
    }

    public sealed class cameraSettings
    {
        /// <summary>What the camera doesn't pass through.</summary>
        public LayerMask layer;
        public bool useAcelerometer;
        public bool zoomEnabled;
        public bool moveAwayCameraEnabled;

        /// <summary>A wider view in the air and while sprinting.</summary>
        public bool enableMoveAwayInAir = true;
        public bool enableShakeCamera = true;
        public bool shake;
        public bool accelerateShaking;
    }

    /// <summary>A range of distances that the mouse wheel goes through, with a view of its own.</summary>
    public sealed class cameraMouseWheelStates
    {
        public string Name = "";
        public Vector2 cameraDistanceRange;
        public bool changeCameraIfDistanceChanged;
        public float minCameraDistanceToChange;
        public bool changeToAboveCameraState;
        public bool changeCameraFromAboveStateWithName;
        public bool changeCameraFromBelowStateWithName;
        public bool isCurrentCameraState;
        public SceneEvent eventFromAboveCameraState = new();
        public SceneEvent eventFromBelowCameraState = new();
    }
}
