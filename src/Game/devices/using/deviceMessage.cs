namespace Tarnwick.Game;

/// <summary>What devices tell the player who uses them.</summary>
public sealed class deviceMessage : ComponentPart<usingDevicesSystem>
{
    public SceneObject? interactionMessageGameObject;
    public Text? interactionMessageText;

    private Routine? showing;

    /// <summary>Without a time it stays until <see cref="stopShowObjectMessage"/>.</summary>
    public void checkShowObjectMessage(string message, float waitTime)
    {
        StopRoutine(showing);
        showing = StartRoutine(showObjectMessage(message, waitTime));
    }

    public void stopShowObjectMessage()
    {
        StopRoutine(showing);
        interactionMessageGameObject.OrNull()?.SetActive(false);
    }

    private IEnumerator<Wait> showObjectMessage(string message, float waitTime)
    {
        interactionMessageText.OrNull()?.Value = message;
        interactionMessageGameObject.OrNull()?.SetActive();
        if (waitTime > 0f)
        {
            yield return Wait.Seconds(waitTime);
            interactionMessageGameObject.OrNull()?.SetActive(false);
        }
    }
}
