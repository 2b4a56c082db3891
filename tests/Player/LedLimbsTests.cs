/*
 * Measures where the bones of the animated figure are when hands are led to a target, instead of
 * trusting the flags of the IKSystem. The constructor loads a room and sets the body down, Place
 * hangs target points on it, and Bone, Ahead and Lean read the result. Most tests set a target,
 * let the game run, compare, then take the target away and check that the hand leaves it. A target
 * takes effect only as frames pass, so a Run stands between each change and its check.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever needs hands or feet gets them: powers, seats, carried things, and the air.</summary>
public sealed class LedLimbsTests : IDisposable
{
    /// <summary>
    /// Metres by which a led bone may miss its target.
    /// </summary>
    private const float Near = 0.03f;

    /// <summary>
    /// xUnit makes a new instance for each test case, so none sees the body as another left it.
    /// </summary>
    private readonly TestGame game = TestGame.Load("on-foot");
    private readonly IKSystem body;

    public LedLimbsTests()
    {
        game.Run(0.5);
        body = game.Get<IKSystem>("Game/Players/Player 1/Character");
        // Moved before anything is placed, since the targets and the wall are worked out from
        // where the body stands.
        body.Transform.Position = new Vector3(-20f, 0f, -35f);
        game.Run(0.5);
    }

    /// <summary>Whether the wall stands before the stretched hand or the hand would be behind it.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(0.55f)]
    public void AHandThatAimsStaysBeforeTheWall(float distance)
    {
        // The base is 0.1 m before the body and turned by 90 degrees, so the reach of 0.5 points
        // ahead: the hand is to end 0.6 m before the body.
        body.leftHandIKPos = body.rightHandIKPos = Place("Reach", new Vector3(0.2f, 1.35f, 0.1f), Rotation.Euler(90f, 0f, 0f), reach: 0.5f);
        body.currentHandIKPos = Place("Hand", new Vector3(0.2f, 1.35f, 0.1f), Rotation.Euler(90f, 0f, 0f), reach: 0.5f);
        body.changeArmSide(true);
        body.changeArmState(1f);
        game.Run(1);
        float free = Ahead(HumanBone.RightHand);
        // Measured without a wall first; otherwise an arm that never stretches would pass the
        // check below.
        Assert.InRange(free, 0.5f, 0.65f);

        // Half the thickness, 0.05, is added to the centre, so the near face is at 0.1 + distance:
        // at 0.4 in the first case, short of the target, and at 0.65 in the second, just past it.
        SceneObject wall = game.Scene.Create("Wall", body.Transform.ToWorldPoint(new Vector3(0f, 1f, 0.1f + distance + 0.05f)));
        wall.Transform.Rotation = body.Transform.Rotation;
        wall.Add<BoxCollider>().Size = new Vector3(3f, 3f, 0.1f);
        game.Run(1);
        Assert.InRange(Ahead(HumanBone.RightHand), 0.1f, 0.1f + distance + Near);
        body.changeArmState(0f);
        game.Run(1);
        Assert.False(body.getUsingHands());
    }

    [Fact]
    public void HandsLieOnTheWheelAndTheBodyInItsSeat()
    {
        Transform seat = game.Scene.Create("Seat", new Vector3(-10f, 1f, -30f)).Transform;
        SceneObject wheel = game.Scene.Create("Wheel", seat.Position + new Vector3(0.2f, 0.65f, 0.4f));
        // As a child of the seat the wheel travels with it, and only the seat needs to be moved
        // below.
        wheel.Transform.SetParent(seat, keepPose: true);
        body.setDrivingState(true, new IKDrivingSystem.IKDrivingInformation
        {
            vehicleSeatInfo = { seatTransform = seat },
            IKDrivingPos = [new IKDrivingSystem.IKDrivingPositions { limb = IkGoal.RightHand, position = wheel.Transform }],
        });
        game.Run(0.5);
        for (int frame = 0; frame < 20; frame++)
        {
            // 0.2 m per frame is far more than the tolerance, so a hand that follows even one
            // frame late is found out.
            seat.Position += new Vector3(0.2f, 0f, 0f);
            game.Frames(1);
            Assert.Equal(0f, Vector3.Distance(wheel.Transform.Position, Bone(HumanBone.RightHand)), Near);
        }

        Assert.Equal(0f, Vector3.Distance(seat.Position, body.Transform.Position), Near);
        body.setDrivingState(false, null);
        game.Run(0.5);
        // Near the wheel it would still be led, for the usual pose doesn't reach there.
        Assert.True(Vector3.Distance(wheel.Transform.Position, Bone(HumanBone.RightHand)) > 0.1f);
    }

    [Fact]
    public void HandsHoldWhatIsCarried()
    {
        // With a reach of 0 the point is the base itself, 0.4 m ahead and 1.1 m up.
        Transform box = Place("Box", new Vector3(0.15f, 1.1f, 0.4f), Quaternion.Identity, reach: 0f);
        body.setGrabedObjectState(
            true, true, [new grabObjects.handInfo { IKGoal = IkGoal.RightHand, useHand = true, handTransform = box }]);
        game.Run(0.5);
        Assert.True(body.getUsingHands());
        Assert.Equal(0f, Vector3.Distance(box.Position, Bone(HumanBone.RightHand)), Near);
        body.setGrabedObjectState(false, false, null);
        game.Run(0.5);
        Assert.True(Vector3.Distance(box.Position, Bone(HumanBone.RightHand)) > 0.1f);
    }

    /// <summary>Without gravity the limbs drift, a push leans the body, and landing puts it upright again.</summary>
    [Fact]
    public void AFloatingBodyDriftsAndLeansAndLandsUpright()
    {
        playerController player = body.playerControllerManager!;
        // Lifted clear of the ground first, so that the feet don't touch while he floats.
        player.Transform.Position += Vector3.UnitY * 2f;
        player.setZeroGravityModeOnState(true);
        game.Run(3);
        // Begin at the opposite extremes, so the first frame sets both.
        float lowest = float.MaxValue, highest = float.MinValue;
        for (int frame = 0; frame < 400; frame++)
        {
            game.Frames(1);
            float height = body.Transform.ToLocalPoint(Bone(HumanBone.LeftHand)).Y;
            (lowest, highest) = (MathF.Min(lowest, height), MathF.Max(highest, height));
        }

        // Less than 5 cm would be a stiff hand, more than 30 cm a flailing one.
        Assert.InRange(highest - lowest, 0.05f, 0.3f);
        Assert.InRange(Lean(), 0f, 6f);
        game.Scene.Input.Press(KeyCode.D);
        game.Run(1.5);
        // Read while the key is still down, as the lean belongs to the push.
        Assert.InRange(Lean(), 8f, 30f);
        game.Scene.Input.Release(KeyCode.D);
        player.setZeroGravityModeOnState(false);
        game.RunUntil(() => player.playerOnGround, 5);
        game.Run(2.5);
        Assert.InRange(Lean(), 0f, 6f);
    }

    public void Dispose() => game.Dispose();

    private Vector3 Bone(HumanBone bone) => body.animator!.Bone(bone)!.Position;

    private float Ahead(HumanBone bone) => body.Transform.ToLocalPoint(Bone(bone)).Z;

    /// <summary>Degrees to the side.</summary>
    private float Lean()
    {
        // From hips to neck in the body's own space, so its heading doesn't matter. A neck 0.1
        // aside and 0.5 above gives atan(0.2), about 11 degrees, to either side alike.
        Vector3 spine = body.Transform.ToLocalPoint(Bone(HumanBone.Neck)) - body.Transform.ToLocalPoint(Bone(HumanBone.Hips));
        return MathF.Abs(MathF.Atan2(spine.X, spine.Y)) * 180f / MathF.PI;
    }

    /// <summary>A point on the body. Turned, its height in its parent is how far it is before the body.</summary>
    private Transform Place(string name, Vector3 at, Quaternion turned, float reach)
    {
        SceneObject parent = game.Scene.Create($"{name} Base"), point = game.Scene.Create(name);
        // Without keeping the pose, so that the local values set afterwards are what counts. The
        // base carries place and turn, the point just the reach.
        parent.Transform.SetParent(body.Transform, keepPose: false);
        parent.Transform.LocalPosition = at;
        parent.Transform.LocalRotation = turned;
        point.Transform.SetParent(parent.Transform, keepPose: false);
        point.Transform.LocalPosition = new Vector3(0f, reach, 0f);
        return point.Transform;
    }
}
