using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;
using Camera = Tarnwick.Engine.Camera;
using Material = Tarnwick.Engine.Material;
using Shader = Tarnwick.Engine.Shader;
using Texture = Tarnwick.Engine.Texture;

namespace Tarnwick.Desktop;

/// <summary>Sends a finished picture through the image effects on its camera, and all of them to the window, with smooth edges.</summary>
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

        IReadOnlyList<Component> components = camera.Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is ImageEffect { IsRunning: true, Material: { } material } effect && Find(material.Shader) is { } program)
            {
                effect.Scene.Call(effect, material, static (drawn, own) => ((ImageEffect)drawn).OnPicture(own));
                program.Use();
                BeginFlat(area);
                Send(material, program);
                Draw(program, copy.Take(area), area.Width, area.Height);
                Rlgl.EnableBackfaceCulling();
            }
        }
    }

    /// <summary>Fills a part of the window with a finished picture.</summary>
    public void Spread(RenderTarget picture, in PixelArea area)
    {
        BeginFlat(area);
        Draw(SmoothsEdges ? edges : enlarged, picture.TextureId, picture.Width, picture.Height);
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

    private void Draw(ShaderProgram program, uint picture, int width, int height)
    {
        program.Use();
        program.SetSlot("uPicture", 0);
        program.Set("uPixel", new Vector2(1f / width, 1f / height));
        Rlgl.EnableTexture(picture);
        Rlgl.EnableVertexArray(nothing);
        Rlgl.DrawVertexArray(0, 3);
    }
}
