namespace Tarnwick.Game;

/// <summary>How far the players are in the level of one save.</summary>
public sealed class persistanceProgressBySaveSlotInfo : IOfSave
{
    /// <summary>
    /// The form in which games are saved now. Whoever changes what older games say raises it: they begin their chapters anew instead of
    /// going on wrongly.
    /// </summary>
    internal const int Newest = 1;

    public int saveNumber;

    /// <summary>The level's place in the project's list.</summary>
    public int scene;
    public List<persistanceProgressInfo> progressList = [];

    /// <summary>See <see cref="Newest"/>.</summary>
    public int form;

    internal bool isTooOld => form < Newest;

    internal int players =>
        progressList.Find(static entry => entry.name == guestPlayer.SavedCount) is { } entry && int.TryParse(entry.value, out int count)
            ? count : 1;

    int IOfSave.number { get => saveNumber; set => saveNumber = value; }
}
