/*
 * Plays one room with random input drawn from a seed and throws an XunitException once the player
 * can't go on as he should. A round of Play makes twelve acts with some frames between them, then
 * has WayOut bring him back and walk him away, with a check of his posture between the two and of
 * time, sound, camera and body after them. Acts are noted before they run, so that a failure tells
 * the last thirty. One Random serves the constructor's caller and the acts alike: a draw added
 * anywhere changes what a seed plays from there on.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// Tries everything in a room without reading its sign: any key, menu and thing, while it is hit, knocked down or killed. Now and then it
/// wants to walk on, as a person would: it closes what is open, goes on after a death, and must get away.
/// </summary>
public sealed class RandomVisitor : IDisposable
{
    /// <summary>
    /// A key is drawn by its place in this list, so repeating it makes it likelier: E holds 3 of
    /// the 36 places and comes once in twelve draws.
    /// </summary>
    private static readonly KeyCode[] Keys =
    [
        KeyCode.E, KeyCode.E, KeyCode.E, KeyCode.Escape, KeyCode.I, KeyCode.Tab,
        KeyCode.N, KeyCode.U, KeyCode.G, KeyCode.Space, KeyCode.C, KeyCode.F,
        KeyCode.H, KeyCode.Q, KeyCode.R, KeyCode.K, KeyCode.J, KeyCode.T,
        KeyCode.Z, KeyCode.Alpha1, KeyCode.Alpha2, KeyCode.Alpha3, KeyCode.Mouse0,
        KeyCode.Mouse1, KeyCode.LeftShift, KeyCode.LeftAlt, KeyCode.RightBracket, KeyCode.V,
        KeyCode.P, KeyCode.P, KeyCode.Mouse0, KeyCode.Mouse2, KeyCode.M, KeyCode.O, KeyCode.F3, KeyCode.Return,
    ];

    private static readonly KeyCode[] Steps = [KeyCode.W, KeyCode.S, KeyCode.A, KeyCode.D];

    private readonly TestGame game;
    private readonly Random random;
    /// <summary>
    /// The latest deeds, oldest first, 30 at most.
    /// </summary>
    private readonly Queue<string> doings = new();
    /// <summary>
    /// Gathered once at the start. Some may be gone later, which is why GoTo asks whether its
    /// target is alive.
    /// </summary>
    private readonly List<Collider> reaches = [];
    private readonly KeyCode[] keys = Keys;
    private readonly WayOut way;

    public RandomVisitor(string room, int seed)
        : this(TestGame.Load(room), seed)
    {
    }

    /// <summary>
    /// Takes the game over: disposing of the visitor disposes of the game.
    /// </summary>
    public RandomVisitor(TestGame game, int seed)
    {
        this.game = game;
        random = new Random(seed);
        way = new WayOut(game, Note);
        game.Frames(2);
        Walker = game.Get<playerController>("Game/Players/Player 1/Character");
        if (Walker.Get<gravitySystem>()!.gravityPowerEnabled)
        {
            // Gravity keys are worth pressing only where he has that power. The list grows to 41
            // places, of which Y has three and L two.
            keys = [.. Keys, KeyCode.Y, KeyCode.Y, KeyCode.Y, KeyCode.L, KeyCode.L];
        }

        game.Scene.FindAll(reaches);
        // Leaves the triggers that he can go to. Those he carries himself would only send him to
        // where he is.
        reaches.RemoveAll(reach => !reach.IsTrigger || reach.Object.GetInParents<gameManager>() != null
            || reach.Object.GetInParents<playerController>() != null);
    }

    private SceneObject Character => Walker.Object;

    /// <summary>Not found by its path: a zipline takes it away from its place.</summary>
    private playerController Walker { get; }

    private menuPause Menus => game.Get<menuPause>("Game/Players/Player 1/HUD");

    public void Play(int rounds)
    {
        try
        {
            for (int round = 0; round < rounds; round++)
            {
                for (int doing = 0; doing < 12; doing++)
                {
                    Act();
                    game.Frames(random.Next(1, 25));
                }

                // Menus and death must be over before the posture is judged, and he is judged
                // before walking, so that a few steps can't hide a lean.
                way.ReturnToTheGame();
                StandUpright();
                way.WalkAway();
                LookRound();
            }
        }
        catch (Exception e)
        {
            // RandomVisitorTests catches this type alone, so whatever broke is turned into it,
            // with the deeds that led there.
            throw new XunitException($"{e.Message}\nafter: {string.Join(", ", doings)}\n{e.StackTrace}");
        }
    }

    public void Dispose() => game.Dispose();

    private void Act()
    {
        // A case whose condition fails goes on to the default, a key press, as 8 and 9 do
        // outright. Death needs a 6 and then one chance in three, so it comes in about one act of
        // 36.
        switch (random.Next(12))
        {
            case < 3:
                KeyCode step = Steps[random.Next(Steps.Length)];
                // The key stays down through the following acts until something lets go of it, so
                // two directions may be held at once.
                Do($"hold {step}", () => game.Scene.Input.Press(step));
                break;
            case 3:
                Do("let go", game.Scene.Input.ReleaseAll);
                break;
            case 4 or 11 when reaches.Count > 0 && !Menus.gamePaused:
                GoTo(reaches[random.Next(reaches.Count)]);
                break;
            case 10:
                HoldOnGamepad();
                break;
            case 5:
                Do("hurt", () => Character.Get<health>()!.takeHealth(random.Next(30)));
                break;
            case 6 when random.Next(3) == 0:
                Do("die", () => Character.Get<health>()!.killByButton());
                break;
            case 7 when random.Next(2) == 0:
                Do("fall", () => Character.Get<ragdollActivator>()!.damageToFall());
                break;
            default:
                KeyCode key = keys[random.Next(keys.Length)];
                // One press in three is held for up to a second, the others are mere taps.
                double held = random.Next(3) == 0 ? random.NextDouble() : 0.02;
                Do($"{key} for {held:0.00} s", () => game.Hold(held, key));
                break;
        }
    }

    private void HoldOnGamepad()
    {
        KeyCode button = InputState.GamepadButton(1, random.Next(10));
        KeyCode second = InputState.GamepadButton(1, random.Next(10));
        var axis = (GamepadAxis)random.Next(8);
        float far = random.Next(2) == 0 ? 1f : -1f;
        double held = random.NextDouble() * 1.2;
        // What to press is drawn beforehand, so that the note tells exactly what is done. The axis
        // goes back to 0 at the end, or it would push on through later acts.
        Do($"{button}, {second} and {axis} to {far} for {held:0.00} s", () =>
        {
            game.Scene.Input.PlugGamepad(1, "Pad");
            game.Scene.Input.MoveGamepad(1, axis, far);
            game.Hold(held, button, second);
            game.Scene.Input.MoveGamepad(1, axis, 0f);
        });
    }

    private void GoTo(Collider reach)
    {
        // The ray starts 1.5 above the thing and is 6 long, so ground down to 4.5 below it is
        // found. Without ground, or when the thing is gone, this act does nothing.
        if (reach.IsAlive()
            && game.Scene.Physics.RayCast(reach.Transform.Position + (Vector3.UnitY * 1.5f), -Vector3.UnitY, out RayHit ground, 6f))
        {
            Do($"go to {reach.Object.Path}", () => Walker.Transform.Position = ground.Point + (Vector3.UnitY * 0.05f));
            if (random.Next(3) > 0)
            {
                // He stands there a moment first, so that the trigger can notice him before E is
                // pressed.
                game.Run(0.3);
                Do("use it", () => game.Tap(KeyCode.E));
            }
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
        if (doings.Count > 30)
        {
            doings.Dequeue();
        }
    }

    /// <summary>Nothing of what he did goes on: time, sound, the view and his own shape are as ever.</summary>
    private void LookRound()
    {
        game.Scene.Input.ReleaseAll();
        // Time for what was begun to run out by itself. What is still odd after it counts as left
        // behind.
        game.Run(2.5);
        if (!Walker.canMove || Menus.gamePaused)
        {
            // Something else has him by now.
            return;
        }

        playerCamera rig = Walker.getPlayerCameraManager()!;
        CapsuleCollider shape = Walker.Get<CapsuleCollider>()!;
        float away = Vector3.Distance(rig.getMainCamera()!.Transform.Position, Walker.Transform.Position + Walker.Transform.Up);
        bool isInSlowPlace = game.Scene.Find<slowMotionZone>() != null;
        // Some oddities are allowed: another pace of time where the room has a slow zone, a
        // distant view unless the camera is free, and a low body while he crouches.
        if ((game.Scene.Time.Scale != 1f && !isInSlowPlace) || game.Scene.Audio.IsPaused || (rig.isCameraTypeFree() && away > 8f)
            || !shape.Enabled || (!Walker.crouching && shape.Height < 1.5f) || Walker.mainRigidbody!.IsKinematic)
        {
            throw new XunitException(
                $"all isn't as ever at {Walker.Transform.Position}: time {game.Scene.Time.Scale}, silence {game.Scene.Audio.IsPaused}, "
                + $"view {away} m away, shape {shape.Enabled} of {shape.Height} m, kinematic {Walker.mainRigidbody!.IsKinematic}");
        }
    }

    /// <summary>Whatever ended, body and picture are upright for the gravity in force.</summary>
    private void StandUpright()
    {
        Vector3 up = Walker.currentNormal;
        bool isLeaning = Maths.Angle(Walker.Transform.Up, up) > 3f || Maths.Angle(Walker.getPlayerCameraManager()!.Transform.Up, up) > 3f;
        // The dead and the weightless have no upright to keep. For others a body that is still a
        // trigger is as wrong as a leaning one, since it would not be solid.
        if (!Walker.isPlayerDead() && !Walker.isPlayerOnFFOrZeroGravityModeOn() && (isLeaning || Walker.Get<CapsuleCollider>()!.IsTrigger))
        {
            throw new XunitException(
                $"leans at {Walker.Transform.Position} on the ground {Walker.playerOnGround}: its up is {up}, that of the body {Walker.Transform.Up}, "
                + $"of the picture {Walker.getPlayerCameraManager()!.Transform.Up}; solid: {!Walker.Get<CapsuleCollider>()!.IsTrigger}");
        }
    }
}
