/*
 * Checks cameras that are led through a level by cuts, flights and glides, a block that moves on a
 * path, and the curve beneath them. Levers of the room start the films; lamps show which events
 * have been raised, "Lamp 1" to "Lamp 3" at the places and "Lamp end" at the finish. Tests let the
 * game run for set times and compare the camera's place and direction with those of the places.
 * What the player may do meanwhile, such as opening his bag or skipping the film, is checked as
 * well.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Cameras and blocks that go along places and curves.</summary>
public sealed class CameraPathTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("camera-paths");

    /// <summary>
    /// One frame passes before each test, so that the components of the room have started when a
    /// lever is used.
    /// </summary>
    public CameraPathTests() => game.Frames(1);

    public void Dispose() => game.Dispose();

    [Fact]
    public void CutsFromPlaceToPlaceAndTellsOfEach()
    {
        game.Get<simpleEventSystem>("Lever cuts").activateDevice();
        // A round takes 3.1 s. At 1.1, 4.2 and 7.3 s the camera stands at its place with the lamp
        // still dark; at 3.1, 6.2 and 9.3 s the lamp is lit. An event thus comes when the stay at
        // a place is over, not on arrival.
        for (int i = 0; i < 3; i++)
        {
            string[] places = ["First", "Second", "Third"];
            game.Run(1.1);
            Assert.Equal(game[places[i]].Transform.Position, game["Film"].Transform.Position);
            Assert.False(IsLit($"Lamp {i + 1}"));
            Assert.False(IsLit("Lamp end"));
            game.Run(2);
            Assert.True(IsLit($"Lamp {i + 1}"));
        }

        Assert.True(IsLit("Lamp end"));
        Assert.False(game["Film"].IsActive);
    }

    /// <summary>Else the camera flew on unseen, and nobody could open his bag until it was there.</summary>
    [Theory]
    [InlineData("Lever cuts")]
    [InlineData("Lever flight")]
    public void WhoeverSkipsAFilmHasItsEndAtOnce(string lever)
    {
        // Ties the film to a shared moment with a sequence before the lever is used, so that
        // Escape has a film to skip.
        game["Film"].Add<sharedMoment>(moment => moment.sequence = game.Scene.Create("Sequence").Add<eventTriggerSystem>());
        game.Get<simpleEventSystem>(lever).activateDevice();
        game.Run(1.5);
        menuPause menus = game.Scene.Find<menuPause>()!;
        Assert.False(menus.canOpenMenu() || IsLit("Lamp end"));
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        // Skipping leaves out the waiting but not the events: the lamp of the first place and that
        // of the end must both be lit.
        Assert.True(IsLit("Lamp 1") && IsLit("Lamp end"));
        // The same Escape mustn't open the pause menu as well, hence the false for gamePaused.
        Assert.Equal((false, true, false), (game["Film"].IsActive, menus.canOpenMenu(), menus.gamePaused));
    }

    /// <summary>The curve passes the second place a little before its joint.</summary>
    [Fact]
    public void ACameraThatLooksAheadLooksBackToNoPlace()
    {
        cameraWaypointSystem flight = game.Get<cameraWaypointSystem>("Flight");
        // So quick that the view doesn't lag behind the direction it is to take.
        flight.rotationSpeed = 1000f;
        // Puts the second place on the curve just before the joint, so the camera passes it while
        // still on the first piece. A view that kept turning to it would then look backwards.
        game["Second"].Transform.Position = flight.spline!.GetPoint(0.48f);
        flight.waypointList.ForEach(static point => (point.usePointToLook, point.rotateCameraToNextWaypoint) = (false, true));
        game.Get<simpleEventSystem>("Lever flight").activateDevice();
        Transform camera = game["Film"].Transform;
        int looks = 0;
        for (int i = 0; i < 600; i++)
        {
            Vector3 before = camera.Position;
            game.Frames(1);
            Vector3 step = camera.Position - before;
            // Very small steps have no clear direction, and the first three frames belong to the
            // start. For the others, -0.1 allows the view to be up to about 96 degrees off the
            // way.
            if (step.Length() > 0.005f && i > 2)
            {
                looks++;
                Assert.True(Vector3.Dot(camera.Forward, step.Normalized()) > -0.1f, $"in frame {i}");
            }
        }

        // Without enough frames that were compared, the loop would pass on a camera that stands
        // still.
        Assert.True(looks > 50);
    }

    /// <summary>More curves than places, and the very end of the way, are no trouble.</summary>
    [Fact]
    public void FliesAlongACurveFromWhereTheCameraIs()
    {
        game.Get<cameraWaypointSystem>("Flight").waypointList.RemoveAt(1);
        // The flight has to begin here: after 0.1 s the camera may be at most 1.5 m away, which
        // rules out a jump to the start of the curve.
        game["Film"].Transform.Position = new Vector3(0f, 2f, -10f);
        game.Get<simpleEventSystem>("Lever flight").activateDevice();
        game.Run(0.1);
        Assert.True(Vector3.Distance(new Vector3(0f, 2f, -10f), game["Film"].Transform.Position) < 1.5f);
        game.Run(4);
        Assert.True(Vector3.Distance(new Vector3(0f, 6f, 8f), game["Film"].Transform.Position) < 0.7f);
        game.Run(4.2);
        Assert.True(IsLit("Lamp end"));
        // At the end the camera stands exactly on the last point, not merely near it as on the
        // way.
        Assert.Equal(new Vector3(9f, 3f, -8f), game["Film"].Transform.Position);
    }

    /// <summary>Nobody said how quickly it turns.</summary>
    [Fact]
    public void GlidingItTurnsToWhatItIsToLookAt()
    {
        cameraWaypointSystem path = game.Scene.Create("Glide").Add<cameraWaypointSystem>();
        SceneObject film = game.Scene.Create("Lens");
        film.Add<Camera>();
        Transform seen = game.Scene.Create("Seen", new Vector3(-20f, 3f, 0f)).Transform;
        (path.currentCameraTransform, path.movementSpeed) = (film.Transform, 2f);
        path.waypointList.Add(new()
        {
            waypointTransform = game.Scene.Create("End", new Vector3(0f, 3f, 8f)).Transform,
            smoothTransitionToNextPoint = true,
            usePointToLook = true,
            pointToLook = seen,
        });
        // rotationSpeed was left as it is; even so the view must be within 8 degrees of the point
        // after 3 s.
        path.checkMovementCoroutine(true);
        game.Run(3);
        Assert.InRange(Maths.Angle(film.Transform.Forward, seen.Position - film.Transform.Position), 0f, 8f);
    }

    [Fact]
    public void FromEachPlaceItLooksToTheNextOne()
    {
        game.Get<cameraWaypointSystem>("Cuts").waypointList.ForEach(static point => point.rotateCameraToNextWaypoint = true);
        game.Get<simpleEventSystem>("Lever cuts").activateDevice();
        // Still at the first place, so the view leads to the second.
        game.Run(1.5);
        Transform film = game["Film"].Transform;
        Assert.InRange(Maths.Angle(film.Forward, game["Second"].Transform.Position - film.Position), 0f, 0.1f);
        // At 7.5 s the camera is at the third place, which has no next one, so it takes that
        // place's own direction.
        game.Run(6);
        Assert.InRange(Maths.Angle(film.Forward, game["Third"].Transform.Forward), 0f, 0.1f);
    }

    /// <summary>
    /// A speed of 0 would never bring the camera to the next place, so starting the path has to
    /// report the mistake.
    /// </summary>
    [Fact]
    public void SaysThatItNeedsASpeed() => game.ExpectError(
        "needs a movementSpeed above 0", () =>
        {
            game.Get<cameraWaypointSystem>("Flight").movementSpeed = 0f;
            game.Get<cameraWaypointSystem>("Flight").checkMovementCoroutine(true);
        });

    /// <summary>
    /// The block is at 4 after two seconds and at -4 after four, passing the middle at the odd
    /// ones.
    /// </summary>
    [Theory]
    [InlineData(1, 0f)]
    [InlineData(2, 4f)]
    [InlineData(3, 0f)]
    [InlineData(4, -4f)]
    public void ABlockGoesToAndFro(int seconds, float x)
    {
        // The constructor has already run a frame, so slightly less than the full time is left to
        // run.
        game.Run(seconds - 0.02);
        Vector3 place = game["Carrier/Block"].Transform.Position;
        Assert.True(Vector3.Distance(new Vector3(x, 1f, 5f), place) < 0.2f, $"is at {place}");
    }

    [Fact]
    public void HandlesKeepTheirJointSmooth()
    {
        BezierSpline curve = game.Get<BezierSpline>("Rails");
        // Mirrored handles lie opposite each other around joint 3, which is at the origin: (-1,
        // -1, 0) on one side gives (1, 1, 0) on the other. Moving the joint up by 2 takes its
        // handles along, so point 2 comes to (-1, 1, 0).
        curve.SetControlPointMode(3, BezierControlPointMode.Mirrored);
        curve.SetControlPoint(2, new Vector3(-1f, -1f, 0f));
        Assert.Equal(new Vector3(1f, 1f, 0f), curve.GetControlPoint(4));
        curve.SetControlPoint(3, new Vector3(0f, 2f, 0f));
        Assert.Equal(new Vector3(-1f, 1f, 0f), curve.GetControlPoint(2));
        curve.Loop = true;
        // A loop must close: its end is its beginning.
        Assert.Equal(curve.GetPoint(0f), curve.GetPoint(1f));
    }

    [Fact]
    public void NobodyOpensHisBagDuringAFilm()
    {
        menuPause menus = game.Get<menuPause>("Player/HUD");
        game.Get<simpleEventSystem>("Lever cuts").activateDevice();
        game.Run(1.5);
        game.Tap(KeyCode.I);
        game.Run(0.2);
        Assert.False(menus.playerMenuActive);
        // The same key has to work again as soon as the film is over, so the refusal above came
        // from the film.
        game.RunUntil(() => IsLit("Lamp end"));
        game.Tap(KeyCode.I);
        game.Run(0.2);
        Assert.True(menus.playerMenuActive);
    }

    /// <summary>A film may use the camera that is there.</summary>
    [Fact]
    public void ThePlayersOwnCameraComesBackToHim()
    {
        // Remembers the place relative to the parent, since that must be restored wherever the
        // player stands by then.
        Transform camera = game.Scene.Find<playerCamera>()!.mainCamera!.Transform;
        (Vector3 place, Quaternion look) = (camera.LocalPosition, camera.LocalRotation);
        cameraWaypointSystem film = game.Get<cameraWaypointSystem>("Flight");
        film.setCurrentCameraTransform(camera.Object);
        film.checkMovementCoroutine(true);
        game.Run(2);
        // Proves that the film did move the camera; otherwise finding it in its old place would
        // mean nothing.
        Assert.True(Vector3.Distance(place, camera.LocalPosition) > 1f, "there is no film");
        game.RunUntil(() => IsLit("Lamp end"), atMost: 15);
        game.Run(1);
        Assert.Equal(place, camera.LocalPosition);
        // A quaternion and its negative are the same rotation, so the sign of the product is
        // dropped and 1 means equal.
        Assert.Equal(1f, MathF.Abs(Quaternion.Dot(look, camera.LocalRotation)), 0.0001f);
    }

    private bool IsLit(string lamp) => game.Get<Light>($"{lamp}/Lamp").Enabled;
}
