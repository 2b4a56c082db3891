/*
 * Drops, throws and treads things onto a Landscape and checks that they don't end up beneath it.
 * Most tests call Enter first, which loads a level, sets the frame rate and finds the solid
 * ground; Fall, Tread, Place and IsAbove then work with the game and land that it stored. Fall
 * covers the ground with a grid of dropped things, while Tread sends walkers over lying ones.
 * IsAbove passes the verdict by the ground's triangles, not by its height function.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A landscape is solid all the way down, for everything at any speed and frame rate.</summary>
public sealed class SolidGroundTests : IDisposable
{
    /// <summary>Metres by which the middle of something may lie below the ground's face.</summary>
    private const float Crook = 0.05f;

    /// <summary>
    /// Both fields are empty until a test fills them. The hillside test sets only the game, so it
    /// can't use Place or IsAbove.
    /// </summary>
    private TestGame game = null!;
    private Landscape land = null!;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Speed and frame rate decide how far a thing gets between two frames: the crate at 60 m/s and
    /// 20 frames per second covers 3 m.
    /// </summary>
    [Theory]
    [InlineData("dropped-battery", 0f, 50)]
    [InlineData("dropped-pistol", 10f, 50)]
    [InlineData("dropped-coins", 5f, 150)]
    [InlineData("crate", 60f, 20)]
    [InlineData("grenade", 25f, 15)]
    [InlineData("falling-figure", 0f, 30, 12f)]
    [InlineData("motorbike", 20f, 50, 12f)]
    public void NothingFallsThroughTheGround(string thing, float speed, int framesPerSecond, float distance = 4f)
    {
        Enter("landscape", framesPerSecond);
        Fall(thing, speed, distance);
    }

    /// <summary>Everywhere in every chapter that has ground.</summary>
    [Theory]
    [Trait("Kind", "Endurance")]
    [InlineData("stolen-light", 1.2f)]
    [InlineData("training-ground", 1.2f)]
    [InlineData("long-road", 3f)]
    [InlineData("the-lake", 3f)]
    public void NothingFallsThroughTheGroundOfAChapter(string level, float distance)
    {
        // One loaded level serves both falls, as Fall destroys what it dropped. Twice the distance
        // leaves about a quarter of the places for the second.
        Enter(level, 50);
        Fall("dropped-battery", 0f, distance);
        Fall("dropped-pistol", 10f, distance * 2f);
    }

    [Fact]
    public void WhatIsBelowTheGroundComesUpAgain()
    {
        Enter("landscape", 50);
        SceneObject crate = Drop("crate", new Vector3(13f, -4f, 12f)), battery = Drop("dropped-battery", new Vector3(-8f, -3f, 4f));
        game.Run(2);
        Assert.True(IsAbove(crate) && IsAbove(battery), $"{crate.Transform.Position}, {battery.Transform.Position}");
    }

    /// <summary>Not on the hill that it flew into, either.</summary>
    [Fact]
    public void WhatIsThrownAtAHillsideStaysBeforeIt()
    {
        game = TestGame.FromText("""
            { "objects": [{ "name": "Ground", "Landscape": { "size": [60, 60], "waves": 0, "places": [
              { "at": [20, 0], "size": [20, 60], "height": 12, "slope": 1.2, "isSquare": true }] } }] }
            """);
        game.Frames(1);
        for (float height = 1f; height < 10f; height += 0.5f)
        {
            // Height and lane rise together: 1 m flies at z = -18 and 1.5 m at -16, so the balls,
            // which stay in the scene, keep 2 m apart.
            SceneObject ball = game.Scene.Create("Ball", new Vector3(0f, height, (height * 4f) - 22f));
            ball.Add<SphereCollider>().Radius = 0.05f;
            // At this speed a ball covers 1.8 m in a fiftieth of a second, many times its width of
            // 0.1 m.
            ball.Add<Rigidbody>().Velocity = new Vector3(90f, 0f, 0f);
            game.Run(1);
            // The hill begins at x = 20 - 10 = 10. A ball may bounce back as far as the ground's
            // edge at -30, but not get onto the hill.
            Assert.InRange(ball.Transform.Position.X, -30f, 10.5f);
            Assert.InRange(ball.Transform.Position.Y, -0.1f, 11f);
        }
    }

    /// <summary>What a rule can't know: that somebody left a pair of things out of each other's way.</summary>
    [Fact]
    public void WhoIgnoresTheGroundSinksIntoIt()
    {
        Enter("landscape", 50);
        SceneObject crate = Drop("crate", new Vector3(0f, 4f, -5f));
        // Switches off this one pair of colliders. The crate must then sink, which also shows that
        // IsAbove can say no.
        crate.Get<Collider>()!.Ignore(game["Ground/Solid"].Get<Collider>()!);
        game.Run(2);
        Assert.False(IsAbove(crate));
    }

    [Theory]
    [InlineData("landscape", "dropped-battery", 50, 60)]
    [InlineData("landscape", "dropped-pistol", 30, 60)]
    public void FeetPushSmallThingsAside(string level, string thing, int framesPerSecond, int count)
    {
        Enter(level, framesPerSecond);
        Tread(thing, count);
    }

    [Theory]
    [Trait("Kind", "Endurance")]
    [InlineData("the-lake", "dropped-battery", 50, 600)]
    [InlineData("the-lake", "dropped-battery", 32, 600)]
    [InlineData("stolen-light", "dropped-lamp-bulb", 50, 600)]
    public void FeetPushSmallThingsAsideInAChapter(string level, string thing, int framesPerSecond, int count)
    {
        Enter(level, framesPerSecond);
        Tread(thing, count);
    }

    private void Enter(string level, int framesPerSecond)
    {
        game = TestGame.Load(level);
        game.FrameLength = 1.0 / framesPerSecond;
        game.Run(0.5);
        List<Landscape> grounds = [];
        game.Scene.FindAll(grounds);
        // Single throws unless the level has exactly one solid landscape.
        land = grounds.Single(static ground => ground.IsSolid);
    }

    private void Fall(string thing, float speed, float distance)
    {
        // Keeps 2 m from the borders. Ground of 60 m with a distance of 4 gives -28 to 28, 15
        // places a side and 225 in all.
        Vector2 half = (land.Size * 0.5f) - new Vector2(2f);
        List<Vector3> places = [];
        for (float x = -half.X; x <= half.X; x += distance)
        {
            for (float z = -half.Y; z <= half.Y; z += distance)
            {
                places.Add(Place(x, z));
            }
        }

        // At most 400 things exist at once; they are destroyed before the next lot is dropped.
        foreach (Vector3[] some in places.Chunk(400))
        {
            SceneObject[] things = [.. some.Select(place => Drop(thing, place + Vector3.UnitY))];
            foreach (SceneObject dropped in things)
            {
                // Something without a Rigidbody on its top object gets no push.
                dropped.Get<Rigidbody>()?.Velocity = new Vector3(0f, -speed, 0f);
            }

            game.Run(2);
            for (int i = 0; i < some.Length; i++)
            {
                // A thing that has gone by itself within the two seconds counts as passed, and its
                // place is not looked at.
                Assert.True(!things[i].IsAlive() || IsAbove(things[i]),
                    $"{thing} fell through at {some[i]}, to {things[i].Transform.Position}");
                things[i].DestroyNow();
            }
        }
    }

    /// <summary>Somebody walks straight over each thing.</summary>
    private void Tread(string thing, int count)
    {
        // The fixed seed gives the same places and directions in each run.
        var random = new Random(5);
        float sum = 0f;
        // Works in rounds of 20, so count has to be a multiple of 20 for the average at the end to
        // hold.
        for (int done = 0; done < count; done += 20)
        {
            List<(SceneObject Thing, Vector3 Place, playerController Walker, Vector3 Way)> pairs = [];
            // Draws until 20 places fit, so the ground must have enough gentle spots that lie 6 m
            // apart.
            while (pairs.Count < 20)
            {
                // Stays 12 m from the borders, which leaves room for the walker: 60 m of ground
                // gives -18 to 18.
                float x = (random.NextSingle() - 0.5f) * (land.Size.X - 24f), z = (random.NextSingle() - 0.5f) * (land.Size.Y - 24f);
                Vector3 place = Place(x, z), way = Vector3.Transform(Vector3.UnitZ, Rotation.Euler(0f, random.Next(360), 0f));
                // Compares the heights a metre before and behind. Less than 1 m over these 2 m
                // means a slope below about 27 degrees along the way.
                if (MathF.Abs(Place(x + way.X, z + way.Z).Y - Place(x - way.X, z - way.Z).Y) < 1f
                    && !pairs.Exists(other => Vector3.Distance(other.Place, place) < 6f))
                {
                    SceneObject walker = Drop("character", Place(x - (way.X * 2f), z - (way.Z * 2f)));
                    walker.Get<playerController>()!.usedByAI = true;
                    pairs.Add((Drop(thing, place + new Vector3(0f, 0.3f, 0f)), place, walker.Get<playerController>()!, way));
                }
            }

            game.Run(0.7);
            foreach ((SceneObject lying, _, playerController walker, _) in pairs)
            {
                // The thing may have rolled while it settled, so the direction is taken afresh
                // from where both are now.
                Vector3 way = lying.Transform.Position - walker.Transform.Position;
                walker.Move(new AINavMeshMoveInfo { moveInput = (way with { Y = 0f }).Normalized() });
            }

            game.Run(2);
            foreach ((SceneObject lying, Vector3 place, playerController walker, _) in pairs)
            {
                Assert.True(IsAbove(lying), $"{thing} was trodden into the ground at {place}, to {lying.Transform.Position}");
                // Only the average is judged: 60 things may have moved 12 to 72 m in all.
                sum += Vector3.Distance(lying.Transform.Position, place);
                lying.DestroyNow();
                walker.Object.DestroyNow();
            }
        }

        // It neither stays under the feet nor rolls along before them.
        Assert.InRange(sum / count, 0.2f, 1.2f);
    }

    /// <summary>
    /// The name must be that of a template in the scene.
    /// </summary>
    private SceneObject Drop(string thing, Vector3 place) => game.Scene.Copy(game.Scene.Templates.Find(thing)!, place, Quaternion.Identity);

    /// <summary>
    /// Takes x and z in the landscape's own coordinates and returns the point on its face in the
    /// world's.
    /// </summary>
    private Vector3 Place(float x, float z) => land.Transform.ToWorldPoint(new Vector3(x, land.HeightAt(x, z), z));

    /// <summary>
    /// Or beside the ground, where there is none. Its triangles count: large ones lie far off the heights that they follow.
    /// </summary>
    private bool IsAbove(SceneObject thing)
    {
        // The centre of mass is preferred, for a thing's own position may lie at its edge, and its
        // body may sit on a child.
        Vector3 middle = thing.GetInChildren<Rigidbody>()?.WorldCentreOfMass ?? thing.Transform.Position,
            own = land.Transform.ToLocalPoint(middle);
        if (MathF.Abs(own.X) > land.Size.X * 0.5f || MathF.Abs(own.Z) > land.Size.Y * 0.5f)
        {
            return true;
        }

        List<RayHit> hits = [];
        // Collects all hits from 100 m above, because a roof or the thing itself may come before
        // the ground.
        game.Scene.Physics.RayCastAll(middle + new Vector3(0f, 100f, 0f), -Vector3.UnitY, hits);
        // Measures along the triangle's normal: 0.03 m under flat ground still counts as above,
        // 0.2 m doesn't. Without a hit on this ground the answer is no.
        return hits.Exists(hit => hit.Object.Name == "Solid" && Landscape.Of(hit.Object) == land
            && Vector3.Dot(middle - hit.Point, hit.Normal) > -Crook);
    }
}
