/*
 * Checks that looks, ray casts and overlaps find a fast body where its transform shows it, between
 * simulation steps as well as within them. Move sets a body going along x, either by its own
 * velocity or led from step to step. AssertEdge then probes just inside and just outside of an
 * edge with several kinds of query. xUnit makes and disposes a new instance for each case, so
 * games are not shared.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Whoever aims at something fast must find it where the picture shows it.</summary>
public sealed class GlideTests : IDisposable
{
    /// <summary>
    /// In a step of 0.02 seconds this covers 0.4 m, far more than the 3 cm by which the probes miss
    /// or meet an edge. A query that used the pose of the last step would therefore be noticed.
    /// </summary>
    private const float Speed = 20f;

    private readonly TestGame game = new();
    /// <summary>
    /// Both lists are reused for many queries, which relies on each query replacing what the list
    /// held before.
    /// </summary>
    private readonly List<RayHit> hits = [];
    private readonly List<Collider> touched = [];

    private PhysicsWorld Physics => game.Scene.Physics;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(30, false)]
    [InlineData(60, false)]
    [InlineData(144, false)]
    [InlineData(30, true)]
    [InlineData(60, true)]
    [InlineData(144, true)]
    public void WhatIsFastIsFoundWhereItIsSeen(int frames, bool isLed)
    {
        // At 30 frames a second a frame is longer than a step of 0.02 seconds. At 144 it lasts
        // about 7 ms, so most frames fall between two steps.
        game.FrameLength = 1.0 / frames;
        // Gives rays that pass the crate something to hit behind it, so a miss has to be told by
        // which body was hit and not just by whether anything was.
        game.Scene.Wall(new Vector3(0f, 0f, 20f), new Vector3(1000f, 10f, 1f), "Behind");
        Rigidbody thing = game.Scene.Crate(new Vector3(0f, 0f, 5f));
        Move(thing, isLed);
        game.Frames(5);
        for (int i = 0; i < frames; i++)
        {
            game.Frames(1);
            float seen = thing.Transform.Position.X;
            AssertEdge(thing, seen + 0.5f, 1f);
            AssertEdge(thing, seen - 0.5f, -1f);
        }
    }

    /// <summary>The same in a step, where everything stands where the simulation has it.</summary>
    [Fact]
    public void StepsFindItWhereItIs()
    {
        Rigidbody thing = game.Scene.Crate(new Vector3(0f, 0f, 5f));
        Move(thing, isLed: false);
        game.Frames(5);
        int steps = 0;
        StepActor.On(game.Scene, () =>
        {
            steps++;
            AssertEdge(thing, thing.Transform.Position.X + 0.5f, 1f);
            AssertEdge(thing, thing.Transform.Position.X - 0.5f, -1f);
        });
        game.Run(1);
        // One second holds about 50 steps. The count also proves that the checks in the callback
        // ran at all.
        Assert.InRange(steps, 49, 51);
    }

    /// <summary>A figure that runs is turned by code in each frame.</summary>
    [Fact]
    public void WhatCodeTurnsOrMovesMeanwhileIsFoundToo()
    {
        // A ball looks the same from every side, so its edges stay half a metre from its centre
        // however it is turned.
        Rigidbody thing = game.Scene.Ball(new Vector3(0f, 0f, 5f));
        Move(thing, isLed: false);
        for (int i = 0; i < 30; i++)
        {
            game.Frames(1);
            // Looks once before the code turns the ball, so the later queries have to notice a
            // change made after an earlier query in the same frame.
            Assert.True(Physics.Look(Vector3.Zero with { X = thing.Transform.Position.X }, Vector3.UnitZ));
            thing.Transform.Rotation = Rotation.Euler(0f, i * 5f, 0f);
            AssertEdge(thing, thing.Transform.Position.X + 0.5f, 1f);
            AssertEdge(thing, thing.Transform.Position.X - 0.5f, -1f);
            // A move across the direction of travel, again with no frame before the probes.
            thing.Transform.Position += new Vector3(0f, 0f, 0.1f);
            AssertEdge(thing, thing.Transform.Position.X + 0.5f, 1f);
            AssertEdge(thing, thing.Transform.Position.X - 0.5f, -1f);
        }
    }

    [Fact]
    public void WhatVanishedOnItsWayIsNotFound()
    {
        // The two fly side by side, 3 m apart in height, so one x serves for both and the height
        // of the ray picks which is meant.
        Rigidbody thing = game.Scene.Crate(new Vector3(0f, 0f, 5f)), other = game.Scene.Crate(new Vector3(0f, 3f, 5f));
        Move(thing, isLed: false);
        Move(other, isLed: false);
        game.Frames(4);
        thing.Object.DestroyNow();
        float seen = other.Transform.Position.X;
        Assert.False(Physics.Look(new Vector3(seen, 0f, 0f), Vector3.UnitZ));
        // Removing one moving body must not lose the other.
        Assert.True(Physics.Look(new Vector3(seen, 3f, 0f), Vector3.UnitZ));
        other.Object.DestroyNow();
        Assert.False(Physics.Look(new Vector3(seen, 3f, 0f), Vector3.UnitZ));
    }

    [Fact]
    public void LooksAtFastThingsAllocateNothing()
    {
        for (int i = 0; i < 20; i++)
        {
            Move(game.Scene.Crate(new Vector3(0f, i * 2f, 5f)), isLed: false);
        }

        game.Frames(5);
        // The first look runs before measuring, so that one-time allocations are not counted.
        Physics.Look(Vector3.Zero, Vector3.UnitZ);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
        {
            // Repeated in each round so that the cost of smoothing the poses is measured along
            // with the look.
            Physics.SmoothPoses();
            Physics.Look(Vector3.Zero, Vector3.UnitZ);
        }

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private static void Move(Rigidbody thing, bool isLed)
    {
        thing.UseGravity = false;
        // Without damping the speed stays constant for the whole test.
        thing.Damping = 0f;
        if (isLed)
        {
            thing.IsKinematic = true;
            Mover mover = Mover.Of(thing.Object);
            Vector3 place = thing.Transform.Position;
            // The closure keeps its own running target and advances it by 20 * 0.02 = 0.4 m in
            // each step, which gives the same speed as the velocity in the other branch.
            StepActor.On(thing.Scene, () => mover.MoveTo(place += new Vector3(Speed * 0.02f, 0f, 0f), Quaternion.Identity));
        }
        else
        {
            thing.Velocity = new Vector3(Speed, 0f, 0f);
        }
    }

    /// <summary>Met a bit inside of the edge, with the point on the ray, and missed a bit outside.</summary>
    private void AssertEdge(Rigidbody thing, float edge, float outside)
    {
        // The sign of outside tells which way leads off the body. For a body at x 10, the right
        // edge at 10.5 is probed at 10.47 and 10.53, the left one at 9.5 at 9.53 and 9.47.
        var inside = new Vector3(edge - (outside * 0.03f), 0f, 0f);
        Assert.True(Physics.Look(inside, Vector3.UnitZ, out RayHit hit));
        Assert.Same(thing, hit.Body);
        // The ray starts at z 0 and runs along z, so its distance is also the z of the point hit.
        Assert.Equal(0f, Vector3.Distance(inside with { Z = hit.Distance }, hit.Point), 1e-3f);
        Physics.RayCastAll(inside, Vector3.UnitZ, hits);
        Assert.Single(hits, one => one.Body == thing);
        Vector3 atItsHeight = inside with { Z = thing.Transform.Position.Z };
        // The radius of 2 cm is smaller than the 3 cm offset, so the same sphere placed outside
        // stays clear of the edge by 1 cm.
        Physics.OverlapSphere(atItsHeight, 0.02f, touched);
        Assert.Single(touched, one => one.Body == thing);

        Vector3 beside = inside with { X = edge + (outside * 0.03f) };
        // Hitting nothing or something behind is fine, as long as it is not this body.
        Assert.False(Physics.Look(beside, Vector3.UnitZ, out hit) && hit.Body == thing);
        // A ball 0.2 in radius passes only 3 cm beside the edge and so still has to touch it.
        Assert.True(Physics.LookWide(beside, 0.2f, Vector3.UnitZ, out hit));
        Assert.Same(thing, hit.Body);
        Physics.RayCastAll(beside, Vector3.UnitZ, hits);
        Assert.DoesNotContain(hits, one => one.Body == thing);
        Physics.OverlapSphere(atItsHeight with { X = beside.X }, 0.02f, touched);
        Assert.DoesNotContain(touched, one => one.Body == thing);
    }
}
