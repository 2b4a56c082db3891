using System.Collections;
using System.Collections.Concurrent;

namespace Tarnwick.Engine;

/// <summary>
/// The finished ground of a <see cref="Landscape"/>. It never changes, so all landscapes of the same values share it, in all scenes: that
/// of a level that is entered once more is there at once.
/// </summary>
/// <param name="Lifts">How much each corner was raised for the sake of <see cref="FairBanks"/>.</param>
internal sealed record LandscapeGround(Mesh Whole, GroundTile[] Tiles, float[]? Lifts)
{
    /// <summary>Nobody keeps ground in memory that no level stands on.</summary>
    private static readonly ConcurrentDictionary<string, WeakReference<LandscapeGround>> Known = new(StringComparer.Ordinal);

    /// <summary>Null for far hills that nobody reaches.</summary>
    public GroundRelief? Relief { get; init; }

    /// <inheritdoc cref="Relief"/>
    public GroundSurface? Surface { get; init; }

    public static LandscapeGround Of(Landscape land, Func<LandscapeGround> make)
    {
        string values = Describe(land);
        if (!Known.TryGetValue(values, out WeakReference<LandscapeGround>? known) || !known.TryGetTarget(out LandscapeGround? ground))
        {
            ground = make();
            Known[values] = new WeakReference<LandscapeGround>(ground);
        }

        return ground;
    }

    /// <summary>All that a level can say of it, in full.</summary>
    private static string Describe(object? value) => value switch
    {
        IList list => $"[{string.Join(' ', list.Cast<object?>().Select(Describe))}]",
        Landscape or Landscape.Place or Landscape.Way =>
            string.Join(' ', DataType.Of(value.GetType()).Fields.Select(field => Describe(field.Get(value)))),
        _ => $"{value}",
    };
}

/// <summary>A piece of ground to draw.</summary>
/// <param name="HasWays">Its texture coordinates and the alpha of its colours tell the <see cref="Roadway"/>.</param>
internal readonly record struct GroundTile(Mesh Mesh, bool HasWays);
