using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// What the sun doesn't reach, in two maps: a fine one around the camera and a coarse one for the distance. Scenery is drawn into
/// them only when it changes or the camera has come far; what moves is drawn into the fine map in each frame, on top.
/// </summary>
internal sealed class SunShadow : IDisposable
{
    private const int FineSize = 2048;
    private const int CoarseSize = 1024;
    private const int Slot = 1;
    private const float Ahead = 9f;
    private const float CoarseStep = 20f;

    /// <summary>What is this little behind something still counts as lit: coarse texels would else darken slanted walls.</summary>
    private const float CoarseBias = 0.0008f;

    private static readonly ShadowFit Fine = new(default, default, 16f, 128f);
    private static readonly ShadowFit Coarse = new(default, default, 120f, 320f);

    private readonly ShadowPainter painter;
    private readonly int detail;
    private readonly ShadowMap still;

    /// <summary>The fine map with the coarse one above it: in one texture, so that each pixel is read from only one.</summary>
    private readonly ShadowMap shown;
    private readonly List<PixelArea> moved = [];
    private ShadowFit fineFit = Fine;
    private ShadowFit coarseFit = Coarse;
    private int drawnVersion = -1;

    /// <param name="detail">How many times as many texels each map has on a side.</param>
    public SunShadow(ShadowPainter painter, int detail)
    {
        this.painter = painter;
        this.detail = detail;
        still = new ShadowMap(FineArea.Width, FineArea.Height);
        shown = new ShadowMap(FineArea.Width, FineArea.Height + CoarseArea.Height);
    }

    /// <summary>Where the shaders find the two maps in their texture.</summary>
    public static string Defines => $"""
        #define FINE_HEIGHT {(float)FineSize / (FineSize + CoarseSize)}
        #define COARSE_WIDTH {(float)CoarseSize / FineSize}
        #define COARSE_SCALE vec3({Fine.To(Coarse).Scale.X}, {Fine.To(Coarse).Scale.Y}, {Fine.To(Coarse).Scale.Z})

        """;

    private PixelArea FineArea => new(0, 0, FineSize * detail, FineSize * detail);

    private PixelArea CoarseArea => new(0, FineSize * detail, CoarseSize * detail, CoarseSize * detail);

    /// <summary>The sun shines through everything.</summary>
    public bool IsOff { get; set; }

    public void Refresh(Vector3 toSun, in View view, List<DrawnSurface> moving, Scenery scenery)
    {
        Vector3 place = view.Eye + (view.Forward * Ahead);
        ShadowFit near = fineFit.Around(place, toSun, 4f), far = coarseFit.Around(place, toSun, CoarseStep);
        bool hasChanged = scenery.Version != drawnVersion;
        drawnVersion = scenery.Version;

        // Not both in one frame, as long as the coarse map can wait. Under another sun it can't: their axes must agree.
        bool isUrgent = near == fineFit || far.Turn != coarseFit.Turn || Vector3.Distance(far.Centre, coarseFit.Centre) > CoarseStep * 1.5f;
        if (hasChanged || (far != coarseFit && isUrgent))
        {
            coarseFit = far;
            painter.Draw(shown, CoarseArea, coarseFit, scenery, isCoarse: true);
        }

        if (hasChanged || near != fineFit)
        {
            fineFit = near;
            painter.Draw(still, FineArea, fineFit, scenery, isCoarse: false);

            // Drawn twice, since to copy all of it would take longer.
            painter.Draw(shown, FineArea, fineFit, scenery, isCoarse: false);
            moved.Clear();
        }

        foreach (PixelArea area in moved)
        {
            shown.Copy(still, area);
        }

        OpenGl.Settle();
        moved.Clear();
        painter.Draw(shown, FineArea, fineFit, moving, moved);
        OpenGl.Settle();
    }

    public void Describe(ShaderProgram program)
    {
        (_, Vector3 offset) = fineFit.To(coarseFit);
        program.Set("uSunView", IsOff ? default : fineFit.Reading);
        program.Set("uCoarseOffset", IsOff ? new Vector3(2f) : offset with { Z = offset.Z - CoarseBias });
        program.SetSlot("uShadow", Slot);
    }

    public void Bind() => shown.Bind(Slot);

    public void Dispose()
    {
        still.Dispose();
        shown.Dispose();
    }
}
