namespace Tarnwick.Game;

/// <summary>An answer, and the line that it leads to.</summary>
public sealed class dialogLineInfo : dialogJump
{
    [MainValue]
    public string dialogLineContent = "";
    public bool activateRemoteTriggerSystem;
    public string remoteTriggerName = "";

    /// <summary>The answer can be given only once.</summary>
    public bool disableLineAfterSelect;

    [NotLevelData]
    public bool lineDisabled;

    /// <summary>Shows it right now.</summary>
    [NotLevelData]
    public Button? dialogLineButton;
}
