/*
 * Drives a loaded scene with key presses and simulated time, and checks how the player's body,
 * view, weapon and colour follow when his gravity changes. The constructor loads the scene,
 * fetches the player and his gravity component for the tests to share, and runs one second before
 * any test begins. xUnit builds a new instance for each test case, so no case inherits the gravity
 * that another left behind. A test then taps keys or calls the gravity component directly, lets
 * time pass, and asserts on the resulting state.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The player's power over his own gravity, with the keys that he presses.</summary>
public sealed class GravityPowerTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("gravity-power");
    private readonly playerController player;
    private readonly gravitySystem gravity;

    public GravityPowerTests()
    {
        player = game.Get<playerController>("Game/Players/Player 1/Character");
        gravity = player.Get<gravitySystem>()!;
        game.Run(1);
    }

    public void Dispose() => game.Dispose();

    /// <summary>He can't call himself down any more.</summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(2)]
    public void WhoeverHoversComesDownWhenThePowerIsTaken(double seconds)
    {
        game.Tap(KeyCode.Y);
        game.Run(seconds);
        // The lower bound proves that he has left the floor after only 0.3 s; otherwise the
        // landing below would also pass for someone who never rose.
        Assert.InRange(player.Transform.Position.Y, 0.8f, 5f);
        gravity.setGravityPowerEnabledState(false);
        game.RunUntil(() => player.playerOnGround, 3);
        // He walks before his height is read, so that a remnant of the hover that shows only in
        // movement is caught too.
        game.Hold(0.8, KeyCode.W);
        Assert.Equal(0f, player.Transform.Position.Y, 0.05f);
    }

    /// <summary>Until he landed somewhere, which may be never.</summary>
    [Fact]
    public void WhoFallsIntoAPlaceWithoutWeightSeesAStillPicture()
    {
        playerCamera eyes = player.getPlayerCameraManager()!;
        player.Transform.Position = new Vector3(0f, 3f, 0f);
        player.Get<Rigidbody>()!.Velocity = new Vector3(0f, -20f, 0f);
        // The shaking has to begin first, or the last assertion would prove nothing. From height 3
        // at 20 units a second, 0.1 s costs about 2 units, so he is still above the floor at 0
        // when his weight goes.
        game.RunUntil(eyes.isCameraShaking, 0.1);
        gravity.setZeroGravityModeOnState(true);
        player.Get<Rigidbody>()!.Velocity = Vector3.Zero;
        game.Frames(3);
        Assert.False(eyes.isCameraShaking());
    }

    /// <summary>All of him, without a list of his materials.</summary>
    [Fact]
    public void WhoseDownIsHisOwnHasAnotherColour()
    {
        Renderer figure = player.characterMeshGameObject!.Get<SkinnedRenderer>()!;
        gravity.setNormal(Vector3.UnitX);
        game.Run(1.2);
        // Only the red channel is compared, here with the power's colour and below with the plain
        // value 1, so powerColor.R must differ clearly from 1 for the two checks to tell the
        // states apart.
        Assert.All(figure.Materials, material => Assert.Equal(gravity.powerColor.R, material.Colour.R, 0.05f));
        gravity.setNormal(Vector3.UnitY);
        game.Run(1.2);
        Assert.All(figure.Materials, static material => Assert.Equal(1f, material.Colour.R, 0.05f));
    }

    [Fact]
    public void LiftsOffFliesToTheCeilingWalksThereAndComesBack()
    {
        // A zone is no ceiling.
        game.Scene.Create("Zone", player.Transform.Position + (Vector3.UnitY * 2.5f))
            .Add<BoxCollider>(static zone => (zone.IsTrigger, zone.Size) = (true, new Vector3(2f, 0.4f, 2f)));
        // The trigger box is 0.4 thick and centred 2.5 above him, so it fills about 2.3 to 2.7 and
        // the rise to 3 leads straight through it.
        game.Tap(KeyCode.Y);
        game.Run(0.75);
        Assert.Equal(3f, player.Transform.Position.Y, 0.25f);
        game.Run(2);
        Assert.Equal(3.3f, player.Transform.Position.Y, 0.4f);
        Assert.True(game["Game/Players/Player 1/HUD/Flight Mark"].IsActive);

        // A negative angle looks up. The second Y sends him where he looks, which is now the
        // ceiling at height 12 and not a wall.
        player.playerCameraManager!.setLookAngleValue(new Vector2(0f, -60f));
        game.Run(0.1);
        game.Tap(KeyCode.Y);
        game.RunUntil(() => player.playerOnGround, 4);
        game.Run(0.5);
        Assert.Equal(12f, player.Transform.Position.Y, 0.03f);
        Assert.Equal(-1f, gravity.currentNormal.Y, 0.001f);
        Vector3 start = player.Transform.Position;
        game.Hold(1, KeyCode.W);
        Assert.True(Vector3.Distance(start, player.Transform.Position) > 2f, "it can't walk there");
        // The same height as before the walk shows that he moved along the ceiling instead of
        // dropping from it.
        Assert.Equal(12f, player.Transform.Position.Y, 0.03f);

        game.Tap(KeyCode.L);
        // Just after the key he may still count as standing on the ceiling, and the wait for the
        // ground would then end at once.
        game.Run(0.7);
        game.RunUntil(() => player.playerOnGround, 4);
        game.Run(0.3);
        Assert.Equal(0f, player.Transform.Position.Y, 0.03f);
        Assert.True(Maths.Angle(player.Transform.Up, Vector3.UnitY) < 0.1f);
        Assert.True(gravity.isUsingRegularGravity());
    }

    /// <summary>In flight others take the body over: it must be solid, heavy and upright for them.</summary>
    [Fact]
    public void AStoppedFlightLeavesNothingBehind()
    {
        gravity.gravityCenterCollider = player.Object.Add<SphereCollider>(
            ball => (ball.Centre, ball.Radius) = (new Vector3(0f, 0.9f, 0f), 0.4f));
        gravity.gravityCenterCollider.Enabled = false;
        // Normalised, this is about (-0.89, 0.45, 0): it points upwards, so the flight takes him
        // off the floor.
        gravity.changeOnTrigger(Vector3.Normalize(new Vector3(-1f, 0.5f, 0f)), Vector3.UnitZ);
        game.Run(0.3);
        // The flight has made the capsule a trigger. Checking that first shows that the False
        // below is a restored value and not one that never changed.
        Assert.True(player.capsule!.IsTrigger);
        gravity.stopGravityPower();
        Assert.False(player.capsule.IsTrigger);
        // No time has passed since the stop, so capsule and normal must be back within that call;
        // only the body gets time to fall and straighten.
        Assert.Equal(Vector3.UnitY, gravity.currentNormal);
        game.RunUntil(() => player.playerOnGround, 4);
        game.Run(0.2);
        Assert.Equal(0f, player.Transform.Position.Y, 0.03f);
        Assert.Equal(Vector3.UnitY, player.Transform.Up);
    }

    [Fact]
    public void AWeaponInTheHandsIsPutAwayForItAndComesBack()
    {
        playerWeaponsManager weapons = player.weaponsManager!;
        game.Tap(KeyCode.H);
        game.RunUntil(weapons.isUsingWeapons);
        game.Run(1);
        game.Tap(KeyCode.Y);
        game.Run(1);
        // He must be in the air here, or the later wait for the ground would be met before he came
        // back.
        Assert.False(player.playerOnGround);
        Assert.False(weapons.isUsingWeapons());
        game.Tap(KeyCode.L);
        game.RunUntil(() => player.playerOnGround);
        game.RunUntil(weapons.isUsingWeapons);
    }

    [Fact]
    public void WhoeverIsTurnedInFlightFliesOnAfterTheTurn()
    {
        player.Transform.Position = new Vector3(0f, 6f, 0f);
        // Z lies across both the old down and the new one, so neither gravity adds to these 3
        // units a second or takes from them. A loss could only come from the turn.
        player.mainRigidbody!.Velocity = new Vector3(0f, 0f, 3f);
        gravity.changeGravityDirectionDirectly(Vector3.UnitX, preserveVelocity: true);
        game.RunUntil(() => !gravity.rotating, 2);
        game.Frames(2);
        Assert.True(player.mainRigidbody.Velocity.Z > 2f, $"{player.mainRigidbody.Velocity}");
    }

    /// <summary>A zone hung him on something that moves. A short leap keeps him there, a long one doesn't.</summary>
    [Fact]
    public void WhoeverLeapsOffWhatCarriesHimIsSoonLeftBehind()
    {
        SceneObject ship = game.Scene.Create("Ship");
        player.Transform.Position = new Vector3(0f, 8f, 0f);
        game.Frames(1);
        gravity.addParent(ship);
        game.Run(0.3);
        Assert.True(player.Transform.IsAtOrBelow(ship.Transform));
        game.Run(0.4);
        // He is still in the air after 0.7 s, so it was the time without ground that parted him
        // from the ship, not a landing.
        Assert.False(player.playerOnGround || player.Transform.IsAtOrBelow(ship.Transform));
    }

    /// <summary>The open side of the hall leads nowhere.</summary>
    [Fact]
    public void WhoeverFliesOutOfTheLevelComesDownAgain()
    {
        gravity.changeOnTrigger(-Vector3.UnitZ, Vector3.UnitX);
        game.Run(0.5);
        Assert.False(player.playerOnGround);
        // No key is pressed and no method is called to bring him back; the return to regular
        // gravity has to come by itself.
        game.RunUntil(() => player.playerOnGround, 20);
        Assert.True(gravity.isUsingRegularGravity());
    }

    /// <summary>Legs that stand still don't hold him there.</summary>
    [Fact]
    public void WhoLooksThroughHisOwnEyesFliesToAWallToo()
    {
        game.Tap(KeyCode.V);
        game.Tap(KeyCode.Y);
        game.Run(1.5);
        game.Tap(KeyCode.Y);
        game.RunUntil(() => player.playerOnGround && !gravity.powerActivated, 6);
        game.Run(1);
        // A normal without a Y part means a wall: the floor would give 1 and the ceiling -1.
        Assert.Equal(0f, gravity.currentNormal.Y, 0.01f);
    }

    /// <summary>Without hovering first, with the view as it is at the beginning: the ground that one leaves is no goal.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(90f)]
    [InlineData(300f)]
    public void FromTheGroundOneFliesToAWallAndLeavesBehindWhatOneHeld(float turn)
    {
        SceneObject crate = game.Scene.Copy(
            game.Scene.Templates.Find("crate")!, player.Transform.Position + new Vector3(0f, 0.5f, 1.5f), Quaternion.Identity);
        game.Run(0.5);
        game.Tap(KeyCode.G);
        game.Run(0.7);
        // The crate must really be in his hands, or finding it dropped after the start would mean
        // nothing.
        Assert.NotNull(heldThing.Of(crate));
        // With the lift switched off, a single Y starts the flight from the floor, where the other
        // tests need a second one.
        gravity.liftToSearchEnabled = false;
        player.playerCameraManager!.Transform.Rotation = Rotation.Euler(0f, turn, 0f);
        game.Run(0.2);
        game.Tap(KeyCode.Y);
        game.Run(0.1);
        Assert.Null(heldThing.Of(crate));
        // He starts on the ground, so playerOnGround alone could be true before he has left it.
        // The power must have ended as well.
        game.RunUntil(() => player.playerOnGround && !gravity.powerActivated, 6);
        game.Run(1);
        Assert.Equal(0f, gravity.currentNormal.Y, 0.01f);
    }

    /// <summary>What changes nothing keeps nothing for the next turn, seconds later.</summary>
    [Fact]
    public void AChangeToTheGravityInForceFlingsNobody()
    {
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        // UnitY is already his up, so this call turns nothing, though he is running and asks for
        // his speed to be kept.
        gravity.changeGravityDirectionDirectly(Vector3.UnitY, preserveVelocity: true);
        game.Scene.Input.Release(KeyCode.W);
        game.Run(2);
        gravity.checkRotateToSurface(Vector3.UnitX, 0f);
        game.Run(0.7);
        // Falling along X is expected after this turn and is left out. Running speed kept from the
        // earlier call would show across X, where less than 0.5 is allowed.
        Assert.InRange(player.Get<Rigidbody>()!.Velocity.OnPlane(Vector3.UnitX).Length(), 0f, 0.5f);
    }
}
