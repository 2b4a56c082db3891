/*
 * Checks when a trigger tells of others, and who is told. Tests place zones, bodies and walls,
 * change something and let frames pass before they look; a Witness gathers the calls in order, as
 * "+Name" for entering and "-Name" for leaving. Its list isn't cleared between phases, so later
 * asserts compare the whole history or skip what was seen before. Several tests depend on small
 * gaps between edges, so sizes and positions must be changed together.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class TriggerTests
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    [Fact]
    public void ATriggerTellsOfWhatEntersAndLeaves()
    {
        BoxCollider zone = Scene.Zone(Vector3.Zero, new Vector3(2f));
        Witness witness = zone.Object.Add<Witness>();
        Rigidbody ball = Scene.Ball(new Vector3(-5f, 0f, 0f));
        Witness other = ball.Object.Add<Witness>();
        ball.UseGravity = false;
        ball.Velocity = new Vector3(5f, 0f, 0f);
        game.Run(1);
        // The ball, of radius 0.5, meets the zone at X -1.5 after 0.7 s and leaves it at 1.5 after
        // 1.3 s, so 1 s is inside and 2 s is past it.
        Assert.Equal(["+Ball"], witness.Triggers);
        game.Run(1);
        Assert.Equal(["+Ball", "-Ball"], witness.Triggers);
        Assert.Empty(other.Triggers);
        // The exact value shows that a trigger neither pushes nor slows what passes through it.
        Assert.Equal(5f, ball.Velocity.X);
    }

    /// <summary>Which pairs exist, and who is told: only the trigger's side, and both if both are triggers.</summary>
    [Theory]
    [InlineData("static trigger", "static", "", "")]
    [InlineData("static trigger", "kinematic", "+B", "")]
    [InlineData("kinematic trigger", "static", "+B", "")]
    [InlineData("kinematic trigger", "kinematic", "+B", "")]
    [InlineData("static trigger", "kinematic trigger", "+B", "+A")]
    [InlineData("free trigger", "free", "+B", "")]
    public void PairsNeedOneBody(string first, string second, string toldFirst, string toldSecond)
    {
        // Both boxes have the same place and size, so they overlap from the start and only their
        // kinds decide who is told.
        Witness a = Make("A", first), b = Make("B", second);
        game.Frames(2);
        Assert.Equal((toldFirst, toldSecond), (string.Join(' ', a.Triggers), string.Join(' ', b.Triggers)));

        // The kind is read by its words: "trigger" anywhere makes a trigger, "static" in front
        // means no body, and "free" gets a body that isn't kinematic.
        Witness Make(string name, string kind)
        {
            BoxCollider box = Scene.Wall(Vector3.Zero, Vector3.One, name);
            box.IsTrigger = kind.Contains("trigger");
            if (!kind.StartsWith("static"))
            {
                Rigidbody body = box.Object.Add<Rigidbody>();
                body.IsKinematic = kind.StartsWith("kinematic");
                body.UseGravity = false;
            }

            return box.Object.Add<Witness>();
        }
    }

    /// <summary>A guard who breathes moves his senses in each step, also in that in which somebody comes.</summary>
    [Fact]
    public void ATriggerOfFewInterestsNoticesWhoComesWhileItMovesItself()
    {
        // One ball is made before the zone and one after it, so that the order of creation can't
        // decide who is noticed.
        Rigidbody first = Scene.Ball(new Vector3(-9f, 0f, 0f));
        BoxCollider zone = Scene.Zone(Vector3.Zero, new Vector3(4f));
        Rigidbody second = Scene.Ball(new Vector3(9f, 0f, 0f));
        zone.Notices = LayerMask.Of(0);
        Witness witness = zone.Object.Add<Witness>();
        first.UseGravity = second.UseGravity = false;
        for (int frame = 0; frame < 20; frame++)
        {
            // The height changes between 0 and 0.01 with each frame, so in frame 10 the zone moves
            // together with both balls.
            zone.Transform.Position = new Vector3(0f, 0.01f * (frame % 2), 0f);
            if (frame == 10)
            {
                first.Transform.Position = new Vector3(-1f, 0f, 0f);
                second.Transform.Position = new Vector3(1f, 0f, 0f);
            }

            game.Frames(1);
        }

        // Both balls have the same name: this is one entry for each, with none repeated while the
        // zone goes on moving.
        Assert.Equal(["+Ball", "+Ball"], witness.Triggers);
    }

    /// <summary>Also what has rested beside it all the time.</summary>
    [Fact]
    public void ATriggerCanTakeAnInterestInOthersLater()
    {
        BoxCollider zone = Scene.Zone(Vector3.Zero, new Vector3(2f));
        zone.Notices = LayerMask.Of(4);
        zone.Object.Add<Rigidbody>().IsKinematic = true;
        Witness witness = zone.Object.Add<Witness>();
        // The near edge of the wall is at 1.2. The zone reaches to 1, then 1.1, and overlaps only
        // at 1.5, after Notices has changed.
        Scene.Wall(new Vector3(1.7f, 0f, 0f), Vector3.One);
        game.Frames(2);
        zone.Transform.Position = new Vector3(0.1f, 0f, 0f);
        game.Frames(2);
        zone.Notices = LayerMask.Of(0);
        zone.Transform.Position = new Vector3(0.5f, 0f, 0f);
        game.Frames(2);
        Assert.Equal(["+Wall"], witness.Triggers);
    }

    /// <summary>Whoever rests there, came later or is switched on again, but nobody on another layer.</summary>
    [Fact]
    public void ATriggerOfFewInterestsNoticesOnlyThose()
    {
        BoxCollider zone = Scene.Zone(Vector3.Zero, new Vector3(2f));
        zone.Notices = LayerMask.Of(4);
        zone.Object.Add<Rigidbody>().IsKinematic = true;
        Witness witness = zone.Object.Add<Witness>();
        Scene.Floor();
        // Early and Stranger begin at 1.2 and Late at 1.7, while the zone reaches 1 beyond its
        // centre. So MoveTo(0.5) overlaps the first two, MoveTo(0.6) stops just short of Late, and
        // MoveTo(1.1) reaches it.
        BoxCollider early = Make("Early", 1.7f, 4);
        Make("Stranger", 1.7f, 0);
        game.Frames(2);
        Assert.Empty(witness.Triggers);

        MoveTo(0.5f);
        Assert.Equal(["+Early"], witness.Triggers);
        BoxCollider late = Make("Late", 2.2f, 4);
        MoveTo(0.6f);
        MoveTo(1.1f);
        Assert.Equal(["+Early", "+Late"], witness.Triggers);
        early.Object.Destroy();
        late.Enabled = false;
        MoveTo(1.2f);
        // No frame passes between this and the move away, so no second "+Late" may appear.
        late.Enabled = true;
        MoveTo(-5f);
        Assert.Equal(["+Early", "+Late", "-Early", "-Late"], witness.Triggers);
        MoveTo(1.2f);
        MoveTo(-5f);
        // Late is noticed again after it was off; the destroyed Early isn't.
        Assert.Equal(["+Late", "-Late"], witness.Triggers.Skip(4));

        BoxCollider Make(string name, float x, int layer)
        {
            BoxCollider box = Scene.Wall(new Vector3(x, 0f, 0f), Vector3.One, name);
            box.Object.Layer = layer;
            return box;
        }

        void MoveTo(float x)
        {
            zone.Transform.Position = new Vector3(x, 0f, 0f);
            game.Frames(2);
        }
    }

    /// <summary>A guard's senses lie on the ground and on rocks at once.</summary>
    [Fact]
    public void ATriggerLeavesOneMeshAndStaysOnAnother()
    {
        Meshes.Grid(Scene.Create("Ground").Add<MeshCollider>(), 20, 1f);
        MeshCollider rock = Scene.Create("Rock", new Vector3(3f, 0f, 0f)).Add<MeshCollider>();
        rock.Mesh = Meshes.Box(Vector3.One);
        // The zone reaches 3 from its centre and overlaps the rock at first. At X -2 it ends at 1,
        // so it has left the rock but still lies on the ground.
        BoxCollider senses = Scene.Zone(Vector3.Zero, new Vector3(6f), "Senses");
        senses.Object.Add<Rigidbody>().IsKinematic = true;
        Witness witness = senses.Object.Add<Witness>();
        game.Frames(2);
        // Both enter at once, so the names are sorted and the test doesn't rest on their order.
        Assert.Equal(["+Ground", "+Rock"], witness.Triggers.Order());

        senses.Transform.Position = new Vector3(-2f, 0f, 0f);
        game.Frames(2);
        Assert.Equal("-Rock", Assert.Single(witness.Triggers.Skip(2)));

        // What code moves is where it says, also for those who asked before.
        Assert.Equal(3f, rock.Bounds.Centre.X, 0.01f);
        rock.Transform.Position = new Vector3(-1f, 0f, 0f);
        Assert.Equal(-1f, rock.Bounds.Centre.X, 0.01f);
        game.Frames(2);
        Assert.Equal("+Rock", Assert.Single(witness.Triggers.Skip(3)));
    }

    /// <summary>
    /// Off and on within one frame gives a second "+Crate" with no "-Crate" before it, whether the
    /// crate's collider or the zone is switched. An absence that lasts over frames, or the end of
    /// the crate, gives "-Crate".
    /// </summary>
    [Fact]
    public void WhoVanishesInsideHasLeftAndWhoIsBackEntersAnew()
    {
        Scene.Floor();
        BoxCollider zone = Scene.Zone(Vector3.Zero, new Vector3(4f));
        Witness witness = zone.Object.Add<Witness>();
        Rigidbody crate = Scene.Crate(new Vector3(0f, 0.5f, 0f));
        game.Run(3);
        Assert.Equal(["+Crate"], witness.Triggers);
        Collider box = crate.Get<Collider>()!;

        // The crate sleeps by now, and the switch happens within one frame.
        box.Enabled = false;
        box.Enabled = true;
        game.Frames(2);
        Assert.Equal(["+Crate", "+Crate"], witness.Triggers);
        crate.Object.SetActive(false);
        game.Frames(2);
        Assert.Equal("-Crate", witness.Triggers[^1]);
        crate.Object.SetActive(true);
        game.Frames(2);
        zone.Enabled = false;
        zone.Enabled = true;
        game.Frames(2);
        Assert.Equal(["+Crate", "+Crate", "-Crate", "+Crate", "+Crate"], witness.Triggers);
        crate.Object.Destroy();
        game.Frames(2);
        Assert.Equal("-Crate", witness.Triggers[^1]);
    }

    /// <summary>
    /// Turning into a trigger, turning kinematic, getting a parent and riding 30 m along with the
    /// zone are no reason to leave or enter: one "+Crate" covers them all.
    /// </summary>
    [Fact]
    public void WhatChangesItsKindInsideStaysInside()
    {
        BoxCollider zone = Scene.Zone(Vector3.Zero, new Vector3(4f));
        Witness witness = zone.Object.Add<Witness>();
        Transform lift = Scene.Create("Lift").Transform;
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        crate.UseGravity = false;
        game.Frames(2);
        crate.Get<Collider>()!.IsTrigger = true;
        game.Frames(2);
        crate.IsKinematic = true;
        game.Frames(2);
        crate.Transform.Parent = lift;
        zone.Transform.Parent = lift;
        game.Frames(2);
        lift.Position = new Vector3(0f, 30f, 0f);
        game.Frames(2);
        Assert.Equal(["+Crate"], witness.Triggers);
        // The zone stays up at 30 with the lift and reaches only 2 down, so the crate is outside.
        // With a size of 100 it reaches 50 down and takes the crate in again.
        crate.Transform.Position = Vector3.Zero;
        game.Frames(1);
        Assert.Equal(["+Crate", "-Crate"], witness.Triggers);
        zone.Size = new Vector3(100f);
        game.Frames(1);
        Assert.Equal(["+Crate", "-Crate", "+Crate"], witness.Triggers);
    }

    /// <summary>
    /// A trigger with a listener of its own tells that one, and the root hears nothing of "B";
    /// without one, the call goes to the object of the body above. That body also lets the triggers
    /// meet walls that have none.
    /// </summary>
    [Fact]
    public void AChildTriggerWithoutListenerTellsTheObjectOfItsBody()
    {
        Rigidbody root = Scene.Create("Root").Add<Rigidbody>();
        root.IsKinematic = true;
        Witness atRoot = root.Object.Add<Witness>();
        BoxCollider plain = Scene.Zone(Vector3.Zero, Vector3.One, "Plain");
        BoxCollider relay = Scene.Zone(new Vector3(10f, 0f, 0f), Vector3.One, "Relay");
        plain.Transform.Parent = relay.Transform.Parent = root.Transform;
        Witness atRelay = relay.Object.Add<Witness>();
        Scene.Wall(Vector3.Zero, Vector3.One, "A");
        Scene.Wall(new Vector3(10f, 0f, 0f), Vector3.One, "B");
        game.Frames(2);
        Assert.Equal(["+A"], atRoot.Triggers);
        Assert.Equal(["+B"], atRelay.Triggers);
    }

    [Fact]
    public void IgnoredPairsMeetNeitherAsTriggerNorAsSolid()
    {
        Collider floor = Scene.Floor();
        BoxCollider zone = Scene.Zone(new Vector3(0f, -5f, 0f), new Vector3(4f));
        Witness witness = zone.Object.Add<Witness>();
        Rigidbody crate = Scene.Crate(new Vector3(0f, 0.5f, 0f));
        Collider box = crate.Get<Collider>()!;
        game.Run(2);
        box.Enabled = false;
        // What is set while the collider is off must hold when it is on again: the crate had
        // rested on this floor and now falls through it.
        box.Ignore(floor);
        box.Ignore(zone);
        box.Enabled = true;
        game.Run(0.9);
        // 0.9 s of falling is about 4 m, which puts the crate near -3.5. The zone's top is at -3,
        // so they overlap and the empty list is due to Ignore alone.
        Assert.InRange(crate.Transform.Position.Y, -6f, -2f);
        Assert.Empty(witness.Triggers);
        box.Ignore(zone, false);
        // The crate is inside already; the end of the ignoring has to count as entering.
        game.Frames(1);
        Assert.Equal(["+Crate"], witness.Triggers);
    }
}
