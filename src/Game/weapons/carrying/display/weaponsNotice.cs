namespace Tarnwick.Game;

/// <summary>Tells the player why something can't be picked up or thrown away.</summary>
public sealed class weaponsNotice : ComponentPart<playerWeaponsManager>
{
    public SceneObject? weaponsMessageWindow;
    public string cantDropCurrentWeaponMessage = "can't be dropped";
    public string cantPickWeaponMessage = "can't be dropped, so there is no room for another weapon";
    public string cantPickAttachmentMessage = "fits none of your weapons";
    public float weaponMessageDuration = 3f;

    private Routine? weaponMessageCoroutine;

    public void showObjectMessage(string message, float messageDuration, SceneObject? messagePanel)
    {
        StopRoutine(weaponMessageCoroutine);
        if (messagePanel.IsAlive())
        {
            // A new one, also where the last one still waits to be read.
            messagePanel.SetActive(false);
            messagePanel.SetActive();
            messagePanel.GetInChildren<Text>()?.Value = message;
            Owner.usingDevicesManager?.checkDeviceName();
            weaponMessageCoroutine = StartRoutine(brieflyShown.show(messagePanel, messageDuration));
        }
        else
        {
            Scene.Log.Info(message);
        }
    }

    public void showCantPickAttacmentMessage(string attachmentName) => refuse(attachmentName, cantPickAttachmentMessage);

    internal void refuse(string name, string reason) => showObjectMessage($"{name} {reason}", weaponMessageDuration, weaponsMessageWindow);
}
