namespace Tarnwick.Game;

/// <summary>
/// A line of a conversation, with what can be answered to it. Lines and answers name each other by their places in the list.
/// </summary>
public sealed class dialogInfo : dialogJump
{
    /// <summary>Who says it; left out, the one who was spoken to. The picture shows who speaks.</summary>
    public string dialogOwnerName = "";

    /// <summary>May be empty above answers.</summary>
    [MainValue]
    public string dialogContent = "";

    /// <summary>The line before stands above the answers instead of this one.</summary>
    public bool showPreviousDialogLineOnOptions;
    public List<dialogLineInfo> dialogLineInfoList = [];
    public SceneEvent eventOnDialog = new();

    /// <summary>What the line sets off waits until the conversation ends on it.</summary>
    public bool activateWhenDialogClosed;

    /// <summary>Raises an event of the <see cref="remoteEventSystem"/> of the one who speaks, and hands over the player.</summary>
    public bool activateRemoteTriggerSystem;
    public string remoteTriggerName = "";
    public bool useNexLineButton = true;

    /// <summary>A button that ends the conversation takes the place of the one to the next line.</summary>
    public bool isEndOfDialog;

    /// <summary>The next line is another one than the one below.</summary>
    public bool changeToDialogInfoID;

    /// <summary>The line is said only once: later it leads to <see cref="dialogInfoIDToJump"/>.</summary>
    public bool disableDialogAfterSelect;
    public int dialogInfoIDToJump;

    [NotLevelData]
    public bool dialogInfoDisabled;

    /// <summary>There are answers that weren't given yet.</summary>
    internal bool asks => dialogLineInfoList.Exists(static answer => !answer.lineDisabled);

    /// <summary>The conversation ends here, as it does where nothing leads on.</summary>
    internal bool isLast => isEndOfDialog || (!asks && (dialogLineInfoList.Count > 0 || !useNexLineButton));
}
