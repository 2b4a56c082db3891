/*
 * Paints the sky as one triangle with no stored corners, from the view's axes and the present
 * light. Depth testing isn't set here: it must be on already, and the things that cover the sky
 * drawn before.
 */
using System.Numerics;
using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>Fills with sky what nothing else covers.</summary>
internal sealed class SkyPainter : IDisposable
{
    private readonly ShaderProgram program = new("", "sky.vert", "air.glsl", "sky.frag");
    private readonly uint nothing = Rlgl.LoadVertexArray();

    /// <param name="clouds">A texture of soft hills, whose tops show as clouds.</param>
    public void Draw(in View view, Sunlight light, uint clouds)
    {
        program.Use();
        light.DescribeAir(program, view);
        program.Set("uForward", view.Forward);
        program.Set("uRight", view.Right);
        program.Set("uUp", view.Up);
        program.Set("uSkyColour", light.Sky);
        program.Set("uGroundColour", light.Ground);
        program.Set("uClouds", light.Clouds);
        // The clouds drift with game time: after 100 seconds they are shifted by (0.3, 0.2).
        program.Set("uWind", new Vector2(0.003f, 0.002f) * light.Time);
        program.SetSlot("uCloudHills", 0);
        Rlgl.EnableTexture(clouds);
        // The sky leaves no depth, so it can't hide what is drawn after it.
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
