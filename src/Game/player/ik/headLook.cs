/*
 * Eases the weight with which the head turns to a place, and passes both to the owner's animator.
 * Two ways lead into turn: lookAlongWeapon takes speed and place from the current weapon,
 * lookAtPower from the last setHeadLookState. Both work on the same weight, so a change between
 * them goes on from where the head is.
 */
namespace Tarnwick.Game;

/// <summary>The head looks at what a weapon or power is aimed at.</summary>
public sealed class headLook : ComponentPart<IKSystem>
{
    private Transform? headLookTarget;
    private float headLookSpeed;
    private float headWeightTarget;
    private bool disableHeadLookState;

    public bool headLookStateEnabled { get; private set; }

    public float currentHeadWeight { get; private set; }

    public float getHeadWeight() => currentHeadWeight;

    public void disableIKWeight() => currentHeadWeight = headWeightTarget = 0f;

    public void setHeadLookState(bool state, float newHeadLookSpeed, Transform? newHeadLookTarget)
    {
        (headLookSpeed, headLookTarget) = (newHeadLookSpeed, newHeadLookTarget);
        // Switching off leaves the flag up: lookAtPower needs it to ease the weight down, and
        // clears it once the weight is 0.
        headLookStateEnabled |= state;
        disableHeadLookState = !state;
        headWeightTarget = state ? 1f : 0f;
    }

    internal void lookAlongWeapon()
    {
        if (Owner.weaponsManager is { } weapons && weapons.IsAlive() && weapons.currentWeaponUsesHeadLookWhenAiming())
        {
            turn(weapons.aimingInThirdPerson ? 1f : 0f, weapons.getCurrentWeaponHeadLookSpeed(),
                weapons.getCurrentHeadLookTargetPosition());
        }
    }

    internal void lookAtPower()
    {
        if (!headLookStateEnabled)
        {
            return;
        }

        if (!disableHeadLookState)
        {
            headWeightTarget = Owner.powersManager?.aimingInThirdPerson ?? false ? 1f : 0f;
        }
        else if (headWeightTarget == 0f && currentHeadWeight == 0f)
        {
            headLookStateEnabled = false;
        }

        if (headLookTarget.IsAlive())
        {
            turn(headWeightTarget, headLookSpeed, headLookTarget.Position);
        }
    }

    private void turn(float target, float speed, Vector3 place)
    {
        headWeightTarget = target;
        // An even pace, unlike a lerp: at speed 2 and frames of 0.02 s the weight gains 0.04 a
        // call, so 0 to 1 takes 25 calls.
        currentHeadWeight = Maths.MoveTowards(currentHeadWeight, target, Scene.Animation.Delta * speed);
        if (currentHeadWeight > 0f)
        {
            Owner.animator?.SetLookAtWeight(1f, 0f, currentHeadWeight);
            Owner.animator?.SetLookAtPosition(place);
        }
    }
}
