/*
 * Checks that death, in whatever view or state it comes, shows a sensible picture while the player
 * lies there and gives him his usual view back afterwards. The tests bring the camera into some
 * state, kill the character through his health and let the game run; where he returns, they press
 * the button on the death page. Most use the room loaded for the class, and those that need other
 * things load a game of their own. The usual distance or field of view is measured before anything
 * changes and compared at the end.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever comes back after death sees as he usually does.</summary>
public sealed class ViewAfterDeathTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("gravity-power");
    private readonly playerController hero;
    private readonly playerCamera rig;

    public ViewAfterDeathTests()
    {
        game.Run(0.3);
        hero = game.Get<playerController>("Game/Players/Player 1/Character");
        rig = hero.getPlayerCameraManager()!;
    }

    /// <summary>
    /// About 0 in first person, where the camera sits in the pivot, and the length of the camera's
    /// arm in third person.
    /// </summary>
    private float Distance => Vector3.Distance(rig.mainCamera!.Transform.Position, rig.getPivotCameraTransform()!.Position);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0f)]
    [InlineData(3f)]
    public void WhoDiesInFirstPersonGetsHisThirdPersonBack(float height)
    {
        float usual = Distance;
        game.Tap(KeyCode.V);
        game.Run(0.5);
        // With a height of 3 he dies in the air and falls, with 0 on the ground.
        hero.Transform.Position += Vector3.UnitY * height;
        DieAndComeBack();
        Assert.True(rig.isFirstPersonActive());
        Assert.Equal(0f, Distance, 0.05f);
        // Back to third person: the arm has to be as long as before, so dying in first person must
        // not have overwritten it.
        game.Tap(KeyCode.V);
        game.Run(1);
        Assert.Equal(usual, Distance, 0.05f);
    }

    /// <summary>What he reads lets go of his head as he dies, and his eyes fall with him.</summary>
    [Theory]
    [InlineData(KeyCode.BackQuote)]
    [InlineData(KeyCode.U)]
    [InlineData(KeyCode.N)]
    public void WhoDiesWhileHeReadsInFirstPersonSeesTheFloor(KeyCode opens)
    {
        using TestGame other = TestGame.Load("attachments");
        other.Run(0.3);
        playerController who = other.Get<playerController>("Game/Players/Player 1/Character");
        other.Tap(KeyCode.V);
        other.Run(0.5);
        other.Tap(KeyCode.Alpha1);
        other.Run(1.5);
        other.Tap(opens);
        other.Run(1);
        who.Get<health>()!.killCharacter();
        other.Run(1);
        Vector3 eye = who.getPlayerCameraManager()!.mainCamera!.Transform.Position;
        // The eye has to be within 0.2 metres of a point 0.3 above the character's place, which is
        // close to the floor.
        Assert.InRange(Vector3.Distance(eye, who.Transform.Position + (Vector3.UnitY * 0.3f)), 0f, 0.2f);
    }

    /// <summary>Also on a ferry that goes on, and whatever he was using.</summary>
    [Theory]
    [InlineData("is busy: device")]
    [InlineData("rides a ferry")]
    public void WhoDiesInFirstPersonSeesTheFloorHeLiesOn(string doing)
    {
        Moment moment = Moments.Find(doing);
        using TestGame other = TestGame.Load(moment.Room);
        other.Run(0.3);
        playerController who = other.Get<playerController>("Game/Players/Player 1/Character");
        other.Tap(KeyCode.V);
        other.Run(0.6);
        moment.Begin(other);
        other.Run(0.8);
        // Without this the test could pass although he was never on the ferry or at the device.
        Assert.True(moment.IsIn(who));
        who.Get<health>()!.killCharacter();
        other.Run(2.5);
        Vector3 eye = who.getPlayerCameraManager()!.mainCamera!.Transform.Position;
        // Measured from the body and not from where he died, because a ferry carries him on in the
        // meantime.
        Vector3 body = who.Get<ragdollActivator>()!.rootMotion!.Position;
        Assert.InRange(Vector3.Distance(eye, body), 0f, 1.5f);
    }

    /// <summary>The picture is at the checkpoint with him, and doesn't slide there from where his body lay.</summary>
    [Fact]
    public void WhoeverGoesOnElsewhereIsInThePictureAtOnce()
    {
        using TestGame other = TestGame.Load("checkpoints");
        other.Run(0.5);
        playerController who = other.Get<playerController>("Game/Players/Player 1/Character");
        Transform eye = who.getPlayerCameraManager()!.mainCamera!.Transform;
        float usual = Vector3.Distance(eye.Position, who.Transform.Position);
        // He walks away from where he started, so that the body and the place where he goes on are
        // apart.
        other.Hold(1.5, KeyCode.W);
        who.Get<health>()!.killCharacter();
        other.Run(0.5);
        // Throws the limbs aside, so the body ends up still farther from the checkpoint and a
        // camera that slides back from it would be noticed.
        who.Get<ragdollActivator>()!.rigidbodyBodyParts.ForEach(static limb => limb.Velocity = new Vector3(12f, 5f, 0f));
        other.Run(5);
        Hand.Click(other, "Game/Players/Player 1/HUD/Death Screen/Panel/Go On");
        // Two frames only: a camera that glides to the checkpoint would still be on its way.
        other.Frames(2);
        Assert.InRange(Vector3.Distance(eye.Position, who.Transform.Position), usual - 1f, usual + 0.5f);
    }

    /// <summary>Before he is up again, a camera in the level shows him, and lets him go.</summary>
    [Fact]
    public void WhoLiesThereInFirstPersonGetsItBackFromTheLevelsView()
    {
        game.Tap(KeyCode.V);
        game.Run(0.5);
        hero.Get<health>()!.killCharacter();
        game.Run(1);
        Transform eye = game.Scene.Create("Eye", new Vector3(1f, 4f, -8f)).Transform;
        // One transform serves as axis, position and pivot, so this view stands still at a single
        // point.
        var view = new lockedCameraSystem.cameraAxis { axis = eye, cameraPosition = eye, lockedCameraPivot = eye };
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, view);
        game.Run(0.7);
        // Set free while he still lies there, so first person has to come back through getting up,
        // not before his death.
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.free, view);
        game.Run(1);
        hero.Get<ragdollActivator>()!.getUp();
        game.Run(3);
        Assert.True(rig.isFirstPersonActive());
        Assert.Equal(0f, Distance, 0.05f);
        Assert.Equal(65f, rig.mainCamera!.FieldOfView);
    }

    /// <summary>The camera lies behind the one who looked up: where he fell, that would be below the ground.</summary>
    [Fact]
    public void WhoDiesLookingUpDoesNotSeeTheLandFromBelow()
    {
        game.Scene.Input.MoveMouseBy(new Vector2(0f, 600f));
        game.Run(0.3);
        // Looking up is negative here. The check makes sure that the pull was enough for the case
        // to arise.
        Assert.True(rig.lookAngle.Y < -40f);
        hero.Get<health>()!.killCharacter();
        // Looks at each frame, as the camera might dip below the ground only for a moment during
        // the fall.
        for (int i = 0; i < 150; i++)
        {
            game.Frames(1);
            Assert.True(rig.mainCamera!.Transform.Position.Y > 0.03f, $"the camera is at {rig.mainCamera.Transform.Position}");
        }
    }

    [Theory]
    [InlineData(KeyCode.Z)]
    [InlineData(KeyCode.B)]
    public void WhoDiesZoomedInOrFarAwaySeesAsUsualAfterwards(KeyCode key)
    {
        (float distance, float field) = (Distance, rig.mainCamera!.FieldOfView);
        game.Tap(key);
        game.Run(1);
        // Tuples differ as soon as one of their parts does, so this holds for a key that changes
        // the distance as well as for one that changes the field of view.
        Assert.NotEqual((distance, field), (Distance, rig.mainCamera.FieldOfView));
        DieAndComeBack();
        Assert.Equal(distance, Distance, 0.05f);
        Assert.Equal(field, rig.mainCamera.FieldOfView, 0.1f);
    }

    /// <summary>Whoever lies on the ground doesn't hold time, and his death page comes as soon as ever.</summary>
    [Fact]
    public void DeathInSlowMotionTakesNoLonger()
    {
        hero.Get<timeBullet>()!.activateTime();
        Assert.Equal(0.1f, game.Scene.Time.Scale);
        hero.Get<health>()!.killCharacter();
        game.Run(0.5);
        // The same input that ends slow motion for the living has to work for the dead, or time
        // would stay at a tenth.
        hero.Get<timeBullet>()!.inputActivateBulletTime();
        Assert.Equal(1f, game.Scene.Time.Scale);
        game.RunUntil(() => hero.Get<ragdollActivator>()!.deadMenuTimer <= 0f, 5);
    }

    /// <summary>
    /// Waits for the death page, presses its button and returns when he can move again. The last
    /// 1.5 seconds let the view settle, as the callers measure it right away.
    /// </summary>
    private void DieAndComeBack()
    {
        hero.Get<health>()!.killCharacter();
        game.Run(5);
        Hand.Click(game, "Game/Players/Player 1/HUD/Death Screen/Panel/Go On");
        game.RunUntil(() => hero.canMove);
        game.Run(1.5);
    }
}
