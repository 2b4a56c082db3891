/*
 * Turns the camera about its own axes at a rate set by the look input, with an optional roll. take
 * stores the input and eases the roll towards its target; turn then glides two rotations after
 * these values and adds the result to the Transform. They are turns for one step and no
 * directions, so input back at zero lets the motion run out.
 */
namespace Tarnwick.Game;

/// <summary>Turning without any up or down, and rolling.</summary>
public sealed class cameraFloating : ComponentPart<playerCamera>
{
    public bool canRotateForwardOnZeroGravityModeOn;
    public float rotateForwardOnZeroGravitySpeed;

    private Vector2 playerLookAngle;
    private Quaternion currentCameraRotation = Quaternion.Identity;
    private Quaternion currentForwardRotation = Quaternion.Identity;
    private float forwardRotationAngle;

    /// <summary>1 rolls to the left, -1 to the right.</summary>
    [NotLevelData]
    public float targetForwardRotationAngle { get; set; }

    /// <summary>Told when the key goes down, and when it is let go.</summary>
    public void inputMoveSetRotateToLeftState(bool keyDown) => roll(keyDown ? 1f : 0f);

    public void inputMoveSetRotateToRightState(bool keyDown) => roll(keyDown ? -1f : 0f);

    /// <summary>
    /// Sets the roll without the checks that the keys go through.
    /// </summary>
    public void setForwardRotationValue(float value) => targetForwardRotationAngle = value;

    internal void take(Vector2 look)
    {
        playerLookAngle = look;
        Vector2 speed = Owner.turning.currentSpeed;
        // The mean of both speeds is the part covered per call: at 0.2 and 0.4 a roll from 0 to 1
        // reaches 0.3, then 0.51.
        forwardRotationAngle = Maths.Lerp(forwardRotationAngle, targetForwardRotationAngle, (speed.X + speed.Y) * 0.5f);
    }

    private void roll(float direction)
    {
        bool canRoll = Owner.modes.isCameraTypeFree() && Owner.modes.cameraCanBeUsed
            && Owner.modes.zeroGravityModeOn && canRotateForwardOnZeroGravityModeOn;
        // Letting go passes in any mode, or a roll would last if the mode changed while the key
        // was down.
        if (canRoll || direction == 0f)
        {
            setForwardRotationValue(direction);
        }
    }

    internal void turn(float part, float deltaTime)
    {
        currentCameraRotation = Rotation.Lerp(currentCameraRotation, Rotation.Euler(-playerLookAngle.Y, Owner.look.lookAngle.X, 0f), part);
        if (canRotateForwardOnZeroGravityModeOn)
        {
            currentForwardRotation = Rotation.Lerp(
                currentForwardRotation, Rotation.Euler(0f, 0f, forwardRotationAngle),
                pace.share(rotateForwardOnZeroGravitySpeed * pace.UsualStep, deltaTime));
        }

        // Each is the turn of one physics step.
        Vector3 turn = (currentCameraRotation * currentForwardRotation).ToEuler();
        for (int axis = 0; axis < 3; axis++)
        {
            // Made signed before it is scaled: 350 degrees means -10, and half a step turns by -5,
            // not by 175.
            turn[axis] = Maths.AngleDifference(0f, turn[axis]) * (deltaTime / pace.UsualStep);
        }

        Transform.Turn(turn);
    }
}
