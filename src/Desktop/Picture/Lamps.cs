using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// The point and spot lights of a view, and the rooms that dim them. Each surface is drawn with those that reach it, as values of its
/// shader: a processor that paints takes many times longer to look them up in textures.
/// </summary>
internal sealed class Lamps
{
    /// <summary>As many as <see cref="Reaching"/> has bits, without those for the rooms and for <see cref="Divided"/>.</summary>
    private const int Most = 127 - Rooms.Most;
    private const int FirstRoom = Most + 1;
    private const int ValuesOfOne = 2;
    private const float Strength = 3f;

    /// <summary>Metres within the thickness of a floor in which a lamp's light ends.</summary>
    private const float SoftFloor = 0.12f;

    private static readonly UInt128 AllLamps = (UInt128.One << Most) - 1;

    /// <summary>The bit of a surface that reaches through a floor or ceiling at which the light of one of its lamps ends.</summary>
    private static readonly UInt128 Divided = UInt128.One << Most;

    /// <summary>
    /// How many lamps a shader has room for, of which the first half may be spots; a surface gets the one that just suffices.
    /// </summary>
    private static readonly (SurfaceFeatures Feature, int Room)[] Kinds =
    [
        (SurfaceFeatures.Lamps4, 4), (SurfaceFeatures.Lamps8, 8), (SurfaceFeatures.Lamps12, 12), (SurfaceFeatures.Lamps16, 16),
        (SurfaceFeatures.Lamps24, 24),
    ];

    /// <summary>The brightest first.</summary>
    private readonly List<Lamp> lamps = [];
    private readonly Rooms rooms = new();
    private readonly Vector4[] values = new Vector4[Kinds[^1].Room * ValuesOfOne];
    private readonly Vector4[] cones = new Vector4[Kinds[^1].Room / 2];
    private readonly Vector4[] storeys = new Vector4[Kinds[^1].Room];

    /// <summary>A bit for each that shines as a cone.</summary>
    private UInt128 spots;

    public void Refresh(RenderingWorld world, in View view)
    {
        rooms.Refresh(world, view);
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

        lamps.Sort(static (one, other) => other.Weight.CompareTo(one.Weight));
        if (lamps.Count > Most)
        {
            lamps.RemoveRange(Most, lamps.Count - Most);
        }

        spots = 0;
        for (int i = 0; i < lamps.Count; i++)
        {
            spots |= lamps[i].IsSpot ? UInt128.One << i : 0;
        }
    }

    /// <summary>A bit for each lamp whose light falls into a box, and above them one for each room around it.</summary>
    public UInt128 Reaching(in Bounds box)
    {
        UInt128 reaching = (UInt128)rooms.Around(box) << FirstRoom;
        for (int i = 0; i < lamps.Count; i++)
        {
            Storey storey = lamps[i].Storey;
            if (box.DistanceSquared(lamps[i].Position) < lamps[i].Light.Range * lamps[i].Light.Range
                && box.Max.Y > storey.Lowest - SoftFloor && box.Min.Y < storey.Highest + SoftFloor)
            {
                reaching |= UInt128.One << i;
                reaching |= box.Min.Y < storey.Lowest - SoftFloor || box.Max.Y > storey.Highest + SoftFloor ? Divided : 0;
            }
        }

        return reaching;
    }

    /// <summary>Where the lamp hangs that lights this place of a room most. Outdoors none counts: the sun's shadow shows there.</summary>
    public bool FindBrightestIndoors(Vector3 place, out Vector3 brightest)
    {
        float most = 0f;
        brightest = default;
        if (rooms.Around(new Bounds(place, place)) != 0)
        {
            foreach (Lamp lamp in lamps)
            {
                float fade = 1f - (Vector3.DistanceSquared(lamp.Position, place) / (lamp.Light.Range * lamp.Light.Range));
                if (lamp.Light.Type == LightKind.Point && fade > 0f && fade * fade * lamp.Light.Intensity > most)
                {
                    most = fade * fade * lamp.Light.Intensity;
                    brightest = lamp.Position;
                }
            }
        }

        return most > 0f;
    }

    /// <summary>Whether the smallest shader has room for all of them. Those that don't reach a place change nothing there.</summary>
    public bool FitSmallest(UInt128 reaching) =>
        ((reaching & AllLamps) == 0 || KindFor(reaching) == Kinds[0])
        && UInt128.PopCount(reaching >> FirstRoom) <= Rooms.OfOneSurface;

    /// <summary>The shader that has room for those lamps.</summary>
    public SurfaceFeatures FeaturesFor(UInt128 reaching) =>
        ((reaching & AllLamps) == 0 ? SurfaceFeatures.None : KindFor(reaching).Feature)
        | ((reaching & Divided) == 0 ? SurfaceFeatures.None : SurfaceFeatures.Storeys)
        | ((reaching & spots) == 0 ? SurfaceFeatures.None : SurfaceFeatures.Spots)
        | (reaching >> FirstRoom == 0 ? SurfaceFeatures.None : SurfaceFeatures.Indoors);

    /// <summary>The sum over all lamps, written out, since each can then be read from its fixed place.</summary>
    public static string DefinesFor(SurfaceFeatures features)
    {
        int room = Array.Find(Kinds, kind => features.HasFlag(kind.Feature)).Room;
        int spots = features.HasFlag(SurfaceFeatures.Spots) ? room / 2 : 0;
        return room == 0 ? "" : $"""
            #define LAMPS {room}
            #define LIGHT_OF_LAMPS {string.Join(" + ", Enumerable.Range(0, room).Select(i => $"lightOf({i}, normal)" + (i < spots ? $" * coneOf({i})" : "")))}

            """;
    }

    /// <summary>Hands over those lamps; of too many the brightest. Dark ones fill the rest.</summary>
    public void Describe(ShaderProgram program, UInt128 reaching)
    {
        if (reaching >> FirstRoom != 0)
        {
            rooms.Describe(program, (uint)(reaching >> FirstRoom));
        }

        if ((reaching & AllLamps) == 0)
        {
            return;
        }

        int room = KindFor(reaching).Room;
        values.AsSpan().Clear();
        int taken = Write(reaching & spots, 0, room / 2);
        Write(reaching & ~spots, taken, room);
        program.Set("uLamps", values.AsSpan(0, room * ValuesOfOne));
        if ((reaching & spots) != 0)
        {
            program.Set("uCones", cones.AsSpan(0, room / 2));
        }

        if ((reaching & Divided) != 0)
        {
            program.Set("uStoreys", storeys.AsSpan(0, room));
        }
    }

    /// <summary>Writes the brightest of those lamps into free places. Returns the next free one.</summary>
    private int Write(UInt128 which, int place, int end)
    {
        for (int i = 0; i < lamps.Count && place < end; i++)
        {
            if ((which >> i & 1) != 0)
            {
                Lamp lamp = lamps[i];
                values[place * ValuesOfOne] = lamp.Reach;
                values[(place * ValuesOfOne) + 1] = lamp.Colour;
                storeys[place] = lamp.Heights;
                if (place < cones.Length)
                {
                    cones[place] = lamp.Cone;
                }

                place++;
            }
        }

        return place;
    }

    private (SurfaceFeatures Feature, int Room) KindFor(UInt128 reaching)
    {
        int count = Math.Max((int)UInt128.PopCount(reaching & AllLamps), (int)UInt128.PopCount(reaching & spots) * 2), kind = 0;
        while (kind < Kinds.Length - 1 && Kinds[kind].Room < count)
        {
            kind++;
        }

        return Kinds[kind];
    }

    private readonly struct Lamp(Light light, Vector3 position, Vector3 eye)
    {
        /// <summary>How much of a spot's width its soft edge takes.</summary>
        private const float SoftEdge = 0.7f;

        public Light Light { get; } = light;

        public Vector3 Position { get; } = position;

        /// <summary>What it lights near the eye counts, so it is as near as its light reaches.</summary>
        public float Weight { get; } = light.Intensity * light.Range * light.Range
            / MathF.Pow(MathF.Max(Vector3.Distance(position, eye) - (light.Range * 0.5f), 1f), 2f);

        public bool IsSpot => Light.Type == LightKind.Spot;

        public Storey Storey { get; } = Storey.Of(light, position);

        /// <summary>
        /// How high above the eye the middle of its storey is, and how far light reaches up and down from there, in soft edges.
        /// </summary>
        public Vector4 Heights
        {
            get
            {
                float lowest = MathF.Max(Storey.Lowest, Position.Y - (2f * Light.Range)) - SoftFloor;
                float highest = MathF.Min(Storey.Highest, Position.Y + (2f * Light.Range)) + SoftFloor;
                return new Vector4(((lowest + highest) * 0.5f) - eye.Y, (highest - lowest) * 0.5f / SoftFloor, 1f / SoftFloor, 0f);
            }
        }

        /// <summary>Where it is as seen from the eye, and what makes of a squared distance a part of its range.</summary>
        public Vector4 Reach { get; } = new(position - eye, 1f / (light.Range * light.Range));

        public Vector4 Colour { get; } = light.Colour.ToLinear() * light.Intensity * Strength;

        /// <summary>The way it shines, and where its light ends at the side; everywhere, if it is no spot.</summary>
        public Vector4 Cone { get; } = light.Type == LightKind.Spot ? ConeOf(light) : Vector4.UnitW;

        private static Vector4 ConeOf(Light spot)
        {
            float half = Math.Clamp(spot.Angle, 1f, 179f) * 0.5f * Maths.DegreesToRadians;
            float edge = MathF.Cos(half), inner = MathF.Cos(half * (1f - SoftEdge));
            return new Vector4(spot.Transform.Forward, -edge) / MathF.Max(inner - edge, 1e-4f);
        }
    }
}
