/*
 * Builds the vehicle models in code: All calls one method for each vehicle, and that method gives
 * a new Thing its named parts and places. A part has a pivot and a function that fills a Solid
 * with boxes, rods, rings and cut outlines, measured from the pivot. With "on", a part or place
 * hangs on another and is measured from that one, as the rotors are from their arms. Negative x is
 * left, y is up and positive z is ahead; outline points are (z, y), after the middle and width
 * along x. Nothing is kept between calls.
 */
using System.Numerics;
using static Tarnwick.Things.Paint;

namespace Tarnwick.Things;

/// <summary>
/// What can be driven. The ground is at height 0, between the wheels; each wheel is a part that turns about its own x axis.
/// </summary>
internal static class Vehicles
{
    /// <summary>
    /// The list is filled at once, so a call builds all eight models anew; keep the result if it is
    /// needed often. The methods for the vehicles are private, so a new one can be reached only
    /// when it is added here.
    /// </summary>
    public static IEnumerable<Thing> All() => [Buggy(), Motorbike(), Ball(), GunSeat(), Hovercraft(), Hoverboard(), Flyer(), Jet()];

    /// <summary>An open car with a roll cage, so that one sees who drives.</summary>
    private static Thing Buggy()
    {
        // A cut has one outline over its whole width, so the notch down to 0.56 that makes room
        // for the seats is open at both sides; the two teal boxes close it. The outline runs
        // forward along the bottom and returns over the top, as the others here do.
        Thing thing = new Thing("car").Part("Body", default, static solid =>
        {
            // Tub, nose and tail.
            solid.Cut(Orange, 0f, 1.24f, 0.05f,
                [new(-1.60f, 0.50f), new(-1.35f, 0.36f), new(1.20f, 0.36f), new(1.85f, 0.48f), new(1.90f, 0.66f), new(0.95f, 0.86f),
                    new(0.62f, 0.84f), new(0.56f, 0.56f), new(-0.66f, 0.56f), new(-0.74f, 0.92f), new(-1.70f, 0.90f), new(-1.78f, 0.62f)])
                .Box(Dark, new(0f, 0.34f, 0f), new(1.16f, 0.10f, 2.5f), 0.02f)
                .Cut(White, 0f, 0.34f, 0.02f, [new(0.90f, 0.84f), new(1.86f, 0.63f), new(1.88f, 0.67f), new(0.95f, 0.885f)])
                .Box(Teal, new(-0.60f, 0.66f, 0f), new(0.10f, 0.26f, 1.34f), 0.03f)
                .Box(Teal, new(0.60f, 0.66f, 0f), new(0.10f, 0.26f, 1.34f), 0.03f)
                .Box(Dark, new(0f, 0.52f, 1.92f), new(1.30f, 0.14f, 0.12f), 0.03f)
                .Box(Dark, new(0f, 0.56f, -1.80f), new(1.20f, 0.12f, 0.12f), 0.03f)
                .Rod(Lamp, new(-0.42f, 0.70f, 1.72f), new(-0.42f, 0.70f, 1.86f), 0.095f, sides: 16)
                .Rod(Lamp, new(0.42f, 0.70f, 1.72f), new(0.42f, 0.70f, 1.86f), 0.095f, sides: 16)
                .Box(Alarm, new(-0.44f, 0.78f, -1.76f), new(0.22f, 0.07f, 0.04f), 0.01f)
                .Box(Alarm, new(0.44f, 0.78f, -1.76f), new(0.22f, 0.07f, 0.04f), 0.01f);

            // Engine, air filter and exhausts.
            solid.Box(Steel, new(0f, 0.98f, -1.26f), new(0.56f, 0.20f, 0.50f), 0.03f)
                .Rod(Dark, new(0f, 1.08f, -1.26f), new(0f, 1.20f, -1.26f), 0.13f, sides: 16)
                .Rod(Light, new(-0.34f, 0.74f, -1.40f), new(-0.34f, 0.74f, -1.92f), 0.045f)
                .Rod(Light, new(0.34f, 0.74f, -1.40f), new(0.34f, 0.74f, -1.92f), 0.045f);

            // The cage. Its front posts are thin and stand steeply beside the driver: farther ahead they would hide the road in each bend.
            foreach (float side in (ReadOnlySpan<float>)[-0.56f, 0.56f])
            {
                // Here side is an x position, not a sign, and the factors spread or narrow the
                // cage: a front post starts at 0.56 * 1.08 = 0.605, the rear corner is at 0.56 *
                // 0.86 = 0.48. The cross bars after this loop end at the same corners, so change
                // both together.
                solid.Rod(Dark, new(side * 1.08f, 0.76f, 0.30f), new(side, 1.66f, 0.04f), 0.02f)
                    .Rod(Dark, new(side, 1.66f, 0.04f), new(side * 0.86f, 1.68f, -0.74f), 0.03f)
                    .Rod(Dark, new(side * 0.86f, 1.68f, -0.74f), new(side, 0.88f, -0.78f), 0.035f)
                    .Rod(Dark, new(side * 0.86f, 1.66f, -0.70f), new(side, 0.90f, -1.55f), 0.03f);
            }

            // What the axles come out of. They go up and down with their wheels, and in front they steer.
            solid.Box(Dark, new(0f, 0.33f, 1.30f), new(1f, 0.16f, 0.40f), 0.03f)
                .Box(Dark, new(0f, 0.33f, -1.28f), new(0.34f, 0.24f, 0.30f), 0.04f);

            // The lamp strip ends at z 0.085 + 0.01 = 0.095, a little ahead of the yellow
            // housing's face at 0.04 + 0.04 = 0.08. With both faces in one plane the two colours
            // would flicker.
            solid.Rod(Dark, new(-0.56f, 1.66f, 0.04f), new(0.56f, 1.66f, 0.04f), 0.03f)
                .Rod(Dark, new(-0.48f, 1.68f, -0.74f), new(0.48f, 1.68f, -0.74f), 0.035f)
                .Box(Yellow, new(0f, 1.74f, 0.04f), new(0.70f, 0.10f, 0.08f), 0.02f)
                .Box(Lamp, new(0f, 1.74f, 0.085f), new(0.62f, 0.06f, 0.02f), 0.005f);

            // Two seats and a dashboard.
            foreach (float seat in (ReadOnlySpan<float>)[-0.28f, 0.28f])
            {
                // The cushion's top is at 0.60 + 0.06 = 0.66, which is the height of the "Driver"
                // and "Passenger" places below; a change to one needs the other.
                solid.Box(Grip, new(seat, 0.60f, -0.22f), new(0.44f, 0.12f, 0.46f), 0.04f)
                    .Cut(Grip, seat, 0.44f, 0.03f, [new(-0.52f, 0.58f), new(-0.40f, 0.58f), new(-0.54f, 1.28f), new(-0.66f, 1.28f)]);
            }

            // The dashboard's near face is at z 0.60 - 0.06 = 0.54 and the screen reaches from
            // 0.53 to 0.54, so it lies on the side that the driver sees.
            solid.Box(Dark, new(0f, 0.86f, 0.60f), new(1.10f, 0.14f, 0.12f), 0.02f)
                .Box(Screen, new(-0.28f, 0.90f, 0.535f), new(0.20f, 0.06f, 0.01f), 0.002f);
        });
        // The pivot is the hub, so the column turns with the wheel. Its far end comes to height
        // 0.96 - 0.08 = 0.88 and z 0.18 + 0.38 = 0.56, inside the dashboard. What the chain
        // returns is dropped, because Part and Place add to the thing they are called on.
        thing.Part("Steering Wheel", new(-0.28f, 0.96f, 0.18f),
            static solid => solid.Ring(Dark, default, 0.17f, 0.03f, 0.03f, 18).Box(Steel, default, new(0.30f, 0.03f, 0.02f), 0.004f)
                .Rod(Steel, default, new(0f, -0.08f, 0.38f), 0.02f))
            .Place("Driver", -0.28f, 0.66f, -0.24f).Place("Passenger", 0.28f, 0.66f, -0.24f)
            .Place("Left Exhaust", -0.34f, 0.74f, -1.94f).Place("Right Exhaust", 0.34f, 0.74f, -1.94f);
        // The axle must end inside the dark box between the front wheels: 0.84 - 0.15 - 0.26 =
        // 0.43 from the middle, where the box reaches to 0.5.
        Tyre(thing, "Front Left Wheel", -1f, 1.30f, axle: 0.26f);
        Tyre(thing, "Front Right Wheel", 1f, 1.30f, axle: 0.26f);
        // The box at the back is narrower, 0.17 to each side, so the axle is longer and ends at
        // 0.84 - 0.15 - 0.6 = 0.09.
        Tyre(thing, "Back Left Wheel", -1f, -1.28f, axle: 0.6f);
        Tyre(thing, "Back Right Wheel", 1f, -1.28f, axle: 0.6f);
        return thing;
    }

    /// <summary>The handlebar hangs on the steering head and is modelled upright; the level tilts it back.</summary>
    private static Thing Motorbike()
    {
        // The fork is not in the body but in the "Handlebar" part, so that it can turn. The body
        // is alike on both sides but for the exhaust, which runs along the right and widens from
        // 0.04 to 0.055 towards its end.
        Thing thing = new Thing("motorbike").Part("Body", default, static solid =>
        {
            solid.Cut(Teal, 0f, 0.26f, 0.05f,
                [new(-0.02f, 0.72f), new(0.34f, 0.66f), new(0.48f, 0.84f), new(0.40f, 0.96f), new(0.04f, 0.92f)])
                .Cut(Grip, 0f, 0.24f, 0.03f,
                    [new(-0.62f, 0.76f), new(0.02f, 0.74f), new(0.04f, 0.82f), new(-0.40f, 0.84f), new(-0.68f, 0.92f), new(-0.72f, 0.86f)])
                .Cut(Teal, 0f, 0.16f, 0.02f,
                    [new(-0.90f, 0.86f), new(-0.50f, 0.70f), new(-0.46f, 0.76f), new(-0.72f, 0.86f), new(-0.92f, 0.94f)])
                .Box(Steel, new(0f, 0.46f, 0.04f), new(0.26f, 0.34f, 0.40f), 0.03f)
                .Box(Dark, new(0f, 0.30f, 0.02f), new(0.22f, 0.06f, 0.50f), 0.02f)
                .Rod(Dark, new(0f, 0.90f, 0.42f), new(0f, 0.36f, 0.22f), 0.035f)
                .Rod(Dark, new(0f, 0.70f, -0.20f), new(0f, 0.34f, -0.12f), 0.035f)
                .Box(Alarm, new(0f, 0.90f, -0.93f), new(0.12f, 0.05f, 0.03f), 0.01f)
                .Rod(Light, new(0.17f, 0.36f, 0.16f), new(0.19f, 0.46f, -0.78f), 0.04f, 0.055f);
            foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
            {
                // Here side is only a sign. The first rod ends at height 0.33 and z -0.68, the hub
                // of "Rear Wheel"; if that wheel is moved or resized, this end must follow.
                solid.Rod(Steel, new(side * 0.10f, 0.36f, -0.10f), new(side * 0.10f, 0.33f, -0.68f), 0.028f)
                    .Rod(Orange, new(side * 0.11f, 0.40f, -0.56f), new(side * 0.09f, 0.74f, -0.36f), 0.03f)
                    .Rod(Steel, new(side * 0.10f, 0.34f, -0.10f), new(side * 0.26f, 0.34f, -0.10f), 0.018f);
            }
        });
        // The pivot is the steering head and the fork goes 0.66 straight down. The front hub is
        // 0.59 below and 0.30 ahead of the pivot, which is also 0.66 away, so the fork meets the
        // hub when it is tilted by about 27 degrees.
        thing.Part("Handlebar", new(0f, 0.92f, 0.42f), static solid =>
        {
            // The grips are thicker rods around the bar, 0.023 against 0.016, and reach 0.01 past
            // its ends to cover them.
            solid.Rod(Steel, new(-0.08f, 0.02f, 0f), new(-0.08f, -0.66f, 0f), 0.025f).Rod(
                Steel, new(0.08f, 0.02f, 0f), new(0.08f, -0.66f, 0f), 0.025f).Box(Dark, new(0f, 0f, 0f), new(0.22f, 0.05f, 0.08f), 0.01f)
                .Rod(Dark, new(-0.36f, 0.30f, 0f), new(0.36f, 0.30f, 0f), 0.016f).Rod(Grip, new(-0.37f, 0.30f, 0f),
                    new(-0.24f, 0.30f, 0f), 0.023f).Rod(Grip, new(0.37f, 0.30f, 0f), new(0.24f, 0.30f, 0f), 0.023f)
                .Rod(Dark, new(-0.08f, 0.02f, 0f), new(-0.11f, 0.30f, 0f), 0.016f).Rod(Dark, new(0.08f, 0.02f, 0f),
                    new(0.11f, 0.30f, 0f), 0.016f).Rod(Lamp, new(0f, -0.04f, 0.06f),
                    new(0f, -0.06f, 0.17f), 0.085f, sides: 16).Box(Teal, new(0f, 0.08f, 0.08f), new(0.22f, 0.16f, 0.03f), 0.01f)
                .Box(Teal, new(0f, -0.33f, 0.02f), new(0.13f, 0.03f, 0.40f), 0.01f);
        });
        // A side of 0 puts the wheel in the middle, and without an axle length no axle is drawn.
        // The wheel hangs on "Body", so turning "Handlebar" does not carry it along: whoever
        // steers must turn both.
        Tyre(thing, "Front Wheel", 0f, 0.72f, 0.33f, 0.06f);
        Tyre(thing, "Rear Wheel", 0f, -0.68f, 0.33f, 0.075f);
        return thing;
    }

    /// <summary>A ball of plates around somebody who has rolled up.</summary>
    private static Thing Ball() => new Thing("ball").Part("Body", default, static solid =>
    {
        // The origin is the middle of the ball, not the ground below it, so the model reaches down
        // to about -0.61.
        const float Radius = 0.6f;
        Globe(solid, Teal, default, Radius, 20);
        for (int ring = -1; ring <= 1; ring++)
        {
            // The radius of the sphere's slice at x, by Pythagoras, plus 0.012 to stand out from
            // the plates: 0.612 for the middle band and sqrt(0.36 - 0.0676) + 0.012 = 0.553 for
            // the outer two.
            float x = ring * 0.26f, around = MathF.Sqrt((Radius * Radius) - (x * x)) + 0.012f;
            // The band is a whole disc, 0.07 thick; the globe hides all but its rim.
            solid.Rod(ring == 0 ? Orange : Dark, new(x - 0.035f, 0f, 0f), new(x + 0.035f, 0f, 0f), around, sides: 28);
        }

        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            // The cap starts inside the globe and ends at 0.61, just past the pole at 0.6. The
            // lamp goes on to 0.62, or the cap would cover it.
            solid.Rod(Steel, new(side * 0.50f, 0f, 0f), new(side * 0.61f, 0f, 0f), 0.20f, 0.15f, sides: 16)
                .Rod(Lamp, new(side * 0.60f, 0f, 0f), new(side * 0.62f, 0f, 0f), 0.07f, sides: 12);
        }
    });

    /// <summary>A gun with a seat behind it, on a ring that turns.</summary>
    private static Thing GunSeat() =>
        new Thing("gun-seat").Part("Base", default, static solid => solid.Rod(Dark, default, new(0f, 0.14f, 0f), 0.95f, 0.85f, sides: 24)
            .Rod(Steel, new(0f, 0.14f, 0f), new(0f, 0.34f, 0f), 0.5f, sides: 20))
        .Part("Chassis", new(0f, 0.34f, 0f),
            static solid => solid.Rod(Dark, default, new(0f, 0.08f, 0f), 0.62f, sides: 24)
                .Box(Grip, new(0f, 0.30f, -0.30f), new(0.46f, 0.12f, 0.46f), 0.04f)
            .Cut(Grip, 0f, 0.46f, 0.03f, [new(-0.60f, 0.30f), new(-0.48f, 0.30f), new(-0.60f, 0.96f), new(-0.72f, 0.96f)])
            .Box(Steel, new(0f, 0.18f, -0.30f), new(0.20f, 0.20f, 0.20f), 0.02f)
            .Cut(Orange, 0f, 1.00f, 0.03f, [new(0.52f, 0.08f), new(0.62f, 0.08f), new(0.50f, 0.70f), new(0.42f, 0.70f)])
            .Rod(Steel, new(0f, 0.08f, 0.34f), new(0f, 0.66f, 0.34f), 0.06f)
            .Rod(Grip, new(-0.26f, 0.74f, 0.16f), new(-0.26f, 0.86f, 0.14f), 0.022f).Rod(Grip, new(0.26f, 0.74f, 0.16f),
                new(0.26f, 0.86f, 0.14f), 0.022f).Rod(Steel, new(-0.27f, 0.74f, 0.18f), new(0.27f, 0.74f, 0.18f), 0.018f)
            .Rod(Steel, new(0f, 0.74f, 0.18f), new(0f, 0.62f, 0.34f), 0.018f), on: "Base")
        .Place("Ring", 0f, 0.78f, 0.34f, on: "Chassis")
        .Part("Guns", default, static solid => solid.Rod(Steel, new(0f, -0.12f, 0f), default, 0.05f)
            .Box(Dark, new(0f, -0.01f, 0.08f), new(0.24f, 0.18f, 0.40f), 0.03f)
            .Rod(Dark, new(-0.06f, 0f, 0.26f), new(-0.06f, 0f, 1.16f), 0.035f)
            .Rod(Dark, new(0.06f, 0f, 0.26f), new(0.06f, 0f, 1.16f), 0.035f), on: "Ring")
        .Place("Left Muzzle", -0.06f, 0f, 1.18f, on: "Guns").Place("Right Muzzle", 0.06f, 0f, 1.18f, on: "Guns");

    /// <summary>It floats half a metre over the ground, which is at height 0 of the model.</summary>
    private static Thing Hovercraft() => new Thing("hovercraft").Part("Body", default, static solid =>
    {
        // The dark skirt is the lowest piece, from 0.14 up to 0.36. It overlaps the white hull,
        // which starts at 0.34, so no gap shows between them.
        solid.Cut(White, 0f, 1.50f, 0.08f, [new(-1.55f, 0.34f), new(1.10f, 0.34f), new(1.75f, 0.48f),
            new(1.70f, 0.58f), new(0.60f, 0.70f), new(-1.50f, 0.70f), new(-1.65f, 0.52f)])
            .Cut(Dark, 0f, 1.30f, 0.04f, [new(-1.40f, 0.14f), new(1.05f, 0.14f), new(1.35f, 0.36f), new(-1.55f, 0.36f)])
            .Box(Orange, new(-0.70f, 0.56f, -0.05f), new(0.16f, 0.16f, 2.3f), 0.03f)
            .Box(Orange, new(0.70f, 0.56f, -0.05f), new(0.16f, 0.16f, 2.3f), 0.03f)
            .Cut(Glass, 0f, 0.90f, 0.02f, [new(0.62f, 0.68f), new(0.70f, 0.68f), new(0.46f, 1.08f), new(0.40f, 1.08f)])
            .Box(Dark, new(0f, 0.97f, 0.38f), new(0.48f, 0.09f, 0.12f), 0.02f)
            .Box(Grip, new(0f, 0.74f, -0.30f), new(0.46f, 0.12f, 0.80f), 0.04f)
            .Cut(Grip, 0f, 0.44f, 0.03f, [new(-0.74f, 0.74f), new(-0.62f, 0.74f), new(-0.72f, 1.30f), new(-0.84f, 1.30f)])
            .Rod(Lamp, new(-0.42f, 0.55f, 1.62f), new(-0.42f, 0.55f, 1.74f), 0.06f)
            .Rod(Lamp, new(0.42f, 0.55f, 1.62f), new(0.42f, 0.55f, 1.74f), 0.06f);
        foreach (float side in (ReadOnlySpan<float>)[-0.45f, 0.45f])
        {
            // The ring has the same middle as the fan part, and the blades end at 0.34, inside its
            // 0.40. The box carries a handlebar: it stands at x 0.45 * 0.76 = 0.34 and its top is
            // at 0.94, while the lever's stem starts at 1 - 0.08 = 0.92.
            solid.Ring(Dark, new(side, 1.02f, -1.20f), 0.40f, 0.05f, 0.24f, 22)
                .Rod(Steel, new(side, 0.62f, -1.20f), new(side, 1.02f, -1.20f), 0.05f)
                .Box(Dark, new(side * 0.76f, 0.81f, 0.18f), new(0.12f, 0.26f, 0.20f), 0.02f);
        }
    })
        .Part("Left Fan", new(-0.45f, 1.02f, -1.20f), Fan).Part("Right Fan", new(0.45f, 1.02f, -1.20f), Fan)
        .Part("Left Handlebar", new(-0.34f, 1f, 0.18f), Lever).Part("Right Handlebar", new(0.34f, 1f, 0.18f), Lever)
        .Place("Left Exhaust", -0.45f, 1.02f, -1.40f).Place("Right Exhaust", 0.45f, 1.02f, -1.40f);

    /// <summary>The rider stands sideways on the origin.</summary>
    private static Thing Hoverboard() => new Thing("hoverboard").Part("Body", default, static solid =>
    {
        // The deck's top is at height 0, where the feet stand, and nearly everything else lies
        // below. The grip rises to 0.008 and the teal stripe to 0.012, so the stripe stays visible
        // on it.
        solid.Cut(Orange, 0f, 0.42f, 0.03f, [new(-0.80f, -0.05f), new(0.80f, -0.05f), new(0.98f, 0.06f),
            new(0.92f, 0.08f), new(0.76f, 0f), new(-0.76f, 0f), new(-0.92f, 0.08f), new(-0.98f, 0.06f)])
            .Box(Grip, new(0f, 0.002f, 0f), new(0.34f, 0.012f, 1.40f), 0.003f).Box(Teal, new(0f, 0.006f, 0f),
                new(0.08f, 0.012f, 1.42f), 0.003f).Box(Dark, new(0f, -0.08f, 0f), new(0.22f, 0.07f, 1.1f), 0.02f);
        foreach (float ahead in (ReadOnlySpan<float>)[-0.62f, 0.62f])
        {
            foreach (float side in (ReadOnlySpan<float>)[-0.15f, 0.15f])
            {
                // Both loops together make four nozzles, one near each corner. They widen
                // downwards, and the bright disc begins where the steel ends so that it shows from
                // below.
                solid.Rod(Steel, new(side, -0.05f, ahead), new(side, -0.13f, ahead), 0.075f, 0.09f, sides: 14)
                    .Rod(Screen, new(side, -0.13f, ahead), new(side, -0.138f, ahead), 0.07f, sides: 14);
            }
        }

        // The lamp begins inside the nozzle and ends 0.005 behind it, so the glow is not hidden by
        // the dark end.
        solid.Rod(Dark, new(0f, -0.07f, -0.80f), new(0f, -0.07f, -0.96f), 0.06f, 0.075f)
            .Rod(Lamp, new(0f, -0.07f, -0.955f), new(0f, -0.07f, -0.965f), 0.05f);
    });

    /// <summary>A cabin between two rotors that tilt. It is open before the pilot's feet: he sees where he lands.</summary>
    private static Thing Flyer() => new Thing("flyer").Part("Body", default, static solid =>
    {
        // The outline drops to 0.60 before the seat, and the boxes at x -0.50 and 0.50 close the
        // sides of that gap. Ahead of it only a narrow boom, 0.18 wide, carries the pedestal and
        // the lamp, which leaves the view down free.
        solid.Cut(Yellow, 0f, 1.10f, 0.08f, [new(-1.30f, 0.70f), new(-0.80f, 0.30f), new(0.30f, 0.30f), new(0.46f, 0.44f),
            new(0.44f, 0.60f), new(-0.56f, 0.60f), new(-0.62f, 1.16f), new(-1.10f, 1.10f)])
            .Cut(Yellow, 0f, 0.18f, 0.03f, [new(0.30f, 0.32f), new(1.28f, 0.40f), new(1.36f, 0.50f), new(1.24f, 0.58f), new(0.30f, 0.54f)])
            .Box(Yellow, new(-0.50f, 0.70f, -0.06f), new(0.10f, 0.24f, 1.02f), 0.03f)
            .Box(Yellow, new(0.50f, 0.70f, -0.06f), new(0.10f, 0.24f, 1.02f), 0.03f)
            .Cut(Dark, 0f, 0.30f, 0.03f, [new(-2.20f, 0.94f), new(-1.10f, 0.74f), new(-1.05f, 1.00f), new(-2.20f, 1.04f)])
            .Cut(Orange, 0f, 0.06f, 0.01f, [new(-2.35f, 0.90f), new(-1.95f, 0.96f), new(-2.15f, 1.50f), new(-2.40f, 1.50f)])
            .Rod(Dark, new(0f, 0.52f, 0.74f), new(0f, 0.80f, 0.66f), 0.03f)
            .Cut(Dark, 0f, 0.30f, 0.02f, [new(0.62f, 0.76f), new(0.72f, 0.76f), new(0.68f, 0.92f), new(0.58f, 0.92f)])
            .Box(Grip, new(0f, 0.64f, -0.24f), new(0.46f, 0.12f, 0.46f), 0.04f).Cut(Grip, 0f, 0.44f, 0.03f, [new(-0.56f, 0.62f),
                new(-0.44f, 0.62f), new(-0.54f, 1.28f), new(-0.66f, 1.28f)]).Rod(Lamp, new(0f, 0.49f, 1.30f), new(0f, 0.49f, 1.38f), 0.07f);
        foreach (float side in (ReadOnlySpan<float>)[-0.50f, 0.50f])
        {
            // The rod runs inwards from the side wall to x 0.50 * 0.16 = 0.08, just within the
            // boom's half width of 0.09. The box is the foot of a handlebar, whose stem sinks 0.02
            // into it.
            solid.Rod(Dark, new(side, 0.76f, 0.42f), new(side * 0.16f, 0.52f, 1.20f), 0.022f)
                .Box(Dark, new(side * 0.92f, 0.82f, 0.02f), new(0.12f, 0.08f, 0.20f), 0.02f);
        }

        foreach (float side in (ReadOnlySpan<float>)[-0.44f, 0.44f])
        {
            // The skids' underside is at 0.06 - 0.035 = 0.025, barely above the ground. The struts
            // lean in to x 0.44 * 0.8 = 0.35 and end at 0.34, inside the cabin's floor, which
            // starts at 0.30.
            solid.Rod(Dark, new(side, 0.06f, -0.90f), new(side, 0.06f, 0.90f), 0.035f).Rod(Steel, new(side, 0.06f, -0.50f),
                new(side * 0.8f, 0.34f, -0.45f), 0.025f).Rod(Steel, new(side, 0.06f, 0.50f), new(side * 0.8f, 0.34f, 0.45f), 0.025f);
        }
    })
        .Part("Left Arm", new(-0.55f, 0.82f, -0.30f), static solid => solid.Rod(Steel, default, new(-0.95f, 0.06f, 0f), 0.06f, 0.045f)
        .Rod(Dark, new(-0.95f, -0.10f, 0f), new(-0.95f, 0.20f, 0f), 0.10f, 0.07f))
        .Part("Right Arm", new(0.55f, 0.82f, -0.30f), static solid => solid.Rod(Steel, default, new(0.95f, 0.06f, 0f), 0.06f, 0.045f)
        .Rod(Dark, new(0.95f, -0.10f, 0f), new(0.95f, 0.20f, 0f), 0.10f, 0.07f))
        .Part("Left Rotor", new(-0.95f, 0.22f, 0f), Rotor, on: "Left Arm")
        .Part("Right Rotor", new(0.95f, 0.22f, 0f), Rotor, on: "Right Arm")
        .Part("Left Handlebar", new(-0.45f, 0.92f, 0.02f), Lever).Part("Right Handlebar", new(0.45f, 0.92f, 0.02f), Lever);

    /// <summary>
    /// A jet with one open seat and an engine at each side. The wings, the landing gear and the two
    /// joysticks are parts of their own, so each can be moved without the body; the tip places are
    /// fixed points and do not hang on the wings.
    /// </summary>
    private static Thing Jet() => new Thing("jet").Part("Body", default, static solid =>
    {
        // The notch between z 0.30 and 1.50 is the cockpit, with its floor at 0.98. As the cut
        // goes through the whole width, the two white boxes after it form the cockpit's walls.
        solid.Cut(White, 0f, 1.00f, 0.12f, [new(-3.20f, 0.95f), new(2.00f, 0.75f), new(3.60f, 1.02f), new(2.10f, 1.28f),
            new(1.60f, 1.30f), new(1.50f, 0.98f), new(0.30f, 0.98f), new(0.20f, 1.62f), new(-1.00f, 1.62f), new(-3.20f, 1.40f)])
            .Box(White, new(-0.46f, 1.16f, 0.90f), new(0.10f, 0.34f, 1.40f), 0.04f)
            .Box(White, new(0.46f, 1.16f, 0.90f), new(0.10f, 0.34f, 1.40f), 0.04f)
            .Cut(Glass, 0f, 0.70f, 0.03f, [new(1.62f, 1.30f), new(1.70f, 1.30f), new(1.52f, 1.62f), new(1.44f, 1.62f)]).Box(Dark,
                new(0f, 1.28f, 1.56f), new(0.78f, 0.14f, 0.14f), 0.02f).Box(Screen, new(0f, 1.32f, 1.48f), new(0.30f, 0.08f, 0.01f), 0.002f)
            .Box(Grip, new(0f, 1.02f, 0.72f), new(0.46f, 0.12f, 0.46f), 0.04f)
            .Cut(Grip, 0f, 0.44f, 0.03f, [new(0.38f, 1.00f), new(0.50f, 1.00f), new(0.42f, 1.72f), new(0.30f, 1.72f)])
            .Cut(Orange, 0f, 0.10f, 0.02f, [new(-3.30f, 1.36f), new(-1.90f, 1.50f), new(-2.70f, 2.45f), new(-3.35f, 2.45f)])
            .Cut(Orange, 0f, 0.40f, 0.02f, [new(2.60f, 1.12f), new(3.55f, 1.00f), new(3.40f, 1.07f), new(2.50f, 1.24f)]);
        foreach (float side in (ReadOnlySpan<float>)[-0.62f, 0.62f])
        {
            // The dark disc in front stands 0.02 ahead of the steel, and the dark nozzle starts
            // 0.01 inside its back end. The nozzle ends at z -3.16, and the exhaust places lie
            // 0.02 behind that.
            solid.Rod(Steel, new(side, 1.22f, -0.60f), new(side, 1.22f, -3.00f), 0.30f, 0.26f, sides: 18)
                .Rod(Dark, new(side, 1.22f, -0.58f), new(side, 1.22f, -0.64f), 0.26f, sides: 18)
                .Rod(Dark, new(side, 1.22f, -2.99f), new(side, 1.22f, -3.16f), 0.24f, 0.19f, sides: 16);
        }
    })
        .Part("Left Wing", new(-0.50f, 1.10f, -0.50f), static solid => Wing(solid, -1f))
        .Part("Right Wing", new(0.50f, 1.10f, -0.50f), static solid => Wing(solid, 1f))
        .Part("Landing Gear", new(0f, 0.86f, 0f), static solid =>
        {
            // One leg under the nose and two under the engines. All three are in one part, so the
            // gear moves or disappears as a whole.
            foreach ((float x, float z) in (ReadOnlySpan<(float, float)>)[(0f, 2.1f), (-0.60f, -1.2f), (0.60f, -1.2f)])
            {
                // The wheel's middle is at 0.86 - 0.66 = 0.20 and its radius is 0.20, so it
                // touches the ground at 0. The leg's top, at 0.96, is hidden in the nose or in an
                // engine.
                solid.Rod(Steel, new(x, 0.10f, z), new(x, -0.66f, z), 0.05f)
                    .Rod(Dark, new(x - 0.08f, -0.66f, z), new(x + 0.08f, -0.66f, z), 0.20f, sides: 16);
            }
        })
        .Part("Left Joystick", new(-0.26f, 1.14f, 1.02f), Lever).Part("Right Joystick", new(0.26f, 1.14f, 1.02f), Lever)
        .Place("Left Exhaust", -0.62f, 1.22f, -3.18f).Place("Right Exhaust", 0.62f, 1.22f, -3.18f).Place("Left Tip", -3.3f, 1.12f, -1.7f)
        .Place("Right Tip", 3.3f, 1.12f, -1.7f);

    /// <summary>
    /// Adds one wing to the solid, with its root at the origin and its tip out to the left for side
    /// -1 or to the right for 1. The tip is at 2.78, so with the pivot at 0.50 it ends at x 3.28,
    /// close to the "Tip" places.
    /// </summary>
    private static void Wing(Solid solid, float side)
    {
        // Cut standing up, then laid on its side.
        Solid plate = new Solid().Cut(White, 0f, 0.10f, 0.03f, [new(-1.20f, 0f), new(1.00f, 0f), new(-0.70f, 2.40f), new(-1.35f, 2.40f)])
            .Cut(Orange, 0f, 0.08f, 0.02f, [new(-1.35f, 2.40f), new(-0.70f, 2.40f), new(-0.95f, 2.78f), new(-1.40f, 2.78f)]);
        // Must be read before the corners are added: the plate's triangles count from 0, and
        // adding this number makes them point at the plate's corners in the joint list. With 10
        // corners there already, its corner 0 becomes 10.
        int first = solid.Corners.Count;
        solid.Corners.AddRange(plate.Corners.Select(corner => (Lay(corner.Point), Lay(corner.Normal), corner.Paint)));
        solid.Triangles.AddRange(plate.Triangles.Select(corner => corner + first));

        // A quarter turn about z, so height becomes span: for side 1, (0.05, 2.4, 0) goes to (2.4,
        // -0.05, 0). With side -1 it turns the other way. It is a turn and not a mirror image, so
        // the triangles keep facing outwards, and normals can go through it too.
        Vector3 Lay(Vector3 point) => new(side * point.Y, side * -point.X, point.Z);
    }

    /// <summary>
    /// A fan in the plane of x and y that faces along z, so it must be spun about its z axis.
    /// </summary>
    private static void Fan(Solid solid)
    {
        solid.Rod(Dark, new(0f, 0f, -0.05f), new(0f, 0f, 0.07f), 0.06f);
        for (int i = 0; i < 4; i++)
        {
            (float sin, float cos) = MathF.SinCos((i * MathF.Tau / 4f) + 0.4f);
            // Four blades a quarter turn apart, begun at 0.4 radians so that they do not stand as
            // an upright cross at rest. Each starts inside the hub, whose radius is 0.06, and
            // widens outwards; four sides make it look like a plain paddle.
            solid.Rod(Light, new(sin * 0.05f, cos * 0.05f, 0f), new(sin * 0.34f, cos * 0.34f, 0f), 0.02f, 0.045f, sides: 4);
        }
    }

    /// <summary>
    /// Three blades that lie flat in the plane of x and z, so the rotor spins about its y axis.
    /// </summary>
    private static void Rotor(Solid solid)
    {
        solid.Rod(Steel, new(0f, -0.03f, 0f), new(0f, 0.05f, 0f), 0.05f);
        for (int i = 0; i < 3; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 3f);
            // The blades reach 0.62. On the flyer the hub is at x 0.55 + 0.95 = 1.50, so they come
            // no nearer than 0.88 to the middle, clear of the cabin's side at 0.55.
            solid.Rod(Dark, new(sin * 0.04f, 0.02f, cos * 0.04f), new(sin * 0.62f, 0.02f, cos * 0.62f), 0.02f, 0.05f, sides: 4);
        }

        solid.Rod(Orange, new(0f, 0.05f, 0f), new(0f, 0.09f, 0f), 0.04f, 0.02f);
    }

    /// <summary>
    /// The pivot is in the middle of the stem, 0.08 above its foot, so a tilt also moves the foot a
    /// little; mounts are placed to hide that foot.
    /// </summary>
    private static void Lever(Solid solid) =>
        solid.Rod(Steel, new(0f, -0.08f, 0f), new(0f, 0.08f, 0f), 0.014f).Rod(Grip, new(0f, 0.04f, 0f), new(0f, 0.16f, 0f), 0.024f);

    /// <summary>
    /// A sphere made of ten tapering rods in a row along x, so its poles are at the left and right.
    /// </summary>
    private static void Globe(Solid solid, Paint paint, Vector3 centre, float radius, int sides)
    {
        const int Rings = 10;
        for (int i = 0; i < Rings; i++)
        {
            // The angles run from -90 to 90 degrees in steps of 18. One band's end is computed
            // like the next one's start, so they meet.
            float from = (i * MathF.PI / Rings) - (MathF.PI / 2f), to = ((i + 1) * MathF.PI / Rings) - (MathF.PI / 2f);
            // The sine gives the place along x and the cosine the radius: for 0.6, the first band
            // goes from x -0.6 to -0.57 and widens to 0.185. At the poles the cosine is about 0
            // and may round to below it, so the radius is kept at 0.001 or more.
            solid.Rod(paint, centre + new Vector3(MathF.Sin(from) * radius, 0f, 0f), centre + new Vector3(MathF.Sin(to) * radius, 0f, 0f),
                MathF.Max(0.001f, MathF.Cos(from) * radius), MathF.Max(0.001f, MathF.Cos(to) * radius), sides);
        }
    }

    /// <summary>A coarse tyre whose blocks show that it turns.</summary>
    /// <param name="axle">Metres from the wheel towards the middle of the vehicle.</param>
    private static void Tyre(
        Thing thing, string name, float side, float ahead, float radius = 0.40f, float half = 0.15f, float axle = 0f)
    {
        // The hub is as high as the radius, so the wheel stands on the ground. The lambda is not
        // static because it uses the size and side given here.
        thing.Part(name, new(side * 0.84f, radius, ahead), solid =>
        {
            // Each rod is thinner but longer than the one before, by 0.01 and then 0.03 beyond the
            // tyre's sides, so rim and hub cap show from the side.
            solid.Rod(Dark, new(-half, 0f, 0f), new(half, 0f, 0f), radius - 0.02f, sides: 22)
                .Rod(Light, new(-half - 0.01f, 0f, 0f), new(half + 0.01f, 0f, 0f), radius * 0.55f, sides: 12)
                .Rod(Orange, new(-half - 0.03f, 0f, 0f), new(half + 0.03f, 0f, 0f), 0.07f, sides: 8);
            for (int i = 0; i < 14; i++)
            {
                // Blocks alternate between the left and right half of the tread. The number must
                // stay even, or the last and the first block would be neighbours on the same side.
                float angle = i * MathF.Tau / 14f, offset = i % 2 == 0 ? -half * 0.47f : half * 0.47f;
                var out1 = new Vector3(offset, MathF.Cos(angle), MathF.Sin(angle));
                Vector3 centre = new(offset, out1.Y * (radius - 0.015f), out1.Z * (radius - 0.015f));
                // A block's middle lies 0.015 below the full radius and it is 0.022 thick, so it
                // stands 0.007 beyond the radius and 0.027 out of the tyre's body. It covers 0.94
                // of its half of the width.
                solid.Rod(Grip, centre - new Vector3(half * 0.47f, 0f, 0f), centre + new Vector3(half * 0.47f, 0f, 0f), 0.022f, sides: 5);
            }

            for (int i = 0; i < 5; i++)
            {
                float angle = i * MathF.Tau / 5f;
                var way = new Vector3(0f, MathF.Cos(angle), MathF.Sin(angle));
                // Five bolts go right through the wheel and end 0.02 outside it, between the faces
                // of the rim and the hub cap, so they are seen on both sides.
                solid.Rod(Dark, (way * radius * 0.35f) - new Vector3(half + 0.02f, 0f, 0f),
                    (way * radius * 0.35f) + new Vector3(half + 0.02f, 0f, 0f), 0.03f, sides: 6);
            }

            if (axle > 0f)
            {
                // The minus sign turns the axle towards the middle: a left wheel has side -1, so
                // its axle runs to positive x. It starts at the tyre's inner face.
                solid.Rod(Steel, new(-side * half, 0f, 0f), new(-side * (half + axle), 0f, 0f), 0.04f, sides: 8);
            }
        }, on: "Body");
    }
}
