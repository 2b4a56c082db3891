/*
 * Checks that joints hold bodies together, stop at their limits and survive changes to the bodies
 * they join. The tests build small assemblies from crates, press on them with forces or torques
 * repeated by StepActor, and compare the resting pose with the geometry. Later tests move, switch
 * off or copy jointed objects and expect the same assembly afterwards. A joint without a connected
 * body hangs in the world itself.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class JointTests
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    [Fact]
    public void APendulumHangsOnItsAnchorAndFallsWhenTheJointGoes()
    {
        Rigidbody bob = Scene.Ball(new Vector3(2f, 5f, 0f), 0.2f);
        CharacterJoint joint = bob.Object.Add<CharacterJoint>();
        // The anchor is in the bob's own space, so it lies at (0, 5, 0) in the world, 2 m from the
        // bob; the lowest point of the swing is thus 5 - 2 = 3.
        joint.Anchor = new Vector3(-2f, 0f, 0f);
        (joint.LowestTwist, joint.HighestTwist, joint.Swing, joint.OtherSwing) = (-180f, 180f, 180f, 180f);
        float lowest = 5f;
        for (int i = 0; i < 200; i++)
        {
            game.Frames(1);
            lowest = MathF.Min(lowest, bob.Transform.Position.Y);
            Assert.Equal(2f, Vector3.Distance(bob.Transform.Position, new Vector3(0f, 5f, 0f)), 0.02f);
        }

        Assert.Equal(3f, lowest, 0.1f);
        bob.Damping = 2f;
        // Without the damping it would swing on for long. Removing the joint must then set a
        // resting body falling: undamped it would drop 4.9 m from 3 to about -1.9, and damping
        // makes that less, so the range ends at -2.
        game.RunUntil(() => bob.Velocity == Vector3.Zero);
        Scene.Destroy(joint);
        game.Run(1);
        Assert.InRange(bob.Transform.Position.Y, -2f, 1f);
    }

    /// <summary>Angles are those of the connected bone as seen from the joint's own: a shin bends back, never forward.</summary>
    [Theory]
    [InlineData(10f, 0f, 80f)]
    [InlineData(-10f, 0f, 0f)]
    [InlineData(0f, 10f, 0f)]
    [InlineData(0f, -10f, 0f)]
    public void AKneeBendsOneWayOnly(float backward, float sideward, float expected)
    {
        Rigidbody thigh = Scene.Crate(new Vector3(0f, 3f, 0f), 0.3f), shin = Scene.Crate(new Vector3(0f, 2f, 0f), 0.3f);
        thigh.IsKinematic = true;
        shin.UseGravity = false;
        CharacterJoint knee = shin.Object.Add<CharacterJoint>();
        knee.ConnectedBody = thigh;
        // The knee is at 2.5, half way between the two centres. The force acts at the shin's
        // centre below it and so turns the shin about the knee.
        knee.Anchor = new Vector3(0f, 0.5f, 0f);
        (knee.TwistAxis, knee.SwingAxis) = (Vector3.UnitX, Vector3.UnitZ);
        (knee.LowestTwist, knee.HighestTwist, knee.Swing) = (-80f, 0f, 0f);
        StepActor.On(Scene, () => shin.AddForce(new Vector3(sideward, 0f, -backward)));
        game.Run(4);
        Vector3 down = -shin.Transform.Up;
        // Straight down is (0, -1, 0) and gives 0 degrees. Bent back by 80 it is (0, -cos 80, -sin
        // 80) and gives +80, although the joint's own limit for that is a twist of -80.
        Assert.Equal(expected, MathF.Atan2(-down.Z, -down.Y) * Maths.RadiansToDegrees, 4f);
        Assert.Equal(0f, down.X, 0.05f);
    }

    [Theory]
    [InlineData(1f, 0f, 30f)]
    [InlineData(-1f, 0f, 30f)]
    [InlineData(0f, 1f, 10f)]
    [InlineData(0f, -1f, 10f)]
    public void SwingsEndAtTheirLimits(float aboutSwingAxis, float aboutThird, float expected)
    {
        Rigidbody arm = Scene.Crate(Vector3.Zero, 0.3f);
        arm.UseGravity = false;
        CharacterJoint joint = arm.Object.Add<CharacterJoint>();
        (joint.TwistAxis, joint.SwingAxis, joint.Swing, joint.OtherSwing) = (Vector3.UnitX, Vector3.UnitY, 30f, 10f);
        // The torque has no part about the twist axis X, so the whole angle from the start is
        // swing: 30 about Y, 10 about Z, the same both ways.
        StepActor.On(Scene, () => arm.AddTorque(new Vector3(0f, aboutSwingAxis, aboutThird)));
        game.Run(3);
        Assert.Equal(expected, Rotation.Angle(Quaternion.Identity, arm.Transform.Rotation), 3f);
    }

    [Fact]
    public void ADoorTurnsBetweenItsLimitsAndPassesItsFrame()
    {
        // The frame reaches to x = -0.45 and the door begins at -0.5, so they overlap by 0.05 m.
        // The door could not turn freely if the joined bodies collided.
        Rigidbody frame = Scene.Crate(new Vector3(-0.55f, 1f, 0f), 0.2f), door = Scene.Crate(new Vector3(0f, 1f, 0f));
        frame.IsKinematic = true;
        HingeJoint hinge = door.Object.Add<HingeJoint>();
        hinge.ConnectedBody = frame;
        hinge.Anchor = new Vector3(-0.5f, 0f, 0f);
        (hinge.LowestAngle, hinge.HighestAngle) = (-20f, 90f);
        // The action reads this variable anew when it runs, so changing its sign later turns the
        // same torque round.
        float push = 5f;
        StepActor.On(Scene, () => door.AddTorque(new Vector3(0f, push, 0f)));
        game.Run(3);
        Assert.Equal(90f, door.Transform.EulerAngles.Y, 3f);
        push = -5f;
        game.Run(3);
        // The difference is signed, so a heading given as 340 degrees counts as -20.
        Assert.Equal(-20f, Maths.AngleDifference(0f, door.Transform.EulerAngles.Y), 3f);
        Assert.Equal(1f, door.Transform.Position.Y, 0.02f);
    }

    [Fact]
    public void ASpringCarriesAPlateAndStopsHoldIt()
    {
        Rigidbody plate = Scene.Crate(new Vector3(0f, 2f, 0f));
        plate.Mass = 10f;
        SlideJoint slide = plate.Object.Add<SlideJoint>();
        (slide.LowestPlace, slide.HighestPlace, slide.Spring, slide.SpringDamping) = (-0.3f, 0f, 1000f, 100f);
        // The spring gives way by weight over stiffness: 10 * 9.81 / 1000 = 0.098 m, well above
        // the lower stop at 0.3.
        game.Run(4);
        Assert.Equal(2f - 0.098f, plate.Transform.Position.Y, 0.005f);

        // Slow motion has shorter steps. Who stands on a plate then stays where he is.
        (Scene.Time.Scale, Scene.Time.StepLength) = (0.2f, 0.004f);
        plate.Velocity = new Vector3(0f, 0.5f, 0f);
        game.Run(4);
        Assert.Equal(2f - 0.098f, plate.Transform.Position.Y, 0.005f);
        (Scene.Time.Scale, Scene.Time.StepLength) = (1f, 0.02f);
        game.Run(1);
        Assert.Equal(2f - 0.098f, plate.Transform.Position.Y, 0.005f);
        // Now the spring alone would give way by 60 * 9.81 / 1000 = 0.59 m, so the lower stop
        // holds the plate at 2 - 0.3 = 1.7.
        plate.Mass = 60f;
        game.Run(4);
        Assert.Equal(1.7f, plate.Transform.Position.Y, 0.01f);
        // The push would send the plate off at 500 / 60 = 8.3 m/s if the joint left it any way but
        // up and down.
        plate.AddForce(new Vector3(500f, 0f, 300f), ForceMode.Impulse);
        plate.AddTorque(new Vector3(100f, 100f, 100f), ForceMode.Impulse);
        game.Run(1);
        Assert.Equal(0f, plate.Transform.Position.X, 0.01f);
        Assert.Equal(1f, plate.Transform.Up.Y, 0.001f);
    }

    /// <summary>Bones hang below each other, are led by an animation, switched off and on, and are the same ragdoll afterwards.</summary>
    [Fact]
    public void JointsOutliveWhatHappensToTheirBodies()
    {
        Rigidbody top = Scene.Crate(new Vector3(0f, 10f, 0f), 0.2f, "Top");
        top.IsKinematic = true;
        Rigidbody last = top;
        var chain = new List<Rigidbody>();
        for (int i = 1; i <= 4; i++)
        {
            Rigidbody next = Scene.Crate(new Vector3(i * 0.5f, 10f, 0f), 0.3f, $"Link {i}");
            next.Transform.Parent = last.Transform;
            next.Damping = next.AngularDamping = 1f;
            CharacterJoint joint = next.Object.Add<CharacterJoint>();
            joint.ConnectedBody = last;
            // Links are 0.5 m apart, so this point is half way to the one before. The chain starts
            // out level and has to swing down by 90 degrees, which the limit of 100 allows.
            joint.Anchor = new Vector3(-0.25f, 0f, 0f);
            (joint.LowestTwist, joint.HighestTwist, joint.Swing, joint.OtherSwing) = (-30f, 30f, 100f, 100f);
            // The link becomes the parent and connected body of the next one.
            chain.Add(last = next);
        }

        Hang();
        chain.ForEach(link => link.IsKinematic = true);
        game.Run(0.2);
        // While the links are kinematic, the top is moved by 3 m and up by 2; their joints must
        // fit again once they are free.
        top.Transform.Position = new Vector3(3f, 12f, 0f);
        game.Run(0.2);
        chain.ForEach(link => link.IsKinematic = false);
        Hang();
        top.Object.SetActive(false);
        game.Run(0.2);
        top.Object.SetActive(true);
        Hang();
        // This link has a neighbour on both sides, so its own joint and the one of the link below
        // must both come back.
        chain[1].Object.SetActive(false);
        game.Run(0.2);
        chain[1].Object.SetActive(true);
        Hang();

        void Hang()
        {
            game.Run(6);
            for (int i = 0; i < 4; i++)
            {
                Vector3 place = chain[i].Transform.Position - top.Transform.Position;
                // Heights are taken from the top because it has moved. The first joint is level
                // with it, so the centres hang at -0.25, -0.75, -1.25 and -1.75.
                Assert.Equal((i * -0.5f) - 0.25f, place.Y, 0.3f);
                float gap = Vector3.Distance(
                    chain[i].Transform.ToWorldPoint(new Vector3(-0.25f, 0f, 0f)),
                    (i == 0 ? top : chain[i - 1]).Transform.ToWorldPoint(new Vector3(0.25f, 0f, 0f)));
                Assert.Equal(0f, gap, 0.01f);
            }
        }
    }

    [Fact]
    public void ACopyOfALyingRagdollKeepsItsLimits()
    {
        SceneObject doll = Scene.Create("Doll");
        Rigidbody bone = Scene.Crate(new Vector3(0f, 5f, 0f), 0.3f), other = Scene.Crate(new Vector3(1f, 5f, 0f), 0.3f, "Other");
        bone.Transform.Parent = doll.Transform;
        other.Transform.Parent = doll.Transform;
        other.Object.Add<FixedJoint>().ConnectedBody = bone;
        // The copy is made before the game has run at all, then raised by 3 m, so its joint has to
        // hold from wherever it ends up.
        SceneObject copy = Scene.Copy(doll);
        copy.Transform.Position += new Vector3(0f, 3f, 0f);
        Scene.Floor();
        game.Run(3);
        Transform own = copy.Transform.Child(0), held = copy.Transform.Child(1);
        Assert.Equal(1f, Vector3.Distance(own.Position, held.Position), 0.02f);
        // The copied joint must lead to the bone inside the copy; if it led to the first doll's
        // bone, the two dolls would be tied together.
        Assert.Same(own.Get<Rigidbody>(), held.Get<FixedJoint>()!.ConnectedBody);
    }

    /// <summary>A gate that hangs on nothing but its place, in a row of them made from the first.</summary>
    [Fact]
    public void ACopyOfWhatHangsInTheWorldHangsWhereItWasPut()
    {
        Rigidbody gate = Scene.Crate(new Vector3(0f, 5f, 0f));
        gate.Object.Add<HingeJoint>().Anchor = new Vector3(-0.5f, 0f, 0f);
        // The first gate's hinge takes hold at x = -0.5 in the world before the copy is made. The
        // copy needs its own point at 3.5, or it would be dragged towards the first.
        game.Run(0.2);
        SceneObject copy = Scene.Copy(gate.Object, new Vector3(4f, 5f, 0f), Quaternion.Identity);
        game.Run(1);
        Assert.Equal(new Vector3(4f, 5f, 0f), copy.Transform.Position, (one, other) => Vector3.Distance(one, other) < 0.02f);
    }
}
