using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The word "solid" of an object's description: a simple shape to see and to touch. It takes the values of a
/// <see cref="MeshRenderer"/> and adds the collider that fits.
/// </summary>
internal static class SolidWord
{
    public const string Word = "solid";

    public static void Apply(ObjectBuilder builder, SceneObject item, DataNode values)
    {
        if (!builder.Expect(values, DataKind.Record, item, "a shape and its size in braces"))
        {
            return;
        }

        if (item.Scene.IsCheckingContent && item.Get<Collider>() is { IsTrigger: true })
        {
            builder.Report(values.Line, item,
                $"`{Word}`: nobody could stand on it, for the template's collider is a trigger; give the values to the solid `inside` it");
        }

        MeshRenderer renderer = item.Get<MeshRenderer>() ?? item.Add<MeshRenderer>();
        if (renderer.Shape == Shape.None)
        {
            renderer.Shape = Shape.Box;
        }

        builder.Values.Fill(renderer, values, item, Word);
        Vector3 size = renderer.Size;
        switch (renderer.Shape)
        {
            case Shape.Box:
                Only<BoxCollider>(item).Size = size;
                break;
            case Shape.Sphere when size.X == size.Y && size.X == size.Z:
                Only<SphereCollider>(item).Radius = size.X * 0.5f;
                break;
            case Shape.Capsule when size.X == size.Z:
                CapsuleCollider capsule = Only<CapsuleCollider>(item);
                capsule.Radius = size.X * 0.5f;
                capsule.Height = size.Y;
                break;
            default:
                Only<MeshCollider>(item);
                break;
        }
    }

    /// <summary>The collider of this kind; another one that stood for a former shape goes.</summary>
    private static T Only<T>(SceneObject item)
        where T : Collider, new()
    {
        if (item.Get<Collider>() is { } other and not T)
        {
            item.Scene.DestroyNow(other);
        }

        return item.GetOrAdd<T>();
    }
}
