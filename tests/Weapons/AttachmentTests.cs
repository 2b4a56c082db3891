/*
 * Mounts parts on the rifle of the `attachments` room, takes them off again, and checks what that
 * does to the weapon, the camera, the screen and the menu. A part gets onto the rifle by a find
 * through pickupAttachment, by Press, which hands a slot's button to the attachment system without
 * opening the menu, or by real input after Open. Part then finds the objects below the rifle by
 * their path, and Attachments holds the places with the part chosen for each. The room in `armed`
 * is loaded anew for each test case; a few tests load another one of their own.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class AttachmentTests : IDisposable
{
    private readonly ArmedGame armed = new("attachments");

    private TestGame Game => armed.Game;

    /// <summary>
    /// This is the part that shoots and carries attachments. The IKWeaponSystem around it, which
    /// knows hands and movement, is `armed["Rifle"]`.
    /// </summary>
    private playerWeaponSystem Rifle => armed["Rifle"].getWeaponSystemManager()!;

    private weaponAttachmentSystem Attachments => Rifle.Get<weaponAttachmentSystem>()!;

    private Transform Camera => Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getMainCamera()!.Transform;

    public void Dispose() => armed.Dispose();

    [Fact]
    public void AFoundScopeTakesThePlaceOfTheIronSightsAndIsFoundOnlyOnce()
    {
        Assert.True(Rifle.usingSight);
        // Emptying the place brings the iron sights back, and they don't count as a sight. The
        // find below has to mount the scope at once, without the menu, and hide them again.
        Press("None", "Sight");
        Assert.True(Part("Model/Body/Iron Sights").IsActive);
        Assert.False(Rifle.usingSight);

        Assert.True(armed.Weapons.pickupAttachment("Rifle", "Scope"));
        Assert.True(Part("Scope").IsActive);
        Assert.False(Part("Model/Body/Iron Sights").IsActive);
        Assert.True(Rifle.usingSight);
        Assert.False(armed.Weapons.pickupAttachment("Rifle", "Scope"));
        Assert.False(armed.Weapons.pickupAttachment("Pistol", "Scope"));
    }

    /// <summary>One press never does both.</summary>
    [Fact]
    public void OneKeyIsForTheLauncherWhileItIsAimedAndElseForTheLamp()
    {
        Press("Launcher", "Below");
        Press("Torch", "Side");
        armed.TakeUp("Rifle");
        Game.Tap(KeyCode.V);
        Game.Run(1);
        flashlight lamp = Part("Torch").Get<flashlight>()!;
        weaponSystem launcher = Part("Under launcher").Get<weaponSystem>()!;
        // Both parts listen to K. Not aimed, the press must light the lamp and leave the launcher
        // its one round; aimed, it must fire that round and leave the lamp on. A key that did both
        // would give (true, 0) here and (false, 0) below.
        Game.Tap(KeyCode.K);
        Game.Run(0.2);
        Assert.Equal((true, 1), (lamp.isActivated, launcher.weaponSettings.clipSize));
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.RunUntil(() => armed.Weapons.aimingInFirstPerson, 2);
        Game.Run(0.3);
        Game.Tap(KeyCode.K);
        Game.Frames(2);
        Assert.Equal((true, 0), (lamp.isActivated, launcher.weaponSettings.clipSize));
    }

    /// <summary>They go below the barrel as well as into a launcher of its own.</summary>
    [Fact]
    public void FoundGrenadesFitWhatIsMountedBelowTheBarrelToo()
    {
        armed.Weapons.pickupAttachment("Rifle", "Launcher");
        Game.Run(0.2);
        weaponSystem launcher = Part("Under launcher").Get<weaponSystem>()!;
        int before = launcher.weaponSettings.remainAmmo;
        // The copied pickup lies where the player stands and is renamed to hold rounds for the
        // launcher. All 24 have to arrive in the reserve, none in the clip.
        Game.Scene.Copy(Game.Scene.Templates.Find("ammo-pickup")!, armed.Player.Transform.Position, Quaternion.Identity)
            .Get<pickUpObject>()!.secondaryString = "Launcher";
        Game.Run(2);
        Assert.Equal(before + 24, launcher.weaponSettings.remainAmmo);
    }

    /// <summary>There is one of each in a level, as of weapons.</summary>
    [Fact]
    public void WhatOneFindsForHisWeaponFitsThatOfHisFriend()
    {
        using TestGame party = Party.OfTwo("attachments", new Vector3(0f, 0f, 0f), new Vector3(3f, 0f, 0f));
        List<pickUpObject> found = [];
        party.Scene.FindAll(found);
        pickUpObject scope = found.Find(static pickup => pickup.tertiaryString == "Scope")!;
        // Only the first player goes to the scope. The second one's rifle must have it enabled all
        // the same, and the message must appear on both screens.
        party["Game/Players/Player 1/Character"].Transform.Position = scope.Transform.Position;
        party.Run(1);
        party.Tap(KeyCode.E);
        party.Run(1);
        playerWeaponsManager friend = party.Get<playerWeaponsManager>("Game/Players/Player 2/Character");
        Assert.Contains(
            friend.getIKWeaponSystem("Rifle")!.getWeaponAttachmentSystem()!.attachmentInfoList[0].attachmentPlaceInfoList,
            static info => info is { Name: "Scope", attachmentEnabled: true });
        foreach (int reader in new[] { 1, 2 })
        {
            List<Text> lines = [];
            party[$"Game/Players/Player {reader}/HUD/Corner/Received"].GetInChildren(lines);
            Assert.Contains(lines, static line => line.Value == "Scope fitted");
        }
    }

    /// <summary>As far across the picture as without, more or less: a hand that hits near targets hits far ones.</summary>
    [Fact]
    public void ThroughTheScopeTheViewTurnsSlowerAndAfterwardsAsUsual()
    {
        armed.Weapons.pickupAttachment("Rifle", "Scope");
        armed.TakeUp("Rifle");
        Game.Tap(KeyCode.V);
        Game.Run(1);
        playerCamera turning = Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        float usual = turning.firstPersonHorizontalRotationSpeed;
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.RunUntil(() => armed.Weapons.aimingInFirstPerson, 2);
        Game.Run(0.2);
        // With a usual speed of 4, the speed through the scope has to lie between 0.6 and 1.4.
        // Afterwards it must be exactly 4 again, so nothing may be left over from the aim.
        Assert.InRange(turning.firstPersonHorizontalRotationSpeed, usual * 0.15f, usual * 0.35f);
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(0.5);
        Assert.Equal(usual, turning.firstPersonHorizontalRotationSpeed);
    }

    /// <summary>Through a sight one sees its dot alone; in third person a weapon's own mark changes while it aims.</summary>
    [Fact]
    public void TheMarkOnTheScreenFollowsTheAim()
    {
        armed.TakeUp("Rifle");
        playerWeaponSystem.weaponInfo settings = Rifle.weaponSettings;
        Texture? usual = Texture.Find(Game.Scene, "aim-throw"), aimed = Texture.Find(Game.Scene, "aim-lock");
        (settings.useCustomReticle, settings.useAimCustomReticle, settings.regularCustomReticle,
            settings.aimCustomReticle) = (true, true, usual, aimed);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.RunUntil(() => armed.Weapons.isAimingWeapons(), 2);
        RawImage mark = armed.Weapons.weaponCustomReticle!.Get<RawImage>()!;
        Assert.True(mark.Object.IsActive);
        Assert.Same(aimed, mark.Texture);
        Game.Scene.Input.Release(KeyCode.Mouse1);

        // The rest is about the ordinary cursor, so the weapon's own mark is turned off before the
        // view changes.
        settings.useCustomReticle = false;
        Game.Run(0.5);
        Game.Tap(KeyCode.V);
        Game.Run(1);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.RunUntil(() => armed.Weapons.aimingInFirstPerson, 2);
        Assert.False(armed.Weapons.weaponCursorAimingInFirstPerson!.IsActive);
        // The aim is still held when the sight comes off. The cursor is then asked for again, and
        // without a sight it must show.
        Press("None", "Sight");
        armed.Weapons.enableOrDisableWeaponCursor(true);
        Assert.True(armed.Weapons.weaponCursorAimingInFirstPerson.IsActive);
    }

    [Fact]
    public void WalkingOverAScopeMountsItAndASecondOneStays()
    {
        armed.Player.Transform.Position = new Vector3(-2f, 0f, 0f);
        Game.RunUntil(() => Part("Scope").IsActive, 1);
        // The path is looked up in the whole scene, where the pickup lay, and not below the rifle,
        // where the mounted scope now is.
        Assert.Null(Game.Scene.FindPath("Scope"));
        armed.Player.Transform.Position = new Vector3(-4f, 0f, 0f);
        // The second scope has to be refused with a message on the screen, and must still lie
        // there afterwards.
        Game.RunUntil(() => Game["Game/Players/Player 1/HUD/Weapon Message"].IsActive, 1);
        Assert.NotNull(Game.Scene.FindPath("Scope 2"));
    }

    [Fact]
    public void ASilencedShotSoundsSoft()
    {
        Attachments.enableAllAttachments();
        Assert.True(Rifle.silencerActive);
        armed.TakeUp("Rifle");
        Game.Tap(KeyCode.Mouse0);
        // The wait is the check: the silenced clip has to be among the playing voices within a
        // second after the shot.
        Game.RunUntil(() => Game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name == "shot-silenced"), atMost: 1);
    }

    [Fact]
    public void WhatIsTakenOffTakesItsEffectAlong()
    {
        Attachments.enableAllAttachments();
        // Each of these replaces what enableAllAttachments chose for its place. The long magazine
        // raises the clip from 30 to 50 and the grip ends the spread, while the silencer at the
        // muzzle must stay untouched.
        Press("Long", "Magazine");
        Press("Grip", "Below");
        Assert.True(Rifle.silencerActive);
        Assert.Equal(50, Rifle.weaponSettings.ammoPerClip);
        Assert.False(Rifle.weaponSettings.useProjectileSpread);
        foreach (string place in (string[])["Muzzle", "Magazine", "Below"])
        {
            Press("None", place);
        }

        Assert.False(Rifle.silencerActive);
        Assert.Equal(30, Rifle.weaponSettings.ammoPerClip);
        Assert.True(Rifle.weaponSettings.useProjectileSpread);
    }

    /// <summary>What was never mounted, or is taken off elsewhere, takes nothing back but its own.</summary>
    [Fact]
    public void AnAttachmentKeepsItsEffectWhateverHappensInOtherPlaces()
    {
        Attachments.enableAllAttachments();
        int muzzle = Attachments.attachmentInfoList.FindIndex(static place => place.Name == "Muzzle");
        // The first part of the muzzle makes the ammunition explosive, and isExplosive is the
        // effect that has to survive all that follows.
        Attachments.attachmentInfoList[muzzle].attachmentPlaceInfoList[0].activateEvent.Add(() => Rifle.setExplosiveAmmoState(true));
        foreach (weaponAttachmentSystem.attachmentPlace place in Attachments.attachmentInfoList.Where((_, index) => index != muzzle))
        {
            // Each other place gets a part that is never mounted but has a deactivateEvent that
            // resets ammunition. Whatever happens in those places, that reset must not cost the
            // muzzle its effect.
            weaponAttachmentSystem.attachmentInfo darts = new() { Name = "Darts", onlyEnabledWhileCarrying = true };
            darts.activateEvent.Add(() => Rifle.setSedateAmmoState(true));
            darts.deactivateEvent.Add(Rifle.setOriginalSedateAmmoState);
            place.attachmentPlaceInfoList.Add(darts);
        }

        // Applied again after the lists have been changed, so that the event added to the muzzle
        // takes part in the initial state.
        Attachments.setAttachmentInitialState();
        Assert.True(Rifle.weaponSettings.isExplosive, "at the start");
        Press("Grip", "Below");
        Assert.True(Rifle.weaponSettings.isExplosive, "another is mounted");
        Press("None", "Below");
        Assert.True(Rifle.weaponSettings.isExplosive, "another is taken off");
        // The added parts are meant to be enabled only while the weapon is carried, so drawing it
        // and putting it away is one more occasion on which their events could interfere.
        armed.TakeUp("Rifle");
        armed.Weapons.drawOrKeepWeapon(false);
        armed.WaitForHands("");
        Assert.True(Rifle.weaponSettings.isExplosive, "it is put away");
    }

    [Fact]
    public void ANumberGoesThroughWhatIsOwnedAndOnToNothing()
    {
        Open();
        List<string> mounted = [];
        for (int press = 0; press < 4; press++)
        {
            // The key 3 belongs to the third place, which has index 2. Each press goes one owned
            // part further, and after the last one comes nothing, so the fourth press is back at
            // the laser.
            Game.Tap(KeyCode.Alpha3);
            Game.Frames(1);
            mounted.Add(Attachments.attachmentInfoList[2].chosen?.Name ?? "nothing");
        }

        Assert.Equal(["Laser", "Torch", "nothing", "Laser"], mounted);

        // The scope isn't owned yet.
        Game.Tap(KeyCode.Alpha1);
        Assert.Null(Attachments.attachmentInfoList[0].chosen);
    }

    [Fact]
    public void AClickMountsAndEachDescriptionShowsUnderThePointer()
    {
        Open();
        string slot = Slot("Torch", "Side").Object.Path;
        // The pointer only rests on the slot at first, and the description of the torch must
        // already show. The part is mounted by the click below.
        Hand.Move(Game, Hand.Middle(Game, slot));
        Game.Frames(2);
        Assert.Contains(
            "dark", Game.Get<Text>("Game/Players/Player 1/HUD/Weapon Attachments/Description/Words").Value, StringComparison.Ordinal);
        Hand.Click(Game, slot);
        Assert.True(Part("Torch").IsActive);
    }

    /// <summary>
    /// KeyCode.None stands for an end without a key: the player dies while the menu is open. The
    /// two others close it by hand.
    /// </summary>
    [Theory]
    [InlineData(KeyCode.U)]
    [InlineData(KeyCode.Escape)]
    [InlineData(KeyCode.None)]
    public void HoweverTheMenuEndsThePlayerWalksAndLooksAgain(KeyCode key)
    {
        // Taken before the menu moves the camera to the weapon, and compared exactly once it has
        // closed.
        Vector3 home = Camera.LocalPosition;
        Open();
        Assert.InRange(Vector3.Distance(Camera.Position, Rifle.Transform.Position), 0f, 1.5f);
        Vector3 place = armed.Player.Transform.Position;
        // With the menu open, the key for walking must not move him at all. The same half second
        // has to move him again at the end, which also shows that the first check wasn't empty.
        Game.Hold(0.5, KeyCode.W);
        Assert.Equal(place, armed.Player.Transform.Position);

        if (key == KeyCode.None)
        {
            armed.Weapons.setDeadState(true);
            Game.Run(0.5);
            armed.Weapons.setDeadState(false);
        }
        else
        {
            Game.Tap(key);
        }

        Game.Run(0.5);
        Assert.False(armed.Weapons.editingWeaponAttachments);
        Assert.False(Game.Get<menuPause>("Game/Players/Player 1/HUD").playerMenuActive);
        Assert.False(Game.Scene.Input.Cursor.IsVisible);
        Assert.Equal(home, Camera.LocalPosition);
        Game.Hold(0.5, KeyCode.W);
        Assert.NotEqual(place, armed.Player.Transform.Position);
    }

    /// <summary>Also at once, as by a fall. Nobody falls who looks through his own eyes.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void HoweverTheMenuEndsTheHandsHoldTheWeaponAsBefore(bool inFirstPerson, bool byFall)
    {
        armed.TakeUp("Rifle");
        if (inFirstPerson)
        {
            Game.Tap(KeyCode.V);
            Game.Run(1);
        }

        Game.Tap(KeyCode.U);
        Game.Run(1.5);
        Assert.True(armed.Weapons.editingWeaponAttachments);
        // The places of the third person are used in both views, since the menu shows the weapon
        // from outside even if he came from first person.
        IKWeaponSystem.IKWeaponInfo places = armed["Rifle"].thirdPersonWeaponInfo;
        Transform hand = places.leftHandMesh!.Transform;
        Assert.True(Vector3.Distance(hand.Position, places.leftHandParent!.Position) > 0.4f, "it covers what he wants to change");
        if (byFall)
        {
            Game.Get<ragdollActivator>("Game/Players/Player 1/Character").damageToFall();
            // The fall has to take the rifle out of his hands first. Without this wait the next
            // one could end at once, with the rifle still in them from before.
            Game.RunUntil(() => armed.InHands == "", 2);
            Game.RunUntil(() => armed.InHands == "Rifle", 12);
        }
        else
        {
            Game.Tap(KeyCode.Escape);
        }

        Game.Run(2);
        WeaponPlaces.Check(armed.Weapons);
        // The hand is a child of its place on the weapon, so a local position of zero means that
        // it lies exactly where it belongs.
        Assert.Equal(0f, hand.LocalPosition.Length(), 0.01f);
    }

    /// <summary>Else one couldn't look through a sight. Beams lie in the world, whoever sends them.</summary>
    [Fact]
    public void TheCameraThatDrawsTheWeaponDrawsWhatIsMountedToo()
    {
        armed.TakeUp("Rifle");
        Press("Laser", "Side");
        // V changes the view each time, from the third person he starts in, so first person comes
        // first.
        foreach (bool inFirstPerson in (bool[])[true, false])
        {
            Game.Tap(KeyCode.V);
            Game.Run(1.5);
            // The model's layer depends on the view. The red dot and the body of the laser have to
            // follow it, while the beam stays on layer 0 in both.
            int layer = Part("Model").Layer;
            Assert.Equal(inFirstPerson, armed.Weapons.weaponsCamera!.Layers.Contains(layer));
            Assert.Equal((layer, layer), (Part("Red Dot").Layer, Part("Laser sight/Model").Layer));
            Assert.Equal(0, Part("Laser sight/Beam").Layer);
        }
    }

    /// <summary>Else it would hang alone in the air, also if it is found just then.</summary>
    [Fact]
    public void WhatIsMountedHidesWithTheWeapon()
    {
        armed.Own("Rifle");
        // The renderers are collected once, the scope's among them although it isn't mounted yet.
        // Its Enabled is the renderer's own switch and is true even while its object is inactive,
        // which is why the first expectation is true for both.
        MeshRenderer[] mounted = [Model("Red Dot"), Model("Scope")];
        Expect(redDot: true, scope: true);
        // Hiding the character hides the mounted dot but leaves the unmounted scope alone. The
        // scope found next is mounted on a hidden weapon and has to be switched off in that
        // moment.
        armed.Player.setCharacterMeshGameObjectState(false);
        Expect(redDot: false, scope: true);
        Assert.True(armed.Weapons.pickupAttachment("Rifle", "Scope"));
        Expect(redDot: false, scope: false);
        armed.Player.setCharacterMeshGameObjectState(true);
        Assert.True(mounted[1].Enabled);

        // In first person a weapon that is put away isn't seen, so the scope must vanish with it
        // and return when the rifle is drawn.
        Game.Tap(KeyCode.V);
        Game.Run(0.5);
        Assert.False(mounted[1].Enabled);
        armed.Draw("Rifle");
        Assert.True(mounted[1].Enabled);

        MeshRenderer Model(string name)
        {
            List<MeshRenderer> models = [];
            Part(name).GetInChildren(models, includeInactive: true);
            return Assert.Single(models);
        }

        void Expect(bool redDot, bool scope) => Assert.Equal((redDot, scope), (mounted[0].Enabled, mounted[1].Enabled));
    }

    [Fact]
    public void AGamepadOpensTheMenuMountsAndLeaves()
    {
        Game.Scene.Input.PlugGamepad(1, "Pad");
        armed.TakeUp("Rifle");
        // The menu opens by a pair of controls: the button is held while the right trigger is
        // pushed, and is let go afterwards.
        Game.Scene.Input.Press(KeyCode.Gamepad1Button6);
        Game.Frames(2);
        Push(GamepadAxis.RightTrigger, 1f);
        Game.Scene.Input.Release(KeyCode.Gamepad1Button6);
        Game.RunUntil(() => Attachments.currentWeaponAttachmentsMenu is { IsActive: true }, 2);
        Button torch = Slot("Torch", "Side");
        Push(GamepadAxis.DPadY, 1f);
        // The focus is set directly, so that the test doesn't depend on which slot the step on the
        // D-pad reaches.
        Game.Scene.Interface.Focus(torch);
        Game.Tap(KeyCode.Gamepad1Button0);
        Game.Frames(2);
        Assert.True(Part("Torch").IsActive);
        Game.Tap(KeyCode.Gamepad1Button1);
        Game.Run(0.5);
        Assert.False(Attachments.editingAttachments);
        // The button that leaves the menu must not make him crouch as well.
        Assert.False(armed.Player.crouching);

        // Moves an axis and lets it return, with two frames for each, so that it works like a tap
        // and the next push starts from zero.
        void Push(GamepadAxis axis, float way)
        {
            Game.Scene.Input.MoveGamepad(1, axis, way);
            Game.Frames(2);
            Game.Scene.Input.MoveGamepad(1, axis, 0f);
            Game.Frames(2);
        }
    }

    [Fact]
    public void AMountedLauncherFiresItsOwnRoundAndReloads()
    {
        armed.TakeUp("Rifle");
        Press("Launcher", "Below");
        Text rounds = Game.Get<Text>("Game/Players/Player 1/HUD/Weapon/Attachment/Rounds");
        Assert.True(rounds.Object.IsActive);
        Assert.Equal("1", rounds.Value);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        // The aim has to be finished before AimAt turns the view to the guard's chest, otherwise
        // the shot could leave a weapon that is still on its way.
        Game.RunUntil(() => armed.Weapons.aimingInThirdPerson && !armed["Rifle"].moving, 3);
        armed.AimAt("Guard");
        Game.Tap(KeyCode.K);
        Game.Frames(2);
        Assert.Equal("0", rounds.Value);
        Game.RunUntil(() => Game.Get<health>("Guard").healthAmount < 100f, 4);
        Game.RunUntil(() => rounds.Value == "1", 3);
        // The launcher has fired and reloaded from its own rounds; the rifle's clip must still be
        // full.
        Assert.Equal(30, Rifle.weaponSettings.clipSize);

        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(1);
        weaponSystem launcher = Part("Under launcher").Get<weaponSystem>()!;
        // The first H puts the rifle away and the second draws it again. The launcher and its line
        // on the screen have to follow both times.
        foreach (bool isDrawn in (bool[])[false, true])
        {
            Game.Tap(KeyCode.H);
            Game.Run(2.5);
            Assert.Equal((isDrawn, isDrawn), (launcher.usingWeapon, rounds.Object.IsActive));
        }
    }

    [Fact]
    public void AnAutomaticMountedWeaponFiresAsLongAsItsTriggerIsHeld()
    {
        armed.TakeUp("Rifle");
        Press("Launcher", "Below");
        weaponSystem launcher = Part("Under launcher").Get<weaponSystem>()!;
        (launcher.weaponSettings.automatic, launcher.weaponSettings.clipSize, launcher.weaponSettings.fireRate) = (true, 5, 0.2f);
        weaponAttachmentSystem.attachmentInfo info = Attachments.attachmentInfoList.Find(static place => place.Name == "Below")!.chosen!;
        info.useEventOnPress = true;
        // The press itself now asks for a shot too, besides the held trigger. That must not cost a
        // fourth round.
        info.eventOnPress.Add(launcher.inputShootWeaponOnPress);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.RunUntil(() => armed.Weapons.aimingInThirdPerson && !armed["Rifle"].moving, 3);
        Game.Hold(0.5, KeyCode.K);
        Assert.Equal(2, launcher.getWeaponClipSize());
        // A launcher is a weapon of its own, and it must not go on counting as carried once the
        // rifle is put away.
        armed.Weapons.drawOrKeepWeapon(false);
        Game.Frames(2);
        Assert.False(launcher.Get<playerWeaponSystem>()!.carryingWeapon());
    }

    [Fact]
    public void TheMenuCanShowTheWeaponInFirstPersonAndGivesTheViewBack()
    {
        // He starts in third person, so the menu itself has to change the view, and closing it has
        // to change it back.
        armed.Weapons.setFirstPersonForAttachmentEditor = true;
        Open();
        Game.Run(1);
        Assert.Equal((true, true), (armed.Weapons.editingWeaponAttachments, armed.Weapons.isFirstPersonActive()));
        Game.Tap(KeyCode.U);
        Game.Run(1);
        Assert.Equal((false, false), (armed.Weapons.editingWeaponAttachments, armed.Weapons.isFirstPersonActive()));
    }

    /// <summary>Ahead his arm would reach into it, and on his left the camera would stand in it.</summary>
    [Theory]
    [InlineData(0f, 0.55f, true)]
    [InlineData(-0.6f, 0f, true)]
    [InlineData(0f, -0.6f, false)]
    public void BesideAWallTheMenuShowsTheWeaponBeforeHisEyes(float right, float ahead, bool isFirstPerson)
    {
        Transform bearer = armed.Player.Transform;
        // The wall is thin along the direction in which it stands from him: before or behind him
        // along Z, beside him along X. The one behind him is in nobody's way, so there the view
        // stays in third person.
        Vector3 size = right == 0f ? new Vector3(6f, 3f, 0.1f) : new Vector3(0.1f, 3f, 6f);
        Game.Scene.Wall(bearer.ToWorldPoint(new Vector3(right, 1.5f, ahead)), size);
        Open();
        Game.Run(1);
        Assert.Equal((true, isFirstPerson), (armed.Weapons.editingWeaponAttachments, armed.Weapons.isFirstPersonActive()));
        Game.Tap(KeyCode.U);
        Game.Run(1);
        Assert.Equal((false, false), (armed.Weapons.editingWeaponAttachments, armed.Weapons.isFirstPersonActive()));
    }

    /// <summary>Also a rifle that hangs in one hand alone.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheMenuShowsTheWeaponFromItsSide(bool inOneHand)
    {
        armed.TakeUp("Rifle");
        if (inOneHand)
        {
            armed.Weapons.inputSetCurrentWeaponAsOneOrTwoHandsWield();
            Game.Run(1);
        }

        Open();
        Game.Run(1);
        // Seen from the side, the camera's right runs along the barrel, so the product is close to
        // 1 or -1. The absolute value accepts either side.
        Assert.Equal(1f, MathF.Abs(Vector3.Dot(Camera.Right, Rifle.Transform.Forward)), 0.1f);
        armed.Weapons.cancelEditingWeaponAttachments();
        Attachments.cancelWeaponAttachmentEditor();
        Game.Run(1);
        // The menu may change the grip while it is open, but afterwards the rifle must be held in
        // as many hands as before.
        Assert.Equal(inOneHand, armed["Rifle"].usingWeaponAsOneHandWield);
    }

    [Fact]
    public void WhatIsFoundAndNotMountedAtOnceCanBeMountedInTheMenu()
    {
        // The room `weapons` is used here, where the rifle has no owned part to begin with and its
        // menu can't be opened.
        using var other = new ArmedGame();
        weaponAttachmentSystem places = other["Rifle"].getWeaponSystemManager()!.Get<weaponAttachmentSystem>()!;
        // With this off, a find is only owned and not mounted. That alone must be enough to make
        // the menu worth opening.
        places.setPickedAttachments = false;
        Assert.False(places.canBeOpened());
        Assert.True(places.pickupAttachment("Scope"));
        Assert.True(places.canBeOpened());
    }

    /// <summary>Other than a launcher in his hands.</summary>
    [Fact]
    public void AMountedLauncherSparesItsBearer()
    {
        armed.TakeUp("Rifle");
        Press("Launcher", "Below");
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.RunUntil(() => armed.Weapons.aimingInThirdPerson && !armed["Rifle"].moving, 3);
        // The wall stands only 2.5 before him and has health of its own, so its loss tells when
        // the round has struck. At that moment the bearer must still have all of his.
        SceneObject wall = Game.Scene.Create(
            "Wall", armed.Player.Transform.Position + (armed.Player.Transform.Forward * 2.5f) + Vector3.UnitY);
        wall.Add<BoxCollider>(static box => box.Size = new Vector3(4f, 4f, 4f) with { Z = 0.3f });
        health beside = wall.Add<health>();
        Game.Tap(KeyCode.K);
        Game.RunUntil(() => beside.healthAmount < 100f, 4);
        Assert.Equal(100f, armed.Player.Get<health>()!.healthAmount);
    }

    [Fact]
    public void AQuickReloadOfAMountedLauncherIsQuickOnce()
    {
        armed.TakeUp("Rifle");
        Press("Launcher", "Below");
        Game.Run(0.2);
        weaponSystem launcher = Part("Under launcher").Get<weaponSystem>()!;
        // The order matters: the short reload comes first and must fill the clip within 0.4
        // seconds. The ordinary one after it must not inherit the 0.1 seconds, so its clip is
        // still empty after the same time.
        foreach ((float seconds, bool isLoaded) in (ReadOnlySpan<(float, bool)>)[(0.1f, true), (0f, false)])
        {
            launcher.weaponSettings.clipSize = 0;
            if (seconds > 0f)
            {
                launcher.reloadWeapon(seconds);
            }
            else
            {
                launcher.manualReload();
            }

            Game.Run(0.4);
            Assert.Equal(isLoaded, launcher.remainAmmoInClip());
        }
    }

    /// <summary>He begins so, and is shown from outside before his first picture.</summary>
    [Fact]
    public void WhoLastPlayedInFirstPersonSeesThePartsFromTheSide()
    {
        Game.Tap(KeyCode.V);
        Game.Run(0.5);
        Game.Scene.LoadLevel("side-view");
        // The objects are looked up after the new level has loaded, and the dot is marked as owned
        // and mounted before its first frame runs.
        SceneObject rifle = Game["Player/Character/Body/Root/Hips/Spine/Chest/Weapons/Rifle"];
        rifle.Get<IKWeaponSystem>()!.weaponEnabled = true;
        weaponAttachmentSystem parts = rifle.Find("Gun")!.Get<weaponAttachmentSystem>()!;
        weaponAttachmentSystem.attachmentInfo dot = parts.attachmentInfoList.Find(static place => place.Name == "Sight")!
            .attachmentPlaceInfoList.Find(static part => part.Name == "Red Dot")!;
        (dot.attachmentEnabled, dot.attachmentActive) = (true, true);
        Game.Run(0.5);
        MeshRenderer look = dot.attachmentGameObject!.GetInChildren<MeshRenderer>()!;
        // Nothing may restrict the dot to one camera, and it must lie on the ordinary layer, as he
        // is seen from outside here.
        Assert.Equal((null, 0), (look.SeenOnlyBy, look.Object.Layer));
    }

    /// <summary>Else the weapon's camera draws the weapon over it.</summary>
    [Fact]
    public void AWeaponsOwnDisplayIsDrawnWithTheWeapon()
    {
        SceneObject display = Game.Scene.Create("Display", Rifle.Transform);
        display.Add<TextLabel>();
        (Rifle.weaponSettings.useHUD, Rifle.weaponSettings.HUD) = (true, display);
        // V leads into first person and then back. The display must be on a layer of the weapon's
        // camera in the first case and on layer 0 in the second.
        foreach (bool isFirstPerson in new[] { true, false })
        {
            Game.Tap(KeyCode.V);
            Game.Run(0.5);
            Assert.Equal((isFirstPerson, !isFirstPerson),
                (armed.Weapons.weaponsCamera!.Layers.Contains(display.Layer), display.Layer == 0));
        }
    }

    /// <summary>
    /// The path starts at the rifle, so `Scope` is the part on the weapon and not the pickup of the
    /// same name in the room.
    /// </summary>
    private SceneObject Part(string path) => Rifle.Object.Find(path)!;

    /// <summary>
    /// Brings the rifle into both hands before it presses U, and returns once the menu is shown and
    /// one more frame has passed, so that keys and clicks reach it.
    /// </summary>
    private void Open()
    {
        armed.TakeUp("Rifle");
        Game.Tap(KeyCode.U);
        Game.RunUntil(() => Attachments.currentWeaponAttachmentsMenu is { IsActive: true }, 2);
        Game.Frames(1);
    }

    /// <summary>
    /// `None` stands for the button that empties a place; any other name is looked for among the
    /// parts of that place. The buttons must exist already, either through the open menu or through
    /// instantiateAttachmentIcons.
    /// </summary>
    private Button Slot(string name, string place)
    {
        weaponAttachmentSystem.attachmentPlace found = Attachments.attachmentInfoList.Find(other => other.Name == place)!;
        return name == "None" ? found.attachmentIconManager!.notAttachmentButton.slotButton!
            : found.attachmentPlaceInfoList.Find(info => info.Name == name)!.attachmentSlotManager!.slotButton!;
    }

    /// <summary>On a gamepad it is the second trigger too, which the weapon has as long as there is something for it to do.</summary>
    [Fact]
    public void TheButtonThatTakesUpPowersFiresNoLauncherOnTheWay()
    {
        otherPowers powers = Game.Get<otherPowers>("Game/Players/Player 1/Character");
        powers.enableOrDisableAllPowers(true);
        Game.Scene.Input.PlugGamepad(1, "Test pad");
        armed.TakeUp("Rifle");
        Press("Launcher", "Below");
        Text rounds = Game.Get<Text>("Game/Players/Player 1/HUD/Weapon/Attachment/Rounds");
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftTrigger, 1f);
        Game.RunUntil(() => armed.Weapons.aimingInThirdPerson && !armed["Rifle"].moving, 3);
        // While the launcher is aimed, this button belongs to it: the round must be gone and the
        // powers must stay off. Without a launcher, and not aimed, the same button must take up
        // the powers.
        Game.Tap(KeyCode.Gamepad1Button4);
        Game.Frames(3);
        Assert.Equal(("0", false), (rounds.Value, powers.powersModeActive));

        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftTrigger, 0f);
        Game.Run(1);
        Press("None", "Below");
        Game.Tap(KeyCode.Gamepad1Button4);
        Game.Frames(3);
        Assert.True(powers.powersModeActive);
    }

    /// <summary>
    /// Does what a click on the slot does, with the menu closed. The icons have to be created
    /// first, because Slot reads the buttons from them.
    /// </summary>
    private void Press(string name, string place)
    {
        Attachments.instantiateAttachmentIcons();
        Attachments.checkPressedAttachmentButton(Slot(name, place));
    }

    /// <summary>Whoever lowers the weapon first and lifts the finger then can strike with it, as before.</summary>
    [Fact]
    public void TheLaunchersTriggerIsLetGoWithTheAim()
    {
        armed.TakeUp("Rifle");
        Press("Launcher", "Below");
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.RunUntil(() => armed.Weapons.aimingInThirdPerson && !armed["Rifle"].moving, 3);
        Game.Scene.Input.Press(KeyCode.K);
        Game.Frames(3);
        Assert.True(armed.Weapons.shootingSingleWeapon);
        // The aim ends while the launcher's key is still down, so the release of that key comes
        // when nobody aims any more. If the shot were still thought to go on then, the strike
        // below wouldn't start.
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(1);
        Game.Scene.Input.Release(KeyCode.K);
        Game.Run(1);
        Game.Tap(KeyCode.F);
        Game.Frames(2);
        Assert.True(armed["Rifle"].meleeAtacking);
    }

    /// <summary>A rifle with everything on it, on a whole screen and on half of one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NoPanelOfPartsCoversAnother(bool isShared)
    {
        using TestGame game = TestGame.Load("attachments");
        if (isShared)
        {
            Party.Invite(game);
        }

        game.Run(0.5);
        playerWeaponsManager weapons = game.Get<playerController>("Game/Players/Player 1/Character").weaponsManager!;
        weaponAttachmentSystem parts = weapons.getIKWeaponSystem("Rifle")!.getWeaponSystemManager()!.Get<weaponAttachmentSystem>()!;
        foreach (weaponAttachmentSystem.attachmentInfo part in parts.attachmentInfoList.SelectMany(
            static place => place.attachmentPlaceInfoList))
        {
            // With all parts owned, each slot can be shown and the panels are as large as they
            // get.
            part.attachmentEnabled = true;
        }

        weapons.selectWeaponByName("Rifle", true);
        game.RunUntil(weapons.isPlayerCarringWeapon);
        game.Run(0.5);
        game.Tap(KeyCode.U);
        game.Run(2);
        // Places without an icon are dropped, and so are panels that aren't running, since what
        // isn't shown can't cover anything.
        List<Element> panels = [.. parts.attachmentInfoList.Select(static place => place.attachmentIconManager?.iconRectTransform)
            .OfType<Element>().Where(static panel => panel.IsRunning)];
        // Without this, a menu that shows no panels would pass, for there would be nothing to
        // overlap.
        Assert.True(panels.Count > 3);
        panels.Add(parts.currentWeaponAttachmentsMenu!.Find("Close")!.Get<Element>()!);
        // Each pair is compared once, so 4 panels give 6 pairs. Two overlap if they do so in both
        // directions; edges that merely touch don't count, as with one panel from 0 to 10 and the
        // next from 10 on.
        Assert.Empty(
            from one in panels
            from other in panels.Skip(panels.IndexOf(one) + 1)
            let a = Seen(one)
            let b = Seen(other)
            where a.X < b.X + b.Width && b.X < a.X + a.Width && a.Y < b.Y + b.Height && b.Y < a.Y + a.Height
            select $"{one.Object.Name} {a} lies over {other.Object.Name} {b}");

        // An area is given in the panel's own coordinates. Both corners are taken to the world, so
        // that panels with different positions and scales can be compared.
        static Rectangle Seen(Element panel)
        {
            Rectangle area = panel.Area;
            Vector3 low = panel.Transform.ToWorldPoint(new Vector3(area.X, area.Y, 0f));
            Vector3 high = panel.Transform.ToWorldPoint(new Vector3(area.X + area.Width, area.Y + area.Height, 0f));
            return new Rectangle(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        }
    }
}
