namespace Tarnwick.Game;

/// <summary>Turns an engine on and off, and burns its fuel.</summary>
public sealed class engineSwitch : ComponentPart<motorVehicle>
{
    /// <summary>Seconds after which whoever still wants to drive on a dead engine reads again why it doesn't.</summary>
    private const float UntilToldAgain = 2f;

    private bool ranDry;
    private bool wasAsked;
    private double lastAnswer = double.NegativeInfinity;

    public bool isTurnedOn { get; private set; }

    public void turnOnOrOff(bool state, bool previouslyTurnedOn)
    {
        isTurnedOn = state;
        if (state)
        {
            setTurnOnState();
        }
        else
        {
            setTurnOffState(previouslyTurnedOn);
        }
    }

    public void setTurnOnState()
    {
        isTurnedOn = true;
        Owner.lamps.shine(true);
        Owner.OnEngineStarted();
    }

    /// <summary>Ends whatever the driver held, too. <paramref name="previouslyTurnedOn"/> lets it be heard.</summary>
    public void setTurnOffState(bool previouslyTurnedOn)
    {
        isTurnedOn = ranDry = false;
        Owner.axes.clear();
        Owner.boost.inputHoldOrReleaseTurbo(false);
        Owner.lamps.shine(false);
        Owner.OnEngineStopped(previouslyTurnedOn);
    }

    /// <summary>The driver turns the key.</summary>
    public void inputSetTurnOnState()
    {
        if (Owner.MayAct && Owner.hudManager?.canSetTurnOnState != false
            && (!Owner.NeedsFuelToStart || Owner.hudManager?.hasFuel() != false))
        {
            turnOnOrOff(!isTurnedOn, isTurnedOn);
        }
    }

    /// <summary>False when there is nothing left to burn: then the engine dies.</summary>
    internal bool burn()
    {
        if (ranDry && Owner.hudManager!.hasFuel())
        {
            ranDry = false;
            if (Owner.hudManager!.usedByAI)
            {
                // Nobody sits there to turn the key.
                turnOnOrOff(true, previouslyTurnedOn: false);
            }

            Owner.hudManager!.boarding.tellDriver("Fuel again: start the engine");
        }

        answer(MathF.Abs(Owner.axes.axisValues.Y) > 0.1f);

        if (!Owner.axes.moving || Owner.hudManager?.useFuel() != false)
        {
            return true;
        }

        if (isTurnedOn)
        {
            turnOnOrOff(false, previouslyTurnedOn: true);
            ranDry = true;
            Owner.hudManager!.boarding.tellDriver("The tank is empty");
        }

        return false;
    }

    /// <summary>Whoever wants to drive on a dead engine may have missed why it died, or have got in since.</summary>
    private void answer(bool isAsked)
    {
        bool isNews = !wasAsked || Time.Since(lastAnswer) >= UntilToldAgain;
        if (isAsked && isNews && !isTurnedOn && Owner.driving && Owner.hudManager is { } hub)
        {
            lastAnswer = Time.Now;
            hub.boarding.tellDriver(hub.hasFuel() ? "The engine is off: start it" : "The tank is empty", hub.hasFuel() ? "Engine" : "");
        }

        wasAsked = isAsked;
    }
}
