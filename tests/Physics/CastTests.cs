/*
 * Checks ray, segment, sphere and overlap queries of the physics world against small scenes with
 * known geometry. xUnit makes a new instance for each test case, so each starts from its own empty
 * game and scene. Most tests place colliders and query at once, without running a frame, so the
 * queries have to take the present state of the objects. Expected distances follow from the
 * shapes: a cube of size 1 at z 5 has its near face at 4.5.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class CastTests
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    private PhysicsWorld Physics => game.Scene.Physics;

    [Fact]
    public void ARayHitsTheNearestColliderWithoutASimulation()
    {
        // The far wall is created first, so a cast that returned the first collider it came upon,
        // rather than the nearest, would fail here.
        Scene.Wall(new Vector3(0f, 0f, 10f), Vector3.One, "Far");
        BoxCollider near = Scene.Wall(new Vector3(0f, 0f, 5f), Vector3.One, "Near");
        // The direction has length 7, yet the expected distance is 4.5: distances are in metres
        // along the normalised direction, not in multiples of the given vector, which would give
        // about 0.64.
        Assert.True(Physics.RayCast(Vector3.Zero, new Vector3(0f, 0f, 7f), out RayHit hit));
        Assert.Equal((near, 4.5f), (hit.Collider, hit.Distance));
        Assert.Equal((new Vector3(0f, 0f, 4.5f), new Vector3(0f, 0f, -1f)), (hit.Point, hit.Normal));
        Assert.Null(hit.Body);
        Assert.Same(near.Transform, hit.Transform);
        Assert.False(Physics.RayCast(Vector3.Zero, Vector3.UnitZ, 4.4f));
        // A segment takes its end point, not a direction and length. The near face is at 4.5, so
        // an end at 4.6 reaches it and one at 4.4 stops short.
        Assert.True(Physics.SegmentCast(Vector3.Zero, new Vector3(0f, 0f, 4.6f)));
        Assert.False(Physics.SegmentCast(Vector3.Zero, new Vector3(0f, 0f, 4.4f)));
    }

    [Fact]
    public void TriggersAreHitAndWhatContainsTheStartIsNot()
    {
        // Both boxes around the origin contain the start, one a trigger and one solid, and neither
        // may be reported. The first hit must be the trigger ahead.
        Scene.Zone(Vector3.Zero, new Vector3(3f), "Around");
        Scene.Wall(Vector3.Zero, new Vector3(2f), "AroundToo");
        Scene.Zone(new Vector3(0f, 0f, 5f), Vector3.One, "Ahead");
        Scene.Wall(new Vector3(0f, 0f, 8f), Vector3.One, "Behind");
        Assert.True(Physics.RayCast(Vector3.Zero, Vector3.UnitZ, out RayHit ray));
        Assert.True(Physics.SphereCast(Vector3.Zero, 0.3f, Vector3.UnitZ, out RayHit sphere));
        Assert.Equal(("Ahead", "Ahead"), (ray.Object.Name, sphere.Object.Name));
        var hits = new List<RayHit>();
        Physics.RayCastAll(Vector3.Zero, Vector3.UnitZ, hits);
        // Names are sorted before comparing, so the test does not depend on the order in which
        // hits are stored.
        Assert.Equal(["Ahead", "Behind"], hits.Select(hit => hit.Object.Name).Order());
        // The list still holds the two hits of the ray. Two names are expected again, so the call
        // has to replace the contents rather than append to them.
        Physics.SphereCastAll(Vector3.Zero, 0.3f, Vector3.UnitZ, hits);
        Assert.Equal(["Ahead", "Behind"], hits.Select(hit => hit.Object.Name).Order());
    }

    [Fact]
    public void ABodyDoesNotFeelWhatItPassesThrough()
    {
        BoxCollider body = Scene.Wall(new Vector3(0f, 5f, 0f), Vector3.One, "Body"),
            crate = Scene.Wall(new Vector3(0f, 0f, 3f), Vector3.One, "Crate");
        Scene.Wall(new Vector3(0f, 0f, 6f), Vector3.One, "House");
        // Only the pair of body and crate is ignored. Feeling on behalf of the body therefore goes
        // on to the house, while the plain look further down names no body and still stops at the
        // crate. The body itself stands at y 5, out of the way of the rays.
        body.Ignore(crate);
        Assert.True(Physics.Feel(body, Vector3.Zero, Vector3.UnitZ, out RayHit ray));
        Assert.True(Physics.FeelWide(body, Vector3.Zero, 0.2f, Vector3.UnitZ, out RayHit ball));
        Assert.Equal(("House", "House"), (ray.Object.Name, ball.Object.Name));
        Assert.True(Physics.Look(Vector3.Zero, Vector3.UnitZ, out ray));
        Assert.Equal("Crate", ray.Object.Name);
    }

    [Fact]
    public void ALookPassesTriggersAndOnesOwnPartsButMeetsWhoIsAlwaysSeen()
    {
        BoxCollider body = Scene.Wall(new Vector3(0f, 0f, 2f), Vector3.One, "Body");
        // Keeping the pose leaves the arm at z 4 in the world, so it stands in the ray as a
        // separate obstacle that belongs to the body only through the hierarchy.
        Scene.Wall(new Vector3(0f, 0f, 4f), Vector3.One, "Arm").Transform.SetParent(body.Transform, keepPose: true);
        BoxCollider zone = Scene.Zone(new Vector3(0f, 0f, 6f), Vector3.One, "Zone");
        Scene.Wall(new Vector3(0f, 0f, 8f), Vector3.One);
        // From the origin the ray meets the body at 2, its arm at 4, the trigger at 6 and the wall
        // at 8. The first three are passed, so the unnamed wall is found under its default name.
        Assert.True(Physics.LookPast(body.Transform, Vector3.Zero, Vector3.UnitZ, out RayHit hit));
        Assert.Equal("Wall", hit.Object.Name);
        // The flag makes the same trigger block a look, so the nearest valid hit moves from the
        // wall at 8 to the zone at 6.
        zone.IsAlwaysSeen = true;
        Assert.True(Physics.LookPast(body.Transform, Vector3.Zero, Vector3.UnitZ, out hit));
        Assert.Equal("Zone", hit.Object.Name);
        Assert.True(Physics.Look(Vector3.Zero, Vector3.UnitZ, out hit));
        Assert.Equal("Body", hit.Object.Name);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATriggerGoesWithItsBodyAtOnce(bool isAlwaysSeen)
    {
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        BoxCollider zone = Scene.Zone(new Vector3(0f, 3f, 0f), Vector3.One);
        zone.Transform.Parent = crate.Transform;
        // The frames run before the moves, so that the casts below meet a crate and zone already
        // simulated and then displaced by code, not newly made ones.
        game.Frames(2);
        zone.IsAlwaysSeen = isAlwaysSeen;
        for (int i = 1; i < 4; i++)
        {
            var place = new Vector3(10f * i, 3f, 0f);
            // Y is set back to 0 because the crate may have moved in the frames. The zone hangs 3
            // m above it and so ends up exactly at the expected place, with no frame between the
            // move and the casts.
            crate.Transform.Position = place with { Y = 0f };
            // A look sees the trigger only if it is flagged, while a ray cast finds it in both
            // cases. This separates a wrong position from a trigger that is merely passed.
            Assert.Equal(isAlwaysSeen, Physics.Look(place - (Vector3.UnitZ * 5f), Vector3.UnitZ));
            Assert.True(Physics.RayCast(place - (Vector3.UnitZ * 5f), Vector3.UnitZ, out RayHit hit));
            Assert.Equal((zone, place), (hit.Collider, zone.Bounds.Centre));
        }
    }

    [Fact]
    public void PillarsAreRoundAndNeedNoTriangles()
    {
        MeshRenderer look = Scene.Create("Pillar").Add<MeshRenderer>();
        (look.Shape, look.Size) = (Shape.Cylinder, new Vector3(2f, 3f, 2f));
        MeshCollider pillar = look.Object.Add<MeshCollider>();
        for (int angle = 0; angle < 360; angle += 7)
        {
            // Steps of 7 degrees do not divide 360 evenly, so the rays come in at varied angles
            // instead of repeating the corners of a regular polygon.
            Vector3 way = Rotation.AngleAxis(angle, Vector3.UnitY).Rotate(Vector3.UnitZ);
            Assert.True(Physics.RayCast(way * 5f, -way, out RayHit hit));
            // The radius is 1, so a ray from 5 m away travels 4. The tolerance is tight enough to
            // tell a true cylinder from a prism: the flats of one with 32 sides would lie 0.0048
            // inside the circle.
            Assert.Equal(4f, hit.Distance, 0.002f);
        }

        Assert.Single(pillar.Parts);
        // The point is 0.71 from the axis, within the radius of 1. The top is at 1.5, half the
        // height of 3, which leaves 3.5 from y 5.
        Assert.True(Physics.RayCast(new Vector3(0.5f, 5f, 0.5f), Vector3.Down, out RayHit top));
        Assert.Equal(3.5f, top.Distance, 0.001f);
    }

    /// <summary>Designers put things on whole numbers, where the seams are.</summary>
    [Fact]
    public void NoRaySlipsThroughTheSeamsOfAMesh()
    {
        MeshCollider hills = Scene.Create("Hills", new Vector3(3f, 0f, -7f)).Add<MeshCollider>();
        Meshes.Grid(hills, 40, 1f, static (x, z) => MathF.Sin(x * 0.7f) * MathF.Cos(z * 0.5f) * 2f);
        // The sweep reaches 19 m to each side of the mesh, which stands at x 3 and z -7. Steps of
        // 0.25 are exact in floating point, so every fourth sample lies precisely on a whole
        // number, with no drift over the loop.
        for (float x = -16f; x <= 22f; x += 0.25f)
        {
            for (float z = -26f; z <= 12f; z += 0.25f)
            {
                var place = new Vector3(x, 20f, z);
                Assert.True(Physics.RayCast(place, Vector3.Down), $"{place} straight down");
                // These segments fan out from one point high above the middle, so they cross the
                // seams at many angles, unlike the vertical rays.
                Assert.True(Physics.SegmentCast(new Vector3(3f, 50f, -7f), new Vector3(x, -5f, z)), $"{place} aslant");
            }
        }

        Meshes.Grid(hills, 40, 1f);
        // The turn stands the flat grid upright with its front towards positive z. A ray from the
        // negative side must pass, and the rays from z 20 must hit.
        hills.Transform.EulerAngles = new Vector3(90f, 0f, 0f);
        Assert.False(Physics.RayCast(new Vector3(0f, 0f, -30f), Vector3.UnitZ), "the back lets through");
        for (float x = -16f; x <= 22f; x += 0.5f)
        {
            Assert.True(Physics.RayCast(new Vector3(x, 0f, 20f), -Vector3.UnitZ), $"{x} through the wall");
        }
    }

    /// <summary>
    /// The scale is (2, 1.5, 1). The height of 2 grows by the scale of the capsule's own axis, and
    /// the radius by the larger of the other two. Along X: length 2 * 2 = 4, radius 0.3 * 1.5 =
    /// 0.45, so 0.9 across. Along Y: length 3, radius 0.3 * 2 = 0.6, so 1.2 across.
    /// </summary>
    [Theory]
    [InlineData(CapsuleDirection.X, 4f, 0.9f, 0.9f)]
    [InlineData(CapsuleDirection.Y, 1.2f, 3f, 1.2f)]
    [InlineData(CapsuleDirection.Z, 1.2f, 1.2f, 2f)]
    public void CapsulesLieAlongTheirDirection(CapsuleDirection direction, float x, float y, float z)
    {
        CapsuleCollider capsule = Scene.Create("Capsule").Add<CapsuleCollider>();
        capsule.Transform.LocalScale = new Vector3(2f, 1.5f, 1f);
        (capsule.Direction, capsule.Height, capsule.Radius) = (direction, 2f, 0.3f);
        Vector3 size = capsule.Bounds.Size;
        Assert.Equal((x, y, z), (MathF.Round(size.X, 2), MathF.Round(size.Y, 2), MathF.Round(size.Z, 2)));
    }

    [Fact]
    public void CastsSeeWhatChangedEarlierInTheSameCall()
    {
        // No frame runs in this test, so each change to the parent, the box or its object has to
        // show in the very next cast. The steps build on one another: moving or removing one
        // changes what the later ones start from.
        SceneObject parent = Scene.Create("Parent");
        BoxCollider box = Scene.Wall(new Vector3(0f, 0f, 5f), Vector3.One);
        box.Transform.Parent = parent.Transform;
        Assert.True(Hits());
        parent.Transform.Position = new Vector3(3f, 0f, 0f);
        Assert.False(Hits());
        // Turning the parent swings the box about the origin, about 2.5 m to the side of the ray,
        // although the parent's position is back at zero.
        parent.Transform.EulerAngles = new Vector3(0f, -30f, 0f);
        parent.Transform.Position = Vector3.Zero;
        Assert.False(Hits());
        parent.Transform.Rotation = Quaternion.Identity;
        Assert.True(Hits());
        box.Object.Layer = 5;
        Assert.False(Hits(LayerMask.Of(0)));
        Assert.True(Hits(LayerMask.Of(5)));
        Assert.False(Hits(LayerMask.Nothing));
        box.Enabled = false;
        Assert.False(Hits());
        box.Enabled = true;
        Assert.True(Hits());
        parent.SetActive(false);
        Assert.False(Hits());
        parent.SetActive(true);
        // The box now spans y 1.5 to 2.5 and clears the ray at y 0. With a height of 5 it spans
        // -0.5 to 4.5 and is hit again.
        box.Centre = new Vector3(0f, 2f, 0f);
        Assert.False(Hits());
        box.Size = new Vector3(1f, 5f, 1f);
        Assert.True(Hits());
        // The scale shrinks the offset along with the size, so the span becomes -0.05 to 0.45 and
        // still holds the ray.
        parent.Transform.LocalScale = new Vector3(1f, 0.1f, 1f);
        Assert.True(Hits());
        // A box scaled to nothing cannot be hit, and it has to come back once the scale is
        // restored.
        parent.Transform.LocalScale = Vector3.Zero;
        Assert.False(Hits());
        parent.Transform.LocalScale = Vector3.One;
        Assert.True(Hits());
        box.Object.Destroy();
        Assert.False(Hits());

        bool Hits(LayerMask? layers = null) => Physics.RayCast(Vector3.Zero, Vector3.UnitZ, layers: layers);
    }

    [Fact]
    public void ASweptBallTellsWhereItTouches()
    {
        Scene.Wall(new Vector3(0f, 0f, 5f), new Vector3(4f, 4f, 1f));
        Assert.True(Physics.SphereCast(new Vector3(1f, 0f, 0f), 0.5f, Vector3.UnitZ * 3f, out RayHit hit));
        // The distance is how far the centre of the ball travels: the face is at 4.5 and the
        // radius 0.5, so 4. The point lies on the wall, not at the centre. The last cast ends at
        // 3.9 and falls short.
        Assert.Equal(4f, hit.Distance, 1e-3f);
        Assert.True(Vector3.Distance(new Vector3(1f, 0f, 4.5f), hit.Point) < 1e-3f, $"{hit.Point}");
        Assert.True(Vector3.Distance(new Vector3(0f, 0f, -1f), hit.Normal) < 1e-3f, $"{hit.Normal}");
        Assert.False(Physics.SphereCast(new Vector3(1f, 0f, 0f), 0.5f, Vector3.UnitZ, out _, 3.9f));
    }

    [Fact]
    public void AMeshIsHitFromItsFrontAndOnce()
    {
        MeshCollider mesh = Scene.Create("Mesh").Add<MeshCollider>();
        Meshes.Grid(mesh, 10, 1f);
        Assert.True(Physics.RayCast(new Vector3(0.3f, 2f, 0.1f), Vector3.Down, out RayHit hit));
        Assert.Equal((Vector3.UnitY, 2f), (hit.Normal, hit.Distance));
        Assert.False(Physics.RayCast(new Vector3(0.3f, -2f, 0.1f), Vector3.Up));
        Assert.False(Physics.SphereCast(new Vector3(0.3f, -2f, 0.1f), 0.5f, Vector3.Up, out _));
        Assert.True(Physics.SphereCast(new Vector3(0.3f, 2f, 0.1f), 0.5f, new Vector3(1f, -1f, 0f), out hit));
        Assert.Equal(0f, hit.Point.Y, 1e-3f);

        // A ball that touches one triangle at its start does not hit the next.
        Assert.False(Physics.SphereCast(new Vector3(0.3f, 0.4f, 0.1f), 0.5f, new Vector3(1f, -0.1f, 0f), out _));
        var hits = new List<RayHit>();
        Physics.SphereCastAll(new Vector3(0f, 2f, 0f), 0.5f, Vector3.Down, hits);
        Assert.Single(hits);
        var found = new List<Collider>();
        // The sphere covers several triangles of the grid, but the collider may be listed only
        // once.
        Physics.OverlapSphere(Vector3.Zero, 1f, found);
        Assert.Equal([mesh], found);
    }

    [Fact]
    public void OverlapsFindEachColliderOnce()
    {
        Scene.Wall(new Vector3(0f, 0f, 0f), Vector3.One, "A");
        Scene.Zone(new Vector3(0f, 3f, 0f), Vector3.One, "B");
        Scene.Ball(new Vector3(2f, 1.5f, 0f), name: "C");
        var found = new List<Collider>();
        Physics.OverlapSphere(new Vector3(0f, 1.5f, 0f), 0.9f, found);
        // At 0.9 the sphere stays clear of the boxes, whose faces are 1 m above and below its
        // centre. At 1.6 it also reaches the ball, whose surface is 1.5 away.
        Assert.Empty(found);
        Physics.OverlapSphere(new Vector3(0f, 1.5f, 0f), 1.6f, found);
        Assert.Equal(["A", "B", "C"], found.Select(collider => collider.Name).Order());
        Physics.OverlapCapsule(Vector3.Zero, new Vector3(0f, 3f, 0f), 0.3f, found);
        Assert.Equal(["A", "B"], found.Select(collider => collider.Name).Order());
        // A capsule whose ends coincide acts as a sphere, and finds A alone.
        Physics.OverlapCapsule(Vector3.Zero, Vector3.Zero, 0.3f, found, LayerMask.Of(0));
        Assert.Equal(["A"], found.Select(collider => collider.Name));
    }

    /// <summary>
    /// Each case spoils one thing and leaves the rest usable: no direction, no length, a negative
    /// length, and a direction that is not a number. The wall lies ahead on the z axis.
    /// </summary>
    [Theory]
    [InlineData(0f, 0f, 0f, 10f)]
    [InlineData(0f, 0f, 1f, 0f)]
    [InlineData(0f, 0f, 1f, -1f)]
    [InlineData(float.NaN, 0f, 1f, 10f)]
    public void ACastWithoutDirectionOrLengthHitsNothing(float x, float y, float z, float distance)
    {
        Scene.Wall(new Vector3(0f, 0f, 5f), Vector3.One);
        Assert.False(Physics.RayCast(Vector3.Zero, new Vector3(x, y, z), distance));
        Assert.False(Physics.SphereCast(Vector3.Zero, 0.1f, new Vector3(x, y, z), out _, distance));
    }
}
