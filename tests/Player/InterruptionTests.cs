/*
 * Plays whole rooms through simulated keys and looks at the character afterwards. The first test
 * puts him into a move with Begin, breaks into it in four ways, leaves it with End and then
 * measures whether he walks, stands upright and has his camera near him. The second opens the bag
 * while something is held and compares the held objects before and after. Time passes only through
 * the calls on the game, so the length of each Run belongs to the scenario: shortening one can
 * move an interruption to another phase of the move.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whatever a player does when a pause, a menu, a blow or death comes: afterwards the character can walk.</summary>
public sealed class InterruptionTests
{
    [Theory]
    [InlineData("climbing", "ledges", 0f, -2.2f)]
    [InlineData("riding", "zipline", 4f, -21.6f)]
    [InlineData("thrusting", "jetpack", 0f, -6f)]
    [InlineData("flying", "flight", 0f, -20f)]
    public void WhoIsInterruptedCanWalkAfterwards(string move, string room, float y, float z)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        ragdollActivator body = player.Get<ragdollActivator>()!;
        // A short time on the ground keeps the fall after a blow well within the 12 seconds that
        // End allows.
        body.timeToGetUp = 0.1f;
        (string Name, Action Happen)[] interruptions =
        [
            ("a pause, a menu and the other view", () =>
            {
                // Twice leaves a toggled menu or view as it was, so the checks below find the same
                // view as before.
                Twice(game, KeyCode.Escape);
                Twice(game, KeyCode.I);
                Twice(game, KeyCode.V);
            }),
            ("a blow", () => body.pushCharacter(new Vector3(0f, 2f, -4f))),
            ("death", () =>
            {
                player.healthManager!.killByButton();
                game.Run(1);
                body.getUp();
            }),
            ("death in first person", () =>
            {
                // The tap enters first person and the one after getting up leaves it, since the
                // camera is expected at least 1 m from him at the end.
                game.Tap(KeyCode.V);
                game.Run(0.4);
                player.healthManager!.killByButton();
                // Gets up after the timer of the death menu has run out, unlike the plain death
                // above, which waits one second.
                game.RunUntil(() => body.deadMenuTimer <= 0f, 12);
                body.getUp();
                game.Run(1);
                game.Tap(KeyCode.V);
            }),
        ];
        // The four follow one another in the same game, so an interruption that leaves something
        // behind also spoils the moves after it. The name tells in the failure message which one
        // it was.
        foreach ((string name, Action happen) in interruptions)
        {
            player.Transform.Position = new Vector3(0f, y, z);
            game.Run(0.5);
            Begin(game, move);
            happen();
            End(game, player, body);
            Vector3 before = player.Transform.Position;
            game.Hold(0.7, KeyCode.S);
            Assert.True(Vector3.Distance(before, player.Transform.Position) > 1f, $"stands still at {before} after {name}");
            // An upright body has 1 here. A lean of 10 degrees gives 0.985 and fails.
            Assert.Equal(1f, player.Transform.Up.Y, 0.01f);
            Assert.InRange(
                Vector3.Distance(player.getPlayerCameraManager()!.getMainCamera()!.Transform.Position, player.Transform.Position), 1f, 6f);
        }
    }

    /// <summary>What he clicks there isn't thrown at his feet.</summary>
    [Theory]
    [InlineData("carries a crate", KeyCode.Mouse0)]
    [InlineData("carries a crate", KeyCode.G)]
    [InlineData("is busy: drawn crates", KeyCode.Mouse0)]
    public void WhoLooksIntoHisBagKeepsWhatHeHolds(string moment, KeyCode key)
    {
        Moment carrying = Moments.Find(moment);
        using TestGame game = TestGame.Load(carrying.Room);
        game.Run(0.3);
        carrying.Begin(game);
        // Begin may leave keys down, and a key still held would mix with the one tested in the
        // bag.
        game.Scene.Input.ReleaseAll();
        game.Run(1.3);
        List<SceneObject> held = Held();
        // Two empty lists would be equal, too, and the last check would prove nothing.
        Assert.NotEmpty(held);
        game.Tap(KeyCode.Tab);
        game.Run(0.4);
        game.Hold(0.5, key);
        game.Run(0.5);
        Assert.Equal(held, Held());

        // Asks the scene anew at each call and counts a thing as held while it has an owner.
        List<SceneObject> Held()
        {
            List<heldThing> things = [];
            game.Scene.FindAll(things);
            return [.. things.Where(static thing => thing.owner is not null).Select(static thing => thing.Object)];
        }
    }

    private static void Begin(TestGame game, string move)
    {
        switch (move)
        {
            case "climbing":
                game.Scene.Input.Press(KeyCode.W);
                game.Run(0.1);
                game.Tap(KeyCode.Space);
                // Once he hangs, W is let go and pressed anew, which starts the climb. The
                // interruption so comes while he pulls himself up or just after.
                game.RunUntil(() => game.Scene.Find<climbLedgeSystem>()!.climbingLedge, 2);
                game.Scene.Input.Release(KeyCode.W);
                game.Run(0.7);
                game.Hold(0.6, KeyCode.W);
                break;
            case "riding":
                // Waits until the carriage is back at its start, less than 0.2 m from its origin,
                // where he can reach it.
                game.RunUntil(() => game["Zipline/Carriage"].Transform.LocalPosition.Length() < 0.2f);
                game.Run(0.4);
                game.Tap(KeyCode.E);
                game.RunUntil(() => game.Get<zipline>("Zipline").usingZipline, 1);
                game.Run(1);
                break;
            case "thrusting":
                game.Tap(KeyCode.G);
                game.Scene.Input.Press(KeyCode.Space);
                game.Run(1);
                break;
            // Stands for "flying", but a misspelt move would land here as well.
            default:
                game.Tap(KeyCode.G);
                game.Hold(1, KeyCode.W);
                break;
        }
    }

    private static void Twice(TestGame game, KeyCode key)
    {
        game.Tap(key);
        game.Run(0.4);
        game.Tap(key);
        game.Run(0.4);
    }

    /// <summary>Leaves the move as a player would, and comes down.</summary>
    private static void End(TestGame game, playerController player, ragdollActivator body)
    {
        game.Scene.Input.ReleaseAll();
        game.Run(1);
        if (player.Get<climbLedgeSystem>() is { climbingLedge: true })
        {
            game.Tap(KeyCode.S);
        }

        // G is a toggle: tapped after death or a blow had already ended the flight, it would start
        // it again.
        if (player.flyModeActive || player.jetPackEquiped)
        {
            game.Tap(KeyCode.G);
        }

        // Both flags called canMove have to agree, the character's and that of his ragdoll.
        game.RunUntil(() => player.playerOnGround && player.canMove && body.canMove, 12);
        game.Run(0.5);
    }
}
