/*
 * Checks `Horizon`, which tells whether the ground hides a box from a camera. `BeginView` has to
 * be called for each new eye position before `Hides` is asked. The first test compares its answers
 * with ray casts against the landscape, the second looks at one box under different conditions.
 */
using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class HorizonTests
{
    /// <summary>
    /// Looks for boxes all over the land from eyes here and there: whatever is called hidden has solid ground before each of its corners.
    /// </summary>
    [Fact]
    public void OnlyWhatTheGroundCoversIsHidden()
    {
        using var game = TestGame.Load("landscape");
        game.Frames(1);
        Landscape land = game.Get<Landscape>("Ground");
        Camera camera = game.Scene.Create("Eye").Add<Camera>();
        camera.Layers = LayerMask.Everything;
        var horizon = new Horizon();
        List<RayHit> hits = [];
        int hidden = 0;
        foreach (Vector2 stand in new Vector2[] { new(-8, 4), new(12, 4), new(0, -12), new(-20, 20) })
        {
            camera.Transform.Position = new Vector3(stand.X, land.HeightAt(stand.X, stand.Y) + 0.3f, stand.Y);
            horizon.BeginView(game.Scene.Rendering.Grounds, new View(camera));
            // Lays 1200 boxes on a grid of 35 columns, 2 metres apart, starting at -34. Box 36,
            // for example, stands in column 1 of row 1, at x = -32 and z = -32.
            for (int i = 0; i < 1200; i++)
            {
                float x = (i % 35 * 2f) - 34f, z = (i / 35 * 2f) - 34f;
                var corner = new Vector3(x, land.HeightAt(x, z), z);
                var box = new Bounds(corner, corner + new Vector3(1f, 0.4f, 1f));
                if (horizon.Hides(box))
                {
                    hidden++;
                    // The four upper corners are enough: they are the last parts of a box to
                    // vanish behind a hill.
                    foreach ((float right, float ahead) in ((float, float)[])[(0f, 0f), (0f, 1f), (1f, 0f), (1f, 1f)])
                    {
                        AssertCovered(camera.Transform.Position, corner + new Vector3(right, 0.4f, ahead));
                    }
                }
            }
        }

        // Without this, a horizon that hides nothing would pass, as no corner would be checked.
        Assert.True(hidden > 100, $"only {hidden} boxes are hidden");

        void AssertCovered(Vector3 eye, Vector3 place)
        {
            // The ray ends at the corner, so ground behind it doesn't count. Other things may be
            // hit too; one hit on the landscape is sufficient.
            game.Scene.Physics.RayCastAll(eye, place - eye, hits, Vector3.Distance(eye, place));
            Assert.True(hits.Exists(static hit => Landscape.Of(hit.Object) != null), $"{place} is in sight of {eye}");
        }
    }

    /// <summary>From under the ground one sees no hills, and a plan shows all.</summary>
    [Theory]
    [InlineData(0.3f, false, true)]
    [InlineData(-3f, false, false)]
    [InlineData(0.3f, true, false)]
    public void HillsHideOnlyFromThoseWhoStandOnThem(float height, bool isPlan, bool hides)
    {
        // The same low, distant box is asked about each time. It is hidden from 0.3 metres above
        // the ground, but not from 3 metres below it or in an orthographic view.
        using var game = TestGame.Load("landscape");
        game.Frames(1);
        Landscape land = game.Get<Landscape>("Ground");
        Camera camera = game.Scene.Create("Eye").Add<Camera>();
        camera.IsOrthographic = isPlan;
        camera.Transform.Position = new Vector3(-8f, land.HeightAt(-8f, 4f) + height, 4f);
        var horizon = new Horizon();
        horizon.BeginView(game.Scene.Rendering.Grounds, new View(camera));
        Assert.Equal(hides, horizon.Hides(new Bounds(new Vector3(30f, -6f, 4f), new Vector3(31f, -5f, 5f))));
    }
}
