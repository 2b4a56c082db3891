namespace Tarnwick.Game;

/// <summary>One conversation: lines that lead to each other.</summary>
public sealed class completeDialogInfo
{
    public string Name = "";

    /// <summary>The dialog's place in the list.</summary>
    public int ID;

    /// <summary>The dialog begins with the first.</summary>
    public List<dialogInfo> dialogInfoList = [];
}
