/*
 * Puts a guard's body into the player's hands, or into the grip of a power, and checks how that
 * body behaves while it is held. The constructor loads the scene, switches grabbing on, stops the
 * guard's patrol and places the player. xUnit makes a new instance per test, so no test sees a
 * body that another has knocked over, and Dispose ends that game. The tests then grab, let game
 * time run and read the ragdoll's state or the positions of its limbs.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Somebody else's body in one's hands.</summary>
public sealed class HeldPeopleTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("guard");
    private readonly grabObjects hands;
    private readonly SceneObject guard;

    public HeldPeopleTests()
    {
        game.Run(0.3);
        hands = game.Get<grabObjects>("Game/Players/Player 1/Character");
        hands.grabObjectsEnabled = true;
        guard = game["Guard"];
        // On patrol he could walk out of reach before a test takes him.
        game.Get<AIPatrolSystem>("Guard").Enabled = false;
        hands.Transform.Position = new Vector3(0f, 0f, -1.5f);
        game.Frames(2);
    }

    public void Dispose() => game.Dispose();

    /// <summary>Where hands may take enemies, they take those on their feet, too.</summary>
    [Fact]
    public void ALivingGuardCanBeTaken()
    {
        hands.ableToGrabTags.Add("enemy");
        hands.grabCurrenObject(guard);
        game.Run(0.5);
        Assert.True(hands.isGrabbedObject());
        Assert.Equal(ragdollActivator.healthState.fallen, guard.Get<ragdollActivator>()!.playerState);
        hands.dropObject();
        game.RunUntil(() => guard.Get<ragdollActivator>()!.canMove, 15);
    }

    /// <summary>They hang there by the hips, as in hands.</summary>
    [Fact]
    public void APowerThatLiftsPeopleLiftsThemOffTheirFeet()
    {
        otherPowers powers = hands.Get<otherPowers>()!;
        powers.settings.ableToGrabTags.Add("enemy");
        powers.grabCloseObjects();
        game.Run(1.3);
        Assert.True(powers.carryingObjects);
        Assert.Equal(ragdollActivator.healthState.fallen, guard.Get<ragdollActivator>()!.playerState);
        // "Fallen" would also fit a man lying on the floor, so the height of his hips has to show
        // that he was lifted.
        Assert.True(guard.Get<ragdollActivator>()!.getRootMotion()!.Position.Y > 1.2f);
        powers.dropObjects();
        game.RunUntil(() => guard.Get<ragdollActivator>()!.canMove, 15);
    }

    /// <summary>He neither lies stiff in the hands nor turns through whoever carries him.</summary>
    [Fact]
    public void WhoeverIsCarriedHangsThereLimpAndCalm()
    {
        ragdollActivator body = guard.Get<ragdollActivator>()!;
        body.pushCharacter(new Vector3(0f, 0f, 2f));
        game.Run(1.5);
        Transform hips = body.getRootMotion()!;
        // OnPlane drops the height, so the carrier stands on the floor 0.8 behind the hips: hips
        // at (1, 0.2, 3) put him at (1, 0, 2.2).
        hands.Transform.Position = hips.Position.OnPlane(Vector3.UnitY) - new Vector3(0f, 0f, 0.8f);
        game.Run(0.3);
        hands.addCurrentPhysicalObjectToGrabFound(hips.Object);
        hands.grabCurrenObject(hips.Object);
        game.Run(1.5);
        Assert.True(hands.isCarryingPhysicalObject());
        // Fifteen looks, 0.2 seconds apart, cover three seconds, so a body that swings or slowly
        // turns is caught on the way.
        for (int i = 0; i < 15; i++)
        {
            game.Run(0.2);
            Vector3 length = hands.Transform.ToLocalDirection(body.headTransform!.Position - hips.Position);
            // Seen from the carrier, the line from hips to head must run sideways: 0.5 across
            // allows at most 0.2 forwards or back, about 22 degrees.
            Assert.InRange(MathF.Abs(length.Z / length.X), 0f, 0.4f);
            foreach (Transform end in new[] { body.headTransform, body.leftFootTransform!, body.rightFootTransform! })
            {
                // Head and feet hang lower than the hips without touching the floor, and the next
                // check keeps them in front of the carrier.
                Assert.InRange(end.Position.Y, 0.1f, hips.Position.Y - 0.1f);
                Assert.True(hands.Transform.ToLocalPoint(end.Position).Z > 0.1f);
            }
        }
    }

    /// <summary>They go along with the hips.</summary>
    [Fact]
    public void ABodyWithStiffPartsStaysInTheHands()
    {
        guard.Get<health>()!.killCharacter();
        game.Run(2);
        ragdollActivator body = guard.Get<ragdollActivator>()!;
        SceneObject hips = body.getRootMotion()!.Object;
        grabPhysicalObjectSystem burden = hips.GetInChildren<grabPhysicalObjectSystem>()!;
        burden.setExtraListKinematic = true;
        // Kinematic parts don't yield to the pull of joints, so chest and head could hold the body
        // back if they were not moved along.
        burden.extraListKinematic = [hips.Find("Spine/Chest")!.Get<Rigidbody>()!, body.headTransform!.Get<Rigidbody>()!];
        hands.Transform.Position = hips.Transform.Position.OnPlane(Vector3.UnitY) - new Vector3(0f, 0f, 0.8f);
        game.Run(0.3);
        hands.addCurrentPhysicalObjectToGrabFound(hips);
        hands.grabCurrenObject(hips);
        game.Run(1.5);
        game.Hold(2, KeyCode.W);
        Assert.True(hands.isCarryingPhysicalObject());
        // He started 0.8 from the hips and has walked for two seconds; a body left behind would be
        // out of this range.
        Assert.InRange(Vector3.Distance(hips.Transform.Position, hands.Transform.Position), 0f, 1.8f);
    }
}
