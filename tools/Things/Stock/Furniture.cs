/*
 * Builds the models of level furniture, in metres, with the floor at y = 0 and the front towards
 * z. Pieces that move are parts of their own, placed where they turn and shaped around that point,
 * while the first part carries the rest. A part named by "on" must be added before the parts and
 * places that hang on it, since Thing looks the name up at once. Positions then count from that
 * parent, so moving a parent takes its children along.
 */
using static Tarnwick.Things.Paint;

namespace Tarnwick.Things;

/// <summary>What stands in levels and does something. It stands on its origin and looks ahead.</summary>
internal static class Furniture
{
    /// <summary>
    /// The chest's lid has its origin at the upper back edge (0.44, -0.275) and its box 0.275
    /// further ahead, so that turning the part lifts the front. The locker's door likewise starts
    /// at its left edge: x runs from 0 to 0.82, which fills the gap from -0.41 to 0.41. The
    /// turret's places add up through their parents: Muzzle lies at 0.05 + 0.54 = 0.59 ahead and
    /// 0.95 up. The target's discs end at 0.020, 0.026, 0.031 and 0.036, the smaller ones further
    /// ahead, so that no larger disc hides them or shares their plane.
    /// </summary>
    public static IEnumerable<Thing> All() =>
    [
        new Thing("barrel").Part(
            "Body", default,
            solid => solid.Rod(Red, default, new(0f, 0.90f, 0f), 0.30f, sides: 20)
                .Rod(Dark, new(0f, 0.28f, 0f), new(0f, 0.32f, 0f), 0.315f, sides: 20)
            .Rod(Dark, new(0f, 0.58f, 0f), new(0f, 0.62f, 0f), 0.315f, sides: 20).Rod(Yellow, new(0f, 0.38f, 0f),
                new(0f, 0.52f, 0f), 0.305f, sides: 20).Rod(Steel, new(0.12f, 0.89f, 0f), new(0.12f, 0.92f, 0f), 0.05f)),
        new Thing("chest")
            .Part("Body", default, solid => solid.Box(Dark, new(0f, 0.07f, 0f), new(0.88f, 0.14f, 0.53f), 0.01f)
                .Box(Dark, new(0f, 0.22f, -0.255f), new(0.90f, 0.44f, 0.04f), 0.01f)
                .Box(Dark, new(0f, 0.22f, 0.255f), new(0.90f, 0.44f, 0.04f), 0.01f)
                .Box(Dark, new(-0.43f, 0.22f, 0f), new(0.04f, 0.44f, 0.50f), 0.01f)
                .Box(Dark, new(0.43f, 0.22f, 0f), new(0.04f, 0.44f, 0.50f), 0.01f)
                .Box(Teal, new(0f, 0.22f, -0.273f), new(0.91f, 0.08f, 0.014f), 0.004f)
                .Box(Teal, new(0f, 0.22f, 0.273f), new(0.91f, 0.08f, 0.014f), 0.004f)
                .Box(Teal, new(-0.448f, 0.22f, 0f), new(0.014f, 0.08f, 0.55f), 0.004f)
                .Box(Teal, new(0.448f, 0.22f, 0f), new(0.014f, 0.08f, 0.55f), 0.004f))
            .Part("Lid", new(0f, 0.44f, -0.275f), solid => solid.Box(Steel, new(0f, 0.07f, 0.275f), new(0.92f, 0.14f, 0.57f), 0.03f)
            .Box(Orange, new(0f, 0.02f, 0.565f), new(0.14f, 0.10f, 0.03f), 0.01f))
            .Place("Contents", 0f, 0.30f, 0f),
        new Thing("locker")
            .Part("Body", default,
                solid => solid.Box(Steel, new(0f, 1.05f, -0.36f), new(0.90f, 2.10f, 0.04f), 0.01f)
                    .Box(Steel, new(-0.43f, 1.05f, 0f), new(0.04f, 2.10f, 0.74f), 0.01f)
                .Box(Steel, new(0.43f, 1.05f, 0f), new(0.04f, 2.10f, 0.74f), 0.01f).Box(Steel, new(0f, 2.08f, 0f),
                    new(0.90f, 0.04f, 0.74f), 0.01f).Box(Dark, new(0f, 0.02f, 0.005f), new(0.84f, 0.04f, 0.71f), 0.01f))
            .Part("Door", new(-0.41f, 0f, 0.37f),
                solid => solid.Box(Teal, new(0.41f, 0.82f, 0f), new(0.82f, 1.52f, 0.03f), 0.008f)
                    .Box(Teal, new(0.41f, 1.92f, 0f), new(0.82f, 0.24f, 0.03f), 0.008f)
                .Box(Dark, new(0.41f, 1.62f, 0f), new(0.82f, 0.03f, 0.02f), 0.004f).Box(Dark, new(0.41f, 1.69f, 0f),
                    new(0.82f, 0.03f, 0.02f), 0.004f).Box(Dark, new(0.41f, 1.76f, 0f), new(0.82f, 0.03f, 0.02f), 0.004f)
                .Box(Light, new(0.74f, 1.05f, 0.03f), new(0.03f, 0.16f, 0.04f), 0.006f)),
        new Thing("turret")
            .Part("Base", default, solid => solid.Rod(Dark, default, new(0f, 0.12f, 0f), 0.42f, 0.36f, sides: 18)
            .Rod(Steel, new(0f, 0.12f, 0f), new(0f, 0.80f, 0f), 0.14f, 0.10f, sides: 14))
            .Part("Head", new(0f, 0.95f, 0f),
                solid => solid.Cut(White, 0f, 0.42f, 0.04f, [new(-0.26f, -0.15f), new(0.22f, -0.15f),
                    new(0.30f, -0.02f), new(0.20f, 0.17f), new(-0.20f, 0.17f), new(-0.30f, 0.02f)])
                .Box(Orange, new(0f, 0.02f, 0f), new(0.43f, 0.05f, 0.36f), 0.01f)
                .Rod(Alarm, new(0f, 0.09f, 0.22f), new(0f, 0.09f, 0.275f), 0.035f))
            .Part("Machine Gun", new(0.27f, 0f, 0.05f),
                solid => solid.Box(Dark, default, new(0.12f, 0.14f, 0.30f), 0.02f).Rod(Dark, new(0f, 0.02f, 0.14f),
                    new(0f, 0.02f, 0.52f), 0.022f).Rod(Dark, new(0f, -0.03f, 0.14f), new(0f, -0.03f, 0.52f), 0.022f), on: "Head")
            .Part("Cannon", new(-0.27f, 0f, 0.05f), solid => solid.Box(Dark, default, new(0.12f, 0.16f, 0.30f), 0.02f)
            .Rod(Steel, new(0f, 0f, 0.14f), new(0f, 0f, 0.48f), 0.045f), on: "Head")
            .Place("Muzzle", 0f, 0f, 0.54f, on: "Machine Gun").Place("Cannon Muzzle", 0f, 0f, 0.50f, on: "Cannon")
            .Place("Eye", 0f, 0.09f, 0.30f, on: "Head"),
        new Thing("console")
            .Part("Body", default, solid => solid.Box(Dark, new(0f, 0.45f, 0f), new(0.50f, 0.90f, 0.28f), 0.02f)
                .Cut(Light, 0f, 0.70f, 0.02f, [new(-0.22f, 0.86f), new(0.26f, 0.86f), new(0.26f, 0.92f), new(-0.22f, 1.22f)])
                .Box(Orange, new(0f, 0.06f, 0f), new(0.56f, 0.12f, 0.36f), 0.02f))
            .Part("Screen", new(0f, 1.08f, 0.04f), solid => solid.Cut(
                Screen, 0f, 0.56f, 0.004f, [new(-0.20f, 0.10f), new(0.16f, -0.125f), new(0.17f, -0.11f), new(-0.19f, 0.115f)])),
        new Thing("dummy").Part(
            "Body", default,
            solid => solid.Rod(Dark, default, new(0f, 0.06f, 0f), 0.34f, sides: 18).Rod(Wood, new(0f, 0.06f, 0f), new(0f, 0.80f, 0f), 0.05f)
                .Rod(Yellow, new(0f, 0.80f, 0f), new(0f, 1.45f, 0f), 0.17f, 0.22f, sides: 14)
            .Rod(Wood, new(-0.42f, 1.36f, 0f), new(0.42f, 1.36f, 0f), 0.045f).Rod(Red, new(0f, 1.10f, 0.17f),
                new(0f, 1.10f, 0.215f), 0.10f, sides: 14).Rod(White, new(0f, 1.10f, 0.20f), new(0f, 1.10f, 0.22f), 0.05f, sides: 14)
            .Rod(Wood, new(0f, 1.45f, 0f), new(0f, 1.54f, 0f), 0.05f))
            .Part("Head", new(0f, 1.66f, 0f), solid => solid.Rod(Yellow, new(0f, -0.13f, 0f), new(0f, 0f, 0f), 0.09f, 0.13f, sides: 14)
            .Rod(Yellow, default, new(0f, 0.13f, 0f), 0.13f, 0.07f, sides: 14)),
        new Thing("target").Part(
            "Body", default,
            solid => solid.Box(Wood, new(0f, 0.45f, -0.04f), new(0.05f, 0.90f, 0.05f), 0.008f)
                .Rod(White, new(0f, 1.20f, -0.02f), new(0f, 1.20f, 0.02f), 0.34f, sides: 24)
            .Rod(Red, new(0f, 1.20f, 0f), new(0f, 1.20f, 0.026f), 0.24f, sides: 24).Rod(White, new(0f, 1.20f, 0f),
                new(0f, 1.20f, 0.031f), 0.15f, sides: 20).Rod(Red, new(0f, 1.20f, 0f), new(0f, 1.20f, 0.036f), 0.07f, sides: 14)),
    ];
}
