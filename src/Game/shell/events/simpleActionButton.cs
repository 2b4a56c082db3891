/*
 * Each call of activateDevice sends the chosen message to one object, with this button's own
 * object passed along, and does nothing while that target isn't alive.
 */
namespace Tarnwick.Game;

/// <summary>A button that sends one message to one object.</summary>
public sealed class simpleActionButton : Component, IMessageSender
{
    public SceneObject? objectToActive;
    public string functionName = "";

    public void activateDevice()
    {
        if (objectToActive.IsAlive())
        {
            objectToActive.SendForLevel(functionName, null, Object);
        }
    }

    void IMessageSender.ListMessages(List<Message> messages) => messages.Add(new Message(objectToActive, functionName));
}
