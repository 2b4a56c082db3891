using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class StolenLightTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";

    private readonly TestGame game = TestGame.Load("stolen-light");

    public void Dispose() => game.Dispose();

    /// <summary>Both ways lead from the camp to the beacon, through the pit and along the ridge.</summary>
    [Fact]
    public void TheWaysLeadThrough()
    {
        game.Frames(1);
        Vector3[] stops = [new(0f, 1.2f, -46f), new(0f, 2.4f, -15f), new(8f, 0.6f, 1f), new(16f, 0.6f, 16f), new(14f, 8f, 42f), new(-12f, 6.5f, 24f), new(-18.4f, 6.5f, 3f), new(0f, 2.4f, -15f)];
        NavigationPath path = new();
        for (int i = 1; i < stops.Length; i++)
        {
            Assert.True(game.Scene.Navigation.FindPath(stops[i - 1], stops[i], path));
            Assert.True(path.Status == PathStatus.Complete, $"no way from {stops[i - 1]} to {stops[i]}: it ends at {path.Corners[^1]}");
        }
    }

    /// <summary>Nobody notices a player who stays in the camp, and every guard walks his round.</summary>
    [Fact]
    public void GuardsWalkTheirRoundsAndLeaveTheCampAlone()
    {
        game.Run(1);
        List<findObjectivesSystem> guards = [];
        game.Scene.FindAll(guards);
        List<Vector3> places = [.. guards.Select(guard => guard.Transform.Position)];
        float[] farthest = new float[guards.Count];
        for (int second = 0; second < 30; second++)
        {
            game.Run(1);
            for (int i = 0; i < guards.Count; i++)
            {
                farthest[i] = MathF.Max(farthest[i], Vector3.Distance(places[i], guards[i].Transform.Position));
            }
        }

        Assert.All(guards.Index(), pair => Assert.True(farthest[pair.Index] > 3f, $"{pair.Item.Object.Name} went {farthest[pair.Index]} m"));
        Assert.Equal(100f, game.Get<health>($"{Player}/Character").healthAmount);
    }

    [Fact]
    public void TheLeverLightsTheBeaconAndEndsTheAdventure()
    {
        game.Run(0.5);
        game.Get<playerController>($"{Player}/Character").Transform.Position = game["Beacon lever"].Transform.Position - new Vector3(0f, -0.05f, 0.9f);
        foreach (string guard in (string[])["Hill guard 1", "Hill guard 2"])
        {
            game[guard].DestroyNow();
        }

        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1.5);
        Assert.True(game["Light again"].IsActive);
        game.RunUntil(() => game["End/Last page"].IsActive, atMost: 4);
        Assert.True(game.Get<menuPause>($"{Player}/HUD").playerMenuActive);
    }

    /// <summary>Whoever comes to the table has the pistol in the hand.</summary>
    [Fact]
    public void ThePistolLiesReady()
    {
        game.Run(0.5);
        playerController player = game.Get<playerController>($"{Player}/Character");
        player.Transform.Position = new Vector3(2.4f, 1.25f, -43.2f);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.RunUntil(() => player.Get<playerWeaponsManager>()!.isPlayerCarringWeapon(), atMost: 4);
    }
}
