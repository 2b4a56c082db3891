/*
 * Tests wheels under a Cart, and under a two-wheeler built by hand, on slopes, moving decks, bumps
 * and a sprung board. A test lays the ground, sets the vehicle on it and usually lets the springs
 * settle before it measures or interferes. Brake and Motor stay as they were set until a test
 * changes them. Actions given to StepActor run along with the simulation, to move the ground or to
 * watch values that a check at the end would miss.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class CarWheelTests
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    /// <summary>The same on a wall, where gravity pulls against it.</summary>
    [Theory]
    [InlineData(30f, false)]
    [InlineData(50f, false)]
    [InlineData(60f, false)]
    [InlineData(50f, true)]
    public void ABrakedCarStandsStillOnASteepHillAndFallsAsleepThere(float stepsPerSecond, bool isOnWall)
    {
        // Frame and step get the same length, so each frame is one step at every rate tested.
        game.FrameLength = Scene.Time.StepLength = 1f / stepsPerSecond;
        Vector3 up = isOnWall ? Vector3.UnitX : Vector3.UnitY;
        Scene.Physics.Gravity = up * -9.81f;
        float slope = 25f * Maths.DegreesToRadians;
        Vector3 lean = (up * MathF.Cos(slope)) + (Vector3.UnitZ * MathF.Sin(slope));
        // The centre lies half the thickness below the origin, along the slope's normal, so that
        // the turned surface passes through the origin, where the cart stands.
        BoxCollider hill = Scene.Wall(lean * -0.5f, new Vector3(100f, 1f, 100f), "Hill");
        hill.Transform.Rotation = Rotation.FromTo(Vector3.UnitY, lean);
        var cart = new Cart(Scene, Vector3.Zero, lean) { Brake = 3000f };
        game.Run(3);
        // Taken after three seconds, when the springs have settled, so only creeping in the 20
        // seconds after that counts.
        Vector3 place = cart.Body.Transform.Position;
        game.Run(20);
        Assert.Equal(0f, Vector3.Distance(place, cart.Body.Transform.Position), 2e-4f);
        Assert.False(cart.Body.Sim!.Inner.IsActive);
        cart.Brake = 0f;
        game.Run(2);
        // The upper bound is the way of a body sliding without friction for two seconds, about 8.3
        // m. At least 6 m shows that the sleeping car woke when the brake was released.
        Assert.InRange(Vector3.Distance(place, cart.Body.Transform.Position), 6f, 0.5f * 9.81f * MathF.Sin(slope) * 4f);
    }

    [Fact]
    public void ACarRidesOnWhatMovesAndWakesWhenTheGroundGoes()
    {
        BoxCollider deck = Scene.Wall(new Vector3(0f, -0.5f, 0f), new Vector3(10f, 1f, 10f), "Deck");
        var cart = new Cart(Scene, new Vector3(2f, 0f, 0f)) { Brake = 3000f };
        game.Run(3);
        // The cart's place as seen from the deck. However far the deck moves and turns, this must
        // stay the same.
        Vector3 seat = deck.Transform.ToLocalPoint(cart.Body.Transform.Position);
        Assert.False(cart.Body.Sim!.Inner.IsActive);
        float angle = 0f, speed = 0f;
        StepActor.On(Scene, () =>
        {
            // The deck gathers speed over 100 steps, two seconds, up to 20 degrees, 1 m of height
            // and 2 m of way per second.
            speed = MathF.Min(speed + 0.01f, 1f);
            angle += speed * 20f * Scene.Time.StepLength;
            deck.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle * Maths.DegreesToRadians);
            deck.Transform.Position += new Vector3(0f, speed * 0.02f, speed * 0.04f);
        });
        game.Run(8);
        Assert.Equal(0f, Vector3.Distance(seat, deck.Transform.ToLocalPoint(cart.Body.Transform.Position)), 0.05f);
        deck.Object.SetActive(false);
        game.Run(1);
        // The deck was rising at 1 m/s when it vanished; a second of free fall makes that almost
        // -9, while a car that stayed asleep would not fall at all.
        Assert.True(cart.Body.Velocity.Y < -5f);
    }

    /// <summary>An event may flatten it, let it vanish for a while or turn it inside out: the world goes on, and so does the car.</summary>
    [Theory]
    [InlineData(1f, 0f, 1f)]
    [InlineData(0f, 0f, 0f)]
    [InlineData(1f, -1f, 1f)]
    public void ACarMayShrinkToNothingAndGrowAgain(float x, float y, float z)
    {
        Scene.Wall(new Vector3(0f, -0.5f, 0f), new Vector3(100f, 1f, 100f), "Ground");
        var cart = new Cart(Scene, Vector3.Zero) { Motor = 300f };
        game.Run(1);
        // Flat, without any size, or mirrored upside down; the motor goes on turning the wheels
        // meanwhile.
        cart.Body.Transform.LocalScale = new Vector3(x, y, z);
        game.Run(1);
        cart.Body.Transform.LocalScale = Vector3.One;
        cart.Body.Transform.SetPose(new Vector3(0f, Cart.Height + 0.1f, 0f), Quaternion.Identity);
        game.Run(2);
        // Spin is carried from step to step, so a single NaN or infinity from the time without
        // size would still be there now.
        Assert.True(Array.TrueForAll(cart.Wheels, static wheel => wheel.IsGrounded && float.IsFinite(wheel.Spin)));
        Assert.InRange(cart.Body.Transform.Position.Length(), 0f, 60f);
    }

    /// <summary>At 40 m/s a wheel is 0.8 m further after each step, so that a line down from its hub misses most bumps.</summary>
    [Fact]
    public void AFastWheelFeelsEveryBump()
    {
        Scene.Wall(new Vector3(0f, -0.5f, 0f), new Vector3(20f, 1f, 400f), "Road");
        for (int i = 0; i < 8; i++)
        {
            // 15.1 m is not a whole number of 0.8 m steps but 18.875, so the wheels meet each bump
            // at another point of their step.
            Scene.Wall(new Vector3(0f, 0.05f, 20f + (i * 15.1f)), new Vector3(20f, 0.1f, 0.3f), "Bump");
        }

        var cart = new Cart(Scene, Vector3.Zero);
        game.Run(1);
        cart.Body.Velocity = new Vector3(0f, 0f, 40f);
        // Spin is in radians per second. Wheels that didn't already turn with the road would slide
        // and slow the car.
        Array.ForEach(cart.Wheels, static wheel => wheel.Spin = 40f / wheel.Radius);
        var felt = new HashSet<Transform>();
        // Looks in each step, because a wheel is on a bump only briefly. Wheels in the air have no
        // ground and are left out, and the set counts each bump once.
        StepActor.On(Scene, () => felt.UnionWith(
            cart.Wheels.Select(wheel => wheel.Ground?.Transform).OfType<Transform>().Where(ground => ground.Object.Name == "Bump")));
        game.Run(3.5);
        Assert.Equal(8, felt.Count);
        Assert.InRange(cart.Body.Velocity.Z, 34f, 40f);
        Assert.InRange(cart.Body.Transform.Up.Y, 0.99f, 1f);
    }

    /// <summary>A crate's edge came below the side of a wheel, and the spring shot it away.</summary>
    [Fact]
    public void NobodyPushesACrateBelowTheWheelOfAParkedCar()
    {
        Scene.Wall(new Vector3(0f, -0.5f, 0f), new Vector3(100f, 1f, 100f), "Ground");
        for (int i = 0; i < 12; i++)
        {
            var cart = new Cart(Scene, new Vector3(0f, 0f, i * 8f - 44f)) { Brake = 3000f };
            // Each crate stands 1 cm further along than the one before, so the twelve pairs try
            // twelve positions of its edge against the wheel.
            Rigidbody crate = Scene.Crate(cart.Body.Transform.Position + new Vector3(1.4f, 0.31f - Cart.Height, 1.84f + (i * 0.01f)), 0.6f);
            crate.Mass = 15f;
            StepActor.On(Scene, () =>
            {
                // The check has to come before the write below: it sees what the last step made of
                // the crate, and not the 0.5 m/s it is given anew.
                Assert.InRange(crate.Velocity.Length(), 0f, 1f);
                crate.Velocity = new Vector3(-0.5f, crate.Velocity.Y, 0f);
            });
        }

        game.Run(3);
    }

    [Fact]
    public void ACarWeighsOnWhatItStandsOn()
    {
        Rigidbody board = Scene.Crate(new Vector3(0f, 1f, 0f), name: "Board");
        board.Object.Get<BoxCollider>()!.Size = new Vector3(4f, 0.2f, 8f);
        board.Mass = 400f;
        SlideJoint scales = board.Object.Add<SlideJoint>();
        (scales.Spring, scales.SpringDamping) = (100000f, 20000f);
        game.Run(2);
        // The board's own weight has already pressed the spring down; only what the car adds is
        // measured from here.
        float empty = board.Transform.Position.Y;
        _ = new Cart(Scene, new Vector3(0f, empty + 0.1f, 0f)) { Brake = 3000f };
        game.Run(4);
        // Weight divided by stiffness: 1400 kg * 9.81 / 100000 N/m is about 0.137 m.
        Assert.Equal(1400f * 9.81f / 100000f, empty - board.Transform.Position.Y, 0.01f);
    }

    [Fact]
    public void WheelsSpinWhenAskedTooMuchAndSlideWhenTheyAreLocked()
    {
        Scene.Wall(new Vector3(0f, -0.5f, 0f), new Vector3(400f, 1f, 400f), "Road");
        var cart = new Cart(Scene, Vector3.Zero);
        game.Run(1);
        cart.Motor = 500f;
        game.Run(2);
        Assert.InRange(cart.Wheels[2].ForwardSlip, 0.005f, 0.12f);
        // A torque of 1000, twice the Motor value, on a radius of 0.35 m pushes 1400 kg for two
        // seconds: about 4.1 m/s, reached with little slip.
        Assert.Equal(2f * 1000f / 0.35f / 1400f, cart.Body.Velocity.Z, 0.4f);
        cart.Motor = 6000f;
        game.Run(1);
        Assert.InRange(cart.Wheels[2].ForwardSlip, 0.5f, 1f);
        cart.Motor = 0f;
        game.Run(1);
        cart.Brake = 20000f;
        // Gives the wheels time to lock, so that the next half second measures sliding alone: a
        // loss of 0.8 to 1 times gravity, 3.9 to 4.9 m/s.
        game.Run(0.5);
        float speed = cart.Body.Velocity.Z;
        game.Run(0.5);
        Assert.Equal(0f, cart.Wheels[0].Spin);
        Assert.InRange(speed - cart.Body.Velocity.Z, 0.5f * 0.8f * 9.81f, 0.5f * 1f * 9.81f);
    }

    [Fact]
    public void ATwoWheelerStaysUprightWithoutTrembling()
    {
        Scene.Floor();
        SceneObject place = Scene.Create("Bike", new Vector3(0f, 0.8f, 0f));
        place.Add<BoxCollider>().Size = new Vector3(0.4f, 0.6f, 1.6f);
        Rigidbody bike = place.Add<Rigidbody>();
        bike.Mass = 250f;
        // Both wheels stand on the centre line, so they give no hold against tipping sideways.
        foreach (float z in new[] { 0.7f, -0.7f })
        {
            SceneObject corner = Scene.Create("Wheel", place.Transform);
            corner.Transform.LocalPosition = new Vector3(0f, -0.2f, z);
            Wheel wheel = corner.Add<Wheel>();
            (wheel.Spring, wheel.SpringDamping) = (15000f, 1500f);
        }

        Balance balance = place.Add<Balance>();
        bike.AngularVelocity = new Vector3(0f, 0f, 1f);
        int turns = 0;
        float last = 1f;
        StepActor.On(Scene, () =>
        {
            float roll = bike.AngularVelocity.Z;
            // Counts how often the roll changes direction. Rates below 1e-4 are passed over and
            // don't replace the last one, so that noise around zero isn't taken for trembling.
            turns += MathF.Abs(roll) > 1e-4f && roll * last < 0f ? 1 : 0;
            last = MathF.Abs(roll) > 1e-4f ? roll : last;
        });
        game.Run(5);
        Assert.InRange(turns, 0, 4);
        Assert.Equal(1f, place.Transform.Up.Y, 1e-5f);
        balance.Lean = 20f;
        // 1 N is next to nothing for 250 kg and doesn't disturb the result, but it is a push on a
        // body that has been standing still.
        place.Get<Rigidbody>()!.AddForce(new Vector3(0f, 1f, 0f));
        game.Run(2);
        // When the bike leans by 20 degrees, its up direction has a sideways part of sin 20°,
        // about 0.342.
        Assert.Equal(MathF.Sin(20f * Maths.DegreesToRadians), place.Transform.Up.X, 0.02f);
    }
}
