/*
 * Checks the modes a player can switch between and the things that hold or change him for a time.
 * Mode tests press F5 or open the control menu and read the HUD, the lamps and the hands. Shot
 * tests take the camera away and expect the same parent and local position back, with control
 * returned. Zone tests walk players through triggers or call the zone directly. The rest cover
 * changing the view while lying down and an option bar that snaps to its ends.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Modes that change what a player can do, and things that take its control away for a while.</summary>
public sealed class ModeTests
{
    [Fact]
    public void TheModeKeyGoesRoundAndTellsTheNewMode()
    {
        using var game = TestGame.Load("player-modes");
        game.Run(0.2);
        List<string> seen = [];
        for (int i = 0; i < 4; i++)
        {
            // The names of the lit lamps are joined, so two lamps burning at once give a longer
            // word and fail the comparison.
            string lit = string.Concat(new[] { "Weapons", "Powers", "Hands" }.Where(name => game[$"{name} Lamp/Lamp"].IsActive));
            seen.Add($"{game.Get<Text>("Game/Players/Player 1/HUD/Mode/Name").Value}: {lit}");
            // Pressed after the reading, so the list starts with the initial mode. Three presses
            // lead back to Weapons; the fourth leaves the player in Powers.
            game.Tap(KeyCode.F5);
            game.Run(0.1);
        }

        Assert.Equal(["Weapons: Weapons", "Powers: Powers", "Bare hands: Hands", "Weapons: Weapons"], seen);
        // A driver can't change the mode: the press below would otherwise move on from Powers to
        // Bare hands.
        game.Scene.Find<playerController>()!.setDrivingState(true, null);
        game.Tap(KeyCode.F5);
        Assert.Equal("Powers", game.Get<Text>("Game/Players/Player 1/HUD/Mode/Name").Value);
    }

    /// <summary>
    /// Three presses go through Powers and Bare hands back to Weapons. The pistol is put away on
    /// the first and must come back by itself on the last.
    /// </summary>
    [Fact]
    public void BareHandsHoldNothing()
    {
        using var armed = new ArmedGame("player-modes");
        armed.Own("Pistol");
        armed.Draw("Pistol");
        armed.Game.Tap(KeyCode.F5);
        armed.WaitForHands("");
        armed.Game.Tap(KeyCode.F5);
        // Long enough for a weapon to be drawn, so that empty hands afterwards mean that none was,
        // and not that it was still on its way.
        armed.Game.Run(2);
        Assert.Equal("", armed.InHands);
        Assert.False(armed.Player.Get<otherPowers>()!.powersModeActive);
        armed.Game.Tap(KeyCode.F5);
        armed.WaitForHands("Pistol");
    }

    [Fact]
    public void NobodyChangesTheModeWithAWeaponInTheHands()
    {
        using var armed = new ArmedGame("player-modes");
        armed.Own("Pistol");
        armed.TakeUp("Pistol");
        // With this off, the weapon is not put away to make room for the new mode, so the key is
        // refused as long as the pistol is in the hands.
        armed.Weapons.drawKeepWeaponWhenModeChanged = false;
        armed.Game.Tap(KeyCode.F5);
        Assert.Equal("Weapons", armed.Game.Get<Text>("Game/Players/Player 1/HUD/Mode/Name").Value);
    }

    [Fact]
    public void TheControlMenuLeavesTheCharacterFreeAndClosesWithAChoice()
    {
        using var game = TestGame.Load("player-modes");
        game.Run(0.2);
        playerStatesManager states = game.Scene.Find<playerStatesManager>()!;
        SceneObject menu = game["Game/Players/Player 1/HUD/Control Menu"];
        game.Tap(KeyCode.F6);
        Assert.True(menu.IsActive && game.Scene.Find<menuPause>()!.playerMenuActive);
        // An open control menu counts as a player menu, but unlike a pause it must not stop the
        // character.
        Assert.True(game.Scene.Find<playerController>()!.canMove);
        // Raises the button's click directly, so no pointer has to be placed; the choice sets the
        // state and closes the menu.
        game.Get<Button>("Game/Players/Player 1/HUD/Control Menu/Observer").Clicked.Raise();
        Assert.Equal("Observer", states.currentControlStateName);
        Assert.False(menu.IsActive || game.Scene.Find<menuPause>()!.playerMenuActive);
        // Going back to the neutral state also drops the control state that was chosen in the
        // menu.
        states.checkPlayerStates();
        Assert.Equal("Regular Mode", states.currentControlStateName);
    }

    /// <summary>
    /// Crouching and running are both started first, and one call to checkPlayerStates has to end
    /// both.
    /// </summary>
    [Fact]
    public void TheNeutralStateStandsUpAndEndsTheRun()
    {
        using var game = TestGame.Load("player-modes");
        game.Run(0.2);
        playerController player = game.Scene.Find<playerController>()!;
        player.crouch();
        player.Get<otherPowers>()!.run();
        player.Get<playerStatesManager>()!.checkPlayerStates();
        Assert.False(player.crouching || player.running);
    }

    [Fact]
    public void AScriptedShotHoldsThePlayerUntilTheCameraIsBack()
    {
        using var game = TestGame.Load("scripted-shot");
        game.Run(0.5);
        playerController player = game.Scene.Find<playerController>()!;
        Transform camera = player.getPlayerCameraManager()!.getMainCamera()!.Transform;
        // Parent and local place together say where the camera belongs on its rig. World
        // coordinates would not do, as the rig may move.
        Transform? parent = camera.Parent;
        Vector3 place = camera.LocalPosition;
        game.Tap(KeyCode.E);
        game.Run(0.1);
        Assert.False(player.canMove);
        Assert.False(game["Game/Players/Player 1/HUD/Vitals"].IsActive);
        game.Run(2);
        Assert.True(Vector3.Distance(camera.Position, game["Seat"].Transform.Position) < 0.3f, $"camera at {camera.Position}");
        // Waits for the camera to be back on its rig instead of for a fixed time, so the length of
        // the way back doesn't matter.
        game.RunUntil(() => camera.Parent == parent && Vector3.Distance(place, camera.LocalPosition) < 0.01f);
        game.Run(0.2);
        Assert.True(player.canMove, "the view is back, and he still stands");
        Assert.True(game["Game/Players/Player 1/HUD/Vitals"].IsActive);
        Assert.Equal(parent, camera.Parent);
        // Within a centimetre was enough to stop waiting; in the end the camera must be exactly
        // where it was, or each shot would shift the view a little.
        Assert.Equal(place, camera.LocalPosition);
        // canMove alone is only a flag, so he also has to walk more than 2 m in a second.
        float start = player.Transform.Position.X;
        game.Hold(1, KeyCode.D);
        Assert.True(player.Transform.Position.X > start + 2f, "can't walk afterwards");
    }

    /// <summary>Or the first one himself, by another lever.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(1)]
    public void WhoPullsTheLeverDuringAShotLeavesNobodyBehind(int second)
    {
        using TestGame game = Party.OfTwo("scripted-shot", new(-0.4f, 0f, -3.4f), new(0.4f, 0f, -3.4f));
        playerController[] players =
            [.. new[] { 1, 2 }.Select(number => game.Get<playerController>($"Game/Players/Player {number}/Character"))];
        // Recorded before the first lever is pulled, because the second one is pulled while a
        // camera may be away from its rig.
        var cameras = players.Select(player => player.getPlayerCameraManager()!.getMainCamera()!.Transform)
            .Select(static camera => (Camera: camera, camera.Parent, camera.LocalPosition)).ToArray();
        var shot = game.Get<pauseOrResumePlayerControllerAndCameraSystem>("Shot");
        foreach (int puller in new[] { 1, second })
        {
            // The user has to be set before the event is activated, since the shot holds whoever
            // is its current user.
            shot.setCurrentUser(players[puller - 1].Object);
            game.Get<eventTriggerSystem>("Shot").activateEvent();
            game.Run(1);
            Assert.False(players[puller - 1].canMove);
        }

        // If the second player pulled, the first must have been let go by now. If the first pulled
        // twice, he is still held by the newer shot.
        Assert.Equal(second == 2, players[0].canMove);
        game.Run(7);
        Assert.All(players, static player => Assert.True(player.canMove));
        // Both cameras are compared, as a second start could have stored a camera's place in the
        // middle of its flight and sent it back there.
        Assert.All(cameras, static before =>
            Assert.Equal((before.Parent, before.LocalPosition), (before.Camera.Parent, before.Camera.LocalPosition)));
    }

    [Fact]
    public void AShotThatVanishesLetsGoAndOneWithoutSpeedIsBackAtOnce()
    {
        using var game = TestGame.Load("scripted-shot");
        game.Run(0.5);
        playerController player = game.Scene.Find<playerController>()!;
        var shot = game.Get<pauseOrResumePlayerControllerAndCameraSystem>("Shot");
        shot.getCurrentPlayer(player.Object);
        // With no speed there is no way back to travel, so resetting the camera must put it in
        // place and free the player at once.
        shot.resetCameraPositionSpeed = 0f;
        shot.pauseOrPlayPlayerComponents(true);
        shot.resetCameraPosition();
        game.Run(0.1);
        Assert.True(player.canMove);
        // Holds the player again, so that the shot is destroyed in the middle of its work and has
        // to let go on its way out.
        shot.pauseOrPlayPlayerComponents(true);
        game.Scene.Destroy(shot.Object);
        game.Run(0.1);
        Assert.True(player.canMove);
        // A camera still without a parent would no longer follow the player.
        Assert.NotNull(player.getPlayerCameraManager()!.getMainCamera()!.Transform.Parent);
    }

    [Fact]
    public void AZoneChangesViewAndPaceAndAnotherTakesItBack()
    {
        using var game = TestGame.Load("player-zones");
        game.Run(0.5);
        playerController player = game.Scene.Find<playerController>()!;
        // The key stays down for the rest of the test and carries him through the first zone and
        // on into the second.
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => player.firstPersonActive);
        // Lets the speed settle before it is measured; right after the change he would still be
        // slowing down.
        game.Run(1);
        Assert.Equal(player.noAnimatorWalkMovementSpeed * 0.5f, player.mainRigidbody!.Velocity.Z, 0.2f);
        game.RunUntil(() => !player.firstPersonActive);
        Assert.Equal(1f, player.walkSpeed);
    }

    /// <summary>
    /// One player is put into the zone and the other far from it. The change must reach the one who
    /// stepped in, even though he is not the first player.
    /// </summary>
    [Fact]
    public void AZoneChangesWhoeverStepsIn()
    {
        using TestGame game = Party.OfTwo("player-zones", new Vector3(-8f, 0f, -6f), new Vector3(0f, 0f, -1f));
        game.Run(0.5);
        Assert.True(game.Get<playerController>("Game/Players/Player 2/Character").firstPersonActive);
        Assert.False(game.Get<playerController>("Game/Players/Player 1/Character").firstPersonActive);
    }

    /// <summary>The body is taken apart while it lies; another view would keep it so.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void WhoLiesKeepsHisViewAndGetsUp(bool firstPerson, bool isKnockedDown)
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.5);
        playerController player = game.Scene.Find<playerController>()!;
        ragdollActivator body = player.Get<ragdollActivator>()!;
        if (firstPerson)
        {
            // The view changes over some time, so it gets a second to finish before he falls.
            game.Tap(KeyCode.V);
            game.Run(1);
        }

        if (isKnockedDown)
        {
            body.damageToFall();
        }
        else
        {
            player.healthManager!.killByButton();
        }

        game.Run(0.5);
        // Pressed while he lies, when the key must do nothing; the view is compared with the one
        // he had before.
        game.Tap(KeyCode.V);
        Assert.Equal(firstPerson, player.firstPersonActive);
        game.Run(2);
        if (!isKnockedDown)
        {
            // A dead player stays down until he is told to get up, while one who was only knocked
            // down gets up by himself.
            body.getUp();
        }

        // Both the controller and the body have to be ready, as either of them can hold him back
        // alone.
        game.RunUntil(() => player.canMove && body.canMove);
        if (firstPerson)
        {
            // Once he is up, the key must work again, and the walk below is then made in third
            // person in each case.
            game.Tap(KeyCode.V);
            game.Run(1);
        }

        Vector3 start = player.Transform.Position;
        game.Hold(1, KeyCode.W);
        Assert.True(Vector3.Distance(start, player.Transform.Position) > 1f);
    }

    [Fact]
    public void ALevelForbidsTheKeyForTheView()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.5);
        playerController player = game.Scene.Find<playerController>()!;
        // Forbids the key, not the view itself: the tap that follows must leave him in third
        // person.
        player.getPlayerCameraManager()!.enableOrDisableChangeCameraView(false);
        game.Tap(KeyCode.V);
        Assert.False(player.firstPersonActive);
    }

    /// <summary>A flight of high steps that leaves it to a zone how high the player may step, or says nothing of it.</summary>
    [Theory]
    [InlineData(0.45f, true, true)]
    [InlineData(0.3f, true, false)]
    [InlineData(0.45f, false, true)]
    public void AZoneSaysHowHighStepsMayBe(float highest, bool saysSo, bool climbs)
    {
        using var game = TestGame.Load("player-zones");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        for (int step = 1; step <= 5; step++)
        {
            // Each block stands on the ground with its top at step * 0.4, so the tops are at 0.4,
            // 0.8, 1.2 and so on. A rise of 0.4 lies below a limit of 0.45 and above one of 0.3.
            SceneObject block = game.Scene.Create("Step", new Vector3(7f, step * 0.2f, step * 0.6f));
            block.Add<BoxCollider>(box => box.Size = new Vector3(3f, step * 0.4f, 0.6f));
            if (saysSo)
            {
                // The step is marked as a stair but leaves the player's values alone, so that
                // those from the zone stay in force.
                block.Add<stairAdherenceSystem>(stairs => stairs.modifyStairsValuesOnPlayer = false);
            }
        }

        var zone = game.Scene.Create("Zone").Add<changePlayerStateOnTriggerSystem>();
        (zone.setStairsAdherenceValue, zone.stairsMinValue, zone.stairsMaxValue) = (true, 0.1f, highest);
        // The zone has no collider here, so the player is handed over by hand, and before
        // changePlayerState, which works on him.
        zone.setCurrentPlayer(player.Object);
        zone.changePlayerState();
        player.Transform.Position = new Vector3(7f, 0f, -2f);
        game.Run(0.2);
        game.Hold(1, KeyCode.W);
        // The comparison by height is worked out first, then matched with climbs. 0.7 lies between
        // the first top at 0.4 and the second at 0.8, so passing means that he got up at least two
        // steps.
        Assert.True(climbs == player.Transform.Position.Y > 0.7f, $"got to {player.Transform.Position}");
    }

    [Fact]
    public void AnOptionSnapsToItsEndAndTellsWhichItIs()
    {
        using var game = new TestGame();
        var options = game.Scene.Create("Options").Add<playerOptionsEditorSystem>();
        ScrollBar bar = game.Scene.Create("Bar").Add<ScrollBar>(), other = game.Scene.Create("Other").Add<ScrollBar>();
        List<bool> told = [];
        // The bar under test comes second, so an option picked by position instead of by its bar
        // would be the wrong one.
        options.optionInfoList = [new() { scrollBar = other }, new() { scrollBar = bar }];
        options.optionInfoList[1].optionEvent.Add(told.Add);
        // The first frame sets the bar to its starting value. The listener is already attached,
        // and the list checked at the end shows that this start is not reported.
        game.Frames(1);
        Assert.Equal(1f, bar.Value);
        foreach (float value in (float[])[0.4f, 0.6f])
        {
            bar.Value = value;
            options.setOptionByScrollBar(bar);
            // 0.4 snaps to 0 and 0.6 to 1, and each is told once, as false and then true.
            Assert.Equal(MathF.Round(value), bar.Value);
        }

        Assert.Equal([false, true], told);
    }
}
