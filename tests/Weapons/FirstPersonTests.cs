/*
 * Plays a loaded game through simulated keys and mouse and measures how the rifle's model sits
 * before the player's eyes. xUnit makes a new instance for each test case, so the constructor
 * gives each a game of its own, turns it to first person and draws the rifle; Dispose ends that
 * game. The sway tests move the mouse or hold W, let frames pass and read Model, whose local
 * position is close to zero at rest. The others look at the pose, the renderers, the cursor and
 * the arms of a second player, and two of them load a further game beside the one from the
 * constructor.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The weapon before the player's own eyes.</summary>
public sealed class FirstPersonTests : IDisposable
{
    private readonly ArmedGame armed = new();

    public FirstPersonTests()
    {
        // V switches the view, so a second tap brings the third person back, as the test of the
        // renderers does.
        Game.Tap(KeyCode.V);
        Game.Run(0.5);
        armed.Draw("Rifle");
        Game.Run(0.5);
    }

    private TestGame Game => armed.Game;

    private IKWeaponSystem Rifle => armed["Rifle"];

    private Transform Model => Rifle.getWeaponSystemManager()!.weaponSettings.weaponMesh!.Transform;

    /// <summary>Only the model lags behind; it never leaves the hands, and comes to rest again.</summary>
    [Fact]
    public void TheWeaponLagsBehindTheLookAndDriftsWhenNobodyMoves()
    {
        // The peak counts and not the last value, as the lag may change while the mouse still
        // moves. It must lie between 5 mm and 3 cm.
        float farthest = 0f;
        for (int frame = 0; frame < 40; frame++)
        {
            Game.Scene.Input.MoveMouseBy(new Vector2(60f, 0f));
            Game.Frames(1);
            farthest = MathF.Max(farthest, Model.LocalPosition.Length());
        }

        Assert.InRange(farthest, 0.005f, 0.03f);
        Game.Run(2);
        Assert.InRange(Model.LocalPosition.Length(), 0f, 0.001f);
        // Rest and drift are told apart by time: two seconds after the last turn the model is
        // within 1 mm of its origin, and after four it must wander by 0.5 mm to 1 cm in 0.7 s.
        Game.Run(2);
        Vector3 before = Model.LocalPosition;
        Game.Run(0.7);
        Assert.InRange(Vector3.Distance(before, Model.LocalPosition), 0.0005f, 0.01f);
    }

    /// <summary>As often as the view turns, or it judders before it on fast screens.</summary>
    [Fact]
    public void TheWeaponFollowsTheLookInEachFrame()
    {
        // At 150 frames a second, a sway that moved only 50 times a second would stand still in
        // two frames out of three, and the comparison below would catch it.
        Game.FrameLength = 1.0 / 150;
        Vector3 before = default;
        for (int frame = 0; frame < 30; frame++)
        {
            Game.Scene.Input.MoveMouseBy(new Vector2(20f, 0f));
            Game.Frames(1);
            // Frames 0 to 4 are let off while the lag builds up. From then on the positions are
            // compared exactly, so the smallest movement is enough.
            Assert.True(frame < 5 || before != Model.LocalPosition, $"It rests in frame {frame}.");
            before = Model.LocalPosition;
        }
    }

    /// <summary>Each gait sways in its own way, and a rifle that leans as he begins to run doesn't stay askew.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatOnlyWalkingDoesToTheWeaponEndsWhenHeRuns(bool swaysAsHeRuns)
    {
        (Rifle.firstPersonSwayInfo.useBobRotation, Rifle.runFirstPersonSwayInfo.useSway) = (true, swaysAsHeRuns);
        Game.Scene.Input.Press(KeyCode.W);
        Game.Run(1);
        Assert.InRange(Rotation.Angle(Model.LocalRotation, Quaternion.Identity), 10f, 20f);
        // W stays down, so he passes from walking to running without a halt. The tilt of 10 to 20
        // degrees must shrink to half a degree at most, whether the sway of the run is on or off.
        Game.Scene.Input.Press(KeyCode.LeftShift);
        Game.Run(2);
        Assert.InRange(Rotation.Angle(Model.LocalRotation, Quaternion.Identity), 0f, 0.5f);
    }

    /// <summary>How quickly it follows the look is a matter of its own, whether or not it drifts when nobody moves.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AWeaponThatFollowsSlowlyLagsLess(bool isIdleAtTimes)
    {
        Rifle.useWeaponIdle = isIdleAtTimes;
        Rifle.firstPersonSwayInfo.swayPositionSmooth = 1f;
        for (int frame = 0; frame < 10; frame++)
        {
            Game.Scene.Input.MoveMouseBy(new Vector2(60f, 0f));
            Game.Frames(1);
        }

        // The mouse moves as fast as in the first test, but the bound ends at 7 mm instead of 3
        // cm. The lower bound proves that the model moves at all.
        Assert.InRange(Model.LocalPosition.Length(), 0.001f, 0.007f);
    }

    [Fact]
    public void CrouchingChangesThePoseAndStandingChangesItBack()
    {
        // The pose is read from weaponTransform and not from the mesh that sways, and is taken
        // before the first tap, as the second must lead back to it within 1 mm.
        Vector3 standing = Rifle.weaponTransform.LocalPosition;
        Game.Tap(KeyCode.C);
        Game.Run(0.8);
        Assert.Equal(0f,
            Vector3.Distance(Rifle.firstPersonWeaponInfo.crouchPosition!.LocalPosition, Rifle.weaponTransform.LocalPosition), 0.001f);
        Game.Tap(KeyCode.C);
        Game.Run(0.8);
        Assert.Equal(0f, Vector3.Distance(standing, Rifle.weaponTransform.LocalPosition), 0.001f);
    }

    /// <summary>A film that begins with the rifle in hand shows him with two arms and one rifle.</summary>
    [Fact]
    public void NobodyElseSeesTheHandsBeforeHisEyes()
    {
        Camera own = armed.Weapons.weaponsCamera!;
        List<MeshRenderer> rifle = [];
        List<Renderer> arms = [];
        Model.Object.GetInChildren(rifle);
        own.Transform.Parent!.Object.GetInChildren<firstPersonHands>()!.Object.GetInChildren(arms);
        Assert.NotEmpty(rifle);
        Assert.NotEmpty(arms);
        Camera film = Game.Scene.Create("Film").Add<Camera>();
        // One tuple for each part: fully there for the weapon's camera, gone for a second camera
        // in the same scene, and without a shadow that would betray it.
        Assert.All([.. rifle, .. arms], part =>
            Assert.Equal((1f, 0f, false), (part.OpacityIn(own), part.OpacityIn(film), part.ThrowsShadow)));

        Game.Tap(KeyCode.V);
        Game.Run(1);
        Assert.All(rifle, part => Assert.Equal((1f, true), (part.OpacityIn(film), part.ThrowsShadow)));
    }

    [Fact]
    public void PlayersOfAnotherFigureHaveItsArms()
    {
        using TestGame two = TestGame.Load("two-players");
        two.Frames(2);
        Assert.Equal("companion", two.Get<ModelInstance>("Game/Players/Player 2/Camera Rig/Pivot/View/Main Camera/Arms").Model?.Name);
    }

    [Fact]
    public void AKeyFreesTheCursorAndGivesItBack()
    {
        Transform view = armed.Weapons.playerCameraManager!.getCameraTransform()!;
        Game.Tap(KeyCode.N);
        Game.Frames(3);
        Assert.True(Game.Scene.Input.Cursor.IsVisible);
        (Quaternion look, int rounds) = (view.Rotation, Rounds());
        Game.Scene.Input.MoveMouseBy(new Vector2(300f, 0f));
        Game.Hold(0.5, KeyCode.Mouse0);
        // Both the turn of the view and the loss of rounds must be exactly zero while the cursor
        // is free.
        Assert.Equal((0f, rounds), (Rotation.Angle(look, view.Rotation), Rounds()));

        Game.Tap(KeyCode.N);
        Game.Frames(3);
        Assert.False(Game.Scene.Input.Cursor.IsVisible);
        // The same press now costs rounds, which proves that the count stood still before because
        // of the cursor and not because the rifle couldn't fire.
        Game.Hold(0.5, KeyCode.Mouse0);
        Assert.True(Rounds() < rounds);

        int Rounds() => Rifle.getWeaponSystemManager()!.weaponSettings.clipSize;
    }

    public void Dispose() => armed.Dispose();

    /// <summary>A level that is seen from the side begins with the player's own view for a moment.</summary>
    [Fact]
    public void WhoLikesHisOwnEyesSeesAWholeRifleFromTheSide()
    {
        using TestGame game = TestGame.Load("weapons");
        game.Run(0.5);
        game.Tap(KeyCode.V);
        game.Run(1);
        game.Scene.LoadLevel("side-view");
        game.Run(1);
        List<MeshRenderer> parts = [];
        // Fetched only after the level has changed, so that it is the rifle of the new level's
        // character.
        playerWeaponSystem rifle =
            game.Get<playerWeaponsManager>("Player/Character").getIKWeaponSystem("Rifle")!.getWeaponSystemManager()!;
        rifle.weaponSettings.weaponMesh!.GetInChildren(parts, includeInactive: true);
        // Assert.All passes on an empty list, so the list is checked first. Inactive parts are in
        // it too.
        Assert.NotEmpty(parts);
        Assert.All(parts, static part => Assert.True(part.SeenOnlyBy == null, $"nobody sees {part.Object.Path}"));
    }
}
