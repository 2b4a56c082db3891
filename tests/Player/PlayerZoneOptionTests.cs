/*
 * Puts one trigger zone into a small level written as JSON and checks what its options change
 * about the player: jumps, view, gaze, zoom and weapons. Enter pastes a test's options into the
 * zone's component, starts the game and, unless told otherwise, applies the zone through Go. Go
 * hands the player to the zone by direct calls, so nobody has to walk there. Tests that need a
 * value from before the change pass isEntered: false and call Go themselves. Each test owns its
 * game and disposes it by its using declaration.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a place may change of whoever comes there, each as a level writes it.</summary>
public sealed class PlayerZoneOptionTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// Without options the second press must add nothing to a jump of about 1.2 m; with the double
    /// jump the peak lies between 2 and 3 m. The last row names the set flag but no value, and
    /// expects the jump to be off.
    /// </summary>
    [Theory]
    [InlineData("", 1.1f, 1.4f)]
    [InlineData("\"setDoubleJumpState\": true, \"doubleJumpState\": true", 2f, 3f)]
    [InlineData("\"setJumpEnabledState\": true", 0f, 0.1f)]
    public void HowHighOneGetsWithTwoPresses(string options, float least, float most)
    {
        using TestGame game = Enter(options);
        Transform player = game[Character].Transform;
        float highest = 0f;
        for (int i = 0; i < 50; i++)
        {
            // The second press follows fifteen frames after the first, to ask for another jump
            // while the first one is still going on.
            if (i is 0 or 15)
            {
                game.Tap(KeyCode.Space);
            }

            game.Frames(1);
            // The peak is kept because he may be down again when the loop ends. It starts at 0,
            // which is also the result for somebody who can't jump.
            highest = MathF.Max(highest, player.Position.Y);
        }

        Assert.InRange(highest, least, most);
    }

    [Fact]
    public void TheViewStaysAsThePlaceWantsIt()
    {
        using TestGame game = Enter("\"setActionToChangeBetweenViewsState\": true");
        playerCamera rig = game.Get<playerController>(Character).getPlayerCameraManager()!;
        game.Tap(KeyCode.V);
        game.Run(0.5);
        Assert.False(rig.firstPersonActive);
    }

    [Fact]
    public void OneLooksAtWhatThePlaceShowsAndIsFreeAfterwards()
    {
        using TestGame game = Enter("\"setLookAtPointState\": true, \"lookAtPointState\": true, \"pointToLook\": \"Tower\", "
            + "\"useDurationToLookAtPoint\": true, \"durationToLookAtPoint\": 2, \"enableLookAtPointStateAfterDuration\": true");
        Transform eye = game.Get<playerController>(Character).getPlayerCameraManager()!.getMainCamera()!.Transform;
        // Enter has already run 0.1 s after applying the zone, so this checks at 1.6 s of the 2 s;
        // the next wait ends at 3.1 s, when the view must obey the mouse again.
        game.Run(1.5);
        Assert.InRange(Maths.Angle(eye.Forward, game["Tower"].Transform.Position - eye.Position), 0f, 12f);
        game.Run(1.5);
        Vector3 before = eye.Forward;
        game.Scene.Input.MoveMouse(new Vector2(300f, 0f));
        game.Run(1);
        Assert.True(Maths.Angle(before, eye.Forward) > 10f, "still looks there");
    }

    [Fact]
    public void OneSeesNearForAWhile()
    {
        using TestGame game = Enter("\"setCameraZoomState\": true, \"cameraZoomState\": true, \"useCameraZoomDuration\": true, "
            + "\"cameraZoomDuration\": 2, \"enableCameraZoonInputAfterDuration\": true", isEntered: false);
        Camera eye = game.Get<playerController>(Character).getPlayerCameraManager()!.getMainCamera()!;
        // Read before Go, since afterwards the zone's zoom would be in it.
        float usual = eye.FieldOfView;
        Go(game);
        game.Run(1);
        Assert.True(eye.FieldOfView < usual - 5f, $"{eye.FieldOfView} of {usual}");
        // This makes 3.5 s since Go, so the 2 s of zoom are over and the view has had time to
        // widen again before the key is tried.
        game.Run(2.5);
        Assert.Equal(usual, eye.FieldOfView, 0.5f);
        game.Tap(KeyCode.Z);
        game.Run(1);
        Assert.True(eye.FieldOfView < usual - 5f, "can't zoom any more");
    }

    /// <summary>Whoever comes there in a car still sees himself at its wheel, and the road around him.</summary>
    [Fact]
    public void ADriverStaysInHisPictureWhereOneSeesNearThroughOnesOwnEyes()
    {
        using TestGame game = Enter("\"setCameraViewState\": true, \"setCameraToFirstPerson\": true, \"setCameraZoomState\": true, "
            + "\"cameraZoomState\": true", isEntered: false);
        playerController driver = game.Get<playerController>(Character);
        vehicleHUDManager car = game.Scene.Copy(
            game.Scene.Templates.Find("car")!, new Vector3(0f, 0.1f, 9f), Quaternion.Identity).Get<vehicleHUDManager>()!;
        game.Run(0.5);
        car.IKDrivingManager!.setDriverExternally(driver.Object);
        game.Run(2);
        // Taken once he sits at the wheel, so the comparison is with the picture of a driver and
        // not of a walker.
        float usual = driver.getPlayerCameraManager()!.getMainCamera()!.FieldOfView;
        Assert.True(driver.SeesHimself());
        Go(game);
        // Twenty looks over two seconds also catch a view that changes for a moment and then
        // returns.
        for (int i = 0; i < 20; i++)
        {
            game.Run(0.1);
            Assert.True(driver.SeesHimself(), "the seat is empty");
            Assert.InRange(driver.getPlayerCameraManager()!.getMainCamera()!.FieldOfView, usual - 0.5f, usual + 10f);
        }
    }

    [Fact]
    public void APlaceDrawsAWeaponAndAnotherPutsItAway()
    {
        using TestGame game = Enter("\"drawWeapon\": true, \"drawCertainWeapon\": true, \"weaponNameToDraw\": \"Rifle\"", isEntered: false);
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>(Character);
        // He carries two weapons, so the name in the options has something to choose between.
        weapons.pickWeapon("Pistol");
        weapons.pickWeapon("Rifle");
        Go(game);
        game.Run(2.5);
        Assert.Equal("Rifle", weapons.currentWeaponName);
        // The same zone serves three times: its fields are rewritten between the calls of Go, each
        // time clearing the flag of the step before.
        changePlayerStateOnTriggerSystem zone = game.Get<changePlayerStateOnTriggerSystem>("Zone");
        (zone.drawWeapon, zone.keepWeapon) = (false, true);
        Go(game);
        game.Run(2.5);
        Assert.False(weapons.isPlayerCarringWeapon());
        (zone.drawWeapon, zone.drawCertainWeapon, zone.drawCurrentWeapon, zone.keepWeapon) = (true, false, true, false);
        Go(game);
        game.Run(2.5);
        Assert.True(weapons.isPlayerCarringWeapon());
    }

    private static TestGame Enter(string options, bool isEntered = true)
    {
        // With two dollar signs, single braces stay JSON and {{options}} is filled in; empty
        // options leave a component with its defaults.
        TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Tower", "position": [20, 3, -6] },
            { "name": "Zone", "changePlayerStateOnTriggerSystem": { {{options}} } },
            """);
        game.Run(0.5);
        if (isEntered)
        {
            Go(game);
            game.Run(0.1);
        }

        return game;
    }

    private static void Go(TestGame game)
    {
        changePlayerStateOnTriggerSystem zone = game.Get<changePlayerStateOnTriggerSystem>("Zone");
        // The player must be set first, because changePlayerState takes no argument to say whom it
        // changes.
        zone.setCurrentPlayer(game[Character]);
        zone.changePlayerState();
    }
}
