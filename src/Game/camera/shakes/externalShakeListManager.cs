namespace Tarnwick.Game;

/// <summary>All shakes of the scene by name. Every camera plays them from this list.</summary>
public sealed class externalShakeListManager : Component
{
    public List<externalShakeInfoListElement> externalShakeInfoList = [];

    private readonly List<headBob> cameras = [];

    public void setShakeInManagerList(externalShakeInfoListElement element, int index) => externalShakeInfoList[index] = element;

    /// <summary>Hands the list to every camera there is now.</summary>
    public void udpateAllHeadbobShakeList()
    {
        findCameras();
        foreach (headBob camera in cameras)
        {
            camera.updateExternalShakeInfoList(externalShakeInfoList);
        }
    }

    /// <summary>Cameras that begin later take it themselves.</summary>
    protected override void OnStart()
    {
        if (externalShakeInfoList.Count > 0)
        {
            udpateAllHeadbobShakeList();
        }
    }

    public void setExternalShakeStateByIndex(int index, bool isFirstPerson)
    {
        externalShakeInfoListElement shake = externalShakeInfoList[index];
        findCameras();
        foreach (headBob camera in cameras)
        {
            camera.setExternalShakeState(isFirstPerson ? shake.firstPersonDamageShake : shake.thirdPersonDamageShake);
        }
    }

    private void findCameras()
    {
        cameras.Clear();
        Scene.FindAll(cameras);
    }
}
