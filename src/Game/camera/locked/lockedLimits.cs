namespace Tarnwick.Game;

/// <summary>The box that a following view doesn't leave, handed over by the zones of a flat world.</summary>
public sealed class lockedLimits : ComponentPart<playerCamera>
{
    private Vector3 currentCameraLimitPosition;
    private bool useWidthLimit;
    private Vector2 widthLimit;
    private bool useHeightLimit;
    private Vector2 heightLimit;
    private bool useDepthLimit;
    private Vector2 depthLimit;

    public bool useCameraLimit { get; private set; }

    /// <summary>The zone whose limits these are.</summary>
    internal Component? giver { get; set; }

    /// <summary>
    /// How the world is seen that they limit: as in the first view that goes along with the player after they came. Other views don't mind
    /// them, and whoever comes back finds them again.
    /// </summary>
    internal string side { get; set; } = "";

    /// <summary>How near the camera stands in that world, where a zone says so.</summary>
    internal float? nearness { get; set; }

    public void setCameraLimit(
        bool useCameraLimitValue, bool useWidthLimitValue, float newWidthLimitRight, float newWidthLimitLeft, bool useHeightLimitValue,
        float newHeightLimitUpper, float newHeightLimitLower,
        Vector3 newCameraLimitPosition, bool depthLimitEnabled, float newDepthLimitFront,
        float newDepthLimitBackward)
    {
        useCameraLimit = useCameraLimitValue;
        side = "";
        currentCameraLimitPosition = newCameraLimitPosition;
        (useWidthLimit, widthLimit) = (useWidthLimitValue, new Vector2(-newWidthLimitLeft, newWidthLimitRight));
        (useHeightLimit, heightLimit) = (useHeightLimitValue, new Vector2(-newHeightLimitLower, newHeightLimitUpper));
        (useDepthLimit, depthLimit) = (depthLimitEnabled, new Vector2(-newDepthLimitBackward, newDepthLimitFront));
    }

    internal void clear()
    {
        useCameraLimit = false;
        giver = null;
        nearness = null;
    }

    /// <summary>This view shows the world that they limit, or is the first to do so.</summary>
    internal bool concern(lockedCameraSystem.cameraAxis view) => side.Length == 0 || side == sideOf(view);

    /// <summary>Width is counted along the flat world, where the camera's own place counts too when that runs along x.</summary>
    internal Vector3 apply(Vector3 place)
    {
        lockedCameraSystem.cameraAxis view = Owner.lockedView.currentLockedCameraAxisInfo!;
        bool isAlongX = view.moveInXAxisOn2_5d;
        side = side.Length > 0 || !useCameraLimit ? side : sideOf(view);
        if (!useCameraLimit || !concern(view))
        {
            return place;
        }

        Vector3 centre = currentCameraLimitPosition, camera = Owner.stage.lockedCameraAxis!.LocalPosition;
        if (useHeightLimit)
        {
            place.Y = clamp(place.Y, centre.Y - camera.Y, heightLimit);
        }

        if (useWidthLimit)
        {
            place = isAlongX
                ? place with { X = clamp(place.X, centre.X - camera.X, widthLimit) }
                : place with { Z = clamp(place.Z, centre.Z, widthLimit) };
        }

        if (useDepthLimit)
        {
            place = isAlongX
                ? place with { Z = clamp(place.Z, centre.Z, depthLimit) } : place with { X = clamp(place.X, centre.X, depthLimit) };
        }

        return place;
    }

    private static string sideOf(lockedCameraSystem.cameraAxis view) =>
        !view.use2_5dView ? "above" : view.moveInXAxisOn2_5d ? "z" : "x";

    private static float clamp(float value, float centre, Vector2 limit) => Maths.Clamp(value, centre + limit.X, centre + limit.Y);
}
