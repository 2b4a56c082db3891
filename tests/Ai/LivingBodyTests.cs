using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public class LivingBodyTests
{
    private const string Square = """
        { "template": "daylight" }, { "template": "grid-floor" },
        { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -4] } } },
        """;

    /// <summary>She ducks, looks there, and stands as before when it is over.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ShotsAndBeatingsNearbyMakeNeighboursStartAndKeepTheirPosts(bool isShot)
    {
        using TestGame game = TestGame.FromObjects(
            Square + """{ "template": "person", "name": "Mira" }, { "template": "dummy", "name": "Dummy", "position": [-4, 0, 0] }""");
        game.Run(1);
        Transform mira = game["Mira"].Transform, head = mira.Object.Get<Animator>()!.Bone(HumanBone.Head)!;
        (Vector3 place, float height) = (mira.Position, head.Position.Y);
        if (isShot)
        {
            noise.makeShot(20f, new Vector3(-4f, 0f, 0f), null, 1f);
        }
        else
        {
            game.Get<health>("Dummy").setDamage(
                5f, Vector3.UnitZ, new Vector3(-4f, 1.3f, 0f), game["Game/Players/Player 1/Character"], null, damageConstant: false,
                searchClosestWeakSpot: false);
        }

        game.Run(0.5);
        Assert.InRange(head.Position.Y, height - 0.5f, height - 0.2f);
        Assert.True(Vector3.Dot(mira.Forward, -Vector3.UnitX) > 0.7f);
        game.Run(8);
        Assert.InRange(head.Position.Y, height - 0.05f, height + 0.05f);
        Assert.True(Vector3.Distance(mira.Position, place) < 0.1f && Vector3.Dot(mira.Forward, Vector3.UnitZ) > 0.99f);
    }

    [Fact]
    public void WhoTalksIsNotDisturbed()
    {
        using TestGame game = TestGame.Load("conversation");
        game.Run(1);
        Transform mira = game["Mira"].Transform, head = mira.Object.Get<Animator>()!.Bone(HumanBone.Head)!;
        game.Tap(KeyCode.E);
        game.Run(1);
        float height = head.Position.Y;
        noise.makeShot(20f, new Vector3(-4f, 0f, 0f), null, 1f);
        game.Run(0.5);
        Assert.InRange(head.Position.Y, height - 0.08f, height + 0.08f);
        Assert.True(game.Get<dialogSystem>("Game/Players/Player 1").dialogActive);
    }

    /// <summary>Between two shots he steps aside, and never far.</summary>
    [Fact]
    public void AGunnerDoesNotShootFromOneSpot()
    {
        using TestGame game = TestGame.FromObjects(
            Square + """{ "template": "armed-guard", "name": "Gunner", "position": [0, 0, 2], "rotation": 180 }""");
        game.Get<health>("Game/Players/Player 1/Character").setInvincibleState(true);
        findObjectivesSystem gunner = game.Get<findObjectivesSystem>("Gunner");
        game.RunUntil(() => gunner.aimingWeapon, atMost: 8, "he aims");
        game.Run(1);
        (float least, float most) = (float.MaxValue, float.MinValue);
        for (int i = 0; i < 100; i++)
        {
            game.Run(0.1);
            least = MathF.Min(least, gunner.Transform.Position.X);
            most = MathF.Max(most, gunner.Transform.Position.X);
        }

        Assert.InRange(most - least, 0.5f, 4f);
    }
}
