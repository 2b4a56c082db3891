using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class GroundRunTests
{
    private const float WaterLevel = 1f;

    /// <summary>
    /// Two patches side by side, the first of them lit by a lamp or below a lake. From near each is painted with just what reaches it; from
    /// afar together, but ground beside the lake that lies as deep as its water would then look wet.
    /// </summary>
    [Theory]
    [InlineData(10f, true, 0f, false)]
    [InlineData(80f, true, 0f, true)]
    [InlineData(10f, false, 2f, false)]
    [InlineData(80f, false, 2f, true)]
    [InlineData(80f, false, 0f, false)]
    [InlineData(-80f, false, 0f, true)]
    public void OnlyFarPatchesShareWhatChangesNothingThere(float away, bool isLit, float secondHeight, bool goTogether)
    {
        var scene = new Scene(new SceneOptions());
        Camera camera = scene.Create("Eye").Add<Camera>();
        if (isLit)
        {
            Light lamp = scene.Create("Lamp").Add<Light>();
            (lamp.Type, lamp.Range) = (LightKind.Point, 2f);
            lamp.Transform.Position = new Vector3(-3f, 0f, away);
        }

        scene.Frame(0.02);
        var view = new View(camera);
        var lamps = new Lamps();
        lamps.Refresh(scene.Rendering, view);
        var waters = new Waters();
        if (!isLit)
        {
            waters.Add(new Bounds(new Vector3(-9f, WaterLevel, away - 9f), new Vector3(-0.5f, WaterLevel, away + 9f)));
        }

        var run = new GroundRun(new DrawQueue.Item(null!, 0, 60, null!, false, 0, Instance.Origin), lamps, waters);

        Assert.True(run.TryAdd(PatchAt(new Vector3(-3f, 0f, away), 0), view));
        Assert.Equal(goTogether, run.TryAdd(PatchAt(new Vector3(3f, secondHeight, away), 30), view));
        Assert.Equal(away < 0f ? 0 : goTogether ? 60 : 30, run.Item.Entries);
    }

    /// <summary>Waves wet the shore above the water, too. Else the wet ground ends where a patch does, in a straight line.</summary>
    [Theory]
    [InlineData(0.2f, true)]
    [InlineData(0.6f, false)]
    public void GroundALittleAboveTheWaterIsPaintedWet(float above, bool isWet)
    {
        var waters = new Waters();
        waters.Add(new Bounds(new Vector3(-9f, WaterLevel, -9f), new Vector3(9f, WaterLevel, 9f)));

        GroundPatch shore = PatchAt(new Vector3(0f, WaterLevel + above + 0.1f, 0f), 0);

        Assert.Equal(isWet ? WaterLevel : null, waters.LevelOver(shore.Box));
    }

    private static GroundPatch PatchAt(Vector3 middle, int start) =>
        new(new Bounds(middle - new Vector3(2f, 0.1f, 2f), middle + new Vector3(2f, 0.1f, 2f)), new MeshPart(start, 30));
}
