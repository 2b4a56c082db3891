/*
 * Checks what colliding objects are told and how they move afterwards. Witness components keep the
 * collisions they receive and a log of contacts, with a plus where one begins and a minus where it
 * ends. Each test builds a small scene, runs the game for some seconds and compares the log or the
 * motion with values from simple mechanics. Fuse instead destroys its own object when told of a
 * collision.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class ContactTests
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    [Fact]
    public void BothSidesLearnHowHardTheyHit()
    {
        // The floor has no body of its own in this test, yet its witness has to hear of the ball
        // as well.
        Witness floor = Scene.Floor().Object.Add<Witness>();
        Rigidbody ball = Scene.Ball(new Vector3(1f, 5f, 0f));
        Witness witness = ball.Object.Add<Witness>();
        game.Run(2);
        Collision seen = Assert.Single(witness.Collisions), felt = Assert.Single(floor.Collisions);
        Assert.Equal(("Floor", "Ball"), (seen.Object.Name, felt.Object.Name));
        Assert.Same(ball, felt.Body);
        // The normal points towards the object that is told: up for the ball, down for the floor.
        Assert.Equal((1f, -1f), (MathF.Round(seen.Normal.Y, 3), MathF.Round(felt.Normal.Y, 3)));
        // A fall of 4.5 m gives the square root of 2 * 9.81 * 4.5, about 9.4. The relative
        // velocity is the other's minus one's own, hence positive for a ball that falls onto a
        // floor at rest.
        Assert.InRange(seen.OwnVelocity.Y, -10f, -9f);
        Assert.InRange(seen.RelativeVelocity.Y, 9f, 10f);
        Assert.Equal(1f, Assert.Single(seen.Points).X, 0.01f);
        // Throws the ball up to end the contact. At 5 m/s it stays in the air for about a second,
        // so it cannot land again within the 0.3 seconds.
        ball.Velocity = new Vector3(0f, 5f, 0f);
        game.Run(0.3);
        Assert.Equal(["+Floor", "-Floor"], witness.Contacts);
    }

    /// <summary>
    /// Harm, sounds and sparks follow from it: however fast, small or thin things are, and wherever a step happens to end.
    /// </summary>
    [Theory]
    [InlineData(8f, 0.3f, 0.3f)]
    [InlineData(40f, 0.1f, 0.1f)]
    [InlineData(10f, 2f, 0.05f)]
    public void TheImpactIsToldAndFeltAtFullSpeed(float speed, float size, float bumper)
    {
        Scene.Wall(new Vector3(5f, 0f, 0f), new Vector3(1f, 10f, 10f));
        for (int i = 0; i < 8; i++)
        {
            // Each pass starts 2.7 cm further back, so the impact falls at a different moment
            // within a step.
            Rigidbody body = Scene.Crate(new Vector3(i * -0.027f, 0f, 0f), size);
            BoxCollider nose = body.Object.Add<BoxCollider>();
            nose.Size = new Vector3(bumper);
            // Half of both sizes puts the nose directly in front of the crate, face to face, so it
            // meets the wall first. Only the nose has bounce.
            nose.Centre = new Vector3((size + bumper) * 0.5f, 0f, 0f);
            nose.Material = new SurfaceMaterial { Bounce = 0.5f };
            Witness witness = body.Object.Add<Witness>();
            body.UseGravity = false;
            body.Velocity = new Vector3(speed, 0f, 0f);
            game.Run(1.5);
            Collision hit = Assert.Single(witness.Collisions);
            // Compared exactly: the velocities reported are those before the impact, not ones
            // already reduced by it.
            Assert.Equal((speed, -speed), (hit.OwnVelocity.X, hit.RelativeVelocity.X));
            // A bounce of 0.5 returns half the speed: 8 m/s in gives 4 m/s back, within 5 percent
            // of the speed.
            Assert.Equal(speed * -0.5f, body.Velocity.X, speed * 0.05f);
            // Clears the path at once, as the next crate starts almost at the same place.
            body.Object.DestroyNow();
        }
    }

    [Fact]
    public void AFastBallGivesItsWholePushToWhatItHits()
    {
        Rigidbody ball = Scene.Ball(new Vector3(0f, 0f, 0f), 0.05f), crate = Scene.Crate(new Vector3(5f, 0f, 0f));
        ball.UseGravity = crate.UseGravity = false;
        crate.Mass = 4f;
        ball.Velocity = new Vector3(50f, 0f, 0f);
        game.Run(0.5);
        // Without bounce both move on together: the ball's 1 kg at 50 m/s shared among 5 kg gives
        // 10 m/s. The second check asks that no momentum is lost, whatever the split.
        Assert.Equal(10f, crate.Velocity.X, 0.2f);
        Assert.Equal(50f, ball.Velocity.X + (4f * crate.Velocity.X), 0.1f);
    }

    [Fact]
    public void SeamsBetweenTrianglesAreOneContact()
    {
        MeshCollider floor = Scene.Create("Mesh").Add<MeshCollider>();
        Meshes.Grid(floor, 20, 0.5f);
        Rigidbody ball = Scene.Ball(new Vector3(-4f, 0.5f, 0.1f));
        Witness witness = ball.Object.Add<Witness>();
        // Lets the ball settle first, so the one contact begins here and the push then carries it
        // across many seams.
        game.Run(0.2);
        ball.Velocity = new Vector3(4f, 0f, 0f);
        game.Run(1);
        // Sliding without loss would bring it to x 0. Friction turns the slide into a roll, which
        // leaves a solid ball 5/7 of its speed, about 2.9 m/s, and so an end near -1.1. Catching
        // on a seam would leave it short of the range.
        Assert.InRange(ball.Transform.Position.X, -1.3f, 0f);
        // A contact that broke and began again at a seam would add further entries.
        Assert.Equal(["+Mesh"], witness.Contacts);
    }

    [Fact]
    public void TheBodysObjectHearsOfItsPartsToo()
    {
        Scene.Floor();
        // The root has a body but no collider, so what it hears can only come from the foot below
        // it.
        Rigidbody body = Scene.Create("Root", new Vector3(0f, 2f, 0f)).Add<Rigidbody>();
        Witness atRoot = body.Object.Add<Witness>();
        BoxCollider foot = Scene.Wall(new Vector3(0f, 2f, 0f), Vector3.One, "Foot");
        foot.Transform.Parent = body.Transform;
        Witness atFoot = foot.Object.Add<Witness>();
        game.Run(1);
        Assert.Equal("Foot", Assert.Single(atRoot.Collisions).OwnCollider.Name);
        Assert.Equal(["+Floor"], atFoot.Contacts);
        // Switching off the collider ends the contact without a report: the log gains no entry for
        // leaving the floor.
        foot.Enabled = false;
        game.Run(0.5);
        Assert.Equal(["+Floor"], atFoot.Contacts);
    }

    [Fact]
    public void ListenersMayDestroyWhatTheyAreToldOf()
    {
        // The crates fall as a column and each removes itself at its first collision, while others
        // above are still on their way. None may be left at the end.
        Scene.Floor();
        for (int i = 0; i < 10; i++)
        {
            Scene.Crate(new Vector3(0f, 2f + (i * 1.1f), 0f)).Object.Add<Fuse>();
        }

        game.Run(4);
        Assert.Null(Scene.Find<Fuse>());
    }

    /// <summary>The capsule of a character slides while it walks and grips when it stands; materials are exchanged in any step.</summary>
    [Fact]
    public void FrictionFollowsTheMaterialsAndZeroWins()
    {
        Collider slope = Scene.Wall(Vector3.Zero, new Vector3(40f, 1f, 40f), "Slope");
        slope.Transform.EulerAngles = new Vector3(0f, 0f, -25f);
        // Placed along the slope's own up axis: half of each box makes 1, plus a gap of 1 cm. With
        // the slope's rotation it lands flat.
        Rigidbody crate = Scene.Crate(slope.Transform.ToWorldPoint(new Vector3(0f, 1.01f, 0f)));
        crate.Transform.Rotation = slope.Transform.Rotation;
        // Keeps the crate from tipping, so that friction alone decides how it moves.
        crate.Constraints = BodyConstraints.FreezeRotation;
        Collider box = crate.Get<Collider>()!;
        // The first second is for settling. Only the drift during the second one is measured.
        game.Run(1);
        Vector3 place = crate.Transform.Position;
        game.Run(1);
        Assert.Equal(0f, Vector3.Distance(place, crate.Transform.Position), 0.005f);
        // The slope keeps its material throughout, so a zero on the crate alone has to remove the
        // friction, and to do so in a contact that already exists.
        box.Material = new SurfaceMaterial { Friction = 0f };
        game.Run(1);
        // Without friction the crate gains 9.81 * sin 25, about 4.15 m/s, in one second from rest.
        Assert.Equal(9.81f * MathF.Sin(25f * Maths.DegreesToRadians), crate.Velocity.Length(), 0.2f);
        box.Material = new SurfaceMaterial { Friction = 2f };
        game.Run(1.5);
        Assert.Equal(0f, crate.Velocity.Length(), 0.02f);
    }

    [Fact]
    public void AnElasticBallBouncesBackToItsHeight()
    {
        Scene.Floor();
        Rigidbody ball = Scene.Ball(new Vector3(0f, 3f, 0f));
        ball.Get<Collider>()!.Material = new SurfaceMaterial { Bounce = 1f };
        // Waits for the rebound and then for the turn downwards, so the height is read at the top
        // of the first bounce. Only the ball is given a bounce.
        game.RunUntil(() => ball.Velocity.Y > 0f);
        game.RunUntil(() => ball.Velocity.Y < 0f);
        Assert.Equal(3f, ball.Transform.Position.Y, 0.3f);
    }

    private sealed class Fuse : Component
    {
        protected internal override void OnCollisionEnter(Collision collision)
        {
            Object.DestroyNow();
        }
    }
}
