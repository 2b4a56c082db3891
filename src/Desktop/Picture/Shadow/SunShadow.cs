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

    /// <summary>What is this little behind something still counts as lit: coarse texels would else darken slanted walls.</summary>
    private const float CoarseBias = 0.0008f;

    private readonly ShadowPainter painter;
    private readonly ShadowMap still = new(FineSize, FineSize);

    /// <summary>The fine map with the coarse one above it: in one texture, so that each pixel is read from only one.</summary>
    private readonly ShadowMap shown = new(FineSize, FineSize + CoarseSize);
    private readonly List<PixelArea> moved = [];
    private ShadowFit fineFit = new(default, default, 16f, 128f);
    private ShadowFit coarseFit = new(default, default, 120f, 320f);
    private int drawnVersion = -1;

    public SunShadow(ShadowPainter painter) => this.painter = painter;

    /// <summary>Where the shaders find the two maps in their texture.</summary>
    public static string Defines => $"""
        #define FINE_HEIGHT {(float)FineSize / (FineSize + CoarseSize)}
        #define COARSE_WIDTH {(float)CoarseSize / FineSize}
        #define SHADOW_TEXEL vec2({1f / FineSize}, {1f / (FineSize + CoarseSize)})

        """;

    private static PixelArea FineArea => new(0, 0, FineSize, FineSize);

    private static PixelArea CoarseArea => new(0, FineSize, CoarseSize, CoarseSize);

    /// <summary>The sun shines through everything.</summary>
    public bool IsOff { get; set; }

    public void Refresh(Vector3 toSun, in View view, List<DrawnSurface> moving, Scenery scenery)
    {
        Vector3 place = view.Eye + (view.Forward * Ahead);
        ShadowFit near = fineFit.Around(place, toSun, 4f), far = coarseFit.Around(place, toSun, 20f);
        bool hasChanged = scenery.Version != drawnVersion;
        drawnVersion = scenery.Version;
        if (hasChanged || far != coarseFit)
        {
            coarseFit = far;
            painter.Draw(shown, CoarseArea, coarseFit, scenery, isCoarse: true);
        }

        if (hasChanged || near != fineFit)
        {
            fineFit = near;
            painter.Draw(still, FineArea, fineFit, scenery, isCoarse: false);
            moved.Clear();
            moved.Add(FineArea);
        }

        foreach (PixelArea area in moved)
        {
            shown.Copy(still, area);
        }

        moved.Clear();
        painter.Draw(shown, FineArea, fineFit, moving, moved);
    }

    public void Describe(ShaderProgram program)
    {
        (Vector3 scale, Vector3 offset) = fineFit.To(coarseFit);
        program.Set("uSunView", IsOff ? default : fineFit.Reading);
        program.Set("uCoarseScale", scale);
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
