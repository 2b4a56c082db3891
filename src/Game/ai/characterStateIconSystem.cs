namespace Tarnwick.Game;

/// <summary>Icons over a character that tell its mood.</summary>
[Outline("state icons over characters")]
public sealed class characterStateIconSystem : Component
{
    public void setCharacterStateIcon(string stateName) { }

    public void disableCharacterStateIcon() { }

    /// <summary>First and third person have icons of their own.</summary>
    public void checkCharacterStateIconForViewChange() { }
}
