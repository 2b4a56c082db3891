namespace Tarnwick.Game;

/// <summary>Friends who stand by read what is said: the story is theirs, too.</summary>
public sealed class dialogBystanders : ComponentPart<dialogSystem>
{
    /// <summary>Metres from whoever talks at which somebody begins to hear it, and those at which he still does.</summary>
    private const float Earshot = 14f;
    private const float LastEarshot = 17f;

    /// <summary>For which they read the last words.</summary>
    private const float SecondsToRead = 4f;

    private readonly List<usingDevicesSystem> readers = [];
    private string said = "";
    private string answer = "";

    /// <summary>They read it with what it answers.</summary>
    internal void hearAnswer(string words) => answer = quote(words) + "\n";

    internal void hear(string speaker, string words)
    {
        if (words.Length > 0)
        {
            readers.ForEach(reader => reader.OrNull()?.messages.endObjectMessage(said));
            readers.Clear();
            said = answer + (speaker.Length > 0 ? $"{speaker}: {words}" : quote(words));
            answer = "";
        }
    }

    internal void follow()
    {
        foreach (playerController friend in localPlayers.In(Scene))
        {
            if (friend.Object == Owner.playerGameObject || friend.Get<usingDevicesSystem>() is not { } reader)
            {
                continue;
            }

            bool isReading = readers.Contains(reader);
            float distance = Vector3.Distance(friend.Transform.Position, Owner.playerGameObject!.Transform.Position);
            bool hears = distance < (isReading ? LastEarshot : Earshot) && !reader.messages.isAside;
            if (hears && !isReading)
            {
                readers.Add(reader);
                reader.checkShowObjectMessage(said, 0f);
            }
            else if (!hears && isReading)
            {
                readers.Remove(reader);
                reader.messages.endObjectMessage(said);
            }
        }
    }

    /// <param name="isOver">Nothing has broken it off: they read its last words to their end.</param>
    internal void end(bool isOver)
    {
        foreach (usingDevicesSystem reader in readers)
        {
            if (reader.IsAlive())
            {
                reader.messages.endObjectMessage(said);
                if (isOver)
                {
                    reader.checkShowObjectMessage(said, SecondsToRead);
                }
            }
        }

        readers.Clear();
        answer = "";
    }

    private static string quote(string words) => $"\"{words}\"";
}
