namespace Tarnwick.Game;

/// <summary>Something printed on a part of the map, in the style of its kind.</summary>
public sealed class mapDetail
{
    public kinds kind;

    /// <summary>In metres from the part's object, x right and z up. An area's outline, a line's way, or the middles of trees.</summary>
    public List<Vector2> points = [];

    /// <summary>Of a way or a tree, in metres.</summary>
    public float width = 1.5f;

    /// <summary>How high it reaches in the view with hills, in metres of the world.</summary>
    public float height;

    internal bool isWater => kind is kinds.water or kinds.pond;

    public enum kinds
    {
        /// <summary>Nobody gets through: walls, pillars, rocks.</summary>
        wall,

        /// <summary>What stands higher and can be walked on: a terrace, a platform.</summary>
        terrace,
        way,
        water,

        /// <summary>An island in it.</summary>
        land,

        /// <summary>Water on an island.</summary>
        pond,
        wood,
        tree,

        /// <summary>A line of equal height.</summary>
        contour,
    }
}
