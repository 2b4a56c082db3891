namespace Tarnwick.Game;

/// <summary>Lifts a car while the jump button is held, for boost energy.</summary>
public sealed class carImpulse : ComponentPart<carController>
{
    /// <summary>What the force of holding the button adds up to in a second, at sixty frames.</summary>
    private const float Rate = 60f * vehicleLeap.JumpSeconds;
    private const float AfterJump = 0.2f;

    private double lastTimeImpulseUsed;

    public bool usingImpulse { get; private set; }

    public void inputHoldOrReleaseJump(bool holdingButton)
    {
        if (!Owner.MayAct || !Owner.ignition.isTurnedOn || !Owner.settings.canImpulseHoldingJump)
        {
            return;
        }

        if (!holdingButton)
        {
            usingImpulse = false;
        }
        else if (Time.Now > Owner.leap.lastTimeJump + AfterJump)
        {
            usingImpulse = true;
        }
    }

    internal void end() => usingImpulse = false;

    internal void act()
    {
        carSettings settings = Owner.settings;
        if (!usingImpulse || (settings.impulseUseEnergy && Owner.hudManager?.boostAmount <= 0f))
        {
            // An empty one needs the button again.
            usingImpulse = false;
            return;
        }

        Owner.boost.lift();
        Owner.mainRigidbody!.AddForce(Transform.Up * (settings.impulseForce * Rate), ForceMode.Acceleration);
        if (settings.impulseUseEnergy && Time.Now > lastTimeImpulseUsed + settings.impulseUseEnergyRate)
        {
            lastTimeImpulseUsed = Time.Now;
            Owner.hudManager?.boost.use(settings.impulseUseEnergyAmount);
        }
    }
}
