/*
 * Plays in a flat world along x, seen from the side, and checks the camera, the character's facing
 * and his aim. The constructor loads the scene and runs one frame before a test begins. Tests move
 * the character by keys, by stick or by setting his position, and read the camera's place through
 * Eye. Those about aiming first call Aim, which leaves the aim button pressed, and then move the
 * aim or fire. The test of the wall keys builds a second game of its own.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A flat world along x.</summary>
public sealed class SideViewTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("side-view");
    private readonly playerCamera rig;
    private readonly Transform character;

    public SideViewTests()
    {
        rig = game.Scene.Find<playerCamera>()!;
        character = game["Player/Character"].Transform;
        game.Frames(1);
    }

    private Vector3 Eye => rig.mainCamera!.Transform.Position;

    public void Dispose() => game.Dispose();

    [Fact]
    public void BeginsWithItsViewAndFollowsAsFarAsItMay()
    {
        Assert.Equal(-9f, Eye.Z, 0.01f);
        game.Hold(1, KeyCode.A);
        Assert.True(character.Position.X < -2f);
        Assert.Equal(0f, character.Position.Z, 0.001f);
        game.Run(2);
        // He walks toward negative x and the camera settles 1.5 further that way, so more of the
        // picture lies ahead of him.
        Assert.Equal(character.Position.X - 1.5f, Eye.X, 0.1f);
        // With him past -25, a camera without a limit would be at about -26.5. It has to stop at
        // -20.
        game.RunUntil(() => { game.Hold(0.1, KeyCode.A); return character.Position.X < -25f; }, atMost: 15);
        game.Run(1);
        Assert.Equal(-20f, Eye.X, 0.01f);
    }

    [Fact]
    public void ComesNearerInItsNearPart()
    {
        character.Position = new Vector3(6f, 1.3f, 0f);
        game.Run(1.5);
        Assert.Equal(-6f, Eye.Z, 0.01f);
    }

    /// <summary>Nobody stands there with his face half to the picture.</summary>
    [Theory]
    [InlineData(0.04)]
    [InlineData(0.1)]
    [InlineData(0.16)]
    public void AFlickOfTheStickTurnsHimRound(double seconds)
    {
        game.Tap(KeyCode.H);
        game.Hold(0.5, KeyCode.D);
        game.Run(2);
        Assert.InRange(character.Forward.X, 0.98f, 1.01f);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, -1f);
        game.Run(seconds);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        // The stick is already back at 0, so the turn has to be finished without it, even when it
        // was pushed for only 0.04 seconds.
        game.Run(1.5);
        Assert.InRange(character.Forward.X, -1.01f, -0.98f);
    }

    /// <summary>The picture shows no depth into which he could fly.</summary>
    [Fact]
    public void WingsRiseAndSink()
    {
        playerController player = character.Object.Get<playerController>()!;
        game.Run(0.3);
        player.enableOrDisableFlyingMode(true, 9f, 5f, 6f, 2.2f);
        float ground = character.Position.Y;
        game.Hold(1.5, KeyCode.W);
        Assert.InRange(character.Position.Y - ground, 3f, 20f);
        game.Run(1);
        Assert.InRange(character.Up.Y, 0.9f, 1.01f);
        game.Hold(1, KeyCode.S);
        Assert.True(player.mainRigidbody!.Velocity.Y < -1f);
        Assert.Equal(0f, character.Position.Z, 0.01f);
    }

    /// <summary>The aim snaps to eight directions; close to the character it stays level.</summary>
    [Theory]
    [InlineData(0f, 0f, 3f, 0f)]
    [InlineData(-1f, 2.4f, 3f, 3f)]
    [InlineData(-2.4f, 2.4f, 0f, 3f)]
    [InlineData(-1f, -2.4f, 3f, -3f)]
    [InlineData(-2.2f, 0.6f, 3f, 0f)]
    public void AimsInEightDirections(float right, float up, float x, float y)
    {
        character.Rotation = Rotation.Euler(0f, 90f, 0f);
        Aim();
        Vector3 start = rig.lookCameraDirection!.Position;
        rig.lookCameraDirection.Position = start + new Vector3(right, up, 0f);
        game.Run(0.1);
        // Seen from the pivot, each part of the aim comes out as -3, 0 or 3. The move (-1, 2.4)
        // leads to the diagonal (3, 3), while (-2.4, 2.4) takes away the reach to the side and
        // leads straight up to (0, 3). After (-2.2, 0.6) the point is close to the pivot, and the
        // aim stays level at (3, 0).
        Vector3 aimed = rig.pointTargetPosition - rig.lookCameraPivot!.Position;
        Assert.Equal(x, aimed.X, 0.01f);
        Assert.Equal(y, aimed.Y, 0.01f);
        Vector2 mark = game.Get<Element>("Player/HUD/Sights").Offset;
        Assert.True(Vector2.Distance(rig.getIconPosition(rig.pointTargetPosition), mark) < 1f, "the mark is elsewhere");
    }

    [Fact]
    public void TheHandMovesTheAimAndTheCharacterTurnsToIt()
    {
        character.Rotation = Rotation.Euler(0f, 90f, 0f);
        Aim();
        for (int i = 0; i < 60; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(-20f, 0f));
            game.Frames(1);
        }

        game.Run(1);
        // 60 moves of 20 to the left carry the aim over to his other side, where it snaps to -3.
        Assert.Equal(-3f, rig.pointTargetPosition.X - character.Position.X, 0.1f);
        Assert.True(character.Forward.X < -0.9f, $"faces {character.Forward}");
    }

    /// <summary>Seen from its other side, the flat world runs to the left. The hand means the picture.</summary>
    [Fact]
    public void TheMarkGoesWithTheHandFromEitherSide()
    {
        Transform pivot = game["Pivot"].Transform;
        // The view is left before the pivot is turned and entered again afterwards, so the locked
        // camera begins with the turned pivot.
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.free, rig.currentLockedCameraAxisInfo!);
        game.Run(1);
        pivot.Rotation = Rotation.Euler(0f, 180f, 0f);
        rig.setCameraToFreeOrLocked(
            playerCamera.typeOfCamera.locked, game.Get<lockedCameraSystem>("Views").lockedCameraList[0].cameraTransformList[0]);
        game.Run(1);
        Aim();
        Element mark = game.Get<Element>("Player/HUD/Sights");
        // Left, right and left again, so the mark has to cross the middle both ways. The product
        // is positive only if the mark is on the side to which the hand pushed.
        foreach (float way in (float[])[-40f, 40f, -40f])
        {
            for (int i = 0; i < 30; i++)
            {
                game.Scene.Input.MoveMouseBy(new Vector2(way, 0f));
                game.Frames(1);
            }

            Assert.True(mark.Offset.X * way > 0f, $"a push of {way} led to {mark.Offset}");
        }
    }

    /// <summary>Aim help finds targets; the aim itself is no help, but all that there is.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AShotGoesToTheMark(bool withAimHelp)
    {
        rig.setLookAtTargetEnabledState(withAimHelp);
        character.Position = new Vector3(11f, 0f, 0f);
        health[] crates = [.. Enumerable.Range(1, 3).Select(i => game.Get<health>($"Weak Crate {i}"))];
        Aim();
        game.Run(1);
        game.Tap(KeyCode.Mouse0);
        game.Run(0.5);
        // One crate is enough, whichever of the three the shot meets.
        Assert.Contains(crates, static crate => !crate.IsAlive() || crate.dead);
    }

    /// <summary>He faces what he drags, and neither of them leaves the flat world.</summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(-1f)]
    public void AHeavyCrateIsPushedAndPulledAlongTheFlatWorld(float side)
    {
        game.RunUntil(() => game.Get<playerWeaponsManager>("Player/Character").carryingWeaponInThirdPerson);
        SceneObject crate = game.Scene.Create("Heavy Crate", new Vector3(-8f + (side * 1.1f), 0.5f, 0f));
        crate.Add<BoxCollider>();
        crate.Add<Rigidbody>().Mass = 200f;
        dragObjectSystem drag = crate.Add<dragObjectSystem>(static made => made.distanceToPlayer = 0.98f);
        character.SetPose(new Vector3(-8f, 0f, 0f), Rotation.Euler(0f, 90f * side, 0f));
        game.Run(0.5);
        drag.setCurrentPlayer(character.Object);
        drag.grabObject();
        game.Run(1);
        // With the crate on his right, D pushes and A pulls; on his left it is the other way
        // round. So both keys are tried as push and as pull, and he must face the crate in each
        // case.
        foreach (KeyCode key in (KeyCode[])[KeyCode.D, KeyCode.A])
        {
            float start = crate.Transform.Position.X;
            game.Hold(2, key);
            float way = crate.Transform.Position.X - start;
            Assert.True(drag.objectGrabbed && way * (key == KeyCode.D ? 1f : -1f) > 0.5f, $"{key} moved it by {way}");
            Assert.Equal(0f, crate.Transform.Position.Z, 0.1f);
            Assert.True(character.Forward.X * side > 0.9f, $"he faces {character.Forward}");
        }
    }

    /// <summary>However he came onto it: the keys lead up and down there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnAWallTheKeysMoveHim(bool isLoaded)
    {
        const string Path = "Game/Players/Player 1/Character";
        using TestGame other = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Wall", "stand": [-6, 0, 0], "solid": { "size": [2, 12, 3] } },
            """ + Sights.FlatWorld);
        other.Run(0.5);
        // The wall is 2 thick around -6, so its face is at -5 and he is 0.1 before it, 4 up. The
        // normal set next makes x his up.
        other[Path].Transform.Position = new Vector3(-4.9f, 4f, 0f);
        other.Get<gravitySystem>(Path).setNormal(Vector3.UnitX);
        other.Run(0.5);
        if (isLoaded)
        {
            other.SaveAndLoad();
            other.Run(0.5);
        }

        Transform who = other[Path].Transform;
        Assert.Equal(1f, who.Up.X, 0.05f);
        float height = who.Position.Y;
        other.Hold(0.5, KeyCode.D);
        Assert.InRange(who.Position.Y - height, 0.4f, 3f);
    }

    /// <summary>
    /// Waits for a weapon in his hands before it presses the button, and turns him along x so that
    /// the aim starts on that side. The button isn't let go, so callers go on while he aims.
    /// setLookDirection tells when the rig has begun, and two more frames pass before a caller
    /// reads the aim.
    /// </summary>
    private void Aim()
    {
        game.RunUntil(() => game.Get<playerWeaponsManager>("Player/Character").carryingWeaponInThirdPerson);
        game.Run(1);
        character.Rotation = Rotation.Euler(0f, 90f, 0f);
        game.Frames(2);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.RunUntil(() => rig.setLookDirection);
        game.Frames(2);
    }

    /// <summary>Who walks up a wall is seen from where the ceiling was, and after the return as before.</summary>
    [Fact]
    public void GoesRoundWithTheGround()
    {
        game.Run(1);
        Vector3 pivot = rig.lockedCameraPivot!.Position;
        Assert.Equal(2.2f, Eye.Y - pivot.Y, 0.01f);
        rig.setLockedMainCameraTransformRotation(Vector3.UnitX);
        game.Run(1.5);
        // With x as up, the height of 2.2 over the pivot becomes 2.2 along x, and the eye comes
        // down to the pivot's first height. The pivot's x is read anew here, while its height is
        // compared with the one kept from the start.
        Assert.Equal(2.2f, Eye.X - rig.lockedCameraPivot.Position.X, 0.05f);
        Assert.Equal(0f, Eye.Y - pivot.Y, 0.05f);
        rig.setLockedMainCameraTransformRotation(Vector3.UnitY);
        game.Run(1.5);
        Assert.Equal(2.2f, Eye.Y - pivot.Y, 0.05f);
    }
}
