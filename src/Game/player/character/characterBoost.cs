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

    /// <summary>What is left of the pace while something slows the character down.</summary>
    internal float slowdown => isSlowedDown ? Owner.animSpeedMultiplier : 1f;

    /// <summary>Running changes all of these at once.</summary>
    public void setPlayerControllerMovementValues(
        float moveSpeedMultiplierValue, float animSpeedMultiplierValue, float jumpPowerValue, float airSpeedValue, float airControlValue)
    {
        Owner.moveSpeedMultiplier = moveSpeedMultiplierValue;
        changeAnimationSpeed(animSpeedMultiplierValue);
        Owner.jumpPower = jumpPowerValue;
        Owner.airSpeed = airSpeedValue;
        Owner.airControl = airControlValue;
        Owner.noAnimatorAirSpeed = airSpeedValue;
    }

    public void resetPlayerControllerMovementValues()
    {
        Owner.moveSpeedMultiplier = originalMoveSpeedMultiplier;
        changeAnimationSpeed(originalAnimationSpeed);
        Owner.jumpPower = originalJumpPower;
        Owner.airSpeed = originalAirSpeed;
        Owner.airControl = originalAirControl;
        Owner.noAnimatorAirSpeed = originalNoAnimatorAirSpeed;
    }

    /// <summary>Sent by whatever slows the character down.</summary>
    public void setReducedVelocity(float newValue)
    {
        isSlowedDown = true;
        Owner.animSpeedMultiplier = newValue;
    }

    public void setNormalVelocity()
    {
        isSlowedDown = false;
        Owner.animSpeedMultiplier = originalAnimationSpeed;
    }

    public void useJumpPlatformWithKeyButton(bool state, float newJumpPower) => Owner.jumpPower = state ? newJumpPower : originalJumpPower;

    internal void rememberStart()
    {
        originalMoveSpeedMultiplier = Owner.moveSpeedMultiplier;
        originalAnimationSpeed = Owner.animSpeedMultiplier;
        originalJumpPower = Owner.jumpPower;
        originalAirSpeed = Owner.airSpeed;
        originalAirControl = Owner.airControl;
        originalNoAnimatorAirSpeed = Owner.noAnimatorAirSpeed;
    }

    /// <summary>Beginning or ending to run frees nobody from what slows it down.</summary>
    private void changeAnimationSpeed(float value)
    {
        if (!isSlowedDown)
        {
            Owner.animSpeedMultiplier = value;
        }
    }
}
