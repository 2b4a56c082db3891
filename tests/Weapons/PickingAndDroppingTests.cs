/*
 * Plays out, in a running test game, how a player comes by weapons and loses them: by finding,
 * throwing, dropping at death, or having one destroyed. The tests share a pattern: give him
 * weapons through the ArmedGame, act by key or through the weapon manager, let game time pass,
 * then look at his hands, at what he owns and at what lies in the scene. xUnit builds a new
 * instance for each case, so the ArmedGame starts fresh and Dispose ends it. Where a thrown thing
 * must be told from pickups already there, the list is taken before the throw and subtracted
 * afterwards.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Weapons that are found, thrown away and lost.</summary>
public sealed class PickingAndDroppingTests : IDisposable
{
    private readonly ArmedGame armed = new();

    private TestGame Game => armed.Game;

    private playerWeaponsManager Weapons => armed.Weapons;

    /// <summary>
    /// Looks at root objects only, so a pickup hanging below another object isn't counted. OfType
    /// drops the nulls of roots without the component. Each reading builds a new list, which lets a
    /// test keep an earlier one and subtract it with Except.
    /// </summary>
    private List<pickUpObject> Lying => [.. Game.Scene.Roots.Select(static root => root.Object.Get<pickUpObject>()).OfType<pickUpObject>()];

    public void Dispose() => armed.Dispose();

    /// <summary>
    /// Either way he owns the pistol afterwards; only what he holds differs. A drawn rifle stays in
    /// his hands, while empty hands get the pistol without any key.
    /// </summary>
    [Theory]
    [InlineData(true, "Rifle")]
    [InlineData(false, "Pistol")]
    public void AFoundWeaponTakesEmptyHandsAndNoOthers(bool isArmed, string heldThen)
    {
        armed.Own("Rifle");
        if (isArmed)
        {
            armed.Draw("Rifle");
        }

        Assert.True(Weapons.pickWeapon("Pistol"));
        Game.Run(2);
        Assert.Equal((heldThen, true), (armed.InHands, armed["Pistol"].isWeaponEnabled()));
    }

    [Fact]
    public void AFoundWeaponComesIntoHandsThatStillPutTheOldOneAway()
    {
        armed.Own("Rifle");
        armed.Draw("Rifle");
        // H starts to put the rifle away, and the three frames leave that unfinished when the
        // pistol is found.
        Game.Tap(KeyCode.H);
        Game.Frames(3);
        Assert.True(Weapons.pickWeapon("Pistol"));
        // Looks after each single frame, because two weapons out at once could last for one frame
        // only and the check at the end would miss it. None at all is allowed, for the moment
        // between the two.
        for (int frame = 0; frame < 100; frame++)
        {
            Game.Frames(1);
            Assert.InRange(armed.Out.Count, 0, 1);
        }

        Assert.Equal("Pistol", armed.InHands);
    }

    /// <summary>Whoever reaches for what he has just found doesn't mean to put it away, though it came into his hands by itself.</summary>
    [Theory]
    [InlineData(0.1, true)]
    [InlineData(0.9, true)]
    [InlineData(2.5, false)]
    public void TheKeyThatDrawsLeavesAWeaponInHandsThatHaveJustFoundIt(double seconds, bool isKept)
    {
        // With nothing owned, the found pistol is drawn by itself. H after 0.1 or 0.9 s must leave
        // it in the hands; after 2.5 s the same key puts it away again, and the hands end empty.
        armed.Own();
        Assert.True(Weapons.pickWeapon("Pistol"));
        Game.Run(seconds);
        Game.Tap(KeyCode.H);
        Game.Run(2);
        Assert.Equal(isKept ? "Pistol" : "", armed.InHands);
    }

    /// <summary>Found or given: whoever has weapons again can draw one, also where a level leaves the choice to him.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoLostAllCanDrawWhatHeGetsBack(bool findsIt)
    {
        // A found weapon then isn't drawn by itself, so it has to be the tap on H that brings the
        // pistol out.
        Weapons.setWeaponWhenPicked = false;
        armed.Own("Pistol");
        Assert.True(Weapons.dropCurrentWeapon(armed["Pistol"], false, false));
        Game.Run(0.5);
        if (findsIt)
        {
            Assert.True(Weapons.pickWeapon("Pistol"));
        }
        else
        {
            // The other way to have a weapon again: the manager's list is switched on, with no
            // pickup involved.
            Weapons.enableOrDisableWeaponsList(true);
        }

        Game.Run(0.5);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("Pistol");
    }

    [Fact]
    public void TheSecondWeaponOfAPocketThrowsOutTheFirstWhichCanBePickedUpAgain()
    {
        armed.Own("Pistol", "Rifle");
        armed.Draw("Rifle");
        // The lower-case name has to find the weapon that shows in the hands as "Shotgun".
        Assert.True(Weapons.pickWeapon("shotgun"));
        armed.WaitForHands("Shotgun");
        Assert.False(armed["Rifle"].isWeaponEnabled());
        // Single throws unless exactly one root has this name, so the line also proves that the
        // rifle was put into the world once.
        SceneObject rifle = Game.Scene.Roots.Single(static root => root.Name == "Rifle").Object;

        armed.Own("Pistol");
        Game.Run(2);
        // Only the place on the ground is taken from the rifle; its height is replaced by 0, where
        // his feet belong. Standing there has to be enough: no key is pressed.
        armed.Player.Transform.Position = rifle.Transform.Position with { Y = 0f };
        Game.RunUntil(() => armed["Rifle"].isWeaponEnabled());
        Assert.False(rifle.IsAlive());
    }

    /// <summary>The barrel reaches through a wall that the chest touches.</summary>
    [Fact]
    public void WhatIsThrownAtAWallStaysOnThisSide()
    {
        armed.Own("Rifle");
        armed.Draw("Rifle");
        Transform player = armed.Player.Transform;
        // The wall's middle is 0.45 m ahead and it is 0.1 m thick, so its near face is 0.4 m from
        // him.
        Game.Scene.Wall(player.Position + (player.Forward * 0.45f) + Vector3.UnitY, new Vector3(6f, 4f, 0.1f));
        List<pickUpObject> others = Lying;
        Game.Tap(KeyCode.X);
        Game.Run(2);
        // The dot product measures how far ahead of him the weapon lies. More than 0.45 would be
        // beyond the middle of the wall; negative values are behind his back and allowed down to 3
        // m.
        Assert.InRange(Vector3.Dot(Lying.Except(others).Single().Transform.Position - player.Position, player.Forward), -3f, 0.45f);
    }

    [Fact]
    public void WhatIsThrownAwayOnAFerryStaysOnBoard()
    {
        armed.Own("Pistol");
        armed.Draw("Pistol");
        Transform player = armed.Player.Transform;
        SceneObject ship = Voyage.Board(Game, player.Position);
        // The course gives position and rotation for a time: 6 m/s along negative z, without
        // turning.
        ship.Get<Voyage>()!.Course = static time => (new Vector3(0f, 0f, -6f * time), Quaternion.Identity);
        Game.Run(1);
        List<pickUpObject> others = Lying;
        Game.Tap(KeyCode.X);
        Game.Run(2);
        pickUpObject thrown = Lying.Except(others).Single();
        // The ship covers 12 m in these two seconds, so a weapon left behind in the world would be
        // far outside the 4.5 m.
        Assert.InRange(Vector3.Distance(thrown.Transform.Position, player.Position), 0f, 4.5f);
        // The deck moves at 6 m/s all the while, so this limit concerns the weapon's motion apart
        // from the ship's.
        Assert.InRange(thrown.Get<Rigidbody>()!.OwnVelocity.Length(), 0f, 0.3f);
    }

    /// <summary>Whoever throws something away has to leave it before it is his again.</summary>
    [Theory]
    [InlineData("Pistol", 1f)]
    [InlineData("Pistol", 0.2f)]
    [InlineData("Pistol and Twin pistol", 1f)]
    public void WhatWasThrownAwayStaysAwayUntilItIsFetched(string held, float speed)
    {
        armed.Own("Pistol", "Twin pistol");
        if (held == "Pistol")
        {
            armed.Own("Pistol");
            armed.Draw(held);
        }
        else
        {
            Weapons.changeDualWeapons("Pistol", "Twin pistol");
            armed.WaitForHands(held);
        }

        // Taken before the throw, so that Except leaves just what he threw. The next line slows
        // the game and shortens the step by the same factor: at 0.2 a step is 0.004 s.
        List<pickUpObject> others = Lying;
        (Game.Scene.Time.Scale, Game.Scene.Time.StepLength) = (speed, 0.02f * speed);
        Game.Tap(KeyCode.X);
        // Dividing by the speed keeps the game time equal: at 0.2 this runs 20 s, which are 4 s in
        // the slowed game.
        Game.Run(4 / speed);
        Assert.Equal("", armed.InHands);
        (Game.Scene.Time.Scale, Game.Scene.Time.StepLength) = (1f, 0.02f);
        List<pickUpObject> thrown = [.. Lying.Except(others)];
        Assert.All(thrown,
            thing => Assert.True(Vector3.Distance(thing.Transform.Position, armed.Player.Transform.Position) > 1.3f, "lies at his feet"));
        // A thrown pair lies in two places, so he is set upon each in turn, with time to pick it
        // up.
        foreach (pickUpObject thing in thrown)
        {
            armed.Player.Transform.Position = thing.Transform.Position with { Y = 0f };
            Game.Run(2);
        }

        // What he fetched must be held as before, the pair as a pair again.
        armed.WaitForHands(held);
    }

    [Fact]
    public void FoundRoundsFillTheReserveUpToItsLimit()
    {
        armed.Own("Pistol");
        playerWeaponSystem.weaponInfo pistol = armed["Pistol"].getWeaponSystemManager()!.weaponSettings;
        (pistol.useAmmoLimit, pistol.ammoLimit, pistol.remainAmmo, pistol.auxRemainAmmo) = (true, 60, 20, 20);
        int inClip = pistol.clipSize;
        // A pickup brings 24 rounds: 20 + 24 = 44, then 68 is cut to the limit of 60, and a third
        // one changes nothing. The clip must stay as it was throughout.
        foreach (int reserve in new[] { 44, 60, 60 })
        {
            Game.Scene.Copy(
                Game.Scene.Templates.Find("ammo-pickup")!, armed.Player.Transform.Position, System.Numerics.Quaternion.Identity);
            Game.Run(1.5);
            Assert.Equal((inClip, reserve), (pistol.clipSize, pistol.remainAmmo));
        }
    }

    /// <summary>Once, however often he comes by.</summary>
    [Fact]
    public void RoundsForAWeaponNobodyGaveHimStayAndSayWhichTheyAre()
    {
        const string Message = "Game/Players/Player 1/HUD/Weapon Message";
        armed.Own("Pistol");
        Vector3 place = armed.Player.Transform.Position;
        SceneObject rounds = Game.Scene.Copy(Game.Scene.Templates.Find("ammo-pickup")!, place, System.Numerics.Quaternion.Identity);
        rounds.Get<pickUpObject>()!.secondaryString = "Rifle";
        // Seconds away, and whether the message shows on his return. The wait counts from his last
        // visit, not from the last message: at the fourth visit some 44 s have passed since it was
        // said, yet it stays silent, as he was away for 20 only. Forty seconds away bring it back.
        foreach ((double away, bool isSaid) in new[] { (0.0, true), (3.0, false), (20.0, false), (20.0, false), (40.0, true) })
        {
            armed.Player.Transform.Position = place + new Vector3(0f, 0f, 4f);
            Game.Run(away);
            armed.Player.Transform.Position = place;
            Game.Run(0.5);
            Assert.True(rounds.IsAlive());
            Assert.Equal(isSaid, Game[Message].IsActive);
            // Checked in silent rounds too, since the hidden text keeps its words.
            Assert.Equal("Rifle ammo fits none of your weapons", Game.Get<Text>($"{Message}/Words").Value);
        }
    }

    [Fact]
    public void RoundsWaitForTheWeaponThatIsFoundBesideThem()
    {
        armed.Own("Pistol");
        SceneObject rounds = Game.Scene.Copy(
            Game.Scene.Templates.Find("ammo-pickup")!, armed.Player.Transform.Position, Quaternion.Identity);
        rounds.Get<pickUpObject>()!.secondaryString = "Rifle";
        Game.Run(0.5);
        Assert.True(rounds.IsAlive());
        // He hasn't moved since the rounds were refused, so owning the rifle must be enough for
        // them to be taken, without leaving and coming back.
        armed.Own("Rifle");
        Game.Run(1);
        Assert.False(rounds.IsAlive());
    }

    /// <summary>Every fallen guard leaves one: it is said once, and not of each.</summary>
    [Fact]
    public void AWeaponThatHeHasStaysAndSaysWhyOnce()
    {
        SceneObject message = Game["Game/Players/Player 1/HUD/Weapon Message"];
        armed.Own("Rifle");
        Vector3 place = armed.Player.Transform.Position + new Vector3(0f, 0f, 4f);
        SceneObject rifle = Game.Scene.Copy(Game.Scene.Templates.Find("dropped-rifle")!, place, Quaternion.Identity);
        Game.Run(2);
        foreach (bool isSaid in new[] { true, false })
        {
            armed.Player.Transform.Position = place;
            Game.Run(0.5);
            Assert.Equal((true, isSaid), (rifle.IsAlive(), message.IsActive));
            armed.Player.Transform.Position = place - new Vector3(0f, 0f, 4f);
            // Forty seconds away bring back the message about rounds that fit nothing; this one
            // has to stay silent even so.
            Game.Run(40);
        }

        Assert.Equal("Rifle not needed: you have one", Game.Get<Text>("Game/Players/Player 1/HUD/Weapon Message/Words").Value);
    }

    [Fact]
    public void WhatCannotBeDroppedStaysAndSaysWhy()
    {
        armed.Draw("Rifle");
        armed["Rifle"].canBeDropped = false;
        Game.Tap(KeyCode.X);
        Game.Frames(2);
        Assert.Equal("Rifle", armed.InHands);
        Assert.Contains("Rifle", Game.Get<Text>("Game/Players/Player 1/HUD/Weapon Message/Words").Value, StringComparison.Ordinal);
        // The shotgun would have to throw the rifle out of their common pocket. As that can't be
        // dropped, the find is refused.
        Assert.False(Weapons.pickWeapon("Shotgun"));
    }

    /// <summary>Not every weapon has a likeness that could lie in the world.</summary>
    [Fact]
    public void WhatWouldBeGoneForGoodStaysInTheHands()
    {
        armed.Draw("Rifle");
        // Without this model there is nothing to put into the world, so X must leave the rifle
        // where it is and say so.
        armed["Rifle"].weaponPrefabModel = null;
        Game.Tap(KeyCode.X);
        Game.Run(0.5);
        Assert.Equal("Rifle", armed.InHands);
        Assert.Contains("Rifle", Game.Get<Text>("Game/Players/Player 1/HUD/Weapon Message/Words").Value, StringComparison.Ordinal);
    }

    [Fact]
    public void TheLongerTheButtonIsHeldTheFartherAWeaponFlies()
    {
        // Both throws happen in the same game, one after the other, which is why the helper
        // removes what it threw.
        float tapped = ThrowAndMeasure(0.05), held = ThrowAndMeasure(2);
        Assert.InRange(tapped, 0.05f, 3f);
        Assert.True(held > tapped * 2f, $"{held} m after holding, {tapped} m after a tap");
    }

    [Fact]
    public void TheDeadDropWhatTheyHoldAndDrawNothing()
    {
        Weapons.dropCurrentWeaponWhenDie = true;
        armed.Draw("Rifle");
        // Starts a change of weapon right before he dies; it must not end with something in his
        // hands.
        Game.Tap(KeyCode.Alpha1);
        Weapons.setDeadState(true);
        Game.Run(2);
        Assert.Equal("", armed.InHands);
    }

    /// <summary>
    /// Throws the launcher from a fixed place and returns its distance from the player about 1.3 s
    /// after the key is released. The first 0.1 s lets the thrown body appear among the roots. It
    /// is destroyed at the end, since a second "Launcher" would make Single throw in the next call.
    /// </summary>
    private float ThrowAndMeasure(double seconds)
    {
        armed.Own("Launcher");
        armed.Draw("Launcher");
        armed.Player.Transform.Position = new(0f, 0f, -4f);
        Game.Hold(seconds, KeyCode.X);
        Game.Run(0.1);
        SceneObject body = Game.Scene.Roots.Single(static root => root.Name == "Launcher").Object;
        Game.Run(1.2);
        float distance = System.Numerics.Vector3.Distance(body.Transform.Position, armed.Player.Transform.Position);
        body.DestroyNow();
        return distance;
    }

    /// <summary>A level took it out of his hands for good, while he aimed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AWeaponThatIsNoMoreLeavesTheHandsFree(bool isFirstPerson)
    {
        armed.Own("Rifle", "Pistol");
        if (isFirstPerson)
        {
            Game.Tap(KeyCode.V);
            Game.Run(1);
        }

        armed.Draw("Rifle");
        Game.Run(1.5);
        // Pressed and not released, so that he is still aiming when the weapon disappears.
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.RunUntil(Weapons.isAimingWeapons, 2);
        // Destroys the weapon itself, past the manager's own ways of dropping or putting away. The
        // manager has to notice within two frames and give up the claim on the player, the aim and
        // the display.
        armed["Rifle"].Object.Destroy();
        Game.Frames(2);
        Assert.True(armed.Player.isFree(claims.armed));
        Assert.False(armed.Player.isPlayerAiming() || Weapons.playerCameraManager!.aimingInThirdPerson || Weapons.weaponsHUDActive);

        // Lets go of the aim button first, so that H alone must bring out the pistol he still
        // owns.
        Game.Scene.Input.ReleaseAll();
        Game.Run(1);
        Game.Tap(KeyCode.H);
        Game.RunUntil(() => Weapons.isPlayerCarringWeapon() && Weapons.currentWeaponName == "Pistol", 4);
    }
}
