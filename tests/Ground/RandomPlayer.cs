/*
 * Plays a TestGame with input drawn from one seeded Random and stops with an XunitException when
 * the game throws or a body ends up in an impossible state. Play repeats three steps: Act makes
 * one random move, a burst of frames runs with the mouse still turning, and Look checks the rigid
 * bodies. Act notes most of its moves in a short queue, which Play puts into the failure message.
 * Since all choices share that Random, one draw more, less or in another order changes what a seed
 * does from there on. Input and frame length persist between moves, so their effects pile up.
 */
using System.Numerics;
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
    /// <summary>
    /// Repeated keys weigh the draw: W comes up in three of seven picks, so the walk tends to lead
    /// forward.
    /// </summary>
    private static readonly KeyCode[] Walking = [KeyCode.W, KeyCode.W, KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.LeftShift];
    private static readonly KeyCode[] Actions = [KeyCode.Space, KeyCode.Space, KeyCode.C, KeyCode.E, KeyCode.V, KeyCode.Z, KeyCode.LeftAlt, KeyCode.X];

    private static readonly KeyCode[] Menus =
        [KeyCode.Escape, KeyCode.Escape, KeyCode.Tab, KeyCode.I, KeyCode.M, KeyCode.O, KeyCode.PageUp, KeyCode.PageDown, KeyCode.BackQuote, KeyCode.Return];

    /// <summary>Places that one would need luck to reach: the game goes on there now and then.</summary>
    private static readonly Vector3[] Stations =
    [
        new(0f, 1.6f, -38f), new(-27f, 6.1f, 12f), new(-21f, 6.1f, 20.4f), new(-6.9f, 7f, 23.6f), new(-0.6f, 7.8f, 27.6f), new(9f, 9.1f, 30f),
        new(24f, 9.2f, 32f), new(31f, 1.2f, 8f), new(28f, 1f, -14f), new(7f, 1f, -8f),
    ];

    private readonly TestGame game = new();
    private readonly Random random;
    private readonly List<Button> buttons = [];
    private readonly List<Rigidbody> bodies = [];
    /// <summary>
    /// The last 25 moves, oldest first.
    /// </summary>
    private readonly Queue<string> doings = new();
    /// <summary>
    /// Mouse movement added in each frame of a burst; it stays until Act draws another.
    /// </summary>
    private Vector2 turning;
    /// <summary>
    /// Game seconds, summed from frame lengths and not from the clock; a second call of Play goes
    /// on from here.
    /// </summary>
    private double passed;
    /// <summary>
    /// Moment after which Travel may be chosen again; it starts at zero.
    /// </summary>
    private double nextJourney;

    public RandomPlayer(int seed)
    {
        random = new Random(seed);
        game.Scene.LoadLevel("training-ground");
    }

    public Scene Scene => game.Scene;

    /// <summary>Fails as soon as something is wrong, and tells what was done last.</summary>
    public void Play(double seconds)
    {
        try
        {
            // The end is checked only between bursts, so play may overrun it: 39 frames of 0.07 s
            // are 2.7 s.
            for (double end = passed + seconds; passed < end;)
            {
                Act();
                for (int frames = random.Next(1, 40); frames > 0; frames--)
                {
                    game.Scene.Input.MoveMouseBy(turning);
                    game.Frames(1);
                    passed += game.FrameLength;
                }

                Look();
            }
        }
        catch (Exception e)
        {
            // Failures from Look pass through here too. The caught exception isn't handed on as an
            // inner one, so its stack trace has to go into the text.
            throw new XunitException($"{e.Message}\nin {game.Scene.ActiveLevel} after {passed:0.0} s: {string.Join(", ", doings)}\n{e.StackTrace}");
        }
    }

    public void Dispose() => game.Dispose();

    /// <summary>Bytes that a freshly started level takes.</summary>
    public long MeasureMemory()
    {
        // Held keys would go on acting in the fresh level. The forced collection at the end keeps
        // garbage out of the figure.
        game.Scene.Input.ReleaseAll();
        game.Scene.LoadLevel("training-ground");
        game.Run(0.5);
        return GC.GetTotalMemory(forceFullCollection: true);
    }

    private void Act()
    {
        InputState input = game.Scene.Input;
        // Of 24 numbers, seven hold a walking key, two let go, four tap an action, two turn and
        // three click. A 20 drawn before nextJourney falls to the default and changes the frame
        // length, as 21 to 23 do.
        switch (random.Next(24))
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
                // The upper bounds are exclusive: up to 30 either way sideways and 8 up or down.
                // One draw in three stops the turning.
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
            case 20 when passed > nextJourney:
                nextJourney = passed + 15;
                Travel();
                break;
            default:
                game.FrameLength = random.Next(4) switch { 0 => 1 / 144.0, 1 => 1 / 60.0, 2 => 0.02, _ => 0.07 };
                Note($"frames of {game.FrameLength * 1000:0} ms");
                break;
        }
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
        // Yields -1, -0.5, 0, 0.5 or 1.
        game.Scene.Input.MoveGamepad(1, (GamepadAxis)random.Next(6), (random.Next(5) - 2) * 0.5f);
        game.Tap(InputState.GamepadButton(1, button));
    }

    private void Travel()
    {
        // The stations are places in this one level. Elsewhere, or without a player, nothing
        // happens, though the 15 seconds until the next journey have already begun.
        if (game.Scene.Find<playerController>() is { } player && game.Scene.ActiveLevel == "training-ground")
        {
            Vector3 station = Stations[random.Next(Stations.Length)];
            Note($"go on at {station}");
            player.Transform.Position = station;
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

        // The element's middle, with its depth dropped, serves as the point for the hand.
        Vector3 middle = element.Transform.ToWorldPoint(new Vector3(element.Area.Centre, 0f));
        Hand.Press(game, new Vector2(middle.X, middle.Y));
        Hand.Release(game);
    }

    private void Look()
    {
        bodies.Clear();
        game.Scene.FindAll(bodies);
        foreach (Rigidbody body in bodies)
        {
            Vector3 place = body.Transform.Position;
            // This has to come before the border check: comparisons with NaN are false, so a lost
            // player would pass as being inside.
            if (!Maths.IsFinite(place) || !Maths.IsFinite(body.Velocity) || !Maths.IsFinite(body.Transform.Rotation))
            {
                throw new XunitException($"{body.Object.Path} is at {place}, velocity {body.Velocity}");
            }

            // Only the player is held to the borders; other bodies just need finite values.
            if (body.Get<playerController>() != null && game.Scene.ActiveLevel == "training-ground"
                && (MathF.Abs(place.X) > 66f || MathF.Abs(place.Z) > 66f || place.Y is < -60f or > 120f))
            {
                throw new XunitException($"{body.Object.Path} left the world: {place}");
            }
        }
    }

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
