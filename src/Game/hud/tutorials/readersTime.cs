namespace Tarnwick.Game;

/// <summary>How fast the world runs while players read. It has its own speed back when the last of them is done.</summary>
internal sealed class readersTime
{
    private readonly List<(playerTutorialSystem Who, float Speed)> readers = [];
    private float ownSpeed;

    internal void take(playerTutorialSystem who, float speed)
    {
        if (readers.Count == 0)
        {
            ownSpeed = who.Scene.Time.Scale;
        }

        readers.Add((who, speed));
        who.Scene.Time.Scale = speed;
    }

    /// <summary>The world's own speed changed meanwhile, which shows when they are done. False if nobody reads.</summary>
    internal bool keep(float speed)
    {
        ownSpeed = speed;
        return readers.Count > 0;
    }

    internal void letGo(playerTutorialSystem who)
    {
        if (readers.RemoveAll(reader => reader.Who == who) > 0)
        {
            who.Scene.Time.Scale = readers.Count > 0 ? readers[^1].Speed : ownSpeed;
        }
    }
}
