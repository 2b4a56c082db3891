namespace Tarnwick.Game;

/// <summary>All shakes of the scene by name.</summary>
[Outline("handing its shakes to every head bob")]
public sealed class externalShakeListManager : Component
{
    public List<externalShakeInfoListElement> externalShakeInfoList = [];

    public void setShakeInManagerList(externalShakeInfoListElement element, int index) { }
}
