/*
 * Lets two players loose in one game, the first at the keyboard, the second at a gamepad, and
 * checks that both can still walk afterwards. Play mixes random acts in rounds, while Share brings
 * both to the same thing and then lets something happen to it or to them. Either way ends in Rest,
 * which leads both back from menus and devices and makes each walk a little. All of it runs inside
 * Tell, which adds the latest doings to whatever failed. Renew loads the level again, and must
 * come between two calls of Share that are to start alike.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// Two who try everything at once: any key and any button, while they are hurt, killed and put elsewhere, and while the other one saves,
/// pauses or loses his gamepad. Now and then both want to walk on.
/// </summary>
internal sealed class RandomFriends : IDisposable
{
    private const int Pad = 1;

    /// <summary>What can happen to two who are busy with the same thing.</summary>
    public static readonly (string Name, Action<RandomFriends> Happen)[] Ends =
    [
        ("it is destroyed", static all => all.DestroyBusiness(all.Find(1))),
        ("the first dies", static all => all.Find(1).healthManager!.killByButton()),
        ("the second dies", static all => all.Find(2).healthManager!.killByButton()),
        ("the first falls", static all => all.Find(1).Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 2f, -3f))),
        ("the second loses his gamepad", static all => all.game.Scene.Input.UnplugGamepad(Pad)),
        ("it is saved", static all => all.SaveAndLoad()),
        ("both leave", static _ => { }),
    ];

    /// <summary>
    /// A key is drawn by its place here, so one that is listed more often is pressed more often: E
    /// comes up 3 times in 34.
    /// </summary>
    private static readonly KeyCode[] Keys =
    [
        KeyCode.E, KeyCode.E, KeyCode.E, KeyCode.Escape, KeyCode.I, KeyCode.Tab,
        KeyCode.G, KeyCode.Space, KeyCode.C, KeyCode.F, KeyCode.H, KeyCode.Q, KeyCode.R,
        KeyCode.Alpha1, KeyCode.Alpha2, KeyCode.Mouse0, KeyCode.Mouse0, KeyCode.Mouse1,
        KeyCode.LeftShift, KeyCode.LeftAlt, KeyCode.V, KeyCode.P, KeyCode.Mouse2,
        KeyCode.M, KeyCode.O, KeyCode.Y, KeyCode.L, KeyCode.Return, KeyCode.X, KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.W,
    ];

    /// <summary>
    /// WalkAway holds these keys for the first player, but hands only the index to guestWay.Walk
    /// for the second.
    /// </summary>
    private static readonly KeyCode[] Ways = [KeyCode.W, KeyCode.S, KeyCode.D, KeyCode.A];

    private readonly TestGame game;
    private readonly Random random;
    private readonly string level;
    private readonly Queue<string> doings = new();
    /// <summary>
    /// Triggers to send players to, gathered after each load. Some may be destroyed before the next
    /// one, so GoTo asks whether its choice is still alive.
    /// </summary>
    private readonly List<Collider> reaches = [];
    private readonly WayOut way;
    private readonly GuestWayOut guestWay;

    /// <summary>
    /// The letters of the level go into the seed, so that levels played with the same seed get
    /// different sequences. For "map" and seed 1 that is (109 + 97 + 112) * 1000 + 1 = 318001. A
    /// sum stays the same in each run, which a string's hash code does not.
    /// </summary>
    public RandomFriends(string level, int seed)
    {
        (this.level, random) = (level, new Random(seed + (level.Sum(static letter => letter) * 1000)));
        game = TestGame.LoadToSave(level);
        way = new WayOut(game, Note);
        guestWay = new GuestWayOut(game, Note);
        Party.Invite(game);
        Renew();
    }

    /// <summary>
    /// Once this is true there is nothing left to check here: Rest, Return and WalkAway stop early,
    /// and Play loads the level again.
    /// </summary>
    private bool IsElsewhere => game.Scene.ActiveLevel != level || way.IsOver;

    public void Play(int rounds) => Tell(() =>
    {
        for (int round = 0; round < rounds; round++)
        {
            // An act may lead to another level, and then the round ends before its 16 acts are
            // done.
            for (int doing = 0; doing < 16 && game.Scene.ActiveLevel == level; doing++)
            {
                Act();
                game.Frames(random.Next(1, 25));
            }

            Rest();
            if (IsElsewhere)
            {
                Note("begin anew");
                Renew();
            }
        }
    });

    /// <summary>The other one comes to where the first is busy, and uses what is there, too.</summary>
    public void Share(Moment moment, Action<RandomFriends> end) => Tell(() =>
    {
        // Taken before the moment begins, since beginning it may carry the first player off.
        Vector3 place = Find(1).Transform.Position;
        moment.Begin(game);
        game.Run(0.4);
        playerController guest = Find(2);
        Vector3 now = Find(1).Transform.Position;
        // If he moved less than 3 m, as into a seat, the guest goes to where he stood before,
        // since that is where the thing can be reached from. If he was taken farther, the guest
        // goes to where he is now.
        guest.Transform.Position = (Vector3.Distance(now, place) < 3f ? place : now)
            + (guest.Transform.Up * 0.1f) + (guest.Transform.Right * 0.6f);
        game.Run(0.3);
        game.Tap(InputState.GamepadButton(Pad, 3));
        game.Run(0.6);
        end(this);
        game.Run(0.6);
        // The end may have killed him or thrown him out already, and then there is nothing left to
        // finish.
        if (moment.End != null && !Find(1).isPlayerDead() && moment.IsIn(Find(1)))
        {
            LetGo();
            game.Frames(2);
            moment.End(game);
            game.Run(0.5);
        }

        Rest();
    });

    /// <summary>The level as it was, for whoever comes next.</summary>
    public void Renew()
    {
        LetGo();
        // The pad may have been unplugged by what went before, and without it the second player
        // couldn't do anything.
        game.Scene.Input.PlugGamepad(Pad, "Pad");
        game.Scene.LoadLevel(level);
        game.Run(0.5);
        FindReaches();
    }

    public void Dispose() => game.Dispose();

    private playerController Find(int player) => Friends.Find(game, player);

    private void Tell(Action play)
    {
        try
        {
            play();
        }
        catch (Exception e)
        {
            // The first exception isn't passed on as an inner one, so its type and stack trace are
            // written into the message.
            throw new XunitException($"{e.GetType().Name}: {e.Message}\nafter: {string.Join(", ", doings)}\n{e.StackTrace}");
        }
    }

    private void Act()
    {
        int player = random.Next(1, 3);
        playerController who = Find(player);
        // One time in three the key is held for up to a second, otherwise just tapped.
        double held = random.Next(3) == 0 ? random.NextDouble() : 0.02;
        // Of 30 numbers, 9 press a key, 8 a button and 4 move an axis. Where a condition fails,
        // nothing is done in this turn: killing, for one, comes up in 1 of 90.
        switch (random.Next(30))
        {
            case < 9:
                KeyCode key = Keys[random.Next(Keys.Length)];
                Do($"{key} for {held:0.00} s", () => game.Hold(held, key));
                break;
            case < 17:
                int button = random.Next(10);
                Do($"button {button} for {held:0.00} s", () => game.Hold(held, InputState.GamepadButton(Pad, button)));
                break;
            case < 21:
                var axis = (GamepadAxis)random.Next(Enum.GetValues<GamepadAxis>().Length);
                // Gives -1, -0.5, 0, 0.5 or 1. The axis is not put back here, so he may keep
                // walking or turning during later acts.
                float push = (random.Next(5) - 2) * 0.5f;
                Do($"{axis} {push}", () => game.Scene.Input.MoveGamepad(Pad, axis, push));
                break;
            case 21:
                Do("let go", LetGo);
                break;
            case 22:
                Do($"hurt {player}", () => who.healthManager!.takeHealth(random.Next(30)));
                break;
            case 23 when random.Next(3) == 0:
                Do($"kill {player}", who.healthManager!.killByButton);
                break;
            case 24:
                Do($"fell {player}",
                    () => who.Get<ragdollActivator>()!.pushCharacter(new Vector3(random.Next(-4, 5), 2f, random.Next(-4, 5))));
                break;
            case 25 when reaches.Count > 0 && !Friends.MenusOf(who).gamePaused:
                GoTo(who, reaches[random.Next(reaches.Count)]);
                break;
            case 26 when !Friends.MenusOf(who).gamePaused:
                // 3 - 1 is 2 and 3 - 2 is 1: the other one.
                Transform other = Find(3 - player).Transform;
                Do($"{player} comes to the other", () => who.Transform.Position = other.Position + (other.Up * 0.1f));
                break;
            case 27 when random.Next(4) == 0:
                Do("save and load", SaveAndLoad);
                break;
            case 28 when random.Next(3) == 0:
                Do("gamepad in or out", ChangeGamepad);
                break;
            case 29 when random.Next(3) == 0:
                Do($"what {player} is busy with is destroyed", () => DestroyBusiness(who));
                break;
        }
    }

    /// <summary>Nobody saves who is dead.</summary>
    private void SaveAndLoad()
    {
        if (!applyDamage.checkIfDead(Find(1).Object) && !applyDamage.checkIfDead(Find(2).Object))
        {
            saveGameSystem saves = game.Scene.Find<saveGameSystem>()!;
            saves.saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
            saves.reloadLastCheckpoint();
            // The loaded level needs a moment to start before its triggers are gathered.
            game.Run(0.5);
            FindReaches();
        }
    }

    private void ChangeGamepad()
    {
        if (game.Scene.Input.GamepadNames.Any(static name => name.Length > 0))
        {
            game.Scene.Input.UnplugGamepad(Pad);
        }
        else
        {
            game.Scene.Input.PlugGamepad(Pad, "Pad");
        }
    }

    /// <summary>
    /// Takes the last taker that belongs neither to a player nor to an object whose path starts
    /// with "Game", as destroying those would end the game itself. If there is none, nothing
    /// happens.
    /// </summary>
    private void DestroyBusiness(playerController who) => Friends.TakersOf(game, who)
        .FindLast(static one => !one.Object.Path.StartsWith("Game", StringComparison.Ordinal)
            && one.Object.GetInParents<playerController>() == null)?.Object.Destroy();

    private void FindReaches()
    {
        game.Scene.FindAll(reaches);
        reaches.RemoveAll(static reach => !reach.IsTrigger || reach.Object.GetInParents<gameManager>() != null
            || reach.Object.GetInParents<playerController>() != null);
    }

    private void GoTo(playerController who, Collider reach)
    {
        // The ray starts 1.5 m above the trigger and is 6 m long, so it finds ground down to 4.5 m
        // below it. Without ground he stays where he is, and nothing is noted.
        if (reach.IsAlive()
            && game.Scene.Physics.RayCast(reach.Transform.Position + (Vector3.UnitY * 1.5f), -Vector3.UnitY, out RayHit ground, 6f))
        {
            Do($"{who.Name} goes to {reach.Object.Path}", () => who.Transform.Position = ground.Point + (Vector3.UnitY * 0.05f));
        }
    }

    private void LetGo()
    {
        game.Scene.Input.ReleaseAll();
        foreach (GamepadAxis axis in Enum.GetValues<GamepadAxis>())
        {
            game.Scene.Input.MoveGamepad(Pad, axis, 0f);
        }
    }

    private void Rest()
    {
        Note("rest");
        LetGo();
        game.Scene.Input.PlugGamepad(Pad, "Pad");

        // One may have to wait for the other.
        for (int attempt = 0; attempt < 3; attempt++)
        {
            Return();
        }

        // Return comes before the check, and the check before walking, since nobody can walk out
        // of an open menu.
        for (int player = 1; player <= 2 && !IsElsewhere; player++)
        {
            if (Find(player).isPlayerDead())
            {
                // A guard found him meanwhile.
                Return();
            }

            Friends.Check(game, player);
            WalkAway(player);
        }
    }

    private void Return()
    {
        if (IsElsewhere)
        {
            return;
        }

        way.ReturnToTheGame();
        // Asked again, because the way back may itself have ended the level.
        if (!IsElsewhere && Find(1).Get<climbLedgeSystem>() is { climbingLedge: true })
        {
            game.Tap(KeyCode.S);
            game.Run(1);
        }

        // Passed as a function, so that the answer is the current one whenever it is asked for.
        guestWay.ReturnToTheGame(() => IsElsewhere);
    }

    private void WalkAway(int player)
    {
        for (int attempt = 0; attempt < 3 && !IsElsewhere; attempt++)
        {
            Vector3 start = Find(player).Transform.Position;
            for (int direction = 0; direction < Ways.Length; direction++)
            {
                if (player == 1)
                {
                    game.Hold(0.7, Ways[direction]);
                }
                else
                {
                    guestWay.Walk(direction);
                }

                // Measured from the start of the attempt, not of each direction, so short steps
                // add up: 0.3 m ahead and 0.3 m sideways make 0.42 m, which is enough.
                if (IsElsewhere || Vector3.Distance(start, Find(player).Transform.Position) > 0.4f)
                {
                    return;
                }
            }

            // As out of a chest.
            game.Tap(player == 1 ? KeyCode.Space : InputState.GamepadButton(Pad, 0));
            Return();
        }

        Assert.True(IsElsewhere, $"player {player} can't get away from {Find(player).Transform.Position}: {Find(player).claimed}");
    }

    private void Do(string what, Action act)
    {
        // Noted first, so that an act that throws is the last one in the report.
        Note(what);
        act();
    }

    private void Note(string what)
    {
        doings.Enqueue(what);
        // Only the latest 40 are kept, including what way and guestWay note.
        if (doings.Count > 40)
        {
            doings.Dequeue();
        }
    }
}
