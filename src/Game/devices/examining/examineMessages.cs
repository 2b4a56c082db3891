namespace Tarnwick.Game;

/// <summary>What there is to read about the object before the eyes.</summary>
[ActsOnce]
public sealed class examineMessages : ComponentPart<examineObjectSystem>
{
    public bool useExamineMessage;
    public string examineMessage = "";

    public bool showingMessage { get; private set; }

    public void inputCheckIfMessage()
    {
        if (Owner.takesInput && useExamineMessage)
        {
            showExamineMessage(!showingMessage);
        }
    }

    /// <summary>What a place said when it was pressed stays for its time.</summary>
    internal void hide()
    {
        if (showingMessage)
        {
            showExamineMessage(false);
        }
    }

    /// <summary>The message stays until it is hidden.</summary>
    public void showExamineMessage(bool state)
    {
        Owner.getPlayerComponents();
        showingMessage = state;
        if (state)
        {
            Owner.devices.OrNull()?.checkShowObjectMessage(examineMessage, 0f);
        }
        else
        {
            Owner.devices.OrNull()?.messages.endObjectMessage(examineMessage);
        }
    }
}
