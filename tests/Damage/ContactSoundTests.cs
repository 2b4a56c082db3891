/*
 * Checks when things that touch make a sound or raise dust, and that relays pass on only the
 * contact they wait for. The sound tests step the game frame by frame and look at the voices then
 * playing; where sounds are counted over time, voice numbers go into a set, so that one that lasts
 * many frames counts once. The relay tests call checkTriggerWithGameObject themselves, first with
 * a wrong object and then with the right one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "contacts", and relays.</summary>
public sealed class ContactSoundTests
{
    [Fact]
    public void TheBoxBeepsEverFasterAndHigher()
    {
        using var game = TestGame.Load("contacts");
        List<double> beeps = [];
        List<float> pitches = [];
        HashSet<long> known = [];
        AudioSource source = game.Get<AudioSource>("Beeping Box");
        for (int i = 0; i < 150; i++)
        {
            game.Frames(1);
            // The clip's name is tested first, so only clicks enter the set. Add is true for a new
            // number alone, which makes this hold once per beep and not in each frame in which it
            // sounds.
            if (game.Scene.Audio.Voices.Any(voice => voice.Clip.Name == "click" && known.Add(voice.Number)))
            {
                beeps.Add(game.Scene.Time.Now);
                pitches.Add(source.Pitch);
            }
        }

        // Pairs each beep with the one before it: beeps at 1.0, 1.7 and 2.1 give gaps of 0.7 and
        // 0.4.
        float[] gaps = [.. beeps.Skip(1).Zip(beeps, static (later, earlier) => (float)(later - earlier))];
        Assert.Equal(1f, beeps[0], 0.05f);
        // Cut down to tenths, because a beep can only come on a frame: 0.42 counts as 0.4.
        Assert.Equal([0.7f, 0.4f, 0.1f, 0.1f], gaps.Take(4).Select(static gap => MathF.Floor(gap * 10f) / 10f));
        // Sorting must change nothing, so the pitch never drops; equal neighbours are allowed.
        Assert.Equal(pitches.Order(), pitches);
    }

    /// <summary>Dust where a crate comes down that a blast threw up, and none where one is put down.</summary>
    [Theory]
    [InlineData(3f, true)]
    [InlineData(0.4f, false)]
    public void WhatFallsFarRaisesDust(float height, bool isSeen)
    {
        using var game = TestGame.FromObjects($$"""
            { "template": "grid-floor" }, { "template": "surfaces" }, { "template": "crate", "name": "Crate", "position": [0, 40, 0] }
            """);
        game.Run(1);
        Rigidbody crate = game.Get<Rigidbody>("Crate");
        // The crate spent the first second falling from 40. From here it starts anew at rest, so
        // the height alone decides how hard it lands.
        crate.Transform.Position = new Vector3(0f, height, 0f);
        crate.Velocity = Vector3.Zero;
        int most = 0;
        // Sixty frames are 1.2 seconds, and a fall of 3 m takes about 0.8.
        for (int i = 0; i < 60; i++)
        {
            game.Frames(1);
            List<ParticleSystem> dust = [];
            game.Scene.FindAll(dust);
            most = Math.Max(most, dust.Sum(static system => system.ParticleCount));
        }

        Assert.Equal(isSeen, most > 0);
    }

    [Fact]
    public void ABounceIsOneSound()
    {
        using var game = TestGame.Load("contacts");
        HashSet<long> known = [];
        int bounces = 0;
        bool wasFalling = true;
        Rigidbody ball = game.Get<Rigidbody>("Ball");
        for (int i = 0; i < 75; i++)
        {
            game.Frames(1);
            known.UnionWith(
                game.Scene.Audio.Voices.Where(static voice => voice.Clip.Name == "hit-metal-1").Select(static voice => voice.Number));
            // A bounce is a frame that goes up faster than 0.5 right after one that did not go up.
            // The threshold keeps the trembling of a ball at rest out of the count.
            bounces += wasFalling && ball.Velocity.Y > 0.5f ? 1 : 0;
            wasFalling = ball.Velocity.Y <= 0f;
        }

        // Without this, a ball that never bounced and never sounded would pass with zero on both
        // sides.
        Assert.True(bounces > 0);
        Assert.Equal(bounces, known.Count);
    }

    /// <summary>A hill's ripples don't make them tinkle.</summary>
    [Fact]
    public void EmptyShellsSoundWhenTheyFallAndNotAsTheyRoll()
    {
        using var game = TestGame.FromObjects("""
            {
              "name": "Ground",
              "Landscape": { "size": [60, 60], "waves": 0.4, "places": [{ "at": [20, 0], "size": [20, 60], "height": 8, "slope": 12, "isSquare": true }] },
            },
            { "template": "daylight" }, { "template": "game", "inside": { "Players/Player": { "position": [-5, 0.5, 0] } } }
            """);
        game.Run(0.3);
        // The ground is uneven, so its height at this spot is measured before the shells are
        // placed above it.
        Assert.True(game.Scene.Physics.Look(new Vector3(6f, 9f, 0f), -Vector3.UnitY, out RayHit hill));
        for (int i = 0; i < 6; i++)
        {
            SceneObject shell = game.Scene.Copy(game.Scene.FindTemplate("turret-shell")!);
            shell.Transform.Position = hill.Point + new Vector3(0f, 1.4f, i * 0.4f);
            // Thrown a little upwards from 1.4 m, they land after roughly 0.7 seconds, well within
            // the first 60 frames, and then have speed left to roll.
            shell.Get<Rigidbody>()!.Velocity = new Vector3(2f, 1.5f, 0f);
        }

        HashSet<long> early = [], late = [];
        for (int i = 0; i < 250; i++)
        {
            game.Frames(1);
            (i < 60 ? early : late).UnionWith(
                game.Scene.Audio.Voices.Where(static voice => voice.Clip.Name == "shell-1").Select(static voice => voice.Number));
        }

        // A sound that began early may still play after frame 60 and would otherwise pass for a
        // late one.
        late.ExceptWith(early);
        // Six shells, so one to two sounds for each on average.
        Assert.InRange(early.Count, 6, 12);
        Assert.Empty(late);
    }

    /// <summary>Nobody tells a hundred knocks apart, and they would drown all else.</summary>
    [Fact]
    public void AWallOfCratesThatComesDownIsAFewSounds()
    {
        using var game = TestGame.FromObjects("""{ "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }""");
        SceneObject crate = game.Scene.FindTemplate("crate")!;
        for (int i = 0; i < 100; i++)
        {
            // Ten by ten, all at the same height, so that they land together. Number 37 goes to x
            // = 2.5 and z = 5.
            game.Scene.Copy(crate, new Vector3((i % 10) - 4.5f, 6f, (i / 10) + 2f), Quaternion.Identity);
        }

        game.RunUntil(() => Knocks() > 0);
        Assert.InRange(Knocks(), 1, 8);
        game.Run(0.1);
        // Counted again a moment later, as the limit must hold for crates that strike after the
        // first ones too.
        Assert.InRange(Knocks(), 1, 8);

        // Counts the voices playing at this moment, not those begun since the start.
        int Knocks() => game.Scene.Audio.Voices.Count(static voice => voice.Clip.Name.StartsWith("hit-", StringComparison.Ordinal));
    }

    [Fact]
    public void ARelayTellsItsParentOfTheOneItWaitsFor()
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                { "name": "Relay", "checkCollisionType": { "onTriggerEnter": true, "objectToCollide": "Wanted", "onTriggerEnterFunctionName": "killByButton", "parent": "Owner" } },
                { "name": "Owner", "health": {} }, { "name": "Lamp" }, { "name": "Wanted" },
              ],
            }
            """);
        game.Run(0.1);
        checkCollisionType relay = game.Get<checkCollisionType>("Relay");
        relay.checkTriggerWithGameObject(game["Lamp"], isEnter: true);
        // The wrong object must leave the relay unused, or it could not answer to the right one
        // afterwards.
        Assert.False(relay.active);
        relay.checkTriggerWithGameObject(game["Wanted"], isEnter: true);
        Assert.True(relay.active);
        // The message goes to the object named as parent, so the owner dies and not the relay.
        Assert.True(game.Get<health>("Owner").dead);
    }

    /// <summary>Without the name of a message, which it doesn't send.</summary>
    [Fact]
    public void ARelayRaisesItsEventForTheOneItWaitsFor()
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                { "name": "Relay", "checkCollisionType": { "onTriggerEnter": true, "objectToCollide": "Wanted", "useEvents": true, "onTriggerEnterEvent": ["Owner", "health.killByButton"] } },
                { "name": "Owner", "health": {} }, { "name": "Lamp" }, { "name": "Wanted" },
              ],
            }
            """);
        game.Run(0.1);
        checkCollisionType relay = game.Get<checkCollisionType>("Relay");
        relay.checkTriggerWithGameObject(game["Lamp"], isEnter: true);
        // Shows that the owner was still alive, so his death below can only come from the wanted
        // object.
        Assert.False(game.Get<health>("Owner").dead);
        relay.checkTriggerWithGameObject(game["Wanted"], isEnter: true);
        Assert.True(game.Get<health>("Owner").dead);
    }
}
