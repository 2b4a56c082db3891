/*
 * Checks the callbacks that repeat for as long as things touch or overlap. A Lodger on one of the
 * objects writes down each call; the tests let things settle, clear its lists where needed and
 * look at what comes in a known time. The exact counts rest on 50 steps a second, so another step
 * length would change them.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class StayTests
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    [Fact]
    public void WhatLiesInATriggerIsToldInEachStepThoughItSleeps()
    {
        Scene.Floor();
        Lodger lodger = Scene.Zone(Vector3.Zero, new Vector3(4f)).Object.Add<Lodger>();
        Rigidbody crate = Scene.Crate(new Vector3(0f, 0.5f, 0f));
        game.Run(5);
        Assert.Equal(Vector3.Zero, crate.Velocity);
        // 5 s of 50 steps make 250: calls come from the first step on and don't end when the crate
        // comes to rest.
        Assert.Equal(250, lodger.Inside.Count(name => name == "Crate"));
        lodger.Inside.Clear();
        crate.Transform.Position = new Vector3(50f, 0.5f, 0f);
        game.Run(1);
        // The list was cleared before the move, so a single late call would fail this.
        Assert.Empty(lodger.Inside);
    }

    [Fact]
    public void TouchingIsToldOnceForEachColliderAndStep()
    {
        MeshCollider floor = Scene.Create("Mesh").Add<MeshCollider>();
        Meshes.Grid(floor, 20, 0.3f);
        Rigidbody crate = Scene.Crate(new Vector3(0f, 0.51f, 0f));
        Lodger lodger = crate.Object.Add<Lodger>();
        game.Run(4);
        lodger.Touched.Clear();
        game.Run(1);
        // One entry for each of the 50 steps, however many triangles of the mesh the crate
        // touches.
        Assert.Equal(Enumerable.Repeat("Mesh", 50), lodger.Touched);
        Assert.Equal(1f, lodger.Normal.Y, 0.001f);
        crate.Velocity = new Vector3(0f, 5f, 0f);
        game.Run(0.2);
        lodger.Touched.Clear();
        // The crate is about 0.8 m up by now and still in the air 0.2 s later.
        game.Run(0.2);
        Assert.Empty(lodger.Touched);
    }

    /// <summary>A component that a callback adds to what is touched already.</summary>
    [Fact]
    public void WhoIsToldHasStarted()
    {
        Scene.Floor();
        BoxCollider zone = Scene.Zone(Vector3.Zero, new Vector3(4f));
        Rigidbody crate = Scene.Crate(new Vector3(0f, 0.5f, 0f));
        zone.Object.Add<Witness>();
        game.Run(1);
        // The zone and the crate overlap already, so a Lodger added within a step could be told
        // before its OnStart; its callbacks assert that it isn't. The action runs in each step,
        // and GetOrAdd keeps it to one Lodger for each object.
        StepActor.On(Scene, () =>
        {
            zone.Object.GetOrAdd<Lodger>();
            crate.Object.GetOrAdd<Lodger>();
        });
        game.Frames(2);
        Assert.NotEmpty(zone.Object.Get<Lodger>()!.Inside);
        Assert.NotEmpty(crate.Object.Get<Lodger>()!.Touched);
    }

    private sealed class Lodger : Component
    {
        private bool hasStarted;

        public List<string> Inside { get; } = [];

        public List<string> Touched { get; } = [];

        public Vector3 Normal { get; private set; }

        protected internal override void OnStart() => hasStarted = true;

        protected internal override void OnTriggerStay(Collider other)
        {
            Assert.True(hasStarted);
            Inside.Add(other.Name);
        }

        protected internal override void OnCollisionStay(Collision collision)
        {
            Assert.True(hasStarted);
            Touched.Add(collision.Object.Name);
            Normal = collision.Normal;
        }
    }
}
