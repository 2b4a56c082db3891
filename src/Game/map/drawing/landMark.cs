using System.Globalization;

namespace Tarnwick.Game;

/// <summary>
/// A number for the land that a map shows: hills, ways, and all larger things that stand still. Another land has another one.
/// </summary>
internal static class landMark
{
    private const float Between = 8f;

    /// <summary>Square metres; what is smaller hardly shows on a map.</summary>
    private const float LeastThing = 1.5f;

    public static string of(Scene scene)
    {
        ulong sum = 0;
        List<Collider> things = [];
        scene.FindAll(things);
        foreach (Collider thing in things)
        {
            if (thing is { IsRunning: true, IsTrigger: false, Body: null } && thing.Object.GetInParents<Shuttle>() == null
                && thing.Bounds is var bounds && bounds.Size.X * bounds.Size.Z >= LeastThing)
            {
                sum += mix(bounds.Min) ^ (mix(bounds.Max) * 31);
            }
        }

        if (mapRelief.find(scene) is { } hills)
        {
            foreach (Landscape.Way way in hills.Ways)
            {
                way.Points.ForEach(point => sum += mix(new Vector3(point.X, way.Width, point.Y)));
            }

            sum += hash(hills, things.Find(thing => thing is MeshCollider && Landscape.Of(thing.Object) == hills)?.Bounds ?? default);
        }

        return sum.ToString("x16", CultureInfo.InvariantCulture);
    }

    private static ulong hash(Landscape hills, Bounds bounds)
    {
        ulong sum = 0;
        for (float x = bounds.Min.X; x < bounds.Max.X; x += Between)
        {
            for (float z = bounds.Min.Z; z < bounds.Max.Z; z += Between)
            {
                sum += mix(new Vector3(x, mapRelief.heightAt(hills, x, z), z));
            }
        }

        return sum;
    }

    /// <summary>To a decimetre: nobody sees less on a map.</summary>
    private static ulong mix(Vector3 place)
    {
        ulong mixed = 14695981039346656037;
        for (int axis = 0; axis < 3; axis++)
        {
            mixed = (mixed ^ (ulong)(long)MathF.Round(place[axis] * 10f)) * 1099511628211;
            mixed ^= mixed >> 29;
        }

        return mixed;
    }
}
