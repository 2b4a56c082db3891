/*
 * Checks where the mark and the aim go when the camera belongs to the level and not to the player.
 * Most tests build or load a level, wait until its locked view has taken over, give the rig a
 * cursor and then start aiming; Begin does this for the levels that share its layout. The results
 * are read as a point in the world, a place in the picture or the direction of getAim. Each test
 * owns its game, so nothing is carried over.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Aiming below cameras that stand in the level.</summary>
public sealed class LockedAimTests
{
    /// <summary>Whoever stands below the mark is aimed at, at the chest.</summary>
    [Fact]
    public void FromAboveTheMarkFindsTargets()
    {
        using TestGame game = TestGame.Load("corridor");
        // He stands at x = 28, z = 9, the part of the corridor where the view looks down from
        // above.
        playerCamera rig = Begin(game, new Vector3(28f, 0f, 9f));
        // Untouched, the mark starts 3 m ahead of him along z.
        Assert.Equal(3f, rig.pointTargetPosition.Z - 9f, 0.2f);
        // The crate becomes a target by getting health, with a place to shoot at that is an object
        // of its own. It is then put below the mark.
        SceneObject dummy = game["Crate"];
        health hurt = dummy.Add<health>();
        Transform chest = game.Scene.Create("Chest", dummy.Transform).Transform;
        hurt.placeToShoot = chest;
        dummy.Transform.Position = rig.pointTargetPosition with { Y = 0.3f };
        game.Run(0.2);
        // Equal without tolerance: the aim has to take over the chest's own position, not a point
        // on the ray near it.
        Assert.Equal(chest.Position, rig.pointTargetPosition);
    }

    /// <summary>
    /// Whoever joins or throws it would else reach over it. The level may have tilted the eye, or all of the view.
    /// </summary>
    [Theory]
    [InlineData(0f, 70f)]
    [InlineData(70f, 0f)]
    public void FromAboveTheMarkFindsWhatLiesOnTheGround(float viewTilt, float eyeTilt)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "dropped-battery", "name": "Battery", "position": [1.5, 0.1, 2] },
            {
              "name": "Yard", "position": [0, 11, -4], "rotation": [{{viewTilt}}, 0, 0],
              "children": [{ "name": "Axis", "children": [{ "name": "Eye", "rotation": [{{eyeTilt}}, 0, 0] }] }],
            },
            {
              "name": "Views",
              "lockedCameraSystem": { "lockedCameraList": [{ "name": "Yard", "cameraTransformList": [{
                "axis": "Yard/Axis", "cameraPosition": "Yard/Axis/Eye", "startGameWithThisView": true, "playerForView": "Game/Players/Player/Character",
                "useTopDownView": true,
              }] }] },
            },
            """);
        // The view has to be running before the cursor is set and the aim begins. The two cases
        // tilt by 70° either the yard or the eye alone, which must make no difference.
        game.Run(0.5);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        Element mark = game.Get<Element>("Game/Players/Player 1/HUD/Aim Mark");
        rig.setCurrentLockedCameraCursor(mark);
        rig.playerControllerManager!.enableOrDisableAiminig(true);
        game.Run(0.2);
        // The way still to go in the picture from the mark to the battery. It is a function, so
        // each call reads both places anew, also after the mark or the view has moved.
        Vector2 way() => rig.getIconPosition(game["Battery"].Transform.Position) - mark.Offset;
        game.RunUntil(() =>
        {
            // Goes a fifth of the rest each time, so a way of 100 asks for a move of 20, then for
            // less. This closes in without swinging past, and ends below 4.
            game.Scene.Input.MoveMouseBy(way() * 0.2f);
            return way().Length() < 4f;
        });
        game.Run(0.1);
        // The mark lying over the battery is not enough: the direction in which he would throw has
        // to meet it within 1°.
        Transform eye = rig.getAim();
        Assert.InRange(Maths.Angle(eye.Forward, game["Battery"].Transform.Position - eye.Position), 0f, 1f);
    }

    [Fact]
    public void ElsewhereACursorAimsAtWhatIsBelowIt()
    {
        using TestGame game = TestGame.Load("look-around");
        var betweenPosts = new Vector3(2.5f, 0f, 0f);
        playerCamera rig = Begin(game, betweenPosts);
        // The mark begins about 3 m from him here too.
        Assert.Equal(3f, Vector3.Distance(rig.pointTargetPosition, betweenPosts), 0.5f);
        // A hundred moves of -40 on both axes add up to 4000, more than enough to press the mark
        // against the edge.
        for (int i = 0; i < 100; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(-40f, -40f));
            game.Frames(1);
        }

        // In the corner of the picture, and no farther.
        Vector3 seen = rig.mainCamera!.ToViewport(rig.pointTargetPosition);
        // In the viewport 0 is the edge of the picture. Values below 0 would mean that the mark
        // has left it, values well above that it stopped short.
        Assert.InRange(seen.X, 0f, 0.05f);
        Assert.InRange(seen.Y, 0f, 0.06f);
    }

    /// <summary>Whoever aims at the enemy that the aim help found sees the mark on him.</summary>
    [Theory]
    [InlineData("corridor", 28f, 9f)]
    [InlineData("look-around", 0f, 0f)]
    public void TheMarkBeginsOnTheEnemy(string room, float x, float z)
    {
        using TestGame game = TestGame.Load(room);
        // Begin is not used here, because the aim has to start with the key and a drawn weapon for
        // the aim help to look for an enemy.
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>("Player/Character");
        weapons.pickWeapon("Pistol");
        game["Player/Character"].Transform.Position = new Vector3(x, 0f, z);
        SceneObject enemy = game.Scene.Create("Enemy");
        // Tag, collider and health are what make a bare object an enemy here. It stands 2 m away
        // along both x and z, so a mark straight ahead of him would miss it.
        enemy.Tag = "enemy";
        enemy.Transform.Position = new Vector3(x + 2f, 1.2f, z + 2f);
        enemy.Add<SphereCollider>();
        enemy.Add<health>();
        game.Run(1.5);
        weapons.selectWeaponByName("Pistol", true);
        // The weapon must be in his hands and at rest before the key for aiming is pressed.
        game.RunUntil(() => weapons.carryingWeaponInThirdPerson && !weapons.weaponsAreMoving());
        game.Scene.Input.Press(KeyCode.Mouse1);
        // Waits until the rig says that it looks in a direction, then gives the mark 0.1 s to get
        // to its place.
        game.RunUntil(() => rig.setLookDirection);
        game.Run(0.1);
        // Compares in the picture, where enemy and mark may be up to 15 apart.
        Assert.InRange(Vector2.Distance(rig.getIconPosition(enemy.Transform.Position), game.Get<Element>("Player/HUD/Sights").Offset),
            0f, 15f);
    }

    /// <summary>Each time one aims, the key for targets goes on from the nearest.</summary>
    [Fact]
    public void TheKeyForTargetsAlwaysFindsAnother()
    {
        using TestGame game = TestGame.Load("look-around");
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        // Two enemies, as with a single one there would be no other to go on to.
        foreach (Vector3 place in (Vector3[])[new(2f, 1.2f, 2f), new(3f, 1.2f, -1f)])
        {
            SceneObject enemy = game.Scene.Create("Enemy");
            enemy.Tag = "enemy";
            enemy.Transform.Position = place;
            enemy.Add<SphereCollider>();
        }

        game.Run(1.5);
        // Three rounds, because what the first one leaves behind could hinder a later one.
        for (int time = 0; time < 3; time++)
        {
            rig.setLookAtTargetOnLockedCameraState();
            // Without a given target the rig picks one itself; the key below then has to change it
            // for the other. Ending the state at the close of the round lets the next begin
            // afresh.
            rig.setLookAtTargetState(true, null);
            Transform? nearest = rig.targetToLook;
            rig.inputLookAtTarget();
            Assert.NotNull(rig.targetToLook);
            Assert.NotEqual(nearest, rig.targetToLook);
            rig.setLookAtTargetState(false, null);
        }
    }

    /// <summary>Where one sends the character by pointing, the finger that shoots also says where to.</summary>
    [Fact]
    public void AFingerAimsWhereItPresses()
    {
        using TestGame game = TestGame.LoadOnPhone("pointing");
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        game.Run(1.5);
        // Cursor first, then aim, then a moment for the mark to appear, all before the finger
        // touches.
        rig.setCurrentLockedCameraCursor(game.Get<Element>("Game/Players/Player 1/HUD/Aim Mark"));
        game.Get<playerController>("Game/Players/Player 1/Character").enableOrDisableAiminig(true);
        game.Run(0.2);
        // In pixels of the screen, away from where the mark starts.
        var place = new Vector2(700f, 420f);
        game.Scene.Input.TouchDown(1, place);
        game.Frames(2);
        Vector3 seen = rig.mainCamera!.ToViewport(rig.pointTargetPosition);
        // The viewport counts from 0 to 1, so it is multiplied by the size of the screen to
        // compare pixels with pixels. Three of them are allowed.
        Assert.InRange(Vector2.Distance(place, new Vector2(seen.X, seen.Y) * game.Scene.Screen.Size), 0f, 3f);
    }

    /// <summary>Also the second time, and the aim goes on without it.</summary>
    [Fact]
    public void HoldsATargetAsLongAsItLives()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "dummy", "name": "Dummy", "position": [4, 0, 3] },
            { "name": "Yard", "position": [0, 6, -8], "rotation": [25, 0, 0], "children": [{ "name": "Axis", "children": [{ "name": "Eye" }] }] },
            {
              "name": "Views",
              "lockedCameraSystem": { "lockedCameraList": [{ "name": "Yard", "cameraTransformList": [{
                "axis": "Yard/Axis", "cameraPosition": "Yard/Axis/Eye", "startGameWithThisView": true, "playerForView": "Game/Players/Player/Character",
              }] }] },
            },
            """);
        game.Run(0.5);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        Transform dummy = game["Dummy"].Transform;
        // Has to be on before he aims, as it lets the rig hold a target while the camera is
        // locked.
        rig.activeLookAtTargetOnLockedCamera = true;
        playerWeaponsManager weapons = rig.playerControllerManager!.weaponsManager!;
        weapons.enableWeaponByName("Pistol");
        weapons.selectWeaponByName("Pistol", true);
        game.RunUntil(() => weapons.isUsingWeapons() && !weapons.weaponsAreMoving(), 5);
        // Aims once and lets go. The test itself is about the second time, which must find the
        // target again.
        game.Hold(0.5, KeyCode.Mouse1);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        Assert.True(rig.lookingAtFixedTarget);
        // Moves the target 8 m to the other side. The aim has to go along to within 1 m of a point
        // 1 m above its feet.
        dummy.Position = new Vector3(-4f, 0f, 3f);
        game.Run(0.5);
        Assert.InRange(Vector3.Distance(dummy.Position + Vector3.UnitY, rig.pointTargetPosition), 0f, 1f);

        // With the target dead the hold must end, while he keeps aiming at a point: Mouse1 is
        // still down.
        game.Get<health>("Dummy").killByButton();
        game.Run(0.5);
        Assert.Equal((true, false, true), (rig.lookingAtPoint, rig.lookingAtFixedTarget, rig.playerControllerManager.isPlayerAiming()));
    }

    /// <summary>Also where the camera stands still, and far from the middle of its yard; at the height of the chest.</summary>
    [Theory]
    [InlineData("use2_5dView", 90f)]
    [InlineData("useTopDownView", 0f)]
    public void OneAimsAroundOneself(string kind, float yaw)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Yard", "position": [0, 8, -12], "rotation": [30, 0, 0], "children": [{ "name": "Axis", "children": [{ "name": "Eye" }] }] },
            {
              "name": "Views",
              "lockedCameraSystem": { "lockedCameraList": [{ "name": "Yard", "cameraTransformList": [{
                "axis": "Yard/Axis", "cameraPosition": "Yard/Axis/Eye", "startGameWithThisView": true, "playerForView": "Game/Players/Player/Character",
                "{{kind}}": true, "moveInXAxisOn2_5d": true,
              }] }] },
            },
            """);
        game.Run(0.5);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        Transform character = rig.playerControllerManager!.Transform;
        // Stands 9 m from the middle of the yard and looks along x in the flat view or along z in
        // the one from above, the ways in which each of them lets him aim.
        character.SetPose(new Vector3(9f, 0f, 0f), Rotation.Euler(0f, yaw, 0f));
        // Gives the view time to notice the new place before the cursor is set.
        game.Run(0.3);
        rig.setCurrentLockedCameraCursor(game.Get<Element>("Game/Players/Player 1/HUD/Aim Mark"));
        rig.playerControllerManager.enableOrDisableAiminig(true);
        game.Run(0.2);
        // Measured from the character, so a mark that began around the middle of the yard would be
        // 9 m off and fail.
        Vector3 way = rig.pointTargetPosition - character.Position;
        Assert.InRange(Vector3.Dot(way, character.Forward), 2f, 5f);
        // The mark lies at the height of the chest, not on the ground.
        Assert.Equal(1.4f, way.Y, 0.2f);
    }

    /// <summary>A flat world may run along x or z, and the level may have turned the view that shows it.</summary>
    [Theory]
    [InlineData(true, 0f)]
    [InlineData(true, 180f)]
    [InlineData(false, 90f)]
    [InlineData(false, -90f)]
    public void OneAimsAndLooksAheadAlongAFlatWorldFromEachSide(bool alongX, float view)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Side", "rotation": {{view}}, "children": [{ "name": "Axis", "position": [0, 2, -9], "children": [{ "name": "Eye" }] }] },
            {
              "name": "Views",
              "lockedCameraSystem": { "lockedCameraList": [{ "name": "Side", "cameraTransformList": [{
                "axis": "Side/Axis", "cameraPosition": "Side/Axis/Eye", "lockedCameraPivot": "Side", "startGameWithThisView": true,
                "playerForView": "Game/Players/Player/Character", "use2_5dView": true, "moveInXAxisOn2_5d": {{(alongX ? "true" : "false")}},
                "followPlayerPosition": true, "useHorizontalOffsetOnFaceSide": true, "horizontalOffsetOnFaceSide": 2, "horizontalOffsetOnFaceSideSpeed": 0.1,
              }] }] },
            },
            """);
        game.Run(0.5);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        playerController character = rig.playerControllerManager!;
        rig.setCurrentLockedCameraCursor(game.Get<Element>("Game/Players/Player 1/HUD/Aim Mark"));
        // Both ways along the world, in the same game, so the second turn also shows that the view
        // changes sides.
        foreach (float turn in new[] { 0f, 180f })
        {
            // Along x the turn gets 90° more: 0 looks to +x and 180 to -x. Otherwise they are +z
            // and -z.
            character.Transform.SetPose(Vector3.Zero, Rotation.Euler(0f, turn + (alongX ? 90f : 0f), 0f));
            Vector3 ahead = character.Transform.Forward;
            game.Run(1);
            // He stands at the origin, so this product is how far the camera is ahead of him. It
            // has to be the 2 m of horizontalOffsetOnFaceSide, with the right sign for either
            // turn.
            Assert.Equal(2f, Vector3.Dot(rig.mainCamera!.Transform.Position, ahead), 0.1f);
            character.enableOrDisableAiminig(true);
            game.Run(0.2);
            Vector3 way = rig.pointTargetPosition - character.Transform.Position;
            Assert.InRange(Vector3.Dot(way, ahead), 2f, 5.1f);
            // Stops aiming before he is turned, so that the next round again begins with a new
            // mark.
            character.enableOrDisableAiminig(false);
            game.Run(0.2);
        }
    }

    /// <summary>The mark stays near the character, and points the way to whom the aim help found far away or on a roof.</summary>
    [Theory]
    [InlineData("use2_5dView", 11f, 1.5f, 0f)]
    [InlineData("use2_5dView", -9f, 0.8f, 0f)]
    [InlineData("useTopDownView", 10f, 0f, 3f)]
    public void WhoIsFarAwayIsAimedAt(string kind, float x, float y, float z)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "dummy", "position": [{{x}}, {{y}}, {{z}}], "Rigidbody": { "isKinematic": true } },
            { "name": "Yard", "position": [0, 8, -12], "rotation": [30, 0, 0], "children": [{ "name": "Axis", "children": [{ "name": "Eye" }] }] },
            {
              "name": "Views",
              "lockedCameraSystem": { "lockedCameraList": [{ "name": "Yard", "cameraTransformList": [{
                "axis": "Yard/Axis", "cameraPosition": "Yard/Axis/Eye", "startGameWithThisView": true, "playerForView": "Game/Players/Player/Character",
                "{{kind}}": true, "moveInXAxisOn2_5d": true,
              }] }] },
            },
            """);
        game.Run(0.5);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        Transform character = rig.playerControllerManager!.Transform;
        // Turned to the side on which the dummy stands. The dummy is kinematic and so stays up at
        // its height instead of falling.
        character.Rotation = Rotation.Euler(0f, x > 0f ? 90f : -90f, 0f);
        playerWeaponsManager weapons = rig.playerControllerManager.weaponsManager!;
        weapons.enableWeaponByName("Pistol");
        weapons.selectWeaponByName("Pistol", true);
        // Aiming starts only with the weapon out and still, as the aim help is to find the target
        // for it.
        game.RunUntil(() => weapons.isUsingWeapons() && !weapons.weaponsAreMoving(), 5);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        // Asked first, so that a target which was not found fails here and not as a wrong angle.
        Assert.True(rig.targetToLook.IsAlive());
        Transform eye = rig.getAim();
        // The mark may stay near him, so its place is not compared; what counts is that the aim
        // points at the target within 1°.
        Assert.InRange(Maths.Angle(eye.Forward, rig.targetToLook.Position - eye.Position), 0f, 1f);
    }

    /// <summary>
    /// Puts the character in place and waits 1.5 s for the level's view to change and settle,
    /// before the cursor is set and the aim begins. In the other order the mark would start from
    /// the view he came from. It needs a level with "Player/Character" and "Player/HUD/Aim Mark",
    /// and returns the rig while he aims.
    /// </summary>
    private static playerCamera Begin(TestGame game, Vector3 place)
    {
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        game["Player/Character"].Transform.Position = place;
        game.Run(1.5);
        rig.setCurrentLockedCameraCursor(game.Get<Element>("Player/HUD/Aim Mark"));
        game.Get<playerController>("Player/Character").enableOrDisableAiminig(true);
        game.Run(0.2);
        return rig;
    }
}
