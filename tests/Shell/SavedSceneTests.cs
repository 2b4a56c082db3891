using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>
/// A loaded game is the game that was saved. Somebody uses whatever a level has, saves and loads: whatever differs is a fault, unless its
/// component says by <see cref="BeginsAnewAttribute"/> why it does.
/// </summary>
public sealed class SavedSceneTests
{
    /// <summary>Of large levels he sees this many, from everywhere.</summary>
    private const int MostThings = 40;

    /// <summary>The sightseer takes to the keyboard there.</summary>
    private const string FingersOnly = "touch";

    /// <summary>Things of all kinds, for every day.</summary>
    private static readonly string[] Rooms =
    [
        "simple-devices", "doors", "lifts", "pickups", "inventory", "hacking", "padlock", "gate-plate", "missions", "tutorials", "map", "car", "platforms", "moving-things", "guard",
    ];

    /// <summary>Faults that wait to be mended, each by its kind.</summary>
    private static readonly HashSet<string> Known =
    [
        "MeshRenderer.FadedFor", "MeshRenderer.Opacity", "ModelInstance.Places", "Rigidbody.Gravity", "Rigidbody.IsWeightless",
        "Rigidbody.OwnGravity", "Rigidbody.Up", "SkinnedRenderer.Bones", "SphereCollider.Enabled", "active: Element",
        "active: Element+AIHealtSliderInfo", "active: Element+Image", "active: Element+Image+LayoutList", "active: ModelInstance",
        "active: TextLabel", "active: Transform", "active: stepsAside+Element", "artificialObjectGravity.normal",
        "closeCombatSystem.combatCanBeUsed", "doorSystem.doorState", "electronicDevice.deviceCanBeUsed", "gone: AudioSource+flashlight",
        "gone: AudioSource+playerWeaponSystem", "gone: AudioSource+playerWeaponSystem+ClipPlayer",
        "gone: AudioSource+playerWeaponSystem+weaponAttachmentSystem", "gone: AudioSource+weaponSystem", "gone: Element",
        "gone: LineRenderer+AudioSource+weaponLaser", "gone: MeshRenderer", "gone: MeshRenderer+BoxCollider+Rigidbody",
        "gone: ModelInstance", "gone: Rigidbody+BoxCollider", "gravitySystem.circumnavigateCurrentSurfaceActive",
        "moveCameraToDevice.secondMoveCameraToDevice", "new: AudioSource+flashlight", "new: AudioSource+playerWeaponSystem",
        "new: AudioSource+playerWeaponSystem+ClipPlayer", "new: AudioSource+playerWeaponSystem+weaponAttachmentSystem",
        "new: AudioSource+weaponSystem", "new: LineRenderer+AudioSource+weaponLaser", "new: MeshRenderer+BoxCollider+Rigidbody",
        "new: ModelInstance", "otherPowers.canMove", "place: Camera", "place: Element", "place: Family+Rigidbody+BoxCollider",
        "place: MeshRenderer+BoxCollider+NavigationArea", "place: MeshRenderer+BoxCollider+Rigidbody",
        "place: Rigidbody+CapsuleCollider+Animator", "place: Rigidbody+MeshRenderer+SphereCollider", "place: nearestDriver",
        "place: playerCamera+setTransparentSurfaces", "playerController.canMove", "playerController.claimed", "playerController.isDead",
        "playerWeaponSystem.IKWeaponManager", "playerWeaponSystem.originalAutomaticMode", "playerWeaponSystem.originalFireRate",
        "playerWeaponSystem.originalIsExplosiveState", "playerWeaponSystem.originalProjectileDamage",
        "playerWeaponSystem.originalWeaponProjectile", "playerWeaponSystem.weaponAnimation", "playerWeaponSystem.weaponProjectile",
        "playerWeaponSystem.weaponSettings", "playerWeaponsManager.canMove", "playerWeaponsManager.choosedWeapon",
        "playerWeaponsManager.playerCurrentlyBusy", "ragdollActivator.canMove", "ragdollActivator.enableBehaviour",
        "turn: rotateObjects+Rigidbody+Mover", "vehicleGravityControl.startWithNewGravity",
    ];

    public static TheoryData<string> Some => [.. Rooms];

    public static TheoryData<string> All =>
    [
        .. Chapters.Names,
        .. Directory.EnumerateFiles(Path.Combine(ContentFiles.FindFolder(), "levels", "rooms"), "*.json").Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(static room => room != FingersOnly).Order(),
    ];

    public static TheoryData<string, bool> InTheMiddle
    {
        get
        {
            TheoryData<string, bool> all = [];
            // Who sits in a vehicle goes on sitting there.
            foreach (Moment moment in Moments.Common.Where(static moment => !moment.Name.StartsWith("sits in", StringComparison.Ordinal)))
            {
                all.Add(moment.Name, false);
                all.Add(moment.Name, true);
            }

            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Some))]
    public void ARoomIsAsItWasSaved(string room) => Compare(room, atCheckpoint: false);

    [Theory, Trait("Kind", "Endurance")]
    [MemberData(nameof(All))]
    public void EveryLevelIsAsItWasSaved(string level)
    {
        Compare(level, atCheckpoint: false);
        Compare(level, atCheckpoint: true);
    }

    /// <summary>
    /// Whoever was in the middle of something lets go of it, see <see cref="SavedMomentsTests"/>: then everything around him is as it was before
    /// he began.
    /// </summary>
    [Theory, Trait("Kind", "Endurance")]
    [MemberData(nameof(InTheMiddle))]
    public void TheWorldIsAsItWasSavedWhateverSomebodyDid(string doing, bool isOfTwo)
    {
        Moment moment = Moments.Find(doing);
        using var game = TestGame.LoadToSave(moment.Room);
        if (isOfTwo)
        {
            Party.Invite(game);
            game.Scene.Input.PlugGamepad(1, "Pad");
            game.Run(0.5);
        }

        SceneReading before = SceneReading.Of(game);
        moment.Begin(game);
        game.Frames(5);
        game.SaveAndLoad(atCheckpoint: isOfTwo);
        game.Scene.Input.ReleaseAll();
        game.Run(2);
        Check(doing, before, game, static one =>

            // He himself, what he moved, and the switch that he pressed to begin.
            one.Path.StartsWith("Game/Players/", StringComparison.Ordinal) || one.Kind.StartsWith("place: ", StringComparison.Ordinal)
            || one.Kind == "simpleEventSystem.activated");
    }

    private static void Compare(string level, bool atCheckpoint)
    {
        using TestGame? game = SeeAll(level);
        if (game != null)
        {
            game.Run(3);
            SceneReading saved = SceneReading.Of(game);
            game.SaveAndLoad(atCheckpoint);
            game.Run(2);
            Check(level, saved, game, static _ => false);
        }
    }

    private static void Check(string what, SceneReading saved, TestGame game, Predicate<SceneReading.Difference> isRight)
    {
        List<SceneReading.Difference> found = saved.Compare(SceneReading.Of(game));
        found.RemoveAll(one => Known.Contains(one.Kind) || isRight(one));
        Assert.True(found.Count == 0, $"{what}:\n{string.Join('\n', found)}");
    }

    /// <summary>Null where nobody plays.</summary>
    private static TestGame? SeeAll(string level)
    {
        HashSet<string> exits = [];
        while (true)
        {
            TestGame game = TestGame.LoadToSave(level);
            if (game.Scene.FindPath("Game/Players/Player 1") != null)
            {
                if (new Sightseer(game).SeeAll(MostThings, exits) is not { } exit)
                {
                    return game;
                }

                Assert.True(exits.Add(exit), $"{level}: {exit} leads away from afar");
                game.Dispose();
                continue;
            }

            game.Dispose();
            return null;
        }
    }
}
