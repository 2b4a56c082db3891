/*
 * Checks which weak spot a hit counts for, read mostly from the health that is left after 10
 * points of damage. Most tests find the struck object with a ray and hand object, direction and
 * point to applyDamage.checkHealth, which picks the spot; others name a spot by its index or ask
 * findStruck directly. Levels with a dummy or an armed guard serve for human bodies, and a small
 * beast made of boxes for the rest. Guards have to be waited for, since their pose decides what a
 * ray meets.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class WeakSpotTests
{
    /// <summary>A body is struck on its outside, where the shoulder is nearer than the head that was aimed at.</summary>
    [Theory]
    [InlineData(1, 0, 0, true)]
    [InlineData(-1, 0, 0, true)]
    [InlineData(0, 0, 1, true)]
    [InlineData(0, 0, -1, true)]
    [InlineData(1, 0, 0, false)]
    [InlineData(0, 0, 1, false)]
    public void AShotAtTheHeadKillsFromAllSides(float x, float y, float z, bool isHead)
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        health dummy = game.Get<health>("dummy");
        // 1.6 is the height of the head, 1.15 that of the trunk. The ray starts 0.6 outside the
        // body's axis and runs straight back towards it.
        Vector3 from = new(x, y, z), height = Vector3.UnitY * (isHead ? 1.6f : 1.15f);
        Assert.True(game.Scene.Physics.Look(dummy.Transform.Position + height + (from * 0.6f), -from, out RayHit hit));
        applyDamage.checkHealth(null, hit.Object, 10f, from, hit.Point, null, damageConstant: true, searchClosestWeakSpot: true);
        // Ten points are too few to kill by themselves, as the trunk cases show. Only a spot that
        // kills with one shot ends him.
        Assert.Equal(isHead, dummy.dead);
    }

    /// <summary>He holds his arms before his chest and aims at whom he shoots at. They are no shield.</summary>
    [Theory]
    [InlineData(0f, 1.4f, 1.6f)]
    [InlineData(0f, 1.2f, 1.6f)]
    [InlineData(-0.15f, 1.3f, 1.6f)]
    [InlineData(0.15f, 1.3f, 1.6f)]
    [InlineData(0f, 1.4f, 1.1f)] // out of a hand that shoots upwards
    public void AShotAtTheChestOfWhoeverAimsHitsTheChest(float aside, float height, float from)
    {
        using var game = TestGame.Load("armed-guard");
        SceneObject player = game["Game/Players/Player 1/Character"];
        // The guard shoots back while the test waits for his pose. The player has to outlive that.
        player.Get<health>()!.invincible = true;
        player.Transform.Position = new Vector3(0f, 0f, 8f);
        health guard = game.Get<health>("Guard");
        playerController gunner = game.Get<playerController>("Guard");
        game.RunUntil(() => gunner.isPlayerAiming());
        game.Run(1);
        // While he walks his arms and trunk swing, so the shot waits for a moment when he aims and
        // stands still.
        game.RunUntil(() => gunner.isPlayerAiming() && !gunner.isPlayerMoving(0f), what: "he stands between two steps");
        game.Run(0.4);
        Vector3 eye = player.Transform.Position + (Vector3.UnitY * from);
        // The aim is a point in the guard's own space, so "aside" is measured across his chest
        // whichever way he has turned.
        Vector3 way = (guard.Transform.ToWorldPoint(new Vector3(aside, height, 0f)) - eye).Normalized();
        // The ray starts within the player's own body, which is why his transform is handed over
        // to be passed by.
        Assert.True(game.Scene.Physics.LookPast(player.Transform, eye, way, out RayHit hit, 20f));
        applyDamage.checkHealth(null, hit.Object, 10f, -way, hit.Point, null, damageConstant: true, searchClosestWeakSpot: true);
        // The chest counts double: 100 - 2 * 10 = 80. A lower arm counts half and would have left
        // 95.
        Assert.Equal(80f, guard.healthAmount);
    }

    /// <summary>Raised fists shelter no head, and a lowered one is no easier to hit: shots count as on somebody at peace.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(60f)]
    [InlineData(90f)]
    [InlineData(180f)]
    [InlineData(270f)]
    public void AFightingStanceMakesNoShotWeakerOrDeadlier(float side)
    {
        using var game = TestGame.Load("fists");
        game.Run(1);
        health dummy = game.Get<health>("dummy");
        closeCombatSystem fists = dummy.Get<closeCombatSystem>()!;
        // The spread runs through all samples at once. Kept as a bare sequence, they would be
        // taken only when compared, with the fists already up.
        string?[] atPeace = [.. shots()];
        for (int i = 0; i < 60; i++)
        {
            // The stance is asked for anew in each frame, long enough for the raised pose to be
            // reached.
            fists.stance.keepUp();
            game.Frames(1);
        }

        Assert.True(dummy.Get<Animator>()!.IsInState("On Guard"));
        // Where one part of the body ends and the next begins, a centimetre may decide.
        Assert.InRange(atPeace.Zip(shots()).Count(static pair => pair.First != pair.Second), 0, atPeace.Length / 20);

        IEnumerable<string?> shots()
        {
            Vector3 way = Vector3.Transform(-dummy.Transform.Forward, Rotation.Euler(0f, side, 0f));
            Vector3 aside = Vector3.Cross(Vector3.UnitY, way);
            for (float height = 0.1f; height < 1.75f; height += 0.1f)
            {
                for (float x = -0.2f; x < 0.21f; x += 0.1f)
                {
                    // The points lie on a half circle of radius 0.3 round the body's axis: 0.3 out
                    // in the middle, about 0.22 at x = 0.2. As x stays near 0.2 at most, the root
                    // is never taken of a negative number.
                    Vector3 outside = (Vector3.UnitY * height) + (aside * x) - (way * MathF.Sqrt(0.09f - (x * x)));
                    health.weakSpot? spot = dummy.spots.findStruck(dummy.Transform.Position + outside, -way);
                    // A sample that strikes no spot gives a text as well, with both values empty,
                    // so it can be compared like the others.
                    yield return $"{spot?.killedWithOneShoot} {spot?.damageMultiplier}";
                }
            }
        }
    }

    /// <summary>Whoever names a spot means that one, whatever lies behind it.</summary>
    [Fact]
    public void ASpotThatIsNamedIsHit()
    {
        using var game = TestGame.Load("armed-guard");
        SceneObject player = game["Game/Players/Player 1/Character"];
        player.Get<health>()!.invincible = true;
        player.Transform.Position = new Vector3(0f, 0f, 8f);
        health guard = game.Get<health>("Guard");
        game.RunUntil(() => game.Get<playerController>("Guard").isPlayerAiming());
        game.Run(1);
        // damageSpot takes an index, which is looked up by name here. The arm counts half, so 10
        // points take 5.
        guard.damageSpot(guard.advancedSettings.weakSpots.FindIndex(static spot => spot.name == "Lower Left Arm"), 10f);
        Assert.Equal(95f, guard.healthAmount);
    }

    [Fact]
    public void AnArmBesideTheBodyIsHitAsAnArm()
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        health dummy = game.Get<health>("dummy");
        Vector3 arm = dummy.Object.GetInChildren<Animator>()!.Bone(HumanBone.LeftLowerArm)!.Position;
        // The object is the body as a whole, so only the point, at the bone of the lower arm, can
        // tell that the arm is meant.
        applyDamage.checkHealth(
            null, dummy.Object, 10f, dummy.Transform.Forward, arm, null, damageConstant: true, searchClosestWeakSpot: true);
        Assert.Equal(95f, dummy.healthAmount);
    }

    /// <summary>A beast is no human: what lies near its tail doesn't count as that.</summary>
    [Theory]
    [InlineData("Tail", 70f)]
    [InlineData("Trunk", 90f)]
    public void ABeastIsHitWhereItIsStruck(string part, float left)
    {
        using var game = TestGame.FromObjects("""
            {
              "name": "Beast",
              "health": { "advancedSettings": { "notHuman": true, "useWeakSpots": true, "weakSpots": [{ "name": "Tail", "spotTransform": "Beast/Tail", "damageMultiplier": 3 }] } },
              "children": [
                { "name": "Tail", "position": [0, 0, 2], "BoxCollider": {}, "characterDamageReceiver": {} },
                { "name": "Trunk", "BoxCollider": {}, "characterDamageReceiver": {} },
              ],
            },
            """);
        game.Run(0.1);
        // The point is the tail's in both cases and only the struck object differs. The tail takes
        // 3 * 10 and leaves 70, the trunk takes the plain 10 and leaves 90.
        applyDamage.checkHealth(null, game[$"Beast/{part}"], 10f, Vector3.UnitZ,
            game["Beast/Tail"].Transform.Position, null, damageConstant: true, searchClosestWeakSpot: true);
        Assert.Equal(left, game.Get<health>("Beast").healthAmount);
    }

    /// <summary>For the scan visor. The body as a whole had one before its ragdoll was built: none is left at its feet.</summary>
    [Fact]
    public void EachPartHasOneMarkThatTellsHowMuchAHitHurts()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "guard", "name": "Guard", "position": [0, 0, 9], "health": { "showWeakSpotsInScannerMode": true, "weakSpotMesh": "template:spot" } }
            """, """{ "spot": { "name": "Spot", "MeshRenderer": { "shape": "sphere", "size": 0.2, "colour": "#ffffff" } } }""");
        game.Run(0.5);
        health guard = game.Get<health>("Guard");
        List<characterDamageReceiver> parts = [];
        guard.Object.GetInChildren(parts);
        Assert.True(parts.Count > 5);
        // The receiver on the guard's own object must have no mark as a child, each of the other
        // parts exactly one.
        Assert.All(parts, part => Assert.Equal(
            part.Object == guard.Object ? 0 : 1, part.Transform.ChildList.Count(static child => child.Object.Name == "Spot")));
        // Three parts that a hit hurts to different degrees, so their marks must differ in colour.
        // They must also be bright and opaque enough to be seen.
        Colour[] colours = [.. new[] { "Head", "Upper Body", "Lower Left Arm" }.Select(name =>
            guard.advancedSettings.weakSpots.Find(spot => spot.name == name)!.spotTransform!.ChildList
                .First(static child => child.Object.Name == "Spot").Object.Get<MeshRenderer>()!.Colour)];
        Assert.Equal(3, colours.Distinct().Count());
        Assert.All(colours, static colour => Assert.True(colour.R + colour.G + colour.B > 1f && colour.A == 1f));
    }
}
