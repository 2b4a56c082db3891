/*
 * Plays the zones and moving things that heal, hurt or kill, and what follows a death until the
 * player walks again. Many tests write the player's position, run the scene for a set time and
 * compare his health with the steps that fit into it. The pad gives 10 on entry and again after
 * each second, the fire takes 5 on entry and again after each half second, so the times are chosen
 * to end between two steps. Tests of dying wait for the death screen, raise its button and wait
 * until he can move. Smaller scenes are written as JSON in the test that needs them.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "hazards".</summary>
public sealed class HazardTests
{
    /// <summary>
    /// Root of the first player's objects: his body is found under it as "Character", his screens
    /// under "HUD".
    /// </summary>
    private const string Player = "Game/Players/Player 1";

    [Fact]
    public void ThePadHealsTenASecondWhoeverElseComesAndGoes()
    {
        using var game = TestGame.Load("hazards");
        game.Run(0.5);
        health player = game.Get<health>($"{Player}/Character");
        player.takeHealth(50f);
        Put(game, 0f, 0f);
        // Steps fall at 0, 1 and 2 s: 50 + 3 × 10 = 80. The half second beyond keeps the end clear
        // of the next one.
        game.Run(2.5);
        Assert.Equal(80f, player.healthAmount);

        // Another one passes through.
        SceneObject other = game.Scene.Create("Other", new Vector3(0f, 1f, 0f));
        // The tag and the collider make it a second visitor for the zone. It vanishes inside
        // instead of walking out, and the player's healing has to go on regardless.
        other.Tag = "Player";
        other.Add<SphereCollider>();
        game.Run(0.1);
        other.Destroy();
        // Two more steps lead from 80 to 100; those after them must add nothing.
        game.Run(4);
        Assert.Equal(100f, player.healthAmount);
    }

    /// <summary>Whoever stands there counts for himself, and a body that lies there shields nobody.</summary>
    [Fact]
    public void TwoStandInTheSameZone()
    {
        using TestGame game = Party.OfTwo("hazards", new(7f, 0f, -6f), new(6f, 0f, -6f));
        health host = game.Get<health>("Game/Players/Player 1/Character"), guest = game.Get<health>("Game/Players/Player 2/Character");
        host.takeHealth(50f);
        guest.takeHealth(20f);
        (host.Transform.Position, guest.Transform.Position) = (new(-0.5f, 0f, 0f), new(0.5f, 0f, 0f));
        // Both get the steps at 0, 1 and 2 s: the host 50 + 30 = 80, the guest 80 + 30, which is
        // cut at 100.
        game.Run(2.3);
        Assert.Equal((80f, 100f), (host.healthAmount, guest.healthAmount));

        // In the fire one dies first.
        guest.takeHealth(95f);
        (host.Transform.Position, guest.Transform.Position) = (new(-4.5f, 0f, 0f), new(-5.5f, 0f, 0f));
        // The guest has 5 points left, so one step of the fire kills him. The host burns
        // meanwhile, which is why his health is read only after this.
        game.RunUntil(() => guest.dead, atMost: 1);
        float left = host.healthAmount;
        game.Run(1.2);
        // Two or three half-second steps fit into 1.2 s, depending on where between two of them
        // the count began. A smaller loss would mean that the dead guest keeps the fire from the
        // host.
        Assert.InRange(host.healthAmount, left - 15f, left - 10f);
    }

    [Fact]
    public void TheStationFillsWhoeverNeedsIt()
    {
        using TestGame game = Party.OfTwo("hazards", new(-0.4f, 0f, 4.9f), new(6f, 0f, -6f));
        health guest = game.Get<health>("Game/Players/Player 2/Character");
        guest.takeHealth(30f);
        guest.Transform.Position = new Vector3(0.4f, 0f, 4.9f);
        game.Run(0.3);
        // The host stands there too but is unhurt, so it has to be the guest who brings the button
        // on.
        Assert.True(game.Get<BoxCollider>("Recharger/Button").Enabled);
        // Called directly, without saying who pressed: the station has to find out by itself whom
        // to fill.
        game.Get<rechargerStation>("Recharger").healPlayer();
        game.Run(2.5);
        Assert.Equal(100f, guest.healthAmount);
    }

    /// <summary>One of them at its end doesn't end the other.</summary>
    [Theory]
    [InlineData(true, 100f, 30f)]
    [InlineData(true, 50f, 30f)]
    [InlineData(false, 100f, 0f)]
    public void WhatHealsRefillsTooAndWhatDrainsHurtsOn(bool gives, float health, float energy)
    {
        using var game = TestGame.Load("hazards");
        game.Run(0.5);
        health player = game.Get<health>($"{Player}/Character");
        otherPowers powers = game.Get<otherPowers>($"{Player}/Character");
        // Energy is taken away before the wanted amount is given, so the result doesn't hang on
        // what he starts with.
        applyDamage.removeEnergy(1000f, player.Object);
        applyDamage.setEnergy(energy, player.Object);
        player.takeHealth(100f - health);
        // One trigger handles both values: the add or remove switch gives the direction, while
        // health and energy each have their own rate and amount, here 5 and 10 points every 0.2 s.
        damageOrHealTrigger pad = game.Scene.Create("Pad", new Vector3(0f, 0f, -6f)).Add<damageOrHealTrigger>(made =>
        {
            (made.useWithPlayer, made.addAmountEnabled, made.removeAmountEnabled) = (true, gives, !gives);
            (made.canHeal, made.healRate, made.healtAmount) = (true, 0.2f, 5f);
            (made.canRefillEnergy, made.energyRate, made.energyAmount) = (true, 0.2f, 10f);
        });
        pad.Object.Add<BoxCollider>(static zone => (zone.IsTrigger, zone.Size) = (true, new Vector3(2f, 2f, 2f)));
        Put(game, 0f, -6f);
        game.Run(1.1);
        // About six steps fit into 1.1 s, and the bounds ask for at least four: 50 + 20 = 70 when
        // healing, 100 - 20 = 80 when draining. In the first case health is full from the start
        // and energy must still rise from 30 to 70 or more; in the last there is no energy to take
        // and health must still fall.
        Assert.InRange(player.healthAmount, gives ? MathF.Min(100f, health + 20f) : 60f, gives ? 100f : 80f);
        Assert.InRange(applyDamage.getCurrentEnergyAmount(powers.Object), gives ? 70f : 0f, gives ? 100f : 10f);
    }

    [Fact]
    public void FireHurtsAndTheBladeKills()
    {
        using var game = TestGame.Load("hazards");
        game.Run(0.5);
        health player = game.Get<health>($"{Player}/Character");
        // Two steps, at 0 and 0.5 s: 100 - 2 × 5 = 90.
        Put(game, -5f, 0f);
        game.Run(0.8);
        Assert.Equal(90f, player.healthAmount);
        Put(game, 4f, 0f);
        game.Run(0.1);
        game[$"{Player}/Character"].Transform.Position = new Vector3(4.72f, 0f, 0f);
        game.Run(0.3);
        Assert.True(player.dead);
    }

    /// <summary>However soon he is out again; but he gets no more of it by dancing on its edge.</summary>
    [Fact]
    public void FireHurtsAtOnceWhoRunsThroughIt()
    {
        using var game = TestGame.Load("hazards");
        game.Run(0.5);
        health player = game.Get<health>($"{Player}/Character");
        // The three passes take 0.12 s each, 0.36 s together, which is less than the fire's half
        // second. So the first entry costs 5 points and the next two nothing.
        for (int step = 0; step < 3; step++)
        {
            Put(game, -5f, 0f);
            game.Run(0.06);
            Put(game, 0f, -4f);
            game.Run(0.06);
            Assert.Equal(95f, player.healthAmount);
        }

        // He comes back about 0.86 s after the first burn. The half second is over by then, and
        // entering costs the next 5 points at once.
        game.Run(0.5);
        Put(game, -5f, 0f);
        game.Run(0.06);
        Assert.Equal(90f, player.healthAmount);
    }

    /// <summary>Who loads a game again and again is hurt and healed no more often than who stays.</summary>
    [Theory]
    [InlineData(-5f, 0.5f, -5f)]
    [InlineData(0f, 1f, 10f)]
    public void ALoadedGameWaitsForTheNextStepAsTheSavedOneDid(float place, float rate, float step)
    {
        using TestGame game = TestGame.LoadToSave("hazards");
        game.Run(0.5);
        game.Get<health>($"{Player}/Character").takeHealth(50f);
        Put(game, place, 0f);
        // The first step falls on entering. With 0.04 s after each of the three loads only 0.22 s
        // have passed by the end of the loop, short of the next step at 0.5 or 1 s, so a load that
        // started the pace anew would show up as a step too many.
        game.Run(0.1);
        for (int i = 0; i < 3; i++)
        {
            game.SaveAndLoad();
            game.Run(0.04);
            // The character is looked up by path again after the load, so that the number comes
            // from the loaded game.
            Assert.Equal(50f + step, game.Get<health>($"{Player}/Character").healthAmount);
        }

        // One whole rate on top of the 0.22 s holds just one more step: 50 - 10 = 40 in the fire,
        // 50 + 20 = 70 on the pad.
        game.Run(rate);
        Assert.Equal(50f + (2f * step), game.Get<health>($"{Player}/Character").healthAmount);
    }

    /// <summary>It burns who lies in it, too, until he is dead; and again when he gets up there.</summary>
    [Fact]
    public void FireDoesntSpareTheFallen()
    {
        using var game = TestGame.Load("hazards");
        game.Run(0.5);
        health player = game.Get<health>($"{Player}/Character");
        ragdollActivator body = player.Get<ragdollActivator>()!;
        damageOrHealTrigger fire = game.Get<damageOrHealTrigger>("Fire");
        Put(game, -5f, 0f);
        game.Run(0.2);
        // The push is tiny, enough to make him fall but not to carry him out of the fire.
        body.pushCharacter(new Vector3(0f, 0.1f, 0f));
        game.Run(1.8);
        Assert.Equal(ragdollActivator.healthState.fallen, body.playerState);
        // In 2 s at most five steps fall, 100 - 25 = 75. More than 90 would mean that the fire had
        // stopped once he lay down.
        Assert.InRange(player.healthAmount, 75f, 90f);
        fire.healtAmount = 500f;
        game.RunUntil(() => player.dead, atMost: 1);
        // The trigger has to let go of the dead, while his body still lies in its zone.
        Assert.Null(fire.objectWithHealth);

        // Back to the small amount, or the first step after he rises would kill him again.
        fire.healtAmount = 5f;
        // player.dead alone isn't enough here: getUp is called only once the pause manager counts
        // him as dead, too.
        game.RunUntil(() => body.pauseManager!.dead, atMost: 8);
        body.pauseManager!.getUp();
        body.checkLastCheckpoint();
        game.RunUntil(() => body.canMove, atMost: 8);
        float left = player.healthAmount;
        game.Run(1.2);
        Assert.InRange(player.healthAmount, left - 15f, left - 5f);
    }

    /// <summary>From whichever side he comes.</summary>
    [Theory]
    [InlineData(0f, 4.9f)]
    [InlineData(-0.9f, 6.3f)]
    public void TheStationsButtonWorksOnlyForTheHurt(float x, float z)
    {
        using var game = TestGame.Load("hazards");
        game.Run(0.5);
        health player = game.Get<health>($"{Player}/Character");
        Collider button = game.Get<BoxCollider>("Recharger/Button");
        Put(game, x, z);
        game.Run(0.2);
        // He is near enough but has all his points, so being there must not bring the button on.
        Assert.False(button.Enabled);
        player.takeHealth(50f);
        game.Run(0.2);
        Assert.True(button.Enabled);
        Assert.True(game.Get<Light>("Recharger/Button/Lamp").Enabled);

        game.Tap(KeyCode.E);
        game.Run(1);
        // One second gives 20 to 30 points: the station fills him over time and not in one go.
        Assert.InRange(player.healthAmount, 70f, 80f);
        game.Run(1.5);
        Assert.Equal(100f, player.healthAmount);
        // He hasn't moved, so it is his full health that turns the button off.
        Assert.False(button.Enabled);
    }

    /// <summary>Where his body lies counts, also while he sees himself fall and not his body.</summary>
    [Fact]
    public void WhoDiesInTheFireInFirstPersonBurnsOnWhenHeGetsUpThere()
    {
        using var game = TestGame.Load("hazards");
        game.Run(0.5);
        game.Tap(KeyCode.V);
        game.Run(0.7);
        health player = game.Get<health>($"{Player}/Character");
        Put(game, -5f, 0f);
        // This leaves 8 points, so the fire kills him with its second step of 5, and he falls
        // where it burns.
        player.takeHealth(92f);
        game.RunUntil(() => game[$"{Player}/HUD/Death Screen"].IsActive);
        game.Get<Button>($"{Player}/HUD/Death Screen/Panel/Go On").Clicked.Raise();
        game.RunUntil(() => game.Get<playerController>($"{Player}/Character").canMove);
        float left = player.healthAmount;
        game.Run(1.5);
        // At least two steps of 5 must show after he has risen. The lower bound of 1 asks that he
        // is still alive, so a death that repeats itself wouldn't pass.
        Assert.InRange(player.healthAmount, 1f, left - 10f);
    }

    /// <summary>A friend's gamepad brings the pointer to the middle of his half, where "Go on" is.</summary>
    [Fact]
    public void WhoStillFiresBesideAFriendHasChosenNothingEither()
    {
        using TestGame game = Party.OfTwo("hazards", new(7f, 0f, -6f), new(6f, 0f, -6f));
        game.Get<health>($"{Player}/Character").killByButton();
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0.3f);
        game.RunUntil(() => game[$"{Player}/HUD/Death Screen"].IsActive);
        game.Run(0.1);
        // The pointer lies over the menu when this shot is fired, and the menu must not take it
        // for a press of its button.
        game.Tap(KeyCode.Mouse0);
        game.Run(0.2);
        Assert.True(game[$"{Player}/HUD/Death Screen"].IsActive);
    }

    [Fact]
    public void ThePlayerFallsDeadAndGoesOn()
    {
        using var game = TestGame.Load("hazards");
        game.Run(0.5);
        health player = game.Get<health>($"{Player}/Character");
        // Puts the pointer in the middle of the screen beforehand, so that the shot further down
        // can meet the menu.
        game.Scene.Input.PlaceMouse(game.Scene.Screen.Size * 0.5f);
        player.killByButton();
        // The screen comes late: a second after the death it must still be hidden.
        game.Run(1);
        Assert.False(game[$"{Player}/HUD/Death Screen"].IsActive);
        game.RunUntil(() => game[$"{Player}/HUD/Death Screen"].IsActive);

        // He still fires, and has chosen nothing yet.
        game.Tap(KeyCode.Mouse0);
        game.Run(0.2);
        Assert.True(game[$"{Player}/HUD/Death Screen"].IsActive);
        // Raise runs the button's handlers within the call, so the screen has to be gone before
        // another frame.
        game.Get<Button>($"{Player}/HUD/Death Screen/Panel/Go On").Clicked.Raise();
        Assert.False(game[$"{Player}/HUD/Death Screen"].IsActive);
        game.RunUntil(() => game.Get<playerController>($"{Player}/Character").canMove);
        Assert.Equal((100f, false), (player.healthAmount, player.dead));
        Vector3 place = game[$"{Player}/Character"].Transform.Position;
        // Being allowed to move isn't taken as proof: the key must really carry him more than 1
        // away.
        game.Hold(1.5, KeyCode.W);
        Assert.True(Vector3.Distance(place, game[$"{Player}/Character"].Transform.Position) > 1f);
    }

    /// <summary>A stick that is still held back moves no choice, and the next press doesn't throw him out.</summary>
    [Fact]
    public void WhoDiesOnTheRunDoesntChooseInTheMenuThatOpens()
    {
        using var game = TestGame.Load("hazards");
        game.Run(0.5);
        // The stick is held from before the death until after the menu has opened, and "Go On"
        // must keep the focus all that time.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, -1f);
        game.Run(0.3);
        game.Get<health>($"{Player}/Character").killByButton();
        game.RunUntil(() => game[$"{Player}/HUD/Death Screen"].IsActive);
        game.Run(1);
        Assert.Equal("Go On", game.Scene.Interface.Focused?.Name);
        // The stick has to come back to its middle before a push counts as a new choice. The two
        // frames let the menu see that it did.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        game.Frames(2);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, -1f);
        game.Frames(2);
        Assert.Equal("Again", game.Scene.Interface.Focused?.Name);
    }

    /// <summary>His body leaves the mud as he comes back.</summary>
    [Fact]
    public void WhoDiesInMudWalksElsewhereAsBefore()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Mud", "layer": "Ignore Rays", "position": [0, 1, 9], "BoxCollider": { "isTrigger": true, "size": [6, 2, 6] },
              "TriggerEvents": {
                "onlyTag": "Player",
                "entered": [
                  ["Slow", "changePlayerStateOnTriggerSystem.setCurrentPlayer"], ["Slow", "changePlayerStateOnTriggerSystem.changePlayerState"]],
                "left": [
                  ["Quick", "changePlayerStateOnTriggerSystem.setCurrentPlayer"], ["Quick", "changePlayerStateOnTriggerSystem.changePlayerState"]] } },
            { "name": "Slow", "changePlayerStateOnTriggerSystem": { "setWalkSpeedValue": true, "walkSpeedValue": 0.4 } },
            { "name": "Quick", "changePlayerStateOnTriggerSystem": { "setWalkSpeedValue": true, "walkSpeedValue": 1 } },
            """);
        game.Run(0.5);
        playerController player = game.Get<playerController>($"{Player}/Character");
        // Place and pace are noted before he enters, the one to take him back to, the other to
        // compare with at the end.
        Vector3 dry = player.Transform.Position;
        float pace = player.walkSpeed;
        // The middle of the mud, which reaches from z = 6 to z = 12.
        player.Transform.Position = new Vector3(0f, 0f, 9f);
        game.Run(1);
        Assert.True(player.walkSpeed < pace, "the mud isn't deep");
        player.Get<health>()!.killByButton();
        game.RunUntil(() => game[$"{Player}/HUD/Death Screen"].IsActive);
        // He is taken out while dead, and leaving has to count even so: it is the "left" event
        // that puts the factor from 0.4 back to 1.
        player.Transform.Position = dry;
        game.Get<Button>($"{Player}/HUD/Death Screen/Panel/Go On").Clicked.Raise();
        game.RunUntil(player.canPlayerMove);
        // Set once more, so that he stands outside the mud when his pace is compared, wherever
        // getting up has put him.
        player.Transform.Position = dry;
        game.Run(0.5);
        Assert.Equal(pace, player.walkSpeed);
    }

    [Fact]
    public void GasKillsWhoStaysInItAfterAWhile()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Gas", "layer": "Ignore Rays", "position": [5, 1, 0], "BoxCollider": { "isTrigger": true, "size": [4, 2, 4] },
              "damageOrHealTrigger": { "useWithPlayer": true, "removeAmountEnabled": true, "canHeal": true, "healRate": 3, "applyValueAtOnce": true } }
            """);
        game.Run(0.5);
        health player = game.Get<health>($"{Player}/Character");
        // With a rate of 3 and applyValueAtOnce the harm comes in one go after 3 s, so 2.5 s leave
        // him alive and 4 s kill. The short stay has to be first because both use the same game.
        foreach (float seconds in new[] { 2.5f, 4f })
        {
            Put(game, 5f, 0f);
            game.Run(seconds);
            Assert.Equal(seconds > 3f, player.dead);
            Put(game, 0f, -4f);
            game.Run(1);
        }
    }

    /// <summary>
    /// Writes the place at once, at floor height. Zones answer only in the frames that follow, so a
    /// check needs a Run in between.
    /// </summary>
    private static void Put(TestGame game, float x, float z) =>
        game[$"{Player}/Character"].Transform.Position = new Vector3(x, 0f, z);

    /// <summary>Whichever part of him it meets, and however hard that is.</summary>
    [Fact]
    public void ABladeKillsThroughAnArmouredLimb()
    {
        using TestGame game = TestGame.Load("empty");
        health robot = game.Scene.Create("Robot").Add<health>();
        SceneObject plate = game.Scene.Create("Plate", robot.Transform);
        plate.Add<BoxCollider>();
        // The robot has no collider of its own, so the blade can only meet this plate, which lets
        // a quarter of the damage through. The kill has to reach the health on the parent and must
        // not be scaled down on its way.
        plate.Add<characterDamageReceiver>(static part => part.damageMultiplier = 0.25f);
        game.Frames(1);
        SceneObject blade = game.Scene.Create("Blade", new Vector3(0f, 1.2f, 0f));
        blade.Add<BoxCollider>();
        // The body makes it fall from 1.2 onto the plate; nothing else moves it.
        blade.Add<Rigidbody>();
        blade.Add<damageCharacterOnCollision>();
        game.Run(1);
        Assert.True(robot.dead);
    }

    /// <summary>Its head comes down, and the whole hurts: a clip moves it, or whatever else writes its place.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACrusherOfPartsKillsWhoeverStandsBelow(bool isClip)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game" },
            {
              "name": "Crusher", "position": [0, 1.5, 0], "ClipPlayer": { "clips": ["open-gate"] }, "damageCharacterOnCollision": {},
              "children": [{ "name": "Doors", "position": [0, 1.8, 0.1], "solid": { "size": [2, 1, 2] } }],
            }
            """);
        // The damaging component sits on the crusher, the solid on its child, at a height of 1.5 +
        // 1.8 = 3.3. What the child hits has to count for the parent.
        game.Run(0.3);
        if (isClip)
        {
            game.Get<ClipPlayer>("Crusher").Play();
        }

        // Without the clip the part sinks by 0.03 in each of 100 frames, from 3.3 to 0.3 in all.
        // With it, the loop subtracts nothing and only lets the time pass.
        for (int i = 0; i < 100; i++)
        {
            game["Crusher/Doors"].Transform.Position -= isClip ? Vector3.Zero : new Vector3(0f, 0.03f, 0f);
            game.Frames(1);
        }

        Assert.True(game.Get<health>($"{Player}/Character").dead);
    }

    /// <summary>
    /// Turned by 90 degrees about Z, the log lies along X and reaches 4 to either side. Moving
    /// towards +Z it therefore takes the crate at x = 3 along with the player.
    /// </summary>
    [Fact]
    public void ARollingLogKnocksPeopleDownAndShovesWhatIsLoose()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "crate", "name": "Crate", "position": [3, 0.4, 0] },
            { "name": "Log", "position": [0, 0.5, -3], "rotation": [0, 0, 90], "solid": { "shape": "cylinder", "size": [1, 8, 1] },
              "Rigidbody": { "mass": 200, "velocity": [0, 0, 5] },
              "damageCharacterOnCollision": { "killCharacterOnCollision": false, "pushCharacterOnCollision": true, "applyDamageWhenPushCharacter": true } }
            """);
        health player = game.Get<health>($"{Player}/Character");
        game.RunUntil(() => player.Get<ragdollActivator>()!.playerState == ragdollActivator.healthState.fallen, 2);
        game.Run(1);
        // Being knocked down must cost something, but with killing switched off not more than 25
        // points.
        Assert.InRange(player.healthAmount, 75f, 99f);
        Assert.InRange(game["Crate"].Transform.Position.Z, 0.7f, 5f);
        game.RunUntil(() => player.Get<ragdollActivator>()!.canMove, 10);
    }
}
