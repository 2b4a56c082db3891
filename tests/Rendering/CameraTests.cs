/*
 * Checks how a camera turns points into pixels and back, which camera counts as the main one, and
 * what a camera sees. The constructor builds a view with easy numbers: 800 by 400 pixels, at (0,
 * 1, -2), looking along Z. With a field of view of 90 degrees, half the height of the view equals
 * the depth, and half its width is twice that.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests.Rendering;

public sealed class CameraTests
{
    private readonly Scene scene = new();
    private readonly Camera camera;

    public CameraTests()
    {
        scene.Screen.Width = 800;
        scene.Screen.Height = 400;
        camera = scene.Create("Camera", new Vector3(0f, 1f, -2f)).Add<Camera>();
        camera.FieldOfView = 90f;
    }

    /// <summary>
    /// For (10, 6, 8) the point lies 10 right, 5 up and 10 deep. That is half of the half width 20
    /// and half of the half height 10, so the pixel is 400 + 200, 200 + 100.
    /// </summary>
    [Theory]
    [InlineData(0f, 1f, 8f, 400f, 200f, 10f)] // straight ahead: the centre
    [InlineData(10f, 6f, 8f, 600f, 300f, 10f)] // right and up
    [InlineData(-30f, 1f, 8f, -200f, 200f, 10f)] // beyond the left edge, unclamped
    [InlineData(10f, 6f, -12f, 200f, 100f, -10f)] // behind: mirrored through the centre
    public void FindsThePixelOfAPoint(float x, float y, float z, float pixelX, float pixelY, float depth)
    {
        Near(new Vector3(pixelX, pixelY, depth), camera.ToScreen(new Vector3(x, y, z)));
    }

    /// <summary>
    /// The last one lies halfway between perspective and orthographic, so the way back can't rely
    /// on either kind alone.
    /// </summary>
    public static TheoryData<string, Action<Camera>> Cameras => new()
    {
        { "plain", static _ => { } },
        { "turned", static camera => camera.Transform.EulerAngles = new Vector3(20f, 130f, 10f) },
        { "right half", static camera => camera.Viewport = new Rectangle(0.5f, 0f, 0.5f, 1f) },
        { "orthographic", static camera => camera.IsOrthographic = true },
        { "own projection", static camera => camera.Projection = Matrix4x4.Lerp(
            Projection.Perspective(60f, 2f, 0.1f, 100f), Projection.Orthographic(-8f, 8f, -4f, 4f, 0.1f, 100f), 0.5f) },
    };

    [Theory]
    [MemberData(nameof(Cameras))]
    public void APixelLeadsBackToItsPoint(string name, Action<Camera> change)
    {
        Assert.NotEmpty(name);
        change(camera);
        var pixel = new Vector3(500f, 130f, 7f);
        Vector3 point = camera.FromScreen(pixel);

        Near(pixel, camera.ToScreen(point));
        Ray ray = camera.RayThrough(new Vector2(500f, 130f));
        Assert.Equal(1f, ray.Direction.Length(), 1e-4f);
        // As the direction has length 1, the cross product is the distance from the point to the
        // line. The dot product below rules out a point behind the origin.
        Assert.True(Vector3.Cross(ray.Direction, point - ray.Origin).Length() < 1e-3f, "the ray misses the point");
        Assert.True(Vector3.Dot(ray.Direction, point - ray.Origin) > 0f);
    }

    [Fact]
    public void TheMainCameraIsStillTheSameAfterItWasOff()
    {
        scene.Create("Map").Add<Camera>().Target = new Texture(16, 16);
        scene.Create("Weapon").Add<Camera>().DrawOrder = 1;
        // Were the camera taken that has been on the longest, another one would be the main camera
        // from here on.
        camera.Enabled = false;
        camera.Enabled = true;
        Assert.Same(camera, scene.Rendering.MainCamera);
    }

    [Fact]
    public void SeesOnlyWhatIsInFrontAndInside()
    {
        Assert.True(camera.Sees(new Vector3(0f, 1f, 5f)));
        Assert.False(camera.Sees(new Vector3(0f, 1f, -5f)));
        Assert.False(camera.Sees(new Vector3(0f, 9f, 5f)));
    }

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"expected {expected}, got {actual}");
}
