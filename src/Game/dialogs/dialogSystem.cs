namespace Tarnwick.Game;

/// <summary>
/// One player's conversations. Both who talk stand still and face each other until one of them is hit, dies or is gone, the player leaves,
/// or the last line was read.
/// </summary>
[ActsOnce]
public sealed partial class dialogSystem : Component, IAnswersKeys
{
    private const claims Taken = claims.control | claims.use | claims.view | claims.headBob | claims.cursor | claims.gamepadCursor
        | claims.touchControls | claims.overlays | claims.hud | claims.pauseKey;

    public bool dialogEnabled = true;
    public SceneObject? playerGameObject;
    [Partner] public usingDevicesSystem? usingDevicesManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }

    [Part] internal readonly dialogLines lines = new();
    [Part] internal readonly dialogPage page = new();
    [Part] internal readonly dialogMeeting meeting = new();
    [Part] internal readonly dialogBystanders bystanders = new();

    private long frameOfOpening;

    public dialogContentSystem? currentDialogContentSystem { get; private set; }

    public remoteEventSystem? currentRemoteEventSystem => currentDialogContentSystem.OrNull()?.speaker.Get<remoteEventSystem>();

    public bool dialogActive { get; private set; }

    /// <summary>Behind a film nobody does.</summary>
    internal bool isRead => dialogActive && pauseManager?.activity.isTakenBeside(claims.hud, claims.atDevice) != true;

    bool IAnswersKeys.answers(string operation) => dialogActive;

    public void setNewDialogContent(dialogContentSystem newContent)
    {
        closeDialog();
        if (!pauseManager.IsAlive() || !playerGameObject.IsAlive() || newContent.isSilent || !lines.begin(newContent))
        {
            newContent.finish();
            return;
        }

        currentDialogContentSystem = newContent;
        frameOfOpening = Time.FrameCount;
        dialogActive = true;
        usingDevicesManager?.use.takeKey(this, true);

        // What was called out from afar would hang before the faces.
        usingDevicesManager?.stopShowObjectMessage();
        pauseManager.hold(this, Taken, page.dialogPanel, close: breakOff);
        meeting.begin(newContent.speaker, playerGameObject);
        lines.updateDialogContent();
    }

    /// <summary>Ends the conversation as its last button does.</summary>
    public void closeDialog()
    {
        if (dialogActive)
        {
            dialogInfo? last = lines.currentDialogInfo;
            SceneObject? heard = currentDialogContentSystem.OrNull()?.Object;
            playerGameObject.OrNull()?.Get<playerController>()?.hands.spare(currentDialogContentSystem.OrNull()?.speaker.Transform);
            bystanders.end(isOver: true);
            end();
            usingDevicesManager?.choice.putLast(heard);
            if (last is { activateWhenDialogClosed: true })
            {
                lines.checkDialogEvents();
            }
        }
    }

    /// <summary>The use key goes on, too, or gives the answer that is marked.</summary>
    public void inputNextLine()
    {
        if (isRead && Time.FrameCount > frameOfOpening && lines.currentDialogInfo is { } line)
        {
            if (line.asks)
            {
                page.giveAnswer();
            }
            else if (line.isLast)
            {
                closeDialog();
            }
            else
            {
                lines.setNextDialog();
            }
        }
    }

    protected override void OnFrame()
    {
        if (!dialogActive)
        {
            return;
        }

        if (!currentDialogContentSystem.IsAlive() || !currentDialogContentSystem.IsRunning || meeting.isDisturbed)
        {
            end();
        }
        else
        {
            page.follow();
            meeting.follow();
            bystanders.follow();
        }
    }

    protected override void OnDisable() => end();

    /// <summary>The player walks away, which counts as an end; or he falls, which doesn't.</summary>
    private void breakOff()
    {
        if (playerGameObject.OrNull()?.Get<playerController>() is { isDown: false })
        {
            closeDialog();
        }
        else
        {
            end();
        }
    }

    /// <summary>Everybody is free again. What the last line would set off doesn't happen.</summary>
    internal void end()
    {
        if (!dialogActive)
        {
            return;
        }

        dialogActive = false;
        dialogContentSystem? content = currentDialogContentSystem.OrNull();
        currentDialogContentSystem = null;
        meeting.end();
        bystanders.end(isOver: false);
        pauseManager?.letGo(this);
        usingDevicesManager?.use.takeKey(this, false);

        // A dialog's own use of the thing ends the same way as it began, if the thing is still the chosen one.
        if (content is { dialogActive: true, isInUse: true } && usingDevicesManager?.objectToUse == content.Object)
        {
            usingDevicesManager!.useDevice();
        }

        content?.finish();
    }
}
