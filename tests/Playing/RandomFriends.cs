using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// Two who try everything at once: any key and any button, while they are hurt, killed and put elsewhere, while the other one saves, pauses
/// or loses his gamepad. Now and then both want to walk on, and what each sees on his half of the screen must be so.
/// </summary>
public sealed class RandomFriends : IDisposable
{
    private const int Pad = 1;

    private static readonly KeyCode[] Keys =
    [
        KeyCode.E, KeyCode.E, KeyCode.E, KeyCode.Escape, KeyCode.I, KeyCode.Tab, KeyCode.G, KeyCode.Space, KeyCode.C, KeyCode.F, KeyCode.H, KeyCode.Q, KeyCode.R,
        KeyCode.Alpha1, KeyCode.Alpha2, KeyCode.Mouse0, KeyCode.Mouse0, KeyCode.Mouse1, KeyCode.LeftShift, KeyCode.LeftAlt, KeyCode.V, KeyCode.P, KeyCode.Mouse2,
        KeyCode.M, KeyCode.O, KeyCode.Y, KeyCode.L, KeyCode.Return, KeyCode.X, KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.W,
    ];

    private readonly TestGame game;
    private readonly Random random;
    private readonly string level;
    private readonly Queue<string> doings = new();
    private readonly List<Collider> reaches = [];
    private readonly WayOut way;
    private Vector3 start;

    public RandomFriends(string level, int seed)
    {
        (this.level, random) = (level, new Random(seed + (level.Sum(static letter => letter) * 1000)));
        game = TestGame.LoadToSave(level);
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(Pad, "Pad");
        game.Run(0.5);
        way = new WayOut(game, Note);
        start = Find(1).Transform.Position;
        FindReaches();
    }

    public void Play(int rounds)
    {
        try
        {
            for (int round = 0; round < rounds; round++)
            {
                for (int doing = 0; doing < 16; doing++)
                {
                    Act();
                    game.Frames(random.Next(1, 25));
                }

                Note("--- rest");
                game.FrameLength = 0.02;
                Rest();
                if (way.IsOver || game.Scene.ActiveLevel != level)
                {
                    Note("begin anew");
                    game.Scene.LoadLevel(level);
                    game.Run(0.5);
                    FindReaches();
                }
            }
        }
        catch (Exception e)
        {
            throw new XunitException($"{e.GetType().Name}: {e.Message}\nafter: {string.Join(", ", doings)}\n{e.StackTrace}");
        }
    }

    public void Dispose() => game.Dispose();

    private void FindReaches()
    {
        game.Scene.FindAll(reaches);
        reaches.RemoveAll(reach => !reach.IsTrigger || reach.Object.GetInParents<gameManager>() != null || reach.Object.GetInParents<playerController>() != null);
    }

    private menuPause MenusOf(int player) => Find(player).Get<playerStatesManager>()!.pauseManager!;

    /// <summary>Wherever he hangs.</summary>
    private playerController Find(int player)
    {
        List<playerController> all = [];
        game.Scene.FindAll(all);
        return all.Find(one => !one.usedByAI && one.getPlayerSaveID() == player) ?? throw new XunitException($"player {player} is gone");
    }

    private void Act()
    {
        if (game.Scene.ActiveLevel != level || game.Scene.Find<menuPause>() == null)
        {
            return;
        }

        int player = random.Next(1, 3);
        InputState input = game.Scene.Input;
        switch (random.Next(30))
        {
            case < 9:
                KeyCode key = Keys[random.Next(Keys.Length)];
                double held = random.Next(3) == 0 ? random.NextDouble() : 0.02;
                Do($"{key} for {held:0.00} s", () => game.Hold(held, key));
                break;
            case < 17:
                int button = random.Next(10);
                double pressed = random.Next(3) == 0 ? random.NextDouble() : 0.02;
                Do($"pad {button} for {pressed:0.00} s", () => game.Hold(pressed, InputState.GamepadButton(Pad, button)));
                break;
            case < 21:
                var axis = (GamepadAxis)random.Next(Enum.GetValues<GamepadAxis>().Length);
                float push = (random.Next(5) - 2) * 0.5f;
                Do($"{axis} {push}", () => input.MoveGamepad(Pad, axis, push));
                break;
            case 21:
                Do("let go", ReleaseAll);
                break;
            case 22:
                Do($"hurt {player}", () => Find(player).healthManager!.takeHealth(random.Next(30)));
                break;
            case 23 when random.Next(3) == 0:
                Do($"kill {player}", () => Find(player).healthManager!.killByButton());
                break;
            case 24:
                Do($"fell {player}", () => Find(player).Get<ragdollActivator>()!.pushCharacter(new Vector3(random.Next(-4, 5), 2f, random.Next(-4, 5))));
                break;
            case 25 when reaches.Count > 0 && !MenusOf(player).gamePaused:
                GoTo(player, reaches[random.Next(reaches.Count)]);
                break;
            case 26 when !MenusOf(player).gamePaused:
                Do($"{player} comes to the other", () => Find(player).Transform.Position = Find(3 - player).Transform.Position + (Find(3 - player).Transform.Up * 0.1f));
                break;
            case 27 when random.Next(4) == 0 && !applyDamage.checkIfDead(Find(1).Object) && !applyDamage.checkIfDead(Find(2).Object):
                Do("save and load", () =>
                {
                    saveGameSystem saves = game.Scene.Find<saveGameSystem>()!;
                    saves.saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
                    saves.reloadLastCheckpoint();
                    game.Run(0.5);
                    FindReaches();
                });
                break;
            case 28 when random.Next(3) == 0:
                bool isThere = input.GamepadNames.Any(static name => name.Length > 0);
                Do(isThere ? "pad out" : "pad in", () =>
                {
                    if (isThere)
                    {
                        input.UnplugGamepad(Pad);
                    }
                    else
                    {
                        input.PlugGamepad(Pad, "Pad");
                    }
                });
                break;
            case 29 when random.Next(3) == 0:
                Do($"what {player} is busy with is destroyed", () => DestroyBusiness(Find(player)));
                break;
        }
    }

    private void DestroyBusiness(playerController who)
    {
        List<Component> all = [];
        game.Scene.FindAll(all);
        Transform? thing = all.FindLast(one => who.isOccupiedBy(one) && !one.Object.Path.StartsWith("Game", StringComparison.Ordinal)
            && one.Object.GetInParents<playerController>() == null)?.Transform;
        if (thing != null)
        {
            Note(thing.Object.Path);
            while (thing.Parent != null)
            {
                thing = thing.Parent;
            }

            thing.Object.Destroy();
        }
    }

    private void GoTo(int player, Collider reach)
    {
        if (reach.IsAlive() && game.Scene.Physics.RayCast(reach.Transform.Position + (Vector3.UnitY * 1.5f), -Vector3.UnitY, out RayHit ground, 6f))
        {
            Do($"{player} goes to {reach.Object.Path}", () => Find(player).Transform.Position = ground.Point + (Vector3.UnitY * 0.05f));
        }
    }

    private void ReleaseAll()
    {
        game.Scene.Input.ReleaseAll();
        foreach (GamepadAxis axis in Enum.GetValues<GamepadAxis>())
        {
            game.Scene.Input.MoveGamepad(Pad, axis, 0f);
        }
    }

    private void Rest()
    {
        ReleaseAll();
        if (!game.Scene.Input.GamepadNames.Any(static name => name.Length > 0))
        {
            game.Scene.Input.PlugGamepad(Pad, "Pad");
        }

        if (game.Scene.ActiveLevel != level)
        {
            return;
        }

        for (int attempt = 0; attempt < 3; attempt++)
        {
            way.ReturnToTheGame();
            if (game.Scene.ActiveLevel != level || way.IsOver)
            {
                return;
            }

            if (Find(1).Get<climbLedgeSystem>() is { climbingLedge: true })
            {
                game.Tap(KeyCode.S);
                game.Run(1);
            }

            ReturnGuest();
            if (game.Scene.ActiveLevel != level || way.IsOver)
            {
                return;
            }
        }

        Check(1);
        Check(2);
        Walk(1);
        Walk(2);
    }

    private void ReturnGuest()
    {
        const claims Own = claims.legs | claims.hands | claims.view | claims.camera | claims.body | claims.menus | claims.devices;
        for (int attempt = 0; attempt < 14 && game.Scene.ActiveLevel == level && !way.IsOver; attempt++)
        {
            playerController guest = Find(2);
            menuPause menus = MenusOf(2);
            if (!menus.gamePaused && !menus.playerMenuActive && !menus.usingDevice && !menus.dead && guest.isFree(Own))
            {
                break;
            }

            if (menus.dead)
            {
                Note("guest goes on");
                for (int push = 0; push < 4 && game.Scene.Interface.Focused?.Object.Name != "Go On"; push++)
                {
                    game.Scene.Input.MoveGamepad(Pad, GamepadAxis.LeftY, 1f);
                    game.Frames(2);
                    game.Scene.Input.MoveGamepad(Pad, GamepadAxis.LeftY, 0f);
                    game.Frames(2);
                }

                Note($"focus {game.Scene.Interface.Focused?.Object.Path}");
                game.Tap(InputState.GamepadButton(Pad, 0));
                game.Run(1.5);
                continue;
            }

            int? button = game.Scene.Find<playerTutorialSystem>()?.tutorialOpened == true ? 3
                : menus.gamePaused ? 7
                : menus.playerMenuActive ? attempt % 2 == 0 ? 1 : 6
                : !guest.isFree(claims.driving) ? 3
                : menus.usingDevice ? attempt % 3 == 0 ? 7 : attempt % 3 == 1 ? 1 : 3
                : !guest.isFree(claims.dead) ? null
                : !guest.isFree(claims.hands) ? attempt % 3 == 0 ? 10 : attempt % 3 == 1 ? 3 : 4
                : 7;
            if (button == 10)
            {
                Note("guest lets go with dpad left");
                game.Scene.Input.MoveGamepad(Pad, GamepadAxis.DPadX, -1f);
                game.Frames(2);
                game.Scene.Input.MoveGamepad(Pad, GamepadAxis.DPadX, 0f);
            }
            else if (button is { } pressed)
            {
                Note($"guest leaves with {pressed}");
                game.Tap(InputState.GamepadButton(Pad, pressed));
            }

            game.Run(attempt < 4 ? 1.5 : 4);
        }

        if (game.Scene.ActiveLevel == level && !way.IsOver && Find(2).Get<timeBullet>() is { timeBulletActivated: true } slowing)
        {
            slowing.activateTime();
        }

        if (game.Scene.ActiveLevel == level && !way.IsOver && !Find(2).playerOnGround)
        {
            Note("guest comes down");
            game.Scene.Input.MoveGamepad(Pad, GamepadAxis.DPadY, -1f);
            game.Frames(2);
            game.Scene.Input.MoveGamepad(Pad, GamepadAxis.DPadY, 0f);
            game.Run(3);
        }

        game.Run(0.5);
    }

    private void Check(int player)
    {
        playerController who = Find(player);
        playerCamera rig = who.getPlayerCameraManager()!;
        menuPause menus = MenusOf(player);
        string state = $"(player {player} at {who.Transform.Position}, {who.claimed}, by {string.Join(" and ", Takers(who))}, {who.Get<ragdollActivator>()!.currentState})";
        Until(() => !who.isPlayerDead() && !menus.dead && !menus.gamePaused && !menus.playerMenuActive && !menus.usingDevice, $"free {state}");
        Vector3 up = who.currentNormal;
        Until(() => who.isPlayerOnFFOrZeroGravityModeOn() || (Maths.Angle(who.Transform.Up, up) < 4f && Maths.Angle(rig.Transform.Up, up) < 4f),
            $"upright: up {up}, body {who.Transform.Up}, picture {rig.Transform.Up} {state}");
        Until(() => who.canMove, $"can move {state}");
        Require(who.Get<CapsuleCollider>() is { IsTrigger: false, Enabled: true } && !who.mainRigidbody!.IsKinematic, $"solid {state}");
        Until(() => Vector3.Distance(rig.getCameraTransform()!.Position, who.Transform.Position + up) < 12f, $"the camera is near: {rig.getCameraTransform()!.Position} {state}");
        Camera camera = rig.getMainCamera()!;
        Require(camera.IsRunning && camera.Viewport.Width * camera.Viewport.Height < 0.6f && camera.Transform.Parent != null, $"his half of the screen: {camera.Viewport} {state}");
        Require(game.Scene.Time.Scale > 0f && !game.Scene.Audio.IsPaused, $"time passes {game.Scene.Time.Scale} {state}");
        Require(Maths.IsFinite(who.Transform.Position) && who.Transform.Position.Length() < 900f && who.Transform.Position.Y > -80f, $"in the world {state}");
        health life = who.healthManager!;
        Require(life.healthSlider == null || MathF.Abs(life.healthSlider.Value - life.healthAmount) < 1.5f, $"health {life.healthAmount}, shown {life.healthSlider?.Value} {state}");
        Require(life.healthSlider == null || life.healthSlider.Object.IsActive, $"his health is shown {state}");
        playerWeaponsManager weapons = who.weaponsManager!;
        game.Run(0.5);
        if (weapons.isUsingWeapons() && !weapons.weaponsAreMoving() && weapons.getCurrentWeaponSystem() is { } gun && !weapons.usingDualWeapon)
        {
            Require(weapons.currentWeaponNameText == null || weapons.currentWeaponNameText.Value == gun.weaponSettings.Name, $"{gun.weaponSettings.Name} in hand, shown {weapons.currentWeaponNameText?.Value} {state}");
            Require(weapons.currentWeaponAmmoText == null || weapons.currentWeaponAmmoText.Value == gun.getCurrentAmmoText(), $"{gun.getCurrentAmmoText()} rounds, shown {weapons.currentWeaponAmmoText?.Value} {state}");
            Require(!gun.weaponSettings.useCanvasHUD || weapons.weaponsHUD?.IsActive == true, $"the weapon is shown {state}");
        }
    }

    private List<string> Takers(playerController who)
    {
        List<Component> all = [];
        game.Scene.FindAll(all);
        return all.FindAll(who.isOccupiedBy).ConvertAll(static one => $"{one.Object.Path}.{one.GetType().Name}");
    }

    private void Walk(int player)
    {
        for (int attempt = 0; attempt < 3; attempt++)
        {
            playerController who = Find(player);
            Vector3 from = who.Transform.Position;
            for (int direction = 0; direction < 4; direction++)
            {
                if (player == 1)
                {
                    game.Hold(0.7, (KeyCode[])[KeyCode.W, KeyCode.S, KeyCode.A, KeyCode.D] is var ways ? ways[direction] : default);
                }
                else
                {
                    GamepadAxis axis = direction < 2 ? GamepadAxis.LeftY : GamepadAxis.LeftX;
                    game.Scene.Input.MoveGamepad(Pad, axis, direction % 2 == 0 ? 1f : -1f);
                    game.Run(0.7);
                    game.Scene.Input.MoveGamepad(Pad, axis, 0f);
                }

                if (!who.IsAlive() || Vector3.Distance(from, who.Transform.Position) > 0.4f)
                {
                    return;
                }
            }

            if (player == 1)
            {
                game.Tap(KeyCode.Space);
            }
            else
            {
                game.Tap(InputState.GamepadButton(Pad, 0));
            }

            way.ReturnToTheGame();
            ReturnGuest();
            if (way.IsOver || game.Scene.ActiveLevel != level)
            {
                return;
            }
        }

        playerController stuck = Find(player);
        throw new XunitException($"player {player} can't get away from {stuck.Transform.Position}, {stuck.claimed} by {string.Join(" and ", Takers(stuck))}, on the ground {stuck.playerOnGround}");
    }

    private void Until(Func<bool> condition, string what)
    {
        for (int i = 0; i < 60 && !condition(); i++)
        {
            game.Run(0.1);
        }

        Require(condition(), what);
    }

    private static void Require(bool state, string what)
    {
        if (!state)
        {
            throw new XunitException($"Not so: {what}");
        }
    }

    private void Do(string what, Action act)
    {
        Note(what);
        act();
    }

    private void Note(string what)
    {
        doings.Enqueue(what);
        if (doings.Count > 60)
        {
            doings.Dequeue();
        }
    }
}
