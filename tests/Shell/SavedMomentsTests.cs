using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whatever somebody is doing when the game is saved, he can go on afterwards, and after the next save, too. A new thing to do is one more
/// line in <see cref="Moments"/>.
/// </summary>
public sealed class SavedMomentsTests
{
    private const string Character = "Game/Players/Player 1/Character";

    public static TheoryData<string> Names => [.. Moments.Common.Select(static moment => moment.Name)];

    public static TheoryData<string, bool, bool> All
    {
        get
        {
            TheoryData<string, bool, bool> all = [];
            foreach (Moment moment in Moments.Common)
            {
                all.Add(moment.Name, false, true);
                all.Add(moment.Name, true, false);
                all.Add(moment.Name, true, true);
            }

            return all;
        }
    }

    /// <summary>Alone, and by hand.</summary>
    [Theory, Trait("Pace", "Fast")]
    [MemberData(nameof(Names))]
    public void HeGoesOn(string moment) => GoOn(moment, atCheckpoint: false, isOfTwo: false);

    [Theory, Trait("Kind", "Endurance")]
    [MemberData(nameof(All))]
    public void HeGoesOnHoweverItWasSavedAndWhoeverPlays(string moment, bool atCheckpoint, bool isOfTwo) =>
        GoOn(moment, atCheckpoint, isOfTwo);

    private static void GoOn(string name, bool atCheckpoint, bool isOfTwo)
    {
        Moment moment = Moments.Find(name);
        using var game = TestGame.LoadToSave(moment.Room);
        if (isOfTwo)
        {
            Party.Invite(game);
            game.Scene.Input.PlugGamepad(1, "Pad");
            game.Run(0.5);
        }

        moment.Begin(game);
        game.RunUntil(() => moment.IsIn(Find(game, 1)), atMost: 4, what: name);
        game.Frames(2);
        for (int round = 0; round < 2; round++)
        {
            playerController before = Find(game, 1);
            Vector3 place = before.Transform.Position, up = before.currentNormal;
            bool drives = before.driving, stays = (before.playerOnGround || drives) && !moment.IsCarried, wasLow = before.crouching;
            game.SaveAndLoad(atCheckpoint);
            game.Scene.Input.ReleaseAll();
            game.Run(2.5);
            game.RunUntil(() => game.Scene.Find<zipline>() is not { usingZipline: true });
            if (Find(game, 1).isDead)
            {
                // Whose friend lives lies there until he chooses to go on.
                Find(game, 1).Get<ragdollActivator>()!.checkLastCheckpoint();
            }

            game.RunUntil(() => atCheckpoint || !Find(game, 1).isDown, atMost: 30);
            if (game.Scene.Find<hideCharacterFixedPlaceSystem>() is { hidingCharacter: true })
            {
                // He comes out when he likes.
                game.Tap(KeyCode.E);
                game.Run(1);
            }

            if (game.Scene.Find<dialogContentSystem>() is { dialogActive: true } || Find(game, 1) is { usingDevice: true, driving: false })
            {
                // So does whoever goes on with a talk, or at a device.
                game.Tap(KeyCode.Escape);
                game.Run(1);
            }

            if (game.Scene.Time.Scale < 1f)
            {
                // And whoever slowed the world lets it go.
                moment.End!(game);
            }

            Check(game, 1, drives);
            playerController hero = Find(game, 1);
            Assert.True(!stays || Vector3.Distance(place, hero.Transform.Position) < 3f, $"from {place} to {hero.Transform.Position}");
            Assert.True(!stays || Maths.Angle(up, hero.currentNormal) < 20f, $"up was {up} and is {hero.currentNormal}");
            Assert.Equal(wasLow, hero.crouching);
            if (isOfTwo)
            {
                Check(game, 2, drives: Find(game, 2).driving);
            }
        }
    }

    /// <summary>He is alive and upright, time runs, and his feet do what he wants.</summary>
    private static void Check(TestGame game, int player, bool drives)
    {
        playerController who = Find(game, player);
        Assert.False(who.isPlayerDead());
        Assert.Equal(1f, game.Scene.Time.Scale);
        Assert.Equal(drives, who.driving);
        if (drives || game.Scene.Find<hideCharacterFixedPlaceSystem>() is { hidingCharacter: true })
        {
            // Where he hides he goes on hiding.
            return;
        }

        bool hangs = who.Get<climbLedgeSystem>() is { climbingLedge: true };
        Assert.True((who.canMove || hangs) && !who.usingDevice, $"player {player} can't move");
        Assert.True(who.zeroGravityModeOn || Maths.Angle(who.currentNormal, who.Transform.Up) < 5f, $"player {player} leans");
        if (player == 1)
        {
            Vector3 start = who.Transform.Position;
            float farthest = 0f;
            foreach (KeyCode key in (KeyCode[])[KeyCode.S, KeyCode.A, KeyCode.D, KeyCode.W])
            {
                game.Hold(0.5, key);
                farthest = MathF.Max(farthest, Vector3.Distance(start, who.Transform.Position));
            }

            Assert.True(farthest > 0.3f, $"he stands still at {start}");
        }
    }

    /// <summary>Wherever he hangs.</summary>
    private static playerController Find(TestGame game, int player)
    {
        List<playerController> all = [];
        game.Scene.FindAll(all);
        return all.Find(one => !one.usedByAI && one.getPlayerSaveID() == player)!;
    }
}
