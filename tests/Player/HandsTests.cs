/*
 * Fills a character's hands, lets something else lay claim to them, and checks what is in them
 * during it and afterwards. Each test builds an ArmedGame, fills the hands through Take, or
 * through Own and Draw, then starts the rival use by a key, a direct call or Begin. Take and Holds
 * read the same strings, so a new kind of thing needs a case in both; a name without one counts as
 * the phone. Most waits end on a condition with a limit, while fixed runs give a wrong weapon time
 * to show itself.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whatever a character holds when something needs its hands.</summary>
public sealed class HandsTests
{
    /// <summary>
    /// Being in this list also means being given back: the first test expects afterwards exactly
    /// what Weapons contains, so moving a name to Things turns its expectation round.
    /// </summary>
    private static readonly string[] Weapons = ["pistol", "pair"];
    /// <summary>
    /// The phone has no case of its own in Take and Holds but is reached through their last arm, so
    /// a misspelt name here would quietly test the phone.
    /// </summary>
    private static readonly string[] Things = ["crate", "drawn crate", "phone"];

    /// <summary>
    /// The first string says what Begin starts, the second which room is loaded, and the room also
    /// decides what is held. "dragging" is played with the two weapons, "gravity-gun" with the
    /// crate at the gun, the others with all five, so "sleep" in "on-foot" makes five games and in
    /// "gravity-gun" one.
    /// </summary>
    [Theory]
    [InlineData("device", "devices-in-reach")]
    [InlineData("sign", "things-to-read")]
    [InlineData("locker", "hiding-places")]
    [InlineData("scripted shot", "scripted-shot")]
    [InlineData("conversation", "conversation")]
    [InlineData("ledge", "ledges")]
    [InlineData("zipline", "zipline")]
    [InlineData("vehicle", "getting-in")]
    [InlineData("security cameras", "security-cameras")]
    [InlineData("storage", "inventory")]
    [InlineData("crate as a body", "remote-control")]
    [InlineData("heavy crate", "dragging")]
    [InlineData("sleep", "on-foot")]
    [InlineData("sleep", "gravity-gun")]
    [InlineData("fall", "on-foot")]
    [InlineData("deep water", "hovercraft")]
    public void WhoeverNeedsTheHandsFindsThemEmptyAndGivesTheWeaponBack(string activity, string room)
    {
        // Nobody reaches for something heavy with his hands full.
        foreach (string held in room switch
        {
            "dragging" => Weapons,
            "gravity-gun" => ["crate at the gravity gun"],
            _ => [.. Weapons,
            .. Things]
        })
        {
            // A new game for each thing held, disposed at the end of the pass, so that no weapon
            // or crate is left over for the next.
            using var armed = new ArmedGame(room);
            Take(armed, held);
            Begin(armed, activity);
            // Both halves are needed: with a crate, Holds knows nothing of a weapon that has come
            // out beside it, and isUsingWeapons knows nothing of a crate or phone.
            armed.Game.RunUntil(
                () => !Holds(armed, held) && !armed.Weapons.isUsingWeapons(), 2, $"empty hands instead of {held} ({armed.Player.claimed})");
            // The activity is still going on here. The extra second catches a weapon that leaves
            // the hands and comes back before End.
            armed.Game.Run(1);
            Assert.False(Holds(armed, held) || armed.Weapons.isUsingWeapons(), $"{held} came back too early");
            End(armed, activity);
            // The two sides are compared, not just Holds asked: for "pistol" the right side is
            // true and the wait lasts until it is back, for "crate" it is false and the crate has
            // to stay out of the hands.
            armed.Game.RunUntil(() => Holds(armed, held) == Weapons.Contains(held), 8, $"{held} afterwards ({armed.Player.claimed})");
        }
    }

    /// <summary>
    /// End is not called, so the check falls while the menu is still in play; none of these names
    /// has a branch in Begin, which hands them on to ActivityTests.
    /// </summary>
    [Theory]
    [InlineData("inventory", "inventory")]
    [InlineData("map", "map")]
    [InlineData("friends", "allies")]
    [InlineData("radio", "radio")]
    public void AMenuDropsNothing(string menu, string room)
    {
        foreach (string held in (string[])[.. Weapons, .. Things])
        {
            using var armed = new ArmedGame(room);
            Take(armed, held);
            Begin(armed, menu);
            armed.Game.Run(1);
            Assert.True(Holds(armed, held), $"{held} is gone");
        }
    }

    /// <summary>The button that aims also turns a crate and brings the phone's picture nearer.</summary>
    [Fact]
    public void WhoeverAimsWithSomethingElseInHisHandsKeepsIt()
    {
        foreach (string held in Things)
        {
            using var armed = new ArmedGame("inventory");
            // He needs a weapon that has been drawn and put away again, or the aiming button would
            // have nothing to bring out and the test could not fail.
            armed.Own("Pistol");
            armed.Draw("Pistol");
            armed.Game.Tap(KeyCode.H);
            armed.Game.Run(1.5);
            Take(armed, held);
            // The button stays down for the whole second, as aiming would need it.
            armed.Game.Scene.Input.Press(KeyCode.Mouse1);
            armed.Game.Run(1);
            Assert.True(Holds(armed, held) && !armed.Weapons.isUsingWeapons(), $"a weapon instead of {held}");
        }
    }

    /// <summary>Someone breaks off a talk at once, while his hand still puts the weapon away.</summary>
    [Theory]
    [InlineData("phone")]
    [InlineData("crate")]
    public void AWeaponFoundWithFullHandsComesWhenTheyAreFree(string held)
    {
        using var armed = new ArmedGame();
        armed.Own();
        Take(armed, held);
        // The weapon must be accepted even with full hands; only its coming into them has to wait.
        Assert.True(armed.Weapons.pickWeapon("Rifle"));
        armed.Game.Run(1.5);
        Assert.True(Holds(armed, held) && !armed.Weapons.isUsingWeapons(), $"a rifle beside the {held}");

        // Only the phone is turned off, whatever else is held is dropped as a grabbed object, so a
        // further InlineData must fit one of these two ways.
        if (held == "phone")
        {
            Phone(armed).turnOff();
        }
        else
        {
            armed.Player.Get<grabObjects>()!.dropObject();
        }

        armed.Game.RunUntil(() => armed.InHands == "Rifle", 4);
    }

    /// <summary>
    /// Breaks off the putting away at 13 moments, from 0.02 to 0.98 s in steps of 0.08, since a
    /// fault may show only at one stage of the movement.
    /// </summary>
    [Fact]
    public void AWeaponThatWasHardlyPutAwayAimsAgain()
    {
        using var armed = new ArmedGame("weapons");
        armed.Own("Pistol");
        for (double moment = 0.02; moment < 1; moment += 0.08)
        {
            armed.Draw("Pistol");
            // The player is the owner of his own claim, and the release below names the same owner
            // to give it up.
            armed.Player.occupy(armed.Player, claims.hands | claims.emptyHands);
            armed.Game.Run(moment);
            armed.Player.release(armed.Player);
            armed.WaitForHands("Pistol");
            armed.Game.Run(0.5);
            armed.Game.Scene.Input.Press(KeyCode.Mouse1);
            armed.Game.RunUntil(armed.Weapons.isAimingWeapons, 1, $"he aims, interrupted for {moment:0.00} s");
            // The button is let go and half a second passes, so that the next round does not begin
            // with him still aiming.
            armed.Game.Scene.Input.Release(KeyCode.Mouse1);
            armed.Game.Run(0.5);
        }
    }

    /// <summary>At every moment of a change neither weapon comes into hands that hold a crate.</summary>
    [Fact]
    public void WhoTakesACrateWhileHeChangesWeaponsHoldsOnlyTheCrate()
    {
        // One game and one crate serve all 13 rounds, so each has to end as the next needs it:
        // crate dropped, pistol in the hands.
        using var armed = new ArmedGame("weapons");
        armed.Own("Pistol", "Rifle");
        SceneObject crate = Crate(armed);
        grabObjects grabbing = armed.Player.Get<grabObjects>()!;
        int between = 0;
        for (double moment = 0.02; moment < 1; moment += 0.08)
        {
            armed.Draw("Rifle");
            // Asked for right after the rifle is drawn, so that the crate is taken in the middle
            // of the change.
            armed.Weapons.selectWeaponByName("Pistol", true);
            armed.Game.Run(moment);
            // Counts the rounds that hit the gap in which weapons are moving but none is in use.
            between += armed.Weapons.weaponsAreMoving() && !armed.Weapons.isUsingWeapons() ? 1 : 0;
            grabbing.grabCurrenObject(crate);
            armed.Game.Run(1.2);
            Assert.True(grabbing.isGrabbedObject() && !armed.Weapons.isUsingWeapons(),
                $"{armed.InHands} beside the crate, taken after {moment:0.00} s");
            grabbing.dropObject();
            armed.WaitForHands("Pistol");
        }

        // Without one round in that gap the loop would have passed without trying the hardest
        // moment, so a change in the timing of the movements fails here.
        Assert.True(between > 0);
    }

    /// <summary>
    /// Starts what the tests name. Three activities are set up here, any other name goes to
    /// ActivityTests, the menus' included.
    /// </summary>
    private static void Begin(ArmedGame armed, string activity)
    {
        if (activity == "fall")
        {
            armed.Player.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 2f, -4f));
        }
        else if (activity == "deep water")
        {
            // The water comes to him: 1.4 above his position now, and End takes it down by 1, to
            // 0.4 above where he stood.
            armed.Game["Water"].Transform.Position = armed.Player.Transform.Position + new Vector3(0f, 1.4f, 0f);
        }
        else if (activity == "conversation")
        {
            // E reaches nobody behind what floats ahead.
            dialogContentSystem talk = armed.Game.Get<dialogContentSystem>("Mira/Talk");
            talk.setCurrentPlayer(armed.Player.Object);
            talk.activateDialog();
        }
        else
        {
            ActivityTests.Begin(armed.Game, armed.Player, activity);
        }
    }

    /// <summary>
    /// Undoes what Begin started. A fall needs nothing, as he gets up by himself within the wait
    /// that follows.
    /// </summary>
    private static void End(ArmedGame armed, string activity)
    {
        if (activity == "deep water")
        {
            armed.Game["Water"].Transform.Position -= new Vector3(0f, 1f, 0f);
        }
        else if (activity != "fall")
        {
            armed.Game.Scene.Input.ReleaseAll();
            // The complement of none, so that the activity is broken off whichever kind of claim
            // it made.
            armed.Player.interrupt(~claims.none);
            // After a talk the weapon waits until he moves off, so he is set 3 back; after
            // anything else the zero vector leaves him where he is.
            armed.Player.Transform.Position -= activity == "conversation" ? 3f * armed.Player.Transform.Forward : Vector3.Zero;
        }
    }

    /// <summary>Half a metre from her belly it would be aimed at her with the last word.</summary>
    [Theory]
    [InlineData(KeyCode.S)]
    [InlineData(KeyCode.Mouse0)]
    public void AfterATalkAWeaponWaitsUntilHeMovesOffOrFires(KeyCode key)
    {
        using var armed = new ArmedGame("conversation");
        Take(armed, "pistol");
        Begin(armed, "conversation");
        armed.Game.Run(1.5);
        armed.Game.Get<dialogSystem>("Game/Players/Player 1").closeDialog();
        armed.Game.Run(3);
        // Three seconds after the last word the hands must still be empty, or the key below would
        // prove nothing.
        Assert.False(armed.Weapons.isUsingWeapons());
        armed.Game.Scene.Input.Press(key);
        armed.WaitForHands("Pistol");
    }

    /// <summary>Who can do more with his weapon than fire does that.</summary>
    [Theory]
    [InlineData("weapons", "Pistol", true)]
    [InlineData("gravity-gun", "Gravity Gun", false)]
    public void TheButtonOfThePhonePutsAWeaponAwayThatHasNoUseForIt(string room, string weapon, bool takesPhone)
    {
        using var armed = new ArmedGame(room);
        armed.Game["Game/Players/Player 1/HUD/Smartphone"].SetActive();
        armed.Own(weapon);
        armed.Draw(weapon);
        armed.Game.Run(0.5);
        armed.Game.Tap(KeyCode.K);
        armed.Game.Run(2);
        // The pair is phone on, weapon in use: (true, false) for the pistol, (false, true) for the
        // gravity gun, which keeps the key for itself.
        Assert.Equal((takesPhone, !takesPhone), (Phone(armed).isActivated, armed.Weapons.isUsingWeapons()));
        if (takesPhone)
        {
            armed.Game.Tap(KeyCode.K);
            armed.WaitForHands(weapon);
            Assert.False(Phone(armed).isActivated);
        }

        // On the back it has no use for the button.
        armed.Game.Tap(KeyCode.H);
        armed.Game.Run(2);
        // Asked of the phone directly before the key is pressed, and for both weapons: once
        // stowed, even the gravity gun leaves the key to it.
        Assert.True(((IAnswersKeys)Phone(armed)).answers(nameof(smartphoneDevice.changeSmartphoneState)));
        armed.Game.Tap(KeyCode.K);
        armed.Game.Run(1);
        Assert.True(Phone(armed).isActivated);
    }

    /// <summary>Also one that he has never drawn.</summary>
    [Theory]
    [InlineData(KeyCode.H)]
    [InlineData(KeyCode.Alpha1)]
    public void WhoeverAsksForAWeaponNeedsNoPhone(KeyCode key)
    {
        using var armed = new ArmedGame("weapons");
        armed.Game["Game/Players/Player 1/HUD/Smartphone"].SetActive();
        armed.Own("Pistol");
        // The phone's object was only just switched on and gets two frames before its key is
        // pressed, as in Take.
        armed.Game.Frames(2);
        armed.Game.Tap(KeyCode.K);
        armed.Game.Run(1);
        Assert.True(Phone(armed).isActivated);
        armed.Game.Tap(key);
        armed.WaitForHands("Pistol");
        Assert.False(Phone(armed).isActivated);
    }

    /// <summary>One button looks at a weapon's parts and, with no weapon, at the phone's pictures.</summary>
    [Fact]
    public void WithAWeaponInTheHandsNobodyOpensHisPhotos()
    {
        using var armed = new ArmedGame("weapons");
        armed.Game["Game/Players/Player 1/HUD/Smartphone"].SetActive();
        cameraCaptureSystem photos = armed.Game.Get<cameraCaptureSystem>("Game/Players/Player 1/HUD/Smartphone");
        armed.Game.Run(0.2);
        armed.Game.Tap(KeyCode.U);
        // The gallery has to open once with empty hands, which shows that the key works; only then
        // does its staying shut below speak for the weapon.
        Assert.True(photos.galleryOpened);
        photos.closeCaptureGallery();
        armed.Own("Shotgun");
        armed.Draw("Shotgun");
        armed.Game.Tap(KeyCode.U);
        Assert.False(photos.galleryOpened);
    }

    /// <summary>
    /// Puts the named thing into the hands and checks that it got there, so a failed preparation is
    /// reported here and not as a fault of the activity.
    /// </summary>
    private static void Take(ArmedGame armed, string held)
    {
        playerController player = armed.Player;
        switch (held)
        {
            case "pistol":
                armed.Own("Pistol", "Twin pistol", "Rifle");
                armed.Draw("Pistol");
                break;
            case "pair":
                armed.Own("Pistol", "Twin pistol", "Rifle");
                armed.Weapons.changeDualWeapons("Pistol", "Twin pistol");
                armed.WaitForHands("Pistol and Twin pistol");
                break;
            case "crate":
                player.Get<grabObjects>()!.grabCurrenObject(Crate(armed));
                break;
            case "crate at the gravity gun":
                armed.Own("Gravity Gun");
                armed.Draw("Gravity Gun");
                Gun(armed).grabCurrenObject(Crate(armed));
                break;
            case "drawn crate":
                // The crate is not handed over: the power gets no object and has to find it, so it
                // must be there before the call.
                Crate(armed);
                attrackObjectsSystem power = player.Get<attrackObjectsSystem>()!;
                power.attractionEnabled = true;
                power.inputGrabObjects();
                break;
            default:
                armed.Game["Game/Players/Player 1/HUD/Smartphone"].SetActive();
                armed.Game.Frames(2);
                Phone(armed).turnOn();
                break;
        }

        armed.Game.Run(0.2);
        Assert.True(Holds(armed, held), $"no {held} in the hands");
    }

    /// <summary>
    /// Weapons are compared by the whole text, so one pistol coming back from a pair does not count
    /// as "pair".
    /// </summary>
    private static bool Holds(ArmedGame armed, string held) => held switch
    {
        "pistol" => armed.InHands == "Pistol",
        "pair" => armed.InHands == "Pistol and Twin pistol",
        "crate" => armed.Player.Get<grabObjects>()!.isGrabbedObject(),
        "crate at the gravity gun" => Gun(armed).isGrabbedObject(),
        "drawn crate" => armed.Player.Get<attrackObjectsSystem>()!.carryingObjects,
        _ => Phone(armed).isActivated,
    };

    private static smartphoneDevice Phone(ArmedGame armed) => armed.Game.Get<smartphoneDevice>("Game/Players/Player 1/HUD/Smartphone");

    private static gravityGun Gun(ArmedGame armed) => armed.Game.Scene.Find<gravityGun>()!;

    /// <summary>
    /// Makes a new crate at each call, 1.2 ahead and 1.2 up in the player's own directions, and
    /// lets two frames pass before anyone takes hold of it.
    /// </summary>
    private static SceneObject Crate(ArmedGame armed)
    {
        Transform body = armed.Player.Transform;
        SceneObject crate = armed.Game.Scene.Copy(
            armed.Game.Scene.Templates.Find("crate")!, body.Position + (body.Forward * 1.2f) + (body.Up * 1.2f), body.Rotation);
        armed.Game.Frames(2);
        return crate;
    }
}
