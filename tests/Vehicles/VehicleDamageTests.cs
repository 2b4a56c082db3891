/*
 * Hurts vehicles by shots, explosions, collisions, fire and countdowns, and checks their health,
 * their wrecks and what happens to the people in them. Most tests work on the level's Cart, which
 * the constructor looks up and lets settle; some use other vehicles or a scene of their own.
 * Damage to a part goes through applyDamage and is read back from the hub, the vehicleHUDManager
 * that holds the health of the whole vehicle. A player is usually seated by being put 3 m behind
 * it and tapping E, with a pause before and after.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a vehicle bears, and what becomes of it and of those who sit in it.</summary>
public sealed class VehicleDamageTests : IDisposable
{
    /// <summary>
    /// Loaded anew for each test case, so damage done in one doesn't reach the next.
    /// </summary>
    private readonly TestGame game = TestGame.Load("vehicle-damage");
    private readonly SceneObject cart;
    private readonly vehicleHUDManager hub;

    public VehicleDamageTests()
    {
        cart = game["Cart"];
        hub = game.Get<vehicleHUDManager>("Cart");
        game.Run(0.3);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void AShotCountsOnceAndATankTwice()
    {
        SceneObject shot = game.Scene.Create("Shot"), second = game.Scene.Create("Second shot");
        // Both hits carry the same projectile, so a shot that touches two parts counts once: 100
        // to 90. The second shot is another object and counts anew; its 10 are doubled on the
        // tank, which leaves 70.
        hit("Cart/Front", 10f, shot);
        hit("Cart/Floor", 10f, shot);
        Assert.Equal(90f, hub.healthAmount);
        hit("Cart/Tank", 10f, second);
        Assert.Equal(70f, hub.healthAmount);

        // Healing isn't weighed.
        applyDamage.setHeal(10f, game["Cart/Tank"]);
        // 70 and 10 make 80. Were healing doubled on the tank as damage is, this would be 90.
        Assert.Equal(80f, hub.healthAmount);
    }

    [Fact]
    public void ItSmokesBurstsAndIsGone()
    {
        ParticleSystem smoke = game.Get<ParticleSystem>("Cart/Smoke/Black");
        // Leaves 45, just above the 40% at which smoke begins; the next 10 bring it to 35. Without
        // a projectile, neither hit is taken for a repeat of the other.
        hit("Cart/Front", 55f, null);
        game.Run(0.5);
        Assert.Equal(0, smoke.ParticleCount);
        hit("Cart/Front", 10f, null);
        game.Run(0.5);
        Assert.True(smoke.ParticleCount > 0, "A vehicle below 40% of its health doesn't smoke.");

        MeshRenderer front = game.Get<MeshRenderer>("Cart/Front");
        Vector3 before = front.Transform.Position;
        // More than the 35 that are left, so this one destroys it.
        hit("Cart/Front", 50f, null);
        game.Run(0.5);
        Assert.True(Vector3.Distance(before, front.Transform.Position) > 0.3f, "Nothing flies apart.");
        Assert.False(hub.isVehicleBeingDriven());
        game.Run(2);
        // After 2.5 s the parts are still fully opaque, so that the wreck can be seen. Six seconds
        // later the whole cart is gone.
        Assert.Equal(1f, front.Opacity);
        game.Run(6);
        Assert.False(cart.IsAlive());
    }

    [Theory]
    [InlineData(0.5f, 15f, "Default", false)]
    [InlineData(15f, 0.5f, "Default", true)]
    [InlineData(15f, 0.5f, "Ignore Rays", false)]
    public void NeitherScrapingAlongAWallNorTheBorderOfTheLevelIsACrash(float towards, float along, string layer, bool isHurt)
    {
        hub.receiveDamageFromCollision = true;
        hub.defaultDamageCollision = 20f;
        List<Collider> parts = [];
        cart.GetInChildren(parts);
        // The outermost edge of what is solid. Triggers are left out, as one that reaches farther
        // would move the wall away from the body.
        float side = parts.Where(static part => !part.IsTrigger).Max(static part => part.Bounds.Max.X);
        // The wall is 0.2 m thick and its centre lies 0.15 m past the edge, which leaves a gap of
        // 5 cm. The cart meets it at once, with nearly the speed it is given.
        SceneObject wall = game.Scene.Create("Wall", new Vector3(side + 0.15f, 1f, 0f));
        wall.SetLayer(layer);
        wall.Add<BoxCollider>().Size = new Vector3(0.2f, 4f, 60f);
        // The total speed is the same in all cases. What counts is the share towards the wall: 15
        // m/s is a crash, 0.5 m/s a scrape, and on the layer "Ignore Rays" even 15 does no harm.
        cart.Get<Rigidbody>()!.Velocity = new Vector3(towards, 0f, along);
        game.Run(0.4);
        Assert.Equal(isHurt, hub.healthAmount < 100f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ItsOwnRocketsHurtItOnlyIfTheyMay(bool may)
    {
        // The cart is handed over as the owner of the rocket, and the explosion goes off 2 m from
        // it. canDamageProjectileOwner is the one argument that differs between the two cases.
        applyDamage.setExplosion(
            cart.Transform.Position + (Vector3.UnitZ * 2f), 4f, false, default, cart,
            canDamageProjectileOwner: may, game.Scene.Create("Rocket"), false, true,
            false, 20f, true, false, 0f, 0f, ForceMode.Impulse, checkObjectsInsideExplosionOwner: false, null);
        Assert.Equal(may, hub.healthAmount < 100f);
    }

    /// <summary>Whatever number of parts it has.</summary>
    [Fact]
    public void AnExplosionPushesItOnce()
    {
        const float Force = 5f;
        new explosion
        {
            centre = cart.Transform.Position + new Vector3(0f, 0.5f, -2.5f),
            radius = 6f,
            damage = 1f,
            force = Force,
            forceOnVehicles = 1f,
            mode = ForceMode.Impulse,
        }.goOff();
        game.Frames(1);
        // A push for each of its colliders would add up to more than Force. The lower limit of 1
        // m/s shows that it was pushed at all.
        Assert.InRange(cart.Get<Rigidbody>()!.Velocity.Length(), Force * 0.2f, Force);
    }

    [Fact]
    public void WhoIsThrownOutFliesOnWithItsSpeed()
    {
        SceneObject player = game["Game/Players/Player 1/Character"];
        player.Transform.Position = new Vector3(0f, 0f, -3f);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        // The speed is set right before he is thrown out and read three frames later, so that
        // neither friction nor his landing has much time to change it.
        hub.mainRigidbody!.Velocity = new Vector3(0f, 0f, 8f);
        hub.ejectFromVehicle();
        game.Frames(3);
        Assert.InRange(player.Get<Rigidbody>()!.Velocity.Z, 5f, 9f);
    }

    /// <summary>Though his head reaches through it as soon as he stands up in the seat.</summary>
    [Theory]
    [InlineData("car")]
    [InlineData("hovercraft")]
    [InlineData("jet")]
    [InlineData("flyer")]
    public void WhoIsThrownOutUnderAThinRoofStaysBelowIt(string vehicle)
    {
        using TestGame other = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -8] } } },
            { "template": "{{vehicle}}", "name": "Vehicle", "position": [0, 0.1, 0] }
            """);
        SceneObject player = other["Game/Players/Player 1/Character"];
        other.Run(1);
        other.Get<vehicleHUDManager>("Vehicle").manualStartOrStopVehicle(true, player);
        other.Run(1);
        float height = 0f;
        for (float z = -3f; z < 3f; z += 0.1f)
        {
            // Feels for the highest point along the middle of the vehicle, every 10 cm, with rays
            // from 9 m up. The driver has to be seated before this, so that whatever of him sticks
            // out is measured too.
            Assert.True(other.Scene.Physics.Look(new Vector3(0f, 9f, z), -Vector3.UnitY, out RayHit top));
            height = MathF.Max(height, top.Point.Y + 0.2f);
        }

        // The roof is 0.1 m thick and centred 0.2 m above the highest point, so 15 cm are left
        // beneath it.
        other.Scene.Create("Roof", new Vector3(0f, height, 0f)).Add<BoxCollider>().Size = new Vector3(30f, 0.1f, 30f);
        other.Get<vehicleHUDManager>("Vehicle").ejectFromVehicle();
        other.Run(2);
        // His position may come no nearer than half a metre to the roof's middle, two seconds
        // after he was thrown out.
        Assert.InRange(player.Transform.Position.Y, -0.1f, height - 0.5f);
    }

    /// <summary>A countdown ends it, also when it has just hurt itself in a collision.</summary>
    [Fact]
    public void ACountdownIsNoRepeatedHit()
    {
        hub.damageVehicle(5f);
        // Two equal hits in the same moment count as one, hence 95. This is the rule that the
        // countdown below must not fall under.
        hub.damageVehicle(5f);
        Assert.Equal(95f, hub.healthAmount);
        hub.selfDestructDelay = 1f;
        hub.activateSelfDestruction();
        game.Run(0.9);
        // A hit 0.1 s before the end of the countdown. If the blast were taken for a repeat of it,
        // the vehicle would still stand at 1.2 s.
        hub.damageVehicle(5f);
        Assert.False(hub.destroyed);
        game.Run(0.3);
        Assert.True(hub.destroyed);
    }

    [Fact]
    public void AWreckDoesntBeep()
    {
        hub.selfDestructDelay = 5f;
        hub.activateSelfDestruction();
        game.Run(1);
        Assert.True(cart.Get<audioClipBip>()!.bipActivated);
        hub.destroyVehicle();
        // Asked without a frame in between: destroyVehicle itself has to silence the countdown.
        Assert.False(cart.Get<audioClipBip>()!.bipActivated);
    }

    /// <summary>The driver starts it with a key, and calls it off with the same.</summary>
    [Fact]
    public void TheDriverBlowsItUpByKey()
    {
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, -3f);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        game.Tap(KeyCode.F8);
        game.Run(1);
        // The raised pitch of the cart's audio source serves as the sign that the countdown is
        // beeping.
        Assert.True(cart.Get<AudioSource>()!.Pitch > 1f, "Nothing beeps.");
        game.Tap(KeyCode.F8);
        // Longer than the whole countdown, so it was really called off and not merely silenced.
        game.Run(6);
        Assert.False(hub.destroyed);
        game.Tap(KeyCode.F8);
        // The countdown starts from the beginning after being called off: nothing has happened
        // after 4.5 s, and it has gone off by 5.5 s.
        game.Run(4.5);
        Assert.False(hub.destroyed);
        game.Run(1);
        Assert.True(hub.destroyed);
    }

    /// <summary>Whatever view the driver has. Who dies lies there and is seen.</summary>
    /// <summary>It kills whoever stands beside it, and not whom it throws out alive.</summary>
    [Fact]
    public void ADeadlyExplosionSparesWhoFliesOut()
    {
        const string Name = "Cart with ejection seat";
        SceneObject player = game["Game/Players/Player 1/Character"];
        IKDrivingSystem seats = game[Name].GetInChildren<IKDrivingSystem>()!;
        (seats.useExplosionForceWhenDestroyed, seats.killObjectsInRadius, seats.explosionRadius) = (true, true, 6f);
        // The guard stands 4 m ahead, well within the radius of 6 m, so the explosion must reach
        // him.
        SceneObject guard = game.Scene.Copy(
            game.Scene.Templates.Find("guard")!, game[Name].Transform.Position + new Vector3(0f, 0f, 4f), Quaternion.Identity);
        player.Transform.Position = game[Name].Transform.Position + new Vector3(0f, 0f, -3f);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        // Makes sure that he sits in the cart when it bursts; otherwise his survival would say
        // nothing about being thrown out.
        Assert.True(player.Get<playerController>()!.driving);
        game.Get<vehicleHUDManager>(Name).destroyVehicle();
        game.Run(0.5);
        Assert.True(applyDamage.checkIfDead(guard));
        Assert.False(applyDamage.checkIfDead(player));
    }

    [Theory]
    [InlineData("Cart with ejection seat", true, false)]
    [InlineData("Cart with ejection seat", true, true)]
    [InlineData("Cart", false, false)]
    [InlineData("Cart", false, true)]
    public void TheDriverOfADestroyedVehicleFliesOutOrDies(string name, bool lives, bool firstPerson)
    {
        SceneObject player = game["Game/Players/Player 1/Character"];
        playerController character = player.Get<playerController>()!;
        player.Transform.Position = game[name].Transform.Position + new Vector3(0f, 0f, -3f);
        // The view is changed while he is still on foot, and he gets in with it.
        if (firstPerson)
        {
            game.Tap(KeyCode.V);
        }

        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(character.driving);
        game.Get<vehicleHUDManager>(name).destroyVehicle();
        game.Run(10);
        Assert.False(character.driving);
        Assert.Equal(!lives, character.isPlayerDead());
        Assert.InRange(player.Transform.Position.Y, -0.1f, 1f);
        // The camera is expected to hang under its rig in all cases but one: a player who died in
        // first person. Living players keep it there in either view.
        Camera camera = game.Scene.Rendering.MainCamera!;

        // The eyes of the dead fall to the ground.
        Assert.Equal(lives || !firstPerson, camera.Transform.IsAtOrBelow(game["Game/Players/Player 1/Camera Rig"].Transform));
        Assert.InRange(Vector3.Distance(camera.Transform.Position, player.Transform.Position), 0f, 5f);
        // Being alive isn't enough: he must have control of his legs again after the flight.
        if (lives)
        {
            Vector3 before = player.Transform.Position;
            game.Hold(1, KeyCode.W);
            Assert.True(Vector3.Distance(before, player.Transform.Position) > 0.8f);
        }
    }

    /// <summary>What hits the driver hits the vehicle; only his death takes him out of it.</summary>
    [Fact]
    public void ADriverIsKilledInHisSeat()
    {
        SceneObject player = game["Game/Players/Player 1/Character"];
        player.Transform.Position = new Vector3(0f, 0f, -3f);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        // The hit names the player, but while he sits the cart pays for it: 90 are left to it, and
        // his own health stays at 100.
        applyDamage.checkHealth(
            null, player, 10f, Vector3.UnitZ, player.Transform.Position, null, damageConstant: false, searchClosestWeakSpot: true);
        Assert.Equal(90f, hub.healthAmount);
        Assert.Equal(100f, player.Get<health>()!.healthAmount);

        // Nor does he find himself in flames when he gets out.
        applyDamage.setDamageTargetOverTimeState(player, 0f, 0.9f, 5f, 0.2f, damageOverTimeToDeath: false);
        game.Run(1);
        // The damage over time goes the same way. From 90 to 70 is four times 5, as fits 0.9 s in
        // steps of 0.2 s.
        Assert.Equal(70f, hub.healthAmount);
        Assert.Equal(100f, player.Get<health>()!.healthAmount);

        // Kills him directly and not by damage, which the cart would take on itself. The seat must
        // be empty afterwards, and the camera near his body.
        player.Get<health>()!.killCharacter();
        game.Run(3);
        Assert.True(player.Get<playerController>()!.isPlayerDead());
        Assert.Null(hub.getCurrentDriver());
        Assert.False(hub.isVehicleBeingDriven());
        Assert.InRange(Vector3.Distance(game.Scene.Rendering.MainCamera!.Transform.Position, player.Transform.Position), 0f, 5f);
    }

    /// <summary>
    /// Strikes at the part's own position. Passing the same projectile twice makes it one shot;
    /// null leaves the hits unconnected.
    /// </summary>
    private void hit(string part, float amount, SceneObject? projectile) => applyDamage.checkHealth(
        projectile, game[part], amount, Vector3.UnitZ, game[part].Transform.Position,
        null, damageConstant: false, searchClosestWeakSpot: true);

    /// <summary>One for people, in which he stood when he got in.</summary>
    [Fact]
    public void AFireHurtsNoDriverNorHisCart()
    {
        SceneObject player = game["Game/Players/Player 1/Character"], fire = game.Scene.Create("Fire");
        health life = player.Get<health>()!;
        player.Transform.Position = new Vector3(0f, 0f, -3f);
        // A cube of 12 m around the origin: it holds both the player, who stands at Z -3, and the
        // cart.
        fire.Add<BoxCollider>(static zone => (zone.Size, zone.IsTrigger) = (new Vector3(12f), true));
        fire.Add<damageOrHealTrigger>(static hazard =>
            (hazard.useWithPlayer, hazard.removeAmountEnabled, hazard.canHeal,
                hazard.healRate, hazard.healtAmount) = (true, true, true, 0.2f, 1f));
        game.Run(0.5);
        Assert.InRange(life.healthAmount, 50f, 99f);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        // Read half a second after getting in. From here on neither his health nor the cart's may
        // change, and the comparison below is exact.
        float left = life.healthAmount;
        game.Run(1);
        Assert.Equal((left, 100f), (life.healthAmount, hub.healthAmount));
        game.Tap(KeyCode.E);
        game.Run(1);
        // The fire hurts him again once he is out, although he never left its zone in the
        // meantime.
        Assert.InRange(life.healthAmount, 50f, left - 1f);

        // Nor does it spare whoever drives into it and gets out there.
        player.Transform.Position = new Vector3(0f, 0f, -3f);
        // Moves the fire 40 m ahead, so that he gets in outside it. The cart is then shifted by
        // the same 40 m, and he enters the zone as a driver.
        fire.Transform.Position = new Vector3(0f, 0f, 40f);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        cart.Transform.Position += new Vector3(0f, 0f, 40f);
        game.Run(0.5);
        left = life.healthAmount;
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.InRange(life.healthAmount, 30f, left - 1f);
    }

    /// <summary>They fall around it, where one sees them lie.</summary>
    [Fact]
    public void TheWheelsOfAWreckLieNearIt()
    {
        game.Get<vehicleHUDManager>("Car").destroyVehicle();
        // The wreck's place at the moment of the burst, against which the wheel is measured 2.8 s
        // later: thrown clear by 1.5 m, but not beyond 30.
        Vector3 place = game["Car"].Transform.Position;
        game.Run(2.8);
        Assert.InRange(Vector3.Distance(place, game["Car/Model/Body/Front Right Wheel"].Transform.Position), 1.5f, 30f);
    }

    /// <summary>A road sign flies off, another car doesn't.</summary>
    [Theory]
    [InlineData(16f, false)]
    [InlineData(900f, true)]
    public void WhatGivesWayHardlyHurtsIt(float weight, bool isHurt)
    {
        Rigidbody body = cart.Get<Rigidbody>()!;
        hub.receiveDamageFromCollision = true;
        hub.defaultDamageCollision = 20f;
        // At 18 m/s the cart covers up to 10.8 m in the 0.6 s below, enough to reach a thing 6 m
        // ahead.
        SceneObject thing = game.Scene.Create("Thing", new Vector3(0f, 0.75f, 6f));
        thing.Add<BoxCollider>().Size = new Vector3(2f, 1.5f, 0.5f);
        thing.Add<Rigidbody>().Mass = weight;
        body.Velocity = new Vector3(0f, 0f, 18f);
        game.Run(0.6);
        // The thing was pushed from its place, so the light one was hit as well, and an unhurt
        // cart doesn't just mean that they missed each other.
        Assert.True(thing.Transform.Position.Z > 6.5f);
        Assert.Equal(isHurt, hub.healthAmount < 100f);
    }

    [Fact]
    public void AWallAt60IsFeltByTheCarAndByItsDriver()
    {
        using var game = TestGame.Load("vehicle-damage");
        game.Run(0.3);
        IKDrivingSystem seats = game.Get<IKDrivingSystem>("Car/Seats");
        seats.setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(1);
        vehicleHUDManager car = game.Get<vehicleHUDManager>("Car");
        car.Transform.Position = new Vector3(-10f, 0.1f, 55f);
        // 16.7 m/s is about 60 km/h.
        car.mainRigidbody!.Velocity = new Vector3(0f, 0f, 16.7f);
        float lean = 0f;
        for (int i = 0; i < 90; i++)
        {
            game.Frames(1);
            // The greatest angle between the driver's seat and the car over 90 frames. The lean
            // comes and goes, so a single reading could miss it.
            lean = MathF.Max(lean, Maths.Angle(game["Car/Seats/Driver"].Transform.Up, car.Transform.Up));
        }

        Assert.InRange(car.maxhealthAmount - car.healthAmount, 6f, 14f);
        Assert.InRange(lean, 5f, 50f);
        game.Run(2);
        // Two seconds later the seat has to be back within 1° of the car's upright.
        Assert.Equal(0f, Maths.Angle(game["Car/Seats/Driver"].Transform.Up, car.Transform.Up), 1f);
    }

    /// <summary>Whatever his vehicle can bear: one rock may throw him off.</summary>
    [Fact]
    public void ADriverSeesHowHeIsHimself()
    {
        using TestGame game = TestGame.Load("motorbike");
        game.Run(0.5);
        health body = game.Get<health>("Game/Players/Player 1/Character");
        // He is hurt before he gets in, since damage to a seated driver goes to his vehicle. The
        // two bars must then differ: about 25 for him, full for the motorbike.
        body.takeConstantDamage(75f);
        game.Tap(KeyCode.E);
        game.Run(1);
        vehicleHUDInfo display = game.Get<vehicleHUDInfo>("Game/Players/Player 1/HUD");
        Assert.True(display.driverHealth!.Object.IsActive);
        Assert.Equal(25f, display.driverHealth.Value, 1f);
        Assert.Equal(display.vehicleHealth!.Max, display.vehicleHealth.Value);
    }
}
