using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>
/// Where people walk, a bank is a way up or plainly a wall. One that is a little too steep would hold whoever runs into it, and he doesn't
/// see why.
/// </summary>
public sealed class SteepBankTests
{
    /// <summary>Degrees: people get up to the first, and from the second on they see a wall.</summary>
    private const float Walkable = 47f;
    private const float Wall = 56f;

    /// <param name="width">Metres between the level's borders.</param>
    [Theory]
    [InlineData("training-ground", 92f, 92f)]
    [InlineData("stolen-light", 90f, 150f)]
    [InlineData("the-lake", 360f, 360f)]
    public void NoBankIsBarelyTooSteep(string level, float width, float length)
    {
        using var game = TestGame.Load(level);
        game.Frames(1);
        List<Landscape> grounds = [];
        game.Scene.FindAll(grounds);
        Landscape land = grounds.Find(static ground => ground.IsSolid)!;
        Vector2 half = land.Size * 0.5f;
        int columns = (int)MathF.Round(land.Size.X / land.Cell), rows = (int)MathF.Round(land.Size.Y / land.Cell);
        float[,] steepness = new float[columns, rows];
        for (int column = 0; column < columns; column++)
        {
            for (int row = 0; row < rows; row++)
            {
                steepness[column, row] = SteepestIn(column, row);
            }
        }

        List<string> traps = [];
        for (int column = 1; column < columns - 1; column++)
        {
            for (int row = 1; row < rows - 1; row++)
            {
                Vector2 place = PlaceOf(column, row);
                if (steepness[column, row] > Walkable && MathF.Abs(place.X) < width * 0.5f && MathF.Abs(place.Y) < length * 0.5f
                    && !IsAtWall(column, row))
                {
                    traps.Add($"{steepness[column, row]:0}° at {place}");
                }
            }
        }

        Assert.True(traps.Count == 0, string.Join('\n', traps));

        Vector2 PlaceOf(float column, float row) => (new Vector2(column / columns, row / rows) * land.Size) - half;

        float SteepestIn(int column, int row)
        {
            float steepest = 0f;
            for (int side = 0; side < 4; side++)
            {
                // In the middle of each half, whichever way the cell is cut.
                (float sin, float cos) = MathF.SinCos(side * MathF.PI * 0.5f);
                Vector2 place = PlaceOf(column + 0.5f + (cos * 0.3f), row + 0.5f + (sin * 0.3f));
                Assert.True(land.FindHeight(new Vector3(place.X, 0f, place.Y) + land.Transform.Position, out _, out Vector3 face));
                steepest = MathF.Max(steepest, MathF.Acos(MathF.Min(MathF.Abs(face.Y), 1f)) * Maths.RadiansToDegrees);
            }

            return steepest;
        }

        bool IsAtWall(int column, int row)
        {
            bool isWall = false;
            for (int i = 0; i < 9; i++)
            {
                isWall |= steepness[column + (i % 3) - 1, row + (i / 3) - 1] > Wall;
            }

            return isWall;
        }
    }
}
