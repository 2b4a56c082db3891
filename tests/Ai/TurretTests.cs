/*
 * Tests a turret that acts by itself: whom it notices, what its beam and missile do, how it is
 * hacked, carried, thrown about and destroyed. The constructor loads the level and keeps two
 * components, the turret's targeting and the player's health, through which the tests also reach
 * their scene objects. A typical test sets the player down with Place, lets the game run until a
 * state is reached, and then reads flags or looks whether the laser object is active. Negative z
 * is the side the turret faces at first; positive z is behind it, where its hack panel is.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A turret that looks south, and a player whom the test puts somewhere.</summary>
public sealed class TurretTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("turret");
    private readonly manageAITarget turret;
    private readonly health player;

    public TurretTests()
    {
        turret = game.Get<manageAITarget>("Turret");
        player = game.Get<health>("Game/Players/Player 1/Character");
        // The scene's components get a moment to start before a test moves the player or changes
        // the turret.
        game.Run(0.1);
    }

    /// <summary>A second in the beam costs 12 of 100 hit points; without sight of the player it puts the weapon away.</summary>
    [Fact]
    public void ItsBeamHurtsWhomItSees()
    {
        Place(0f, -3f);
        // Measuring starts only once the beam has begun to hurt, so the time needed to notice him
        // and draw the weapon doesn't shorten the second that is measured.
        game.RunUntil(() => player.healthAmount < 99f, atMost: 4);
        float before = player.healthAmount;
        game.Run(1);
        Assert.Equal(12f, before - player.healthAmount, 1f);
        Assert.True(game["Turret/Model/Base/Head/Laser"].IsActive);

        Place(0f, -20f);
        game.RunUntil(() => !turret.onSpotted, atMost: 2);
        Assert.False(game["Turret/Model/Base/Head/Laser"].IsActive);
    }

    /// <summary>Set down while the ferry rests, it goes with it later. Whoever takes it again has it for himself.</summary>
    [Fact]
    public void OnAFerryItStaysWhereItWasPut()
    {
        // The deck is 0.4 thick around a height of 1, so its top is at 1.2. The turret is let go
        // at 2 and drops onto it.
        SceneObject ship = game.Scene.Create("Ship", new Vector3(30f, 1f, 0f)), thing = turret.Object;
        ship.Add<BoxCollider>().Size = new Vector3(8f, 0.4f, 8f);
        ship.Add<Voyage>();
        game.Run(0.1);
        thing.Get<Rigidbody>()!.IsKinematic = false;
        thing.Transform.Position = new Vector3(31f, 2f, 1f);
        game.Get<AITurret>("Turret").dropCharacter(true);
        // Being kinematic again is the sign that the turret has come to rest. Its place on the
        // ship is taken only after that, since an earlier one would include the fall.
        game.RunUntil(() => thing.Get<Rigidbody>()!.IsKinematic);
        game.Run(1);
        Vector3 place = ship.Transform.ToLocalPoint(thing.Transform.Position);
        // In three seconds the course carries the ship 9 along z and turns it by 60 degrees. The
        // turn matters: a turret that only copied the ship's shift would end up at another local
        // point.
        ship.Get<Voyage>()!.Course = static time => (new Vector3(0f, 0f, time * 3f), Rotation.Euler(0f, time * 20f, 0f));
        game.Run(3);
        Assert.InRange(ship.Transform.Position.Z, 8f, 10f);
        Assert.Equal(0f, Vector3.Distance(place, ship.Transform.ToLocalPoint(thing.Transform.Position)), 0.02f);

        // Freeing the body stands for somebody taking the turret again. Moved 20 away, it must
        // stay away; the limit of 15 leaves room for the ship's own movement in the meantime.
        thing.Get<Rigidbody>()!.IsKinematic = false;
        thing.Transform.Position += new Vector3(0f, 0f, -20f);
        game.Run(0.2);
        Assert.True(Vector3.Distance(place, ship.Transform.ToLocalPoint(thing.Transform.Position)) > 15f, "It is drawn back.");
    }

    [Theory]
    [InlineData(0f, 9f, false)] // behind it
    [InlineData(0f, 5.2f, false)] // at its panel
    [InlineData(-4f, -6f, false)] // behind a wall
    [InlineData(0f, -9f, true)] // far, but in view for long enough
    public void PlacesToHide(float x, float z, bool isNoticed)
    {
        // Four seconds are long enough for the far row to be noticed, so the hidden rows aren't
        // passed merely because time was short.
        Place(x, z);
        game.Run(4);
        Assert.Equal(isNoticed, turret.onSpotted);
    }

    /// <summary>Only the driver's head looks out over a barrier.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(1f)]
    public void ItSpotsWhoComesInACar(float barrier)
    {
        SceneObject car = game.Scene.Copy(game.Scene.Templates.Find("car")!, new Vector3(0f, 0.2f, -60f), Rotation.Euler(0f, 90f, 0f));
        // The wall's extra 0.01 keeps it from having no height when the barrier is 0. With 1 its
        // top is at about 1, between the turret and the place where the car will appear.
        game.Scene.Wall(new Vector3(0f, barrier * 0.5f, -4f), new Vector3(12f, barrier + 0.01f, 0.4f));
        Place(0f, -62f);
        // The player gets in far off, at z -60, so that the turret can't notice him on foot. The
        // car then brings him before it.
        car.Get<vehicleHUDManager>()!.manualStartOrStopVehicle(true, game["Game/Players/Player 1/Character"]);
        game.Run(0.5);
        car.Transform.Position = new Vector3(0f, 0.2f, -6f);
        game.RunUntil(() => turret.onSpotted, atMost: 6);
        // The target is the car as a whole and not the character inside it.
        Assert.Equal(car, turret.enemyToShoot);
    }

    /// <summary>Also who doesn't aim at it, as behind a shield that throws its shots back.</summary>
    [Fact]
    public void OneSeesWhatItLoses()
    {
        const string Hud = "Game/Players/Player 1/HUD";
        Place(1.6f, -5f);
        game.Run(0.2);
        Assert.False(isBarShown());
        // The loss names no attacker, so the bar has to appear because of the loss itself and not
        // because the player aimed or fired.
        turret.Get<health>()!.takeHealth(10f);
        game.Run(0.2);
        Assert.True(isBarShown());
        Assert.Equal("10", game[$"{Hud}/Numbers"].GetInChildren<Text>()?.Value);

        bool isBarShown() => game[$"{Hud}/Floating Bars"].Transform.ChildList.Any(static bar => bar.Object.IsActive);
    }

    [Fact]
    public void HackedItChangesSides()
    {
        Place(0f, -3f);
        game.RunUntil(() => turret.onSpotted, atMost: 4);
        // The hack is started and solved by direct calls, without the panel and its waiting time.
        // APanelAtItsBackHacksIt goes the long way.
        turret.activateHack();
        turret.setCorrectlyHackedState();
        game.Run(3);
        Assert.False(turret.onSpotted);
        SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, new Vector3(2f, 0f, -1f), Quaternion.Identity);
        // Only a former ally shows the change of side: the guard has to become its target, while
        // the player close by no longer is.
        game.RunUntil(() => turret.enemyToShoot == guard, atMost: 4);
    }

    /// <summary>One sees that somebody works at it: it holds its fire, its panel counts, and he has a hand there.</summary>
    [Fact]
    public void WhoeverRunsToItsPanelUnderFireSeesThatTheHackWorks()
    {
        Place(0f, -3f);
        game.RunUntil(() => game["Turret/Model/Base/Head/Laser"].IsActive, atMost: 4);
        // He is moved to the panel while the beam is burning, so the hack begins under fire and
        // not unnoticed.
        Place(0.3f, 4.9f);
        game.Run(0.2);
        game.Tap(KeyCode.E);
        game.Run(1);
        float before = player.healthAmount;
        game.Run(1);
        // Health is compared across a whole second of hacking, after one second of grace for the
        // beam to go out.
        Assert.Equal((before, false), (player.healthAmount, game["Turret/Model/Base/Head/Laser"].IsActive));
        Assert.Equal("Hacking 50%", words());
        Assert.InRange(reach(), 0.25f, 1f);
        // This brings the time since the key was tapped to 3.6 seconds, past the three that a hack
        // takes.
        game.Run(1.6);
        Assert.Equal("The turret is on your side", words());
        game.Run(1);
        Assert.False(turret.onSpotted);
        // The hand has to come back from the panel once the work is done.
        Assert.InRange(reach(), -0.3f, 0.2f);

        string words() => game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value;

        // Metres that his hand is before him, towards the panel.
        float reach() => Vector3.Dot(
            player.Get<Animator>()!.Bone(HumanBone.RightHand)!.Position - player.Transform.Position,
            (game["Turret/Hack Panel/Box"].Transform.Position - player.Transform.Position).OnPlane(Vector3.UnitY).Normalized());
    }

    [Fact]
    public void SomeNoticeWhoeverComesNear()
    {
        // PlacesToHide shows that 5.2 and 9 on this side go unnoticed. Here the distance set for
        // noticing makes the difference.
        turret.minDistanceToAdquireTarget = 2f;
        Place(0f, 5.5f);
        game.Run(0.5);
        Assert.True(turret.onSpotted);
    }

    /// <summary>From behind, with the use key: three seconds at its panel, in which it sees nothing. A failed hack makes it wary.</summary>
    [Theory]
    [InlineData(1.5, false)]
    [InlineData(3.5, true)]
    public void APanelAtItsBackHacksIt(double seconds, bool isHacked)
    {
        SceneObject panel = game["Turret/Hack Panel"];
        Place(0f, 4.9f);
        game.Run(0.1);
        game.Tap(KeyCode.E);
        Assert.True(turret.hacking);
        game.RunUntil(() => Hears("beep"), atMost: 0.5);
        // The wait for the beep took between 0 and 0.5 seconds. With 3.5 the total is therefore
        // 3.1 to 3.6, past the three seconds of a hack, and with 1.5 it is at most 1.6, well short
        // of them.
        game.Run(seconds - 0.4);
        if (!isHacked)
        {
            // A second tap breaks off the work, which counts as a failed hack.
            game.Tap(KeyCode.E);
        }

        Assert.Equal(isHacked, Hears("solved"));
        Assert.Equal((false, isHacked, !isHacked), (turret.hacking, turret.Object.Tag == "friend", turret.hackFailed));
        game.Run(0.5);
        Assert.Equal(isHacked, !panel.IsActive);
        Assert.True(player.Get<playerController>()!.canMove);
        Assert.Equal(100f, player.healthAmount);
    }

    /// <summary>One sees by its head where it looks: who stood behind it is found when it comes round.</summary>
    [Fact]
    public void ItsEyeGoesRoundWithItsHead()
    {
        Place(0f, 10f);
        game.Run(5);
        // This proves that he was out of view at first, so that the later sighting can only come
        // from the head's turning.
        Assert.False(turret.onSpotted || turret.checkingThreat);
        game.RunUntil(() => turret.onSpotted, atMost: 12);
        Transform head = game["Turret/Model/Base"].Transform;
        // The head has to point roughly at him, within 50 degrees, when he is spotted. Being
        // noticed behind its back would fail.
        Assert.InRange(Maths.Angle(head.Forward, player.Transform.Position - head.Position), 0f, 50f);
    }

    [Fact]
    public void DestroyedItFliesApartAndIsGone()
    {
        turret.Get<health>()!.killCharacter();
        game.Run(1);
        Assert.True(Hears("explosion"));
        Assert.True(game.Get<AITurret>("Turret").dead);
        // The object outlives its death for a while: it is still there after one second and gone
        // after 5.5.
        Assert.True(turret.Object.IsAlive());
        game.Run(4.5);
        Assert.False(turret.Object.IsAlive());
    }

    [Theory]
    [InlineData(-3f, "One guard saw you.")]
    [InlineData(-3f, "One guard saw you.", true)]
    [InlineData(-20f, "Nobody saw you.")]
    public void AtTheEndItCountsAmongThoseWhoSawSomebody(float z, string told, bool isGoneByThen = false)
    {
        SceneObject end = game.Scene.Copy(game.Scene.Templates.Find("level-end")!, Vector3.Zero, Quaternion.Identity);
        Place(0f, z);
        game.Run(4);
        // A turret that is switched off after seeing the player still has to be counted.
        turret.Object.SetActive(!isGoneByThen);
        end.Get<levelEnd>()!.finish();
        // The label is filled some time after finish, so the test waits for text before comparing
        // it.
        game.RunUntil(() => end.Get<levelEnd>()!.sightingsLabel!.Value.Length > 0);
        Assert.Equal(told, end.Get<levelEnd>()!.sightingsLabel!.Value);
    }

    /// <summary>Its beam goes out, and burns again where it is put down.</summary>
    [Fact]
    public void WhoeverLiftsItIsNotBurnt()
    {
        Place(0f, -3f);
        SceneObject beam = game["Turret/Model/Base/Head/Laser"];
        game.RunUntil(() => beam.IsActive, atMost: 4);
        heldThing held = heldThing.take(turret.Object, player.Get<playerController>()!, new holdWay(), static () => { })!;
        game.Frames(2);
        Assert.False(beam.IsActive);
        game.Run(1);
        held.letGo();
        game.RunUntil(() => beam.IsActive, atMost: 6);
    }

    [Fact]
    public void ThrownOutByABlackHoleItStandsUp()
    {
        Place(0f, -40f);
        // The turret must survive the hole, or nothing would be left to stand up.
        turret.Get<health>()!.invincible = true;
        projectileSystem hole =
            projectileSystem.create(game.Scene.Templates.Find("black-hole")!, new Vector3(0f, 1.5f, -6f), Quaternion.Identity)!;
        projectileInfo shot = ShotLane.Shot(speed: 4f);
        shot.owner = player.Object;
        hole.setProjectileInfo(shot);
        // The three waits follow the order of events: the body is freed by the pull, the hole
        // ends, and the body comes to rest. Waiting only for the last would succeed at once, since
        // the turret starts out kinematic.
        game.RunUntil(() => turret.Get<Rigidbody>() is { IsKinematic: false }, 6);
        game.RunUntil(() => !hole.IsAlive(), 20);
        game.RunUntil(() => turret.Get<Rigidbody>() is { IsKinematic: true }, 20);
        game.Run(1);
        // An up vector with 0.98 of its length upwards leans by about 11 degrees at most.
        Assert.InRange(turret.Transform.Up.Y, 0.98f, 1.01f);
    }

    [Fact]
    public void WhomItsMissileThrewDownItFightsOnWith()
    {
        game.Get<AITurret>("Turret").setWeapon((int)turretWeapons.weaponType.cannon);
        player.invincible = true;
        Place(0f, -6f);
        ragdollActivator body = player.Get<ragdollActivator>()!;
        game.RunUntil(() => body.playerState == ragdollActivator.healthState.fallen, 12);
        // The turret has to lose him while he is down. Without this step the last wait could pass
        // on the old sighting.
        game.RunUntil(() => !turret.onSpotted, 3);
        game.RunUntil(() => body.playerState == ragdollActivator.healthState.alive, 10);
        game.RunUntil(() => turret.onSpotted, 2.5);
    }

    /// <summary>Who was behind the wall when its eye came round is seen as soon as he steps out.</summary>
    [Fact]
    public void WhoeverStepsOutBeforeItsEyeIsSeen()
    {
        Place(-4f, -6f);
        game.Run(1);
        Assert.False(turret.onSpotted || turret.checkingThreat);
        Place(-1f, -7f);
        game.Run(0.2);
        // After so short a time only the first suspicion is expected, not yet a full sighting.
        Assert.True(turret.checkingThreat);
    }

    [Fact]
    public void WhoeverStruckItFromAfarIsForgotten()
    {
        turret.Get<health>()!.invincible = true;
        Place(0f, 50f);
        turret.checkShootOrigin(player.Object);
        // He stands far off for forty seconds in all, after which the alarm raised by his shot
        // must have died down.
        game.Run(15);
        game.Run(25);
        Assert.False(turret.onSpotted);
    }

    [Fact]
    public void WhoseSensesArePutOutBurnsNobody()
    {
        Place(0f, -6f);
        game.RunUntil(() => turret.onSpotted, 5);
        game.Run(0.5);
        Assert.True(game["Turret/Model/Base/Head/Laser"].IsActive);
        turret.setAIStateToDead();
        game.Frames(2);
        Assert.False(game["Turret/Model/Base/Head/Laser"].IsActive);
    }

    /// <summary>Only its foes.</summary>
    [Theory]
    [InlineData("Friend Turrets", false)]
    [InlineData("Enemy", true)]
    public void ItsBeamBurnsWhoCrossesIt(string faction, bool isBurnt)
    {
        turret.Get<characterFactionManager>()!.changeCharacterToFaction(faction);
        // With both components off, nothing aims or switches the beam, so the test can turn it on
        // by hand and judge the beam object alone. The faction is set beforehand.
        turret.Enabled = game.Get<AITurret>("Turret").Enabled = false;
        SceneObject beam = game["Turret/Model/Base/Head/Laser"];
        beam.SetActive(true);
        // The point lies 3 along the beam, brought down to the floor so that he stands in it and
        // doesn't fall through it.
        player.Transform.Position = (beam.Transform.Position + (beam.Transform.Forward * 3f)) with { Y = 0f };
        game.Run(0.5);
        Assert.Equal(isBurnt, player.healthAmount < 100f);
    }

    public void Dispose() => game.Dispose();

    private bool Hears(string clip) => game.Scene.Audio.Voices.Any(voice => voice.Clip.Name == clip);

    private void Place(float x, float z) => player.Transform.Position = new Vector3(x, 0f, z);
}
