namespace Tarnwick.Game;

/// <summary>Views that stand in the level.</summary>
public sealed class cameraLocked : ComponentPart<playerCamera>
{
    public Transform? lockedCameraElementsParent;

    [Outline("views that stand in the level")]
    public Transform? getLockedCameraTransform() => null;

    /// <summary>Where the flat world lies that a 2.5D view shows.</summary>
    [Outline("views that stand in the level")]
    public Vector3 getOriginalLockedCameraPivotPosition() => Vector3.Zero;

    [Outline("views that stand in the level")]
    public bool is2_5ViewActive() => false;

    /// <summary>The flat world runs along x; otherwise along z.</summary>
    [Outline("views that stand in the level")]
    public bool isMoveInXAxisOn2_5d() => false;
}
