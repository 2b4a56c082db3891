/*
 * Characters are dropped into tight spots, and the tests check that walking and jumping gets them
 * out again, or that they don't hop or climb where they shouldn't. For whole levels,
 * FindNarrowPlaces looks down over a grid and keeps the spots worth trying. FindStuck then empties
 * that list batch by batch: Put places the characters, they get time to land, and LetGo drives
 * them until TakeOutIfAway has removed those who got away. Whoever remains is returned as a line
 * of text, so an empty list means success. The batches share one running game, so LetGo also
 * destroys those who are left before the next batch is placed.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Wherever somebody falls, between rocks, wreckage or furniture: he gets away by his own keys.</summary>
public sealed class GettingAwayTests
{
    /// <summary>Seconds for which he tries each direction, first walking, then jumping.</summary>
    private const double Seconds = 1.6;
    /// <summary>
    /// The directions lie 45 degrees apart. LetGo goes through them twice: attempts 0 to 7 only
    /// walk, 8 to 15 also jump.
    /// </summary>
    private const int Directions = 8;

    /// <summary>Metres from where he landed that count as away.</summary>
    private const float Away = 1.5f;

    /// <summary>Gaps that are narrow enough to hang in.</summary>
    [Theory]
    [InlineData("long-road", -26.8f, 7.5f, 254.4f)]
    [InlineData("long-road", -26.4f, 8.6f, 260.3f)]
    [InlineData("long-road", -24f, 7.4f, 261f)]
    [InlineData("training-ground", -15.3f, 3.8f, 22f)]
    public void WhoFallsBetweenSteepThingsClimbsOut(string level, float x, float y, float z)
    {
        using var game = TestGame.Load(level);
        game.Frames(1);
        Assert.Empty(FindStuck(game, [new Vector3(x, y, z)]));
    }

    /// <summary>Down a rock's side, and with a moment's stand at the bottom: he still comes from above.</summary>
    [Fact]
    public void WhoSlidIntoAGapClimbsOut()
    {
        using var game = TestGame.Load("long-road");
        game.Frames(1);
        // He starts well above the gap and has three seconds to slide down and stand, so the
        // position read afterwards is where he came to rest, not where he was put.
        playerController climber = Put(game.Scene, new Vector3(-24f, 17.5f, 260.5f));
        game.Run(3);
        Vector3 gap = climber.Transform.Position;
        // Move is called once for the whole three seconds. The distance checked below is measured
        // in all three axes, so climbing counts as well as walking.
        climber.Move(new AINavMeshMoveInfo { moveInput = new Vector3(1f, 0f, 1f).Normalized() });
        game.Run(3);
        Assert.True(Vector3.Distance(climber.Transform.Position, gap) > 4f, $"from {gap} to {climber.Transform.Position}");
    }

    /// <summary>With keys, in both views.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APlayerWhoHangsStandsAndJumps(bool firstPerson)
    {
        using var game = TestGame.Load("long-road");
        game.Run(0.5);
        if (firstPerson)
        {
            game.Tap(KeyCode.V);
            game.Run(0.5);
        }

        // This hero is left without usedByAI, unlike those steered through Move, because here the
        // keys themselves are tested.
        playerController hero = game.Get<playerController>("Game/Players/Player 1/Character");
        hero.Transform.Position = new Vector3(-26.8f, 7.5f, 254.4f);
        game.RunUntil(() => hero.playerOnGround, 2);
        float height = hero.Transform.Position.Y;
        // Touching the ground once is not enough: 0.6 seconds later he must still be standing, or
        // the jump would prove nothing about hanging in the gap.
        game.Run(0.6);
        Assert.True(hero.playerOnGround);
        game.Tap(KeyCode.Space);
        game.Run(0.2);
        // The height dates from the first contact with the ground, so he must be over half a metre
        // above it 0.2 seconds after the key.
        Assert.True(hero.Transform.Position.Y > height + 0.5f, $"jumped from {height} to {hero.Transform.Position.Y}");
    }

    /// <summary>He presses on between two rocks that are too near to each other.</summary>
    [Fact]
    public void WhoPushesIntoAGapDoesNotHop()
    {
        using var game = TestGame.FromObjects("""
            { "name": "Floor", "stand": [0, -1, 0], "solid": { "size": [60, 1, 60] } },
            { "name": "Rock", "stand": [0, 0, -4], "solid": { "size": [3, 2.5, 3] } },
            { "name": "Left", "stand": [-2.2, 0, 2], "rotation": [0, 12, 0], "solid": { "size": [4, 3, 2] } },
            { "name": "Right", "stand": [2.2, 0, 2], "rotation": [0, -12, 0], "solid": { "size": [4, 3, 2] } },
            { "template": "character", "name": "Climber", "position": [0, 2.6, -4] }
            """);
        playerController climber = game.Get<playerController>("Climber");
        climber.usedByAI = true;
        game.Run(1);
        climber.Move(new AINavMeshMoveInfo { moveInput = Vector3.UnitZ });
        game.Run(3);
        int hops = 0;
        // Twelve windows of 25 frames each. A window counts as one hop if he was above 0.1 m at
        // any frame in it, however often he left the ground; at most two such windows are
        // accepted.
        for (int i = 0; i < 12; i++)
        {
            float highest = 0f;
            for (int step = 0; step < 25; step++)
            {
                game.Frames(1);
                highest = MathF.Max(highest, climber.Transform.Position.Y);
            }

            hops += highest > 0.1f ? 1 : 0;
        }

        // He started at -4 and the rocks stand around 2, so this range shows that he did reach the
        // gap and neither stayed behind nor slipped through. Without it, a climber who never
        // arrived would pass the hop check.
        Assert.InRange(climber.Transform.Position.Z, 0f, 2f);
        Assert.InRange(hops, 0, 2);
    }

    /// <summary>A hold is no way up: nobody climbs what he didn't fall down.</summary>
    [Fact]
    public void NobodyClimbsACliffFromBelow()
    {
        using var game = TestGame.FromObjects("""
            { "name": "Floor", "stand": [0, -1, 0], "solid": { "size": [60, 1, 60] } },
            { "name": "Cliff", "position": [0, 4, 6], "rotation": [20, 0, 0], "solid": { "size": [20, 16, 4] } },
            { "name": "Stone", "position": [0, 0.2, 1.6], "rotation": [-25, 0, 0], "solid": { "size": [4, 2.4, 1] } },
            { "template": "character", "name": "Climber", "position": [0, 0.1, -3] }
            """);
        playerController climber = game.Get<playerController>("Climber");
        climber.usedByAI = true;
        game.Run(1);
        float highest = 0f;
        for (int i = 0; i < 20; i++)
        {
            // Jump is asked for in every other half second and let go in between, which gives ten
            // separate jumps in ten seconds while he keeps pushing towards the cliff.
            climber.Move(new AINavMeshMoveInfo { moveInput = Vector3.UnitZ, jumpInput = i % 2 == 0 });
            game.Run(0.5);
            highest = MathF.Max(highest, climber.Transform.Position.Y);
        }

        Assert.InRange(highest, 0f, 6f);
    }

    /// <summary>
    /// Each chapter at all places of a grid, and on each floor there: half a metre wide around things, five times as wide on bare slopes.
    /// </summary>
    [Theory]
    [Trait("Kind", "Endurance")]
    [InlineData("training-ground", 0.5f)]
    [InlineData("stolen-light", 0.5f)]
    [InlineData("long-road", 0.5f)]
    [InlineData("the-lake", 0.5f)]
    [InlineData("old-station", 0.5f)]
    [InlineData("homeward", 0.5f)]
    public void EverybodyGetsAwayFromEverywhere(string level, float distance)
    {
        using var game = TestGame.Load(level);
        game.Run(0.5);
        List<string> stuck = FindStuck(game, FindNarrowPlaces(game.Scene, distance));
        Assert.True(stuck.Count == 0, string.Join('\n', stuck.Take(40)));
    }

    /// <summary>On open ground nobody gets stuck. Left are the places with something steep or solid beside them, or a gap.</summary>
    /// <param name="distance">Between two places beside a thing; slopes where nothing stands are all alike.</param>
    private static List<Vector3> FindNarrowPlaces(Scene scene, float distance)
    {
        List<Landscape> grounds = [];
        scene.FindAll(grounds);
        Landscape? land = grounds.Find(static ground => ground.IsSolid);
        // With a solid landscape the grid stays 8 m inside each edge. Without one it covers 120 by
        // 220 m around (0, 60), that is x from -60 to 60 and z from -50 to 170.
        Vector2 half = land == null ? new Vector2(60f, 110f) : (land.Size * 0.5f) - new Vector2(8f),
            middle = land == null ? new Vector2(0f, 60f) : Vector2.Zero;
        List<Vector3> places = [];
        for (int column = 0; column * distance <= half.X * 2f; column++)
        {
            for (int row = 0; row * distance <= half.Y * 2f; row++)
            {
                // Every fifth column and row forms the coarse grid: at a distance of 0.5 the bare
                // slopes are tried every 2.5 m, while places beside things are tried every 0.5 m.
                bool isWide = column % 5 == 0 && row % 5 == 0;
                var from = new Vector3(middle.X - half.X + (column * distance), 150f, middle.Y - half.Y + (row * distance));
                for (int floor = 0; floor < 8 && scene.Physics.Look(from, -Vector3.UnitY, out RayHit hit, 300f); floor++)
                {
                    // The next look starts 5 cm beneath the surface just hit, so it finds the
                    // floor below. This comes before the checks, so surfaces that are rejected
                    // also count towards the eight floors.
                    from = hit.Point - (Vector3.UnitY * 0.05f);
                    if (hit.Collider.IsFirm && (floor == 0 || IsOpen(scene.Physics, hit.Point))
                        && IsNarrow(scene.Physics, hit) && (isWide || IsAtThing(scene.Physics, hit))
                        && FindRoom(scene.Physics, hit.Point) is { } place)
                    {
                        places.Add(place);
                    }
                }
            }
        }

        return places;
    }

    /// <summary>Where a body fits, right here or over a gap: whoever began inside a rock would be pushed to where nobody falls.</summary>
    private static Vector3? FindRoom(PhysicsWorld physics, Vector3 floor)
    {
        List<Collider> around = [];
        // The lift grows from 0.15 to 3.75 m in steps of 0.4. The look upwards reaches 1.75 m
        // beyond the feet, so the search ends with null as soon as a ceiling would come in the
        // way.
        for (float lift = 0.15f; lift < 4f && !physics.Look(floor + (Vector3.UnitY * 0.05f), Vector3.UnitY, lift + 1.75f); lift += 0.4f)
        {
            Vector3 feet = floor + (Vector3.UnitY * lift);
            around.Clear();
            // The capsule covers the body from 0.2 to 1.5 m above the feet. Colliders that aren't
            // firm may overlap it.
            physics.OverlapCapsule(feet + (Vector3.UnitY * 0.45f), feet + (Vector3.UnitY * 1.25f), 0.25f, around);
            if (!around.Exists(static thing => thing.IsFirm))
            {
                return feet;
            }
        }

        return null;
    }

    private static bool IsNarrow(PhysicsWorld physics, in RayHit ground)
    {
        // A normal with Y below 0.77 means a slope steeper than about 40 degrees, which is enough
        // by itself.
        bool isNarrow = ground.Normal.Y < 0.77f;
        for (int i = 0; i < 8 && !isNarrow; i++)
        {
            Vector3 way = Vector3.Transform(Vector3.UnitZ, Rotation.Euler(0f, i * 45f, 0f));
            // Narrow is also a spot with something within 0.6 m at a height of 0.4 m, or with an
            // edge: half a metre away, the look from 1 m above down 1.7 m finds nothing, so the
            // ground drops by more than 0.7 m.
            isNarrow = physics.Look(ground.Point + (Vector3.UnitY * 0.4f), way, 0.6f)
                || !physics.Look(ground.Point + (way * 0.5f) + Vector3.UnitY, -Vector3.UnitY, 1.7f);
        }

        return isNarrow;
    }

    private static bool IsAtThing(PhysicsWorld physics, in RayHit ground)
    {
        bool isThing = !IsLand(ground);
        for (int i = 0; i < 8 && !isThing; i++)
        {
            Vector3 way = Vector3.Transform(Vector3.UnitZ, Rotation.Euler(0f, i * 45f, 0f));
            isThing = physics.Look(ground.Point + (Vector3.UnitY * 0.4f), way, out RayHit near, 0.6f) && !IsLand(near);
        }

        return isThing;
    }

    private static bool IsLand(in RayHit hit) => hit.Object.GetInParents<Landscape>() != null;

    /// <summary>Nobody falls into a hole that is closed all around.</summary>
    private static bool IsOpen(PhysicsWorld physics, Vector3 floor)
    {
        bool isOpen = false;
        for (int i = 0; i < 8 && !isOpen; i++)
        {
            // One free way of 2 m, looked at 1 m above the floor, is enough.
            isOpen = !physics.Look(floor + Vector3.UnitY, Vector3.Transform(Vector3.UnitZ, Rotation.Euler(0f, i * 45f, 0f)), 2f);
        }

        return isOpen;
    }

    private static List<string> FindStuck(TestGame game, List<Vector3> places)
    {
        List<string> stuck = [];
        while (places.Count > 0)
        {
            // Who is far enough from the others doesn't meet them.
            HashSet<(int, int)> taken = [];
            List<playerController> heroes = [];
            // The predicate also places the hero, so removing a place from the list and trying it
            // are one step. The first place always finds no cell taken, so each round shortens the
            // list and the outer loop ends.
            places.RemoveAll(place =>
            {
                (int x, int z) = ((int)MathF.Floor(place.X / 6f), (int)MathF.Floor(place.Z / 6f));
                bool isFree = heroes.Count < 60;
                for (int i = 0; i < 9 && isFree; i++)
                {
                    // Goes through the cell and its eight neighbours: i = 0 is (-1, -1), 4 the
                    // cell itself, 8 is (1, 1). Two heroes of a batch thus have a whole cell of 6
                    // m between them.
                    isFree = !taken.Contains((x + (i % 3) - 1, z + (i / 3) - 1));
                }

                if (isFree)
                {
                    taken.Add((x, z));
                    heroes.Add(Put(game.Scene, place));
                }

                return isFree;
            });
            game.Run(0.8);
            // Landing may take up to 0.8 + 6 * 0.4 = 3.2 seconds. Whoever is still in the air then
            // goes on to LetGo all the same.
            for (int i = 0; i < 6 && heroes.Exists(static hero => !hero.playerOnGround); i++)
            {
                game.Run(0.4);
            }

            stuck.AddRange(LetGo(game, heroes));
            game.Frames(1);
        }

        return stuck;
    }

    private static playerController Put(Scene scene, Vector3 place)
    {
        SceneObject made = scene.Copy(scene.Templates.Find("character")!, place, Quaternion.Identity);
        playerController hero = made.Get<playerController>()!;
        hero.usedByAI = true;
        // Invincible, since TakeOutIfAway counts a dead hero as away and a deadly fall would hide
        // a bad place.
        made.Get<health>()?.invincible = true;
        return hero;
    }

    /// <summary>
    /// All go in all directions, each in his own order, and nobody turns round as long as somebody climbs; who is away is taken out.
    /// </summary>
    private static List<string> LetGo(TestGame game, List<playerController> heroes)
    {
        Dictionary<playerController, Vector3> landed = heroes.ToDictionary(static hero => hero, static hero => hero.Transform.Position);
        for (int attempt = 0; attempt < Directions * 2 && heroes.Count > 0; attempt++)
        {
            for (int i = 0; i < heroes.Count; i++)
            {
                // Steps of three through eight directions meet each one once: index 0 goes 0, 135,
                // 270, 45 degrees and so on. Adding the index sends neighbours in the list
                // different ways.
                Vector3 way = Vector3.Transform(Vector3.UnitZ, Rotation.Euler(0f, ((attempt * 3) + i) * 360f / Directions, 0f));
                heroes[i].Move(new AINavMeshMoveInfo { moveInput = way });
            }

            game.Run(Seconds * 0.5);
            heroes.ForEach(
                hero => hero.Move(new AINavMeshMoveInfo { moveInput = hero.getMoveInputDirection(), jumpInput = attempt >= Directions }));
            int parts = 0;
            do
            {
                // After the first 0.8 seconds come one to five more parts of the same length, so
                // an attempt takes 1.6 to 4.8 seconds. It is prolonged only while somebody is on
                // the ground and still rising faster than 1 m/s.
                game.Run(Seconds * 0.5);
                heroes.RemoveAll(hero => TakeOutIfAway(hero, landed[hero]));
            }
            while (++parts < 5 && heroes.Exists(static hero => hero.playerOnGround && hero.Get<Rigidbody>()!.Velocity.Y > 1f));
        }

        // The texts read the positions, so they are made before the heroes are destroyed.
        List<string> stuck = heroes.ConvertAll(hero => $"landed at {landed[hero]}, hangs at {hero.Transform.Position}");
        heroes.ForEach(static hero => hero.Object.DestroyNow());
        return stuck;
    }

    private static bool TakeOutIfAway(playerController hero, Vector3 landed)
    {
        bool isAway = !hero.IsAlive() || Vector3.Distance(hero.Transform.Position, landed) > Away;
        // Only the living are destroyed here; a dead hero is just dropped from the list.
        if (isAway && hero.IsAlive())
        {
            hero.Object.DestroyNow();
        }

        return isAway;
    }
}
