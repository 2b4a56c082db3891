namespace Tarnwick.Game;

/// <summary>
/// Vehicles whose drivers watch a film or wait for a friend: they stop within a few metres, lest they roll into a lake meanwhile. By a
/// force, since a car sets its own damping in each step.
/// </summary>
internal sealed class haltingVehicles
{
    /// <summary>The part of its speed that each loses in a second, more or less.</summary>
    private const float Braking = 3.5f;

    private readonly List<Rigidbody> vehicles = [];

    internal void add(playerController? driver)
    {
        if (driver.OrNull()?.getCurrentVehicle().OrNull()?.Get<Rigidbody>() is { } vehicle && !vehicles.Contains(vehicle))
        {
            vehicles.Add(vehicle);
        }
    }

    internal void clear() => vehicles.Clear();

    /// <summary>To be called in each physics step.</summary>
    /// <param name="enough">Metres a second at which one has stopped, and may drive on.</param>
    internal void brake(float enough = 0f)
    {
        for (int i = vehicles.Count - 1; i >= 0; i--)
        {
            if (vehicles[i].IsAlive() && vehicles[i].OwnVelocity.Length() >= enough)
            {
                vehicles[i].AddForce(vehicles[i].OwnVelocity * -Braking, ForceMode.Acceleration);
            }
            else
            {
                vehicles.RemoveAt(i);
            }
        }
    }
}
