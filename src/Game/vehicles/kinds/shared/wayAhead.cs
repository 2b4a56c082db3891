namespace Tarnwick.Game;

/// <summary>
/// Tells a driver who gets no further to turn round. What holds him is often hidden by the vehicle itself, and a bank that is too steep
/// looks like any other.
/// </summary>
public sealed class wayAhead : ComponentPart<motorVehicle>
{
    private const float Patience = 2f;

    /// <summary>Metres; who comes further within that time gets on, if slowly.</summary>
    private const float Near = 1.2f;

    private Vector3 lastPlace;
    private float direction;
    private float seconds;

    /// <summary>Where he was told to try the other way, and which way he had tried.</summary>
    private (Vector3 Place, float Direction) told;

    /// <summary>To be called in every frame.</summary>
    internal void watch(bool isHeld)
    {
        float wanted = isHeld || Owner.upright.rotating ? 0f : MathF.Sign(Owner.axes.verticalAxis);
        if (wanted == 0f || wanted != direction || Vector3.Distance(lastPlace, Transform.Position) > Near)
        {
            (direction, lastPlace, seconds) = (wanted, Transform.Position, 0f);
            return;
        }

        // Once, until he tries something else. Who pushes gently sets off slowly, and nothing holds him.
        bool wasPatient = seconds < Patience;
        seconds += Time.Delta * MathF.Abs(Owner.axes.verticalAxis);
        if (wasPatient && seconds >= Patience)
        {
            Owner.hudManager?.boarding.tellDriver(advise());
            told = (lastPlace, direction);
        }
    }

    /// <summary>Between a tree and a bank neither way leads on: who was told to turn round must not be sent back again.</summary>
    private string advise()
    {
        if (Owner.MayJump && told.Direction == -direction && Vector3.Distance(told.Place, lastPlace) <= Near)
        {
            return "No way ahead or back: jump!";
        }

        return direction > 0f ? "No way ahead: drive back and turn" : "No way back: drive forwards";
    }
}
