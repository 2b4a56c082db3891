/*
 * Checks which noises a guard hears and what he does about them: falling things, named noises, a
 * bell, steps, shots and spells. Most tests make one noise in a level with a guard and then look
 * at the current target of his navigation, which stands for the place he has been called to. Pairs
 * of cases differ in one respect, such as a silencer or the distance, so the quiet case shows that
 * the noise alone brings him. Where it matters, his position, his direction or his sign is checked
 * as well.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public class NoiseTests
{
    /// <summary>The guard comes to look at what fell on stone, and a sphere shows how far it was heard; a mat swallows it.</summary>
    [Theory]
    [InlineData("Crate over stone", true)]
    [InlineData("Crate over mat", false)]
    public void WhatFallsIsHeard(string crate, bool isHeard)
    {
        using TestGame game = TestGame.Load("noise");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        game.Run(2.5);
        // The crate hangs still until now; once it is no longer kinematic, it falls.
        game.Get<Rigidbody>(crate).IsKinematic = false;
        game.Run(1.2);
        Assert.Equal(isHeard, guard.AINavMeshManager!.currentTarget.IsAlive());
        // If the parent object doesn't exist, the comparison with null is false, so the mat case
        // passes whether the parent is absent or merely empty.
        Assert.Equal(isHeard, game.Scene.FindObject("Noise Mesh Parent")?.Transform.ChildCount > 0);
        game.Run(6);
        Assert.Equal(isHeard, Vector3.Distance(guard.Transform.Position, game[crate].Transform.Position) < 2.5f);
        // Holds for both cases: the sphere must be gone again by now.
        Assert.False(game.Scene.FindObject("Noise Mesh Parent")?.Transform.ChildCount > 0);
    }

    /// <summary>All noises of the name sound, unless they are switched off; one that isn't for ears only shows itself.</summary>
    [Fact]
    public void NamedNoises()
    {
        using TestGame game = TestGame.Load("noise");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        int rung = 0;
        SceneObject bell = game.Scene.Create("Bell", new Vector3(0f, 1f, 3f));
        bell.Add<customNoiseSystem>(noises =>
        {
            // Three states share one name and only the first two are enabled, so a single call
            // must raise the counter to 2, not to 1 or 3.
            for (int i = 0; i < 3; i++)
            {
                var state = new customNoiseSystem.noiseStateInfo
                {
                    Name = "ring",
                    useNoise = true,
                    useNoiseEvent = true,
                    stateEnabled = i < 2
                };
                state.noiseRadius = 10f;
                state.noiseDetectionLayer = LayerMask.Everything;
                state.noiseEvent.Add(() => rung++);
                noises.noiseStateInfoList.Add(state);
            }
        });
        game.Run(2.5);
        bell.Get<customNoiseSystem>()!.setNoiseState("ring");
        Assert.Equal(2, rung);
        // The events ran, but no state had its detection switched on, so the guard must have no
        // target yet. Switching it on for one of them is enough to call him.
        Assert.Null(guard.AINavMeshManager!.currentTarget);
        bell.Get<customNoiseSystem>()!.noiseStateInfoList[1].useNoiseDetection = true;
        bell.Get<customNoiseSystem>()!.setNoiseState("ring");
        Assert.NotNull(guard.AINavMeshManager!.currentTarget);
    }

    /// <summary>Who winds it up has time to hide, and an empty place to pass.</summary>
    [Fact]
    public void ABellRingsWhenItsRingerIsGone()
    {
        using TestGame game = TestGame.Load("noise");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        SceneObject player = game["Game/Players/Player 1/Character"];
        game.Run(0.5);
        // The second round shows that the bell can be wound again and that the guard comes again
        // after he has gone back to his business.
        for (int i = 0; i < 2; i++)
        {
            player.Transform.Position = game["Dinner bell"].Transform.Position + new Vector3(0f, 0.05f, -1f);
            game.Run(0.3);
            game.Tap(KeyCode.E);
            game.Run(1);
            player.Transform.Position = new Vector3(12f, 0.05f, -12f);
            game.Run(2);
            // The player has been gone for two seconds and nothing has called the guard yet, so
            // the bell must not give its ringer away at once.
            Assert.Null(guard.AINavMeshManager!.currentTarget);
            // Three waits in order: the bell sounds, the guard comes to it, and he lets go of his
            // target. The last one also clears the way for the next round, which again expects no
            // target.
            game.RunUntil(() => game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name == "bell"), 4);
            game.RunUntil(() => Vector3.Distance(guard.Transform.Position, game["Dinner bell"].Transform.Position) < 2.5f, 15);
            game.RunUntil(() => guard.AINavMeshManager!.currentTarget == null, 10);
        }
    }

    /// <summary>Behind a guard's back: he comes to look at who runs, and not at who sneaks.</summary>
    [Theory]
    [InlineData(KeyCode.LeftShift, true)]
    [InlineData(KeyCode.C, false)]
    public void StepsAreHeard(KeyCode manner, bool isHeard)
    {
        using TestGame game = TestGame.Load("guard");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        game.Run(2.5);
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        player.Transform.Position = new Vector3(-3f, 0.05f, -8f);
        game.Tap(manner);
        // One tap is enough for C, so only D is held there; LeftShift has to stay down together
        // with D.
        if (manner == KeyCode.LeftShift)
        {
            game.Hold(1.2, KeyCode.D, manner);
        }
        else
        {
            game.Hold(1.2, KeyCode.D);
        }

        game.Run(0.3);
        Assert.Equal(isHeard, guard.AINavMeshManager!.currentTarget.IsAlive());
    }

    /// <summary>Twenty metres behind a guard's back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ShotsAreHeardUnlessTheWeaponIsSilenced(bool isSilenced)
    {
        using var armed = new ArmedGame("noise");
        findObjectivesSystem guard = armed.Game.Get<findObjectivesSystem>("Guard");
        armed.Own("Pistol");
        armed.TakeUp("Pistol");
        armed.Game.Run(2);
        armed["Pistol"].getWeaponSystemManager()!.setSilencerState(isSilenced);
        armed.Game.Hold(1, KeyCode.Mouse0);
        // The same count is asked for with and without the silencer, so the guard is judged after
        // equal shooting in both cases.
        Assert.Equal(11, armed["Pistol"].getWeaponSystemManager()!.weaponSettings.clipSize);
        Assert.Equal(!isSilenced, guard.AINavMeshManager!.currentTarget.IsAlive());
    }

    /// <summary>
    /// Over thirty metres behind his back he hears a rifle, and looks that way. What strikes right beside him calls him there: to the
    /// shooter if he heard him, and else to where it struck.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void ShotsFromAfarAreNoticed(bool isSilenced, bool strikesBesideHim)
    {
        using var armed = new ArmedGame("noise");
        TestGame game = armed.Game;
        // Reaches from z = -52 to -12 with its top at height 0, so the player has a floor at z =
        // -24, 33 metres from the guard at z = 9.
        game.Scene.Create("More ground", new Vector3(0f, -0.5f, -32f)).Add<BoxCollider>().Size = new Vector3(30f, 1f, 40f);
        game.Scene.Create("Beside him", new Vector3(2f, 0f, 9f));
        // Straight above the guard, so a shot aimed at it goes his way but strikes nothing near
        // him.
        game.Scene.Create("Sky", new Vector3(0f, 60f, 9f));
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        armed.Player.Transform.Position = new Vector3(0f, 0.05f, -24f);
        armed.Own("Rifle");
        armed.TakeUp("Rifle");
        armed["Rifle"].getWeaponSystemManager()!.setSilencerState(isSilenced);
        // Stays pressed, so he is still aiming when the shot is fired.
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.6);
        armed.AimAt(strikesBesideHim ? "Beside him" : "Sky", 0f);
        game.Tap(KeyCode.Mouse0);
        game.Run(0.6);
        Assert.True(game["Guard/Mood/Wondering"].IsActive);
        Transform? goal = guard.AINavMeshManager!.currentTarget;
        Assert.Equal(strikesBesideHim, goal.IsAlive());
        if (strikesBesideHim)
        {
            // A silenced shot gives away only the place it struck; one he heard leads him to the
            // shooter.
            Transform wanted = isSilenced ? game["Beside him"].Transform : armed.Player.Transform;
            Assert.InRange(Vector3.Distance(goal!.Position, wanted.Position), 0f, 3f);
            return;
        }

        game.Run(1.5);
        // Called nowhere, he only turns: within 30 degrees of the shooter, and still within 1 of
        // his post. Two seconds later he has stopped wondering.
        Assert.InRange(Maths.Angle(guard.Transform.Forward, armed.Player.Transform.Position - guard.Transform.Position), 0f, 30f);
        Assert.InRange(Vector3.Distance(guard.Transform.Position, new Vector3(0f, 0f, 9f)), 0f, 1f);
        game.Run(2);
        Assert.False(game["Guard/Mood/Wondering"].IsActive);
    }

    /// <summary>Behind a guard's back, near and far.</summary>
    [Theory]
    [InlineData(10f, true)]
    [InlineData(18f, false)]
    public void CastingIsHeard(float distance, bool isHeard)
    {
        using TestGame game = TestGame.Load("noise");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        game.Run(0.3);
        SceneObject hero = game["Game/Players/Player 1/Character"];
        otherPowers powers = hero.Get<otherPowers>()!;
        powers.enableRegularPowerListElement("Bolt");
        powers.setPowersModeState(true);
        // Goes back from the guard against his own direction, so the player is behind him at
        // exactly the given distance.
        hero.Transform.Position = guard.Transform.Position - (guard.Transform.Forward * distance);
        game.Run(2.5);
        game.Hold(0.5, KeyCode.Mouse0);
        game.Run(0.3);
        // The same energy must be left at both distances, so the guard's silence at 18 metres
        // can't come from a spell that was never cast.
        Assert.Equal(95f, powers.getCurrentEnergyAmount());
        Assert.Equal(isHeard, guard.AINavMeshManager!.currentTarget.IsAlive());
    }
}
