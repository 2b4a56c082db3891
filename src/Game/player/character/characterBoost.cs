namespace Tarnwick.Game;

/// <summary>Powers, effects and platforms that make the character faster or slower for a while, and the way back.</summary>
public sealed class characterBoost : characterPart
{
    private float originalMoveSpeedMultiplier;
    private float originalAnimationSpeed;
    private float originalJumpPower;
    private float originalAirSpeed;
    private float originalAirControl;
    private float originalNoAnimatorAirSpeed;
    private bool isSlowedDown;
    private float ownAnimationSpeed;
    private float ownJumpPower;

    /// <summary>From a platform, for whoever stands on it, running or not.</summary>
    private float? lentJumpPower;

    /// <summary>What is left of the pace while something slows the character down.</summary>
    internal float slowdown => (isSlowedDown ? Owner.pose.animSpeedMultiplier : 1f) * Owner.wading.slowdown;

    /// <summary>Running changes all of these at once.</summary>
    public void setPlayerControllerMovementValues(
        float moveSpeedMultiplierValue, float animSpeedMultiplierValue, float jumpPowerValue, float airSpeedValue, float airControlValue)
    {
        Owner.legs.moveSpeedMultiplier = moveSpeedMultiplierValue;
        changeAnimationSpeed(animSpeedMultiplierValue);
        changeJumpPower(jumpPowerValue);
        Owner.fall.airSpeed = airSpeedValue;
        Owner.fall.airControl = airControlValue;
        Owner.firstPersonPace.noAnimatorAirSpeed = airSpeedValue;
    }

    public void resetPlayerControllerMovementValues()
    {
        Owner.legs.moveSpeedMultiplier = originalMoveSpeedMultiplier;
        changeAnimationSpeed(originalAnimationSpeed);
        changeJumpPower(originalJumpPower);
        Owner.fall.airSpeed = originalAirSpeed;
        Owner.fall.airControl = originalAirControl;
        Owner.firstPersonPace.noAnimatorAirSpeed = originalNoAnimatorAirSpeed;
    }

    /// <summary>Sent by whatever slows the character down.</summary>
    public void setReducedVelocity(float newValue)
    {
        isSlowedDown = true;
        Owner.pose.animSpeedMultiplier = newValue;
    }

    public void setNormalVelocity()
    {
        isSlowedDown = false;
        Owner.pose.animSpeedMultiplier = ownAnimationSpeed;
    }

    public void useJumpPlatformWithKeyButton(bool state, float newJumpPower)
    {
        lentJumpPower = state ? newJumpPower : null;
        changeJumpPower(ownJumpPower);
    }

    internal void rememberStart()
    {
        originalMoveSpeedMultiplier = Owner.legs.moveSpeedMultiplier;
        originalAnimationSpeed = ownAnimationSpeed = Owner.pose.animSpeedMultiplier;
        originalJumpPower = ownJumpPower = Owner.leaps.jumpPower;
        originalAirSpeed = Owner.fall.airSpeed;
        originalAirControl = Owner.fall.airControl;
        originalNoAnimatorAirSpeed = Owner.firstPersonPace.noAnimatorAirSpeed;
    }

    private void changeJumpPower(float own)
    {
        ownJumpPower = own;
        Owner.leaps.jumpPower = lentJumpPower ?? own;
    }

    /// <summary>Beginning or ending to run frees nobody from what slows it down.</summary>
    private void changeAnimationSpeed(float value)
    {
        ownAnimationSpeed = value;
        if (!isSlowedDown)
        {
            Owner.pose.animSpeedMultiplier = value;
        }
    }
}
