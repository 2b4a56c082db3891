/*
 * Checks when a player crouching in tall grass counts as hidden, and which of two signs tells him
 * so: the one over his head or the one on his screen. The test runner makes a new object for each
 * case, so each starts from a freshly loaded level, with the player moved into the grass by the
 * constructor. A test sends keys, lets game time run, and then compares what the player reports to
 * the AI, whether the guard has spotted him, and which sign is active.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Tall grass that hides those who crouch, and a guard on his round before it.</summary>
public sealed class HidingTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("hiding");
    private readonly findObjectivesSystem guard;
    private readonly playerController player;

    public HidingTests()
    {
        guard = game.Get<findObjectivesSystem>("Guard");
        player = game.Get<playerController>("Game/Players/Player 1/Character");
        game.Run(0.1);
        player.Transform.Position = new Vector3(0f, 0f, -5f);
    }

    /// <summary>
    /// Looks the sign up anew at each call, so it tells the state after the latest step. The sign
    /// on his screen is a different object and isn't covered here.
    /// </summary>
    private bool ShowsHidden => game["Game/Players/Player 1/Character/Mood/Not Visible"].IsActive;

    [Fact]
    public void WhoCrouchesInTheGrassIsNotSeenUntilHeStandsUp()
    {
        game.Tap(KeyCode.C);
        game.Run(1);
        Assert.False(player.isCharacterVisibleToAI());
        Assert.True(ShowsHidden);
        // Asks after each of thirty seconds and not just at the end, so that a guard who spots him
        // on one part of his round is noticed.
        for (int i = 0; i < 30; i++)
        {
            game.Run(1);
            Assert.False(guard.onSpotted);
        }

        // C switches crouching, so this second tap makes him stand. When the guard's round brings
        // him into view isn't fixed, hence a wait with a limit.
        game.Tap(KeyCode.C);
        game.RunUntil(() => guard.onSpotted, atMost: 30);
        Assert.False(ShowsHidden);

        // In full view it's too late to hide.
        game.Tap(KeyCode.C);
        game.Run(1);
        // Crouching and being hidden are two things: he is down and still visible, since the guard
        // had spotted him before he ducked.
        Assert.True(player.crouching);
        Assert.True(player.isCharacterVisibleToAI());
    }

    [Fact]
    public void InThirdPersonTheSignOverHisHeadIsInThePicture()
    {
        game.Tap(KeyCode.C);
        game.Run(1);
        Assert.True(ShowsHidden);
        Vector3 seen = player.getPlayerCameraManager()!.getMainCamera()!.ToViewport(
            game["Game/Players/Player 1/Character/Mood/Not Visible"].Transform.Position);
        // Leaves a tenth of the picture free at both the top and the bottom, so a sign that is cut
        // by the edge doesn't pass.
        Assert.InRange(seen.Y, 0.1f, 0.9f);
    }

    /// <summary>There he has no head to put a sign over.</summary>
    [Fact]
    public void InFirstPersonHisScreenTellsThatHeIsHidden()
    {
        SceneObject sign = game["Game/Players/Player 1/HUD/Vitals/Not Visible"];
        game.Tap(KeyCode.C);
        game.Run(1);
        game.Tap(KeyCode.V);
        game.Run(1);
        Assert.True(sign.IsActive && !ShowsHidden);
        game.Tap(KeyCode.C);
        game.Run(0.5);
        Assert.False(sign.IsActive);
    }

    /// <summary>So near, the words over his head would fill the picture.</summary>
    [Fact]
    public void WhoAimsOverHisShoulderReadsItOnHisScreen()
    {
        playerWeaponsManager weapons = player.Get<playerWeaponsManager>()!;
        weapons.getIKWeaponSystem("Rifle")!.setWeaponEnabledState(true);
        weapons.selectWeaponByName("Rifle", true);
        // Drawing the rifle takes game time, so he crouches only once he really carries it.
        game.RunUntil(weapons.isPlayerCarringWeapon);
        game.Tap(KeyCode.C);
        game.Run(1);
        Assert.Equal((true, false), (ShowsHidden, game["Game/Players/Player 1/HUD/Vitals/Not Visible"].IsActive));
        // Press keeps the button down until Release, as aiming needs it held. The pairs name the
        // sign over his head first: (true, false) becomes (false, true) while he aims, and then
        // changes back.
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        Assert.True(player.isPlayerAiming());
        Assert.Equal((false, true), (ShowsHidden, game["Game/Players/Player 1/HUD/Vitals/Not Visible"].IsActive));
        game.Scene.Input.Release(KeyCode.Mouse1);
        game.Run(1);
        Assert.Equal((true, false), (ShowsHidden, game["Game/Players/Player 1/HUD/Vitals/Not Visible"].IsActive));
    }

    /// <summary>The camera has no room behind him, and looks over his head.</summary>
    [Fact]
    public void WithHisBackToAWallHeReadsItOnHisScreen()
    {
        game.Tap(KeyCode.C);
        game.Run(1);
        Assert.True(ShowsHidden);
        // The box is 0.4 thick around z = -5.8, so its near face is at -5.6, just 0.6 behind the
        // player at -5.
        game.Scene.Create("Wall", new Vector3(0f, 2f, -5.8f)).Add<BoxCollider>().Size = new Vector3(8f, 8f, 0.4f);
        game.Run(1);
        Assert.Equal((false, true), (ShowsHidden, game["Game/Players/Player 1/HUD/Vitals/Not Visible"].IsActive));
    }

    /// <summary>Shots and blows out of the grass tell guards where he is.</summary>
    [Theory]
    [InlineData(KeyCode.Mouse0)]
    [InlineData(KeyCode.F)]
    public void WhoeverFightsInTheGrassIsSeen(KeyCode deed)
    {
        // Only the shot needs a rifle; the F case goes on with whatever he has at the start.
        if (deed == KeyCode.Mouse0)
        {
            playerWeaponsManager weapons = player.Get<playerWeaponsManager>()!;
            weapons.getIKWeaponSystem("Rifle")!.setWeaponEnabledState(true);
            weapons.selectWeaponByName("Rifle", true);
            game.RunUntil(weapons.isPlayerCarringWeapon);
        }

        game.Tap(KeyCode.C);
        game.Run(1);
        // First shows that the guard doesn't see him even when looking straight in. Without this,
        // being spotted later wouldn't prove that the deed gave him away.
        Watch(2);
        Assert.False(player.isCharacterVisibleToAI() || guard.onSpotted);
        game.Tap(deed);
        game.Run(0.3);
        Assert.True(player.crouching && player.isCharacterVisibleToAI() && !ShowsHidden);
        Watch(2.5);
        Assert.True(guard.onSpotted);

        // He stands before the grass and looks into it.
        void Watch(double seconds)
        {
            for (double passed = 0; passed < seconds && !guard.onSpotted; passed += 0.1)
            {
                // Set again before each tenth of a second, since the guard would otherwise walk or
                // turn off. From z = -1 he looks along -Z at the player four metres away. The loop
                // ends early once he has spotted him.
                guard.Transform.SetPose(new Vector3(0f, 0f, -1f), Rotation.Look(-Vector3.UnitZ));
                game.Run(0.1);
            }
        }
    }

    [Fact]
    public void LeavingTheGrassShowsEverybody()
    {
        game.Tap(KeyCode.C);
        game.Run(1);
        player.Transform.Position = new Vector3(0f, 0f, -12f);
        game.Run(0.5);
        Assert.True(player.isCharacterVisibleToAI());
        Assert.Empty(game.Get<hideFromEnemiesSystem>("Grass").hiddenCharacterInfoList);
    }

    [Fact]
    public void WhoCreepsFromOnePatchIntoTheNextIsSaidToBeHiddenAllTheTime()
    {
        game.Tap(KeyCode.C);
        game.Run(1);
        // Moves him from z = -5 to about -9 in some eighty steps of 0.05, two frames each.
        // Checking at every step catches even a short gap between the patches.
        for (float z = -5f; z > -9f; z -= 0.05f)
        {
            player.Transform.Position = new Vector3(0f, 0f, z);
            game.Frames(2);
            Assert.True(ShowsHidden && !player.isCharacterVisibleToAI(), $"at {z}");
        }

        // The sign that he is seen goes by itself after a while, and takes no other one with it.
        game.Run(3);
        Assert.True(ShowsHidden);
    }

    public void Dispose() => game.Dispose();
}
