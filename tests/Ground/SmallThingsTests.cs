/*
 * Checks that people and solid scenery keep out of each other. One test walks the hero at a sign
 * or wheel and measures how near he gets, another searches whole chapters for boxes that reach
 * into a standing person, and a third throws a ball past a sign that stops people. Stand builds
 * the small scene for the first and last; the search relies on IsAsLargeAsAShelf and FindPlaceIn.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Nobody walks through signs, nor into the wheels of whatever is parked there.</summary>
public sealed class SmallThingsTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    [Theory]
    [InlineData("key-sign", "Back", 0.6f, 0f)]
    [InlineData("car", "Wheels/Front Left", 0f, -90f)]
    [InlineData("car", "Wheels/Back Right", 0f, 90f)]
    [InlineData("motorbike", "Wheels/Front", 0f, 0f)]
    public void NobodyWalksThroughThem(string template, string part, float aside, float from)
    {
        using TestGame game = Stand(template);
        game.Run(1);
        // The direction from the part to the hero's start. With 0 degrees, way is +Z and side is
        // +X; with -90, way is -X, so he comes from the left.
        Vector3 way = Rotation.AngleAxis(from, Vector3.UnitY).Rotate(Vector3.UnitZ), side = Vector3.Cross(Vector3.UnitY, way);
        Vector3 place = game[$"It/{part}"].Transform.Position with { Y = 0f };
        Transform hero = game[Hero].Transform;
        // He starts 1.6 m off, facing the part, and the camera is turned the same way before W
        // goes down.
        hero.SetPose(place + (way * 1.6f) + (side * aside), Rotation.Look(-way));
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = hero.Rotation;
        game.Scene.Input.Press(KeyCode.W);
        float nearest = float.PositiveInfinity;
        for (int i = 0; i < 75; i++)
        {
            // He may go round it.
            game.Frames(1);
            nearest = MathF.Min(nearest, (hero.Position - place - (side * aside)).OnPlane(Vector3.UnitY).Length());
        }

        // More than 0.8 m would mean that he never reached the thing, less than 0.2 m that he
        // walked through it.
        Assert.InRange(nearest, 0.2f, 0.8f);
    }

    /// <summary>Nobody gets to them.</summary>
    private static readonly string[] Airy = ["Back"];

    /// <summary>No shelf goes through a body, and no box hides a head.</summary>
    [Theory]
    [MemberData(nameof(Chapters.All), MemberType = typeof(Chapters))]
    public void NobodyStandsInBoardsAndBoxes(string level)
    {
        using var game = TestGame.Load(level);
        game.Run(0.3);
        SceneObject hero = game[Hero];
        List<string> entered = [];
        foreach (Renderer renderer in game.Scene.Rendering.Renderers)
        {
            // The cheap conditions come first, because FindPlaceIn casts rays for hundreds of
            // points. Transparent boxes and those that belong to a rigid body are left out.
            if (renderer is MeshRenderer { ShownForm.Shape: Shape.Box } box && IsAsLargeAsAShelf(box) && !Airy.Contains(box.Name)
                && !renderer.SharedMaterials[0].Shader.IsTransparent && renderer.Object.GetInParents<Rigidbody>() == null
                && FindPlaceIn(game, box, hero) is { } place)
            {
                entered.Add($"{box.Object.Path} at {place:0.0}");
            }
        }

        Assert.True(entered.Count == 0, string.Join('\n', entered));
    }

    /// <summary>What is only in people's way wedges no crate.</summary>
    [Fact]
    public void OthersPassABoardThatStopsPeople()
    {
        using TestGame game = Stand("key-sign");
        Rigidbody ball = game.Scene.Create("Ball", new Vector3(0.6f, 1.62f, 1f)).Add<Rigidbody>();
        ball.Object.Add<SphereCollider>(static shape => shape.Radius = 0.1f);
        // Unhindered, the ball gets from 1 m to about 1 - 8 * 0.3 = -1.4 m, well past the limit of
        // -0.8.
        ball.Velocity = new Vector3(0f, 1f, -8f);
        game.Run(0.3);
        Assert.True(ball.Transform.Position.Z < -0.8f);
    }

    private static bool IsAsLargeAsAShelf(MeshRenderer box)
    {
        Vector3 size = box.Mesh!.Bounds.Size * box.Transform.Scale;
        float least = MathF.Min(size.X, MathF.Min(size.Y, size.Z)), longest = MathF.Max(size.X, MathF.Max(size.Y, size.Z));
        // The sum less the least and the longest is the middle side. A board of 2 by 0.3 by 0.04 m
        // counts with 0.3; a post of 2 by 0.1 by 0.1 m doesn't.
        return least > 0.02f && longest is > 0.3f and < 8f && size.X + size.Y + size.Z - least - longest > 0.2f;
    }

    /// <summary>Where somebody's feet stand on the ground while his hips, chest or head are in it.</summary>
    private static Vector3? FindPlaceIn(TestGame game, MeshRenderer box, SceneObject somebody)
    {
        const int Places = 8;
        var room = new standingRoom();
        Bounds own = box.Mesh!.Bounds, area = box.Bounds;
        // Counts points that meet all conditions, since it stands last in the chain; the fourth
        // one is returned, so up to three are let pass.
        int found = 0;
        for (int i = 0; i < Places * Places * Places; i++)
        {
            // Turns i into a cell of an 8 by 8 by 8 grid and takes its middle: 75 is cell (3, 1,
            // 1), at shares 0.44, 0.19 and 0.19.
            Vector3 share = (new Vector3(i % Places, i / Places % Places, i / Places / Places) + new Vector3(0.5f)) / Places;
            Vector3 point = area.Min + (area.Size * share), local = box.Transform.ToLocalPoint(point);
            // A turned box fills only part of its world bounds, so points outside the mesh's own
            // bounds are dropped. The ground must then lie 0.45 to 1.75 m below the point and
            // slope less than about 37 degrees.
            if (Vector3.Clamp(local, own.Min, own.Max) == local
                && game.Scene.Physics.Look(point, -Vector3.UnitY, out RayHit ground, 1.75f)
                && ground is { Distance: > 0.45f, Normal.Y: > 0.8f } && room.fits(somebody, ground.Point, Vector3.UnitY) && ++found > 3)
            {
                return ground.Point;
            }
        }

        return null;
    }

    /// <summary>
    /// The floor's centre lies at -0.5 with a height of 1, so its top is at zero, where the walking
    /// test puts the hero. The game's own player starts 10 m aside.
    /// </summary>
    private static TestGame Stand(string template) => TestGame.FromObjects($$"""
        { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [60, 1, 60], "material": "concrete" } },
        { "template": "{{template}}", "name": "It"{{(template == "key-sign" ? """, "keySign": { "action": "Jump" }""" : "")}} },
        { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
        """);
}
