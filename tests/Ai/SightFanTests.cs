/*
 * Checks the fan that shows on the ground what a guard can see: its outline, its colour and when
 * it is shown. Most of it is read from the corners of the mesh, which lie in the fan's own space
 * with Z pointing ahead; where a hill matters, they are carried over into the hill's space. Small
 * levels written as text put everything at known places, so that corners can be compared with
 * numbers. Those given to FromText have a camera of their own, since the mesh stays empty while no
 * viewer looks its way. The "sight-cone" level serves for what depends on the guard's state.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public class SightFanTests
{
    /// <summary>The fan ends at the front of a pillar and passes its edges to within a few centimetres.</summary>
    [Fact]
    public void ObstaclesCutItCleanly()
    {
        using TestGame game = TestGame.FromText("""
            { "objects": [
              { "name": "Viewer", "position": [0, 5, -20], "Camera": {} },
              { "name": "Fan", "position": [0, 1, 0], "MeshRenderer": {},
                "fieldOfViewMeshSystem": { "viewRadius": 10, "viewAngle": 90, "meshResolution": 0.1, "edgeResolveIterations": 8,
                  "obstacleMask": "Everything", "useObstacleRaycast": true, "edgeDstThreshold": 0.5, "maskCutawayDst": 0 } },
              { "name": "Pillar", "position": [0, 1, 5], "solid": { "size": [2, 2, 2] } }] }
            """);
        game.Frames(2);
        Vector3[] outline = game.Get<MeshRenderer>("Fan").Mesh!.Vertices;
        Assert.Equal(Vector3.Zero, outline[0]);
        // The pillar is 2 wide and deep with its centre 5 ahead, so its front edges lie at x = 1
        // and x = -1, z = 4.
        Assert.Contains(outline, point => MathF.Abs(point.X - 1f) < 0.05f && MathF.Abs(point.Z - 4f) < 0.05f);
        Assert.Contains(outline, point => MathF.Abs(point.X + 1f) < 0.05f && MathF.Abs(point.Z - 4f) < 0.05f);
        // Nothing may lie behind the front of the pillar; the 10 centimetres on either count leave
        // room for the tolerance at the edges.
        Assert.All(outline, point => Assert.False(MathF.Abs(point.X) < 0.9f && point.Z > 4.1f));
        // Seen from the tip, the pillar covers about 14 degrees to each side (1 across at 4
        // ahead). The first point of the rim, at the side of the fan, is clear of it and has to
        // reach the full radius.
        Assert.Equal(10f, outline[1].Length(), 0.01f);

        game.Get<fieldOfViewMeshSystem>("Fan").useObstacleRaycast = false;
        game.Frames(1);
        // This is the array fetched before the change, so the test relies on the fan writing its
        // new corners into the same one.
        Assert.Contains(outline, point => MathF.Abs(point.X) < 0.9f && point.Z > 9.9f);
    }

    /// <summary>
    /// With an angle of 0 both sides fall together. The fan must still reach ahead, and a corner
    /// that isn't a number would fail the comparison with 0 as well.
    /// </summary>
    [Fact]
    public void WithoutAnAngleItIsALine()
    {
        using TestGame game = TestGame.FromText("""
            { "objects": [
              { "name": "Viewer", "position": [0, 5, -20], "Camera": {} },
              { "name": "Fan", "MeshRenderer": {}, "fieldOfViewMeshSystem": { "viewRadius": 10, "viewAngle": 0, "meshResolution": 0.1 } }] }
            """);
        game.Frames(2);
        Vector3[] outline = game.Get<MeshRenderer>("Fan").Mesh!.Vertices;
        Assert.Contains(outline, static corner => corner.Z > 9f);
        Assert.All(outline, static corner => Assert.Equal(0f, corner.X, 0.001f));
    }

    /// <summary>Its many rays are saved while it is behind the viewer, and it is right again as soon as he turns.</summary>
    [Fact]
    public void NobodyPaysForWhatNobodySees()
    {
        using TestGame game = TestGame.FromText("""
            { "objects": [
              { "name": "Viewer", "position": [0, 5, -20], "rotation": 180, "Camera": {} },
              { "name": "Fan", "MeshRenderer": {}, "fieldOfViewMeshSystem": { "viewRadius": 10, "viewAngle": 90, "meshResolution": 0.1 } }] }
            """);
        game.Frames(2);
        Mesh fan = game.Get<MeshRenderer>("Fan").Mesh!;
        // The viewer stands at z = -20 and is turned by 180 degrees, so the fan is behind him.
        Assert.Empty(fan.Vertices);
        game["Viewer"].Transform.Rotation = Quaternion.Identity;
        // One frame has to be enough, or he would see a gap as he turns.
        game.Frames(1);
        Assert.Contains(fan.Vertices, static corner => corner.Z > 9f);
    }

    /// <summary>Up and down a hill it neither sinks into the ground, nor floats above it, nor ends at it.</summary>
    [Fact]
    public void ItLiesOnASlope()
    {
        using TestGame game = TestGame.FromText("""
            { "objects": [
              { "name": "Viewer", "position": [0, 5, -20], "Camera": {} },
              { "name": "Hill", "rotation": [-20, 0, 0], "solid": { "size": [60, 0.2, 60] } },
              { "name": "Fan", "position": [0, 0.6, 0], "rotation": 30, "MeshRenderer": {},
                "fieldOfViewMeshSystem": { "viewRadius": 10, "viewAngle": 90, "meshResolution": 0.1, "obstacleMask": "Everything", "useObstacleRaycast": true, "stepsOnGround": 4 } }] }
            """);
        game.Frames(2);
        Transform hill = game.Get<MeshRenderer>("Hill").Transform, fan = game.Get<MeshRenderer>("Fan").Transform;
        // In the hill's own space the slope is level and its top is at Y = 0.1, half the thickness
        // of the slab. The height over the ground is then simply Y less 0.1.
        Vector3[] corners = [.. game.Get<MeshRenderer>("Fan").Mesh!.Vertices.Select(corner => hill.ToLocalPoint(fan.ToWorldPoint(corner)))];
        // All corners count, the tip too: it may not hang at the 0.6 where the object stands.
        Assert.All(corners, corner => Assert.InRange(corner.Y - 0.1f, 0.02f, 0.15f));
        Assert.True(corners.Max(corner => corner.Z) > 9f);
    }

    /// <summary>Where a steep hill begins before him, the fan climbs it instead of ending there in splinters.</summary>
    [Fact]
    public void ItClimbsASteepHill()
    {
        using TestGame game = TestGame.FromText("""
            { "objects": [
              { "name": "Viewer", "position": [0, 5, -20], "Camera": {} },
              { "name": "Ground", "solid": { "size": [60, 0.2, 60] } },
              { "name": "Hill", "position": [0, 5, 9], "rotation": [-45, 0, 0], "solid": { "size": [60, 0.2, 30] } },
              { "name": "Fan", "position": [0, 0.6, 0], "MeshRenderer": {},
                "fieldOfViewMeshSystem": { "viewRadius": 12, "viewAngle": 90, "meshResolution": 0.25, "edgeResolveIterations": 5, "edgeDstThreshold": 0.5,
                  "obstacleMask": "Everything", "useObstacleRaycast": true, "stepsOnGround": 10 } }] }
            """);
        game.Frames(2);
        Transform hill = game.Get<MeshRenderer>("Hill").Transform, fan = game.Get<MeshRenderer>("Fan").Transform;
        Mesh mesh = game.Get<MeshRenderer>("Fan").Mesh!;
        // Goes through the triangles, so that only corners which are drawn count. The hill rises
        // at 45 degrees from about 4 ahead, so whatever lies beyond 6 has to be on it.
        Vector3[] onHill = [.. mesh.Triangles.Select(corner => mesh.Vertices[corner]).Where(static corner => corner.Z > 6f)];
        // At 11 ahead the hill is about 7 high, nearly 13 from the fan in a straight line. The
        // radius of 12 therefore has to be measured across the ground, not up the slope.
        Assert.True(onHill.Max(static corner => corner.Z) > 11f);
        Assert.All(onHill, corner => Assert.InRange(hill.ToLocalPoint(fan.ToWorldPoint(corner)).Y - 0.1f, 0.02f, 0.15f));
    }

    /// <summary>
    /// Behind a post the fan goes on beside a gap. Nothing hangs between the two on the hill beyond, where it would stand upright.
    /// </summary>
    [Fact]
    public void NothingOfItStandsUprightBehindAPost()
    {
        using TestGame game = TestGame.FromText("""
            { "objects": [
              { "name": "Viewer", "position": [0, 5, -20], "Camera": {} },
              { "name": "Ground", "solid": { "size": [60, 0.2, 60] } },
              { "name": "Hill", "position": [0, 0.8, 9], "rotation": [-12, 0, 0], "solid": { "size": [60, 0.2, 14] } },
              { "name": "Post", "position": [0.3, 1, 2.2], "solid": { "size": [0.2, 2, 0.2] } },
              { "name": "Fan", "position": [0, 0.6, 0], "MeshRenderer": {},
                "fieldOfViewMeshSystem": { "viewRadius": 12, "viewAngle": 90, "meshResolution": 0.4, "edgeResolveIterations": 5, "edgeDstThreshold": 0.5,
                  "obstacleMask": "Everything", "useObstacleRaycast": true, "stepsOnGround": 6 } }] }
            """);
        game.Frames(2);
        Mesh fan = game.Get<MeshRenderer>("Fan").Mesh!;
        // The hill comes out of the ground about 5.2 ahead. Unless the fan gets onto it, the loop
        // below would prove nothing.
        Assert.True(fan.Vertices.Max(static corner => corner.Z) > 6f);
        for (int i = 0; i < fan.Triangles.Length; i += 3)
        {
            Vector3 a = fan.Vertices[fan.Triangles[i]], b = fan.Vertices[fan.Triangles[i + 1]], c = fan.Vertices[fan.Triangles[i + 2]];
            // The cross product stands at right angles to the triangle, and its length is twice
            // the area.
            Vector3 across = Vector3.Cross(b - a, c - a);
            // Slivers of less than 0.01 square metres are let pass, as they hardly show and their
            // direction means little. For others, the share of Y tells how flat they lie: 1 is
            // level, 0 upright, and 0.7 a tilt of about 45 degrees. The hill's 12 degrees give
            // 0.98.
            Assert.True(across.Length() < 0.02f || MathF.Abs(across.Y) > 0.7f * across.Length(), $"{a} {b} {c} stands upright.");
        }
    }

    [Fact]
    public void ItIsRedWhenHeSeesSomebodyAndGoneWhileHeAttacksOrSleeps()
    {
        using var game = TestGame.Load("sight-cone");
        game.Run(0.2);
        fieldOfViewMeshSystem fan = game.Get<fieldOfViewMeshSystem>("Guard/Sight Fan");
        MeshRenderer shown = game.Get<MeshRenderer>("Guard/Sight Fan");
        Assert.True(shown.IsRunning && shown.Material.Colour == fan.originalColor);
        game.Get<health>("Guard").fallAsleep(2f);
        game.Run(0.5);
        Assert.False(shown.IsRunning);
        // He wakes by himself, and the fan has to come back without any other cause.
        game.RunUntil(() => shown.IsRunning, atMost: 12);
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        Vector3 before = player.Position;
        player.Position = game["Guard"].Transform.Position + (game["Guard"].Transform.Forward * 3f);
        // The alert colour has to come first: the fan turns red while he has only seen the player,
        // and goes when he attacks.
        game.RunUntil(() => shown.Material.Colour == fan.alertColor);
        game.RunUntil(() => !shown.IsRunning, atMost: 2);
        player.Position = before + (Vector3.UnitY * 200f);
        // Both must hold together, for a fan that came back in the alert colour would still be
        // wrong.
        game.RunUntil(() => shown.IsRunning && shown.Material.Colour == fan.originalColor, atMost: 60);
        game.Get<health>("Guard").killByButton();
        game.Run(0.5);
        Assert.False(shown.IsRunning);
    }

    /// <summary>A guard who stands still looks through a door as soon as it is open.</summary>
    [Fact]
    public void ItGoesOnWhereSomethingIsOutOfTheWay()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -4] } } },
            { "template": "guard", "name": "Guard", "children": [{ "template": "sight-fan" }] },
            { "name": "Door", "stand": [0, 0, 2], "solid": { "size": [9, 3, 0.2] } }
            """);
        game.Run(1);
        // The near side of the door is 1.9 ahead. Slanting rays meet it farther out, hence the
        // range up to 3.
        Assert.InRange(Reach(), 1f, 3f);
        game["Door"].Destroy();
        // Neither the guard nor his fan has moved, so the change has to be noticed without that.
        game.Run(0.2);
        Assert.True(Reach() > 5f);

        // Fetches the mesh anew on each call and gives the distance of its farthest corner from
        // the fan's origin.
        float Reach() => game.Get<MeshRenderer>("Guard/Sight Fan").Mesh!.Vertices.Max(static corner => corner.Length());
    }

    /// <summary>Whoever keeps an eye on a guard sees a line around him, and the ground as before.</summary>
    [Fact]
    public void ItIsNoPartOfTheGuardWhenHeIsOutlined()
    {
        using var game = TestGame.Load("sight-cone");
        game.Frames(2);
        Material fan = game.Get<MeshRenderer>("Guard/Sight Fan").Material;
        Shader plain = fan.Shader;
        game.Get<outlineObjectSystem>("Guard").setOutlineState(true, Shader.Outline, 0.05f, Colour.White, null);
        // Shows that the outline did take hold of the guard's figure; without this, an unchanged
        // fan would prove nothing.
        Assert.Equal(Shader.Outline, game["Guard/Figure"].GetInChildren<Renderer>()!.Material.Shader);
        // The fan hangs below the guard just as his figure does, so the outline has to leave it
        // out expressly.
        Assert.Equal(plain, fan.Shader);
    }
}
