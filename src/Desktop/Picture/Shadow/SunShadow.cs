using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// What the sun doesn't reach, in two maps: a fine one around the camera and a coarse one for the distance. Scenery is drawn into
/// them only when it changes or the camera has come far; what moves is drawn into the fine map in each frame, on top.
/// </summary>
internal sealed class SunShadow : IDisposable
{
    public const int FineSize = 2048;
    public const int CoarseSize = 1024;

    private const int FineSlot = 1;
    private const int CoarseSlot = 2;
    private const float Ahead = 10f;

    /// <summary>What is this little behind something still counts as lit: coarse texels would else darken slanted walls.</summary>
    private const float CoarseBias = 0.0008f;

    private readonly ShadowPainter painter;
    private readonly ShadowMap still = new(FineSize);
    private readonly ShadowMap fine = new(FineSize);
    private readonly ShadowMap coarse = new(CoarseSize);
    private readonly List<PixelArea> moved = [];
    private ShadowFit fineFit = new(default, default, 32f, 128f);
    private ShadowFit coarseFit = new(default, default, 160f, 320f);
    private int drawnVersion = -1;

    public SunShadow(ShadowPainter painter) => this.painter = painter;

    /// <summary>The sun shines through everything.</summary>
    public bool IsOff { get; set; }

    public void Refresh(Vector3 toSun, in View view, List<DrawnSurface> moving, Scenery scenery)
    {
        Vector3 place = view.Eye + (view.Forward * Ahead);
        ShadowFit near = fineFit.Around(place, toSun, 8f), far = coarseFit.Around(place, toSun, 40f);
        bool hasChanged = scenery.Version != drawnVersion;
        drawnVersion = scenery.Version;
        if (hasChanged || far != coarseFit)
        {
            coarseFit = far;
            painter.Draw(coarse, coarseFit, scenery.Blocks);
        }

        if (hasChanged || near != fineFit)
        {
            fineFit = near;
            painter.Draw(still, fineFit, scenery.Blocks);
            moved.Clear();
            moved.Add(new PixelArea(0, 0, FineSize, FineSize));
        }

        foreach (PixelArea area in moved)
        {
            fine.Copy(still, area);
        }

        moved.Clear();
        painter.Draw(fine, fineFit, moving, moved);
    }

    public void Describe(ShaderProgram program)
    {
        (Vector3 scale, Vector3 offset) = fineFit.To(coarseFit);
        program.Set("uSunView", IsOff ? default : fineFit.Reading);
        program.Set("uCoarseScale", scale);
        program.Set("uCoarseOffset", IsOff ? new Vector3(2f) : offset with { Z = offset.Z - CoarseBias });
        program.SetSlot("uFineShadow", FineSlot);
        program.SetSlot("uCoarseShadow", CoarseSlot);
    }

    public void Bind()
    {
        fine.Bind(FineSlot);
        coarse.Bind(CoarseSlot);
    }

    public void Dispose()
    {
        still.Dispose();
        fine.Dispose();
        coarse.Dispose();
    }
}
