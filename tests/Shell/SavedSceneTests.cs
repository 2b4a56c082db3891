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
        "ModelInstance.Places", "Rigidbody.Gravity", "Rigidbody.IsWeightless", "Rigidbody.OwnGravity", "Rigidbody.Up",
        "SkinnedRenderer.Bones", "SphereCollider.Enabled", "active: Element", "active: Element+AIHealtSliderInfo",
        "active: Element+Image", "active: Element+Image+LayoutList", "active: ModelInstance", "active: TextLabel", "active: Transform",
        "active: stepsAside+Element", "artificialObjectGravity.normal", "checkpointElement.checkpointAlreadyFound",
        "closeCombatSystem.combatCanBeUsed", "doorSystem.doorState", "electronicDevice.deviceCanBeUsed", "gone: AudioSource+flashlight",
        "gone: AudioSource+playerWeaponSystem", "gone: AudioSource+playerWeaponSystem+ClipPlayer",
        "gone: AudioSource+playerWeaponSystem+weaponAttachmentSystem", "gone: AudioSource+weaponSystem", "gone: Element",
        "gone: Element+Image", "gone: Element+objectiveIconInfo", "gone: LineRenderer+AudioSource+weaponLaser", "gone: MeshRenderer",
        "gone: MeshRenderer+BoxCollider+Rigidbody", "gone: ModelInstance", "gone: Rigidbody+BoxCollider",
        "gone: Rigidbody+SphereCollider+decalTypeInformation", "gravitySystem.circumnavigateCurrentSurfaceActive",
        "gravitySystem.hasOwnGravity", "interactionObjectMessage.usingDevice", "lockedCameraSystem.lockedCameraList",
        "mapObjectInformation.typeName", "mapSystem.currentFloorIndex", "mapSystem.currentFloorNumber",
        "moveCameraToDevice.secondMoveCameraToDevice", "new: AudioSource+flashlight", "new: AudioSource+playerWeaponSystem",
        "new: AudioSource+playerWeaponSystem+ClipPlayer", "new: AudioSource+playerWeaponSystem+weaponAttachmentSystem",
        "new: AudioSource+weaponSystem", "new: LineRenderer+AudioSource+weaponLaser", "new: MeshRenderer+BoxCollider+Rigidbody",
        "new: ModelInstance", "otherPowers.canMove", "place: Camera", "place: Element", "place: Family+Rigidbody+BoxCollider",
        "place: MeshRenderer+BoxCollider+NavigationArea", "place: MeshRenderer+BoxCollider+Rigidbody",
        "place: Rigidbody+CapsuleCollider+Animator", "place: Rigidbody+MeshRenderer+SphereCollider",
        "place: Rigidbody+SphereCollider+decalTypeInformation", "place: nearestDriver", "place: playerCamera+setTransparentSurfaces",
        "playerController.canMove", "playerController.claimed", "playerController.isDead", "playerInputManager.multiAxesList",
        "playerTutorialSystem.tutorialInfoList", "playerWeaponSystem.IKWeaponManager", "playerWeaponSystem.originalAutomaticMode",
        "playerWeaponSystem.originalFireRate", "playerWeaponSystem.originalIsExplosiveState",
        "playerWeaponSystem.originalProjectileDamage", "playerWeaponSystem.originalWeaponProjectile",
        "playerWeaponSystem.weaponAnimation", "playerWeaponSystem.weaponProjectile", "playerWeaponSystem.weaponSettings",
        "playerWeaponsManager.canMove", "playerWeaponsManager.chooseDualWeaponIndex", "playerWeaponsManager.choosedWeapon",
        "playerWeaponsManager.playerCurrentlyBusy", "ragdollActivator.canMove", "ragdollActivator.enableBehaviour", "turn: Transform",
        "turn: rotateObjects+Rigidbody+Mover", "vehicleGravityControl.newGravityToStart", "vehicleGravityControl.useVehicleRotation",
    ];

    public static TheoryData<string> Some => [.. Rooms];

    public static TheoryData<string> All =>
    [
        .. Chapters.Names,
        .. Directory.EnumerateFiles(Path.Combine(ContentFiles.FindFolder(), "levels", "rooms"), "*.json").Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(static room => room != FingersOnly).Order(),
    ];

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

    private static void Compare(string level, bool atCheckpoint)
    {
        using TestGame? game = SeeAll(level);
        if (game == null)
        {
            return;
        }

        game.Run(3);
        SceneReading saved = SceneReading.Of(game);
        game.SaveAndLoad(atCheckpoint);
        game.Run(2);
        List<SceneReading.Difference> found = saved.Compare(SceneReading.Of(game));
        found.RemoveAll(static one => Known.Contains(one.Kind));
        Assert.True(found.Count == 0, $"{level}:\n{string.Join('\n', found)}");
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
