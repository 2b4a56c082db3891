/*
 * Has one of two players bring up a single aiming or landing mark, then checks how it looks from
 * both cameras. Each case loads its room with two players side by side, and Show presses the keys
 * that make the mark appear and returns its object. The test collects the renderers at and below
 * that object, which must be fully opaque for player 1 and wholly invisible for player 2. The
 * check follows at once, so Show has to return while the mark is still up.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two aim side by side: each sees only his own marks, which look alike.</summary>
public sealed class OwnMarksTests
{
    private const string Host = "Game/Players/Player 1/Character";

    [Theory]
    [InlineData("teleport", "where he leaps", 0f)]
    [InlineData("weapons", "where his grenade flies", -9f)]
    [InlineData("vehicle-weapons", "where his car throws", 0f)]
    [InlineData("jet", "where his jet lands", 0f)]
    [InlineData("jetpack", "where he lands himself", 0f)]
    public void NobodySeesWhatTellsHisFriend(string room, string what, float z)
    {
        using TestGame game = Party.OfTwo(room, new(-2f, 0f, z), new(-4f, 0f, z));
        SceneObject mark = Show(game, what);
        List<Renderer> parts = [];
        mark.GetInChildren(parts);
        // Assert.All passes on an empty list, so without this a mark that has no renderers would
        // count as hidden from the friend.
        Assert.NotEmpty(parts);
        Camera own = FindEyes(game, Host), friends = FindEyes(game, "Game/Players/Player 2/Character");
        Assert.All(parts, part => Assert.Equal((1f, 0f), (part.OpacityIn(own), part.OpacityIn(friends))));
    }

    /// <summary>
    /// The texts are those of the test's cases. The jet has none of its own here and comes in by
    /// default, so a mistyped text would end up in the jet's branch.
    /// </summary>
    private static SceneObject Show(TestGame game, string what)
    {
        switch (what)
        {
            case "where he leaps":
                game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").setLookAngleValue(new Vector2(0f, 20f));
                game.Scene.Input.Press(KeyCode.Mouse2);
                game.Run(0.6);
                return game[$"{Host}/Teleport Mark"];
            case "where his grenade flies":
                playerWeaponsManager weapons = game.Get<playerController>(Host).weaponsManager!;
                weapons.selectWeaponByName("Launcher", true);
                game.Run(2);
                game.Scene.Input.Press(KeyCode.Mouse1);
                launchTrayectory arc = weapons.getIKWeaponSystem("Launcher")!.getWeaponSystemManager()!.parable!;
                // The arc appears only some time after the aiming key goes down, so its own flag
                // is awaited rather than a fixed time.
                game.RunUntil(() => arc.parableEnabled, 3, "the way of a grenade");
                game.Frames(2);
                return arc.Object;
            case "where his car throws":
                game.Get<IKDrivingSystem>("Car/Seats").setDriverExternally(game[Host]);
                game.Run(1);
                game.Tap(KeyCode.Alpha4);
                game.Run(0.5);
                return game["Car/Guns/Arc"];
            case "where he lands himself":
                // Nine metres up, his own height and that of the ground are far apart: a mark
                // within 0.05 of zero lies on the floor and not at his feet.
                game.Get<playerController>(Host).Transform.Position += new Vector3(0f, 9f, 0f);
                game.Run(0.3);
                Assert.Equal(0f, game[$"{Host}/Land Mark"].Transform.Position.Y, 0.05f);
                return game[$"{Host}/Land Mark"];
            default:
                game.GetIn<airCraftController>("Jet");
                game.Run(1);
                game.Tap(KeyCode.L);
                game.Run(3);
                // The jet is put in its place only after the landing key has had its three
                // seconds, and the frames that follow let the mark catch up with the new pose.
                game["Jet"].Transform.SetPose(new Vector3(0f, 4f, -8f), Quaternion.Identity);
                game.Frames(3);
                return game["Jet/Land Mark"];
        }
    }

    private static Camera FindEyes(TestGame game, string who) => game.Get<playerController>(who).playerCameraManager!.mainCamera!;
}
