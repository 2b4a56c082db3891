/*
 * Checks how a character walks, holds his arms, fights and swims in water. He starts on dry
 * ground, and Flood then raises the level's water around him, so a test can compare dry and wet at
 * the same place. Walk measures his pace, and slowness is judged as a ratio of two such walks. One
 * test builds a small lake of its own to see that a lake slows him by the same share.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever is up to his chest in water goes slowly, with his arms on the surface.</summary>
public sealed class WadingTests : IDisposable
{
    /// <summary>
    /// Height of the water above his feet, in metres. The tests of pace and arms expect their
    /// numbers at this depth.
    /// </summary>
    private const float Depth = 1.4f;

    private readonly TestGame game = TestGame.Load("hovercraft");
    private readonly playerController player;

    public WadingTests()
    {
        player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-16f, 0f, 40f);
        game.Run(0.5);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void HeGoesSlowlyInBothViews(bool isFirstPerson)
    {
        if (isFirstPerson)
        {
            game.Tap(KeyCode.V);
            game.Run(1);
        }

        // Must be measured before Flood, since nothing lets the water down again.
        float dry = Walk(game);
        Flood();
        Assert.InRange(Walk(game) / dry, 0.5f, 0.7f);
    }

    /// <summary>Whoever loses his boat has a long way: nothing else slows him down there.</summary>
    [Fact]
    public void InALakeHeIsNoSlower()
    {
        using var lake = TestGame.FromObjects("""
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [80, 1, 80] } },
            { "template": "game" },
            { "template": "lake", "position": [0, -4, 0], "inside": { "Surface": { "MeshRenderer": { "size": [80, 1, 80] } } } },
            """);
        float dry = Walk(lake);
        // The ground is 1 m thick with its centre at -0.5, so its top is at 0 and this height is
        // also the depth. Until now the lake lay at -4, below the ground, and the first walk was
        // dry.
        lake["Lake"].Transform.Position = new Vector3(0f, Depth, 0f);
        lake.Run(1);
        Assert.InRange(Walk(lake) / dry, 0.5f, 0.7f);
    }

    [Fact]
    public void HisArmsLieOnTheWaterUntilHeNeedsThem()
    {
        Animator body = player.animator!;
        Assert.InRange(LowerHand(), 0.5f, 1f);
        Flood();
        game.Run(1);
        // 1.1 to 1.5 m above his feet. Since the lower hand is measured, one raised arm isn't
        // enough.
        Assert.InRange(LowerHand(), Depth - 0.3f, Depth + 0.1f);

        // Claims his hands while the water stays where it is: the arms must come down because they
        // are needed, not because it got dry.
        player.occupy(player, claims.hands);
        game.Run(1);
        Assert.InRange(LowerHand(), 0.5f, 1f);

        float LowerHand() => MathF.Min(
            body.Bone(HumanBone.LeftHand)!.Position.Y, body.Bone(HumanBone.RightHand)!.Position.Y) - player.Transform.Position.Y;
    }

    /// <summary>His weapon is on his back there, but nobody beats him unpunished.</summary>
    [Theory]
    [InlineData(KeyCode.Mouse0)]
    [InlineData(KeyCode.F)]
    public void WhoFollowsHimIntoTheWaterMeetsHisFistsAndFeet(KeyCode key)
    {
        player.weaponsManager!.pickWeapon("Pistol");
        player.weaponsManager.selectWeaponByName("Pistol", true);
        game.Run(1.5);
        Flood();
        Transform me = player.Transform;
        // Stands 0.8 m in front of him and looks at him, within reach of a blow without a step.
        health thief = game.Scene.Copy(
            game.Scene.Templates.Find("dummy")!, me.Position + (me.Forward * 0.8f), Rotation.Look(-me.Forward)).Get<health>()!;
        game.Run(1.5);
        // No one puts the pistol away here; the water has to do it. It is asked again after the
        // blow, because the key must not bring the weapon out.
        Assert.False(player.weaponsManager.isUsingWeapons());
        game.Tap(key);
        game.Run(1);
        Assert.True(thief.healthAmount < 100f);
        Assert.False(player.weaponsManager.isUsingWeapons());
    }

    [Fact]
    public void WhereItIsDeepHeSwimsLyingWithHisHeadAboveTheWater()
    {
        Transform hips = player.animator!.Bone(HumanBone.Hips)!, head = player.animator.Bone(HumanBone.Head)!;
        Flood();
        Walk(game);
        // The line from hips to head shows how he lies: close to forward while he swims, and close
        // to upright 1.5 seconds after the keys are released.
        Assert.InRange(Maths.Angle(head.Position - hips.Position, player.Transform.Forward), 0f, 40f);
        Assert.InRange(head.Position.Y - game["Water"].Transform.Position.Y, 0f, 0.3f);
        game.Run(1.5);
        Assert.InRange(Maths.Angle(head.Position - hips.Position, Vector3.UnitY), 0f, 15f);
    }

    [Theory]
    [InlineData(KeyCode.W)]
    [InlineData(KeyCode.W, KeyCode.LeftShift)]
    public void SwimmingHeKicksBehindHimBelowTheSurface(params KeyCode[] keys)
    {
        Animator body = player.animator!;
        Flood();
        Array.ForEach(keys, game.Scene.Input.Press);
        game.Run(2);
        int kicks = 0;
        bool wasLeftHigher = false;
        for (int i = 0; i < 120; i++)
        {
            game.Frames(1);
            Vector3 hips = body.Bone(HumanBone.Hips)!.Position;
            Vector3 left = body.Bone(HumanBone.LeftFoot)!.Position, right = body.Bone(HumanBone.RightFoot)!.Position;
            // Both feet must stay within 45 degrees of straight behind the hips, in each frame, so
            // a kick that swings under or in front of him fails.
            Assert.All([left, right], foot => Assert.InRange(Maths.Angle(foot - hips, -player.Transform.Forward), 0f, 45f));
            Assert.True(MathF.Max(left.Y, right.Y) < game["Water"].Transform.Position.Y);
            // Counts a kick whenever the higher foot changes; the comparison of heights binds
            // tighter than !=. The first frame is compared with false, so it may count one as
            // well. Five to twelve are allowed in 120 frames.
            kicks += wasLeftHigher != left.Y > right.Y ? 1 : 0;
            wasLeftHigher = left.Y > right.Y;
        }

        Assert.InRange(kicks, 5, 12);
    }

    [Fact]
    public void HisStrokesAreHeard()
    {
        Flood();
        game.Scene.Input.Press(KeyCode.W);
        game.Run(2);
        HashSet<long> strokes = [];
        for (int i = 0; i < 200; i++)
        {
            game.Frames(1);
            // A sound lasts over many frames, but its voice keeps its number, and the set counts
            // it once.
            strokes.UnionWith(
                from voice in game.Scene.Audio.Voices
                where voice.Clip.Name.StartsWith("step-water", StringComparison.Ordinal)
                select voice.Number);
        }

        Assert.InRange(strokes.Count, 4, 7);
    }

    /// <summary>
    /// Measured from where he stands now, so the depth is right at his place whatever the height of
    /// the ground.
    /// </summary>
    private void Flood() => game["Water"].Transform.Position = new Vector3(-16f, player.Transform.Position.Y + Depth, 50f);

    /// <summary>Metres in a second.</summary>
    private static float Walk(TestGame game)
    {
        Transform player = game.Scene.Find<playerController>()!.Transform;
        game.Scene.Input.Press(KeyCode.W);
        // The first second brings him up to speed. Only the way of the second one counts, and
        // metres in one second are already metres per second.
        game.Run(1);
        Vector3 from = player.Position;
        game.Run(1);
        game.Scene.Input.ReleaseAll();
        return Vector3.Distance(from, player.Position);
    }
}
