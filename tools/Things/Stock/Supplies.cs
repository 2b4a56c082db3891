/*
 * Builds the models of pickups, ammunition and projectiles, one Body part to a thing and no named
 * places. Things that lie about are built upward from the ground, while grenade, bullet, shells,
 * rocket and spear are built around the origin, so that they turn about a point within themselves.
 * Those that fly point first run along z with the tip ahead. The four ammunition boxes share
 * AmmoBox and differ in name, stripe and depth.
 */
using static Tarnwick.Things.Paint;

namespace Tarnwick.Things;

/// <summary>What is found, carried, thrown and used up. It stands on its origin; what flies has it in the middle.</summary>
internal static class Supplies
{
    /// <summary>
    /// Marks are boxes or rods slightly larger than what they lie on, as two surfaces in one plane
    /// would flicker: the medkit's red cross is 0.126 wide on a body of 0.12, so it shows 3 mm on
    /// both sides. Round shapes are stacks of rods whose radii agree where they meet, such as the
    /// grenade's 0.018 to 0.032, 0.032, then 0.032 to 0.016; change one and a step appears. Small
    /// things use fewer sides: a rod has four triangles a side, so the shell takes 24 where the
    /// default of 12 sides would take 48.
    /// </summary>
    public static IEnumerable<Thing> All() =>
    [
        new Thing("medkit").Part(
            "Body", default,
            solid => solid.Box(White, new(0f, 0.10f, 0f), new(0.12f, 0.20f, 0.28f), 0.015f)
                .Box(Dark, new(0f, 0.215f, 0f), new(0.025f, 0.03f, 0.10f), 0.006f)
            .Box(Red, new(0f, 0.10f, 0f), new(0.126f, 0.11f, 0.034f), 0.002f)
            .Box(Red, new(0f, 0.10f, 0f), new(0.126f, 0.034f, 0.11f), 0.002f)),
        new Thing("battery").Part(
            "Body", default,
            solid => solid.Rod(Dark, default, new(0f, 0.15f, 0f), 0.045f).Rod(Yellow, new(0f, 0.04f, 0f), new(0f, 0.11f, 0f), 0.047f)
                .Rod(Screen, new(0f, 0.148f, 0f), new(0f, 0.165f, 0f), 0.020f)),
        new Thing("fuel-can").Part(
            "Body", default,
            solid => solid.Box(Red, new(0f, 0.15f, 0f), new(0.13f, 0.30f, 0.24f), 0.018f)
                .Box(Yellow, new(0f, 0.14f, 0f), new(0.134f, 0.07f, 0.20f), 0.002f)
                .Box(Dark, new(0f, 0.355f, -0.02f), new(0.024f, 0.022f, 0.15f), 0.006f)
                .Box(Dark, new(0f, 0.325f, -0.085f), new(0.022f, 0.06f, 0.02f), 0.004f)
                .Box(Dark, new(0f, 0.325f, 0.045f), new(0.022f, 0.06f, 0.02f), 0.004f)
                .Rod(Dark, new(0f, 0.29f, 0.085f), new(0f, 0.345f, 0.105f), 0.024f)),
        AmmoBox("pistol-ammo", Orange, 0.16f), AmmoBox("rifle-ammo", Teal, 0.24f),
        AmmoBox("shells", Red, 0.18f), AmmoBox("grenades", Green, 0.26f),
        new Thing("key").Part(
            "Body", default,
            solid => solid.Ring(Brass, new(0f, 0.16f, 0f), 0.035f, 0.012f, 0.012f)
                .Box(Brass, new(0f, 0.07f, 0f), new(0.012f, 0.12f, 0.012f), 0.002f)
            .Box(Brass, new(0.016f, 0.022f, 0f), new(0.026f, 0.014f, 0.010f), 0.002f)
            .Box(Brass, new(0.014f, 0.048f, 0f), new(0.020f, 0.012f, 0.010f), 0.002f)),
        new Thing("key-card").Part(
            "Body", default,
            solid => solid.Box(Light, new(0f, 0.045f, 0f), new(0.006f, 0.09f, 0.14f), 0.002f)
                .Box(Teal, new(0f, 0.065f, 0f), new(0.008f, 0.022f, 0.14f), 0.001f)
            .Box(Screen, new(0f, 0.030f, -0.040f), new(0.008f, 0.022f, 0.030f), 0.001f)),
        new Thing("grenade").Part(
            "Body", default,
            solid => solid.Rod(Green, new(0f, -0.035f, 0f), new(0f, 0.030f, 0f), 0.032f)
                .Rod(Green, new(0f, 0.030f, 0f), new(0f, 0.044f, 0f), 0.032f, 0.016f)
            .Rod(Green, new(0f, -0.050f, 0f), new(0f, -0.035f, 0f), 0.018f, 0.032f).Rod(Yellow, new(0f, -0.006f, 0f),
                new(0f, 0.006f, 0f), 0.034f).Box(Dark, new(0f, 0.052f, 0f), new(0.016f, 0.020f, 0.016f), 0.003f)),
        new Thing("bullet").Part("Body", default, solid => solid.Rod(Brass, new(0f, 0f, -0.020f), new(0f, 0f, 0.008f), 0.006f, sides: 8)
            .Rod(Brass, new(0f, 0f, 0.008f), new(0f, 0f, 0.024f), 0.006f, 0.001f, sides: 8)),
        new Thing("shell").Part("Body", default, solid => solid.Rod(Brass, new(0f, 0f, -0.012f), new(0f, 0f, 0.012f), 0.005f, sides: 6)),
        new Thing("shotgun-shell").Part(
            "Body", default, solid => solid.Rod(Red, new(0f, 0f, -0.014f), new(0f, 0f, 0.026f), 0.009f, sides: 8)
                .Rod(Brass, new(0f, 0f, -0.026f), new(0f, 0f, -0.012f), 0.0095f, sides: 8)),
        new Thing("rocket").Part(
            "Body", default,
            solid => solid.Rod(Dark, new(0f, 0f, -0.16f), new(0f, 0f, 0.10f), 0.030f)
                .Rod(Red, new(0f, 0f, 0.10f), new(0f, 0f, 0.18f), 0.030f, 0.004f)
            .Box(Yellow, new(0f, 0f, -0.13f), new(0.14f, 0.008f, 0.05f), 0.002f)
            .Box(Yellow, new(0f, 0f, -0.13f), new(0.008f, 0.14f, 0.05f), 0.002f)),
        new Thing("spear").Part("Body", default, solid => solid.Rod(Wood, new(0f, 0f, -0.45f), new(0f, 0f, 0.25f), 0.010f, sides: 8)
            .Rod(Light, new(0f, 0f, 0.25f), new(0f, 0f, 0.42f), 0.022f, 0.001f, sides: 8)),
        new Thing("bolts").Part(
            "Body", default,
            solid => solid.Box(Steel, new(0f, 0.03f, 0f), new(0.10f, 0.06f, 0.14f), 0.006f)
                .Rod(Light, new(0.01f, 0.05f, 0.02f), new(0.03f, 0.10f, 0.03f), 0.010f, sides: 6)
            .Rod(Light, new(-0.02f, 0.05f, -0.03f), new(-0.03f, 0.09f, -0.04f), 0.010f, sides: 6)),
        new Thing("lamp-bulb").Part(
            "Body", default,
            solid => solid.Rod(Steel, default, new(0f, 0.04f, 0f), 0.016f).Rod(Lamp, new(0f, 0.04f, 0f),
                new(0f, 0.075f, 0f), 0.016f, 0.032f).Rod(Lamp, new(0f, 0.075f, 0f), new(0f, 0.105f, 0f), 0.032f, 0.012f)),
        new Thing("coins").Part(
            "Body", default,
            solid => solid.Rod(Brass, default, new(0f, 0.024f, 0f), 0.030f).Rod(Yellow, new(0.004f, 0.024f, 0.003f),
                new(0.004f, 0.040f, 0.003f), 0.030f).Rod(Brass, new(0.04f, 0f, 0.03f), new(0.04f, 0.010f, 0.03f), 0.030f)),
    ];

    /// <summary>
    /// Only the depth varies; width and height are fixed. The stripe adds 0.005 to both width and
    /// depth, so it stands out 2.5 mm all round whatever the size. The handle is half as long as
    /// the box: 0.08 for a depth of 0.16. The dark box is centred at half its height, 0.065, which
    /// puts its bottom on the ground.
    /// </summary>
    private static Thing AmmoBox(string name, Paint stripe, float deep) => new Thing(name).Part("Body", default, solid => solid
        .Box(Dark, new(0f, 0.065f, 0f), new(0.12f, 0.13f, deep), 0.008f)
        .Box(stripe, new(0f, 0.070f, 0f), new(0.125f, 0.050f, deep + 0.005f), 0.003f)
        .Box(Steel, new(0f, 0.140f, 0f), new(0.020f, 0.016f, deep * 0.5f), 0.004f));
}
