namespace Tarnwick.Game;

/// <summary>How far the players are in the level of one save.</summary>
public sealed class persistanceProgressBySaveSlotInfo : IOfSave
{
    public int saveNumber;

    /// <summary>The level's place in the project's list.</summary>
    public int scene;
    public List<persistanceProgressInfo> progressList = [];

    int IOfSave.number { get => saveNumber; set => saveNumber = value; }
}
