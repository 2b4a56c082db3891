using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The squares of ground on which somebody can stand in a level, as it stands now: for those who draw maps of it. A column may have
/// several, one above the other.
/// </summary>
public sealed class GroundPlan
{
    public const int None = FloorGrid.None;

    private readonly FloorGrid floors;

    /// <param name="scene">Whose solid things are looked at.</param>
    /// <param name="cell">Width of a square in metres.</param>
    public GroundPlan(Scene scene, float cell)
    {
        var survey = new LevelSurvey(scene);
        NavigationRules rules = survey.Rules;
        floors = survey.FindFloors(new NavigationRules
        {
            Cell = cell,
            Radius = 0f,
            Height = rules.Height,
            Step = MathF.Max(rules.Step, cell),
            Slope = rules.Slope
        });
    }

    public float Cell => floors.Cell;

    /// <summary>The corner with the lowest x and z.</summary>
    public Vector2 Corner => floors.Corner;

    public int Width => floors.Width;

    public int Depth => floors.Depth;

    public int Count => floors.Count;

    public float HeightOf(int square) => floors.HeightOf(square);

    public int ColumnOf(int square) => floors.ColumnOf(square);

    public int RowOf(int square) => floors.RowOf(square);

    /// <summary>The square to which one can step from this one: 0 is x + 1, 1 is z + 1, 2 is x - 1, 3 is z - 1.</summary>
    public int Beside(int square, int side) => floors.Beside(square, side);

    /// <summary>The squares in a column, from the lowest up.</summary>
    public Range In(int column, int row) => floors.In(column, row);
}
