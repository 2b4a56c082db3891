/*
 * Shows messages on panels for a short time, each timed by a routine that is stopped and started
 * anew when the next message comes. The full-inventory panel has its own routine; messages about
 * objects share another, and keep their panel, text and frame so that a later call can tell
 * whether to join or replace them.
 */
namespace Tarnwick.Game;

/// <summary>Short messages about what happened to the things that the player carries.</summary>
[ActsOnce]
public sealed class inventoryMessages : ComponentPart<inventoryManager>
{
    public SceneObject? fullInventoryMessage;
    public float fullInventoryMessageTime = 2f;

    /// <summary>About using things.</summary>
    public SceneObject? usedObjectMessage;
    public float usedObjectMessageTime;

    private Routine? showingFull;
    private Routine? showing;
    private SceneObject? shownPanel;
    private string shownMessage = "";
    private long frameOfMessage;

    public void showInventoryFullMessage()
    {
        Owner.usingDevicesManager?.messages.soundRefusal();
        StopRoutine(showingFull);
        showingFull = StartRoutine(brieflyShown.show(fullInventoryMessage, fullInventoryMessageTime));
    }

    /// <summary>A new message takes the place of the last one. What happens at once is told together.</summary>
    public void showObjectMessage(string message, float messageDuration, SceneObject? messagePanel)
    {
        // Joined only within one frame, on the same panel, and when the text differs: "A" then "B"
        // gives two lines, while "A" twice stays one "A".
        bool isTogether = frameOfMessage == Time.FrameCount && shownPanel.IsAlive()
            && shownPanel == messagePanel && shownMessage != message;
        shownMessage = isTogether ? $"{shownMessage}\n{message}" : message;
        frameOfMessage = Time.FrameCount;
        StopRoutine(showing);
        // The routine that timed the old panel is stopped by now, so the panel is switched off
        // here, also when the next message uses another one or none.
        shownPanel.OrNull()?.SetActive(false);
        Owner.usingDevicesManager?.checkDeviceName();
        shownPanel = messagePanel.OrNull();
        if (shownPanel != null)
        {
            shownPanel.SetActive(true);
            shownPanel.GetInChildren<Text>()?.Value = shownMessage;
            showing = StartRoutine(brieflyShown.show(shownPanel, messageDuration));
        }
    }

    internal void showUseMessage(string message) => showObjectMessage(message, usedObjectMessageTime, usedObjectMessage);

    internal void refuseUse(string why)
    {
        Owner.usingDevicesManager?.messages.soundRefusal();
        showUseMessage(why);
    }
}
