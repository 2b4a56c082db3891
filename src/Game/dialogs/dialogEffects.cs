namespace Tarnwick.Game;

/// <summary>What somebody's lines have set off. A loaded game does it once more: they may be lines that are never said again.</summary>
internal sealed class dialogEffects(dialogContentSystem content)
{
    private const string Entry = "set off";

    private readonly List<(dialogInfo Line, string Player, int Deed)> happened = [];

    public void setOff(dialogInfo line, SceneObject player)
    {
        // Whoever opened a gate may have closed it since: the last word counts.
        happened.RemoveAll(one => one.Line == line);
        happened.Add((line, savedProgress.pathOf(player), savedDeeds.count(content.Scene)));
        raise(line, player);
    }

    public void write(savedValues kept)
    {
        for (int i = 0; i < happened.Count; i++)
        {
            completeDialogInfo conversation = content.completeDialogInfoList.Find(one => one.dialogInfoList.Contains(happened[i].Line))!;
            kept.put($"{Entry} {i}", conversation.ID);
            kept.put($"{Entry} {i} line", happened[i].Line.ID);
            kept.put($"{Entry} {i} by", happened[i].Player);
            kept.put(savedDeeds.nameFor($"{Entry} {i}"), happened[i].Deed);
        }
    }

    public void read(savedValues kept)
    {
        for (int i = 0; kept.has($"{Entry} {i}"); i++)
        {
            // The level may have fewer lines than it had.
            if (content.completeDialogInfoList.ElementAtOrDefault(kept.whole($"{Entry} {i}"))
                ?.dialogInfoList.ElementAtOrDefault(kept.whole($"{Entry} {i} line")) is { } line)
            {
                (string player, int deed) = (kept.text($"{Entry} {i} by"), savedDeeds.numberOf($"{Entry} {i}", kept));
                happened.Add((line, player, deed));
                savedDeeds.tellInTurn(content, deed, () => raise(line, content.Scene.FindPath(player)));
            }
        }
    }

    private void raise(dialogInfo line, SceneObject? player)
    {
        line.eventOnDialog.Raise();
        if (line.activateRemoteTriggerSystem)
        {
            content.speaker.Get<remoteEventSystem>()?.callRemoveEventWithGameObject(line.remoteTriggerName, player);
        }
    }
}
