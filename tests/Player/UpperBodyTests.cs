/*
 * Checks how chest, spine and the points that carry weapons and powers follow an aim, and how they
 * return. The tests place a target or an eye by hand, switch the upper body on, let the game run
 * until it has settled and read the angles. Chest angles are measured within the character's own
 * frame, so a turn of the whole body doesn't count. The last test aims a real rifle in a level of
 * its own and watches the way back frame by frame.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class UpperBodyTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>
    /// xUnit makes a new instance for each test and each row of data, so no pose or setting is left
    /// over from another one.
    /// </summary>
    private readonly TestGame game = TestGame.Load("things-to-use");

    public void Dispose() => game.Dispose();

    private Transform Chest => game.Get<Animator>($"{Player}/Character").Bone(HumanBone.Chest)!;

    /// <summary>A target 60 degrees to the side: chest and spine together turn 55, and back when the aim ends.</summary>
    [Fact]
    public void ChestAndSpineTurnToTheTargetAndBack()
    {
        game.Run(0.5);
        upperBodyRotationSystem body = game.Get<upperBodyRotationSystem>($"{Player}/Character");
        Transform character = body.Transform;
        // The offset is added to the chest and not to the feet, so the target lies level with the
        // chest, 10 m away, and only the sideways turn is tested.
        SceneObject target = game.Scene.Create(
            "Target", Chest.Position + Rotation.AngleAxis(60f, character.Up).Rotate(character.Forward * 10f));
        body.objectToFollow = target.Transform;
        // The inverse of the character's rotation takes his own heading out and leaves the turn of
        // the chest against the body.
        Quaternion before = character.Rotation.Inverse() * Chest.Rotation;
        body.enableOrDisableIKUpperBody(true);
        game.Run(2);
        Assert.InRange(Rotation.Angle(before, character.Rotation.Inverse() * Chest.Rotation), 50f, 60f);
        body.enableOrDisableIKUpperBody(false);
        game.Run(1);
        // Nothing but the call above switches it off, so the flag must have fallen by the end of
        // this second.
        Assert.False(body.IKUpperBodyEnabled);
        Assert.InRange(Rotation.Angle(before, character.Rotation.Inverse() * Chest.Rotation), 0f, 4f);
    }

    /// <summary>While a weapon's point follows the view, that of a power gives way to it.</summary>
    [Fact]
    public void APowersPointTiltsAgainstTheView()
    {
        game.Run(0.2);
        otherPowers powers = game.Get<otherPowers>($"{Player}/Character");
        SceneObject eye = game.Scene.Create("Eye"), point = game.Scene.Create("Point");
        eye.Transform.LocalEulerAngles = new Vector3(60f, 0f, 0f);
        game.Get<upperBodyRotationSystem>($"{Player}/Character").weaponRotationPointToFollow = eye.Transform;
        (powers.usePowerRotationPoint, powers.powerRotationPoint) = (true, point.Transform);
        // Powers are enabled first, then their mode is entered, and only after half a second does
        // he aim.
        powers.enableOrDisableAllPowers(true);
        powers.setPowersModeState(true);
        game.Run(0.5);
        powers.activateAimMode();
        game.Run(1);
        // 329 is 360 - 31: the same 60 degrees of view that tilt a weapon's point by 31 below tilt
        // the power's point by as much the other way.
        Assert.Equal(329f, point.Transform.LocalEulerAngles.X, 0.1f);
    }

    /// <summary>A weapon's point follows the view, less far and never beyond its limits.</summary>
    [Theory]
    [InlineData(350f, -6.667f)]
    [InlineData(60f, 31f)]
    public void WeaponsTiltWithTheView(float pitch, float tilt)
    {
        game.Run(0.2);
        upperBodyRotationSystem body = game.Get<upperBodyRotationSystem>($"{Player}/Character");
        SceneObject eye = game.Scene.Create("Eye"), point = game.Scene.Create("Point");
        eye.Transform.LocalEulerAngles = new Vector3(pitch, 0f, 0f);
        body.weaponRotationPointToFollow = eye.Transform;
        body.enableOrDisableIKUpperBody(true);
        // The new info is left at its defaults, so the expected tilts belong to those. 350 is a
        // pitch of -10 and gives -6.667, two thirds of it; 60 would give 40 at that rate and is
        // held at 31.
        body.setCurrentWeaponRotationPoint(point.Transform, new IKWeaponSystem.weaponRotationPointInfo(), true);
        body.setUsingWeaponRotationPointState(true);
        game.Run(1);
        float x = point.Transform.LocalEulerAngles.X;
        // Euler angles are read here from 0 to 360, so a small negative tilt comes back large:
        // 353.333 - 360 = -6.667.
        Assert.Equal(tilt, x > 180f ? x - 360f : x, 0.1f);
        body.enableOrDisableIKUpperBody(false);
        game.Run(1.5);
        // No one calls setUsingWeaponRotationPointState(false): switching the upper body off has
        // to let go of the point as well, within the 1.5 seconds.
        Assert.False(body.usingWeaponRotationPoint);
    }

    /// <summary>Whoever aimed far up or down straightens in his time, and not from one picture to the next.</summary>
    [Theory]
    [InlineData(-50f)]
    [InlineData(40f)]
    public void TheBackStraightensSoftlyAfterTheAim(float pitch)
    {
        using TestGame range = TestGame.Load("shooting-range");
        range.Run(0.3);
        Transform body = range[$"{Player}/Character"].Transform, chest = body.Object.Get<Animator>()!.Bone(HumanBone.Chest)!;
        playerWeaponsManager weapons = body.Object.Get<playerWeaponsManager>()!;
        weapons.enableWeaponByName("Rifle");
        weapons.selectWeaponByName("Rifle", true);
        // Waits until the rifle is in his hands and at rest, so that drawing it doesn't mix with
        // the movement of the aim.
        range.RunUntil(() => weapons.isUsingWeapons() && !weapons.weaponsAreMoving(), 5);
        range.Scene.Input.Press(KeyCode.Mouse1);
        range.Run(0.5);
        range.Get<playerCamera>($"{Player}/Camera Rig").setLookAngleValue(new Vector2(0f, pitch));
        range.Run(2);
        range.Scene.Input.ReleaseAll();
        // Taken after the release but before the next frame, so that a jump in the very first
        // frame is measured too.
        Quaternion last = body.Rotation.Inverse() * chest.Rotation;
        float fastest = 0f;
        for (int i = 0; i < 150; i++)
        {
            range.Frames(1);
            Quaternion now = body.Rotation.Inverse() * chest.Rotation;
            fastest = MathF.Max(fastest, Rotation.Angle(last, now));
            last = now;
        }

        // Degrees in a single frame. More than 5 would be a jerk; less than 1 would mean that the
        // chest never bent or never came back, and the test would have shown nothing.
        Assert.InRange(fastest, 1f, 5f);
    }
}
