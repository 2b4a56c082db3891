namespace Tarnwick.Game;

/// <summary>Tells on which side of the editor something lies.</summary>
public sealed class powersListElement : Component
{
    public powerListType listType;

    public enum powerListType
    {
        list = 0,
        slot = 1,
    }
}
