using System.Numerics;
using System.Text;

namespace Tarnwick.Engine;

/// <summary>
/// Strews copies of a template over the landscape around its object: trees, stones, grass. They stand on open ground, never on paths,
/// in water, or where the level has built something.
/// </summary>
public sealed class Scatter : Component
{
    private const int TriesForEach = 4;

    public SceneObject? What { get; set; }

    [Within(0, 10000)] public int Count { get; set; } = 20;

    /// <summary>Width and depth of the round area.</summary>
    public Vector2 Area { get; set; } = new(20f, 20f);

    /// <summary>The part of the area around its middle that stays empty, 0..1.</summary>
    public float Hole { get; set; }

    public float Smallest { get; set; } = 0.8f;

    public float Largest { get; set; } = 1.25f;

    /// <summary>Room to everything else, in metres.</summary>
    public float Distance { get; set; } = 0.5f;

    /// <summary>In degrees.</summary>
    public float SteepestGround { get; set; } = 40f;

    /// <summary>Nothing stands below this height.</summary>
    public float LowestGround { get; set; } = -1000f;

    /// <summary>Another number gives other places.</summary>
    public int Seed { get; set; }

    /// <summary>
    /// Which of its tries found a place, a 1 or a 0 for each. Who gives it before the start gets the same places again, whatever has come,
    /// gone or moved since.
    /// </summary>
    [NotLevelData]
    public string? Found { get; set; }

    protected internal override string? FindGap(NameScope level) => level.Find<Landscape>() == null
        ? $"strews nothing: things stand only on a `{nameof(Landscape)}`, and this level has none" : base.FindGap(level);

    protected internal override void OnStart()
    {
        if (!What.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: Scatter has nothing to strew");
            return;
        }

        // All places first: the physics would else have to take in each copy before it can answer for the next.
        var random = new RandomSource(Seed);
        List<Vector3> places = [];
        var found = new StringBuilder();
        for (int tries = Count * TriesForEach; places.Count < Count && tries > 0; tries--)
        {
            float away = MathF.Sqrt(random.Range(Hole * Hole, 1f)) * 0.5f;
            (float sin, float cos) = MathF.SinCos(random.Range(0f, MathF.Tau));
            Vector3 position = Transform.Position + new Vector3(Area.X * away * cos, 0f, Area.Y * away * sin);
            bool fits = Found is { } known
                ? found.Length < known.Length && known[found.Length] == '1' && DropToLand(ref position)
                : FindGround(ref position) && places.TrueForAll(other => Vector3.DistanceSquared(other, position) > Distance * Distance);
            found.Append(fits ? '1' : '0');
            if (fits)
            {
                places.Add(position);
            }
        }

        Found = found.ToString();

        foreach (Vector3 position in places)
        {
            SceneObject copy = Scene.Copy(What, position, Rotation.Euler(0f, random.Range(0f, 360f), 0f), Transform);
            copy.Transform.LocalScale = new Vector3(random.Range(Smallest, Largest));
        }
    }

    /// <summary>Through all that stands or flies above it now.</summary>
    private bool DropToLand(ref Vector3 position)
    {
        Vector3 above = position with { Y = position.Y + 60f };
        while (Physics.RayCast(above, -Vector3.UnitY, out RayHit hit, 200f))
        {
            if (Landscape.Of(hit.Object) != null)
            {
                position = hit.Point;
                return true;
            }

            above.Y = hit.Point.Y - 0.01f;
        }

        return false;
    }

    private bool FindGround(ref Vector3 position)
    {
        Vector3 above = position with { Y = position.Y + 60f };
        if (!Physics.RayCast(above, -Vector3.UnitY, out RayHit hit, 200f)
            || Landscape.Of(hit.Object) is not { } land || hit.Point.Y < LowestGround
            || hit.Normal.Y < MathF.Cos(SteepestGround * Maths.DegreesToRadians))
        {
            return false;
        }

        position = hit.Point;
        Vector3 own = position - land.Transform.Position;
        for (int side = 0; side < 4; side++)
        {
            Vector3 beside = Distance * (side switch { 0 => Vector3.UnitX, 1 => -Vector3.UnitX, 2 => Vector3.UnitZ, _ => -Vector3.UnitZ });
            if (land.WayAt(own.X + beside.X, own.Z + beside.Z) > 0f
                || !Physics.RayCast(above + beside, -Vector3.UnitY, out hit, 200f) || Landscape.Of(hit.Object) == null)
            {
                return false;
            }
        }

        return true;
    }
}
