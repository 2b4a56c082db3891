using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;
using Camera = Tarnwick.Engine.Camera;
using Texture = Tarnwick.Engine.Texture;

namespace Tarnwick.Desktop;

/// <summary>Draws what the scene's cameras see.</summary>
internal sealed unsafe class ScenePainter : IDisposable
{
    private readonly Scene scene;
    private readonly Sunlight light = new();
    private readonly MeshStore meshes = new();
    private readonly TextureStore textures = new();
    private readonly SurfacePainter surfaces;
    private readonly SkyPainter sky = new();
    private readonly InterfacePainter widgets;
    private readonly List<Camera> cameras = [];
    private readonly Texture? clouds;

    public ScenePainter(Scene scene, Statistics statistics)
    {
        this.scene = scene;
        clouds = Texture.Find(scene, "clouds");
        surfaces = new SurfacePainter(scene.Rendering, meshes, textures, light, statistics);
        widgets = new InterfacePainter(scene, textures.Get);
    }

    public void Draw()
    {
        light.Refresh(scene.Rendering);
        surfaces.BeginFrame();
        OpenGl.ClearColour(0f, 0f, 0f, 1f);
        OpenGl.Clear(OpenGl.ColourBuffer | OpenGl.DepthBuffer);
        SortCameras();
        foreach (Camera camera in cameras)
        {
            if (camera.Target == null)
            {
                Draw(camera, camera.Viewport.In(scene.Screen.Width, scene.Screen.Height));
            }
        }

        cameras.Clear();
        Restore();
        widgets.Draw();
        meshes.EndFrame();
        textures.EndFrame();
    }

    public PngPicture TakePicture(Camera camera, int width, int height) => new(width, height, new byte[width * height * 3]);

    /// <summary>What the window shows now.</summary>
    public PngPicture ReadScreen()
    {
        int width = scene.Screen.Width, height = scene.Screen.Height;
        byte[] rows = new byte[width * height * 3];
        OpenGl.PixelStore(OpenGl.PackAlignment, 1);
        fixed (byte* pixels = rows)
        {
            OpenGl.ReadPixels(0, 0, width, height, OpenGl.Rgb, OpenGl.UnsignedByte, pixels);
        }

        byte[] turned = new byte[rows.Length];
        for (int y = 0; y < height; y++)
        {
            rows.AsSpan(y * width * 3, width * 3).CopyTo(turned.AsSpan((height - 1 - y) * width * 3));
        }

        return new PngPicture(width, height, turned);
    }

    public void Dispose()
    {
        widgets.Dispose();
        surfaces.Dispose();
        sky.Dispose();
        meshes.Dispose();
        textures.Dispose();
    }

    private void SortCameras()
    {
        for (int i = 0; i < scene.Rendering.Cameras.Count; i++)
        {
            Camera camera = scene.Rendering.Cameras[i];
            int place = cameras.Count;
            while (place > 0 && cameras[place - 1].DrawOrder > camera.DrawOrder)
            {
                place--;
            }

            cameras.Insert(place, camera);
        }
    }

    private void Draw(Camera camera, PixelArea area)
    {
        if (area.Width <= 0 || area.Height <= 0)
        {
            return;
        }

        var view = new View(camera);
        if (light.CastsShadow)
        {
            surfaces.DrawShadow(view);
        }

        Rlgl.Viewport(area.X, area.Y, area.Width, area.Height);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(area.X, area.Y, area.Width, area.Height);
        if (camera.Background == CameraBackground.Colour)
        {
            Colour colour = camera.BackgroundColour;
            OpenGl.ClearColour(colour.R, colour.G, colour.B, colour.A);
            OpenGl.Clear(OpenGl.ColourBuffer);
        }

        OpenGl.Clear(OpenGl.DepthBuffer);
        surfaces.DrawOpaque(view);
        if (camera.Background == CameraBackground.Sky)
        {
            sky.Draw(view, light, textures.Get(clouds), scene.Time.Now);
        }

        surfaces.DrawTransparent();
        widgets.DrawBoards(camera);
        Rlgl.DisableScissorTest();
    }

    /// <summary>Leaves everything as the library's own flat drawing expects it.</summary>
    private void Restore()
    {
        Rlgl.DisableShader();
        Rlgl.DisableVertexArray();
        Rlgl.DisableVertexBuffer();
        Rlgl.DisableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.EnableColorBlend();
        Rlgl.SetCullFace(1);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.Viewport(0, 0, scene.Screen.Width, scene.Screen.Height);
    }
}
