/*
 * Paints a frame in two steps. Draw renders cameras with a target into their textures and the
 * others into the stage, an off-screen picture; Show then spreads the stage over the window, puts
 * the widgets on top and swaps the buffers. The state field records how far the frame has come, so
 * each step happens once, whether Show or ReadScreen asks first. TakePicture goes its own way,
 * through a temporary texture, and leaves stage and state alone.
 */
using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;
using Camera = Tarnwick.Engine.Camera;
using Rectangle = Tarnwick.Engine.Rectangle;
using Texture = Tarnwick.Engine.Texture;

namespace Tarnwick.Desktop;

/// <summary>Draws what the scene's cameras see.</summary>
internal sealed class ScenePainter : IDisposable
{
    private readonly Scene scene;
    private readonly Sunlight light = new();
    private readonly MeshStore meshes = new();
    private readonly TextureStore textures = new();
    private readonly SurfacePainter surfaces;
    private readonly SkyPainter sky = new();
    private readonly InterfacePainter widgets;
    private readonly EffectPainter effects;
    private readonly CameraQueue queue = new();
    private readonly Texture? clouds;

    /// <summary>
    /// What the cameras see, before it is spread over the window. Pictures to keep are drawn into textures of the same kind, which spares
    /// software renderers from making each shader twice.
    /// </summary>
    private RenderTarget? stage;
    /// <summary>
    /// Moves from OnStage to InWindow to Shown, and back to OnStage with the next Draw. It starts
    /// as Shown, so the first Show has nothing to swap.
    /// </summary>
    private FrameState state = FrameState.Shown;

    /// <summary>
    /// The painters are built here and not in field initialisers, because they share the light and
    /// the stores, which must exist first.
    /// </summary>
    public ScenePainter(Scene scene, Texture? clouds, Texture? dot, Statistics statistics)
    {
        (this.scene, this.clouds) = (scene, clouds);
        surfaces = new SurfacePainter(scene.Rendering, meshes, textures, light, clouds, dot, statistics);
        effects = new EffectPainter(textures);
        widgets = new InterfacePainter(scene, textures.Get);
    }

    public PictureQuality Quality
    {
        set
        {
            effects.SmoothsEdges = value >= PictureQuality.Fine;
            surfaces.IsRich = value == PictureQuality.Rich;
        }
    }

    /// <summary>The part of the window's width and height that is painted, and then enlarged.</summary>
    public float Size { get; set; } = 1f;

    public void Draw()
    {
        // The frame before may still be waiting on the stage. It has to reach the window before
        // the stage is cleared for this one.
        Show();
        BeginFrame();
        queue.Refresh(scene.Rendering.Cameras);
        IReadOnlyList<Camera> cameras = queue.Cameras;
        for (int i = 0; i < cameras.Count; i++)
        {
            Camera camera = cameras[i];
            // Textures come before the stage, so that a window camera whose scene shows one gets
            // the picture of this frame.
            if (camera.Target is { } texture && camera.TakePictureTurn())
            {
                DrawInto(textures.GetTarget(texture), camera);
            }
        }

        RenderTarget picture = PrepareStage();
        int views = 0;
        for (int i = 0; i < cameras.Count; i++)
        {
            Camera camera = cameras[i];
            if (camera.Target == null)
            {
                if (camera is { Background: CameraBackground.Sky, IsOrthographic: false })
                {
                    // Only window cameras with a perspective view and a sky count here: if the
                    // second of three has a plain background, the others get 0 and 1.
                    surfaces.DrawShadow(new View(camera), views++);
                }

                // Bound anew for each camera, so that the target doesn't depend on what the
                // shadows or the effects before it left bound.
                picture.Begin();
                PixelArea area = camera.Viewport.In(picture.Width, picture.Height);
                Draw(camera, area);
                ApplyEffects(i, picture);
            }
        }

        Rlgl.DisableFramebuffer();
        widgets.Prepare();
        meshes.EndFrame();
        textures.EndFrame();

        // Software renderers paint from here on, while others go on.
        OpenGl.Flush();
        state = FrameState.OnStage;
    }

    /// <summary>Puts the finished frame on the screen, unless it is there already. Waits until it is painted.</summary>
    public void Show()
    {
        FillWindow();
        if (state == FrameState.InWindow)
        {
            Raylib.SwapScreenBuffer();
            state = FrameState.Shown;
        }
    }

    /// <summary>Draws a camera's view once in another size, whether the camera is on or off.</summary>
    public Picture TakePicture(Camera camera, int width, int height)
    {
        Texture? oldTarget = camera.Target;
        Rectangle oldViewport = camera.Viewport;
        var texture = new Texture(width, height);
        // The camera is borrowed: target and viewport change for this one picture, and the finally
        // block puts both back even if drawing fails. The pixels are read before the texture is
        // freed there.
        camera.Target = texture;
        camera.Viewport = new Rectangle(0f, 0f, 1f, 1f);
        try
        {
            BeginFrame();
            surfaces.DrawShadow(new View(camera), 0);
            RenderTarget target = textures.GetTarget(texture);
            DrawInto(target, camera);
            return target.Read();
        }
        finally
        {
            textures.Free(texture);
            camera.Target = oldTarget;
            camera.Viewport = oldViewport;
            Restore();
        }
    }

    /// <summary>What the window shows now.</summary>
    public Picture ReadScreen()
    {
        // A frame still on the stage is brought into the window first, but not swapped; the next
        // Show does only that.
        FillWindow();
        int width = scene.Screen.Width, height = scene.Screen.Height, row = width * 3;
        byte[] rows = new byte[row * height], turned = new byte[row * height];
        OpenGl.ReadRgb(width, height, rows);
        for (int y = 0; y < height; y++)
        {
            // OpenGL hands over the lowest row first, while a picture starts with its top row.
            // With a height of 3, row 0 goes to 2, 1 stays and 2 goes to 0.
            rows.AsSpan(y * row, row).CopyTo(turned.AsSpan((height - 1 - y) * row));
        }

        return new Picture(width, height, turned);
    }

    public void Dispose()
    {
        widgets.Dispose();
        effects.Dispose();
        surfaces.Dispose();
        sky.Dispose();
        // The stage is null until the first Draw. The stores go last, since the painters were
        // given them to work with.
        stage?.Dispose();
        meshes.Dispose();
        textures.Dispose();
    }

    /// <summary>Spreads the finished picture over the window, and what lies on the screen over that.</summary>
    private void FillWindow()
    {
        if (state == FrameState.OnStage)
        {
            effects.Spread(stage!, new PixelArea(0, 0, scene.Screen.Width, scene.Screen.Height));
            // Spreading the stage changes the drawing state, and the widgets need the library's
            // own.
            Restore();
            widgets.Draw();
            state = FrameState.InWindow;
        }
    }

    private RenderTarget PrepareStage()
    {
        // Cut to whole pixels, and at least 1, so that a window without width or height still
        // gives a valid texture: 1281 at a Size of 0.5 becomes 640.
        int width = Math.Max(1, (int)(scene.Screen.Width * Size)), height = Math.Max(1, (int)(scene.Screen.Height * Size));
        if (stage == null || stage.Width != width || stage.Height != height)
        {
            stage?.Dispose();
            stage = new RenderTarget(width, height);
        }

        stage.Begin();
        // Clears the whole stage, as the viewports together may leave parts of it uncovered.
        OpenGl.ClearColour(0f, 0f, 0f, 1f);
        OpenGl.Clear(OpenGl.ColourBuffer | OpenGl.DepthBuffer);
        return stage;
    }

    private void BeginFrame()
    {
        light.Refresh(scene.Rendering, (float)scene.Time.Now);
        surfaces.BeginFrame();
    }

    /// <summary>Of all whose picture is finished with this one.</summary>
    private void ApplyEffects(int last, RenderTarget picture)
    {
        for (int i = 0; i <= last; i++)
        {
            // Called after each window camera. If FindLastOver gives 2 for camera 0, that camera
            // is passed over after 0 and 1 and gets its effects after 2, once what lies over it is
            // drawn too.
            if (queue.Cameras[i].Target == null && queue.FindLastOver(i) == last)
            {
                effects.Apply(queue.Cameras[i], queue.Cameras[i].Viewport.In(picture.Width, picture.Height));
            }
        }
    }

    /// <summary>Upside down, since textures begin with their top row.</summary>
    private void DrawInto(RenderTarget target, Camera camera)
    {
        // Keeps OwnProjection and not Projection, so that a camera without one of its own gets its
        // null back.
        Matrix4x4? own = camera.OwnProjection;
        camera.Projection *= Matrix4x4.CreateScale(1f, -1f, 1f);
        try
        {
            target.Begin();
            PixelArea part = camera.Viewport.In(target.Width, target.Height);
            // The area has to be mirrored like the projection: in a target 100 high, a part at 10
            // with a height of 30 moves to 100 - 10 - 30 = 60.
            part = part with { Y = target.Height - part.Y - part.Height };
            Draw(camera, part);
            effects.Apply(camera, part);
        }
        finally
        {
            camera.OwnProjection = own;
            Rlgl.DisableFramebuffer();
        }
    }

    private void Draw(Camera camera, PixelArea area)
    {
        if (area.Width <= 0 || area.Height <= 0)
        {
            return;
        }

        var view = new View(camera, area.Height);
        Rlgl.Viewport(area.X, area.Y, area.Width, area.Height);
        // Clearing ignores the viewport but keeps to the scissor, without which one camera would
        // wipe out the views beside it.
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(area.X, area.Y, area.Width, area.Height);
        if (camera.Background == CameraBackground.Colour)
        {
            Colour colour = camera.BackgroundColour;
            OpenGl.ClearColour(colour.R, colour.G, colour.B, colour.A);
            OpenGl.Clear(OpenGl.ColourBuffer);
        }

        // Depth is cleared for every background, so that what an earlier camera drew here can't
        // hide this view. With neither colour nor sky, the earlier colours stay beneath it.
        OpenGl.Clear(OpenGl.DepthBuffer);
        surfaces.DrawOpaque(view);
        if (camera.Background == CameraBackground.Sky)
        {
            sky.Draw(view, light, textures.Get(clouds));
        }

        // What shines through is blended with what is already there, so it has to follow the
        // opaque surfaces and the sky.
        surfaces.DrawTransparent();
        surfaces.DrawFaded();
        widgets.DrawBoards(camera, view);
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

    /// <summary>How far the latest frame has come.</summary>
    private enum FrameState
    {
        OnStage,
        InWindow,
        Shown,
    }
}
