/*
 * Drives a simulated game and asserts where the camera stands and what it shows when walls,
 * ceilings, water or other people are near. A test loads or builds a level, places the character
 * and the obstacles, lets time run so that the camera settles, feeds in keys and mouse movements,
 * and checks each frame or the end state. Many tests start from BeginInTheOpen, which puts the
 * character at (-3, 0, -36), and reckon their walls from that spot. PlaceOfCamera gives the camera
 * in the axes of the pivot at his head: X to the right, Y up, negative Z behind him.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Nothing comes between the player and the character, and the camera is never inside anything.</summary>
public sealed class WallTests
{
    /// <summary>
    /// Limits both physics queries of the endurance test, so a collider outside this mask counts
    /// neither as touching the camera nor as hiding the character.
    /// </summary>
    private static readonly LayerMask Walls = new LayerMask(1);
    /// <summary>
    /// Filled by the overlap query in each frame of the endurance test. It is empty again whenever
    /// that frame's assertion passes, and xUnit makes a new instance for each test case, so nothing
    /// is carried from one case to another.
    /// </summary>
    private readonly List<Collider> touched = [];

    /// <summary>
    /// He walks forward and to the right at once, so he meets the wall at a slant and then slides
    /// along it. The distance is checked in each of the 150 frames, because a short dip towards his
    /// head would be over by the end.
    /// </summary>
    [Fact]
    public void StaysBehindWhoWalksAlongAWall()
    {
        using TestGame game = TestGame.Load("on-foot");
        // Wall takes the middle and the size of a block. With its middle at x = 1 and a thickness
        // of 1, the face is at x = 0.5, which is 3.5 m to the right of where he starts; it runs
        // from z = -40 to z = 0.
        game.Scene.Wall(new Vector3(1f, 2f, -20f), new Vector3(1f, 4f, 40f));
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        rig.playerControllerGameObject!.Transform.Position = new Vector3(-3f, 0f, -36f);
        game.Run(0.2);
        game.Scene.Input.Press(KeyCode.W);
        game.Scene.Input.Press(KeyCode.D);
        for (int i = 0; i < 150; i++)
        {
            game.Frames(1);
            float distance = Vector3.Distance(rig.mainCamera!.Transform.Position, rig.pivotCameraTransform!.Position);
            Assert.True(distance > 2.7f, $"comes as near as {distance} m");
        }
    }

    /// <summary>The camera swings round him instead of coming near, and the view follows as far as he needs.</summary>
    [Theory]
    [InlineData(0.35f, 4f)]
    [InlineData(0.7f, 4f)]
    [InlineData(0.5f, 2.4f)]
    public void WithTheBackToAWallOneSeesOneself(float distance, float ceiling)
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        // Half of the wall's thickness is added to the distance, so its face is exactly that far
        // behind him: for 0.35 the middle is at z = -36.85 and the face at -36.35, while he stands
        // at -36.
        game.Scene.Wall(new Vector3(-3f, 2f, -36.5f - distance), new Vector3(12f, 4f, 1f));
        // The slab is 1 m thick, so its middle lies half a metre above the wanted ceiling: for 2.4
        // it is at 2.9 and the underside at 2.4.
        game.Scene.Wall(new Vector3(-3f, ceiling + 0.5f, -36f), new Vector3(12f, 1f, 12f));
        game.Run(1.5);
        // X and Y run from 0 to 1 across the picture, and Z is the depth before the camera. Z has
        // to be checked as well, since a point behind the camera can also get X and Y within the
        // picture.
        Vector3 head = rig.mainCamera!.ToViewport(rig.pivotCameraTransform!.Position);
        // Three things must hold together: he isn't faded out, his head is well inside the edges,
        // and the camera is more than 1.15 m from it. Without the last one, a camera pressed close
        // to his head could pass.
        Assert.True(rig.playerControllerManager!.SeesHimself() && head is { X: > 0.1f and < 0.9f, Y: > 0.1f and < 0.9f, Z: > 0f }
            && PlaceOfCamera(rig).Length() > 1.15f,
            $"his head is at {head} of the picture, the camera at {PlaceOfCamera(rig)}");
    }

    /// <summary>Not the back of somebody who stands where the camera would swing to.</summary>
    [Fact]
    public void WithTheBackToAWallOneSeesPastWhoStandsBesideOne()
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        Vector3 place = rig.playerControllerGameObject!.Transform.Position;
        // The face of this wall is 0.85 - 0.5 = 0.35 m behind him, and the underside of the slab
        // in the next line is at 2.7 - 0.5 = 2.2 m. That leaves the camera little choice but to
        // swing aside, where the friend may stand.
        game.Scene.Wall(place + new Vector3(0f, 2f, -0.85f), new Vector3(12f, 4f, 1f));
        game.Scene.Wall(place + new Vector3(0f, 2.7f, 0f), new Vector3(12f, 1f, 12f));
        Vector3 friend = place + new Vector3(0.9f, 0f, 0.3f);
        game.Scene.Copy(game.Scene.Templates.Find("person")!, friend, Quaternion.Identity);
        game.Run(1.5);
        // Heights are dropped here and for the friend, so what follows is measured on the ground:
        // how near the line from the camera to the player's head passes to the friend's middle.
        Vector3 eye = rig.mainCamera!.Transform.Position, way = (rig.pivotCameraTransform!.Position - eye).OnPlane(Vector3.UnitY);
        Vector3 toFriend = (friend - eye).OnPlane(Vector3.UnitY);
        // The share of the way at which the line is nearest to the friend, held between camera and
        // head. With way (0, 0, 2) and toFriend (0.5, 0, 1) it is 2 / 4 = 0.5, the nearest point
        // is (0, 0, 1), and the friend is 0.5 m beside it, which passes the limit of 0.35.
        float along = Maths.Clamp01(Vector3.Dot(toFriend, way) / way.LengthSquared());
        Assert.True((toFriend - (way * along)).Length() > 0.35f);
    }

    /// <summary>The hand that turns the look leads the camera into neither of its walls.</summary>
    [Theory]
    [InlineData(12f)]
    [InlineData(3f)]
    public void WhoeverTurnsInANicheKeepsTheCameraAtADistance(float pixels)
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        BuildNiche(game);
        // The camera first finds its place in the niche, so that the loop judges only what turning
        // does to it and not the way there.
        game.Run(1.2);
        for (int i = 0; i < 120; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(pixels, 0f));
            game.Frames(1);
            // Checked after each single frame, as the camera could dip towards his head while it
            // changes from one wall to the next and be back before the turn ends.
            Assert.True(PlaceOfCamera(rig).Length() > 0.9f, $"{PlaceOfCamera(rig).Length()} m in frame {i}");
        }
    }

    /// <summary>From above his head he would shoot at the floor before him.</summary>
    [Fact]
    public void WhoeverHoldsAWeaponInANicheLooksAhead()
    {
        using var armed = new ArmedGame("checkpoints");
        armed.Own("Rifle");
        armed.Draw("Rifle");
        // The niche is built round the place where the player of this level stands, because
        // BuildNiche looks him up itself instead of relying on the fixed spot of BeginInTheOpen.
        BuildNiche(armed.Game);
        armed.Game.Run(1.5);
        // The Y of a forward vector is the sine of its slope, so -0.6 allows a view of at most
        // about 37 degrees downwards.
        Assert.True(armed.Player.playerCameraManager!.mainCamera!.Transform.Forward.Y > -0.6f);
    }

    /// <summary>
    /// Guards may shoot from there. The view neither stands still under his hand nor leaps, and he is back when there is room.
    /// </summary>
    [Theory]
    [InlineData(0.35f, 48f, 1)]
    [InlineData(0.7f, 48f, 1)]
    [InlineData(0.35f, 4f, 12)]
    public void WhoeverSlowlyTurnsWithHisBackToAWallSeesWhereHeTurns(float distance, float pixels, int frames)
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Scene.Wall(new Vector3(-3f, 2f, -36.5f - distance), new Vector3(12f, 4f, 1f));
        // The turn begins at -100 degrees. Each of the 20 steps moves the mouse by 48 pixels in
        // all, about 10 degrees, so it ends near +100 and passes the direction in which the wall
        // is straight behind him.
        rig.Transform.Rotation = Rotation.Euler(0f, -100f, 0f);
        game.Run(1.5);
        Transform view = rig.mainCamera!.Transform;
        int stood = 0;
        for (int i = 0; i < 20; i++)
        {
            Vector3 before = view.Forward;
            for (int j = 0; j < frames; j++)
            {
                // The rows of data spread the same 48 pixels differently: at once in one frame, or
                // as 4 pixels in each of 12 frames. A slow hand must lead the view as far as a
                // quick one.
                game.Scene.Input.MoveMouseBy(new Vector2(pixels, 0f));
                game.Frames(1);
            }

            // The view may lag behind the hand, so it gets 0.3 s to catch up before the angle of
            // this step is taken.
            game.Run(0.3);
            // The sign matters: a view that swings back against the hand gives a negative angle,
            // and the range below allows no more than 1 degree of that. Its upper end of 16
            // catches a leap, as a step should give about 10.
            float turned = Maths.SignedAngleOnPlane(before, view.Forward, Vector3.UnitY);
            stood += turned < 5f ? 1 : 0;
            Assert.InRange(turned, -1f, 16f);
        }

        // A step below 5 degrees counts as standing still. Two of the 20 may do so, for instance
        // where the camera has to change its side.
        Assert.InRange(stood, 0, 2);
        Assert.True(rig.playerControllerManager!.SeesHimself());
    }

    /// <summary>From above, where the wall leaves no other room. While the camera goes past his head he is a shade.</summary>
    [Theory]
    [InlineData(0.35f, 2.4f)]
    [InlineData(0.35f, 9f)]
    [InlineData(0.5f, 2.4f)]
    [InlineData(0.7f, 9f)]
    public void WhoeverSlowlyTurnsWithHisBackToAWallIsNeverGone(float distance, float ceiling)
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Scene.Wall(new Vector3(-3f, 2f, -36.5f - distance), new Vector3(12f, 4f, 1f));
        game.Scene.Wall(new Vector3(-3f, ceiling + 0.5f, -36f), new Vector3(12f, 1f, 12f));
        // From -100 degrees, 240 steps of 4 pixels make 960 pixels or about 200 degrees, so the
        // slow turn sweeps through the directions in which the wall is behind him.
        rig.Transform.Rotation = Rotation.Euler(0f, -100f, 0f);
        game.Run(1.5);
        for (int i = 0; i < 240; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(4f, 0f));
            game.Frames(2);
            // Taken from the head of the figure and not from the pivot, since the question is
            // whether the body itself can be seen.
            Vector3 head = rig.mainCamera!.ToViewport(rig.figure.head);
            float seen = rig.playerControllerManager!.OpacityToHimself();
            // Fading down to a fifth is allowed, and the head may sink below the lower edge by 0.3
            // of the picture's height, but it may leave neither at the sides nor at the top, nor
            // get behind the camera.
            Assert.True(seen > 0.2f && head is { X: > 0f and < 1f, Y: > -0.3f and < 1f, Z: > 0f },
                $"step {i}: {seen} of him is left, his head is at {head} of the picture");
        }
    }

    /// <summary>Also where he presses his shoulder against its side, and his head nearly touches the curve.</summary>
    [Fact]
    public void WhoeverCreepsToAndFroInAPipeStaysInHisPicture()
    {
        using TestGame game = TestGame.Load("training-ground");
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        Transform character = rig.playerControllerGameObject!.Transform;
        game.Run(0.5);
        character.Position = new Vector3(-17.45f, 6.1f, 20.19f);
        // Body and look both face along the pipe, towards +X. Forward and back then move him along
        // it, while A and D press him against its sides.
        character.Rotation = rig.Transform.Rotation = Rotation.Euler(0f, 90f, 0f);
        game.Tap(KeyCode.C);
        game.Run(1);
        // A fixed walk of short pushes, mostly back and forth with some to the side, so that he
        // comes to rest at several places and close to the curve of the pipe.
        foreach ((KeyCode key, double seconds) in new[]
        {
            (KeyCode.S, 0.4), (KeyCode.D, 0.15), (KeyCode.S, 0.14), (KeyCode.S, 0.52), (KeyCode.W, 0.24), (KeyCode.S, 0.45),
            (KeyCode.A, 0.07), (KeyCode.W, 0.5), (KeyCode.A, 0.46), (KeyCode.S, 0.2),
        })
        {
            game.Hold(seconds, key);
            // The first check comes right after the key is let go, the other four at steps of 0.25
            // s, so both the moment of stopping and the settled camera are covered.
            for (int i = 0; i < 5; i++)
            {
                float distance = Vector3.Distance(rig.mainCamera!.Transform.Position, rig.pivotCameraTransform!.Position);
                Assert.True(distance > 1f && rig.playerControllerManager!.SeesHimself(), $"{distance} m at {character.Position} after {key}");
                game.Run(0.25);
            }
        }
    }

    /// <summary>A quick half turn is half a turn. A step away from the wall he is in his picture again.</summary>
    [Theory]
    [InlineData(9, false)]
    [InlineData(36, false)]
    [InlineData(9, true)]
    public void WhoeverTurnsHisBackToAWallLooksWhereHisHandLeads(int frames, bool isInCorner)
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        // This wall is before him at first: its face is at z = -35.6, 0.4 m ahead. Only the half
        // turn brings it to his back.
        game.Scene.Wall(new Vector3(-3f, 2f, -35.1f), new Vector3(12f, 4f, 1f));
        if (isInCorner)
        {
            // The face of the second wall is at x = -3.5, half a metre to his left before he
            // turns.
            game.Scene.Wall(new Vector3(-4f, 2f, -36f), new Vector3(1f, 4f, 12f));
        }

        game.Run(0.5);
        Transform view = rig.mainCamera!.Transform;
        float turned = 0f;
        // The 30 frames after the turn move no mouse. They let a view that lags behind the hand
        // arrive before the sum is judged.
        for (int i = 0; i < frames + 30; i++)
        {
            Vector3 before = view.Forward;
            // The turn is 864 pixels however many frames it takes: 96 in each of 9 frames, or 24
            // in each of 36. The assertion on the sum ties this to 180 degrees, or about 4.8
            // pixels for a degree.
            game.Scene.Input.MoveMouseBy(new Vector2(i < frames ? 864f / frames : 0f, 0f));
            game.Frames(1);
            // Added up frame by frame, because one angle between the first and the last view
            // couldn't tell a half turn to the right from one to the left, nor show that the view
            // went round the wrong way.
            turned += Maths.SignedAngleOnPlane(before, view.Forward, Vector3.UnitY);
        }

        Assert.InRange(turned, 175f, 185f);
        game.Hold(0.7, KeyCode.W);
        Assert.True(rig.playerControllerManager!.SeesHimself());
    }

    /// <summary>He strikes, steps to and fro and turns to the guard, so that the wall is on another side each time.</summary>
    [Fact]
    public void InAFistFightBesideAHutTheCameraHardlyLeaps()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" },
            { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [-2, 0, -0.5], "rotation": -90 } } },
            { "name": "House", "stand": [0, 0, 0], "solid": { "size": [2.6, 2.4, 2.6] } },
            { "name": "Roof", "stand": [0, 2.1, 0], "solid": { "shape": "cone", "steps": 4, "size": [4.4, 1.7, 4.4] } },
            { "template": "guard", "name": "Guard", "position": [-3.4, 0, -0.5], "rotation": 90, "health": { "invincible": true } }
            """);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        SceneObject body = rig.playerControllerGameObject!;
        // Neither he nor the guard, who is invincible in the level's data, can be killed, so the
        // fight lasts through all the rounds.
        body.Get<health>()!.setInvincibleState(true);
        game.Run(0.5);
        // The fixed seed gives the same order of steps in each run, so the number of leaps can be
        // compared after a change.
        var random = new Random(3);
        KeyCode[] ways = [KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D];
        int leaps = 0;
        for (int i = 0; i < 60; i++)
        {
            KeyCode way = ways[random.Next(4)];
            game.Scene.Input.Press(way);
            game.Scene.Input.Press(KeyCode.F);
            for (int j = 0; j < 25; j++)
            {
                // Measured from the pivot, so that a step which moves the head and the camera
                // alike isn't taken for a leap.
                Vector3 before = PlaceOfCamera(rig);
                Vector3 toGuard = game["Guard"].Transform.Position - body.Transform.Position;
                float aside = Maths.SignedAngle(rig.Transform.Forward, toGuard, Vector3.UnitY);
                // In two rounds of three he turns towards the guard, 16 pixels a frame, as long as
                // the guard is more than 15 degrees aside. In each third round the look stays
                // where it is, and his steps alone change where the hut is.
                game.Scene.Input.MoveMouseBy(new Vector2(i % 3 != 0 && MathF.Abs(aside) > 15f ? MathF.CopySign(16f, aside) : 0f, 0f));
                game.Frames(1);
                // More than 0.25 m within one frame is a leap. There are 60 rounds of 25 frames,
                // so 1500 frames are judged, and six leaps are still accepted.
                leaps += Vector3.Distance(before, PlaceOfCamera(rig)) > 0.25f ? 1 : 0;
            }

            game.Scene.Input.Release(KeyCode.F);
            game.Scene.Input.Release(way);
        }

        Assert.True(leaps < 7, $"it leaps {leaps} times in 30 seconds");
    }

    /// <summary>He turns about his middle there, until his neck is in the floor: from below it one sees the sky.</summary>
    [Fact]
    public void WhoeverComesThroughAVentIntoAWeightlessRoomIsSeenFromWithin()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" },
            { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [60, 1, 60] } },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -8] } } },
            { "template": "weightless-room", "name": "Room", "position": [0, 0, 4] },
            { "name": "Ceiling", "stand": [0, 6, 4], "solid": { "size": [10.8, 0.4, 10.8] } },
            { "name": "North", "stand": [0, 0, 9.2], "solid": { "size": [10.4, 6, 0.4] } },
            { "name": "Above the vent", "stand": [0, 1.2, -1.2], "solid": { "size": [10.4, 4.8, 0.4] } }
            """);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        game.Run(0.5);
        // He has to crouch first, as the wall above the vent begins at a height of 1.2 m. Only
        // then does the long walk forward bring him through into the room.
        game.Tap(KeyCode.C);
        game.Hold(8.5, KeyCode.W);
        float lowest = float.PositiveInfinity;
        for (int i = 0; i < 100; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(0f, 7f));
            game.Frames(1);
            // Looking up brings the camera down, and its lowest place may come at any time during
            // the turn. The top of the ground is at 0, so the camera must stay more than 0.1 m
            // above it.
            lowest = MathF.Min(lowest, rig.mainCamera!.Transform.Position.Y);
        }

        Assert.True(lowest > 0.1f, $"the camera comes to {lowest} m");
    }

    /// <summary>The camera can't go below him there, and saw nothing but the sky.</summary>
    [Fact]
    public void WhoeverLooksUpInTheWaterStaysInHisPicture()
    {
        using TestGame game = TestGame.Load("the-lake");
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        game.Run(0.5);
        game.Hold(9, KeyCode.W, KeyCode.LeftShift);
        for (int i = 0; i < 60; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(0f, 5f));
            game.Frames(1);
            // The height in the picture is checked in each frame of the upward look, so he may not
            // slip out of it even for a moment.
            Vector3 neck = rig.mainCamera!.ToViewport(rig.pivotCameraTransform!.Position);
            Assert.True(neck.Y is > 0f and < 1f, $"his neck is at {neck} of the picture");
        }

        // Shows that the view did go up, to more than about 11 degrees. Otherwise a camera that
        // ignores the mouse would pass the loop above.
        Assert.True(rig.mainCamera!.Transform.Forward.Y > 0.2f);
    }

    /// <summary>What he wants to meet stays in the middle, though the view had turned aside.</summary>
    [Fact]
    public void WhoeverBeginsToAimWithHisBackToAWallAimsAtWhatHeSees()
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Scene.Wall(new Vector3(-3f, 2f, -37f), new Vector3(8f, 4f, 1f));
        game.Run(1.5);
        Transform view = rig.mainCamera!.Transform;
        Vector3 before = view.Forward;
        // A condition for the test to mean anything: the wall, 0.5 m behind him, must have turned
        // the view aside from the look by more than 20 degrees before he aims.
        Assert.True(Maths.Angle(before, rig.Transform.Forward) > 20f);
        rig.activateAiming();
        game.Run(1);
        // Compared with the view before aiming and not with the look of the rig, since what he saw
        // in the middle is what he wants to hit.
        Assert.True(Maths.Angle(before, view.Forward) < 3f, $"from {before} to {view.Forward}");
    }

    /// <summary>The view would else stand still while his hand turns it, and then leap past the place that he means.</summary>
    [Fact]
    public void WhoeverLooksForAPlaceToLeapToLeadsTheViewAlsoAtAWall()
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Scene.Wall(new Vector3(-3f, 2f, -37f), new Vector3(8f, 4f, 1f));
        rig.powersManager!.setTeleportingEnabledState(true);
        game.Run(1.5);
        game.Scene.Input.Press(KeyCode.Mouse2);
        game.Run(1);
        // Makes sure that he is really choosing a place by now. The rule in the loop belongs to
        // that state, while at other times a wall may turn the view aside.
        Assert.True(rig.powersManager!.getteleportCanBeExecutedState());
        Transform view = rig.mainCamera!.Transform;
        for (int i = 0; i < 30; i++)
        {
            // Both directions are taken before the mouse moves, so the assertion compares the turn
            // of the look with the turn of the view over the same single frame.
            Vector3 before = view.Forward, meant = rig.Transform.Forward;
            game.Scene.Input.MoveMouseBy(new Vector2(15f, 0f));
            game.Frames(1);
            // The last argument is the tolerance: the two turns may differ by 0.3 degrees. A view
            // that stands still fails here at once, and so does one that leaps.
            Assert.Equal(Maths.Angle(meant, rig.Transform.Forward), Maths.Angle(before, view.Forward), 0.3f);
        }
    }

    /// <summary>The page that says so stands before him, not before an empty meadow.</summary>
    [Fact]
    public void WhoeverDiesWithHisBackToAWallIsSeen()
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Scene.Wall(new Vector3(-3f, 2f, -37f), new Vector3(8f, 4f, 1f));
        game.Run(1.5);
        rig.playerControllerGameObject!.Get<health>()!.killByButton();
        game.Run(2);
        Assert.True(rig.playerControllerManager!.SeesHimself());
    }

    /// <summary>Whole and in his place: his back neither fills the picture nor jumps to its other edge.</summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(1.2f)]
    [InlineData(1.5f)]
    public void AStepBeforeAWallOneSeesOneself(float distance)
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Scene.Wall(new Vector3(-3f, 2f, -36.5f - distance), new Vector3(8f, 4f, 1f));
        game.Run(1.5);
        Renderer body = rig.playerControllerManager!.characterMeshGameObject!.GetInChildren<Renderer>()!;
        Assert.True(rig.playerControllerManager.SeesHimself());
        // SeesHimself alone could accept a half faded body, so the opacity for this camera must be
        // exactly 1.
        Assert.True(body.OpacityIn(rig.getMainCamera()!) == 1f, $"he is gone with the camera at {PlaceOfCamera(rig)}");
        // The camera looks over his right shoulder, so he belongs in the left half. Below 0.2 he
        // would be near the edge, and above 0.5 he would have jumped to the other side.
        Assert.InRange(rig.mainCamera!.ToViewport(rig.pivotCameraTransform!.Position).X, 0.2f, 0.5f);
    }

    /// <summary>The camera goes less far aside there, so that the edge of his half doesn't cut him off.</summary>
    [Fact]
    public void AStepBeforeAWallOneSeesOneselfInHalfOfAScreen()
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        // Half the width at full height gives a narrower picture, in which the same step of the
        // camera to the side moves him farther towards the edge. It is set before any time runs,
        // so the camera settles for this shape.
        rig.mainCamera!.Viewport = new Rectangle(0f, 0f, 0.5f, 1f);
        game.Scene.Wall(new Vector3(-3f, 2f, -37.6f), new Vector3(8f, 4f, 1f));
        game.Run(1.5);
        Assert.True(rig.playerControllerManager!.SeesHimself(), $"he is gone with the camera at {PlaceOfCamera(rig)}");
        Assert.InRange(rig.mainCamera.ToViewport(rig.pivotCameraTransform!.Position).X, 0.1f, 0.9f);
    }

    /// <summary>The camera comes down with him below the ceiling.</summary>
    [Fact]
    public void WhoeverCreepsThroughAPipeSeesHimselfInItAndAfterIt()
    {
        using TestGame game = TestGame.Load("training-ground");
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        game.Run(0.5);
        Transform body = rig.playerControllerGameObject!.Transform;
        body.SetPose(new Vector3(-21.5f, 6.05f, 20.45f), Rotation.Euler(0f, 90f, 0f));
        game.Run(0.5);
        // The look gets the direction of the body, so that W leads him along the pipe towards +X.
        rig.Transform.Rotation = body.Rotation;
        game.Tap(KeyCode.C);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.W);
        // The assertion stands inside the condition, so it is checked each time the condition is
        // asked and not only at the end. He creeps from x = -21.5 to -14.5, which takes him
        // through the pipe and out of it.
        game.RunUntil(
            () =>
            {
                Assert.True(rig.playerControllerManager!.SeesHimself(), $"he is gone at {body.Position}");
                return body.Position.X > -14.5f;
            },
            atMost: 9);
    }

    /// <summary>He holds his head before him there, wherever the player looks: it isn't where he turns.</summary>
    [Theory]
    [InlineData(-19.4f, 22.45f, 12f)]
    [InlineData(-19.4f, 19.25f, 12f)]
    [InlineData(-18f, 21.65f, -12f)]
    public void WhoeverCrouchesInANookIsInThePictureOrGone(float x, float z, float turn)
    {
        using TestGame game = TestGame.Load("training-ground");
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        game.Run(0.5);
        rig.playerControllerGameObject!.Transform.Position = new Vector3(x, 6.05f, z);
        game.Run(0.5);
        game.Tap(KeyCode.C);
        game.Run(1);
        int shown = 0;
        for (int i = 0; i < 150; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(turn, 0f));
            game.Frames(1);
            // Taken from the bone and not from the pivot, because crouching he holds his head
            // before him, away from the point about which the camera turns.
            Vector3 head = rig.mainCamera!.ToViewport(rig.mainAnimator!.Bone(HumanBone.Head)!.Position);
            bool isShown = rig.playerControllerManager!.SeesHimself();
            shown += isShown ? 1 : 0;
            // Being gone is allowed here, but if he is shown, his head must be in the picture,
            // with a small margin at the sides and below.
            Assert.True(!isShown || head is { X: > -0.1f and < 1.1f, Y: > -0.05f and < 1f, Z: > 0f }, $"his head is at {head} of the picture");
        }

        // Without this the loop could be passed by hiding him all the time. He must be shown in at
        // least 61 of the 150 frames.
        Assert.True(shown > 60, $"he is gone in {150 - shown} of 150 pictures");
    }

    /// <summary>The camera has to come near then, and must not stay in the neck.</summary>
    [Fact]
    public void AlongAWallTheOwnHeadNeverFillsThePicture()
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        // The face of the wall is at x = -2.6, 0.4 m to his right, on the side where the camera
        // otherwise looks over his shoulder.
        game.Scene.Wall(new Vector3(-2.1f, 2f, -36f), new Vector3(1f, 4f, 12f));
        game.Run(1);
        for (int i = 0; i < 60; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(-8f, 0f));
            game.Run(0.3);
            Vector3 place = PlaceOfCamera(rig);
            // Near the head and nearly in line with it. The camera may come there, but only while
            // he is faded out; farther aside, a short distance does no harm.
            bool isInTheNeck = place.Length() < 0.45f && MathF.Abs(place.X) < 0.2f;
            Assert.False(isInTheNeck && rig.playerControllerManager!.SeesHimself(), $"the camera is at {place}");
        }
    }

    /// <summary>The cross would lie on his own neck. Only where the camera has no room for it, it comes nearer behind his head.</summary>
    [Fact]
    public void BetweenWallsTheMiddleOfThePictureIsPastHisNeck()
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Run(1);
        // The distance in the open, as a measure for the narrow places. Z is negative behind him,
        // so a smaller value means farther away.
        float farthest = PlaceOfCamera(rig).Z;
        // The spread runs the selection at once, so both walls exist before the loop. They get
        // their places there, before any further time runs, and the numbers in the array only say
        // how many are made.
        Transform[] walls = [.. ((float[])[-1f, 1f]).Select(_ => game.Scene.Wall(Vector3.Zero, new Vector3(1f, 4f, 12f)).Transform)];
        int behindHead = 0;
        for (float gap = 1.2f; gap > 0.4f; gap -= 0.05f)
        {
            // With half the thickness of each wall taken into account, the faces are at x = -3 -
            // gap and -3 + gap, so he always has the same room on both sides.
            walls[0].Position = new Vector3(-3.5f - gap, 2f, -36f);
            walls[1].Position = new Vector3(-2.5f + gap, 2f, -36f);
            game.Run(1.5);
            Vector3 place = PlaceOfCamera(rig);
            // True only where the camera keeps at least 98 percent of its distance: with -3 in the
            // open, from -2.94 backwards. Where it had to come nearer, his neck may lie in the
            // middle.
            if (place.Z < farthest * 0.98f)
            {
                behindHead += MathF.Abs(place.X) < 0.25f ? 1 : 0;
                // The offset to the side and upwards counts together. A camera with X = 0 must be
                // more than 0.28 m higher or lower than the pivot, while one with X = 0.25 needs
                // only about 0.13 m.
                Assert.True(new Vector2(place.X, place.Y).Length() > 0.28f, $"{gap} m from both walls the camera is at {place}");
            }
        }

        Assert.True(behindHead > 0, "it never looks from behind his head");
    }

    /// <summary>From behind his head, he would cover whom he aims at.</summary>
    [Fact]
    public void WhoeverAimsBesideAWallLooksOverTheOtherShoulder()
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Run(0.5);
        rig.activateAiming();
        game.Run(1);
        // First shows that without a wall he aims over the right shoulder, so that the last
        // assertion proves a change of side.
        Assert.True(PlaceOfCamera(rig).X > 0.3f);
        game.Scene.Wall(new Vector3(-2.1f, 2f, -36f), new Vector3(1f, 4f, 12f));
        game.Run(1);
        Assert.True(PlaceOfCamera(rig).X < -0.3f);
    }

    /// <summary>The camera has room on both sides, but from the wall's one it shows the wall, and every shot lands there.</summary>
    [Theory]
    [InlineData(0.65f, 0f, true)]
    [InlineData(0.75f, 0f, true)]
    [InlineData(0.75f, 5f, true)]
    [InlineData(-0.65f, 0f, false)]
    [InlineData(4f, 0f, false)]
    public void WhoeverAimsAlongAWallSeesPastIt(float toTheRight, float turned, bool isOverTheLeft)
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        // Half of the thickness is added away from him, so that the near face is at the given
        // distance on either side: 0.65 gives a middle at 1.15, and -0.65 one at -1.15.
        Vector3 aside = new(toTheRight + (MathF.Sign(toTheRight) * 0.5f), 2f, 0f);
        game.Scene.Wall(new Vector3(-3f, 0f, -36f) + aside, new Vector3(1f, 4f, 16f));
        rig.Transform.Rotation = Rotation.Euler(0f, turned, 0f);
        game.Run(0.5);
        // Aims twice, because the side that was chosen the first time must come out the same after
        // he has stopped and begins again.
        for (int i = 0; i < 2; i++)
        {
            rig.activateAiming();
            game.Run(1);
            // Where false is expected, this asks only that the camera isn't over the left
            // shoulder; it doesn't demand a certain distance to the right.
            Assert.Equal(isOverTheLeft, PlaceOfCamera(rig).X < -0.3f);
            rig.deactivateAiming();
            game.Run(0.5);
        }
    }

    /// <summary>Whichever way the camera goes then, and back.</summary>
    [Theory]
    [InlineData(4f, false)]
    [InlineData(0.65f, false)]
    [InlineData(4f, true)]
    public void WhatSomebodyAimsAtStaysUnderHisCross(float fromWall, bool wallComesLater)
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Scene.Wall(new Vector3(-2.5f + fromWall, 0f, -36f), new Vector3(1f, 4f, 16f));
        game.Run(0.5);
        Transform view = rig.mainCamera!.Transform;
        // The point under the cross before he aims, 9 m ahead. It is fixed here once, and later
        // camera places are measured against it.
        Vector3 target = view.Position + (view.Forward * 9f);
        // A thin board with the target in its middle, so that the view meets something at that
        // distance and not the open level behind.
        game.Scene.Wall(target, new Vector3(3f, 3f, 0.1f));
        for (int i = 0; i < 3; i++)
        {
            rig.activateAiming();
            Hold(1);
            // The wall is put up only in the first round and only after a second of aiming, 0.4 m
            // to his right. It stays for the later rounds, in which he begins to aim beside it.
            if (wallComesLater && i == 0)
            {
                game.Scene.Wall(new Vector3(-2.1f, 2f, -36f), new Vector3(1f, 4f, 12f));
                Hold(1);
            }

            // Crouching changes the height of his head and so moves the camera, and the cross must
            // hold through that as well. Each of the two calls is followed by a second of checks.
            rig.playerControllerManager!.crouch();
            Hold(1);
            rig.playerControllerManager.crouch();
            Hold(1);
            rig.deactivateAiming();
            game.Run(1);
        }

        // Lets the given time run frame by frame, 60 to the second, and checks the cross after
        // each one, so that it may not drift even while the camera is on its way.
        void Hold(double seconds)
        {
            for (int i = 0; i < seconds * 60; i++)
            {
                game.Frames(1);
                Vector3 seen = view.ToLocalPoint(target);
                // In the axes of the view, X and Y are the distance from the middle of the
                // picture, and the depth is left out. At about 9 m, 0.12 m is less than 1 degree.
                float off = new Vector2(seen.X, seen.Y).Length();
                Assert.True(off < 0.12f, $"the cross is {off} m beside it, the camera at {PlaceOfCamera(rig)}");
            }
        }
    }

    /// <summary>Nothing in between, such as a sleeve with a pistol at the picture's edge.</summary>
    [Theory]
    [InlineData(0.35f)]
    [InlineData(0.6f)]
    [InlineData(0.9f)]
    public void WhoeverAimsWithHisBackToAWallIsInThePictureOrGone(float distance)
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Scene.Wall(new Vector3(-3f, 2f, -36.5f - distance), new Vector3(8f, 4f, 1f));
        game.Run(0.5);
        rig.activateAiming();
        for (int i = 0; i < 16; i++)
        {
            // Eight turns to the left and eight back, so he passes the same directions from both
            // sides, with 0.6 s after each turn for the camera to settle.
            game.Scene.Input.MoveMouseBy(new Vector2(i < 8 ? -40f : 40f, 0f));
            game.Run(0.6);
            Vector3 head = rig.mainCamera!.ToViewport(rig.pivotCameraTransform!.Position);
            // Either he is faded out, or his head is before the camera and between the left and
            // right edges. The height isn't judged.
            Assert.True(!rig.playerControllerManager!.SeesHimself() || (head.Z > 0f && head.X is > 0f and < 1f),
                $"his head is at {head} of the picture, the camera at {PlaceOfCamera(rig)}");
        }
    }

    /// <summary>The cross stays on the guard, and the shot meets him.</summary>
    [Fact]
    public void WhoeverAimsKeepsHisShoulderWhenAPillarComesBehindHim()
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Run(0.5);
        rig.activateAiming();
        game.Run(1);
        Vector3 camera = rig.mainCamera!.Transform.Position, way = (camera - rig.pivotCameraTransform!.Position).Normalized();
        // The middle of the pillar is 0.15 m beyond the camera, less than the 0.225 m of half its
        // width, so the pillar covers the spot where the camera stands and it has to give way.
        game.Scene.Wall(camera + (way * 0.15f), new Vector3(0.45f, 4f, 0.45f));
        game.Run(1);
        // Proves that the pillar really pushed the camera at least 5 cm nearer. Only then does the
        // next line say something: that it gave way forwards and stayed over the right shoulder.
        Assert.True(PlaceOfCamera(rig).Length() < (camera - rig.pivotCameraTransform.Position).Length() - 0.05f);
        Assert.True(PlaceOfCamera(rig).X > 0.2f);
    }

    /// <summary>The wall doesn't fill the picture.</summary>
    [Theory]
    [InlineData(-45f)]
    [InlineData(-30f)]
    [InlineData(-5f)]
    [InlineData(5f)]
    [InlineData(30f)]
    [InlineData(45f)]
    public void WhoeverLooksAlongAWallSeesHimself(float degrees)
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        game.Scene.Wall(new Vector3(-3f, 2f, -36.85f), new Vector3(12f, 4f, 1f));
        game.Run(0.5);
        Transform view = rig.mainCamera!.Transform;
        float side = MathF.Sign(degrees);
        // The number is the angle between the look and the wall, its sign the side. So 5 gives a
        // turn of 85 degrees, nearly along the wall, and -30 gives one of -60.
        rig.Transform.Rotation = Rotation.Euler(0f, side * (90f - MathF.Abs(degrees)), 0f);
        game.Run(1.5);
        Vector3 chest = rig.pivotCameraTransform!.Position - new Vector3(0f, 0.3f, 0f);
        Assert.InRange(view.ToLocalPoint(chest).Z, 0.4f, 4f);
        // Sideways distance divided by depth is the tangent of the angle from the middle of the
        // view, so 1 allows him up to 45 degrees aside. The line before makes sure that the depth
        // is positive.
        Assert.InRange(MathF.Abs(view.ToLocalPoint(chest).X) / view.ToLocalPoint(chest).Z, 0f, 1f);
        Assert.True(rig.playerControllerManager!.SeesHimself());
    }

    /// <summary>A pedestal beside a wall doesn't push the camera into his neck.</summary>
    [Fact]
    public void FurnitureFadesInsteadOfPushingTheCamera()
    {
        using TestGame game = BeginInTheOpen(out playerCamera rig);
        // The block reaches from 0.7 to 1.7 m behind him and is 1.8 m high. A camera more than 2.5
        // m away is therefore past it and wasn't held in front.
        game.Scene.Wall(new Vector3(-3f, 0.9f, -37.2f), new Vector3(1f, 1.8f, 1f));
        game.Run(1.5);
        Assert.True(PlaceOfCamera(rig).Length() > 2.5f);
    }

    /// <summary>Else one would fight somebody who is hidden by the own back.</summary>
    [Fact]
    public void WhoeverStandsAtArmsLengthIsSeen()
    {
        using TestGame game = TestGame.Load("hits");
        game.Run(0.5);
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        // Puts the other one 1.1 m straight before him, where a camera close behind his shoulder
        // would have his back in between. Hence the camera must go more than 0.6 m aside.
        game["Head"].Transform.Position = rig.playerControllerGameObject!.Transform.Position
            + (rig.playerControllerGameObject.Transform.Forward * 1.1f);
        game.Run(1);
        Assert.True(PlaceOfCamera(rig).X > 0.6f);
    }

    /// <summary>From below one sees no surface: the lake would be gone whenever somebody who wades looks up.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void WhoeverWadesLooksUpFromAboveTheWater(bool isCrouching, bool isInFirstPerson)
    {
        // The surface must stay below his head for the camera to have room above it, so it lies
        // lower when he crouches.
        float surface = isCrouching ? 0.95f : 1.4f;
        using TestGame game = TestGame.Load("hovercraft");
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        game["Water"].Transform.Position = new Vector3(-16f, surface, 50f);
        rig.playerControllerGameObject!.Transform.Position = new Vector3(-16f, 0f, 50f);
        game.Run(0.2);
        rig.changeCameraToThirdOrFirstView(isInFirstPerson);
        if (isCrouching)
        {
            rig.playerControllerManager!.crouch();
        }

        game.Run(1);
        for (int i = 0; i < 60; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(0f, 8f));
            game.Frames(1);
            Assert.True(rig.mainCamera!.Transform.Position.Y > surface, $"the camera is at {rig.mainCamera.Transform.Position.Y} m");
        }

        // Asks the pivot whether the look went up, since the camera itself is held above the
        // water. Without this, a look that never moved would pass.
        Assert.True(rig.pivotCameraTransform!.Forward.Y > 0.4f);
    }

    /// <summary>The page that says so stands before the lake, not before its dry bed.</summary>
    [Theory]
    [InlineData(1.4f, false)]
    [InlineData(1.4f, true)]
    [InlineData(3.5f, false)]
    [InlineData(3.5f, true)]
    public void WhoeverDiesInWaterIsSeenFromAboveIt(float surface, bool isInFirstPerson)
    {
        using TestGame game = TestGame.Load("hovercraft");
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        game["Water"].Transform.Position = new Vector3(-16f, surface, 50f);
        rig.playerControllerGameObject!.Transform.Position = new Vector3(-16f, 0f, 50f);
        // Chosen while he still lives, as death has to bring the camera above the water from
        // either view.
        rig.changeCameraToThirdOrFirstView(isInFirstPerson);
        game.Run(1);
        rig.playerControllerGameObject.Get<health>()!.killByButton();
        for (int i = 0; i < 300; i++)
        {
            // Judged from the first frame after his death on, so the camera may not dip into the
            // water on its way to its last place.
            game.Frames(1);
            Assert.True(rig.mainCamera!.Transform.Position.Y > surface,
                $"the camera is at {rig.mainCamera.Transform.Position} after {i} frames");
        }
    }

    /// <summary>
    /// A long random walk at a low and at a high frame rate. It looks for frames in which the
    /// camera touches a wall or a wall hides the head, wherever chance leads him.
    /// </summary>
    [Theory]
    [Trait("Kind", "Endurance")]
    [InlineData(30)]
    [InlineData(144)]
    public void SeesTheCharacterWhereverItGoes(int framesPerSecond)
    {
        using TestGame game = TestGame.Load("camera-walls");
        game.FrameLength = 1.0 / framesPerSecond;
        Transform view = game.Get<Camera>("Game/Players/Player 1/Camera Rig/Pivot/View/Main Camera").Transform;
        Transform head = game["Game/Players/Player 1/Camera Rig/Pivot"].Transform;
        // Each case starts with the same seed, so both frame rates get the same keys and the same
        // turns.
        var random = new Random(5);
        KeyCode[] keys = [KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D];
        for (int walk = 0; walk < 120; walk++)
        {
            KeyCode key = keys[random.Next(4)];
            var look = new Vector2(random.Next(-900, 900), random.Next(-300, 300));
            game.Scene.Input.Press(key);
            // Half a second of frames for each walk: 15 at 30 frames a second, 72 at 144.
            for (int i = 0; i < framesPerSecond / 2; i++)
            {
                // The look is given in pixels per second and divided here, so that a walk turns
                // him equally far at either frame rate.
                game.Scene.Input.MoveMouseBy(look / framesPerSecond);
                game.Frames(1);
                game.Scene.Physics.OverlapSphere(view.Position, 0.1f, touched, Walls);
                // A trigger isn't solid, so the camera may be inside one. Only what is left after
                // this counts as a wall.
                touched.RemoveAll(collider => collider.IsTrigger);
                Assert.True(touched.Count == 0,
                    $"walk {walk}: the camera at {view.Position} is in {touched.FirstOrDefault()}, head {head.Position}");
                // Cast from the head to the camera, so a hit is something that stands between the
                // two.
                bool hidden = game.Scene.Physics.SegmentCast(head.Position, view.Position, out RayHit hit, Walls)
                    && !hit.Collider.IsTrigger;
                Assert.False(hidden, $"walk {walk}: {hit.Collider} hides the character at {head.Position} from {view.Position}");
            }

            game.Scene.Input.Release(key);
        }
    }

    /// <summary>Where he had no room to see himself doesn't matter to a camera that stands in the level.</summary>
    [Fact]
    public void WhoeverComesOutOfANicheIntoAFixedViewIsSeen()
    {
        using TestGame game = TestGame.Load("fixed-views");
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        Transform body = rig.playerControllerGameObject!.Transform;
        body.Position = new Vector3(0f, 0f, -6.2f);
        foreach (Vector3 side in new[] { -Vector3.UnitX, Vector3.UnitX, -Vector3.UnitZ })
        {
            // Cubes of 3 m whose middles are 1.85 m away leave 0.35 m to his left, his right and
            // behind him. Only the way towards +Z stays open.
            game.Scene.Wall(body.Position + (side * 1.85f) + new Vector3(0f, 1.5f, 0f), new Vector3(3f));
        }

        game.Scene.Wall(body.Position + new Vector3(0f, 2.5f, 0f), new Vector3(3f, 1f, 1f));
        rig.activateAiming();
        game.Run(1.5);
        // Makes sure of the start: the camera still follows him, and the niche has made him fade
        // out. Otherwise his being seen at the end would prove nothing.
        Assert.True(rig.isCameraTypeFree() && !rig.playerControllerManager!.SeesHimself());
        game.Scene.Input.Press(KeyCode.W);
        // W stays pressed, so he walks out until the level's own view takes over. The short run
        // after it gives him time to appear again.
        game.RunUntil(() => !rig.isCameraTypeFree());
        game.Run(0.2);
        Assert.True(rig.playerControllerManager!.SeesHimself());
    }

    /// <summary>Walls behind the player and at both sides, an arm's length away.</summary>
    private static void BuildNiche(TestGame game)
    {
        // Raised by 2 m, so that walls 4 m high begin at his feet. With half their thickness taken
        // off, 0.85 m leaves 0.35 m on each of the three sides, and the way ahead stays open. He
        // must be in his final place before this is called.
        Vector3 place = game.Scene.Find<playerController>()!.Transform.Position + new Vector3(0f, 2f, 0f);
        game.Scene.Wall(place - new Vector3(0f, 0f, 0.85f), new Vector3(14f, 4f, 1f));
        game.Scene.Wall(place - new Vector3(0.85f, 0f, 0f), new Vector3(1f, 4f, 14f));
        game.Scene.Wall(place + new Vector3(0.85f, 0f, 0f), new Vector3(1f, 4f, 14f));
    }

    /// <summary>
    /// Loads the level and moves him to (-3, 0, -36) before any time has run. The caller owns the
    /// game and has to dispose of it. Many tests give their walls in fixed coordinates round this
    /// spot, so moving it would change their distances.
    /// </summary>
    private static TestGame BeginInTheOpen(out playerCamera rig)
    {
        TestGame game = TestGame.Load("on-foot");
        rig = game.Scene.Find<playerCamera>()!;
        rig.playerControllerGameObject!.Transform.Position = new Vector3(-3f, 0f, -36f);
        return game;
    }

    /// <summary>As seen from the player's head.</summary>
    private static Vector3 PlaceOfCamera(playerCamera rig) => rig.pivotCameraTransform!.ToLocalPoint(rig.mainCamera!.Transform.Position);
}
