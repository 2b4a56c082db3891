namespace Tarnwick.Game;

/// <summary>What is on, or was when the last radio fell silent, and how far: the next one goes on with it, in another level, too.</summary>
internal sealed class heardSong
{
    internal string name { get; private set; } = "";

    internal float seconds { get; private set; }

    internal void note(string song, float time) => (name, seconds) = (song, time);
}
