/*
 * Checks how people and guards react with their bodies to shots, blows and a dead player, and that
 * they return to what they did before. Most scenes are built from a short list of objects; the
 * conversation comes from a level. A test notes the height of the head bone at rest, causes a
 * disturbance, and then compares the height and the direction of body or head with it, first soon
 * after and often again once it should be over. The resting values must therefore be read before
 * the disturbance.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public class LivingBodyTests
{
    /// <summary>
    /// The start of an object list, ending in a comma so that each test can append its own people.
    /// The player stands at z = -4, on which the distances below depend.
    /// </summary>
    private const string Square = """
        { "template": "daylight" }, { "template": "grid-floor" },
        { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -4] } } },
        """;

    /// <summary>She ducks, looks there, and stands as before when it is over. Bo is too far away to mind.</summary>
    [Theory]
    [InlineData("shot")]
    [InlineData("explosion")]
    [InlineData("beating")]
    public void ShotsAndBeatingsNearbyMakeNeighboursStartAndKeepTheirPosts(string what)
    {
        using TestGame game = TestGame.FromObjects(Square + """
            { "template": "person", "name": "Mira" }, { "template": "dummy", "name": "Dummy", "position": [-4, 0, 0] },
            { "template": "person", "name": "Bo", "position": [12, 0, 0] }, { "template": "mine", "name": "Mine", "position": [-14, 2, 0] }
            """);
        game.Run(1);
        // The bones stay live and show the current pose whenever they are read, while the values
        // in the tuple below are copies of the pose at rest.
        Transform mira = game["Mira"].Transform, head = mira.Object.Get<Animator>()!.Bone(HumanBone.Head)!;
        Transform farHead = game.Get<Animator>("Bo").Bone(HumanBone.Head)!;
        (Vector3 place, float height, float farHeight) = (mira.Position, head.Position.Y, farHead.Position.Y);
        if (what == "shot")
        {
            // All three disturbances lie on the -X side of Mira, so one check of her direction
            // serves them all. Bo, at x = 12, is 26 away from the shot and the mine, and 16 from
            // the dummy.
            noise.makeShot(20f, new Vector3(-14f, 0f, 0f), null, 1f);
        }
        else if (what == "explosion")
        {
            game.Get<explosiveBarrel>("Mine").explodeBarrel();
        }
        else
        {
            game.Get<health>("Dummy").setDamage(
                5f, Vector3.UnitZ, new Vector3(-4f, 1.3f, 0f), game["Game/Players/Player 1/Character"], null, damageConstant: false,
                searchClosestWeakSpot: false);
        }

        game.Run(0.5);
        // Her head must sink by 0.2 to 0.5: enough for a duck, too little for a fall. The next
        // check allows her to be about 45 degrees off the exact direction.
        Assert.InRange(head.Position.Y, height - 0.5f, height - 0.2f);
        Assert.True(Vector3.Dot(mira.Forward, -Vector3.UnitX) > 0.7f);
        Assert.Equal(farHeight, farHead.Position.Y, 0.05f);
        game.Run(8);
        Assert.InRange(head.Position.Y, height - 0.05f, height + 0.05f);
        Assert.True(Vector3.Distance(mira.Position, place) < 0.1f && Vector3.Dot(mira.Forward, Vector3.UnitZ) > 0.99f);
    }

    /// <summary>Until he is up again they have eyes for nobody else. A friend who follows him comes to his side.</summary>
    [Theory]
    [InlineData("person", 3f, 4f)]
    [InlineData("ally", 4f, 2.3f)]
    public void TheyKneelByAPlayerWhoDied(string template, float distance, float nearest)
    {
        using TestGame game = TestGame.FromObjects(Square + $$"""{ "template": "{{template}}", "name": "Mira", "position": [0, 0, {{distance - 4f}}] }""");
        game.Run(1);
        health life = game.Get<health>("Game/Players/Player 1/Character");
        Transform mira = game["Mira"].Transform, head = mira.Object.Get<Animator>()!.Bone(HumanBone.Head)!;
        float height = head.Position.Y;
        life.killByButton();
        game.Run(5);
        Vector3 way = life.Transform.Position - mira.Position;
        // The person starts 3 away and may stay there, as the limit is 4. The ally starts 4 away
        // with a limit of 2.3, so he passes only if he comes closer. Both must face the body.
        Assert.True(way.Length() < nearest && Vector3.Dot(mira.Forward, way.Normalized()) > 0.6f, $"{way} {mira.Forward}");
        Assert.InRange(head.Position.Y, height - 0.7f, height - 0.3f);
        ragdollActivator body = life.Get<ragdollActivator>()!;
        body.pauseManager!.getUp();
        body.checkLastCheckpoint();
        // Once the player is up again, the kneeling must end, and the head must be back within
        // 0.05 of its first height.
        game.Run(8);
        Assert.InRange(head.Position.Y, height - 0.05f, height + 0.05f);
    }

    /// <summary>In the same moment she is still down, with her eyes on it; a game that saved itself remembers no shot.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoWasSavedWhileDuckingGetsUpAndTurnsBack(bool atCheckpoint)
    {
        using TestGame game = TestGame.FromObjects(Square + """{ "template": "person", "name": "Mira" }""");
        game.Run(1);
        float height = Height();
        noise.makeShot(20f, new Vector3(-4f, 0f, 0f), null, 1f);
        game.Run(0.5);
        Assert.True(game["Mira"].Transform.Forward.X < -0.7f);
        // Measured just before saving, while she is still down, as the height that an ordinary
        // save has to bring back.
        float low = Height();
        game.SaveAndLoad(atCheckpoint);
        // Read at once after loading, before any time runs. From a checkpoint she stands at full
        // height; from an ordinary save she is as low as she was.
        Assert.Equal(atCheckpoint ? height : low, Height(), 0.08f);
        game.Run(1.5);
        // With an ordinary save she must still be looking towards the shot, so the comparison is
        // false there; from a checkpoint it is true. Five seconds later both cases must end alike,
        // facing +Z.
        Assert.Equal(atCheckpoint, game["Mira"].Transform.Forward.X > -0.7f);
        game.Run(5);
        Assert.True(game["Mira"].Transform.Forward.Z > 0.99f);
        Assert.Equal(height, Height(), 0.05f);

        // Finds the head by name at each call, so what is read after loading doesn't hang on a
        // bone found before it.
        float Height() => game.Get<Animator>("Mira").Bone(HumanBone.Head)!.Position.Y;
    }

    /// <summary>With his head, since his feet have their orders.</summary>
    [Theory]
    [InlineData(-10f)]
    [InlineData(10f)]
    public void AFriendLooksWhereAShotWasFired(float side)
    {
        using TestGame game = TestGame.FromObjects(Square + """{ "template": "ally", "name": "Friend" }""");
        game.Run(1);
        Transform friend = game["Friend"].Transform, head = game.Get<Animator>("Friend").Bone(HumanBone.Head)!;
        Quaternion rest = head.Rotation;
        noise.makeShot(20f, friend.ToWorldPoint(new Vector3(side, 0f, 0f)), null, 1f);
        game.Run(1.5);
        // The bone's own axes needn't match his forward direction, so the resting rotation is
        // taken out and only the turn since then is applied to it. In his own space a full quarter
        // turn to the right gives X = 1; the 0.5 asked for is about 30 degrees to the proper side.
        Vector3 look = friend.ToLocalDirection((head.Rotation * rest.Inverse()).Rotate(friend.Forward));
        Assert.True(look.X * MathF.Sign(side) > 0.5f, $"{look}");
    }

    [Fact]
    public void WhoTalksIsNotDisturbed()
    {
        using TestGame game = TestGame.Load("conversation");
        game.Run(1);
        Transform mira = game["Mira"].Transform, head = mira.Object.Get<Animator>()!.Bone(HumanBone.Head)!;
        game.Tap(KeyCode.E);
        game.Run(1);
        // Measured when the talk has begun, so that a change of pose at its start isn't taken for
        // a duck.
        float height = head.Position.Y;
        noise.makeShot(20f, new Vector3(-4f, 0f, 0f), null, 1f);
        game.Run(0.5);
        Assert.InRange(head.Position.Y, height - 0.08f, height + 0.08f);
        Assert.True(game.Get<dialogSystem>("Game/Players/Player 1").dialogActive);
    }

    /// <summary>Between two shots he steps aside, and never far. His own shots don't make him duck.</summary>
    [Fact]
    public void AGunnerDoesNotShootFromOneSpot()
    {
        using TestGame game = TestGame.FromObjects(
            Square + """{ "template": "armed-guard", "name": "Gunner", "position": [0, 0, 2], "rotation": 180, "livingBody": { "startledWithin": 22 } }""");
        // He has to last through more than ten seconds of fire, or the gunner would lose his
        // target.
        game.Get<health>("Game/Players/Player 1/Character").setInvincibleState(true);
        findObjectivesSystem gunner = game.Get<findObjectivesSystem>("Gunner");
        game.RunUntil(() => gunner.aimingWeapon, atMost: 8, "he aims");
        game.Run(1);
        Transform head = game.Get<Animator>("Gunner").Bone(HumanBone.Head)!;
        (float least, float most, float lowest) = (float.MaxValue, float.MinValue, head.Position.Y);
        // Both are taken while he aims, so the aiming stance isn't mistaken for ducking. Least and
        // most start at the opposite extremes, so the first sample replaces both.
        float height = lowest;
        for (int i = 0; i < 100; i++)
        {
            game.Run(0.1);
            least = MathF.Min(least, gunner.Transform.Position.X);
            most = MathF.Max(most, gunner.Transform.Position.X);
            lowest = MathF.Min(lowest, head.Position.Y);
        }

        // The player is straight ahead of him along Z, so X alone measures the steps aside: at
        // least 0.5 between the outermost points, at most 4.
        Assert.InRange(most - least, 0.5f, 4f);
        Assert.InRange(lowest, height - 0.12f, height);
    }
}
