namespace Tarnwick.Game;

/// <summary>
/// While a picture belongs to all, nobody fights: guards and turrets mind nobody, and nothing hurts players, their friends and what they
/// sit in.
/// </summary>
internal sealed class truce
{
    private readonly List<health> people = [];
    private readonly List<vehicleHUDManager> vehicles = [];
    private readonly List<findObjectivesSystem> minds = [];
    private readonly List<manageAITarget> turrets = [];

    internal void begin(Scene scene)
    {
        scene.FindAll(people);
        people.RemoveAll(static one => one.Object.Tag is not ("Player" or "friend"));
        scene.FindAll(vehicles);
        scene.FindAll(minds);
        scene.FindAll(turrets);
        tell(isOn: true, shelter: float.PositiveInfinity);
    }

    /// <param name="secondsToLookAround">So long nothing hurts them yet.</param>
    internal void end(float secondsToLookAround) => tell(isOn: false, secondsToLookAround);

    private void tell(bool isOn, float shelter)
    {
        people.ForEach(one => one.OrNull()?.filter.shelter(shelter));
        vehicles.ForEach(one => one.OrNull()?.hull.shelter(shelter));
        minds.ForEach(one => one.OrNull()?.keepPeace(isOn));
        turrets.ForEach(one => one.OrNull()?.keepPeace(isOn));
    }
}
