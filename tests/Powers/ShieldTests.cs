/*
 * Checks the shield: what it catches and throws back, which blows it stops, how its bearer turns,
 * and what raises, lowers or keeps it. Most tests load the shield room, let it run briefly, and
 * tap F to raise or lower the shield and R to throw back what it caught. They then compare health,
 * energy, facing, or the pair of activatedShield and the shield object's IsActive, which should
 * agree.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ShieldTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    [Fact]
    public void AShieldCatchesWhatAGuardFiresAndThrowsItBackAtHim()
    {
        using TestGame game = TestGame.Load("shield");
        SceneObject hero = game[Hero], guard = game["Guard"];
        health own = game.Get<health>(Hero), his = game.Get<health>("Guard");
        game.Run(0.2);
        // He stands 7 m in front of the guard, and the view is turned to face him, so that the
        // shield is between them.
        hero.Transform.Position = guard.Transform.Position + (guard.Transform.Forward * 7f);
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = Rotation.Look(-guard.Transform.Forward);
        game.Tap(KeyCode.F);
        float before = own.healthAmount;
        game.Run(4);
        Assert.Equal(before, own.healthAmount);
        // The guard is unhurt so far, so the harm he shows later comes from the R that follows.
        Assert.Equal(his.maxhealthAmount, his.healthAmount);

        game.Tap(KeyCode.R);
        game.Run(1);
        Assert.True(his.healthAmount < his.maxhealthAmount, "nothing flew back");
        Assert.Equal(before, own.healthAmount);
    }

    /// <summary>And whether it flies back.</summary>
    [Fact]
    public void OneHearsWhetherSomethingWasCaught()
    {
        using TestGame game = TestGame.Load("shield");
        game.Run(0.2);
        game.Tap(KeyCode.F);
        game.Run(0.5);
        // He hasn't been put before the guard yet, so nothing is caught and the empty sound is
        // heard.
        game.Tap(KeyCode.R);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "weapon-empty");
        SceneObject hero = game[Hero], guard = game["Guard"];
        hero.Transform.Position = guard.Transform.Position + (guard.Transform.Forward * 7f);
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = Rotation.Look(-guard.Transform.Forward);
        game.Run(4);
        // After four seconds under fire the same key gives the other sound.
        game.Tap(KeyCode.R);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "power-push");
    }

    /// <summary>Fists don't reach through it.</summary>
    [Theory]
    [InlineData(true, 0f, false)]
    [InlineData(true, 180f, true)]
    [InlineData(false, 0f, true)]
    public void ABlowMeetsTheShieldOfWhoeverFacesIt(bool isUp, float turn, bool isHurt)
    {
        using TestGame game = TestGame.FromObjects("""
            { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [40, 1, 40], "material": "concrete" } },
            {
              "template": "game",
              "inside": {
                "Players/Player": { "position": [0, 0, 3] },
                "Players/Player/Character": { "otherPowers": { "powersModeActive": true, "settings": { "shieldEnabled": true } } },
              },
            },
            { "template": "guard", "name": "Guard" }
            """);
        Transform hero = game[Hero].Transform, guard = game["Guard"].Transform;
        closeCombatSystem fists = game.Get<closeCombatSystem>("Guard");
        game.Run(0.3);
        if (isUp)
        {
            game.Tap(KeyCode.F);
        }

        int blows = 0;
        // The guard strikes in his own time, so this waits for three blows but gives up after 400
        // frames. Fewer than three then fail the assertion instead of leaving the test waiting.
        for (int i = 0; i < 400 && blows < 3; i++)
        {
            // A turn of 0 faces the guard, and 180 shows him the hero's back. With the shield up
            // only the back is hurt; without it the front is hurt as well.
            Vector3 way = Rotation.AngleAxis(turn, hero.Up).Rotate((guard.Position - hero.Position).OnPlane(hero.Up));
            // View and body are set anew before each frame, since the guard moves and the hero
            // would otherwise drift from the wanted angle.
            game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = hero.Rotation = Rotation.Look(way);
            // The sum of both counters rises when he punches or kicks. Only a rise counts, so a
            // counter that starts again from zero isn't taken for a blow.
            int before = fists.npunch + fists.nkick;
            game.Frames(1);
            blows += fists.npunch + fists.nkick > before ? 1 : 0;
        }

        // The counters rise before the blow has landed, so the last one gets time to arrive.
        game.Run(0.6);
        Assert.Equal((3, isHurt), (blows, game.Get<health>(Hero).healthAmount < 100f));
    }

    /// <summary>Whoever turns his view round doesn't stand with his back to it.</summary>
    [Fact]
    public void WhoStandsTurnsWithHisShield()
    {
        using TestGame game = TestGame.Load("shield");
        SceneObject hero = game[Hero];
        Transform view = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform;
        game.Run(0.3);
        Vector3 behind = -hero.Transform.Forward;
        view.Rotation = Rotation.Look(behind);
        game.Run(0.5);
        // Below -0.9 means he is within about 26 degrees of his old direction: without a shield,
        // turning the view alone leaves him standing as he was.
        Assert.True(Vector3.Dot(hero.Transform.Forward, behind) < -0.9f, "he turns without a shield");

        game.Tap(KeyCode.F);
        game.Run(1);
        Assert.True(Vector3.Dot(hero.Transform.Forward, behind) > 0.9f, "he stands with his back to his shield");

        game.Tap(KeyCode.F);
        // The view goes back to the front with the shield down. He should stay as he stands, so
        // the dot product has to remain above 0.9.
        view.Rotation = Rotation.Look(-behind);
        game.Run(1);
        Assert.True(Vector3.Dot(hero.Transform.Forward, behind) > 0.9f, "he turns with a shield that is down");
    }

    /// <summary>Whoever opens his bag under fire stands behind his shield again when he closes it.</summary>
    [Theory]
    [InlineData(KeyCode.Escape)]
    [InlineData(KeyCode.Tab)]
    [InlineData(KeyCode.O)]
    public void AShieldOutlastsAMenu(KeyCode menu)
    {
        using TestGame game = TestGame.Load("shield");
        game.Run(0.3);
        game.Tap(KeyCode.F);
        game.Run(0.3);
        game.Tap(menu);
        game.Run(1);
        // The key that opened the menu closes it again. A time scale of 1 in the check shows that
        // it did close, so the shield isn't judged in a halted game.
        game.Tap(menu);
        game.Run(0.3);
        Assert.Equal((1f, true), (game.Scene.Time.Scale, game.Get<otherPowers>(Hero).activatedShield));
    }

    /// <summary>Whoever saves under fire goes on behind it.</summary>
    /// <summary>A shield that the player raised is his affair.</summary>
    [Fact]
    public void ABeamThatRaisesNoShieldLowersNone()
    {
        using TestGame game = TestGame.Load("shield");
        game.Run(0.5);
        otherPowers powers = game.Get<otherPowers>("Game/Players/Player 1/Character");
        // With the laser ability off, the force field has no shield of its own to raise, and
        // ending it must leave the one raised by hand.
        powers.laserAbilityEnabled = false;
        powers.activateShield();
        powers.activateLaserForceField(Vector3.Zero);
        powers.deactivateLaserForceField();
        Assert.Equal((true, true), (powers.activatedShield, powers.settings.shield!.IsActive));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AfterLoadingItIsAsItWas(bool isUp)
    {
        using TestGame game = TestGame.LoadToSave("shield");
        game.Run(0.3);
        if (isUp)
        {
            game.Tap(KeyCode.F);
            game.Run(0.3);
        }

        game.Tap(KeyCode.Escape);
        game.Run(0.5);
        // A scale of 0 proves that the menu is open and the game stands still when it is saved.
        Assert.Equal(0f, game.Scene.Time.Scale);
        game.SaveAndLoad();
        game.Run(0.5);
        // Fetched only after loading, so that the check reads the loaded character.
        otherPowers powers = game.Get<otherPowers>(Hero);
        Assert.Equal((isUp, isUp), (powers.activatedShield, powers.settings.shield!.IsActive));
        // One more tap has to turn the state round. This would fail if the shield looked right
        // after loading but the key worked from another state.
        game.Tap(KeyCode.F);
        game.Run(0.1);
        Assert.Equal(!isUp, powers.activatedShield);
    }

    /// <summary>Nor does it fill what a hit took away.</summary>
    [Fact]
    public void WherePowersCostNothingAShieldLeavesTheEnergyAsItIs()
    {
        using TestGame game = TestGame.Load("shield");
        otherPowers powers = game.Get<otherPowers>(Hero);
        game.Run(0.3);
        powers.infinitePower = true;
        powers.removeEnergy(40f);
        // Read after the 40 are gone. Two seconds later the same value rules out both a cost for
        // the shield and a refill.
        float left = powers.getCurrentEnergyAmount();
        game.Tap(KeyCode.F);
        game.Run(2);
        Assert.Equal((true, left), (powers.activatedShield, powers.getCurrentEnergyAmount()));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ItGoesDownWithThePowersThatAreKeptAndWhenItIsTaken(bool isTaken)
    {
        using TestGame game = TestGame.Load("shield");
        otherPowers powers = game.Get<otherPowers>(Hero);
        game.Run(0.3);
        game.Tap(KeyCode.F);
        game.Run(0.2);
        // Makes sure the shield was up, or the last check would pass without anything having been
        // lowered.
        Assert.True(powers.activatedShield);
        if (isTaken)
        {
            powers.setShieldEnabledState(false);
        }
        else
        {
            powers.setPowersModeState(false);
        }

        game.Run(0.1);
        // Both have to be off: the state in the powers and the object that is seen.
        Assert.False(powers.activatedShield || powers.settings.shield!.IsActive);
    }
}
