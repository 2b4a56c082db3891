using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>The rooms in sight. Each surface is drawn with those that it stands in.</summary>
internal sealed class Rooms
{
    public const int Most = 8;

    /// <summary>How many a shader has room for: a wall may belong to two.</summary>
    public const int OfOneSurface = 2;
    private const int ValuesOfOne = 2;

    /// <summary>
    /// Walls and floors are the room's border, so they lie a little outside. It is no half of a usual thickness: the face of a door in the
    /// middle of that border would lie on the edge of the light, and be speckled.
    /// </summary>
    private const float Margin = 0.057f;

    private readonly List<Room> rooms = [];
    private readonly Vector4[] values = new Vector4[OfOneSurface * ValuesOfOne];
    private Vector3 eye;

    public static string Defines => $"#define ROOMS_OF_ONE {OfOneSurface}\n";

    /// <summary>The nearest first: that around the eye must never be missing.</summary>
    public void Refresh(RenderingWorld world, in View view)
    {
        rooms.Clear();
        eye = view.Eye;
        foreach (Room room in world.Rooms)
        {
            if (view.Frustum.MaySee(room.Bounds))
            {
                int place = rooms.Count;
                while (place > 0 && room.Bounds.DistanceSquared(eye) < rooms[place - 1].Bounds.DistanceSquared(eye))
                {
                    place--;
                }

                rooms.Insert(place, room);
            }
        }

        if (rooms.Count > Most)
        {
            rooms.RemoveRange(Most, rooms.Count - Most);
        }
    }

    /// <summary>A bit for each room that a box reaches into.</summary>
    public uint Around(in Bounds box)
    {
        uint around = 0;
        for (int i = 0; i < rooms.Count; i++)
        {
            Bounds inside = rooms[i].Bounds;
            Vector3 apart = Vector3.Abs(inside.Centre - box.Centre) - inside.Extents - box.Extents;
            around |= MathF.Max(apart.X, MathF.Max(apart.Y, apart.Z)) < Margin ? 1u << i : 0u;
        }

        return around;
    }

    public void Describe(ShaderProgram program, uint around)
    {
        values.AsSpan().Clear();
        for (int i = 0, taken = 0; i < rooms.Count && taken < values.Length; i++)
        {
            if ((around >> i & 1) != 0)
            {
                Bounds inside = rooms[i].Bounds;
                values[taken++] = new Vector4(inside.Centre - eye, Maths.Clamp01(rooms[i].CornerShade));
                values[taken++] = new Vector4(inside.Extents + new Vector3(Margin), 1f - Maths.Clamp01(rooms[i].SkyLight));
            }
        }

        program.Set("uRooms", values);
    }
}
