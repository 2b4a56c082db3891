/*
 * Turns the rig in zero gravity off the ground, where turnRig hands over to floatFreely. Look and
 * roll are smoothed as separate rotations, then joined into one turn of the rig.
 */
namespace Tarnwick.Game;

/// <summary>Turning without any up or down, and rolling.</summary>
public sealed partial class playerCamera
{
    public bool canRotateForwardOnZeroGravityModeOn;
    public float rotateForwardOnZeroGravitySpeed;

    private Vector2 playerLookAngle;
    /// <summary>
    /// A turn for one physics step, not an orientation: without input it eases back to identity and
    /// the rig coasts to a stop.
    /// </summary>
    private Quaternion currentCameraRotation = Quaternion.Identity;
    private Quaternion currentForwardRotation = Quaternion.Identity;
    private float forwardRotationAngle;

    /// <summary>1 rolls to the left, -1 to the right.</summary>
    [NotLevelData]
    public float targetForwardRotationAngle { get; set; }

    private void floatFreely(float part, float deltaTime)
    {
        currentCameraRotation = Rotation.Lerp(currentCameraRotation, Rotation.Euler(-playerLookAngle.Y, lookAngle.X, 0f), part);
        if (canRotateForwardOnZeroGravityModeOn)
        {
            currentForwardRotation = Rotation.Lerp(
                currentForwardRotation, Rotation.Euler(0f, 0f, forwardRotationAngle),
                share(rotateForwardOnZeroGravitySpeed * UsualStep, deltaTime));
        }

        // Each is the turn of one physics step.
        Vector3 turn = (currentCameraRotation * currentForwardRotation).ToEuler();
        // A turn of -10 degrees may read as 350, which would nearly go full circle. In a frame of
        // 0.01 s, -10 becomes -5.
        for (int axis = 0; axis < 3; axis++)
        {
            turn[axis] = Maths.AngleDifference(0f, turn[axis]) * (deltaTime / UsualStep);
        }

        Transform.Turn(turn);
    }
}
