/*
 * Plays the teleport power in simulated games and checks where the character ends up and what the
 * aim and the flight leave behind. Holding the middle mouse button, or calling inputHoldTeleport,
 * aims and shows a mark; letting go starts the flight. Tests that need a known path skip the aim
 * and call teleportPlayer with a target and a speed, and some break the flight off with
 * stopTeleporting. Each test loads its own game, so nothing carries over between them. Order
 * matters throughout: the character is placed and given time to settle, then the view is turned,
 * then the button is pressed, and frames must run before a result can be read.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class TeleportTests
{
    private const string Player = "Game/Players/Player 1";
    /// <summary>
    /// The marks are looked up beneath this path, but the camera rig beneath the player's, so a
    /// change to the scene's hierarchy must be followed here.
    /// </summary>
    private const string Hero = $"{Player}/Character";

    /// <summary>
    /// The refused aim comes first and the accepted one follows in the same game, so this also
    /// shows that a refusal doesn't block the next leap.
    /// </summary>
    [Fact]
    public void WhoLetsGoIsWhereHeLookedAndAimingAtTheSkyLeadsNowhere()
    {
        using TestGame game = TestGame.Load("teleport");
        game.Run(0.5);
        playerController hero = game.Get<playerController>(Hero);
        Vector3 start = hero.Transform.Position;
        look(game, 0f, -60f);
        game.Hold(0.5, KeyCode.Mouse2);
        // The voices are read after two frames, while the sound can still be playing; after the
        // longer run below it may have ended.
        game.Frames(2);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "wrong");
        game.Run(1);
        Assert.True(Vector3.Distance(start, hero.Transform.Position) < 0.05f);
        Assert.True(hero.canMove);
        Assert.Equal(1f, game.Scene.Time.Scale);

        look(game, 0f, 8f);
        // Pressed without a release, unlike the Hold above, so that the mark, the lock on movement
        // and the slowed time can be examined during the aim.
        game.Scene.Input.Press(KeyCode.Mouse2);
        game.Run(0.5);
        SceneObject mark = game[$"{Hero}/Teleport Mark"];
        Assert.True(mark.IsActive);
        Assert.False(hero.canMove);
        Assert.True(game.Scene.Time.Scale < 1f);
        // Read while he still aims, since the landing is measured against the place the mark
        // promised and the mark is switched off afterwards.
        Vector3 target = mark.Transform.Position;
        Assert.True(Vector3.Distance(start, target) > 4f);

        game.Scene.Input.Release(KeyCode.Mouse2);
        game.Run(2);
        Assert.True(Vector3.Distance(target, hero.Transform.Position) < 0.3f);
        Assert.False(mark.IsActive);
        // Asks for both claims at once, so a flight that kept either the body or the appearance
        // would fail here even if he stands in the right place.
        Assert.True(hero.canMove && hero.playerOnGround && hero.isFree(claims.body | claims.appearance));
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    /// <summary>From the planet's top to the lookout: behind both there is nothing but the sky.</summary>
    [Theory]
    [InlineData(0f, 1.25f, 1.1f)]
    [InlineData(0.6f, 0.9f, 1.9f)]
    [InlineData(0.6f, 1.1f, 1.9f)]
    public void WhoLooksAtALeverOrARailArrivesOnTheFloorBesideIt(float x, float y, float z)
    {
        using TestGame game = TestGame.Load("old-station");
        playerController hero = game.Get<playerController>(Hero);
        // The tests in the teleport scene aim without this call; here the power is switched on
        // before the button is pressed.
        hero.powersManager!.setTeleportingEnabledState(true);
        hero.Transform.Position = new Vector3(0f, 12.2f, 107f);
        game.Run(2);
        Vector3 floor = game["Lookout"].Transform.Position;
        Transform view = game.Get<playerCamera>($"{Player}/Camera Rig").getCameraTransform()!;
        game.Scene.Input.Press(KeyCode.Mouse2);
        for (int i = 0; i < 80; i++)
        {
            // Aims anew before each of the 80 frames, so that the view is held on one point of the
            // world for the whole aim.
            Gaze.Turn(game, view, floor + new Vector3(x, y, z));
            game.Frames(1);
        }

        game.Scene.Input.Release(KeyCode.Mouse2);
        game.Run(2);
        // The farthest aimed point, (0.6, 1.1, 1.9), is about 2.28 from the floor's position, so
        // 2.9 leaves about 0.6 for standing beside the thing he looked at.
        Assert.InRange(Vector3.Distance(hero.Transform.Position, floor), 0f, 2.9f);
    }

    /// <summary>From the planet's top through the lit doorway behind the gangway: its far wall holds whoever leaps to it.</summary>
    [Theory]
    [InlineData(17.2f)]
    [InlineData(18.5f)]
    public void WhoLeapsIntoTheWeightlessRoomStaysInIt(float height)
    {
        using TestGame game = TestGame.Load("old-station");
        playerController hero = game.Get<playerController>(Hero);
        hero.powersManager!.setTeleportingEnabledState(true);
        hero.Transform.Position = new Vector3(0f, 12.2f, 108f);
        game.Run(2);
        game["Station guard"].DestroyNow();
        Transform view = game.Get<playerCamera>($"{Player}/Camera Rig").getCameraTransform()!;
        game.Scene.Input.Press(KeyCode.Mouse2);
        for (int i = 0; i < 80; i++)
        {
            Gaze.Turn(game, view, new Vector3(0f, height, 70.4f));
            game.Frames(1);
        }

        game.Scene.Input.Release(KeyCode.Mouse2);
        game.Run(3);
        Assert.True(hero.zeroGravityModeOn);
        // He comes from Z 108 and aims at Z 70.4. Less than 70.5 would mean that he went into or
        // through the far wall, more than 80.4 that he never got in or drifted out again.
        Assert.InRange(hero.Transform.Position.Z, 70.5f, 80.4f);
    }

    /// <summary>It would fly after him, into whatever he leaps over.</summary>
    [Fact]
    public void WhatHeCarriesLeapsWithHim()
    {
        using TestGame game = TestGame.Load("carrying");
        playerController hero = game.Get<playerController>(Hero);
        Moments.Find("carries a crate").Begin(game);
        game.Run(1.5);
        Assert.True(hero.Get<grabObjects>()!.grabbed);
        Transform crate = game["Crate"].Transform;
        // The crate's offset from him before the leap; the loop measures how far the offset strays
        // from this, so the movement they share cancels out.
        Vector3 before = crate.Position - hero.Transform.Position;
        game.Get<otherPowers>(Hero).teleportPlayer(
            hero.Object, hero.Transform.Position + new Vector3(0f, 6f, -3f), checkPositionAngle: false, changeFov: false, 10f);
        float farthest = 0f;
        for (int i = 0; i < 60; i++)
        {
            game.Frames(1);
            // Keeps the worst frame, because a crate that lags and catches up would look right at
            // the end. One left behind would stray by up to about 6.7, the length of a leap of 6
            // up and 3 along Z.
            farthest = MathF.Max(farthest, Vector3.Distance(crate.Position - hero.Transform.Position, before));
        }

        Assert.InRange(farthest, 0f, 1.2f);
        Assert.True(hero.Get<grabObjects>()!.grabbed);
    }

    /// <summary>He may be in a fight while the other looks for a place.</summary>
    [Fact]
    public void WhoAimsDoesNotSlowHisFriend()
    {
        using TestGame game = Party.OfTwo("teleport", new(-1f, 0f, 0f), new(1f, 0f, 0f));
        look(game, 0f, 8f);
        game.Scene.Input.Press(KeyCode.Mouse2);
        game.Run(0.5);
        // Compared as a pair: an unslowed clock proves something only while the mark shows that he
        // really aims. Alone, the same aim brings the scale below 1.
        Assert.Equal((true, 1f), (game[$"{Hero}/Teleport Mark"].IsActive, game.Scene.Time.Scale));
        game.Scene.Input.Release(KeyCode.Mouse2);
    }

    /// <summary>Whoever leaps to the underside of a gangway arrives below it, and falls: onto a near floor, but into no depth.</summary>
    [Theory]
    [InlineData(3.5f, true)]
    [InlineData(30f, false)]
    public void NobodyLeapsBelowAGangwayOverADepth(float depth, bool mayLeap)
    {
        using TestGame game = TestGame.Load("teleport");
        playerController hero = game.Get<playerController>(Hero);
        var place = new Vector3(200f, 100f, 0f);
        game.Scene.Wall(place - new Vector3(0f, 0.5f, 0f), new Vector3(4f, 1f, 4f));
        game.Scene.Wall(place + new Vector3(0f, 4f, 7f), new Vector3(8f, 0.4f, 8f));
        // Walls are given by centre and size. The gangway's underside is 4 - 0.2 = 3.8 above his
        // feet and this floor's top is 3.3 - depth + 0.5 = 3.8 - depth, so depth is the exact gap
        // between them: 3.5 puts the floor 0.3 above his feet, 30 puts it 26.2 below.
        game.Scene.Wall(place + new Vector3(0f, 3.3f - depth, 14f), new Vector3(24f, 1f, 23f));
        hero.Transform.Position = place;
        game.Run(0.5);
        look(game, 0f, -25f);
        game.Scene.Input.Press(KeyCode.Mouse2);
        game.Run(0.5);
        // One mark must be on and the other off, so showing both or neither fails in either case.
        Assert.Equal((mayLeap, !mayLeap), (game[$"{Hero}/Teleport Mark"].IsActive, game[$"{Hero}/No Teleport Mark"].IsActive));
        game.Scene.Input.Release(KeyCode.Mouse2);
        game.Run(3);
        // Works in both directions: an allowed leap must take him more than 2 away, and a refused
        // one must leave him within 2.
        Assert.Equal(mayLeap, Vector3.Distance(hero.Transform.Position, place) > 2f);
        Assert.True(hero.playerOnGround);
    }

    /// <summary>Below a low roof nobody can stand.</summary>
    [Fact]
    public void WhereHeLooksAndCannotArriveAnotherMarkSaysSo()
    {
        using TestGame game = TestGame.Load("teleport");
        game.Run(0.3);
        SceneObject roof = game.Scene.Create("Roof", game[Hero].Transform.Position + new Vector3(0f, 1.3f, 6.5f));
        // The roof's underside is 1.3 - 0.1 = 1.2 above the height of his feet, and it covers Z
        // from 2 to 11 ahead of him.
        roof.Add<BoxCollider>().Size = new Vector3(12f, 0.2f, 9f);
        look(game, 0f, 16f);
        game.Scene.Input.Press(KeyCode.Mouse2);
        game.Run(0.5);
        Assert.Equal((false, true), (game[$"{Hero}/Teleport Mark"].IsActive, game[$"{Hero}/No Teleport Mark"].IsActive));
        // The button stays down while the roof goes, so the marks must change within the running
        // aim and not only at the next press.
        roof.Destroy();
        game.Run(0.2);
        Assert.Equal((true, false), (game[$"{Hero}/Teleport Mark"].IsActive, game[$"{Hero}/No Teleport Mark"].IsActive));
        game.Scene.Input.Release(KeyCode.Mouse2);
    }

    /// <summary>
    /// The first flight is started by a call, so its path is known: 3 up and 8 ahead. The press
    /// then has to stop it and begin a new aim at once.
    /// </summary>
    [Fact]
    public void WhoPressesAgainOnTheWayStopsThereAndGoesOnElsewhere()
    {
        using TestGame game = TestGame.Load("teleport");
        game.Run(0.5);
        playerController hero = game.Get<playerController>(Hero);
        Vector3 start = hero.Transform.Position;
        look(game, 0f, 8f);
        game.Get<otherPowers>(Hero)
            .teleportPlayer(hero.Object, start + new Vector3(0f, 3f, 8f), checkPositionAngle: false, changeFov: false, teleportSpeed: 20f);
        game.Frames(4);
        game.Scene.Input.Press(KeyCode.Mouse2);
        game.Frames(3);
        Vector3 stop = hero.Transform.Position;
        // The whole flight climbs 3, so a height between 0.3 and 2 above the start shows that he
        // had left and had not yet arrived.
        Assert.InRange(stop.Y, start.Y + 0.3f, start.Y + 2f);
        game.Run(0.3);
        // Exact equality on purpose: he has to hang where he stopped for as long as he aims, and
        // even a slight fall or drift would show.
        Assert.Equal(stop, hero.Transform.Position);
        Vector3 target = game[$"{Hero}/Teleport Mark"].Transform.Position;
        game.Scene.Input.Release(KeyCode.Mouse2);
        game.Run(2);
        Assert.True(Vector3.Distance(target, hero.Transform.Position) < 0.3f);
        Assert.True(hero.canMove && hero.playerOnGround && hero.isFree(claims.body | claims.appearance));
    }

    /// <summary>His way leads through the floor on which he stood: he is put down on that, where he has come to.</summary>
    [Fact]
    public void WhoStopsOnHisWayToALowerFloorIsNotThrownBack()
    {
        using TestGame game = TestGame.Load("teleport");
        game.Scene.Wall(new Vector3(100f, 9.5f, 0f), new Vector3(10f, 1f, 10f));
        // The upper floor's top is at Y 10 and ends at Z 5; this one's top is at Y 5 and reaches
        // beyond the target at Z 10.
        game.Scene.Wall(new Vector3(100f, 4.5f, 0f), new Vector3(40f, 1f, 40f));
        otherPowers powers = game.Get<otherPowers>(Hero);
        powers.Transform.Position = new Vector3(100f, 10f, -4f);
        game.Run(0.5);
        powers.teleportPlayer(
            powers.Object, new Vector3(100f, 5f, 10f), checkPositionAngle: false, changeFov: false, teleportSpeed: 20f);
        // On the straight line from (10, -4) to (5, 10) in Y and Z, he is at about Y 8.6 when Z is
        // 0, already below the upper floor, whose underside is at 9.
        game.RunUntil(() => powers.Transform.Position.Z > 0f, 1);
        powers.stopTeleporting();
        // No frame runs after the stop, so stopTeleporting itself must have lifted him onto the
        // upper floor. A Z of 0 or more shows he kept his progress and wasn't put back at -4.
        Assert.Equal(10f, powers.Transform.Position.Y, 0.01f);
        Assert.InRange(powers.Transform.Position.Z, 0f, 4f);
    }

    /// <summary>On a quick machine nobody could follow his own flight.</summary>
    [Fact]
    public void TheWayTakesAsLongOnEveryMachine()
    {
        double slow = Measure(1 / 15.0), quick = Measure(1 / 240.0);
        // A step of fixed size per frame would make this ratio about 16, as the frames differ by
        // that factor. The margin leaves room for a flight that ends on a whole frame, which is
        // coarse at 1/15.
        Assert.InRange(slow / quick, 0.75, 1.35);

        static double Measure(double frame)
        {
            using TestGame game = TestGame.Load("teleport");
            game.Run(0.5);
            // Set only after he has settled, so that both measurements begin from the same usual
            // start.
            game.FrameLength = frame;
            otherPowers powers = game.Get<otherPowers>(Hero);
            double start = game.Passed;
            powers.teleportPlayer(powers.Object, powers.Transform.Position + new Vector3(0f, 3f, 30f),
                checkPositionAngle: false, changeFov: false, teleportSpeed: 10f);
            game.RunUntil(() => !powers.teleportInProcess);
            return game.Passed - start;
        }
    }

    [Fact]
    public void APauseCallsItOffAndTimeRunsOnAsUsual()
    {
        using TestGame game = TestGame.Load("teleport");
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.Mouse2);
        game.Run(0.5);
        Assert.True(game.Scene.Time.Scale is > 0f and < 1f);
        game.Tap(KeyCode.Escape);
        game.Run(0.3);
        // The release falls within the pause, between the two taps of Escape, so it must not start
        // a leap once the game goes on.
        game.Scene.Input.Release(KeyCode.Mouse2);
        game.Tap(KeyCode.Escape);
        game.Run(0.5);
        // The length of a physics step is checked along with the scale, since restoring only one
        // of them would leave physics running differently after the pause.
        Assert.Equal((1f, 0.02f), (game.Scene.Time.Scale, game.Scene.Time.StepLength));
        Assert.True(game.Get<playerController>(Hero).canMove);
        Assert.False(game[$"{Hero}/Teleport Mark"].IsActive);
    }

    /// <summary>On the floor, on a wall and on the ceiling, in all directions, and also if the flight is broken off half way.</summary>
    [Theory]
    [InlineData(0f, 1f, 0f)]
    [InlineData(1f, 0f, 0f)]
    [InlineData(0f, -1f, 0f)]
    public void NobodyEndsInAWall(float x, float y, float z)
    {
        using TestGame game = TestGame.Load("gravity-power");
        game.Run(0.2);
        playerController hero = game.Get<playerController>(Hero);
        otherPowers powers = game.Get<otherPowers>(Hero);
        powers.setTeleportingEnabledState(true);
        game.Get<gravitySystem>(Hero).setNormal(new Vector3(x, y, z));
        game.Run(2);
        var room = new standingRoom { layers = hero.layer };
        int flights = 0;
        for (int i = 0; i < 40; i++)
        {
            // The yaw turns him on from his present heading, while the pitch is absolute and runs
            // through 40 different values from -50 to 49: -50, -21, 8, 37, -34 and so on.
            look(game, i * 77f, -50f + (i * 29 % 100));
            powers.inputHoldTeleport();
            game.Run(0.3);
            powers.inputReleaseTeleport();
            // Waits 1 to 4 frames in turn. Flights are broken off on even rounds, so after 1 or 3
            // frames; on odd rounds they run to their end.
            game.Frames(1 + (i % 4));
            flights += powers.teleportInProcess ? 1 : 0;
            if (i % 2 == 0)
            {
                powers.stopTeleporting();
            }

            game.Run(0.8);

            // Who flew out of the hall is being set upright again.
            game.RunUntil(() => !hero.characterRotatingToSurface, 3);
            Vector3 feet = hero.Transform.Position, up = game.Scene.Physics.UpOf(hero.Object);
            // Probes slightly above his feet along his own up, so that the surface he stands on
            // doesn't count as something he is stuck in.
            Assert.True(room.fits(hero.Object, feet + (up * 0.05f), up), $"{i}: in something at {feet}");
            Assert.True(feet.Y > -0.2f && MathF.Abs(feet.X) < 60f, $"{i}: out of the hall at {feet}");
        }

        // Aims may be refused, and a round without a flight proves little; this keeps the test
        // from passing when he hardly ever leaps.
        Assert.True(flights > 8, $"only {flights} flights");
    }

    [Fact]
    public void WhoIsStoppedInsideAWallStandsBeforeIt()
    {
        using TestGame game = TestGame.Load("gravity-power");
        game.Run(0.3);
        otherPowers powers = game.Get<otherPowers>(Hero);
        SceneObject hero = game[Hero];
        var room = new standingRoom { layers = game.Get<playerController>(Hero).layer };
        powers.teleportPlayer(hero, new Vector3(0f, 0.1f, 20f), checkPositionAngle: false, changeFov: false, teleportSpeed: 4f);
        // Waits for the moment when his body no longer fits where it is, which means he is inside
        // the wall. The low speed of 4 keeps him from crossing it between two frames.
        game.RunUntil(() => !room.fits(hero, hero.Transform.Position, Vector3.UnitY), 5, "the flight leads through the wall");
        powers.stopTeleporting();
        // Checked before another frame runs, so the stop itself has to free him and physics cannot
        // have pushed him out.
        Assert.True(room.fits(hero, hero.Transform.Position, Vector3.UnitY));
        game.Run(0.5);
        Assert.True(hero.Transform.Position.Z < 12f);
    }

    /// <summary>On whichever side of a planet, and on a floor in the air of which he sees no more than the side.</summary>
    [Theory]
    [InlineData(0f, -1f, 10f, 0f, -0.1f, -1f)]
    [InlineData(5.5f, -3.5f, 12.4f, 0.55f, -0.35f, -0.76f)]
    [InlineData(-8f, 2.8f, 0f, 0f, 1f, 0f)]
    public void WhoLeapsStandsWhereHeAimed(float x, float y, float z, float upX, float upY, float upZ)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "game", "inside": { "Players/Player/Character": { "otherPowers": { "teleportingEnabled": true } } } },
            { "name": "Bank", "position": [0, -0.2, 0], "solid": { "size": [4, 0.4, 4] } },
            { "name": "Lookout", "position": [-10, 2.8, 0], "solid": { "size": [4, 0.4, 4] } },
            { "template": "planet", "position": [0, 0, 20] },
            """);
        var player = new Adventurer(game);
        // The first two ups point from the planet's centre at (0, 0, 20) to the place: (5.5, -3.5,
        // 12.4) less the centre is (5.5, -3.5, -7.6), a tenth of which is given. The third place
        // lies on the side of the Lookout, at X -10 + 2 = -8, and its up is the world's.
        Vector3 place = new(x, y, z), up = new(upX, upY, upZ);
        StationWay.Leap(player, place);
        Assert.True(player.Body.playerOnGround, $"he fell to {player.Place}");
        // Wide enough for the Lookout, where he aims at the side but has to stand on top.
        Assert.True(Vector3.Distance(player.Place, place) < 1.5f, $"he is at {player.Place}");
        // A dot product of 0.95 allows about 18 degrees of tilt. The given up isn't of unit
        // length, so it is normalized first.
        Assert.True(Vector3.Dot(player.Body.Transform.Up, up.Normalized()) > 0.95f, $"his up is {player.Body.Transform.Up}");
    }

    /// <summary>
    /// Yaw is added to the present heading, about the camera's own up so that it also works on
    /// walls and ceilings; pitch replaces the old one, and negative values look up. Half a second
    /// of game time passes before it returns.
    /// </summary>
    private static void look(TestGame game, float yaw, float pitch)
    {
        playerCamera camera = game.Get<playerCamera>($"{Player}/Camera Rig");
        camera.Transform.Rotation = Rotation.AngleAxis(yaw, camera.Transform.Up) * camera.Transform.Rotation;
        camera.setLookAngleValue(new Vector2(0f, pitch));
        game.Run(0.5);
    }

    /// <summary>Neither through the wall behind a niche, nor past the end of the world, which only bodies feel.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NobodyLeapsThroughANicheOrPastTheEndOfTheWorld(bool isNiche)
    {
        using TestGame game = TestGame.Load("teleport");
        game.Run(0.5);
        Transform hero = game[Hero].Transform;
        otherPowers powers = game.Get<otherPowers>(Hero);
        // Lets an aim that finds no surface lead somewhere too, so the barrier has to stop him
        // even where the aim doesn't meet it.
        powers.useTeleporIfSurfaceNotFound = true;
        look(game, 0f, 4f);
        Vector3 start = hero.Position;
        if (isNiche)
        {
            wall(new Vector3(-2.1f, 2f, 5f), new Vector3(4f, 6f, 1f), 0);
            wall(new Vector3(2.1f, 2f, 5f), new Vector3(4f, 6f, 1f), 0);
            // The two blocks leave a gap only 0.2 wide, from X -0.1 to 0.1, and this wall closes
            // it at the back, at Z 5.5.
            wall(new Vector3(0f, 2f, 5.6f), new Vector3(9f, 6f, 0.2f), 0);
        }
        else
        {
            wall(new Vector3(0f, 2f, 5f), new Vector3(40f, 12f, 0.2f), game.Scene.Project.FindLayer("Ignore Rays")!.Value);
        }

        game.Run(0.1);
        powers.inputHoldTeleport();
        game.Run(0.8);
        powers.inputReleaseTeleport();
        game.Run(2);
        // Staying put is allowed as well; what counts is that he doesn't get past the barrier 5
        // ahead of him.
        Assert.InRange(hero.Position.Z, start.Z - 0.5f, start.Z + 5f);

        // Places are relative to where he stood at the start, and the layer decides whether the
        // aim can meet the wall.
        void wall(Vector3 place, Vector3 size, int layer)
        {
            SceneObject made = game.Scene.Create("Wall", start + place);
            made.Layer = layer;
            made.Add<BoxCollider>().Size = size;
        }
    }

    /// <summary>Both are on the middle mouse button, and each press does one thing.</summary>
    [Fact]
    public void WhoHasTheVisorTooLeapsOrLooks()
    {
        using TestGame game = TestGame.Load("teleport");
        game.Run(0.3);
        playerController hero = game.Get<playerController>("Game/Players/Player 1/Character");
        scannerSystem visor = hero.Get<scannerSystem>()!;
        visor.scannerSystemEnabled = true;
        Vector3 start = hero.Transform.Position;
        game.Tap(KeyCode.Mouse2);
        game.Run(0.5);
        Assert.True(visor.scannerModeIsActivated);
        // The same hold that leaps further down must do nothing here, because the visor is still
        // on after the tap.
        game.Hold(1, KeyCode.Mouse2);
        game.Run(1);
        Assert.True(Vector3.Distance(start, hero.Transform.Position) < 0.1f, "he leaps towards what he scans");
        visor.disableScanner();
        game.Run(0.5);
        game.Hold(1, KeyCode.Mouse2);
        game.Run(2);
        Assert.True(Vector3.Distance(start, hero.Transform.Position) > 1f, "he doesn't leap");
        // The hold that made him leap must not have switched the visor on as well.
        Assert.False(visor.scannerModeIsActivated);
    }
}
