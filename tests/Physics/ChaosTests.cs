/*
 * Applies thousands of random changes to a crowd of up to 60 objects and then compares each
 * remaining collider with its object's position. The test fills the list, lets Change alter one
 * object per round and runs a frame now and then. During those frames the Mischief component on
 * each object makes further changes from within contact callbacks. Both ways of interfering have
 * to leave the physics world in step with the scene.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Games create, destroy, hang, hide and switch things at any time, also while they are told of contacts.</summary>
public sealed class ChaosTests
{
    /// <summary>
    /// Shared by the test, which fills and purges it, and Change, which picks a second object from
    /// it. Objects that die during a round stay listed until the purge at the start of the next.
    /// </summary>
    private readonly List<SceneObject> things = [];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void WhateverChangesCollidersStandWhereTheirObjectsAre(int seed)
    {
        var game = new TestGame();
        Scene scene = game.Scene;
        scene.Floor();
        // The choices of the test come from this one seeded generator, so adding, removing or
        // reordering a draw alters everything that follows for the same seed.
        var random = new Random(seed);
        for (int i = 0; i < 4000; i++)
        {
            // Purging comes first, so that both objects picked in this round are alive. As one is
            // added whenever there are fewer than 60, the list is not empty when picked from.
            things.RemoveAll(thing => !thing.IsAlive());
            if (things.Count < 60)
            {
                things.Add(Make(scene, random));
            }

            Change(scene, things[random.Next(things.Count)], random);
            // Two rounds out of three run no frame, so several changes often pile up before the
            // next one. Frame lengths are 0, 0.01 or 0.02 seconds, which includes frames in which
            // no time passes.
            if (random.Next(3) == 0)
            {
                game.FrameLength = random.Next(3) * 0.01;
                game.Frames(1);
            }
        }

        // The last changes may not have been followed by a frame, so one more runs and a step is
        // begun before anything is compared.
        game.FrameLength = 0.02;
        game.Frames(1);
        scene.Physics.BeginStep();
        foreach (SceneObject thing in things.Where(thing => thing.IsAlive() && thing.IsActive))
        {
            // Zero scale leaves bounds without a size, so those are skipped like disabled
            // colliders. The comparison works because no change here shifts a collider's own
            // centre away from its object.
            if (thing.Get<Collider>() is { Enabled: true } collider && collider.Bounds.Size != Vector3.Zero)
            {
                Assert.True(Vector3.Distance(collider.Bounds.Centre, thing.Transform.Position) < 0.01f, $"{thing} {collider.Bounds}");
            }
        }
    }

    /// <summary>
    /// The upper limits are exclusive: x and z run from -5 to 4, y from 0 to 5. Whole numbers in so
    /// small a space make things overlap and coincide often. Change also scales these values into
    /// angles and forces.
    /// </summary>
    private static Vector3 Place(Random random) => new(random.Next(-5, 5), random.Next(0, 6), random.Next(-5, 5));

    /// <summary>
    /// Crates and balls start with a body, zones and walls without one, so the cases of Change that
    /// need or forbid a body both find candidates.
    /// </summary>
    private static SceneObject Make(Scene scene, Random random)
    {
        SceneObject made = random.Next(4) switch
        {
            0 => scene.Crate(Place(random), 0.3f + (float)random.NextDouble()).Object,
            1 => scene.Ball(Place(random)).Object,
            2 => scene.Zone(Place(random), new Vector3(2f)).Object,
            _ => scene.Wall(Place(random), Vector3.One).Object,
        };
        made.Add<Mischief>();
        return made;
    }

    private void Change(Scene scene, SceneObject thing, Random random)
    {
        Rigidbody? body = thing.Get<Rigidbody>();
        SceneObject other = things[random.Next(things.Count)];
        if (thing.Get<Collider>() is not { } collider || other.Get<Collider>() is not { } otherCollider)
        {
            return;
        }

        // A case whose condition fails does nothing in that round, as there is no default.
        switch (random.Next(16))
        {
            case 0:
                thing.Destroy();
                break;
            case 1:
                thing.DestroyNow();
                break;
            // The condition prevents a loop in the hierarchy: an object may not hang below itself
            // or its own descendants. It also covers the draw where both are the same object.
            case 2 when !other.Transform.IsAtOrBelow(thing.Transform):
                thing.Transform.SetParent(other.Transform, keepPose: random.Next(3) > 0);
                break;
            case 3:
                thing.Transform.Parent = null;
                break;
            case 4:
                thing.SetActive(!thing.IsActiveSelf);
                break;
            case 5:
                collider.IsTrigger = !collider.IsTrigger;
                break;
            case 6:
                collider.Enabled = !collider.Enabled;
                break;
            case 7 when body != null:
                body.IsKinematic = !body.IsKinematic;
                break;
            case 8 when body != null:
                // Removes only the body and leaves the object with its collider, which case 9 may
                // later give a new body.
                scene.DestroyNow(body);
                break;
            case 9 when body == null:
                thing.Add<Rigidbody>();
                break;
            case 10:
                thing.Transform.Position = Place(random);
                break;
            case 11:
                thing.Transform.EulerAngles = Place(random) * 30f;
                break;
            case 12:
                // One time in six the scale is zero, otherwise it lies between 0.3 and 1.3.
                thing.Transform.LocalScale = new Vector3(random.Next(6) == 0 ? 0f : 0.3f + (float)random.NextDouble());
                break;
            case 13:
                // Without a body nothing happens and the arguments are not evaluated, so no random
                // numbers are drawn either.
                body?.AddForce(Place(random) * 10f, (ForceMode)random.Next(4));
                break;
            case 14 when body != null:
                body.Constraints = body.Constraints == BodyConstraints.None ? BodyConstraints.FreezeRotation : BodyConstraints.None;
                break;
            case 15 when other != thing:
                collider.Ignore(otherCollider, random.Next(2) == 0);
                break;
        }
    }

    /// <summary>
    /// Interferes while contacts are being reported, when other reports of the same step may still
    /// be pending. The odds are low so that the crowd is not used up at once.
    /// </summary>
    private sealed class Mischief : Component
    {
        protected internal override void OnTriggerEnter(Collider other)
        {
            if (Scene.Random.Range(0, 20) == 0)
            {
                other.Object.Destroy();
            }
        }

        protected internal override void OnCollisionEnter(Collision collision)
        {
            switch (Scene.Random.Range(0, 60))
            {
                case 0:
                    // Destroys the very object whose callback is running.
                    Object.DestroyNow();
                    break;
                case 1:
                    collision.Object.SetActive(false);
                    break;
                // Guards against a loop in the hierarchy, as in Change, since the other object may
                // hang below this one.
                case 2 when !collision.Object.Transform.IsAtOrBelow(Transform):
                    Transform.Parent = collision.Object.Transform;
                    break;
                case 3:
                    collision.Collider.IsTrigger = true;
                    break;
            }
        }
    }
}
