/*
 * Puts two players into one game and checks what each of their cameras shows. The scenes differ,
 * so each test loads a game of its own, either from a ready scene or through Party.OfTwo with a
 * starting place for each player. Several tests then move a player, let half a second pass and ask
 * a renderer for its opacity in one given camera, because the same body or box can be whole for
 * one player and faded for the other.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SharedViewTests
{
    /// <summary>Both start below the same camera; then one leaves it.</summary>
    [Fact]
    public void EachOfTwoPlayersHasAView()
    {
        using TestGame game = TestGame.Load("shared-view");
        game.Frames(2);
        playerController[] players = [game.Get<playerController>("Game/Players/Player 1/Character"),
            game.Get<playerController>("Game/Players/Player 2/Character")];
        playerCamera one = players[0].getPlayerCameraManager()!, two = players[1].getPlayerCameraManager()!;
        Assert.Equal(new Vector3(0f, 4f, -9f), one.mainCamera!.Transform.Position);
        Assert.Equal(one.mainCamera.Transform.Position, two.mainCamera!.Transform.Position);
        Assert.Equal(one.mainCamera, game.Scene.Find<gameManager>()!.getMainCamera());
        // Only the second player walks off, so his camera must come free while the first one's
        // stays locked.
        players[1].Transform.Position = new Vector3(2f, 0f, 4f);
        game.Run(1);
        Assert.False(one.isCameraTypeFree());
        Assert.True(two.isCameraTypeFree());
    }

    /// <summary>A friend right before the eye would fill the other half; in his own he stays whole.</summary>
    [Fact]
    public void AFriendBeforeTheEyeFadesForTheOtherAlone()
    {
        using TestGame game = TestGame.Load("two-players");
        game.Run(1);
        playerController host = game.Get<playerController>("Game/Players/Player 1/Character"),
            guest = game.Get<playerController>("Game/Players/Player 2/Character");
        Camera one = host.getPlayerCameraManager()!.mainCamera!, two = guest.getPlayerCameraManager()!.mainCamera!;
        // Flattened to the ground and normalized, the direction gives a point exactly one unit
        // ahead, however far the camera looks down. The height is then taken from the guest, so
        // that the host stands on his level and not at that of the eye.
        Vector3 before = two.Transform.Position + two.Transform.Forward.OnPlane(Vector3.UnitY).Normalized();
        host.Transform.Position = before with { Y = guest.Transform.Position.Y };
        game.Run(0.5);
        Assert.All(Figures(host), figure => Assert.InRange(figure.OpacityIn(two), 0.1f, 0.2f));
        Assert.All(Figures(host), figure => Assert.Equal(1f, figure.OpacityIn(one)));
        Assert.All(Figures(guest), figure => Assert.Equal(1f, figure.OpacityIn(two)));
        host.Transform.Position += 3f * two.Transform.Right;
        game.Run(0.5);
        Assert.All(Figures(host), figure => Assert.Equal(1f, figure.OpacityIn(two)));
    }

    /// <summary>
    /// Whoever goes round it would else see a ghost for as long as his friend has it right before the eye. Films show it whole.
    /// </summary>
    [Fact]
    public void WhatStandsBeforeBothComesBackForWhoeverLeaves()
    {
        using TestGame game = Party.OfTwo("on-foot", new(0f, 0f, 0f), new(0.8f, 0f, 0f));
        playerController host = game.Get<playerController>("Game/Players/Player 1/Character"),
            guest = game.Get<playerController>("Game/Players/Player 2/Character");
        game.Run(1);
        Camera one = host.getPlayerCameraManager()!.mainCamera!, two = guest.getPlayerCameraManager()!.mainCamera!;
        MeshRenderer box = game.Scene.Create("Box").Add<MeshRenderer>();
        box.Mesh = Meshes.Box(new Vector3(1.5f, 0.3f, 0.3f));
        // Halfway between the cameras and half a unit ahead. The players start 0.8 apart and the
        // box reaches 0.75 to each side, so it lies before both.
        box.Transform.Position = ((one.Transform.Position + two.Transform.Position) * 0.5f) + (one.Transform.Forward * 0.5f);
        game.Run(0.5);
        // The greater of the two is at most 0.2, so both cameras have it faded.
        Assert.InRange(MathF.Max(box.OpacityIn(one), box.OpacityIn(two)), 0f, 0.2f);
        Assert.Equal(1f, box.OpacityIn(game.Scene.Create("Film").Add<Camera>()));
        // They leave one after the other: the box has to be whole again for the guest while it is
        // still faded for the host.
        guest.Transform.Position += 5f * two.Transform.Right;
        game.Run(0.5);
        Assert.Equal(1f, box.OpacityIn(two));
        Assert.InRange(box.OpacityIn(one), 0f, 0.2f);
        host.Transform.Position -= 5f * one.Transform.Right;
        game.Run(0.5);
        Assert.Equal(1f, box.OpacityIn(one));
    }

    /// <summary>Half of the screen is narrow, and he stands beside its middle.</summary>
    [Fact]
    public void WhoAimsStandsInHisHalfOfTheScreen()
    {
        using TestGame game = Party.OfTwo("weapons", new(-1f, 0f, -9f), new(1f, 0f, -13f));
        playerController host = game.Get<playerController>("Game/Players/Player 1/Character");
        host.weaponsManager!.selectWeaponByName("Rifle", true);
        game.Run(2);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1.5);
        Assert.True(host.weaponsManager.aimingInThirdPerson);
        Vector3 chest = host.playerCameraManager!.mainCamera!.ToViewport(host.Transform.Position + (1.3f * Vector3.UnitY));
        // Viewport places run from 0 to 1, so the chest has to be well inside the edge and clear
        // of the middle at 0.5.
        Assert.InRange(chest.X, 0.13f, 0.4f);
    }

    /// <summary>His head isn't before his own eyes, and he walks there for everybody else.</summary>
    [Fact]
    public void WhoLooksThroughHisOwnEyesIsSeenByHisFriend()
    {
        using TestGame game = Party.OfTwo("on-foot", new(-1f, 0f, 0f), new(1f, 0f, -4f));
        playerController host = game.Get<playerController>("Game/Players/Player 1/Character"),
            guest = game.Get<playerController>("Game/Players/Player 2/Character");
        game.Tap(KeyCode.V);
        game.Run(1);
        Assert.True(host.firstPersonActive);
        Assert.False(host.SeesHimself());
        Assert.True(host.IsSeenBy(guest.getPlayerCameraManager()!.mainCamera!));

        Transform leg = host.Get<Animator>()!.Bone(HumanBone.LeftUpperLeg)!;
        Quaternion standing = leg.LocalRotation;
        float widest = 0f;
        game.Scene.Input.Press(KeyCode.W);
        for (int frame = 0; frame < 60; frame++)
        {
            game.Frames(1);
            // A leg passes its standing pose again and again in walking, so the last frame alone
            // could read near 0. The widest swing shows that the body really walks, though its
            // owner doesn't see it.
            widest = MathF.Max(widest, Rotation.Angle(standing, leg.LocalRotation));
        }

        Assert.InRange(widest, 15f, 90f);
    }

    /// <summary>The weapon before his own eyes is none of theirs: they see one in the hands of his body.</summary>
    [Fact]
    public void HisFriendSeesWhatHeHolds()
    {
        using TestGame game = Party.OfTwo("weapons", new(-1f, 0f, -9f), new(1f, 0f, -13f));
        playerController host = game.Get<playerController>("Game/Players/Player 1/Character"),
            guest = game.Get<playerController>("Game/Players/Player 2/Character");
        game.Tap(KeyCode.V);
        game.Run(0.5);
        host.weaponsManager!.selectWeaponByName("Rifle", true);
        game.Run(2);
        // This rifle hangs below the character while he looks through his own eyes. The second tap
        // of V ends that, and the same path must then lead nowhere.
        MeshRenderer rifle = game["Game/Players/Player 1/Character/Rifle for friends"].GetInChildren<MeshRenderer>()!;
        Assert.Equal((0f, 1f),
            (rifle.OpacityIn(host.getPlayerCameraManager()!.mainCamera!), rifle.OpacityIn(guest.getPlayerCameraManager()!.mainCamera!)));
        Assert.InRange(Vector3.Distance(rifle.Transform.Position, host.Get<Animator>()!.Bone(HumanBone.RightHand)!.Position), 0f, 0.4f);
        game.Tap(KeyCode.V);
        game.Run(0.5);
        Assert.Null(game.Scene.FindPath("Game/Players/Player 1/Character/Rifle for friends"));
    }

    /// <summary>
    /// Gathers the skinned meshes below the player. Assert.All passes on an empty list, so a search
    /// that finds nothing must fail here, or the opacity checks would prove nothing.
    /// </summary>
    private static List<SkinnedRenderer> Figures(playerController whose)
    {
        List<SkinnedRenderer> found = [];
        whose.Object.GetInChildren(found);
        Assert.NotEmpty(found);
        return found;
    }
}
