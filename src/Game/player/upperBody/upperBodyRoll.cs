/*
 * Adds an extra angle to the chest about chestUpVector. setCurrentBodyRotation sets that angle
 * together with the lean to come back to, a shake moves it away from the lean and back, and apply
 * adds it to the chest's pose.
 */
namespace Tarnwick.Game;

/// <summary>The lean that belongs to a weapon, and the jolt of each shot.</summary>
public sealed class upperBodyRoll : ComponentPart<upperBodyRotationSystem>
{
    public bool shakeUpperBodyEnabled = true;

    /// <summary>The axis of the lean among the chest's own angles.</summary>
    public Vector3 chestUpVector = Vector3.UnitZ;

    private Routine? shake;
    private float lean;

    public float currentExtraRotation { get; private set; }

    public void setNewChestUpVectorValue(Vector3 newValue) => chestUpVector = newValue;

    public void setCurrentBodyRotation(float bodyRotation) => currentExtraRotation = lean = bodyRotation;

    public void checkShakeUpperBodyRotationCoroutine(float extraAngleValue, float speedValue)
    {
        // A speed of 0 would leave part at 0 and the shake without an end.
        if (shakeUpperBodyEnabled && Owner.IKUpperBodyEnabled && speedValue > 0f)
        {
            StopRoutine(shake);
            shake = StartRoutine(shakeOnce(extraAngleValue, speedValue));
        }
    }

    public void stopShakeUpperBodyRotation() => StopRoutine(shake);

    internal void apply()
    {
        if (currentExtraRotation != 0f)
        {
            Transform chest = Owner.chestTransform!;
            chest.LocalEulerAngles += chestUpVector * currentExtraRotation;
        }
    }

    /// <summary>
    /// With a lean of 10 and an angle of 5 it heads for 15, then for 10; at a speed of 4 each way
    /// lasts about a quarter of a second. The lean is read anew each frame, so a change meanwhile
    /// is followed.
    /// </summary>
    private IEnumerator<Wait> shakeOnce(float angle, float speed)
    {
        for (int way = 0; way < 2; way++)
        {
            float part = 0f;
            while (part < 1f)
            {
                part += Time.Delta * speed;
                currentExtraRotation = Maths.Lerp(currentExtraRotation, way == 0 ? lean + angle : lean, part);
                yield return Wait.NextFrame;
            }
        }
    }
}
