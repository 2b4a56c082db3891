/*
 * Knocks down, sedates and kills the guard and the player of the room "falls" and follows them
 * until they lie, stand or come back. The tests act through ragdollActivator and health, let the
 * game run, then read the state, the height of the hips and the health. Hips at about 0.95 mean
 * that the player stands, and below 0.5 that somebody lies. A player who died comes back by getUp
 * on the menu and then checkLastCheckpoint, in that order, once the menu shows him dead.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class FallTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so each one starts with an
    /// untouched room and ends it in Dispose.
    /// </summary>
    private readonly TestGame game = TestGame.Load("falls");

    private ragdollActivator Guard => game.Get<ragdollActivator>("Guard");

    private ragdollActivator Player => game.Get<ragdollActivator>("Game/Players/Player 1/Character");

    public void Dispose() => game.Dispose();

    [Fact]
    public void APushedGuardTumblesRestsGetsUpAndStands()
    {
        game.Run(1);
        Transform hips = Guard.getRootMotion()!;
        float standing = hips.Position.Y;
        // Kept relative to the guard himself, since he may face another way once he is up again.
        Vector3 face = Guard.Transform.ToLocalDirection(hips.Forward);
        Assert.Equal(11, Guard.rigidbodyBodyParts.Count);
        Guard.pushCharacter(new Vector3(0f, 0.2f, -1f));
        Assert.False(Guard.canMove);
        // By the time this timer has run down below 1 he must have come to rest, which the next
        // checks rely on.
        game.RunUntil(() => Guard.deadMenuTimer < 1f, atMost: 6);
        Assert.InRange(hips.Position.Y, 0f, 0.5f);
        Assert.InRange(hips.Position.Z, -3f, 2f);
        Vector3 place = hips.Position;

        // No jerk: whatever moves it, no bone jumps while it gets up.
        Vector3 last = hips.Position, head = Guard.headTransform!.Position;
        while (!Guard.canMove)
        {
            game.Frames(1);
            // In a frame of 0.02 seconds 0.12 m is 6 m/s: quick for somebody getting up, but far
            // less than a jump from lying to standing.
            Assert.InRange(Vector3.Distance(last, hips.Position), 0f, 0.12f);
            Assert.InRange(Vector3.Distance(head, Guard.headTransform!.Position), 0f, 0.25f);
            (last, head) = (hips.Position, Guard.headTransform!.Position);
            // Ends the loop with a failure if he never gets control back.
            Assert.InRange(game.Scene.Time.Now, 0f, 20f);
        }

        // He started on ground a metre higher than that on which he gets up.
        Assert.Equal(standing - 1f, hips.Position.Y, 0.1f);
        // The guard's own transform must have followed the body to where it lay.
        Assert.InRange(Vector3.Distance(place, Guard.Transform.Position), 0f, 1f);
        Assert.Equal(ragdollActivator.healthState.alive, Guard.playerState);
        Assert.True(Guard.Transform.Up.Y > 0.999f);
        game.Run(1);
        Assert.True(Maths.Angle(face, Guard.Transform.ToLocalDirection(hips.Forward)) < 15f,
            "The figure looks another way than the guard.");
    }

    [Fact]
    public void ADeadGuardStaysDown()
    {
        game.Run(0.5);
        Guard.Get<health>()!.killByButton();
        game.Run(8);
        Assert.Equal(ragdollActivator.healthState.dead, Guard.playerState);
        Assert.InRange(Guard.getRootMotion()!.Position.Y, 0f, 1.4f);
        Assert.Equal("Untagged", Guard.Object.Tag);
        // Only the guard himself loses his tag; his limbs keep theirs.
        Assert.All(Guard.colliderBodyParts, part => Assert.Equal(Guard.tagForColliders, part.Object.Tag));
        // A push must not turn a dead guard into a merely fallen one, who would get up again.
        Guard.pushCharacter(new Vector3(0f, 0f, 5f));
        Assert.Equal(ragdollActivator.healthState.dead, Guard.playerState);
        // The death of a guard must not bring up the player's menu.
        Assert.False(Player.pauseManager!.dead);
    }

    [Fact]
    public void SleepersWakeByTimeOrByAHit()
    {
        game.Run(0.5);
        health points = Guard.Get<health>()!;
        // Sleep sets in after 0.5 seconds and lasts 5. He is therefore still awake at 0.4, and at
        // 5.4 he is in the last moment of it.
        Guard.sedateCharacter(0.5f, sedateUntilReceiveDamage: false, sedateDuration: 5f);
        game.Run(0.4);
        Assert.Equal(ragdollActivator.healthState.alive, Guard.playerState);
        game.Run(5);
        Assert.True(points.sedateActive);
        Assert.Equal(ragdollActivator.healthState.fallen, Guard.playerState);
        game.RunUntil(() => Guard.canMove, atMost: 8);
        // This time no duration ends it: he still lies after 12 seconds, and it takes the damage
        // below to wake him.
        points.sedateCharacter(Vector3.Zero, 0f, false, true, 0f);
        game.Run(12);
        Assert.False(Guard.canMove);
        points.takeHealth(5f);
        game.RunUntil(() => Guard.canMove, atMost: 8);
    }

    [Fact]
    public void WhoeverIsHeldDoesntGetUp()
    {
        game.Run(0.5);
        Guard.pushFullCharacter(new Vector3(0f, 0f, -0.5f));
        Guard.setCheckGetUpPausedState(true);
        game.Run(9);
        Assert.Equal(ragdollActivator.healthState.fallen, Guard.playerState);
        Guard.setCheckGetUpPausedState(false);
        // The time to get up counts from the release, not from the fall: 0.2 seconds before it is
        // over he must still lie, although he has been down for more than 9.
        game.Run(Guard.timeToGetUp - 0.2);
        Assert.Equal(ragdollActivator.healthState.fallen, Guard.playerState);
        game.RunUntil(() => Guard.canMove, atMost: 6);
    }

    [Fact]
    public void ABodyHurtsItselfWhereItLands()
    {
        game.Run(0.5);
        health points = Guard.Get<health>()!;
        // The limbs have to pass their hits on to his health before an impact can cost him
        // anything.
        points.addDamageReceiversToRagdoll();
        // The setting exists both in the health and in the ragdoll, and both are switched on.
        points.advancedSettings.ragdollCanReceiveDamageOnImpact = Guard.ragdollCanReceiveDamageOnImpact = true;
        Guard.Transform.Position = new Vector3(4f, 6f, 4f);
        Guard.pushCharacter(new Vector3(0f, 0f, 0.1f));
        game.Run(3);
        Assert.InRange(points.healthAmount, 50f, 94f);
    }

    /// <summary>Whoever is knocked down on a high place is hurt about as much by the fall as whoever jumps off it.</summary>
    [Theory]
    [InlineData(3f, 0, 0f, 0f)]
    [InlineData(8f, 0.5, 20f, 45f)]
    [InlineData(12f, 0, 25f, 60f)]
    [InlineData(25f, 0, 55f, 85f)]
    public void AFallHurtsThoseWhoLieToo(float height, double secondsOnHisFeet, float least, float most)
    {
        game.Run(0.5);
        Player.Transform.Position += Vector3.UnitY * height;
        // In the case with half a second he is already falling, upright, when he is pushed, and
        // has dropped about 1.2 m.
        game.Run(secondsOnHisFeet);
        Player.pushCharacter(new Vector3(0f, 0f, 0.1f));
        health points = Player.Get<health>()!;
        float lowest = points.healthAmount;
        for (int i = 0; i < 200; i++)
        {
            game.Frames(1);
            // The lowest value counts, not the last, in case health comes back within these 200
            // frames.
            lowest = MathF.Min(lowest, points.healthAmount);
        }

        // For 3 m both limits are 0, so such a fall must cost nothing at all.
        Assert.InRange(100f - lowest, least, most);
    }

    /// <summary>Nobody stands on his own limbs and weighs them down.</summary>
    [Fact]
    public void ABodyFallsNoFasterThanAThing()
    {
        game.Run(0.5);
        // High enough that he is still in the air after the 1.1 seconds measured here, which take
        // him about 6 m down.
        Guard.Transform.Position = new Vector3(4f, 30f, 4f);
        Guard.pushCharacter(new Vector3(1f, 0f, 3f));
        game.Run(0.6);
        float before = FindSpeed();
        game.Run(0.5);
        // Half a second of free fall adds about 4.9 m/s; more than 0.7 beyond that would mean that
        // something pushes him down.
        Assert.Equal(-game.Scene.Physics.Gravity.Y * 0.5f, before - FindSpeed(), 0.7f);

        // The mean weighted by mass is the speed of the whole body, which swinging limbs don't
        // disturb.
        float FindSpeed() => Guard.rigidbodyBodyParts.Sum(static part => part.Velocity.Y * part.Mass)
            / Guard.rigidbodyBodyParts.Sum(static part => part.Mass);
    }

    /// <summary>A ton and a half presses a body into the ground, out of which it must not shoot.</summary>
    [Fact]
    public void WhomAJetFallsOnStaysOnTheGround()
    {
        using TestGame field = TestGame.Load("jet");
        field.Run(0.5);
        ragdollActivator pilot = field.Get<ragdollActivator>("Game/Players/Player 1/Character");
        pilot.Get<health>()!.killByButton();
        field.Run(1.5);
        Vector3 place = pilot.getRootMotion()!.Position;
        // Dropped from 3 m, almost upside down and a little off centre.
        field.Scene.Find<vehicleHUDManager>()!.Transform.SetPose(place + new Vector3(0.1f, 3f, 0.2f), Rotation.Euler(30f, 0f, 170f));
        for (int i = 0; i < 150; i++)
        {
            field.Frames(1);
            // Checked in each frame, as a body that shoots up might be back on the ground by the
            // end.
            Assert.InRange(pilot.getRootMotion()!.Position.Y, place.Y - 1f, place.Y + 2f);
        }
    }

    /// <summary>Whoever lies is hit on the bones, by one explosion once.</summary>
    [Fact]
    public void TheFallenCanBeHit()
    {
        game.Run(0.5);
        health points = Guard.Get<health>()!;
        Guard.pushCharacter(new Vector3(0f, 0.2f, -1f));
        game.Run(1.5);
        Vector3 above = Guard.getRootMotion()!.Position + (Vector3.UnitY * 2f);
        // Looks straight down on the hips, so that the hit lands on whatever limb lies there.
        Assert.True(game.Scene.Physics.Look(above, -Vector3.UnitY, out RayHit hit, 5f));
        applyDamage.checkHealth(null, hit.Object, 10f, -Vector3.UnitY, hit.Point, null, damageConstant: true, searchClosestWeakSpot: false);
        Assert.Equal(90f, points.healthAmount);
        // A radius of 3 takes in many of his limbs at once. Each of them could pass on the 10
        // points, but only one may: 80 must be left.
        new explosion
        {
            centre = hit.Point,
            radius = 3f,
            projectile = Player.Object,
            attacker = Player.Object,
            damage = 10f,
            throwsCharacters = true,
            force = 100f,
            mode = ForceMode.Impulse,
        }.goOff();
        Assert.Equal(80f, points.healthAmount);
    }

    /// <summary>The way back to control, once begun, must not reach those who die on it.</summary>
    [Theory]
    [InlineData(ragdollActivator.deathType.ragdoll)]
    [InlineData(ragdollActivator.deathType.animation)]
    public void WhoeverDiesWhileGettingUpStaysDown(ragdollActivator.deathType type)
    {
        game.Run(0.5);
        Player.typeOfDeath = type;
        // The first death meets him on his feet. The second comes 0.8 seconds after he is alive
        // again, while he is still on his way up.
        for (int death = 0; death < 2; death++)
        {
            Player.Get<health>()!.killByButton();
            // Adds up the length of the frames, so that a menu that never comes fails after 8
            // seconds.
            for (double passed = 0; !Player.pauseManager!.dead; passed += 0.02)
            {
                // If the earlier return went on, he would get control back here while dead.
                Assert.False(Player.canMove);
                Assert.InRange(passed, 0, 8);
                game.Frames(1);
            }

            Player.pauseManager!.getUp();
            Player.checkLastCheckpoint();
            game.RunUntil(() => Player.playerState == ragdollActivator.healthState.alive);
            game.Run(0.8);
        }

        game.RunUntil(() => Player.canMove);
        Assert.Equal(0.95f, Player.getRootMotion()!.Position.Y, 0.15f);
    }

    /// <summary>In first person nobody is knocked over; the push must not wait for the next fall.</summary>
    [Fact]
    public void APushWithstoodIsForgotten()
    {
        game.Run(0.5);
        game.Tap(KeyCode.V);
        game.Run(1);
        // He stays up, so this push has no fall to spend itself on.
        Player.pushFullCharacter(new Vector3(0f, 0f, 3f));
        Assert.Equal(ragdollActivator.healthState.alive, Player.playerState);
        game.Tap(KeyCode.V);
        game.Run(1);
        Vector3 place = Player.getRootMotion()!.Position;
        // Gives no direction of its own, so any distance covered would come from the earlier push.
        Player.damageToFall();
        game.Run(1);
        Assert.Equal(ragdollActivator.healthState.fallen, Player.playerState);
        // Height is left out, since the hips sink in any fall.
        Assert.InRange(Vector3.Distance(place with { Y = 0f }, Player.getRootMotion()!.Position with { Y = 0f }), 0f, 1f);
    }

    [Fact]
    public void InFirstPersonTheEyesSinkToTheFloorAndComeBack()
    {
        game.Run(0.5);
        game.Tap(KeyCode.V);
        game.RunUntil(() => Player.cameraManager!.isFirstPersonActive());
        game.Run(1);
        Transform eye = Player.cameraManager!.getMainCamera()!.Transform;
        float height = eye.Position.Y;
        Player.Get<health>()!.killByButton();
        game.Run(1);
        // In first person he dies by animation and not as a loose body, as he does in third
        // person.
        Assert.Equal(ragdollActivator.ragdollState.animated, Player.currentState);
        // The eyes must stop a little above the floor and not sink into it.
        Assert.Equal(0.3f, eye.Position.Y, 0.1f);
        game.RunUntil(() => Player.pauseManager!.dead, atMost: 5);
        Player.pauseManager!.getUp();
        Player.checkLastCheckpoint();
        game.RunUntil(() => Player.canMove, atMost: 5);
        game.Run(1);
        Assert.Equal(height, eye.Position.Y, 0.15f);
    }

    /// <summary>Pushed over the edge of the world, nobody is lost or torn apart.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverFallsOutOfTheWorldComesBack(bool dies)
    {
        game.Run(0.5);
        ragdollActivator player = Player;
        player.Transform.Position = new Vector3(0f, 1f, -25f);
        // Starts near the edge and goes over it backwards.
        player.pushCharacter(new Vector3(0f, 0f, -1f));
        if (dies)
        {
            player.Get<health>()!.killByButton();
            game.RunUntil(() => player.pauseManager!.dead, atMost: 6);
            player.pauseManager!.getUp();
            player.checkLastCheckpoint();
        }

        // Having control isn't enough: he must also be back at the height of the floor.
        game.RunUntil(() => player.canMove && player.Transform.Position.Y > -0.1f, atMost: 15);
        game.Run(1);
        Assert.Equal(0f, player.Transform.Position.Y, 0.05f);
        Assert.Equal(0.95f, player.getRootMotion()!.Position.Y, 0.15f);
        // The fall out of the world must not have destroyed any of his limbs, which he needs for
        // the next one.
        Assert.All(player.rigidbodyBodyParts, part => Assert.True(part.IsAlive()));
    }

    [Fact]
    public void ADeadPlayerFallsSeesTheMenuAndGoesOn()
    {
        game.Run(1);
        health points = Player.Get<health>()!;
        points.killByButton();
        Assert.True(points.dead);
        game.Run(0.2);
        Assert.Equal(ragdollActivator.ragdollState.ragdolled, Player.currentState);
        menuPause menu = Player.pauseManager!;
        // The menu must leave time to see the fall, and so isn't there yet after 0.2 seconds.
        Assert.False(menu.dead);
        game.RunUntil(() => menu.dead, atMost: 8);
        Assert.InRange(Player.getRootMotion()!.Position.Y, 0f, 0.5f);
        menu.getUp();
        Player.checkLastCheckpoint();
        game.RunUntil(() => Player.canMove, atMost: 10);
        Assert.Equal(100f, points.healthAmount);
        Vector3 place = Player.Transform.Position;
        Assert.Equal(0f, place.Y, 0.05f);
        game.Hold(1, KeyCode.W);
        // A second of walking shows that the keys reach him again; the upper limit catches a body
        // that is flung away.
        Assert.InRange(Vector3.Distance(place, Player.Transform.Position), 0.8f, 6f);
        Assert.Equal(0.95f, Player.getRootMotion()!.Position.Y, 0.15f);
    }

    /// <summary>Somebody's mind may sleep between the two, as that of a guard does.</summary>
    [Fact]
    public void WhoeverHeardOfADeathHearsOfTheReturn()
    {
        game.Run(0.5);
        List<string> heard = [];
        Player.eventOnEnterRagdoll.Add(() => heard.Add("down"));
        Player.eventOnExitRagdoll.Add(() => heard.Add("up"));
        Player.Get<health>()!.killByButton();
        game.Run(1);
        Player.quickGetUp();
        game.Run(4);
        // One of each and in this order: a second "down" or a missing "up" would fail.
        Assert.Equal(["down", "up"], heard);
    }

    /// <summary>Who looks through his own eyes doesn't fall, and nobody would wake him.</summary>
    [Fact]
    public void WhoStaysOnHisFeetIsNotAsleep()
    {
        game.Run(0.5);
        game.Tap(KeyCode.V);
        game.Run(0.3);
        Player.Get<health>()!.fallAsleep(1f);
        game.Run(0.5);
        // Both count: the sleep must also be taken back in his health, or he would walk about as a
        // sleeper.
        Assert.Equal((true, false), (Player.canMove, Player.Get<health>()!.sedateActive));
    }

    /// <summary>Whoever slept when he fell out of the world is brought back awake.</summary>
    [Fact]
    public void WhoIsPutOnHisFeetIsAwake()
    {
        game.Run(0.5);
        Player.Get<health>()!.fallAsleep(20f);
        game.Run(0.5);
        Assert.True(Player.Get<health>()!.sedateActive);
        Player.quickGetUp();
        // The sleep is noted in two places, and both must be cleared at once, before another frame
        // runs.
        Assert.False(Player.Get<health>()!.sedateActive || Player.sedateActive);
    }
}
