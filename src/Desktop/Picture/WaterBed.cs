using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>How high the ground of a level lies, as a picture: by that, water is clear where it is shallow, and ends softly at its shores.</summary>
internal sealed unsafe class WaterBed : IDisposable
{
    private (GroundSurface? Face, Vector3 Place) measured;
    private uint texture;

    /// <summary>From x and z in the world to a place in the picture: multiplied with the first two, and the others added.</summary>
    public Vector4 Area { get; private set; }

    /// <summary>The graphics library's number of the picture; 0 where there is no such ground.</summary>
    public uint TextureFor(IReadOnlyList<Landscape> grounds)
    {
        for (int i = 0; i < grounds.Count; i++)
        {
            Tarnwick.Engine.Transform place = grounds[i].Transform;
            if (grounds[i].Face is { } face && place.Rotation.IsIdentity && place.Scale == Vector3.One)
            {
                if (measured != (face, place.Position))
                {
                    measured = (face, place.Position);
                    Measure(face, place.Position);
                }

                return texture;
            }
        }

        return 0;
    }

    public void Dispose()
    {
        if (texture != 0)
        {
            Rlgl.UnloadTexture(texture);
        }
    }

    private void Measure(GroundSurface face, Vector3 place)
    {
        Dispose();

        // Beyond the ground all is as deep as its deepest place: else a shore at its edge would go on as a bright line.
        int across = face.Columns + 1, width = across + 2, height = face.Rows + 3;
        float[] heights = new float[width * height];
        Array.Fill(heights, face.Ground.Bounds.Min.Y + place.Y);
        for (int i = 0; i < face.Ground.Vertices.Length; i++)
        {
            heights[(((i / across) + 1) * width) + (i % across) + 1] = face.Ground.Vertices[i].Y + place.Y;
        }

        fixed (float* first = heights)
        {
            texture = Rlgl.LoadTexture(first, width, height, PixelFormat.UncompressedR32, 1);
        }

        const int WrapX = 0x2802, WrapY = 0x2803, ToEdge = 0x812F;
        Rlgl.TextureParameters(texture, OpenGl.TextureMagFilter, OpenGl.Linear);
        Rlgl.TextureParameters(texture, OpenGl.TextureMinFilter, OpenGl.Linear);
        Rlgl.TextureParameters(texture, WrapX, ToEdge);
        Rlgl.TextureParameters(texture, WrapY, ToEdge);

        // Each corner of the ground is the middle of a pixel.
        Bounds box = face.Ground.Bounds;
        Vector2 size = new(width, height), scale = new Vector2(face.Columns / box.Size.X, face.Rows / box.Size.Z) / size;
        Vector2 corner = new(box.Min.X + place.X, box.Min.Z + place.Z);
        Area = new Vector4(scale, (1.5f / size.X) - (corner.X * scale.X), (1.5f / size.Y) - (corner.Y * scale.Y));
    }
}
