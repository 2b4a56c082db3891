/*
 * Puts the player on the stations of a level in turn, aims the teleport power in random directions
 * from there, and checks whether he can stay where he lands. Play drives it: BeginElsewhere sets
 * him on a station, and Try aims, lets go, waits in Arrive and then watches him frame by frame.
 * Faults are collected as text instead of thrown, so one bad landing doesn't end the run. One
 * Random supplies the directions, so another draw anywhere shifts all later ones for the same
 * seed.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Leaps all over a level to wherever the mark says that he may: up, down, to edges, rails and what moves. The same seed does the same
/// again.
/// </summary>
internal sealed class Leaper : IDisposable
{
    /// <summary>
    /// Game time that he has after arriving to come to rest on the ground.
    /// </summary>
    private const double SecondsToStand = 5;

    private readonly TestGame game;
    private readonly Random random;
    private readonly Playground ground;
    private readonly List<string> failures = [];
    /// <summary>
    /// Counts on through the whole run and wraps round in BeginElsewhere, so a reload goes on with
    /// the next station instead of the first.
    /// </summary>
    private int stations;

    public Leaper(string level, int seed)
    {
        random = new Random(seed);
        ground = Playground.Of(level);
        game = TestGame.Load(level);
        Begin();
    }

    public int Leaps { get; private set; }

    public int Refusals { get; private set; }

    /// <summary>Leaps that ended where nobody can stay.</summary>
    public IReadOnlyList<string> Failures => failures;

    /// <summary>
    /// Looked up at each use, since BeginElsewhere may load the level again and a kept reference
    /// would belong to the old scene.
    /// </summary>
    private playerController player => game.Scene.Find<menuPause>()!.playerControllerManager!;

    public void Play(int looks)
    {
        for (int i = 0; i < looks; i++)
        {
            // Twelve tries follow from one station, each beginning where the last one ended. Since
            // 0 % 12 is 0, the first try also has a station and the power switched on.
            if (i % 12 == 0 || !player.canMove || !player.isFree(claims.legs | claims.body))
            {
                BeginElsewhere();
            }

            Try();
        }
    }

    public void Dispose() => game.Dispose();

    /// <summary>Companions begin fights, and who leaps into one is struck: that is no fault of the place.</summary>
    private void Begin()
    {
        game.Run(1);
        List<findObjectivesSystem> people = [];
        game.Scene.FindAll(people);
        people.ForEach(static one => one.Object.SetActive(false));
    }

    private void BeginElsewhere()
    {
        game.Scene.Input.ReleaseAll();
        // Loads the level again just when something holds him. Begin must follow, because the load
        // brings the companions back.
        if (!player.canMove || !player.isFree(claims.legs | claims.body))
        {
            game.Scene.LoadLevel(ground.Level);
            Begin();
        }

        player.setVisibleToAIState(false);
        player.powersManager!.setTeleportingEnabledState(true);
        player.Get<gravitySystem>()!.setNormal(Vector3.UnitY);
        player.Transform.Position = ground.Stations[stations++ % ground.Stations.Length];
        player.setLastTimeFalling();
        game.Run(1.5);
    }

    /// <summary>Where he passes a new power on the way, a page about it stops the world until it is read.</summary>
    private void Arrive(otherPowers powers)
    {
        playerTutorialSystem pages = game.Scene.Find<playerTutorialSystem>()!;
        game.RunUntil(
            () =>
            {
                if (pages.tutorialOpened)
                {
                    pages.closeTutorial();
                }

                return !powers.teleportInProcess;
            },
            5);
    }

    private void Try()
    {
        otherPowers powers = player.powersManager!;
        Transform view = player.getPlayerCameraManager()!.getCameraTransform()!;
        Vector3 from = player.Transform.Position;
        Vector3 ahead = Rotation.Euler(random.Next(-50, 60), random.Next(360), 0f).Rotate(Vector3.Forward);
        game.Scene.Input.Press(KeyCode.Mouse2);
        for (int i = 0; i < 40; i++)
        {
            Gaze.Turn(game, view, view.Position + (ahead * 20f));
            game.Frames(1);
        }

        // The mark is read while the button is still down, because letting go is what sets off the
        // leap.
        SceneObject mark = powers.teleportMark!;
        bool isOffered = mark.IsActive;
        Vector3 aimed = mark.Transform.Position;
        string surface = game.Scene.Physics.Look(view.Position, view.Forward, out RayHit seen, 60f, powers.teleportLayerMask)
            ? seen.Object.Path : "nothing";
        game.Scene.Input.Release(KeyCode.Mouse2);
        game.Frames(1);
        if (!isOffered)
        {
            Refusals++;
            return;
        }

        Leaps++;
        Arrive(powers);
        // Taken after the arrival, so harm on the way doesn't count against the landing.
        float health = player.healthManager!.healthAmount;
        Vector3 last = player.Transform.Position;
        string? fault = null;
        for (double end = game.Passed + SecondsToStand; game.Passed < end && fault == null;)
        {
            game.Frames(1);
            Vector3 now = player.Transform.Position;
            // More than three metres within one frame is no walk or slide: something has put him
            // elsewhere. The message names the place before that, where the trouble lies.
            fault = Vector3.Distance(last, now) > 3f ? $"is caught below at {last}"
                : player.healthManager!.healthAmount < health - 0.01f ? $"is hurt at {now}"
                : null;
            last = now;
            if (player.playerOnGround && player.Get<Rigidbody>()!.Velocity.Length() < 0.1f)
            {
                break;
            }
        }

        // Matters when the time ran out without another fault. Without gravity he needs no ground.
        fault ??= player.zeroGravityModeOn || player.playerOnGround ? null : $"finds no ground at {last}";
        if (fault != null)
        {
            failures.Add($"{fault}: from {from} to {aimed} on \"{surface}\"");
        }
    }
}
