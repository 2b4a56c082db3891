namespace Tarnwick.Game;

/// <summary>Health bars that float over characters.</summary>
[Outline("floating health bars")]
public sealed class playerHealthBarManagementSystem : Component
{
    public void pauseOrResumeShowHealthSliders(bool state) { }
}
