namespace Tarnwick.Game;

/// <summary>
/// How a player sees from vehicles. That is as on foot, until he chooses another view there; and again as on foot once he changes that.
/// </summary>
internal sealed class ridingView
{
    private string name = "";
    private bool isInFirstPerson;

    internal void choose(vehicleCameraController.vehicleCameraStateInfo view) =>
        (name, isInFirstPerson) = (view.name, view.firstPersonCamera);

    internal void forget() => name = "";

    internal bool isFirstPerson(bool onFoot) => name.Length > 0 ? isInFirstPerson : onFoot;

    internal bool isChosen(vehicleCameraController.vehicleCameraStateInfo view) => name.Length > 0 && view.enabled && view.name == name;

    internal void write(savedValues kept)
    {
        kept.put("riding view", name);
        kept.put("rides in first person", isInFirstPerson);
    }

    internal void read(savedValues kept) => (name, isInFirstPerson) = (kept.text("riding view"), kept.isTrue("rides in first person"));
}
