/*
 * Fires or swings weapons in the scene "what-shots-hit" and checks what each thing answers: a
 * sound that names its material, a mark, a push or lost health. Each test builds its own
 * ArmedGame, because rounds, marks and damage stay in the scene. The two Shoot helpers place the
 * player before the target on its negative Z side, aim and press fire; one waits for a condition,
 * the other records sounds and marks frame by frame. New sounds are told from old ones by voice
 * numbers noted before the shot.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Every weapon that players find, at every kind of thing that stands in the chapters.</summary>
public sealed class EveryShotTests
{
    /// <summary>
    /// It also sets how near a cloud has to be to count as a mark: 6 * 0.6 = 3.6 metres.
    /// </summary>
    private const float Distance = 6f;

    /// <summary>Metres from where the blast of a grenade doesn't reach the one who fired it.</summary>
    private const float OutOfBlast = 6.4f;

    private static readonly string[] Weapons =
        ["Pistol", "Twin pistol", "Rifle", "Shotgun", "Launcher", "Rockets", "Beam Rifle"];

    /// <summary>What stands in the way, how high it is aimed at, and what it says when it is hit.</summary>
    private static readonly (string Thing, float Height, string Says)[] Things =
    [
        ("Wall", 0f, "stone"), ("Boards", 0f, "wood"), ("Steel", 0f, "metal"),
        ("Pane", 0f, "glass"), ("Lawn", 0f, "grass"), ("Pool", 0f, "water"),
        ("Tree", 1f, "wood"), ("Rock", 0.3f, "stone"), ("Crate", 0f, "wood"), ("Barrel", 0.5f, "metal"), ("Car", 0.6f, "metal"),
        ("Motorbike", 0.5f, "metal"), ("Turret", 0.7f, "metal"), ("Guard", 1.1f, "flesh"), ("Target", 1.2f, "metal"), ("Door", 1f, "wood"),
    ];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LeavesAMarkAndASoundThatFit(bool isFirstPerson)
    {
        // Misfits are gathered and not asserted one by one, so that a single run names each weapon
        // and thing that fails.
        List<string> wrong = [];
        foreach (string weapon in Weapons)
        {
            using var armed = new ArmedGame("what-shots-hit");
            if (isFirstPerson)
            {
                armed.Game.Tap(KeyCode.V);
                armed.Game.Run(0.5);
            }

            armed.Draw(weapon);
            playerWeaponSystem gun = armed[weapon].getWeaponSystemManager()!;
            // Without spread the shots go where the weapon is aimed, which narrow things like the
            // tree need.
            gun.setSpreadState(false);
            foreach ((string thing, float height, string says) in Things)
            {
                // One weapon shoots at all the things in turn, so its magazine is filled again
                // before each.
                gun.weaponSettings.clipSize = 10;
                // The beam has one sound of its own, whatever it meets; the other weapons must
                // sound like the material.
                string awaited = weapon == "Beam Rifle" ? "beam" : says;
                (SortedSet<string> heard, bool isMarked) = Shoot(armed, armed.Game[thing], height);
                if (!isMarked || !heard.Contains(awaited))
                {
                    wrong.Add($"{weapon} at {thing}: {string.Join(" and ", heard)}{(isMarked ? "" : ", no mark")}");
                }
            }
        }

        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }

    /// <summary>Blades, and whatever else serves as a club.</summary>
    [Theory]
    [InlineData("Blade", false)]
    [InlineData("Blade", true)]
    [InlineData("Rifle", false)]
    public void AStrikeSoundsLikeWhatItMeets(string weapon, bool isFirstPerson)
    {
        using var armed = new ArmedGame("what-shots-hit");
        if (isFirstPerson)
        {
            armed.Game.Tap(KeyCode.V);
            armed.Game.Run(0.5);
        }

        armed.Draw(weapon);
        foreach ((string thing, _, string says) in Things.Where(
            static one => one.Thing is "Wall" or "Boards" or "Pane" or "Car" or "Guard"))
        {
            Vector3 place = armed.Game[thing].Transform.Position with { Y = 1.2f };
            // The ray finds the near face of the thing at a height of 1.2, so the player stands
            // 0.8 metres from its surface, however thick it is.
            Assert.True(armed.Game.Scene.Physics.Look(place - (Vector3.UnitZ * Distance), Vector3.UnitZ, out RayHit near));
            armed.Player.Transform.SetPose(near.Point with { Y = 0f } - (Vector3.UnitZ * 0.8f), Quaternion.Identity);
            armed.Game.Run(0.5);
            // Voices that already play are noted, so that an earlier strike on the same material
            // cannot pass for this one.
            HashSet<long> known = [.. armed.Game.Scene.Audio.Voices.Select(static voice => voice.Number)];
            armed[weapon].walkOrMeleeAttackWeaponPosition();
            armed.Game.RunUntil(() => armed.Game.Scene.Audio.Voices.Any(
                voice => !known.Contains(voice.Number) && voice.Clip.Name.StartsWith($"hit-{says}")), 1, $"{thing} says {says}");
            armed.Game.Run(1);
        }
    }

    /// <summary>A car is heavy: it rocks, and stays on its wheels.</summary>
    [Theory]
    [InlineData("Launcher")]
    [InlineData("Rockets")]
    public void WhatBlowsUpBesideACarRocksIt(string weapon)
    {
        using var armed = new ArmedGame("what-shots-hit");
        armed.Draw(weapon);
        armed[weapon].getWeaponSystemManager()!.setSpreadState(false);
        SceneObject car = armed.Game["Car"];
        Rigidbody body = car.Get<Rigidbody>()!;
        // The shot counts as answered once the car moves faster than 0.5. Three seconds later it
        // must have settled within 10 degrees of upright.
        Shoot(armed, car, 0.6f, () => body.Velocity.Length() > 0.5f);
        armed.Game.Run(3);
        Assert.InRange(Maths.Angle(car.Transform.Up, Vector3.UnitY), 0f, 10f);
    }

    /// <summary>Water splashes, and shields nobody who stands in it up to his neck.</summary>
    [Theory]
    [InlineData("Rifle")]
    [InlineData("Shotgun")]
    public void WhoWadesIsHit(string weapon)
    {
        using var armed = new ArmedGame("what-shots-hit");
        armed.Draw(weapon);
        SceneObject guard = armed.Game["Guard"];
        // The pool is lifted to 1.45 while the shot is aimed at 1.1. One shot has to do both: make
        // the water sound and still cost the guard health.
        armed.Game["Pool"].Transform.Position = guard.Transform.Position with { Y = 1.45f };
        float before = guard.Get<health>()!.healthAmount;
        Assert.Contains("water", Shoot(armed, guard, 1.1f).Heard);
        Assert.True(guard.Get<health>()!.healthAmount < before);
    }

    /// <summary>
    /// Holds fire for half a second and then gives the condition two seconds to come true. It
    /// records nothing, so it suits callers who watch the target themselves.
    /// </summary>
    private static void Shoot(ArmedGame armed, SceneObject target, float height, Func<bool> isAnswered)
    {
        armed.Player.Transform.SetPose(target.Transform.Position with { Y = 0f } - (Vector3.UnitZ * Distance), Quaternion.Identity);
        armed.Game.Run(0.3);
        armed.AimAt(target.Path, height);
        armed.Game.Hold(0.5, KeyCode.Mouse0);
        armed.Game.RunUntil(isAnswered, 2);
    }

    private static (SortedSet<string> Heard, bool IsMarked) Shoot(ArmedGame armed, SceneObject target, float height)
    {
        TestGame game = armed.Game;
        Scene scene = game.Scene;
        Vector3 place = target.Transform.Position;
        armed.Player.Transform.SetPose(place with { Y = 0f } - (Vector3.UnitZ * OutOfBlast), Quaternion.Identity);
        game.Run(0.3);
        armed.AimAt(target.Path, height);
        HashSet<long> known = [.. scene.Audio.Voices.Select(static voice => voice.Number)];
        SortedSet<string> heard = [];
        // Earlier shots leave marks too, so only a count above this one proves a new mark.
        int marks = CountMarks(game, place);
        bool isMarked = false;
        scene.Input.Press(KeyCode.Mouse0);
        // Sounds and clouds may be gone again after a few frames, so each of the 90 frames is
        // looked at, and not just the last. Fire is let go after the frame with index 40.
        for (int i = 0; i < 90; i++)
        {
            game.Frames(1);
            if (i == 40)
            {
                scene.Input.Release(KeyCode.Mouse0);
            }

            foreach (AudioVoice voice in scene.Audio.Voices)
            {
                if (!known.Contains(voice.Number) && voice.Clip.Name is var name && (name == "beam" || name.StartsWith("hit-")))
                {
                    // The material is the last part but one: "hit-stone-1" splits into "hit",
                    // "stone", "1" and gives "stone". "beam" has a single part, so its last one is
                    // taken.
                    heard.Add(name.Split('-')[^(name == "beam" ? 1 : 2)]);
                }
            }

            // Once seen, a mark stays seen, even if the cloud fades later.
            isMarked |= CountMarks(game, place) > marks;
        }

        return (heard, isMarked);
    }

    /// <summary>Holes, and clouds that hang there.</summary>
    private static int CountMarks(TestGame game, Vector3 place)
    {
        List<Marks> marks = [];
        game.Scene.FindAll(marks);
        List<ParticleSystem> clouds = [];
        game.Scene.FindAll(clouds);
        // Holes count wherever they are in the scene, but clouds only within 3.6 metres of the
        // target, which leaves out the smoke at the muzzle 6.4 metres away.
        return marks.Sum(static one => one.Count)
            + clouds.Where(cloud => Vector3.Distance(cloud.Transform.Position, place) < Distance * 0.6f)
                .Sum(static cloud => cloud.ParticleCount);
    }
}
