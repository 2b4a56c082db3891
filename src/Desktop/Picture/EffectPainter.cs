using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;
using Camera = Tarnwick.Engine.Camera;
using Material = Tarnwick.Engine.Material;
using Shader = Tarnwick.Engine.Shader;
using Texture = Tarnwick.Engine.Texture;

namespace Tarnwick.Desktop;

/// <summary>Sends a camera's finished picture to the screen once more: with smoothed edges, and through the image effects on the camera.</summary>
internal sealed class EffectPainter(TextureStore textures) : IDisposable
{
    private const int FirstTextureSlot = 1;

    private readonly ShaderProgram edges = new("", "effect.vert", "edges.frag");
    private readonly ShaderProgram enlarged = new("", "effect.vert", "enlarged.frag");
    private readonly Dictionary<Shader, ShaderProgram> programs = [];
    private readonly ScreenCopy copy = new();
    private readonly uint nothing = Rlgl.LoadVertexArray();

    /// <summary>Costs a slow machine much, so it goes first when frames take too long.</summary>
    public bool SmoothsEdges { get; set; } = true;

    public void Apply(Camera camera, in PixelArea area)
    {
        if (area.Width <= 0 || area.Height <= 0)
        {
            return;
        }

        BeginFlat(area);
        if (SmoothsEdges && camera.Background != CameraBackground.Picture)
        {
            Draw(edges, area);
        }

        IReadOnlyList<Component> components = camera.Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is ImageEffect { IsRunning: true, Material: { } material } effect && Find(material.Shader) is { } program)
            {
                effect.Scene.Call(effect, material, static (drawn, own) => ((ImageEffect)drawn).OnPicture(own));
                program.Use();
                Send(material, program);
                Draw(program, area);
            }
        }

        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>Spreads a part of the picture over another one.</summary>
    public void Enlarge(in PixelArea part, in PixelArea area)
    {
        BeginFlat(area);
        Draw(enlarged, part);
        Rlgl.EnableBackfaceCulling();
    }

    public void Dispose()
    {
        edges.Dispose();
        enlarged.Dispose();
        copy.Dispose();
        Rlgl.UnloadVertexArray(nothing);
        foreach (ShaderProgram program in programs.Values)
        {
            program.Dispose();
        }
    }

    private static void BeginFlat(in PixelArea area)
    {
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        Rlgl.DisableBackfaceCulling();
        Rlgl.Viewport(area.X, area.Y, area.Width, area.Height);
    }

    /// <summary>Null for a shader that isn't meant for pictures: such an effect leaves the picture as it is.</summary>
    private ShaderProgram? Find(Shader shader)
    {
        if (!programs.TryGetValue(shader, out ShaderProgram? program) && shader == Shader.Glitch)
        {
            programs[shader] = program = new ShaderProgram("", "effect.vert", "glitch.frag");
        }

        return program;
    }

    /// <summary>Each value under its own name; numbers arrive as four, of which a single one is the first.</summary>
    private void Send(Material material, ShaderProgram program)
    {
        foreach ((string name, Vector4 value) in material.Values.Numbers)
        {
            program.Set(name, value);
        }

        int slot = FirstTextureSlot;
        foreach ((string name, Texture? texture) in material.Values.Textures)
        {
            program.SetSlot(name, slot);
            Rlgl.ActiveTextureSlot(slot++);
            Rlgl.EnableTexture(textures.Get(texture));
        }

        Rlgl.ActiveTextureSlot(0);
    }

    private void Draw(ShaderProgram program, in PixelArea area)
    {
        copy.Take(area);
        program.Use();
        program.SetSlot("uPicture", 0);
        program.Set("uPixel", new Vector2(1f / area.Width, 1f / area.Height));
        Rlgl.EnableVertexArray(nothing);
        Rlgl.DrawVertexArray(0, 3);
    }
}
