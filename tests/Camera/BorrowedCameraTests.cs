/*
 * Checks who has the player's camera when a film, a computer or another device has borrowed it and
 * something else happens meanwhile. The tests borrow it, then change the player's view or destroy
 * the place where the camera is, and look at where it stands. While borrowed it must stay put;
 * once given back it must go to the view that holds by then, not to the one from before.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A film or a device has the camera when a zone gives the player another view.</summary>
public sealed class BorrowedCameraTests
{
    private const string Character = "Game/Players/Player 1/Character";

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFilmBringsItToWhereThePlayerSeesFromByThen(bool endsLocked)
    {
        using TestGame game = TestGame.Load("gravity-power");
        game.Run(0.3);
        playerController who = game.Get<playerController>(Character);
        playerCamera rig = who.getPlayerCameraManager()!;
        Transform eye = rig.mainCamera!.Transform, place = game.Scene.Create("Eye", new Vector3(0f, 5f, -12f)).Transform;
        // One transform serves as axis, camera place and pivot, so the locked view is fully given
        // by a single point.
        var view = new lockedCameraSystem.cameraAxis { axis = place, cameraPosition = place, lockedCameraPivot = place };
        // Begins with the opposite of the view it is to end with, so that the change during the
        // film is a real one.
        rig.setCameraToFreeOrLocked(endsLocked ? playerCamera.typeOfCamera.free : playerCamera.typeOfCamera.locked, view);
        var film = game.Scene.Create("Film").Add<pauseOrResumePlayerControllerAndCameraSystem>();
        film.cameraIsMoved = true;
        film.getCurrentPlayer(who.Object);
        // The player must be known and cameraIsMoved set before this call, which hands the camera
        // to the film.
        film.pauseOrPlayPlayerComponents(true);
        eye.Position = new Vector3(3f, 9f, 0f);
        rig.setCameraToFreeOrLocked(endsLocked ? playerCamera.typeOfCamera.locked : playerCamera.typeOfCamera.free, view);
        game.Run(0.5);
        // Half a second after the change of view the camera must stand exactly where the film put
        // it.
        Assert.Equal(new Vector3(3f, 9f, 0f), eye.Position);

        film.resetCameraPosition();
        game.Run(1);
        // Chosen by the view that holds now. A return to where the camera was borrowed would miss
        // this place.
        Vector3 expected = (endsLocked ? rig.lockedCameraPosition : rig.mainCameraTransform)!.Position;
        Assert.True(Vector3.Distance(expected, eye.Position) < 0.01f, $"the camera is at {eye.Position} instead of {expected}");
    }

    [Fact]
    public void WhoUsesAComputerGoesOnSeeingItsScreen()
    {
        using TestGame game = TestGame.Load("computer");
        game.Run(0.3);
        playerController who = game.Get<playerController>(Character);
        playerCamera rig = who.getPlayerCameraManager()!;
        Transform eye = rig.mainCamera!.Transform, place = game.Scene.Create("Eye", new Vector3(0f, 5f, -12f)).Transform;
        game.Tap(KeyCode.E);
        game.Run(2);
        Vector3 before = eye.Position;
        // The view changes while the screen is in use. The camera must not move until Escape ends
        // that, and has then up to 4 s to reach the new place.
        rig.setCameraToFreeOrLocked(
            playerCamera.typeOfCamera.locked,
            new lockedCameraSystem.cameraAxis { axis = place, cameraPosition = place, lockedCameraPivot = place });
        game.Run(0.5);
        Assert.Equal(before, eye.Position);
        game.Tap(KeyCode.Escape);
        game.RunUntil(() => Vector3.Distance(rig.lockedCameraPosition!.Position, eye.Position) < 0.01f, 4);
    }

    /// <summary>A shot or an event of the level may take the screen and leave the machine.</summary>
    [Theory]
    [InlineData("uses a computer", "Computer/Viewpoint")]
    [InlineData("hides", "Locker/Place")]
    [InlineData("steers a turret", "Turret/Eye")]
    public void WhereverItIsThePlayerDoesntLoseItWithThatPlace(string doing, string place)
    {
        // The moment tells both the room to load and how to bring the player into the situation.
        Moment moment = Moments.Find(doing);
        using TestGame game = TestGame.Load(moment.Room);
        game.Run(0.3);
        moment.Begin(game);
        game.Run(1.5);
        playerController who = game.Get<playerController>(Character);
        Camera eye = who.getPlayerCameraManager()!.getMainCamera()!;
        // Makes sure that the camera really hangs at or below the place. Otherwise destroying it
        // couldn't take the camera along, and the test would show nothing.
        Assert.True(eye.Transform.IsAtOrBelow(game[place].Transform));
        game[place].Destroy();
        game.Run(1);
        // Being alive isn't enough: the camera must run and hang below the player's rig again.
        Assert.True(eye.IsAlive() && eye.IsRunning && eye.Transform.IsAtOrBelow(who.getPlayerCameraManager()!.Transform));
    }
}
