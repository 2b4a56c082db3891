namespace Tarnwick.Game;

/// <summary>The two arms of a flying machine with their rotors: they tilt to where it goes.</summary>
public sealed class engineArms : ComponentPart<flyingController>
{
    [BeginsAnew("rotors turn", Reach = AnewReach.Place)] public Transform? leftEngineTransform;
    [BeginsAnew("rotors turn", Reach = AnewReach.Place)] public Transform? rightEngineTransform;

    /// <summary>Degrees a second.</summary>
    public float engineRotationSpeed = 10f;
    public Transform? leftEngineArmTransform;
    public Transform? rightEngineArmTransform;

    /// <summary>Degrees by which the arms tilt up and down, and forward.</summary>
    public float engineArmRotationAmountForward;
    public float engineArmRotationAmountRight;
    public float engineArmExtraRotationAmount;
    public float engineArmRotationSpeed;

    /// <summary>Degrees by which the whole machine leans to where it flies.</summary>
    public float leanOnMove = 8f;

    internal void turn()
    {
        float up = engineArmRotationAmountForward, ahead = engineArmRotationAmountRight;
        float motor = Owner.motorInput * ahead, roll = Owner.rollDirection * ahead,
            side = Owner.axes.horizontalAxis * up, height = Owner.heightInput * up;
        tilt(leftEngineArmTransform, motor - roll, height - side);
        tilt(rightEngineArmTransform, motor + roll, -height - side);
        spin(leftEngineTransform, 1f);
        spin(rightEngineTransform, -1f);
    }

    private void tilt(Transform? arm, float x, float z)
    {
        if (arm.IsAlive())
        {
            float mostX = engineArmRotationAmountRight + engineArmExtraRotationAmount,
                mostZ = engineArmRotationAmountForward + engineArmExtraRotationAmount;
            Quaternion wanted = Rotation.Euler(Maths.Clamp(x, -mostX, mostX), 0f, Maths.Clamp(z, -mostZ, mostZ));
            arm.LocalRotation = Rotation.Lerp(arm.LocalRotation, wanted, Time.Delta * engineArmRotationSpeed);
        }
    }

    private void spin(Transform? rotor, float side)
    {
        if (rotor.IsAlive())
        {
            rotor.LocalRotation *= Rotation.AngleAxis(engineRotationSpeed * Time.Delta * side, Vector3.UnitY);
        }
    }
}
