using System.Numerics;

namespace Tarnwick.Things;

/// <summary>
/// One model: parts that can move by themselves, and named places such as a muzzle. Each becomes an object below the model's.
/// </summary>
internal sealed class Thing(string name)
{
    public string Name { get; } = name;

    /// <summary>A part without a solid is a mere place. The first one is the body that everything else hangs on.</summary>
    public List<(string Name, Vector3 Position, Solid? Solid, int Parent)> Parts { get; } = [];

    /// <summary>Adds a part and shapes it around its own centre.</summary>
    public Thing Part(string part, Vector3 position, Action<Solid> shape, string? on = null)
    {
        Solid solid = new();
        shape(solid);
        Parts.Add((part, position, solid, ParentOf(on)));
        return this;
    }

    public Thing Place(string place, float x, float y, float z, string? on = null)
    {
        Parts.Add((place, new(x, y, z), null, ParentOf(on)));
        return this;
    }

    public Vector3 PositionOf(int part) => Parts[part].Position + (Parts[part].Parent < 0 ? Vector3.Zero : PositionOf(Parts[part].Parent));

    private int ParentOf(string? on) => on == null ? Math.Min(Parts.Count, 1) - 1 : Parts.FindIndex(part => part.Name == on);
}
