/*
 * Plays a room in which a beam has to be passed on by a player into a receiver that opens a gate,
 * and checks what connects it, breaks it, burns or raises an alarm. The beam's first half runs
 * along X at about Z 0, so a place with Z 0 is in it and (5, 0, -4) is out of it. The usual path
 * is Stand in the beam, a short game.Run so that the game notices, LookAt the receiver, and Stand
 * elsewhere to see what remains. Stand and LookAt act on the one character in the room that the
 * game field holds, so the order of these calls is part of each test.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Beams that players send on.</summary>
public sealed class LaserPuzzleTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test case, rows of a theory included, so no beam or
    /// gate carries over from one case to the next. Dispose ends the room again.
    /// </summary>
    private readonly TestGame game = TestGame.Load("laser-puzzle");

    private playerController Player => game.Get<playerController>(PuzzleGame.Player);

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheBeamStaysWithoutThePlayerUntilSomebodyCrossesIt()
    {
        laserReceiver receiver = game.Get<laserReceiver>("Receiver/Eye");
        Stand(new Vector3(-2f, 0f, 0f));
        game.Run(0.3);
        Assert.True(game[$"{PuzzleGame.Player}/Laser Shield"].IsActive);
        Assert.False(receiver.connected);

        // The look alone completes the connection, and from then on the beam keeps its bend
        // without him: the shield goes off while he still stands there.
        LookAt("Receiver/Eye");
        Assert.True(receiver.connected);
        Assert.False(game[$"{PuzzleGame.Player}/Laser Shield"].IsActive);
        Stand(new Vector3(5f, 0f, -4f));
        game.Run(2);
        Assert.True(receiver.connected);
        // Below zero the doors have sunk and the gate is open; further down, above 1 means that
        // they are up again. Both need the two seconds before them to move.
        Assert.True(game["Gate/Doors"].Transform.LocalPosition.Y < 0f);

        // Across the second half.
        Stand(new Vector3(-2.5f, 0f, 3.2f));
        game.Run(0.2);
        Assert.False(receiver.connected);
        Assert.False(game["Emitter/Second Half"].IsActive);
        Stand(new Vector3(5f, 0f, -4f));
        game.Run(2);
        Assert.True(game["Gate/Doors"].Transform.LocalPosition.Y > 1f);

        // It works again.
        Stand(new Vector3(-2f, 0f, 0f));
        game.Run(0.3);
        LookAt("Receiver/Eye");
        Assert.True(receiver.connected);

        // Across the first half.
        Stand(new Vector3(5f, 0f, -4f));
        // He stays out of the beam for a moment before he returns at X -5, which lies between the
        // emitter and the bend near X -2. So it is this new crossing that breaks the connection,
        // and not the place where he stood to make it.
        game.Run(0.2);
        Stand(new Vector3(-5f, 0f, 0f));
        game.Run(0.2);
        Assert.False(receiver.connected);
    }

    /// <summary>Beams and weapons share one cross.</summary>
    [Fact]
    public void WhoeverHoldsTheBeamSeesWhereItGoes()
    {
        Player.weaponsManager!.getIKWeaponSystem("Rifle")!.setWeaponEnabledState(true);
        SceneObject cross = game["Game/Players/Player 1/HUD/Sights/Cross"];
        game.Run(0.3);
        Assert.False(cross.IsActive);
        Stand(new Vector3(-2f, 0f, 0f));
        game.Run(0.3);
        // The rifle is only made available, and the cross was off before he stepped into the beam,
        // so it is the beam that brings it up here.
        Assert.True(cross.IsActive);
        for (int i = 0; i < 2; i++)
        {
            // The cross is checked after the first tap and after the second, so neither change
            // that the key makes may take it away while he holds the beam.
            game.Tap(KeyCode.H);
            game.Run(1);
            Assert.True(cross.IsActive);
        }

        LookAt("Receiver/Eye");
        game.Run(0.1);
        // He still stands in the same place, but the beam is connected and no longer follows his
        // look, so there is nothing left to aim.
        Assert.False(cross.IsActive);
    }

    [Fact]
    public void OfTwoBeamsThatArriveOneIsEnough()
    {
        laserReceiver receiver = game.Get<laserReceiver>("Receiver/Eye");
        Stand(new Vector3(-2f, 0f, 0f));
        game.Run(0.3);
        LookAt("Receiver/Eye");
        SceneObject first = game["Emitter"];
        SceneObject second = game.Scene.Copy(first, first.Transform.Position + (Vector3.UnitY * 0.1f), first.Transform.Rotation);
        // The second emitter takes over the saved state of the first, which is already connected.
        // That gives two beams on one receiver without a player who would have to send on each.
        var kept = new savedValues();
        ((ISavedProgress)first.GetInChildren<laserDevice>()!).write(kept);
        ((ISavedProgress)second.GetInChildren<laserDevice>()!).GoOn(kept);
        Stand(new Vector3(5f, 0f, -4f));
        foreach ((SceneObject beam, bool isOtherThere) in new[] { (first, true), (second, false) })
        {
            game.Run(0.2);
            Assert.True(receiver.connected);
            // No frame runs between this call and the check, so the receiver has to know at once.
            // Taking away the first beam leaves it connected by the second, and only taking away
            // the second as well disconnects it.
            beam.GetInChildren<laserConnector>()!.disableRefractionState();
            Assert.Equal(isOtherThere, receiver.connected);
        }
    }

    /// <summary>It wants somebody who stands and looks.</summary>
    [Fact]
    public void WhoeverOnlyWalksThroughTheBeamSolvesNothing()
    {
        Stand(new Vector3(-2f, 0f, -2.5f));
        game.Run(0.3);
        LookAt("Receiver/Eye");
        game.Hold(1.2, KeyCode.W);
        // He starts at Z -2.5, so ending beyond 1.3 proves that he went right across the beam at Z
        // 0. Without this check, a player who got stuck before it would pass the test too.
        Assert.True(Player.Transform.Position.Z > 1.3f, $"he is at {Player.Transform.Position}");
        Assert.False(game.Get<laserReceiver>("Receiver/Eye").connected);
    }

    /// <summary>
    /// With a thumb on a stick nobody stands in the middle of a beam. A step past it, it still seems to run through him, seen from behind.
    /// </summary>
    [Theory]
    [InlineData(-0.7f, true)]
    [InlineData(0.45f, true)]
    [InlineData(1.1f, true)]
    [InlineData(-1.1f, false)]
    [InlineData(1.4f, false)]
    public void WhoeverStandsAtTheBeamHasItInHisHands(float beside, bool hasIt)
    {
        // The value is his distance from the beam along Z, and the reach is not the same on both
        // sides: 1.1 still catches it, while -1.1 doesn't. A change to the reach has to keep both
        // edges, between 1.1 and 1.4 and between -1.1 and -0.7.
        Stand(new Vector3(-2f, 0f, beside));
        game.Run(0.3);
        LookAt("Receiver/Eye");
        Assert.Equal(hasIt, game.Get<laserReceiver>("Receiver/Eye").connected);
        if (hasIt)
        {
            // Seen from outside, it is one beam with a bend.
            LineRenderer beam = game.Get<LineRenderer>("Emitter/Beam");
            // The first half has to end within 0.05 of where the second one begins, also for
            // somebody who stands 1.1 beside the line. Otherwise there would be a gap between
            // them.
            Assert.InRange(Vector3.Distance(beam.GetPoint(beam.PointCount - 1), game["Emitter/Second Half"].Transform.Position), 0f, 0.05f);
        }
    }

    /// <summary>The beam goes where he looks, and he looks round.</summary>
    [Fact]
    public void WhoHasTheBeamDoesNotBurnHisFriendWithALook()
    {
        using TestGame two = Party.OfTwo("laser-puzzle", new(-2f, 0f, 0f), new(5f, 0f, -4f));
        Transform eye = two.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        health friend = two.Get<health>("Game/Players/Player 2/Character");
        // Six units along the first player's view, but put down on the floor, since the view may
        // slope.
        friend.Transform.Position = (eye.Position + (eye.Forward * 6f)) with { Y = 0f };
        two.Run(1);
        LineRenderer beam = two["Game/Players/Player 1/Character"].GetInChildren<laserPlayer>()!.lRenderer!;
        // The beam must really end at the friend's body, about one unit above his feet. Only then
        // does his full health in the next check say anything.
        Assert.InRange(Vector3.Distance(beam.GetPoint(beam.PointCount - 1), friend.Transform.Position + Vector3.UnitY), 0f, 1f);
        Assert.Equal(friend.maxhealthAmount, friend.healthAmount);
    }

    /// <summary>What helps hands to catch a beam doesn't burn whoever slips past one.</summary>
    [Theory]
    [InlineData(0f, true)]
    [InlineData(0.45f, false)]
    public void AHarmfulBeamBurnsOnlyWhoStandsInIt(float beside, bool isBurnt)
    {
        List<laserDevice> beams = [];
        game.Scene.FindAll(beams);
        // Harm is switched on for the beams found in the room. At 0.45 beside the line a player
        // can catch a beam, as the theory above shows, yet he must not be burnt there.
        beams.ForEach(static beam => (beam.canDamagePlayer, beam.damageAmount) = (true, 0.3f));
        Stand(new Vector3(-2f, 0f, beside));
        game.Run(1);
        health life = Player.Get<health>()!;
        Assert.Equal(isBurnt, life.healthAmount < life.maxhealthAmount);
    }

    /// <summary>Hands reach into it from beside it, but an alarm hears only whoever breaks it, each time he does.</summary>
    [Theory]
    [InlineData(0f, 2)]
    [InlineData(0.6f, 0)]
    public void ATripwireTellsWhoeverStepsIntoIt(float beside, int alarms)
    {
        laserDevice beam = game.Get<laserDevice>("Emitter/Beam");
        beam.sendMessageOnContact = true;
        int heard = 0;
        beam.contantFunctions.Add(() => heard++);
        // He steps in and out twice and stays 0.3 seconds each time. Two alarms therefore mean one
        // for each entry: not one for each frame inside, and not just one for the first time.
        for (int i = 0; i < 2; i++)
        {
            Stand(new Vector3(-2f, 0f, beside));
            game.Run(0.3);
            Stand(new Vector3(5f, 0f, -4f));
            game.Run(0.3);
        }

        Assert.Equal(alarms, heard);
    }

    /// <summary>By the switch that events set.</summary>
    [Fact]
    public void ABeamThatIsOffIsNeitherSeenNorHeardAndHoldsNothingOpen()
    {
        laserDevice beam = game.Get<laserDevice>("Emitter/Beam");
        Stand(new Vector3(-2f, 0f, 0f));
        game.Run(0.3);
        LookAt("Receiver/Eye");
        Stand(new Vector3(5f, 0f, -4f));
        // The last pass switches the beam on again. That the receiver is not connected afterwards
        // shows that the bend was given up while the beam was off, and doesn't come back with it.
        foreach (bool isOn in new[] { true, false, true })
        {
            beam.laserEnabled = isOn;
            game.Run(0.3);
            Assert.Equal((isOn, isOn), (beam.lRenderer!.PointCount > 0, beam.Get<AudioSource>()!.IsPlaying));
        }

        Assert.False(game.Get<laserReceiver>("Receiver/Eye").connected);
    }

    /// <summary>Also where only sky is behind it: the gate shuts.</summary>
    [Fact]
    public void AReceiverThatIsCarriedOffLosesItsBeam()
    {
        laserReceiver receiver = game.Get<laserReceiver>("Receiver/Eye");
        Stand(new Vector3(-2f, 0f, 0f));
        game.Run(0.3);
        LookAt("Receiver/Eye");
        Assert.True(receiver.connected);
        game["Receiver"].Transform.Position += new Vector3(0f, 30f, 0f);
        game.Run(0.2);
        Assert.False(receiver.connected);
    }

    /// <summary>From over his shoulder the player sees past what stands close before him, but the beam doesn't.</summary>
    [Fact]
    public void WhatStandsInTheWayOfTheBeamKeepsItFromTheReceiver()
    {
        laserReceiver receiver = game.Get<laserReceiver>("Receiver/Eye");
        Stand(new Vector3(-2f, 0f, 0f));
        game.Run(0.3);
        Vector3 struck = new(-2.3f, 1.2f, 0f);
        // The post stands 12 percent of the way from about where the beam strikes him to the
        // receiver. That is close enough to block the beam while the camera behind him looks past
        // it.
        SceneObject post = game.Scene.Create("Post", Vector3.Lerp(struck, receiver.Transform.Position, 0.12f));
        post.Add<BoxCollider>(box => box.Size = new Vector3(0.25f));
        LookAt("Receiver/Eye");
        Stand(new Vector3(5f, 0f, -4f));
        game.Run(0.3);
        Assert.False(receiver.connected);
        Assert.False(game["Emitter/Second Half"].IsActive);
    }

    /// <summary>It isn't taken out of his hands while he stands in the ring.</summary>
    [Fact]
    public void ALookPastACubeLeavesItsSenderTheBeam()
    {
        Stand(new Vector3(2f, 0f, 0f));
        Transform eyes = Player.getPlayerCameraManager()!.getMainCamera()!.Transform;
        Vector3 cube = game["Cube/Cube"].Transform.Position;
        // Turns frame by frame and stops once the view is nearly on the cube, so that it only
        // sweeps past. Resting on it would hand the beam to the cube, as the next test does.
        while (Gaze.Turn(game, eyes, cube) > 2f)
        {
            game.Frames(1);
        }

        LookAt("Receiver/Eye");
        Assert.False(game.Get<refractionCube>("Cube/Cube").isRefracting());
        Assert.True(game.Get<laserReceiver>("Receiver/Eye").connected);
    }

    [Fact]
    public void ACubeMakesAnotherColourWhichAnotherReceiverWants()
    {
        Stand(new Vector3(2f, 0f, 0f));
        LookAt("Cube/Cube");
        Assert.True(game.Get<refractionCube>("Cube/Cube").isRefracting());
        game.Run(0.2);
        Assert.True(game["Cube/Second Beam"].IsActive);

        // The red receiver would not take the blue beam.
        Transform second = game["Cube/Second Beam"].Transform;
        // Three units along the cube's beam, at floor height, so that he now stands in the second
        // beam instead of the first.
        Stand((second.Position + (second.Forward * 3f)) with { Y = 0f });
        game.Run(0.3);
        LookAt("Receiver/Eye");
        Assert.False(game.Get<laserReceiver>("Receiver/Eye").connected);
        LookAt("Blue Receiver/Eye");
        Assert.True(game.Get<laserReceiver>("Blue Receiver/Eye").connected);

        // Without its first beam, nothing is left of the second one.
        game.Get<laserDevice>("Emitter/Beam").disableLaser();
        // The whole chain hangs on the emitter: the cube loses its beam, and with it the receiver
        // that the player fed from there.
        game.Run(0.2);
        Assert.False(game["Cube/Second Beam"].IsActive);
        Assert.False(game.Get<laserReceiver>("Blue Receiver/Eye").connected);
    }

    /// <summary>He was in both, and stands in the first one alone now.</summary>
    [Fact]
    public void WhoeverLeavesASecondBeamSendsOnTheFirst()
    {
        laserDevice first = game.Get<laserDevice>("Emitter/Beam");
        SceneObject other = game.Scene.Copy(game.Scene.Templates.Find("laser-emitter")!, new Vector3(-2f, 0f, -7f), Quaternion.Identity);
        game.Frames(2);
        // He enters the first beam alone, and then the place where both cross. The second is thus
        // the later one, and when he steps back the first must be his again.
        Stand(new Vector3(-3.5f, 0f, 0f));
        Stand(new Vector3(-2f, 0f, 0f));
        game.Run(0.2);
        laserDevice second = other.GetInChildren<laserDevice>()!;
        Assert.True(first.forceFieldEnabled && second.forceFieldEnabled);
        Stand(new Vector3(-3.5f, 0f, 0f));
        game.Run(0.2);
        LookAt("Receiver/Eye");
        Assert.Equal((true, false), (first.assigned, second.assigned));
    }

    private void Stand(Vector3 place)
    {
        // Moves him at once, without walking, and gives the game only three frames. Tests that
        // wait for a beam to react run longer themselves.
        Player.Transform.Position = place;
        game.Frames(3);
    }

    private void LookAt(string path) =>
        Gaze.Rest(game, Player.getPlayerCameraManager()!.getMainCamera()!.Transform, game[path].Transform.Position);
}
