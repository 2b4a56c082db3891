/*
 * Builds the four special weapons, in metres with z ahead. The methods have a common course:
 * Weapons.Handle is called on the new body, plates and rods are added around it, and a muzzle is
 * placed at or just ahead of the front. The gravity gun also has a rotor and claws as parts of
 * their own, so that they can move apart from the body. Since the handle comes from Weapons, the
 * shapes here must keep fitting what it adds.
 */
using System.Numerics;
using static Tarnwick.Things.Paint;

namespace Tarnwick.Things;

/// <summary>Weapons that do something else than fire bullets. They are held as a rifle is, see <see cref="Weapons"/>.</summary>
internal static class Uncommon
{
    /// <summary>
    /// The list is filled at once, so a call builds four new things.
    /// </summary>
    public static IEnumerable<Thing> All() => [BeamRifle(), Healer(), RocketLauncher(), GravityGun()];

    private static Thing BeamRifle() => new Thing("beam-rifle")
        .Part("Body", default, solid =>
        {
            Weapons.Handle(solid);
            // The outline bends inward at its second point, (-0.120, 0.016), so a plain fan of
            // triangles would not do; Ears makes five triangles a side of the seven corners.
            solid.Cut(White, 0f, 0.050f, 0.008f, [new(-0.300f, -0.030f), new(-0.120f, 0.016f), new(0.200f, 0.016f),
                new(0.240f, 0.040f), new(0.200f, 0.094f), new(-0.080f, 0.094f), new(-0.300f, 0.060f)]);
            solid.Cut(Dark, 0f, 0.042f, 0.006f, [new(0.200f, 0.014f), new(0.400f, 0.026f), new(0.400f, 0.044f), new(0.200f, 0.044f)]);
            // The barrel starts inside the body, which hides its rear end.
            solid.Rod(Steel, new(0f, 0.055f, 0.20f), new(0f, 0.055f, 0.560f), 0.012f);
            for (int i = 0; i < 4; i++)
            {
                // The rings shrink towards the front: radius 0.030, 0.027, 0.024 and 0.021 at z
                // 0.270 to 0.480. The last has an inner radius of 0.015, still 3 mm clear of the
                // barrel's 0.012; a fifth would touch it.
                solid.Ring(Screen, new(0f, 0.055f, 0.270f + (i * 0.070f)), 0.030f - (i * 0.003f), 0.006f, 0.012f);
            }

            solid.Rod(Teal, new(0f, 0.055f, 0.555f), new(0f, 0.055f, 0.610f), 0.020f, 0.010f);
            solid.Box(Screen, new(0f, 0.060f, 0.060f), new(0.054f, 0.016f, 0.150f), 0.002f)
                .Box(Dark, new(0f, 0.102f, 0.060f), new(0.018f, 0.016f, 0.100f), 0.002f);
        })
        .Place("Muzzle", 0f, 0.055f, 0.610f);

    private static Thing Healer() => new Thing("healer")
        .Part("Body", default, solid =>
        {
            Weapons.Handle(solid);
            solid.Cut(White, 0f, 0.070f, 0.010f, [new(-0.110f, 0.016f), new(0.180f, 0.016f),
                new(0.200f, 0.050f), new(0.160f, 0.100f), new(-0.090f, 0.100f), new(-0.110f, 0.080f)]);
            solid.Cut(Light, 0f, 0.040f, 0.006f, [new(0.170f, 0.012f), new(0.380f, 0.020f), new(0.380f, 0.042f), new(0.170f, 0.042f)]);
            // Two crossed boxes make a plus sign. They are 0.074 wide on a body of 0.070, so it
            // shows on the left and the right.
            solid.Box(Teal, new(0f, 0.058f, 0.050f), new(0.074f, 0.052f, 0.018f), 0.002f)
                .Box(Teal, new(0f, 0.058f, 0.050f), new(0.074f, 0.018f, 0.052f), 0.002f);
            // The bottle's centre lies 0.018 above the body's top at 0.100, less than its radius
            // of 0.026, so it sinks in by 8 mm and does not float.
            solid.Rod(Green, new(0f, 0.118f, -0.060f), new(0f, 0.118f, 0.110f), 0.026f, sides: 14)
                .Rod(Dark, new(0f, 0.118f, 0.108f), new(0f, 0.118f, 0.124f), 0.020f);
            solid.Rod(Steel, new(0f, 0.060f, 0.18f), new(0f, 0.060f, 0.400f), 0.016f)
                .Rod(Light, new(0f, 0.060f, 0.395f), new(0f, 0.060f, 0.470f), 0.018f, 0.044f, sides: 16);
            // Rod closes its ends, so the flared nozzle is no hollow. The glowing disc starts
            // inside it and stands out 4 mm from its front at 0.470, or it could not be seen.
            solid.Rod(Screen, new(0f, 0.060f, 0.466f), new(0f, 0.060f, 0.474f), 0.036f, sides: 16);
        })
        .Place("Muzzle", 0f, 0.060f, 0.480f);

    /// <summary>Two tubes side by side.</summary>
    private static Thing RocketLauncher() => new Thing("rocket-launcher")
        .Part("Body", default, solid =>
        {
            Weapons.Handle(solid);
            solid.Box(Dark, new(0f, 0.030f, 0.080f), new(0.050f, 0.030f, 0.300f), 0.005f);
            solid.Cut(Grip, 0f, 0.032f, 0.006f, [new(0.240f, -0.012f), new(0.400f, -0.004f), new(0.400f, 0.040f), new(0.240f, 0.040f)]);
            // The tubes have radius 0.050 and their centres lie 0.104 apart, which leaves 4 mm
            // between them. The two muzzles below repeat these sides and the height 0.090, so they
            // must change together.
            foreach (float side in (float[])[-0.052f, 0.052f])
            {
                solid.Rod(Green, new(side, 0.090f, -0.260f), new(side, 0.090f, 0.440f), 0.050f, sides: 18);
                // A dark disc, 2 mm ahead of the yellow collar, stands for the opening, since the
                // tube itself is closed.
                solid.Rod(Yellow, new(side, 0.090f, 0.430f), new(side, 0.090f, 0.462f), 0.055f, sides: 18)
                    .Rod(Dark, new(side, 0.090f, 0.458f), new(side, 0.090f, 0.464f), 0.042f, sides: 18);
                solid.Rod(Dark, new(side, 0.090f, -0.300f), new(side, 0.090f, -0.250f), 0.056f, 0.046f, sides: 18);
            }

            solid.Box(Dark, new(0f, 0.152f, 0.060f), new(0.030f, 0.028f, 0.110f), 0.004f)
                .Box(Screen, new(0f, 0.154f, 0.004f), new(0.020f, 0.016f, 0.004f), 0.001f);
        })
        .Place("Muzzle", -0.052f, 0.090f, 0.480f).Place("Second Muzzle", 0.052f, 0.090f, 0.480f);

    /// <summary>Three claws about a rotor. The claws open by a clip.</summary>
    private static Thing GravityGun()
    {
        Thing thing = new Thing("gravity-gun").Part("Body", default, solid =>
        {
            Weapons.Handle(solid);
            solid.Cut(Dark, 0f, 0.080f, 0.012f, [new(-0.160f, 0.010f), new(0.200f, 0.010f),
                new(0.240f, 0.050f), new(0.180f, 0.120f), new(-0.100f, 0.120f), new(-0.160f, 0.070f)]);
            solid.Cut(Orange, 0f, 0.086f, 0.006f, [new(-0.060f, 0.082f), new(0.120f, 0.082f), new(0.110f, 0.108f), new(-0.050f, 0.108f)]);
            solid.Rod(Steel, new(0f, 0.060f, 0.20f), new(0f, 0.060f, 0.330f), 0.050f, 0.062f, sides: 16)
                .Ring(Screen, new(0f, 0.060f, 0.300f), 0.066f, 0.008f, 0.014f);
        })
        .Part("Rotor", new(0f, 0.060f, 0.345f), solid =>
        {
            // The rotor is shaped around its own centre on the barrel's axis, so turning the part
            // about z spins it in place. The arms' tips reach about 51 mm from the axis, and the
            // claws at rest begin at about 53 mm.
            solid.Rod(Dark, new(0f, 0f, -0.012f), new(0f, 0f, 0.020f), 0.020f, 0.012f);
            solid.Box(Orange, default, new(0.100f, 0.018f, 0.012f), 0.003f).Box(Orange, default, new(0.018f, 0.100f, 0.012f), 0.003f);
        });
        // The claws stand about 65 mm from the axis at height 0.060, spread evenly around it.
        // Their rods start at the part's origin, so a claw turns about its root.
        foreach ((string name, Vector3 place) in ((string, Vector3)[])[("Left Claw", new(-0.062f, 0.040f, 0.31f)),
            ("Right Claw", new(0.062f, 0.040f, 0.31f)), ("Upper Claw", new(0f, 0.126f, 0.31f))])
        {
            // Part returns the thing it was called on, so the loop keeps adding to the same model.
            // Without a parent named, the claws hang on Body.
            thing = thing.Part(name, place, static solid => solid.Rod(Light, default, new(0f, 0f, 0.150f), 0.012f, 0.009f)
                .Rod(Screen, new(0f, 0f, 0.148f), new(0f, 0f, 0.172f), 0.010f, 0.004f));
        }

        // The muzzle also hangs on Body and so stays put when the claws move; it lies 8 mm ahead
        // of their tips at 0.31 + 0.172 = 0.482.
        return thing.Place("Muzzle", 0f, 0.060f, 0.490f);
    }
}
