/*
 * Checks how a character's body and voice answer damage, by playing short stretches of a scene. A
 * test loads the scene, lets it settle, strikes through health.setDamage or a key press, runs on
 * for a moment and then measures bones, asks for a stagger or looks through the voices. Time
 * passes only in Run, Frames and the like, so a pose at rest has to be read before the blow. The
 * direction handed to setDamage points from the victim towards the source, so the body gives way
 * against it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever is hit shows it: where it came from, and how bad it was.</summary>
public sealed class FlinchTests
{
    /// <summary>
    /// The direction is -X and the head has to move towards +X: by 0.08 to 0.17 for 5 points, by
    /// 0.18 to 0.5 for 40.
    /// </summary>
    [Theory]
    [InlineData(5f, 0.08f, 0.17f)]
    [InlineData(40f, 0.18f, 0.5f)]
    public void TheHeadGivesWayInTheDirectionOfTheHitAndTheVoiceAnswers(float amount, float least, float most)
    {
        using TestGame game = TestGame.Load("fists");
        game.Run(1);
        health dummy = game.Get<health>("dummy");
        Transform head = dummy.Object.GetInChildren<Animator>()!.Bone(HumanBone.Head)!;
        Vector3 rest = head.Position;
        dummy.setDamage(amount, -Vector3.UnitX, dummy.Transform.Position + (Vector3.UnitY * 1.3f),
            null, null, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(0.1);
        Assert.InRange(head.Position.X - rest.X, least, most);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name.StartsWith("grunt-"));
        game.Run(0.6);
        Assert.InRange(Vector3.Distance(head.Position, rest), 0f, 0.02f);
    }

    /// <summary>Nobody dies in a turret's beam without a sound.</summary>
    [Theory]
    [InlineData(4, false)]
    [InlineData(30, true)]
    public void ABeamIsHeardOnceItHasTakenMuch(int times, bool isHeard)
    {
        using TestGame game = TestGame.Load("fists");
        game.Run(1);
        health dummy = game.Get<health>("dummy");
        for (int i = 0; i < times; i++)
        {
            // A hit takes 0.5% of what is left, so 4 of them add up to about 2% and 30 to about
            // 14%. It is the sum that has to bring the cry, since one alone is too small.
            dummy.setDamage(0.005f * dummy.healthAmount, -Vector3.UnitX, dummy.Transform.Position + (Vector3.UnitY * 1.3f),
                null, null, damageConstant: true, searchClosestWeakSpot: false);
            game.Frames(1);
        }

        Assert.Equal(isHeard, game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name.StartsWith("grunt-")));
    }

    /// <summary>Friends with a story to tell don't stand there like wood.</summary>
    [Fact]
    public void WhoCantBeHurtCriesOutAllTheSame()
    {
        using TestGame game = TestGame.Load("conversation");
        game.Run(1);
        health mira = game.Get<health>("Mira");
        float before = mira.healthAmount;
        mira.setDamage(20f, -Vector3.UnitX, mira.Transform.Position + (Vector3.UnitY * 1.3f),
            null, null, damageConstant: false, searchClosestWeakSpot: false);
        game.Run(0.1);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name.StartsWith("grunt-"));
        // Compared exactly: the cry can't depend on points having been lost.
        Assert.Equal(before, mira.healthAmount);
    }

    /// <summary>He neither walks nor strikes meanwhile.</summary>
    [Fact]
    public void AHeavyHitHoldsAGuardForAMoment()
    {
        using TestGame game = TestGame.Load("allies");
        game.Run(0.5);
        flinching guard = game.Get<flinching>("Enemy");
        guard.Get<health>()!.setDamage(
            40f, Vector3.UnitX, guard.Transform.Position + Vector3.UnitY, null, null, damageConstant: true, searchClosestWeakSpot: false);
        // Asked before another frame has run, so the stagger has to begin within setDamage itself.
        Assert.True(guard.isStaggering);
        game.Run(1);
        Assert.False(guard.isStaggering);
    }

    /// <summary>A blow on the right shoulder, from the front, throws that shoulder back.</summary>
    [Fact]
    public void TheStruckShoulderGoesBack()
    {
        using TestGame game = TestGame.Load("fists");
        game.Run(1);
        health dummy = game.Get<health>("dummy");
        Animator body = dummy.Object.GetInChildren<Animator>()!;
        Transform me = dummy.Transform, right = body.Bone(HumanBone.RightUpperArm)!, left = body.Bone(HumanBone.LeftUpperArm)!;
        // In the dummy's own space the point lies 0.25 to the right and 0.1 to the front, and
        // me.Forward says that the blow comes from ahead.
        dummy.setDamage(20f, me.Forward, me.ToWorldPoint(new Vector3(0.25f, 1.4f, 0.1f)),
            null, null, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(0.1);
        // The shoulders are compared with each other, so the whole body moving back wouldn't pass
        // for a twist.
        Assert.True(me.ToLocalPoint(right.Position).Z < me.ToLocalPoint(left.Position).Z - 0.03f);
    }

    /// <summary>Over the foot, which is lower than the chest: his head comes towards whoever kicks.</summary>
    [Fact]
    public void WhoeverIsKickedInTheBellyDoublesUp()
    {
        using TestGame game = TestGame.Load("fists");
        game.Run(1);
        Transform me = game["dummy"].Transform, head = me.Object.GetInChildren<Animator>()!.Bone(HumanBone.Head)!;
        float rest = me.ToLocalPoint(head.Position).Z, farthest = 0f;
        game.Tap(KeyCode.F);
        // The peak is kept because the head may be on its way back by the last frame. It starts at
        // 0, so a head thrown only backwards leaves it there and misses the lower bound.
        for (int frame = 0; frame < 45; frame++)
        {
            game.Frames(1);
            farthest = MathF.Max(farthest, me.ToLocalPoint(head.Position).Z - rest);
        }

        Assert.InRange(farthest, 0.15f, 0.5f);
    }
}
