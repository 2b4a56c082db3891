using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>Fills with sky what nothing else covers.</summary>
internal sealed class SkyPainter : IDisposable
{
    private readonly ShaderProgram program = new("", "sky.vert", "air.glsl", "sky.frag");
    private readonly uint nothing = Rlgl.LoadVertexArray();

    public void Draw(in View view, Sunlight light)
    {
        program.Use();
        light.DescribeAir(program, view.Eye);
        program.Set("uForward", view.Forward);
        program.Set("uRight", view.Right);
        program.Set("uUp", view.Up);
        program.Set("uSkyColour", light.Sky);
        program.Set("uGroundColour", light.Ground * 0.5f);
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableVertexArray(nothing);
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
    }

    public void Dispose()
    {
        program.Dispose();
        Rlgl.UnloadVertexArray(nothing);
    }
}
