/*
 * Plays the `weapons` room with simulated keys and checks how a carried weapon changes its bearer:
 * his hands, his pace, his view, the marks on his screen and what his strikes do. xUnit makes a
 * new instance for each test case, so `armed` is a freshly loaded room each time and Dispose ends
 * it. A test puts a weapon into the hands through ArmedGame, lets game time pass, and then reads
 * the weapon, the manager or the player. Drawing, aiming and running take time, so a value is read
 * after the wait that lets it settle.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What weapons do to whoever carries them, and to the screen before him.</summary>
public sealed class ArmedBodyTests : IDisposable
{
    private const string Sights = "Game/Players/Player 1/HUD/Sights";

    private readonly ArmedGame armed = new();

    private TestGame Game => armed.Game;

    private playerWeaponsManager Weapons => armed.Weapons;

    private IKWeaponSystem Rifle => armed["Rifle"];

    /// <summary>It would hold air.</summary>
    [Fact]
    public void OneHandHangsWhileTheOtherReachesForTheRifle()
    {
        armed.Own("Rifle");
        Game.Run(0.5);
        Transform hand = armed.Player.animator!.Bone(HumanBone.LeftHand)!;
        Vector3 hanging = hand.Position;
        Weapons.selectWeaponByName("Rifle", true);
        // The wait ends as soon as the rifle counts as carried, and the left hand may then be no
        // more than 0.05 from where it hung. After WaitForHands and 0.3 seconds more it must be
        // over 0.2 away, which shows that it did reach out in the end.
        Game.RunUntil(() => Rifle.carrying, 2);
        Assert.InRange(Vector3.Distance(hanging, hand.Position), 0f, 0.05f);
        armed.WaitForHands("Rifle");
        Game.Run(0.3);
        Assert.True(Vector3.Distance(hanging, hand.Position) > 0.2f);
    }

    [Fact]
    public void TheScreenTellsThatAWallIsInTheWay()
    {
        armed.TakeUp("Rifle");
        Weapons.aimCurrentWeapon(true);
        Game.Run(1);
        Assert.Equal((true, false), (Game[$"{Sights}/Cross"].IsActive, Game[$"{Sights}/Blocked"].IsActive));
        // The wall appears while he aims, and the two marks must change places. Once it is
        // destroyed they must change back without a new aim.
        SceneObject wall = Ahead("Wall", 0.8f, new Vector3(4f, 4f, 0.1f));
        Game.Run(0.5);
        Assert.Equal((false, true), (Game[$"{Sights}/Cross"].IsActive, Game[$"{Sights}/Blocked"].IsActive));
        wall.Destroy();
        Game.Run(0.8);
        Assert.Equal((true, false), (Game[$"{Sights}/Cross"].IsActive, Game[$"{Sights}/Blocked"].IsActive));
    }

    [Fact]
    public void AThrownWeaponHurtsWhomItHitsAndADroppedOneDoesNot()
    {
        SceneObject target = Ahead("Target", 2f, new Vector3(1.5f, 2.5f, 0.3f));
        health points = target.Add<health>();
        armed.Own("Rifle", "Launcher");
        armed.TakeUp("Rifle");
        float before = points.healthAmount;
        // A tap on X drops the rifle, and two seconds of holding it throw the launcher. The target
        // stands 2 ahead for both: its health must be exactly the same after the first and lower
        // after the second.
        Game.Tap(KeyCode.X);
        Game.Run(1.5);
        Assert.Equal(before, points.healthAmount);
        armed.TakeUp("Launcher");
        Game.Hold(2, KeyCode.X);
        Game.Run(1);
        Assert.True(points.healthAmount < before);
    }

    [Fact]
    public void APairComesBackAsAPairOnceTheHandsAreFreeAgain()
    {
        armed.Own("Pistol", "Twin pistol", "Rifle");
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        // The hands must be empty at once, without a frame in between. The call that draws again
        // is given no names, so the manager itself has to remember that it was a pair.
        Weapons.checkIfDisableCurrentWeapon();
        Assert.Equal("", armed.InHands);
        Game.Run(0.5);
        Weapons.checkIfDrawSingleOrDualWeapon();
        armed.WaitForHands("Pistol and Twin pistol");
    }

    [Fact]
    public void ATorchShinesOnlyFromTheHands()
    {
        using var lit = new ArmedGame("torch");
        lit.Own("Pistol");
        lit.Draw("Pistol");
        flashlight torch = lit["Pistol"].Object.GetInChildren<flashlight>()!;
        torch.setFlashlightState(true);
        // The torch is switched on once, before the loop, with the pistol in the hands. The first
        // H puts the pistol away and the light must go out; the second draws it and the light must
        // return by itself.
        foreach ((string held, bool shines) in ((string, bool)[])[("", false), ("Pistol", true)])
        {
            lit.Game.Tap(KeyCode.H);
            lit.WaitForHands(held);
            Assert.Equal(shines, torch.mainLight!.IsActive);
        }
    }

    [Fact]
    public void AHeavyWeaponSlowsItsBearerOnlyWhileItIsCarried()
    {
        Game.Tap(KeyCode.V);
        Game.Run(0.5);
        // Taken before the rifle is drawn. The weapon's factor must apply exactly once, so a free
        // pace of 4 would become 2, and putting the rifle away must give back exactly 4.
        float free = armed.Player.noAnimatorWalkMovementSpeed;
        (Rifle.firstPersonWeaponInfo.useNewCarrySpeed, Rifle.firstPersonWeaponInfo.newCarrySpeed) = (true, 0.5f);
        armed.Draw("Rifle");
        Assert.Equal(free * 0.5f, armed.Player.noAnimatorWalkMovementSpeed);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        Assert.Equal(free, armed.Player.noAnimatorWalkMovementSpeed);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoAimsSlowlyIsQuickAgainAfterwards(bool firstPerson)
    {
        if (firstPerson)
        {
            Game.Tap(KeyCode.V);
            Game.Run(0.5);
        }

        foreach (IKWeaponSystem.IKWeaponInfo view in new[] { Rifle.firstPersonWeaponInfo, Rifle.thirdPersonWeaponInfo })
        {
            (view.useNewAimSpeed, view.newAimSpeed) = (true, 0.5f);
        }

        armed.Draw("Rifle");
        Game.Run(1);
        // Measured with the rifle drawn but not aimed, so that the factor of 0.5 is that of the
        // aim alone.
        float free = Pace();
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(1);
        Assert.Equal(free * 0.5f, Pace());
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(0.5);
        Assert.Equal(free, Pace());

        float Pace() => firstPerson ? armed.Player.noAnimatorWalkMovementSpeed : armed.Player.walkSpeed;
    }

    /// <summary>Whatever ends it: an aim, or hands that are needed for something else.</summary>
    [Fact]
    public void ARunWidensTheViewOnlyWhileItLasts()
    {
        IKWeaponSystem.IKWeaponInfo view = Rifle.firstPersonWeaponInfo;
        (view.useNewFovOnRun, view.newFovOnRun, view.changeFovSpeed) = (true, 75f, 100f);
        Game.Tap(KeyCode.V);
        armed.Draw("Rifle");
        Game.Run(1);
        playerCamera camera = armed.Weapons.playerCameraManager!;
        float usual = camera.getMainCameraCurrentFov();
        // Run leaves its keys pressed, so the aim and, in the second round, the loss of the weapon
        // come in the middle of a run. Stand then releases the keys, and both the view and the
        // flag must be back.
        Run();
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(0.5);
        Stand();
        Run();
        armed.Weapons.checkIfDisableCurrentWeapon();
        Stand();

        void Run()
        {
            Game.Scene.Input.Press(KeyCode.W);
            Game.Scene.Input.Press(KeyCode.LeftShift);
            Game.Run(1);
            Assert.Equal(75f, camera.getMainCameraCurrentFov());
        }

        void Stand()
        {
            Game.Scene.Input.ReleaseAll();
            Game.Run(1);
            Assert.Equal((usual, false), (camera.getMainCameraCurrentFov(), armed.Weapons.playerRunningWithNewFov));
        }
    }

    [Fact]
    public void WhoFiresAtTheLandingHoldsTheWeaponAsEverAfterwards()
    {
        Game.Tap(KeyCode.V);
        armed.Draw("Rifle");
        Game.Run(0.5);
        Game.Tap(KeyCode.Space);
        Game.Run(0.2);
        // He has had 0.2 seconds to leave the ground, so this stops at the landing, while the jump
        // still counts as in process. The shot follows three frames later, and a run must still
        // bring the rifle to its run position.
        Game.RunUntil(() => Rifle.jumpingOnProcess && armed.Player.playerOnGround, 3);
        Game.Frames(3);
        Game.Hold(0.1, KeyCode.Mouse0);
        Game.Run(1);
        Game.Hold(1, KeyCode.W, KeyCode.LeftShift);
        Assert.True(Rifle.weaponInRunPosition);
    }

    [Fact]
    public void WhoRunsHoldsTheWeaponAcrossTheBody()
    {
        Game.Tap(KeyCode.V);
        armed.Draw("Rifle");
        Game.Run(0.5);
        Game.Scene.Input.Press(KeyCode.W);
        Game.Run(0.7);
        Assert.False(Rifle.weaponInRunPosition);
        Game.Scene.Input.Press(KeyCode.LeftShift);
        Game.Run(1);
        Assert.Equal(0f,
            Vector3.Distance(Rifle.firstPersonWeaponInfo.runPosition!.LocalPosition, Rifle.weaponTransform.LocalPosition), 0.001f);
        Game.Scene.Input.ReleaseAll();
        Game.Run(1);
        Assert.False(Rifle.weaponInRunPosition);
    }

    [Fact]
    public void AStrikePushesWhatItHitsAndSoundsLikeIt()
    {
        armed.TakeUp("Rifle");
        Weapons.useMeleeAttack();
        Game.Run(0.3);
        Assert.Equal((true, false), (Hears("blade-swing"), Hears("hit-stone")));
        Game.Run(1);
        SceneObject crate = Ahead("Crate", 1f, new Vector3(0.6f, 0.6f, 0.4f));
        Rigidbody body = crate.Add<Rigidbody>();
        // Without gravity the crate doesn't fall before the blow, so its speed along the player's
        // forward direction comes from the strike.
        body.UseGravity = false;
        Game.Frames(1);
        Weapons.useMeleeAttack();
        Game.Run(0.4);
        Assert.True(Vector3.Dot(body.Velocity, armed.Player.Transform.Forward) > 1f);
        Assert.True(Hears("hit-stone"));

        bool Hears(string sound) => Game.Scene.Audio.Voices.Any(voice => voice.Clip.Name.StartsWith(sound));
    }

    /// <summary>Whoever carries a weapon without aiming stands as he came, perhaps with a guard beside him.</summary>
    [Fact]
    public void AStrikeGoesWhereThePlayerLooks()
    {
        armed.TakeUp("Rifle");
        health points = Ahead("Target", 1f, new Vector3(0.6f, 2f, 0.2f)).Add<health>();
        // The target was placed ahead before this turn, and only the player's own transform turns,
        // so his body now faces 80 degrees past it. A strike along the body would pass about 0.98
        // beside the middle of a target that reaches 0.3 to each side.
        armed.Player.Transform.Turn(Vector3.UnitY, 80f);
        Game.Frames(2);
        float before = points.healthAmount;
        Game.Tap(KeyCode.F);
        Game.Run(1);
        Assert.True(points.healthAmount < before);
    }

    [Fact]
    public void TheHeadLooksAlongTheAimedWeaponIfTheWeaponWantsThat()
    {
        IKSystem hands = armed.Player.Get<IKSystem>()!;
        (Rifle.headLookWhenAiming, Rifle.headLookSpeed, Rifle.headLookTarget) = (true, 4f, Ahead("Far", 10f, Vector3.One).Transform);
        armed.TakeUp("Rifle");
        Assert.Equal(0f, hands.currentHeadWeight);
        Weapons.aimCurrentWeapon(true);
        Game.Run(0.6);
        Assert.Equal(1f, hands.currentHeadWeight);
        Weapons.aimCurrentWeapon(false);
        Game.Run(0.6);
        Assert.Equal(0f, hands.currentHeadWeight);
    }

    [Fact]
    public void AnUnusedWeaponIsPutAway()
    {
        (Weapons.keepWeaponAfterDelayThirdPerson, Weapons.keepWeaponDelay) = (true, 2f);
        armed.TakeUp("Pistol");
        Game.Run(1);
        Game.Hold(0.3, KeyCode.Mouse0);
        // The shot has to start the delay of 2 seconds anew. Counted from the draw, at least 1 +
        // 0.3 + 1.4 = 2.7 seconds have passed and the pistol would be gone; counted from the shot
        // it is 1.4, and 3.9 after the next wait.
        Game.Run(1.4);
        Assert.Equal("Pistol", armed.InHands);
        Game.Run(2.5);
        Assert.Equal("", armed.InHands);
    }

    public void Dispose() => armed.Dispose();

    /// <summary>
    /// Puts a box before the player, with its middle 1.2 above his position. The direction is that
    /// of the moment of the call, so whoever turns him later leaves the thing where it was.
    /// </summary>
    private SceneObject Ahead(string name, float distance, Vector3 size)
    {
        Transform body = armed.Player.Transform;
        SceneObject thing = Game.Scene.Create(name, body.Position + (body.Forward * distance) + (Vector3.UnitY * 1.2f));
        thing.Add<BoxCollider>().Size = size;
        return thing;
    }
}
