using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// Does what no tester would think of: any key at any time, menus in the middle of a jump, saving, loading, wild turns, jerky frames.
/// The same seed does the same again.
/// </summary>
public sealed class RandomPlayer : IDisposable
{
    private static readonly KeyCode[] Walking = [KeyCode.W, KeyCode.W, KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.LeftShift];
    private static readonly KeyCode[] Actions = [KeyCode.Space, KeyCode.Space,
        KeyCode.C, KeyCode.E, KeyCode.V, KeyCode.Z, KeyCode.LeftAlt, KeyCode.X];

    private static readonly KeyCode[] Menus =
        [KeyCode.Escape, KeyCode.Escape, KeyCode.Tab, KeyCode.I, KeyCode.M, KeyCode.O,
            KeyCode.PageUp, KeyCode.PageDown, KeyCode.BackQuote, KeyCode.Return];

    private static readonly KeyCode[] Fighting =
        [KeyCode.Mouse0, KeyCode.Mouse0, KeyCode.Mouse0, KeyCode.Mouse1, KeyCode.R,
            KeyCode.H, KeyCode.Alpha1, KeyCode.Alpha2, KeyCode.F, KeyCode.Q];

    /// <summary>Powers, gravity, loose things, and what vehicles do besides driving.</summary>
    private static readonly KeyCode[] Feats =
        [KeyCode.P, KeyCode.Mouse0, KeyCode.Mouse2, KeyCode.Mouse2, KeyCode.G, KeyCode.G, KeyCode.Y,
            KeyCode.L, KeyCode.E, KeyCode.Space, KeyCode.C, KeyCode.Comma, KeyCode.Period, KeyCode.LeftShift];

    /// <summary>Seconds until somebody wants to know whether all is still well.</summary>
    private const double RestEvery = 60;

    /// <summary>Seconds.</summary>
    private const double LongestFall = 5;

    private readonly Playground ground;
    private readonly TestGame game = new();
    private readonly Random random;
    private readonly List<Button> buttons = [];
    private readonly List<Rigidbody> bodies = [];
    private readonly List<findObjectivesSystem> guards = [];
    private readonly Queue<string> doings = new();
    private readonly WayOut way;
    private readonly Outings outings;
    private readonly Deeds deeds = new();

    /// <summary>One object of each level that was loaded, as long as something still holds it.</summary>
    private readonly List<WeakReference> levels = [];
    private Vector2 turning;
    private double nextJourney;
    private double? seenDeadAt;
    private double nextRest = RestEvery;

    public RandomPlayer(int seed, string level = "training-ground")
    {
        random = new Random(seed);
        ground = Playground.Of(level);
        way = new WayOut(game, Note);
        outings = new Outings(game, random, Note, Pass);
        game.Scene.LoadLevel(level);
    }

    public Scene Scene => game.Scene;

    public Deeds Deeds => deeds;

    /// <summary>Fails as soon as something is wrong, and tells what was done last.</summary>
    public void Play(double seconds)
    {
        try
        {
            for (double end = game.Passed + seconds; game.Passed < end;)
            {
                Act();
                Pass(random.Next(1, 40));
                Look();
                WatchTheDead();
                if (game.Passed > nextRest)
                {
                    nextRest = game.Passed + RestEvery;
                    Rest();
                }
            }
        }
        catch (Exception e)
        {
            throw new XunitException(
                $"{e.Message}\nin {game.Scene.ActiveLevel} after {game.Passed:0.0} s: {string.Join(", ", doings)}\n{e.StackTrace}");
        }
    }

    public void Dispose() => game.Dispose();

    /// <summary>Enters each level: pictures are kept from then on, and buffers as large as the largest level needs them.</summary>
    public void SeeAllLevels()
    {
        KnownGrounds.Most = 1;
        foreach (string level in game.Scene.Project.Levels)
        {
            game.Scene.LoadLevel(level);
            game.Run(0.5);
        }

        game.Scene.LoadLevel(ground.Level);
    }

    /// <summary>What a freshly started level takes in bytes, and how many levels before it are still in memory.</summary>
    public (long Bytes, int Levels) MeasureMemory()
    {
        game.Scene.Input.ReleaseAll();
        game.Scene.LoadLevel(ground.Level);

        // As long as a toast stays, and with it the view that it was shown in.
        game.Run(4.0);

        // The ground of the level that was asked for last is kept, and levels differ by tens of megabytes.
        game.Scene.Navigation.FindNearest(Vector3.Zero, 1f, out _);

        // What is remembered here belongs to the level before, and would keep all of it in memory.
        buttons.Clear();
        bodies.Clear();
        guards.Clear();
        deeds.Forget();
        long bytes = GC.GetTotalMemory(forceFullCollection: true);
        return (bytes, levels.Count(static level => level.IsAlive));
    }

    private void Pass(int frames)
    {
        for (; frames > 0; frames--)
        {
            game.Scene.Input.MoveMouseBy(turning);
            game.Frames(1);
            deeds.Watch(game.Scene, ground.Level, game.Passed);
        }
    }

    private void Act()
    {
        InputState input = game.Scene.Input;
        if (way.IsInMenu && random.Next(6) == 0)
        {
            // There is more to see outside.
            Note("enough of the menu");
            game.Tap(KeyCode.Escape);
        }

        switch (random.Next(32))
        {
            case < 7:
                KeyCode walk = Pick(Walking);
                Note($"hold {walk}");
                input.Press(walk);
                break;
            case < 9:
                Note("let go");
                input.ReleaseAll();
                break;
            case < 13:
                KeyCode action = Pick(Actions);
                Note($"tap {action}");
                game.Tap(action);
                break;
            case < 15:
                turning = random.Next(3) == 0 ? Vector2.Zero : new Vector2(random.Next(-30, 31), random.Next(-8, 9));
                break;
            case 15:
                KeyCode menu = Pick(Menus);
                Note($"tap {menu}");
                game.Tap(menu);
                break;
            case < 19:
                Click();
                break;
            case 19:
                UseGamepad();
                break;
            case > 27:
                KeyCode feat = Pick(Feats);
                double held = random.NextDouble() * 2.0;
                Note($"{feat} for {held:0.0} s");
                game.Hold(held, feat);
                break;
            case > 23:
                Fight(Pick(Fighting));
                break;
            case 20 when game.Passed > nextJourney:
                nextJourney = game.Passed + 15;
                Travel();
                break;
            case 21 or 22:
                outings.Go();
                break;
            default:
                game.FrameLength = random.Next(4) switch { 0 => 1 / 144.0, 1 => 1 / 60.0, 2 => 0.02, _ => 0.07 };
                Note($"frames of {game.FrameLength * 1000:0} ms");
                break;
        }
    }

    /// <summary>
    /// Looks at the nearest guard, if there is one, and goes on pressing: some shots need a held button, and guards come near meanwhile.
    /// </summary>
    private void Fight(KeyCode weapon)
    {
        Note($"fight with {weapon}");
        guards.Clear();
        game.Scene.FindAll(guards);
        Transform? view = game.Scene.Find<playerCamera>()?.getCameraTransform();
        findObjectivesSystem? nearest = view == null
            ? null : guards.MinBy(guard => Vector3.Distance(guard.Transform.Position, view.Position));
        int held = random.Next(1, 20);
        for (int frame = 0; frame < 80; frame++)
        {
            if (view.IsAlive() && nearest.IsAlive())
            {
                Gaze.Turn(game, view, nearest.Transform.Position + (Vector3.UnitY * 1.2f));
            }

            if (frame % (held + 2) == 0)
            {
                game.Scene.Input.Press(weapon);
            }
            else if (frame % (held + 2) == held)
            {
                game.Scene.Input.Release(weapon);
            }

            game.Frames(1);
        }

        game.Scene.Input.Release(weapon);
    }

    private void UseGamepad()
    {
        if (random.Next(3) == 0)
        {
            Note("gamepad in or out");
            if (game.Scene.Input.GamepadNames.Any(static name => name.Length > 0))
            {
                game.Scene.Input.UnplugGamepad(1);
            }
            else
            {
                game.Scene.Input.PlugGamepad(1, "Gamepad");
            }

            return;
        }

        int button = random.Next(10);
        Note($"gamepad {button}");
        game.Scene.Input.MoveGamepad(1, (GamepadAxis)random.Next(6), (random.Next(5) - 2) * 0.5f);
        game.Tap(InputState.GamepadButton(1, button));
    }

    private void Travel()
    {
        if (game.Scene.ActiveLevel != ground.Level)
        {
            Note($"back to {ground.Level}");
            game.Scene.LoadLevel(ground.Level);
            return;
        }

        if (random.Next(4) == 0)
        {
            SaveAndLoad();
        }
        else if (game.Scene.Find<playerController>() is { } player)
        {
            Vector3 station = ground.Stations[random.Next(ground.Stations.Length)];
            Note($"go on at {station}");
            player.gravityManager!.setNormal(Vector3.UnitY);
            player.Transform.Position = station;

            // Weapons get lost on the way; somebody who has none can't be careless with them.
            player.Get<playerWeaponsManager>()?.weaponsList.ForEach(weapon => weapon.setWeaponEnabledState(random.Next(2) == 0));
        }
    }

    /// <summary>Whatever goes on at the moment. Nobody saves who is dead.</summary>
    private void SaveAndLoad()
    {
        if (game.Scene.Find<saveGameSystem>() is { } saves && !applyDamage.checkIfDead(game.Scene.Find<playerController>()!.Object))
        {
            Note("save and load");
            saves.saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
            saves.reloadLastCheckpoint();
            game.Frames(1);
        }
    }

    /// <summary>Clicks one of the buttons that can be seen now.</summary>
    private void Click()
    {
        buttons.Clear();
        game.Scene.FindAll(buttons);
        if (buttons.Count == 0)
        {
            return;
        }

        Button button = buttons[random.Next(buttons.Count)];
        Note($"click {button.Object.Path}");
        Element? element = button.Get<Element>();
        if (element == null)
        {
            return;
        }

        Hand.Press(game, Hand.Middle(element));
        Hand.Release(game);
    }

    private void Look()
    {
        RememberLevel();
        bodies.Clear();
        game.Scene.FindAll(bodies);
        foreach (Rigidbody body in bodies)
        {
            Vector3 place = body.Transform.Position;
            if (!Maths.IsFinite(place) || !Maths.IsFinite(body.Velocity) || !Maths.IsFinite(body.Transform.Rotation))
            {
                throw new XunitException($"{body.Object.Path} is at {place}, velocity {body.Velocity}");
            }

            if (body.Get<playerController>() != null && game.Scene.ActiveLevel == ground.Level && !IsInTheWorld(place))
            {
                throw new XunitException($"{body.Object.Path} left the world: {place}");
            }
        }
    }

    private void RememberLevel()
    {
        if (game.Scene.Find<gameManager>() is { } level && (levels.Count == 0 || levels[^1].Target != level))
        {
            levels.Add(new WeakReference(level));
        }
    }

    /// <summary>Whoever dies gets the death screen soon, wherever it was.</summary>
    private void WatchTheDead()
    {
        menuPause? hud = game.Scene.Find<menuPause>();
        playerController? player = hud?.playerControllerManager;
        if (player == null || !applyDamage.checkIfDead(player.Object) || hud!.dead || hud.gamePaused)
        {
            seenDeadAt = null;
        }
        else if (game.Passed > (seenDeadAt ??= game.Passed) + 40)
        {
            throw new XunitException($"The player lies dead at {player.Transform.Position}, and no death screen comes.");
        }
    }

    /// <summary>Whatever he did, he can walk on, and the chapter can still be won.</summary>
    private void Rest()
    {
        if (game.Scene.ActiveLevel != ground.Level || way.IsOver)
        {
            Note("begin anew");
            game.Scene.LoadLevel(ground.Level);
            return;
        }

        game.FrameLength = 0.02;
        way.Take();
        if (way.IsOver)
        {
            return;
        }

        CheckPeace();
        List<objectiveEventSystem> missions = [];
        game.Scene.FindAll(missions);
        foreach (Playground.Need need in ground.Needs)
        {
            bool isOver = missions.Exists(
                mission => mission.objectiveInfoList.Exists(step => step.Name == need.Step && step.subObjectiveComplete));
            if (!isOver && !need.AnyOf.Any(IsThere))
            {
                throw new XunitException($"Nobody can do \"{need.Step}\": {string.Join(", ", need.AnyOf)} is lost.");
            }
        }
    }

    /// <summary>What he left behind is silent, time goes on as usual, and he sees himself.</summary>
    private void CheckPeace()
    {
        playerController player = game.Scene.Find<menuPause>()!.playerControllerManager!;

        // Whoever walked off a roof hears the wind until he lands.
        for (double start = game.Passed; !player.playerOnGround && game.Passed < start + LongestFall;)
        {
            game.Frames(1);
        }

        game.Run(0.3);
        if (game.Scene.Find<menuPause>()!.speed.isWaitedFor)
        {
            // A hint had its moment just now.
            way.ReturnToTheGame();
        }

        float distance = Vector3.Distance(player.getPlayerCameraManager()!.getCameraTransform()!.Position, player.Transform.Position);
        List<slowMotionZone> zones = [];
        game.Scene.FindAll(zones);
        bool isInZone = zones.Exists(zone => zone.Get<Collider>()!.Bounds.DistanceSquared(player.Transform.Position) < 1f);
        if ((game.Scene.Time.Scale != 1f && !isInZone) || game.Scene.Audio.IsPaused || distance > 12f)
        {
            throw new XunitException(
                $"Time passes {game.Scene.Time.Scale} times as fast, the sound is {(game.Scene.Audio.IsPaused ? "off" : "on")}, the camera {distance} m away.");
        }

        foreach (AudioSource source in game.Scene.Audio.Sources)
        {
            bool isHis = source.Object.GetInParents<playerController>() != null
                || (source.Object.GetInParents<vehicleHUDManager>() is { isBeingDriven: false } left
                    && left.mainRigidbody!.Velocity.Length() < 1f);

            // A beam that strikes him goes on from him for as long as he stands in it.
            if (isHis && source.Get<laserPlayer>() == null && source is { Loops: true, IsPlaying: true, Volume: > 0.05f })
            {
                throw new XunitException($"{source.Object.Path} goes on with \"{source.Clip?.Name}\", though nobody does anything there.");
            }
        }
    }

    /// <summary>A vehicle that drives, or a thing that lies somewhere or is carried.</summary>
    private bool IsThere(string thing)
    {
        if (game.Scene.FindPath(thing)?.Get<vehicleHUDManager>() is { } vehicle)
        {
            return !vehicle.destroyed && IsInTheWorld(vehicle.Transform.Position);
        }

        List<inventoryObject> lying = [];
        game.Scene.FindAll(lying);
        return lying.Exists(other => other.inventoryObjectInfo.Name == thing && IsInTheWorld(other.Transform.Position))
            || game.Scene.Find<inventoryManager>()!.inventoryList.Exists(slot => slot.Name == thing && slot.amount > 0);
    }

    private bool IsInTheWorld(Vector3 place) => MathF.Abs(place.X) <= ground.HalfWidth
        && MathF.Abs(place.Z) <= ground.HalfLength && place.Y is >= -60f and <= 120f;

    private KeyCode Pick(KeyCode[] keys) => keys[random.Next(keys.Length)];

    private void Note(string doing)
    {
        doings.Enqueue(doing);
        if (doings.Count > 25)
        {
            doings.Dequeue();
        }
    }
}
