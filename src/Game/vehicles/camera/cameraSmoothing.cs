namespace Tarnwick.Game;

/// <summary>Lets the view glide to where the hand turned it, instead of being there at once.</summary>
public sealed class cameraSmoothing : ComponentPart<vehicleCameraController>
{
    public bool useSmoothCameraRotation;

    /// <summary>From behind and from above. The speeds are the part of the way in a second, more or less.</summary>
    public bool useSmoothCameraRotationThirdPerson;
    public float smoothCameraRotationSpeedVerticalThirdPerson = 10f;
    public float smoothCameraRotationSpeedHorizontalThirdPerson = 10f;

    /// <summary>Out of the driver's own eyes.</summary>
    public bool useSmoothCameraRotationFirstPerson;
    public float smoothCameraRotationSpeedVerticalFirstPerson = 10f;
    public float smoothCameraRotationSpeedHorizontalFirstPerson = 10f;

    /// <summary>How far the view turns in this frame.</summary>
    /// <param name="left">Of what the hand has asked for.</param>
    internal Vector2 take(ref Vector2 left, bool isFirstPerson, float deltaTime)
    {
        Vector2 speed = isFirstPerson
            ? new(smoothCameraRotationSpeedHorizontalFirstPerson, smoothCameraRotationSpeedVerticalFirstPerson)
            : new(smoothCameraRotationSpeedHorizontalThirdPerson, smoothCameraRotationSpeedVerticalThirdPerson);
        bool isSmooth = useSmoothCameraRotation
            && (isFirstPerson ? useSmoothCameraRotationFirstPerson : useSmoothCameraRotationThirdPerson);
        Vector2 step = isSmooth ? left * new Vector2(pace.glide(speed.X, deltaTime), pace.glide(speed.Y, deltaTime)) : left;
        left -= step;
        return step;
    }
}
