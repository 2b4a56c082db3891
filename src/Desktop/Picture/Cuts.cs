using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>The walls from within which a picture is taken. Nothing behind them is drawn.</summary>
internal readonly struct Cuts(Camera camera, Vector3 eye)
{
    private const float Shade = 0.35f;
    private static readonly Vector3 LampLight = new(0.08f);
    private static readonly Colour Plain = new(0.5f, 0.5f, 0.5f);

    public bool HasAny => camera.StepBack > 0f && camera.Cuts.Count > 0;

    /// <summary>In each view: some drivers go on cutting for a while after <see cref="End"/>.</summary>
    public void Describe(ShaderProgram program)
    {
        Span<Vector4> planes = stackalloc Vector4[Camera.MostCuts];
        for (int i = 0; i < planes.Length; i++)
        {
            planes[i] = HasAny && i < camera.Cuts.Count ? FromEye(camera.Cuts[i]) : Vector4.UnitW;
        }

        program.Set("uCuts", planes);
    }

    /// <summary>For what is seen where nothing is drawn.</summary>
    public void DescribeInside(ShaderProgram program, Sunlight light)
    {
        program.Set("uFloor", FromEye(camera.Floor));
        Colour paint = camera.CutWall.OrNull() is { } wall ? wall.SharedMaterials[0].Colour : Plain;
        program.Set("uInside", paint.ToLinear().AsVector3() * (((light.SkyLight + light.GroundLight) * Shade) + LampLight));
    }

    /// <summary>Around what is drawn with the shaders of surfaces.</summary>
    public void Begin() => Switch(OpenGl.Enable);

    public void End() => Switch(OpenGl.Disable);

    private Vector4 FromEye(Plane plane) => new(plane.Normal, Vector3.Dot(plane.Normal, eye) + plane.D);

    private void Switch(Action<int> change)
    {
        for (int i = 0; HasAny && i < camera.Cuts.Count; i++)
        {
            change(OpenGl.ClipDistance + i);
        }
    }
}
