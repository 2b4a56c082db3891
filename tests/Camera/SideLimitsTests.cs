/*
 * Builds a small flat world along x in which a locked camera follows the player, and checks how
 * far it may follow. Put sets a player down at an x, See reads where his camera is, and Look sends
 * the first player to the flat view or to the yard seen from above. Tests run the game after a
 * move, since the camera needs time to reach its place. Between the steps they invite a second
 * player, save and load, or lend the camera to a film.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>How far the camera goes in a flat world, for everybody and in a loaded game.</summary>
public sealed class SideLimitsTests : IDisposable
{
    /// <summary>
    /// Ends lies at 0 and holds the camera's x between -5 and 5 from the start. Near Part lies at 3
    /// with 2 to each side, so there x may be 1 to 5, and z becomes -6 instead of -9. Its trigger
    /// spans x from 2 to 4: a player at 3.8 is inside, one at -2 or -8 isn't. Its events name the
    /// player first and then set the limit on him.
    /// </summary>
    private readonly TestGame game = TestGame.FromObjects("""
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
        {
          "name": "Pivot",
          "children": [
            { "name": "Axis", "position": [0, 2.2, -9], "children": [{ "name": "Eye", "rotation": [4, 0, 0] }] },
            { "name": "Aim", "position": [0, 1.3, 0], "children": [{ "name": "Direction" }] },
          ],
        },
        { "name": "Yard", "children": [{ "name": "Axis", "position": [0, 9, 0], "children": [{ "name": "Eye", "rotation": [80, 0, 0] }] }] },
        {
          "name": "Views",
          "lockedCameraSystem": { "lockedCameraList": [{ "name": "Flat world", "cameraTransformList": [{
            "axis": "Pivot/Axis", "cameraPosition": "Pivot/Axis/Eye", "lockedCameraPivot": "Pivot", "cameraTransitionSpeed": 5,
            "startGameWithThisView": true, "playerForView": "Game/Players/Player/Character", "followPlayerPosition": true,
            "use2_5dView": true, "moveInXAxisOn2_5d": true, "pivot2_5d": "Pivot/Aim", "lookDirection2_5d": "Pivot/Aim/Direction",
          }, {
            "axis": "Yard/Axis", "cameraPosition": "Yard/Axis/Eye", "lockedCameraPivot": "Yard", "followPlayerPosition": true, "useTopDownView": true,
          }] }] },
        },
        {
          "name": "Ends",
          "camera2_5dZoneLimitSystem": {
            "startGameWithThisLimit": true, "playerForView": "Game/Players/Player/Character", "widthLimitLeft": 5, "widthLimitRight": 5, "useHeightLimit": false,
          },
        },
        {
          "name": "Near Part", "position": [3, 2, 0], "BoxCollider": { "isTrigger": true, "size": [2, 5, 3] },
          "camera2_5dZoneLimitSystem": { "widthLimitLeft": 2, "widthLimitRight": 2, "useHeightLimit": false, "setCameraForwardPosition": true, "cameraForwardPosition": -6 },
          "TriggerEvents": { "entered": [["Near Part", "camera2_5dZoneLimitSystem.setCurrentPlayer"], ["Near Part", "camera2_5dZoneLimitSystem.setCameraLimitOnPlayer"]] },
        },
        """);

    public void Dispose() => game.Dispose();

    [Fact]
    public void HoldForWhoeverPlaysAlong()
    {
        Party.Invite(game);
        game.Run(0.5);
        Put(1, -8f);
        Put(2, -8f);
        game.Run(1);
        Assert.Equal((-5f, -5f), (See(1).X, See(2).X));
    }

    /// <summary>There is no way round him. Whoever stands isn't pushed along, and two who stand don't do so in one place.</summary>
    [Fact]
    public void WhoeverWalksPassesHisFriend()
    {
        Party.Invite(game);
        game.Run(0.5);
        Put(1, 0f);
        Put(2, 0f);
        game.Run(1);
        float friend = PlaceOf(2);
        Assert.InRange(MathF.Abs(PlaceOf(1) - friend), 0.4f, 1.5f);
        // The key leads toward the friend, so a distance of 2 or more afterwards means that he got
        // past.
        game.Scene.Input.Press(PlaceOf(1) < friend ? KeyCode.D : KeyCode.A);
        game.Run(1.5);
        Assert.InRange(MathF.Abs(PlaceOf(1) - friend), 2f, 9f);
        Assert.Equal(friend, PlaceOf(2), 0.1f);
    }

    /// <summary>His friend is elsewhere, and sees as before, also where hands move the view.</summary>
    [Fact]
    public void BringOnlyHimNearWhoIsThere()
    {
        Party.Invite(game);
        game.Get<lockedCameraSystem>("Views").lockedCameraList[0].cameraTransformList[0].canMoveCamera = true;
        game.Run(0.5);
        Put(1, 3.8f);
        Put(2, -2f);
        game.Run(1.5);
        Assert.Equal((-6f, -9f), (See(1).Z, See(2).Z));
    }

    [Theory]
    [InlineData(-8f, -5f, -9f)]
    [InlineData(3.8f, 3.8f, -6f)]
    public void HoldInALoadedGame(float player, float x, float z)
    {
        game.Run(0.5);
        Put(1, player);
        game.Run(1.5);
        Assert.Equal((x, z), See(1));
        // The test runs no more frames after the load: the camera has to be in its place at once.
        game.SaveAndLoad();
        Assert.Equal((x, z), See(1));
    }

    /// <summary>As those from before the limits were kept.</summary>
    [Fact]
    public void HoldWhereTheSaveSaysNothingOfThem()
    {
        game.Run(0.5);
        // The save then carries no limit of Ends, and after the load the scene's own start limit
        // must take hold again.
        game["Ends"].Destroy();
        game.Frames(1);
        game.SaveAndLoad();
        Put(1, -8f);
        game.Run(1);
        Assert.Equal(-5f, See(1).X);
    }

    /// <summary>He was in the yard, which is seen from above.</summary>
    [Fact]
    public void StayNearForWhoeverComesBack()
    {
        game.Run(0.5);
        Put(1, 3.8f);
        game.Run(1.5);
        Assert.Equal(-6f, See(1).Z);
        // He doesn't move meanwhile, so he stays inside the trigger and doesn't enter it anew. The
        // nearness has to outlast the change of views.
        Look("Yard/Axis/Eye");
        game.Run(1);
        Look("Pivot/Axis/Eye");
        game.Run(1);
        Assert.Equal(-6f, See(1).Z);
    }

    /// <summary>It borrowed the player's camera from there.</summary>
    [Fact]
    public void AFilmGivesTheCameraBackToTheFlatWorld()
    {
        game.Run(1.5);
        (float X, float Z) before = See(1);
        cameraWaypointSystem film = game.Scene.Create("Film").Add<cameraWaypointSystem>();
        film.currentCameraTransform = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").mainCamera!.Transform;
        film.waypointList.Add(new() { waypointTransform = game["Near Part"].Transform, timeOnFixedPosition = 0.5f });
        film.checkMovementCoroutine(true);
        game.Run(0.3);
        // The film stays 0.5 seconds at its waypoint, so after 0.3 it still has the camera.
        // Without this check, a film that never moved it would pass the last line too.
        Assert.NotEqual(before, See(1));
        game.Run(1);
        Assert.Equal(before, See(1));
    }

    /// <summary>Behind a door of the flat world lies a yard, which is seen from above.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DoNotHoldInAnotherView(bool isLoaded)
    {
        game.Run(0.5);
        Look("Yard/Axis/Eye");
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(-12f, 0f, 9f);
        game.Run(1);
        // He is beyond -5 and off the line where z is 0. The camera right above him shows that
        // neither limit of the flat world reaches into the yard.
        Assert.Equal((-12f, 9f), See(1));
        if (isLoaded)
        {
            game.SaveAndLoad();
            game.Run(1);
            Assert.Equal((-12f, 9f), See(1));
        }

        Look("Pivot/Axis/Eye");
        game.Run(1);
        Assert.Equal(-5f, See(1).X);
    }

    private float PlaceOf(int player) => game[$"Game/Players/Player {player}/Character"].Transform.Position.X;

    /// <summary>
    /// Names the first player to the view system, then picks the view by its eye, the object listed
    /// there as cameraPosition.
    /// </summary>
    private void Look(string eye)
    {
        lockedCameraSystem views = game.Get<lockedCameraSystem>("Views");
        views.getPlayerGameObject(game["Game/Players/Player 1/Character"]);
        views.setCameraTransform(game[eye]);
    }

    private void Put(int player, float x) => game[$"Game/Players/Player {player}/Character"].Transform.Position = new Vector3(x, 0f, 0f);

    private (float X, float Z) See(int player)
    {
        Vector3 eye = game.Get<playerCamera>($"Game/Players/Player {player}/Camera Rig").mainCamera!.Transform.Position;
        // Rounded to a tenth, so that a pair can be compared with plain numbers by an Equal that
        // takes no tolerance.
        return (MathF.Round(eye.X, 1), MathF.Round(eye.Z, 1));
    }
}
