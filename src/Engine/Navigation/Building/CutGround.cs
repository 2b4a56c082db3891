namespace Tarnwick.Engine;

/// <summary>
/// The floors of a level and the patches into which they are cut. It never changes, so that whoever enters the same level shares it.
/// </summary>
internal sealed class CutGround
{
    public CutGround(LevelSurvey survey)
    {
        Floors = survey.FindFloors(survey.Rules);
        for (int i = 0; i < survey.Gates.Count; i++)
        {
            Floors.Mark(survey.Gates[i], (short)(i + 1));
        }

        survey.Ending.ThrowIfCancellationRequested();
        (Patches, PatchOf) = PatchCutter.Cut(Floors);
        survey.Ending.ThrowIfCancellationRequested();
        Heights = new FloorHeights(Floors, PatchOf);
        Edges = new PatchEdges(this, []);
    }

    public FloorGrid Floors { get; }

    public Patch[] Patches { get; }

    /// <summary>The patch of each floor.</summary>
    public int[] PatchOf { get; }

    public FloorHeights Heights { get; }

    /// <summary>Of a level without links.</summary>
    public PatchEdges Edges { get; }
}
