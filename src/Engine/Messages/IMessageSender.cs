namespace Tarnwick.Engine;

/// <summary>
/// A component that sends messages whose names a level writes down: <c>./play --check</c> finds those that nobody answers.
/// </summary>
public interface IMessageSender
{
    void ListMessages(List<Message> messages);
}
