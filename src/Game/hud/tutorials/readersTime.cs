namespace Tarnwick.Game;

/// <summary>How fast the world runs while players read. It has its own speed back when the last of them is done.</summary>
internal sealed class readersTime
{
    /// <summary>Not zero, which is a pause: what a reader does there still takes its time.</summary>
    internal const float StandStill = 0.01f;

    private readonly List<(Component Who, float Speed)> readers = [];
    private float ownSpeed;

    internal void take(Component who, float speed)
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

    internal void letGo(Component who)
    {
        if (readers.RemoveAll(reader => reader.Who == who) > 0)
        {
            who.Scene.Time.Scale = readers.Count > 0 ? readers[^1].Speed : ownSpeed;
        }
    }
}
