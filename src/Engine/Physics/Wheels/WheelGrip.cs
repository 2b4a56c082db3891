namespace Tarnwick.Engine;

/// <summary>
/// How a tyre holds along one direction. Slip is how much faster it goes than it rolls, or across: 0 rolls freely, 1 goes sideways as fast
/// as forward. Grip rises up to the peak and falls to what is left when it slides.
/// </summary>
public sealed class WheelGrip
{
    /// <summary>Of the load on the wheel, at the best slip.</summary>
    public float Peak { get; set; } = 1.2f;

    public float PeakSlip { get; set; } = 0.12f;

    /// <summary>Of the load on the wheel, from this slip on.</summary>
    public float Slide { get; set; } = 0.85f;

    public float SlideSlip { get; set; } = 0.7f;

    public float At(float slip)
    {
        slip = MathF.Abs(slip);
        if (slip >= PeakSlip)
        {
            return Maths.Lerp(Peak, Slide, Maths.InverseLerp(PeakSlip, SlideSlip, slip));
        }

        float missing = 1f - (slip / PeakSlip);
        return Peak * (1f - (missing * missing));
    }

    /// <summary>Grip for each bit of slip, up to here.</summary>
    internal float Stiffness(float slip) =>
        slip > PeakSlip * 0.01f ? At(slip) / slip : 2f * Peak / MathF.Max(PeakSlip, 1e-3f);
}
