using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// The point and spot lights of a view. The ground around the eye is cut into square cells, and a texture tells the lamps that reach each
/// of them, so that a pixel pays only for those near it, however many there are.
/// </summary>
internal sealed class Lamps : IDisposable
{
    private const int Most = 255;
    private const float Strength = 3f;
    private const int LampSlot = 4;
    private const int CellSlot = 5;

    private readonly List<Lamp> lamps = [];
    private readonly LampCells cells = new();
    private readonly Vector4[] texels = new Vector4[Most * 3];
    private readonly uint texture;

    public unsafe Lamps()
    {
        fixed (Vector4* first = texels)
        {
            texture = Rlgl.LoadTexture(first, 3, Most, PixelFormat.UncompressedR32G32B32A32, 1);
        }
    }

    public static string Defines => LampCells.Defines;

    public void Refresh(RenderingWorld world, in View view)
    {
        lamps.Clear();
        for (int i = 0; i < world.Lights.Count; i++)
        {
            Light light = world.Lights[i];
            Vector3 position = light.Transform.Position;
            if (light.Type != LightKind.Sun && light.Range > 0f && light.Intensity > 0f
                && view.Frustum.MaySee(new Bounds(position - new Vector3(light.Range), position + new Vector3(light.Range))))
            {
                lamps.Add(new Lamp(light, position, view.Eye));
            }
        }

        // Where cells or the list are full, the brightest ones stay.
        lamps.Sort(static (one, other) => other.Weight.CompareTo(one.Weight));
        if (lamps.Count > Most)
        {
            lamps.RemoveRange(Most, lamps.Count - Most);
        }

        if (lamps.Count > 0)
        {
            Send(view.Eye);
        }
    }

    public bool Reach(in Bounds box)
    {
        foreach (Lamp lamp in lamps)
        {
            if (box.DistanceSquared(lamp.Position) < lamp.Light.Range * lamp.Light.Range)
            {
                return true;
            }
        }

        return false;
    }

    public void Describe(ShaderProgram program)
    {
        program.Set("uLampCorner", cells.Corner);
        program.SetSlot("uLamps", LampSlot);
        program.SetSlot("uLampCells", CellSlot);
        Rlgl.ActiveTextureSlot(LampSlot);
        Rlgl.EnableTexture(texture);
        Rlgl.ActiveTextureSlot(CellSlot);
        Rlgl.EnableTexture(cells.Texture);
        Rlgl.ActiveTextureSlot(0);
    }

    public void Dispose()
    {
        Rlgl.UnloadTexture(texture);
        cells.Dispose();
    }

    private unsafe void Send(Vector3 eye)
    {
        cells.Begin(eye);
        for (int i = 0; i < lamps.Count; i++)
        {
            lamps[i].Write(texels.AsSpan(i * 3, 3));
            cells.Add(i + 1, lamps[i].Position, lamps[i].Light.Range);
        }

        cells.Send();
        fixed (Vector4* first = texels)
        {
            Rlgl.UpdateTexture(texture, 0, 0, 3, lamps.Count, PixelFormat.UncompressedR32G32B32A32, first);
        }
    }

    private readonly struct Lamp(Light light, Vector3 position, Vector3 eye)
    {
        /// <summary>How much of a spot's width its soft edge takes.</summary>
        private const float SoftEdge = 0.15f;

        public Light Light { get; } = light;

        public Vector3 Position { get; } = position;

        /// <summary>What it lights near the eye counts, so it is as near as its light reaches.</summary>
        public float Weight { get; } = light.Intensity * light.Range * light.Range
            / MathF.Pow(MathF.Max(Vector3.Distance(position, eye) - (light.Range * 0.5f), 1f), 2f);

        /// <summary>Where it is, and what makes of a squared distance a part of its range; its colour; its cone, and where that ends.</summary>
        public void Write(Span<Vector4> texels)
        {
            texels[0] = new Vector4(Position, 1f / (Light.Range * Light.Range));
            texels[1] = Light.Colour.ToLinear() * Light.Intensity * Strength;
            texels[2] = Vector4.UnitW;
            if (Light.Type == LightKind.Spot)
            {
                float half = Math.Clamp(Light.Angle, 1f, 179f) * 0.5f * Maths.DegreesToRadians;
                float edge = MathF.Cos(half), inner = MathF.Cos(half * (1f - SoftEdge));
                texels[2] = new Vector4(Light.Transform.Forward, -edge) / MathF.Max(inner - edge, 1e-4f);
            }
        }
    }
}
