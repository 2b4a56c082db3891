using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whoever stands on a wall, a ceiling or a planet, or has no weight, is as he was after whatever he does there, unless he asked for
/// something else. The rooms stay as they are: where his usual down leads elsewhere, their floors are walls for him.
/// </summary>
[Trait("Length", "Long")]
public sealed class OtherGroundTests
{
    /// <summary>Up as he usually has it, seen from the floor on which he stands.</summary>
    private static readonly (string Name, Vector3 UsualUp, bool IsRound, bool Floats)[] Grounds =
    [
        ("a floor", Vector3.UnitY, false, false),
        ("a wall", Vector3.UnitX, false, false),
        ("a ceiling", -Vector3.UnitY, false, false),
        ("a planet", Vector3.UnitZ, true, false),
        ("nothing", Vector3.UnitX, false, true),
    ];

    /// <summary>These ask for another ground, or are about leaving it.</summary>
    private static readonly string[] Asking =
    [
        "stands on a wall", "stands on the ceiling", "has no weight", "floats through a room", "runs up a wall", "lifts off",
    ];

    /// <summary>Not through his own eyes.</summary>
    private static readonly string[] SeenFromBehind = ["looks through his own eyes", "is knocked over", "sleeps"];

    private static readonly Moment[] Doings = Array.FindAll(Moments.All, static moment => !Asking.Contains(moment.Name));

    public static TheoryData<string> All => [.. Doings.Select(static moment => moment.Name)];

    /// <summary>One way each, the next one the next way.</summary>
    [Theory]
    [MemberData(nameof(All))]
    public void HeKeepsHisGround(string doing)
    {
        int turn = Array.FindIndex(Doings, moment => moment.Name == doing);
        Check(doing, 1 + (turn % 3), turn / 3 % 2 == 1, turn / 6 % 2 == 1);
    }

    [Theory, Trait("Kind", "Endurance")]
    [MemberData(nameof(All))]
    public void HeKeepsHisGroundInAllWays(string doing)
    {
        List<string> failures = [];
        for (int way = 0; way < Grounds.Length * 4; way++)
        {
            if (Record.Exception(() => Check(doing, way / 4, way % 2 == 1, way / 2 % 2 == 1)) is { } failure)
            {
                failures.Add(failure.Message);
            }
        }

        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
    }

    /// <summary>The room with a player who usually has his up there.</summary>
    internal static TestGame Load(string room, Vector3 usualUp, string more = "") => TestGame.LoadChanged(
        room, "templates/player/player.json", text => text.Replace(
            "\"gravitySystem\": { ",
            FormattableString.Invariant(
                $"\"gravitySystem\": {{ \"regularGravity\": [{usualUp.X}, {usualUp.Y}, {usualUp.Z}], \"startWithNewGravity\": true, \"newGravityToStart\": [0, 1, 0], {more}"),
            StringComparison.Ordinal));

    private static void Check(string doing, int ground, bool isFirstPerson, bool isLoaded)
    {
        (string name, Vector3 usualUp, bool isRound, bool floats) = Grounds[ground];
        isFirstPerson &= !SeenFromBehind.Contains(doing);
        string what = $"He {doing} on {name}{(isFirstPerson ? " in first person" : "")}{(isLoaded ? ", saves and loads" : "")}";
        Moment moment = Moments.Find(doing);
        using TestGame game = Load(moment.Room, usualUp, floats ? "\"startWithZeroGravityMode\": true, " : "");
        playerController hero = Enter(game, isRound);
        if (isFirstPerson)
        {
            hero.getPlayerCameraManager()!.changeCameraView();
            game.Run(0.5);
        }

        try
        {
            moment.Begin(game);
            game.RunUntil(() => moment.IsIn(hero), 4, "he does it");
        }
        catch (Exception) when (floats)
        {
            // It needs ground under the feet.
            return;
        }
        catch (Exception failure)
        {
            throw new Xunit.Sdk.XunitException($"{what}: {failure.Message}");
        }

        game.Run(0.3);
        if (isLoaded)
        {
            game.SaveAndLoad(atCheckpoint: true);
            hero = Enter(game, isRound);
        }

        for (int attempt = 0; attempt < 2; attempt++)
        {
            game.Scene.Input.ReleaseAll();
            game.Run(1);
            if (moment.End != null && !hero.isPlayerDead() && moment.IsIn(hero))
            {
                moment.End(game);
                game.Run(1);
            }

            new WayOut(game, static _ => { }).ReturnToTheGame();
        }

        game.Run(1);
        Assert.True(floats == hero.zeroGravityModeOn && (floats || hero.playerOnGround),
            $"{what}: he is at {hero.Transform.Position}, his up {hero.currentNormal}, on the ground {hero.playerOnGround}.");
        Assert.True(floats || (hero.currentNormal.Y > 0.99f && hero.Transform.Up.Y > 0.99f),
            $"{what}: his up is {hero.currentNormal}, his body's {hero.Transform.Up}.");
    }

    private static playerController Enter(TestGame game, bool isRound)
    {
        if (isRound)
        {
            List<Collider> all = [];
            game.Scene.FindAll(all);
            all.FindAll(static one => one.Body == null && !one.IsTrigger && one.Object.Tag == "Untagged")
                .ForEach(static one => one.Object.Tag = "sphere");
        }

        game.Run(0.4);
        return game.Scene.Find<playerController>()!;
    }
}
