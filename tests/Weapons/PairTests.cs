/*
 * Checks that two weapons carried at once behave as one: they are drawn, put away and moved
 * together, until a number key or the choice of one half parts them. A test gives both pistols,
 * calls changeDualWeapons and waits until ArmedGame names both in the hands, then acts and looks
 * again. In that call the first name is the right weapon and the second the left. Which weapons
 * are out is only half of it, so some tests also read usingDualWeapon, displays or distances.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>One weapon in each hand.</summary>
public sealed class PairTests : IDisposable
{
    private readonly ArmedGame armed = new();

    private TestGame Game => armed.Game;

    private playerWeaponsManager Weapons => armed.Weapons;

    public void Dispose() => armed.Dispose();

    /// <summary>Metres from the left hand to its place on the weapon.</summary>
    private float MeasureGrip(string name) => Vector3.Distance(
        armed.Player.Get<Animator>()!.Bone(HumanBone.LeftHand)!.Position,
        armed[name].thirdPersonWeaponInfo.handsInfo.Find(static hand => hand.limb == IkGoal.LeftHand)!.position!.Position);

    [Fact]
    public void AChangeOfViewTakesAPairAlong()
    {
        armed.Own("Pistol", "Twin pistol");
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        // The first pass finds the freshly drawn pair, each later one what the change before it
        // has left.
        for (int change = 0; change < 4; change++)
        {
            armed.WaitForHands("Pistol and Twin pistol");
            Assert.True(Weapons.usingDualWeapon);
            Game.Tap(KeyCode.V);
            Game.Frames(2);
        }
    }

    /// <summary>Its halves are none any more when they are away.</summary>
    [Fact]
    public void TheDisplaysOfAPairGoDarkWithIt()
    {
        armed.Own("Pistol", "Twin pistol");
        Game.Tap(KeyCode.V);
        Game.Run(1);
        List<SceneObject> displays = [];
        foreach (string name in (string[])["Pistol", "Twin pistol"])
        {
            playerWeaponSystem.weaponInfo settings = armed[name].getWeaponSystemManager()!.weaponSettings;
            (settings.useHUD, settings.useHUDDualWeaponFirstPerson, settings.HUD) = (true, true, Game.Scene.Create("Display"));
            // Each half gets a display of its own, so that one going dark can't hide that the
            // other stays lit. They are set up before the pair is drawn, as drawing is what has to
            // light them.
            displays.Add(settings.HUD);
        }

        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Assert.All(displays, static display => Assert.True(display.IsActive));
        Weapons.keepDualWeapons();
        armed.WaitForHands("");
        Assert.All(displays, static display => Assert.False(display.IsActive));
    }

    /// <summary>As where a level forbids weapons for a while.</summary>
    [Theory]
    [InlineData("keepDualWeapons", "drawDualWeapons")]
    [InlineData("quickKeepWeaponThirdPersonAction", "quickDrawWeaponThirdPersonAction")]
    public void ALevelPutsAPairAwayAndDrawsItAgain(string away, string back)
    {
        armed.Own("Pistol", "Twin pistol");
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        // The message is a method name in a string, so the compiler doesn't notice a renamed
        // method. Asserting the result does.
        Assert.True(armed.Player.Object.Send(away));
        armed.WaitForHands("");
        Assert.True(armed.Player.Object.Send(back));
        armed.WaitForHands("Pistol and Twin pistol");
    }

    /// <summary>In first person the left one does all that the right one does.</summary>
    [Theory]
    [InlineData("run")]
    [InlineData("crouch")]
    [InlineData("reload")]
    [InlineData("strike")]
    public void BothMoveWithWhatTheirBearerDoes(string what)
    {
        armed.Own("Pistol", "Twin pistol");
        Game.Tap(KeyCode.V);
        Game.Run(0.5);
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Game.Run(0.5);
        // The spread reads the positions now. Left as a lazy query, they would be read only during
        // the comparison, and the weapons would be compared with themselves.
        Vector3[] rest = [.. Both().Select(static weapon => weapon.LocalPosition)];
        switch (what)
        {
            case "run":
                Game.Hold(0.6, KeyCode.W, KeyCode.LeftShift);
                break;
            case "crouch":
                Game.Tap(KeyCode.C);
                Game.Run(0.6);
                break;
            case "reload":
                // Both buttons fire first, so that the clips aren't full when R asks for a reload.
                Game.Tap(KeyCode.Mouse0, KeyCode.Mouse1);
                Game.Run(0.6);
                Game.Tap(KeyCode.R);
                Game.Run(0.6);
                break;
            default:
                Game.Tap(KeyCode.F);
                // A blow is short, so it is measured in the middle; later the weapons would be
                // back at rest.
                Game.Run(0.25);
                break;
        }

        // Each weapon has to be more than 2 cm from its own place at rest, so a left one that
        // stays still fails even if the right one moves. Both lists keep the same order, pistol
        // first.
        Assert.All(Both().Zip(rest), static pair => Assert.True(Vector3.Distance(pair.First.LocalPosition, pair.Second) > 0.02f));

        IEnumerable<Transform> Both() => [armed["Pistol"].weaponTransform, armed["Twin pistol"].weaponTransform];
    }

    [Fact]
    public void APairIsDrawnTogetherAndOneHalfGoesOnAlone()
    {
        armed.Own("Pistol", "Rifle", "Twin pistol");
        armed.Draw("Rifle");
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Assert.True(Weapons.usingDualWeapon);
        Assert.True(Game["Game/Players/Player 1/HUD/Weapon/Pair"].IsActive);

        // The left half is the one named second in the call above.
        Weapons.inputDrawLeftWeapon();
        armed.WaitForHands("Twin pistol");
        Assert.False(Weapons.usingDualWeapon);
    }

    [Fact]
    public void WhoAimsBeforeThePairIsThereGetsItAllTheSame()
    {
        armed.Own("Pistol", "Rifle", "Twin pistol");
        armed.TakeUp("Rifle");
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        Game.Run(0.2);
        // A short aim 0.2 seconds after the call falls into the change from rifle to pair. It must
        // not break that off and leave him with the rifle or one half.
        Game.Hold(0.1, KeyCode.Mouse1);
        armed.WaitForHands("Pistol and Twin pistol");
    }

    [Fact]
    public void TheKeyThatDrawsPutsAPairAwayAndDrawsItAgain()
    {
        armed.Own("Pistol", "Twin pistol");
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        Game.Run(0.5);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("Pistol and Twin pistol");
        Assert.True(Weapons.usingDualWeapon);
    }

    /// <summary>Whatever brings weapons back brings back what was there last.</summary>
    [Fact]
    public void AFireButtonDrawsBothAndAFallOnlyWhatWasInTheHands()
    {
        armed.Own("Pistol", "Rifle", "Twin pistol");
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        // No draw key this time: the fire button itself has to bring back both.
        Game.Tap(KeyCode.Mouse0);
        armed.WaitForHands("Pistol and Twin pistol");
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        // The pair was in use earlier, but the rifle is what he holds when he falls, and so what
        // has to return.
        armed.Draw("Rifle");
        armed.Player.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 1f, -3f));
        armed.Game.RunUntil(() => armed.InHands == "", 2);
        // Waits for anything in the hands, not for the rifle by name. A pair that came first would
        // otherwise be passed over if the rifle followed it.
        armed.Game.RunUntil(() => armed.InHands != "", 12);
        Assert.Equal("Rifle", armed.InHands);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoGoesOnWithOneHoldsItWithBothHands(bool right)
    {
        armed.Own("Pistol", "Twin pistol");
        string name = right ? "Pistol" : "Twin pistol";
        armed.TakeUp(name);
        Game.Run(1);
        float usual = MeasureGrip(name);
        // He switches the grip to one hand before he takes the pair. Going on with one half must
        // still bring the left hand back to its place, so neither this nor the pair may leave a
        // trace.
        Weapons.inputSetCurrentWeaponAsOneOrTwoHandsWield();
        Game.Run(1);
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Game.Run(1);
        if (right)
        {
            Weapons.inputDrawRightWeapon();
        }
        else
        {
            Weapons.inputDrawLeftWeapon();
        }

        armed.WaitForHands(name);
        Game.Run(2);
        // The distance may differ by 2 cm from the one at the start: with 0.01 metres then, 0.02
        // passes and 0.3, a hand that hangs free, doesn't.
        Assert.Equal(usual, MeasureGrip(name), 0.02f);
    }

    [Fact]
    public void ANumberKeyLeavesThePairAndComesBackToIt()
    {
        armed.Own("Pistol", "Rifle", "Twin pistol");
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        // The rifle is on key 2. Key 1 belongs to a pistol, and it must bring both since they were
        // last used as a pair.
        Game.Tap(KeyCode.Alpha2);
        armed.WaitForHands("Rifle");
        Game.Tap(KeyCode.Alpha1);
        armed.WaitForHands("Pistol and Twin pistol");
    }

    [Fact]
    public void ThePairStaysInTheHandsAtTheNumberOfEitherHalf()
    {
        armed.Own("Pistol", "Rifle", "Twin pistol");
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Game.Run(0.5);
        foreach (string half in new[] { "Pistol", "Twin pistol" })
        {
            // The digit keys follow one another, so adding the number gives the key: 1 leads to
            // Alpha1.
            Game.Tap(KeyCode.Alpha0 + armed[half].getWeaponSystemKeyNumber());
            Game.Frames(2);
            // Looks after 2 frames for any movement. Waiting for the pair would prove nothing, as
            // it would also pass if the pair were put away and drawn again.
            Assert.False(Weapons.weaponsAreMoving() || Weapons.currentWeaponIsMoving());
        }
    }
}
