namespace Tarnwick.Game;

/// <summary>For vehicles that only have seats, such as a bench on a ferry.</summary>
public sealed class dummyVehicleController : vehicleKind
{
    internal override string Steering => "";

    protected override void OnDriverChanged() { }
}
