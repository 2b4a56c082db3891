using System.Numerics;
using static Tarnwick.Things.Paint;

namespace Tarnwick.Things;

/// <summary>What can be driven. The ground is at height 0, between the wheels; each wheel is a part that turns about its own x axis.</summary>
internal static class Vehicles
{
    public static IEnumerable<Thing> All() => [Buggy()];

    /// <summary>An open car with a roll cage, so that one sees who drives.</summary>
    private static Thing Buggy()
    {
        Thing thing = new Thing("car").Part("Body", default, static solid =>
        {
            // Tub, nose and tail.
            solid.Cut(Orange, 0f, 1.24f, 0.05f, [new(-1.60f, 0.50f), new(-1.35f, 0.36f), new(1.20f, 0.36f), new(1.85f, 0.48f), new(1.90f, 0.66f), new(0.95f, 0.86f), new(0.62f, 0.84f), new(0.56f, 0.56f), new(-0.66f, 0.56f), new(-0.74f, 0.92f), new(-1.70f, 0.90f), new(-1.78f, 0.62f)])
                .Box(Dark, new(0f, 0.34f, 0f), new(1.16f, 0.10f, 2.5f), 0.02f)
                .Cut(White, 0f, 0.34f, 0.02f, [new(0.90f, 0.84f), new(1.86f, 0.63f), new(1.88f, 0.67f), new(0.95f, 0.885f)])
                .Box(Teal, new(-0.60f, 0.66f, 0f), new(0.10f, 0.26f, 1.34f), 0.03f).Box(Teal, new(0.60f, 0.66f, 0f), new(0.10f, 0.26f, 1.34f), 0.03f)
                .Box(Dark, new(0f, 0.52f, 1.92f), new(1.30f, 0.14f, 0.12f), 0.03f).Box(Dark, new(0f, 0.56f, -1.80f), new(1.20f, 0.12f, 0.12f), 0.03f)
                .Rod(Lamp, new(-0.42f, 0.70f, 1.72f), new(-0.42f, 0.70f, 1.86f), 0.095f, sides: 16).Rod(Lamp, new(0.42f, 0.70f, 1.72f), new(0.42f, 0.70f, 1.86f), 0.095f, sides: 16)
                .Box(Alarm, new(-0.44f, 0.78f, -1.76f), new(0.22f, 0.07f, 0.04f), 0.01f).Box(Alarm, new(0.44f, 0.78f, -1.76f), new(0.22f, 0.07f, 0.04f), 0.01f);

            // Engine, air filter and exhausts.
            solid.Box(Steel, new(0f, 0.98f, -1.26f), new(0.56f, 0.20f, 0.50f), 0.03f).Rod(Dark, new(0f, 1.08f, -1.26f), new(0f, 1.20f, -1.26f), 0.13f, sides: 16)
                .Rod(Light, new(-0.34f, 0.74f, -1.40f), new(-0.34f, 0.74f, -1.92f), 0.045f).Rod(Light, new(0.34f, 0.74f, -1.40f), new(0.34f, 0.74f, -1.92f), 0.045f);

            // The cage.
            foreach (float side in (ReadOnlySpan<float>)[-0.56f, 0.56f])
            {
                solid.Rod(Dark, new(side, 0.82f, 0.66f), new(side * 0.86f, 1.66f, 0.10f), 0.035f).Rod(Dark, new(side * 0.86f, 1.66f, 0.10f), new(side * 0.86f, 1.68f, -0.74f), 0.035f)
                    .Rod(Dark, new(side * 0.86f, 1.68f, -0.74f), new(side, 0.88f, -0.78f), 0.035f).Rod(Dark, new(side * 0.86f, 1.66f, -0.70f), new(side, 0.90f, -1.55f), 0.03f)
                    .Rod(Steel, new(side * 0.9f, 0.42f, 1.30f), new(side * 1.25f, 0.42f, 1.30f), 0.05f).Rod(Steel, new(side * 0.9f, 0.42f, -1.28f), new(side * 1.25f, 0.42f, -1.28f), 0.05f);
            }

            solid.Rod(Dark, new(-0.48f, 1.66f, 0.10f), new(0.48f, 1.66f, 0.10f), 0.035f).Rod(Dark, new(-0.48f, 1.68f, -0.74f), new(0.48f, 1.68f, -0.74f), 0.035f)
                .Box(Yellow, new(0f, 1.76f, 0.08f), new(0.70f, 0.10f, 0.08f), 0.02f).Box(Lamp, new(0f, 1.76f, 0.125f), new(0.62f, 0.06f, 0.02f), 0.005f);

            // Two seats and a dashboard.
            foreach (float seat in (ReadOnlySpan<float>)[-0.28f, 0.28f])
            {
                solid.Box(Grip, new(seat, 0.60f, -0.22f), new(0.44f, 0.12f, 0.46f), 0.04f)
                    .Cut(Grip, seat, 0.44f, 0.03f, [new(-0.52f, 0.58f), new(-0.40f, 0.58f), new(-0.54f, 1.28f), new(-0.66f, 1.28f)]);
            }

            solid.Box(Dark, new(0f, 0.86f, 0.60f), new(1.10f, 0.14f, 0.12f), 0.02f).Box(Screen, new(-0.28f, 0.90f, 0.535f), new(0.20f, 0.06f, 0.01f), 0.002f);
        });
        thing.Part("Steering Wheel", new(-0.28f, 0.96f, 0.36f), static solid => solid.Ring(Dark, default, 0.17f, 0.03f, 0.03f, 18).Box(Steel, default, new(0.30f, 0.03f, 0.02f), 0.004f).Rod(Steel, default, new(0f, -0.06f, 0.20f), 0.02f))
            .Place("Driver", -0.28f, 0.66f, -0.24f).Place("Passenger", 0.28f, 0.66f, -0.24f)
            .Place("Left Exhaust", -0.34f, 0.74f, -1.94f).Place("Right Exhaust", 0.34f, 0.74f, -1.94f);
        Tyre(thing, "Front Left Wheel", -1f, 1.30f);
        Tyre(thing, "Front Right Wheel", 1f, 1.30f);
        Tyre(thing, "Back Left Wheel", -1f, -1.28f);
        Tyre(thing, "Back Right Wheel", 1f, -1.28f);
        return thing;
    }

    /// <summary>A coarse tyre whose blocks show that it turns.</summary>
    private static void Tyre(Thing thing, string name, float side, float ahead)
    {
        const float Radius = 0.40f, Half = 0.15f;
        thing.Part(name, new(side * 0.84f, Radius, ahead), solid =>
        {
            solid.Rod(Dark, new(-Half, 0f, 0f), new(Half, 0f, 0f), Radius - 0.02f, sides: 22).Rod(Light, new(-Half - 0.01f, 0f, 0f), new(Half + 0.01f, 0f, 0f), 0.22f, sides: 12)
                .Rod(Orange, new(-Half - 0.03f, 0f, 0f), new(Half + 0.03f, 0f, 0f), 0.07f, sides: 8);
            for (int i = 0; i < 14; i++)
            {
                float angle = i * MathF.Tau / 14f, offset = i % 2 == 0 ? -0.07f : 0.07f;
                var out1 = new Vector3(offset, MathF.Cos(angle), MathF.Sin(angle));
                Vector3 centre = new(offset, out1.Y * (Radius - 0.015f), out1.Z * (Radius - 0.015f));
                solid.Rod(Grip, centre - new Vector3(0.07f, 0f, 0f), centre + new Vector3(0.07f, 0f, 0f), 0.022f, sides: 5);
            }

            for (int i = 0; i < 5; i++)
            {
                float angle = i * MathF.Tau / 5f;
                var way = new Vector3(0f, MathF.Cos(angle), MathF.Sin(angle));
                solid.Rod(Dark, (way * 0.14f) + new Vector3(side * (Half + 0.005f), 0f, 0f), (way * 0.14f) + new Vector3(side * (Half + 0.02f), 0f, 0f), 0.03f, sides: 6);
            }
        }, on: "Body");
    }
}
