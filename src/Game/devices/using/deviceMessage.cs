namespace Tarnwick.Game;

/// <summary>What devices tell the player who uses them.</summary>
public sealed class deviceMessage : ComponentPart<usingDevicesSystem>
{
    public SceneObject? interactionMessageGameObject;
    public Text? interactionMessageText;

    private Routine? brief;

    /// <summary>Comes back when what was said for a time before it is over.</summary>
    private string? lasting;

    /// <summary>Without a time it stays until <see cref="stopShowObjectMessage"/>.</summary>
    public void checkShowObjectMessage(string message, float waitTime)
    {
        if (Scene.IsReplay)
        {
            return;
        }

        StopRoutine(brief);
        show(message);
        if (waitTime > 0f)
        {
            brief = StartRoutine(endAfter(waitTime));
        }
        else
        {
            lasting = message;
        }
    }

    /// <summary>Whatever is said ends.</summary>
    public void stopShowObjectMessage()
    {
        StopRoutine(brief);
        lasting = null;
        show(null);
    }

    /// <summary>This one ends. What was said since then stays.</summary>
    internal void endObjectMessage(string message)
    {
        if (lasting == message)
        {
            lasting = null;
            if (brief?.IsRunning != true)
            {
                show(null);
            }
        }
    }

    /// <summary>Behind a menu nobody reads it.</summary>
    private IEnumerator<Wait> endAfter(float seconds)
    {
        for (float left = seconds; left > 0f; left -= Owner.playerControllerManager?.isFree(claims.blur) == false ? 0f : Time.Delta)
        {
            yield return Wait.NextFrame;
        }

        show(lasting);
    }

    private void show(string? message)
    {
        interactionMessageText.OrNull()?.Value = message ?? "";
        interactionMessageGameObject.OrNull()?.SetActive(message != null);
    }
}
