namespace Tarnwick.Game;

/// <summary>Which line comes next: always the same one, or any of several.</summary>
public abstract class dialogJump
{
    public string Name = "";

    /// <summary>The line's place in the list.</summary>
    public int ID;
    public int dialogInfoIDToActivate;

    /// <summary>One of <see cref="randomDialogIDList"/>.</summary>
    public bool useRandomDialogInfoID;

    /// <summary>Or one between the two of <see cref="randomDialogRange"/>.</summary>
    public bool useRandomDialogRange;
    public Vector2 randomDialogRange;
    public List<int> randomDialogIDList = [];

    /// <summary>All lines that it may lead to.</summary>
    internal IEnumerable<int> ends =>
        !useRandomDialogInfoID ? [dialogInfoIDToActivate]
        : useRandomDialogRange ? [(int)randomDialogRange.X, Math.Max((int)randomDialogRange.X, (int)MathF.Ceiling(randomDialogRange.Y) - 1)]
        : randomDialogIDList;

    internal int choose(RandomSource random) =>
        !useRandomDialogInfoID ? dialogInfoIDToActivate
        : useRandomDialogRange ? (int)random.Range(randomDialogRange.X, randomDialogRange.Y)
        : randomDialogIDList.Count > 0 ? random.Pick(randomDialogIDList)
        : -1;
}
