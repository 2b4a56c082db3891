using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Where and in which colour a mesh is drawn, as the shaders read it: the rows of its matrix, and a linear colour.</summary>
internal readonly record struct Instance(Vector4 Row0, Vector4 Row1, Vector4 Row2, Vector4 Colour)
{
    /// <summary>For meshes that stand in the world already.</summary>
    public static Instance Origin { get; } = new(Vector4.UnitX, Vector4.UnitY, Vector4.UnitZ, Vector4.One);

    public static Instance Of(Vector3 position, Quaternion rotation, Vector3 scale, Vector4 colour)
    {
        Vector3 x = Vector3.Transform(new Vector3(scale.X, 0f, 0f), rotation);
        Vector3 y = Vector3.Transform(new Vector3(0f, scale.Y, 0f), rotation);
        Vector3 z = Vector3.Transform(new Vector3(0f, 0f, scale.Z), rotation);
        return new Instance(
            new Vector4(x.X, y.X, z.X, position.X), new Vector4(x.Y, y.Y, z.Y, position.Y), new Vector4(x.Z, y.Z, z.Z, position.Z), colour);
    }

    public Vector3 ToWorld(Vector3 point)
    {
        var place = new Vector4(point, 1f);
        return new Vector3(Vector4.Dot(Row0, place), Vector4.Dot(Row1, place), Vector4.Dot(Row2, place));
    }

    /// <summary>Normals keep their right angle to the surface under any scale.</summary>
    public Vector3 TurnNormal(Vector3 normal)
    {
        Vector3 x = new(Row0.X, Row0.Y, Row0.Z), y = new(Row1.X, Row1.Y, Row1.Z), z = new(Row2.X, Row2.Y, Row2.Z);
        return new Vector3(
            Vector3.Dot(Vector3.Cross(y, z), normal), Vector3.Dot(Vector3.Cross(z, x), normal), Vector3.Dot(Vector3.Cross(x, y), normal))
            .Normalized();
    }
}
