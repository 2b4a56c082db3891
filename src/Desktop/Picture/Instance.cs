using System.Numerics;

namespace Tarnwick.Desktop;

/// <summary>Where and in which colour a mesh is drawn, as the shaders read it: the rows of its matrix, and a linear colour.</summary>
internal readonly record struct Instance(Vector4 Row0, Vector4 Row1, Vector4 Row2, Vector4 Colour)
{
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
}
