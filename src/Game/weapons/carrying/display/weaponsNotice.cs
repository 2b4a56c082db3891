namespace Tarnwick.Game;

/// <summary>Tells the player why something can't be picked up or thrown away.</summary>
public sealed class weaponsNotice : ComponentPart<playerWeaponsManager>
{
    public SceneObject? weaponsMessageWindow;
    public string cantDropCurrentWeaponMessage = "can't be dropped";
    public string cantPickWeaponMessage = "can't be dropped, so there is no room for another weapon";
    public string cantPickAttachmentMessage = "fits none of your weapons";
    public string ownedWeaponMessage = "not needed: you have one";
    public string fullHealthMessage = "not needed: you aren't hurt";
    public string fullEnergyMessage = "not needed: you have all your energy";
    public string fullAmmoMessage = "not needed: you can carry no more";
    public float weaponMessageDuration = 3f;

    /// <summary>Seconds for which nobody reads again what he just read, as long as he keeps coming by.</summary>
    private const float Quiet = 30f;

    private readonly Dictionary<string, double> lastMet = [];
    private bool hasMetOwned;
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
            Scene.Log.Detail(message);
        }
    }

    public void showCantPickAttacmentMessage(string attachmentName) => refuse(attachmentName, cantPickAttachmentMessage);

    /// <summary>Of what he merely walked by: he asked for nothing, so he reads it once.</summary>
    internal void mention(string name, string reason)
    {
        bool isNews = !lastMet.TryGetValue(name, out double moment) || Time.Since(moment) > Quiet;
        lastMet[name] = Time.Now;
        if (isNews)
        {
            refuse(name, reason);
        }
    }

    /// <summary>Of a weapon that he has already. Every fallen guard leaves one, so this is said only once.</summary>
    internal void mentionOwned(string name)
    {
        if (!hasMetOwned)
        {
            hasMetOwned = true;
            refuse(name, ownedWeaponMessage);
        }
    }

    internal void refuse(string name, string reason) => showObjectMessage($"{name} {reason}", weaponMessageDuration, weaponsMessageWindow);
}
