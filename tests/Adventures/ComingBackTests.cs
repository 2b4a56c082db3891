/*
 * Kills the player in the middle of a fight and looks at what happens once he is back. The first
 * test does so at each checkpoint of a chapter, in a freshly loaded game each time: Surround
 * brings the enemies close, he dies, goes on from the death screen, and his health is watched for
 * 12 seconds. The second has two players and checks that a guard who fights one of them stays when
 * the other comes back.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Who died in a fight comes back where he can breathe, at each checkpoint of each chapter.</summary>
[Trait("Length", "Long")]
public sealed class ComingBackTests
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>Metres: whoever is so near may have come after him, and kills him at the checkpoint itself.</summary>
    private const float Reach = 70f;

    /// <param name="awake">What attacks later in the chapter, and may do so by then.</param>
    [Theory]
    [InlineData("training-ground")]
    [InlineData("stolen-light")]
    [InlineData("long-road")]
    [InlineData("the-lake")]
    [InlineData("old-station")]
    [InlineData("homeward", "First hunters", "Second hunters", "Moth/Hungry")]
    public void WhoComesBackAmidTheFightIsLeftInPeaceAtFirst(string chapter, params string[] awake)
    {
        List<string> attacked = [];
        // The true number is known only once a level is loaded, so 1 lets the first round begin,
        // and that round sets it. With four checkpoints, i runs from 0 to 3.
        int count = 1;
        for (int i = 0; i < count; i++)
        {
            using var game = TestGame.Load(chapter);
            game.Run(1.2);
            checkpointSystem checkpoints = game.Get<checkpointSystem>("Checkpoints");
            count = checkpoints.checkPointList.Count;
            Transform checkpoint = checkpoints.checkPointList[i];
            // The chapter wasn't played up to here, so the checkpoint and the later attackers are
            // switched on by hand.
            checkpoint.Object.SetActive(true);
            foreach (string attacker in awake)
            {
                game[attacker].SetActive(true);
            }

            SceneObject hero = game[$"{Player}/Character"];
            health life = hero.Get<health>()!;
            hero.Transform.Position = checkpoint.Position + (Vector3.UnitY * 0.3f);
            checkpoints.setCurrentCheckpointElement(checkpoint);
            game.Run(0.5);
            Surround(game, hero);
            game.Run(2);
            life.killCharacter();
            game.RunUntil(() => game[$"{Player}/HUD/Death Screen"].IsActive);
            Hand.Click(game, $"{Player}/HUD/Death Screen/Panel/Go On");
            game.Run(0.5);
            // What he has after coming back is the measure, so he needn't return with full health.
            float strength = life.healthAmount;
            Assert.True(strength > 0f);
            for (int second = 1; second <= 12; second++)
            {
                game.Run(1);
                if (life.healthAmount < strength)
                {
                    attacked.Add($"{checkpoint.Object.Name}, after {second} s");
                    // One entry for each checkpoint is enough. A loss within the first second is
                    // listed as "after 1 s".
                    break;
                }
            }
        }

        Assert.Empty(attacked);
    }

    /// <summary>His friend's fight goes on: nobody vanishes before him.</summary>
    [Fact]
    public void WhoFightsTheOtherPlayerStaysWithHim()
    {
        using TestGame game = Party.OfTwo("long-road", new(-35f, 6.2f, 228f), new(20f, 6.6f, 186f));
        checkpointSystem checkpoints = game.Get<checkpointSystem>("Checkpoints");
        checkpoints.setCurrentCheckpointElement(checkpoints.checkPointList[^1]);
        SceneObject dead = game[$"{Player}/Character"], friend = game["Game/Players/Player 2/Character"];
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Barrier guard 2");
        guard.Transform.Position = friend.Transform.Position + new Vector3(0f, 0.2f, 3f);
        guard.checkObject(friend);
        // The fight must have begun before the other one dies, or the check at the end would say
        // nothing about its going on.
        game.RunUntil(() => guard.onSpotted);
        dead.Get<health>()!.killCharacter();
        game.Run(0.5);
        dead.Get<ragdollActivator>()!.checkLastCheckpoint();
        game.Run(0.1);
        Assert.True(guard.onSpotted);
        // The guard was put 3 m from the friend, so up to 5 m leaves him room to move in the
        // fight.
        Assert.InRange(Vector3.Distance(guard.Transform.Position, friend.Transform.Position), 0f, 5f);
    }

    private static void Surround(TestGame game, SceneObject hero)
    {
        List<findObjectivesSystem> guards = [];
        game.Scene.FindAll(guards);
        int count = 0;
        foreach (findObjectivesSystem guard in guards.Where(
            guard => guard.Object.Tag == "enemy" && Vector3.Distance(guard.Transform.Position, hero.Transform.Position) < Reach))
        {
            // Each enemy stands 3 m away, 80° further round than the last: 0°, 80°, 160°, 240°,
            // 320°, then 400°, which is 40°. That gives nine different places, at least 40° apart.
            Vector3 place = hero.Transform.Position + Rotation.Euler(0f, 80f * count++, 0f).Rotate(new Vector3(0f, 0.2f, 3f));
            guard.Transform.SetPose(place, Rotation.Look(hero.Transform.Position - place));
            guard.checkObject(hero);
        }
    }
}
