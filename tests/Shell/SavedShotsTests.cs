/*
 * Runs two identical games side by side, fires the same shot in both, saves and loads only one of
 * them, and compares them halfway and at the end. The game that stays is the yardstick, so no
 * expected damage or position is written down here. The two durations of a row decide in which
 * phase of its life a shot is saved and how long it is watched afterwards. Tell turns a game into
 * one string that must match exactly, and hands out the projectile's place separately, because
 * that is compared with a tolerance.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What was fired and still has something to do hangs or lies in a loaded game as in the other, and does it at its time.</summary>
public sealed class SavedShotsTests
{
    /// <summary>Template, place and what its shooter says; the seconds until it is saved, and from then until it is over.</summary>
    private static readonly Dictionary<string, (string, Vector3, Action<projectileInfo>, double, double)> Shots =
        new()
        {
            ["a grenade that lies there armed"] = ("grenade", new(0f, 1.5f, 6f), Arm, 1.5, 2),
            ["a grenade that still rolls"] = ("grenade", new(0f, 1.5f, 6f), Arm, 0.5, 3),
            ["a grenade that sticks to a platform"] = ("grenade", new(-9f, 1.5f, 6f), Stick, 1, 2.5),
            ["a bullet that sticks in somebody"] = ("bullet", new(6f, 1.5f, 6f), Stick, 1, 2.5),
            ["a mine on a platform"] = ("laser-mine", new(-9f, 1.5f, 6f), static _ => { }, 1, 3),
            ["a black hole"] = ("black-hole", new(0f, 3f, -6f), static _ => { }, 3, 9),
            ["a grenade in the air"] = ("grenade", new(0f, 1.5f, -6f), Explode, 0.3, 3),
            ["a rocket on its way"] = ("rocket", new(6f, 1.5f, -3f), Explode, 0.3, 2),
            ["a bullet on its way"] = ("bullet", new(6f, 1.5f, -3f), static shot => shot.projectileDamage = 20f, 0.3, 2),
            ["what dissolves a crate"] = ("dissolve-shot", new(0f, 0.5f, 6f), static _ => { }, 0.25, 1),
        };

    public static TheoryData<string> Names => [.. Shots.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void ItGoesOn(string shot)
    {
        (string template, Vector3 from, Action<projectileInfo> change, double saved, double over) = Shots[shot];
        using TestGame stays = Load(), loaded = Load();
        foreach (TestGame game in (TestGame[])[stays, loaded])
        {
            projectileSystem fired = projectileSystem.create(game.Scene.Templates.Find(template)!, from, Quaternion.Identity)!;
            projectileInfo info = ShotLane.Shot(speed: 12f, damage: 0f);
            info.owner = game["Game/Players/Player 1/Character"];
            change(info);
            fired.setProjectileInfo(info);
            game.Run(saved);
        }

        // The shot must still exist when it is saved, or the row would only compare two games in
        // which nothing is left to restore.
        Assert.NotNull(stays.Scene.Find<projectileSystem>());
        string before = Tell(stays, out Vector3? start);
        Vector3? place = null;
        loaded.SaveAndLoad(frames: 0);
        for (int half = 0; half < 2; half++)
        {
            stays.Run(over / 2);
            loaded.Run(over / 2);
            Assert.Equal(Tell(stays, out place), Tell(loaded, out Vector3? same));

            // What flies may be a frame behind.
            Assert.InRange(Vector3.Distance(place ?? default, same ?? default), 0f, 0.3f);
        }

        // The place is null once the projectile is gone, so it is read only if the health values
        // and the crate are as before. A shot that changed nothing must therefore still be there
        // and have moved more than 1 metre.
        Assert.True(Tell(stays, out _) != before || Vector3.Distance(start!.Value, place!.Value) > 1f, "it did nothing");
    }

    private static void Arm(projectileInfo shot)
    {
        (shot.isExplosive, shot.useExplosionDelay, shot.explosionDelay) = (true, true, 2f);
        (shot.useGravityOnLaunch, shot.useGraivtyOnImpact) = (true, true);
        (shot.explosionRadius, shot.explosionDamage) = (20f, 30f);
    }

    private static void Explode(projectileInfo shot)
    {
        // Has to come first, because Arm turns the delay on and the next line takes that back.
        Arm(shot);
        shot.useExplosionDelay = false;
    }

    private static void Stick(projectileInfo shot)
    {
        // The delay and the blast are kept from Arm; only its two gravity flags are turned off
        // again.
        Arm(shot);
        (shot.useGravityOnLaunch, shot.useGraivtyOnImpact, shot.adhereToSurface, shot.adhereToLimbs) = (false, false, true, true);
    }

    /// <summary>
    /// Health is rounded to whole points, so tiny differences between the games don't count, and
    /// the entries are sorted, so the order in which they are found doesn't either. The place is
    /// null when no projectile is left.
    /// </summary>
    private static string Tell(TestGame game, out Vector3? place)
    {
        place = game.Scene.Find<projectileSystem>()?.Transform.Position;
        List<health> all = [];
        game.Scene.FindAll(all);
        return string.Join(", ", all.Select(static one => $"{one.Object.Name} {one.healthAmount:0}").Order())
            + $", crate {game.Scene.FindPath("Crate") != null}";
    }

    /// <summary>
    /// Somebody stands in line with the shots from x = 6, and the wall on the ferry with those from
    /// x = -9, so a thing that sticks to either has something to stick to.
    /// </summary>
    private static TestGame Load() => TestGame.FromObjects("""
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -8] } } },
        { "template": "crate", "name": "Crate", "stand": [0, 0, 11] },
        { "template": "dummy", "name": "Somebody", "position": [6, 0, 11] },
        { "name": "A", "position": [-9, 0.2, 11] }, { "name": "B", "position": [-3, 0.2, 11] },
        { "template": "way-platform", "name": "Ferry", "position": [-9, 0.2, 11], "waypointPlatform": { "wayPoints": ["A", "B"] }, "children": [{ "name": "Wall", "position": [0, 1, 0], "solid": { "size": [2, 2, 0.4] } }] },
        """);
}
