using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whatever occupies a character gives back what it took, however it ends.</summary>
public sealed class ActivityTests
{
    /// <summary>All that can occupy a player, where one finds it, and what it takes at least.</summary>
    [Theory]
    [InlineData("inventory", "inventory", claims.fullScreenMenu)]
    [InlineData("storage", "inventory", claims.fullScreenMenu | claims.atDevice)]
    [InlineData("map", "map", claims.fullScreenMenu)]
    [InlineData("weapon wheel", "weapons", claims.smallMenu | claims.view)]
    [InlineData("free cursor", "weapons", claims.smallMenu | claims.cursor)]
    [InlineData("console", "console", claims.control | claims.cursor)]
    [InlineData("friends", "allies", claims.fullScreenMenu)]
    [InlineData("control modes", "player-modes", claims.smallMenu | claims.cursor)]
    [InlineData("device", "devices-in-reach", claims.device | claims.appearance)]
    [InlineData("sign", "things-to-read", claims.control | claims.use)]
    [InlineData("locker", "hiding-places", claims.device | claims.touch | claims.hidden)]
    [InlineData("scripted shot", "scripted-shot", claims.control | claims.view | claims.use)]
    [InlineData("ledge", "ledges", claims.control | claims.hands | claims.body)]
    [InlineData("zipline", "zipline", claims.control | claims.use | claims.body)]
    [InlineData("vehicle", "getting-in", claims.control | claims.use | claims.driving | claims.body | claims.health)]
    [InlineData("sleep", "on-foot", claims.control | claims.hands | claims.view)]
    public void NothingStaysClaimed(string activity, string room, claims takes)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(0.3);
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        ragdollActivator body = player.Get<ragdollActivator>()!;
        body.timeToGetUp = 0.1f;
        claims before = player.claimed;
        Vector3 start = player.Transform.Position;
        (string Name, Action<Component> Happen)[] interruptions =
        [
            ("a pause, and when it is switched off", who =>
            {
                // Menus take the first press for themselves.
                do
                {
                    game.Tap(KeyCode.Escape);
                    game.Run(0.3);
                }
                while (game.Scene.Find<gameManager>()!.isGamePaused());

                who.Object.SetActive(IsVital(who));
                who.Enabled = false;
                game.Run(0.3);
                who.Object.SetActive(true);
                who.Enabled = true;
            }),
            ("a blow", _ => body.pushCharacter(new Vector3(0f, 2f, -4f))),
            ("death", _ =>
            {
                body.die(player.Transform.Position);
                game.Run(0.5);
                Assert.True(player.isFree(claims.view | claims.body | claims.atDevice | claims.playerMenu), "goes on after death");
                body.getUp();
            }),
            ("its loss", who => who.Object.Destroy()),
        ];
        foreach ((string name, Action<Component> happen) in interruptions)
        {
            Component who = Begin(game, player, activity);
            game.Run(0.2);
            Assert.Equal(takes, player.claimed & takes);
            if (name == "its loss" && IsVital(who))
            {
                break;
            }

            happen(who);
            game.Scene.Input.ReleaseAll();
            game.RunUntil(() => !player.isDead && body.currentState == ragdollActivator.ragdollState.animated);
            player.Transform.Position = start;
            game.Run(0.5);
            Assert.True(before == player.claimed, $"{player.claimed & ~before} stays claimed after {name}");
        }

        game.Scene.ReloadLevel();
        game.Run(0.3);
        Assert.Equal(before, game.Get<playerController>("Game/Players/Player 1/Character").claimed);
    }

    [Fact]
    public void OnlyOneHasTheBodyAndTheLastToLetGoGivesBackTheHands()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        sleeper first = game.Scene.Create("First").Add<sleeper>(), second = game.Scene.Create("Second").Add<sleeper>();
        callCounter glove = game.Scene.Create("Glove").Add<callCounter>();
        player.occupy(glove, claims.hands);
        first.tuckIn(player, claims.hands | claims.body);
        second.tuckIn(player, claims.hands | claims.body);
        Assert.False(player.isOccupiedBy(first));
        Assert.True(player.mainRigidbody!.IsKinematic);
        second.wake();
        Assert.False(player.mainRigidbody.IsKinematic || player.isFree(claims.hands));
        player.release(glove);
        Assert.Equal(claims.none, player.claimed & claims.hands);
    }

    /// <summary>What has the player now.</summary>
    private static Component Begin(TestGame game, playerController player, string activity)
    {
        switch (activity)
        {
            case "inventory":
                player.Get<inventoryManager>()!.openOrCloseInventory(true);
                return player.Get<inventoryManager>()!;
            case "storage":
                inventoryBankSystem storage = game.Scene.Find<inventoryBankSystem>()!;
                Use(game, player, storage.Transform.Position - (storage.Transform.Forward * 0.9f));
                game.Run(1);
                return storage;
            case "map":
                game.Get<mapSystem>("Game/Players/Player 1/HUD").openOrCloseMap(true);
                return game.Get<mapSystem>("Game/Players/Player 1/HUD");
            case "weapon wheel":
                weaponListManager wheel = game.Get<weaponListManager>("Game/Players/Player 1/HUD/Weapon Wheel");
                wheel.selectWeaponsSlots(true);
                return wheel;
            case "free cursor":
                player.Get<playerWeaponsManager>()!.lockOrUnlockCursor(false);
                return player.Get<playerWeaponsManager>()!;
            case "console":
                game.Scene.Find<consoleMode>()!.openOrCloseConsoleMode(true);
                return game.Scene.Find<consoleMode>()!;
            case "friends":
                player.Get<friendListManager>()!.openOrCloseFriendMenu(true);
                return player.Get<friendListManager>()!;
            case "control modes":
                player.Get<playerStatesManager>()!.openOrCloseControlMode(true);
                return player.Get<playerStatesManager>()!;
            case "device":
                Use(game, player, new Vector3(5f, 0f, -0.4f));
                return game.Get<moveCameraToDevice>("Console");
            case "sign":
                Use(game, player, game["Rules"].Transform.Position - new Vector3(0f, 0f, 1f));
                return game.Get<interactionObjectMessage>("Rules");
            case "locker":
                // Nobody hides from somebody who sees him.
                game.Scene.FindPath("Guard")?.DestroyNow();
                Use(game, player, game["Locker"].Transform.Position + new Vector3(0f, 0f, 0.9f));
                return game.Get<hideCharacterFixedPlaceSystem>("Locker");
            case "scripted shot":
                var shot = game.Get<pauseOrResumePlayerControllerAndCameraSystem>("Shot");
                shot.getCurrentPlayer(player.Object);
                shot.pauseOrPlayPlayerComponents(true);
                return shot;
            case "ledge":
                player.Transform.Position = new Vector3(0f, 0f, -2.2f);
                game.Run(0.5);
                game.Scene.Input.Press(KeyCode.W);
                game.Run(0.1);
                game.Tap(KeyCode.Space);
                game.RunUntil(() => player.Get<climbLedgeSystem>()!.climbingLedge, 2);
                game.Scene.Input.Release(KeyCode.W);
                return player.Get<climbLedgeSystem>()!;
            case "zipline":
                game.Get<zipline>("Zipline").setCurrentPlayer(player.Object);
                game.Get<zipline>("Zipline").activateZipLine();
                return game.Get<zipline>("Zipline");
            case "vehicle":
                Use(game, player, game["Cart"].Transform.Position - new Vector3(1.6f, 0f, 0f));
                return game.Get<vehicleHUDManager>("Cart");
            default:
                sleeper bed = game.Scene.Create("Bed").Add<sleeper>();
                bed.tuckIn(player);
                return bed;
        }
    }

    /// <summary>Without this object there is no player.</summary>
    private static bool IsVital(Component who) => who.Get<playerController>() != null || who.Get<menuPause>() != null;

    private static void Use(TestGame game, playerController player, Vector3 place)
    {
        player.Transform.Position = place;
        game.Run(0.3);
        game.Tap(KeyCode.E);
    }

    /// <summary>A new way to be occupied: one claim, and everything else follows.</summary>
    public sealed class sleeper : Component
    {
        private playerController? guest;

        public void tuckIn(playerController who, claims what = claims.control | claims.hands | claims.devices | claims.menus | claims.view)
        {
            guest = who;
            guest.occupy(this, what, interrupt: wake);
        }

        public void wake() => guest.OrNull()?.release(this);
    }
}
