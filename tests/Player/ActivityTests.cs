using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit;

namespace Tarnwick.Tests;

/// <summary>Whatever occupies a character gives back what it took, however it ends.</summary>
public sealed class ActivityTests
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>All that can occupy a player: its room, what it takes at least, and how it begins. The component is the one that has the player.</summary>
    private static readonly Dictionary<string, (string Room, claims Takes, Func<TestGame, playerController, Component> Begin)> Activities = new()
    {
        ["inventory"] = ("inventory", claims.fullScreenMenu, static (_, player) =>
        {
            player.Get<inventoryManager>()!.openOrCloseInventory(true);
            return player.Get<inventoryManager>()!;
        }),
        ["storage"] = ("inventory", claims.fullScreenMenu | claims.atDevice, static (game, player) =>
        {
            inventoryBankSystem storage = game.Scene.Find<inventoryBankSystem>()!;
            player.Transform.Position = storage.Transform.Position - (storage.Transform.Forward * 0.9f);
            game.Run(0.3);
            game.Tap(KeyCode.E);
            game.Run(1);
            return storage;
        }),
        ["weapon wheel"] = ("weapons", claims.smallMenu | claims.view, static (game, _) =>
        {
            weaponListManager wheel = game.Scene.Find<weaponListManager>()!;
            wheel.selectWeaponsSlots(true);
            return wheel;
        }),
        ["free cursor"] = ("weapons", claims.smallMenu | claims.cursor, static (_, player) =>
        {
            player.Get<playerWeaponsManager>()!.lockOrUnlockCursor(false);
            return player.Get<playerWeaponsManager>()!;
        }),
        ["console"] = ("console", claims.control | claims.cursor, static (game, _) =>
        {
            consoleMode console = game.Scene.Find<consoleMode>()!;
            console.openOrCloseConsoleMode(true);
            return console;
        }),
        ["list of friends"] = ("allies", claims.fullScreenMenu, static (_, player) =>
        {
            player.Get<friendListManager>()!.openOrCloseFriendMenu(true);
            return player.Get<friendListManager>()!;
        }),
        ["control modes"] = ("player-modes", claims.smallMenu | claims.cursor, static (_, player) =>
        {
            player.Get<playerStatesManager>()!.openOrCloseControlMode(true);
            return player.Get<playerStatesManager>()!;
        }),
        ["console desk"] = ("devices-in-reach", claims.device | claims.appearance, static (game, player) =>
        {
            player.Transform.Position = new Vector3(5f, 0f, -0.4f);
            game.Run(0.3);
            game.Tap(KeyCode.E);
            return game.Get<moveCameraToDevice>("Console");
        }),
        ["locker to hide in"] = ("hiding-places", claims.device | claims.touch | claims.hidden, static (game, player) =>
        {
            player.Transform.Position = game["Locker"].Transform.Position + new Vector3(0f, 0f, 0.9f);
            game.Run(0.2);
            game.Tap(KeyCode.E);
            return game.Get<hideCharacterFixedPlaceSystem>("Locker");
        }),
        ["scripted shot"] = ("scripted-shot", claims.control | claims.view | claims.use, static (game, player) =>
        {
            var shot = game.Get<pauseOrResumePlayerControllerAndCameraSystem>("Shot");
            shot.getCurrentPlayer(player.Object);
            shot.pauseOrPlayPlayerComponents(true);
            return shot;
        }),
        ["ledge"] = ("ledges", claims.control | claims.hands | claims.body, static (game, player) =>
        {
            player.Transform.Position = new Vector3(0f, 0f, -2.2f);
            game.Run(0.5);
            game.Scene.Input.Press(KeyCode.W);
            game.Run(0.1);
            game.Tap(KeyCode.Space);
            game.RunUntil(() => player.Get<climbLedgeSystem>()!.climbingLedge, 2);
            game.Scene.Input.Release(KeyCode.W);
            return player.Get<climbLedgeSystem>()!;
        }),
        ["zipline"] = ("zipline", claims.control | claims.use | claims.body, static (game, player) =>
        {
            zipline line = game.Get<zipline>("Zipline");
            line.setCurrentPlayer(player.Object);
            line.activateZipLine();
            return line;
        }),
        ["seat"] = ("on-foot", claims.control | claims.driving, static (game, player) =>
        {
            SceneObject car = game.Scene.Create("Car");
            player.setDrivingState(true, car);
            return car.Transform;
        }),
        ["sleep"] = ("on-foot", claims.control | claims.hands | claims.view, static (game, player) =>
        {
            sleeper bed = game.Scene.Create("Bed").Add<sleeper>();
            bed.tuckIn(player);
            return bed;
        }),
    };

    public static TheoryData<string> Names => [.. Activities.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void NothingStaysClaimed(string activity)
    {
        (string room, claims takes, Func<TestGame, playerController, Component> begin) = Activities[activity];
        using TestGame game = TestGame.Load(room);
        game.Run(0.3);
        playerController player = game.Get<playerController>($"{Player}/Character");
        ragdollActivator body = player.Get<ragdollActivator>()!;
        body.timeToGetUp = 0.1f;
        claims before = player.claimed;
        (string Name, Action<Component> Happen)[] interruptions =
        [
            ("a pause and the end of its component", who =>
            {
                game.Tap(KeyCode.Escape);
                game.Run(0.3);
                game.Tap(KeyCode.Escape);
                game.Run(0.3);
                who.Enabled = false;
                game.Run(0.3);
                who.Enabled = true;
            }),
            ("a blow", _ => body.pushCharacter(new Vector3(0f, 2f, -4f))),
            ("death", _ =>
            {
                player.healthManager!.killByButton();
                game.Run(0.5);
                Assert.True(player.isFree(takes & ~(claims.control | claims.hands | claims.devices | claims.menus)), "the dead go on");
                body.getUp();
            }),
            ("the loss of its object", who => who.Object.Destroy()),
        ];
        foreach ((string name, Action<Component> happen) in interruptions)
        {
            Component who = begin(game, player);
            game.Run(0.2);
            Assert.Equal(takes, player.claimed & takes);
            if (who.Object == player.Object && name == interruptions[^1].Name)
            {
                break;
            }

            happen(who);
            game.Scene.Input.ReleaseAll();
            game.RunUntil(() => !player.isDead && body.currentState == ragdollActivator.ragdollState.animated);
            game.Run(0.5);
            Assert.True(before == player.claimed, $"after {name} {player.claimed & ~before} is still claimed");
        }

        game.Scene.ReloadLevel();
        game.Run(0.3);
        Assert.Equal(before, game.Get<playerController>($"{Player}/Character").claimed);
    }

    /// <summary>A new way to be occupied: one claim, and everything else follows.</summary>
    public sealed class sleeper : Component
    {
        private playerController? guest;

        public void tuckIn(playerController who)
        {
            guest = who;
            guest.occupy(this, claims.control | claims.hands | claims.devices | claims.menus | claims.view, interrupt: wake);
        }

        public void wake() => guest.OrNull()?.release(this);
    }
}
