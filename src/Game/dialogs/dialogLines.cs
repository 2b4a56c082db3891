/*
 * Walks one conversation line by line. `begin` only puts its first line in place, and
 * `updateDialogContent` shows whichever line is current, to the player and the bystanders, and
 * sets off its events. `setNextDialog` and `setDialogContentAnswer` mark what is used up, work out
 * a place in the list and hand it to `go`, which makes that line current and shows it, or closes
 * the dialog if there is none.
 */
namespace Tarnwick.Game;

/// <summary>Which line is said, what it sets off, and which one follows.</summary>
[ActsOnce]
public sealed class dialogLines : ComponentPart<dialogSystem>
{
    /// <summary>Until the next conversation, since its end may set something off.</summary>
    private dialogContentSystem? speaking;

    public int currentDialogContentIndex { get; private set; }

    [BeginsAnew("the last talk")] public completeDialogInfo? currentCompleteDialogInfo { get; private set; }

    [BeginsAnew("the last talk")] public dialogInfo? currentDialogInfo { get; private set; }

    /// <summary>The answer that was given last.</summary>
    public dialogLineInfo? currentDialogLineInfo { get; private set; }

    [BeginsAnew("the last talk")] public string previousDialogLine { get; private set; } = "";

    public void updateDialogContent()
    {
        if (currentDialogInfo is not { } line || Owner.currentDialogContentSystem.OrNull() is not { } content)
        {
            return;
        }

        Owner.page.show(line, previousDialogLine, content);
        bool speakerTalks = line.dialogOwnerName.Length == 0 || line.dialogOwnerName == content.speakerName;
        Owner.meeting.turnTo(speakerTalks, line.dialogContent);
        Owner.bystanders.hear(speakerTalks ? content.speakerName : "", line.dialogContent);
        // Only now, since `page.show` above still needs the words of the line before.
        previousDialogLine = line.dialogContent;
        // A line that waits for the end sets nothing off here; that takes a separate call of
        // `checkDialogEvents` while it is still the current one.
        if (!line.activateWhenDialogClosed)
        {
            checkDialogEvents();
        }
    }

    /// <summary>What the current line sets off.</summary>
    public void checkDialogEvents()
    {
        if (currentDialogInfo is { } line && Owner.playerGameObject.IsAlive())
        {
            speaking.OrNull()?.setOff(line, Owner.playerGameObject);
        }
    }

    /// <summary>The button to the next line.</summary>
    public void setNextDialog()
    {
        if (!Owner.dialogActive || currentDialogInfo is not { } line)
        {
            return;
        }

        line.dialogInfoDisabled |= line.disableDialogAfterSelect;
        if (!line.changeToDialogInfoID)
        {
            // With three lines, place 2 is the last: 2 + 1 is not below 3, so the dialog closes
            // without an error.
            if (currentDialogContentIndex + 1 < currentCompleteDialogInfo!.dialogInfoList.Count)
            {
                go(currentDialogContentIndex + 1);
            }
            else
            {
                Owner.closeDialog();
            }

            return;
        }

        int next = line.choose(Scene.Random);
        go(find(next) is { dialogInfoDisabled: true } said ? said.dialogInfoIDToJump : next);
    }

    /// <summary>The player answers with the words on this button.</summary>
    public void setDialogContentAnswer(Button buttonToCheck)
    {
        // A button that belongs to no answer of this line is ignored, as is an answer already used
        // up.
        if (!Owner.dialogActive || currentDialogInfo is not { } line
            || line.dialogLineInfoList.Find(answer => answer.dialogLineButton == buttonToCheck) is not { lineDisabled: false } answer)
        {
            return;
        }

        line.dialogInfoDisabled |= line.disableDialogAfterSelect;
        answer.lineDisabled |= answer.disableLineAfterSelect;
        currentDialogLineInfo = answer;
        // Must come before `go`: showing the next line calls `hear`, which puts the answer in
        // front of the new words and then forgets it.
        Owner.bystanders.hearAnswer(answer.dialogLineContent);
        go(answer.choose(Scene.Random));
    }

    /// <summary>False, with a line in the log, if there is nothing to say.</summary>
    internal bool begin(dialogContentSystem content)
    {
        // Null for an index past the last conversation, which is then refused like an empty one,
        // before any state changes.
        completeDialogInfo? next = content.completeDialogInfoList.ElementAtOrDefault(content.currentDialogIndex);
        if (next is not { dialogInfoList.Count: > 0 })
        {
            Scene.Log.Error($"{content.Object.Path}: dialogContentSystem has no lines in conversation {content.currentDialogIndex}");
            return false;
        }

        speaking = content;
        currentCompleteDialogInfo = next;
        previousDialogLine = "";
        (currentDialogContentIndex, currentDialogInfo) = (0, next.dialogInfoList[0]);
        return true;
    }

    /// <summary>
    /// Null for places outside the list, such as the -1 that `choose` gives for an empty random
    /// list.
    /// </summary>
    private dialogInfo? find(int place) => currentCompleteDialogInfo?.dialogInfoList.ElementAtOrDefault(place);

    private void go(int place)
    {
        if (find(place) is not { } line)
        {
            Scene.Log.Error(
                $"{Owner.currentDialogContentSystem.OrNull()?.Object.Path}: line {currentDialogContentIndex} leads to line {place}, which isn't there");
            Owner.closeDialog();
            return;
        }

        (currentDialogContentIndex, currentDialogInfo) = (place, line);
        updateDialogContent();
    }
}
