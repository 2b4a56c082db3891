/*
 * Turns the paint items of a scene's canvases into textured quads, in two ways. Canvases on the
 * screen are noted by Prepare and drawn later by Draw, while those in the world are painted and
 * drawn at once by DrawBoards, which arranges nothing itself. Both ways end in the same switch
 * over an item's kind. Quads gather in one shared writer, so it must be finished before the view,
 * the board or the rounding changes.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;
using Tarnwick.Engine;
using Rectangle = Tarnwick.Engine.Rectangle;
using Texture = Tarnwick.Engine.Texture;

namespace Tarnwick.Desktop;

/// <summary>Draws the canvases of a scene.</summary>
internal sealed class InterfacePainter : IDisposable
{
    /// <summary>A board in the world that takes less of the picture's height is a dark dot, which no haze covers.</summary>
    private const float SmallestBoard = 1f / 144f;

    private readonly Scene scene;
    private readonly Func<Texture, uint> textures;
    /// <summary>
    /// Holds one canvas at a time and is handed to Paint again for the next, so whatever must last
    /// until Draw is copied into the screen list.
    /// </summary>
    private readonly PaintList list = new();
    private readonly List<PaintItem> screen = [];
    private readonly MaskAtlas atlas = new();
    private readonly BackgroundBlur blur = new();
    private readonly RoundCorners rounding = new();
    private readonly LetterPainter letters;
    private readonly LabelPainter labels;
    private readonly CornerStore corners;
    private readonly QuadWriter quads;

    /// <param name="scene">Whose canvases are drawn.</param>
    /// <param name="textures">Finds a picture in the graphics memory, by the library's number.</param>
    public InterfacePainter(Scene scene, Func<Texture, uint> textures)
    {
        this.scene = scene;
        this.textures = textures;
        corners = new CornerStore(atlas);
        quads = new QuadWriter(scene.Screen);
        // Corners, letters and quads share the atlas, so it gets the means to finish gathered
        // quads before anything is drawn from it.
        atlas.EndQuads = quads.Finish;
        letters = new LetterPainter(atlas, quads);
        labels = new LabelPainter(scene, quads, letters);
    }

    /// <summary>Notes what lies on the screen at this moment.</summary>
    public void Prepare()
    {
        screen.Clear();
        scene.Interface.Arrange();
        IReadOnlyList<Canvas> canvases = scene.Interface.Canvases;
        for (int i = 0; i < canvases.Count; i++)
        {
            if (canvases[i].Mode != CanvasMode.World)
            {
                scene.Interface.Paint(canvases[i], list);
                screen.AddRange(list.Items);
            }
        }
    }

    /// <summary>Draws what was noted over the finished picture.</summary>
    public void Draw()
    {
        using var view = new FlatView(scene.Screen);
        // The span reads the items in place without copying them, so nothing may add to or clear
        // the list during this loop.
        foreach (ref readonly PaintItem item in CollectionsMarshal.AsSpan(screen))
        {
            Draw(in item);
        }

        // Must come before the view ends at the closing brace, since that turns culling on again.
        quads.Finish();
    }

    /// <summary>
    /// Draws the boards and labels that stand in the world as a camera sees them. Call it while the camera's finished scene and its depths
    /// are at hand.
    /// </summary>
    public void DrawBoards(Camera camera, in View seen)
    {
        IReadOnlyList<Canvas> canvases = scene.Interface.Canvases;
        for (int i = 0; i < canvases.Count; i++)
        {
            if (canvases[i].Mode == CanvasMode.World && camera.Layers.Contains(canvases[i].Object.Layer))
            {
                var board = Board.Of(canvases[i], in seen);
                float depth = camera.IsOrthographic ? 1f : Vector3.Dot(board.Origin, seen.Forward);
                // Screen pixels for one pixel of the board: its height in the world times the
                // screen pixels a metre takes at that depth. With 0.01 metres and 50 pixels a
                // metre it is 0.5, so a board 300 pixels high covers 150. On a screen 720 high,
                // boards under 5 are skipped.
                float scale = board.Up.Length() * LabelPainter.PixelsAMetre(camera, depth, scene.Screen);
                if (canvases[i].Size.Y * canvases[i].Scale * scale < SmallestBoard * scene.Screen.Height)
                {
                    continue;
                }

                quads.Board = board;
                // Seen from the side, letters get narrower: the factor is 1 face to face, 0.5 at
                // 30 degrees to the surface and 0 along its edge.
                letters.BoardScale = scale * board.SeenWidth(seen);
                using var view = new WorldView(camera);
                Draw(canvases[i], IsSeenFromBehind(canvases[i], camera));
                quads.Finish();
                // Without this, later items for the screen would still be placed on the board, and
                // blurs would be left out.
                quads.Board = null;
                letters.BoardScale = 1f;
            }
        }

        using var world = new WorldView(camera);
        labels.Draw(camera, seen);
    }

    public void Dispose()
    {
        atlas.Dispose();
        blur.Dispose();
        rounding.Dispose();
    }

    private static bool IsSeenFromBehind(Canvas board, Camera camera)
    {
        // Parallel rays share the camera's direction; otherwise it depends on where the board
        // stands. A board is seen from the front when its forward axis points away from the
        // viewer.
        Vector3 look = camera.IsOrthographic ? camera.Transform.Forward : board.Transform.Position - camera.Transform.Position;
        return Vector3.Dot(look, board.Transform.Forward) < 0f;
    }

    /// <param name="isBlank">Nobody reads mirrored words, also where a board's back fades before the camera.</param>
    private void Draw(Canvas canvas, bool isBlank = false)
    {
        scene.Interface.Paint(canvas, list);
        foreach (ref readonly PaintItem item in list.Items)
        {
            if (!isBlank || item.Kind != PaintKind.Letters)
            {
                Draw(in item);
            }
        }
    }

    private void Draw(in PaintItem item)
    {
        quads.Begin(in item);
        switch (item.Kind)
        {
            case PaintKind.Letters:
                letters.Draw(in item);
                break;
            case PaintKind.Picture:
                DrawPicture(in item);
                break;
            case PaintKind.Blur:
                DrawBlur(in item);
                break;
            default:
                DrawBox(in item);
                break;
        }
    }

    private void DrawBlur(in PaintItem item)
    {
        // A blur is cut from the screen by screen coordinates, which a board's own pixels don't
        // match.
        if (quads.Board != null)
        {
            return;
        }

        // What was gathered so far must be on the screen before the blur copies it. Taking the
        // blur then changes viewport and matrices, so the flat view is applied again.
        quads.Finish();
        Screen screen = scene.Screen;
        uint picture = blur.Take(screen.Width, screen.Height, item.Softness, out float share);
        FlatView.Apply(screen);
        Vector2 low = new Vector2(item.Area.X, item.Area.Y) / screen.Size;
        Vector2 high = new Vector2(item.Area.X + item.Area.Width, item.Area.Y + item.Area.Height) / screen.Size;
        // Softness below 0.25 gives less than one halving, so the blur is faded in instead: at 0.1
        // the share is about 0.49, and an alpha of 0.8 becomes 0.39.
        quads.Begin(item with { Colour = item.Colour.WithAlpha(item.Colour.A * share) });
        quads.Add(picture, item.Area, new MaskPlace(new Vector2(low.X, high.Y), new Vector2(high.X, low.Y)));
    }

    private void DrawPicture(in PaintItem item)
    {
        uint texture = textures(item.Texture!);
        Rectangle part = item.Part;
        // Parts count upwards from the bottom, the picture's rows downwards: the lowest quarter, Y
        // 0 and height 0.25, runs from 0.75 to 1.
        MaskPlace whole = new(new Vector2(part.X, 1f - part.Y - part.Height), new Vector2(part.X + part.Width, 1f - part.Y));
        if (item.Corner > 0f)
        {
            // Finished before and after, so that the rounding touches this picture alone.
            quads.Finish();
            rounding.Begin(new Vector2(item.Area.Width, item.Area.Height), item.Corner, whole);
        }

        if (item.Sweep < 1f)
        {
            quads.AddSwept(texture, item.Area, whole, item.Sweep, isQuarter: false);
        }
        else
        {
            quads.Add(texture, item.Area, whole);
        }

        if (item.Corner > 0f)
        {
            quads.Finish();
            RoundCorners.End();
        }
    }

    private void DrawBox(in PaintItem item)
    {
        Rectangle area = item.Area;
        int line = (int)item.Line;
        int widest = (int)(MathF.Min(area.Width, area.Height) * 0.5f);
        // At most half the shorter side, and at least the line's width, so that the outline fits
        // into the corner pieces: a box of 100 by 30 with corner 20 gets 15. Turned boxes get at
        // least 1 where there is room, since the mask's empty border smooths their edges.
        int radius = Math.Clamp((int)MathF.Round(item.Corner), Math.Min(widest, item.Turn.IsIdentity ? line : Math.Max(line, 1)), widest);
        if (radius == 0)
        {
            quads.Add(atlas.Texture, area, new MaskPlace(atlas.Solid, atlas.Solid));
            return;
        }

        MaskPlace corner = corners.Get(radius, line);
        Vector2 pixel = (corner.To - corner.From) / (radius + 2);
        if (item.Sweep < 1f)
        {
            // A sweep leaves out the mask's border pixels on both sides, as it covers just the
            // area itself.
            quads.AddSwept(atlas.Texture, area, new MaskPlace(corner.From + pixel, corner.To - pixel), item.Sweep, isQuarter: true);
            return;
        }

        // The outer empty pixel stays, the inner one is cut off. Its centre serves the edges and
        // the middle, where it is stretched.
        DrawSlices(area, radius, new MaskPlace(corner.From, corner.To - pixel), corner.To - (pixel * 0.5f), item.Kind == PaintKind.Box);
    }

    /// <summary>Four corners, the edges between them, and perhaps the middle; all reach one empty pixel beyond the area.</summary>
    private void DrawSlices(Rectangle area, int radius, MaskPlace corner, Vector2 inner, bool isFilled)
    {
        // With X 10, width 100 and radius 8 the borders are 9, 18, 102 and 111, so a corner is 9
        // wide, like the 9 mask pixels it shows.
        Span<float> x = [area.X - 1f, area.X + radius, area.X + area.Width - radius, area.X + area.Width + 1f];
        Span<float> y = [area.Y + area.Height + 1f, area.Y + area.Height - radius, area.Y + radius, area.Y - 1f];
        // Read in pairs, one for each column: the corner, the stretched inner point, and the
        // corner mirrored.
        Span<float> u = [corner.From.X, corner.To.X, inner.X, inner.X, corner.To.X, corner.From.X];
        Span<float> v = [corner.From.Y, corner.To.Y, inner.Y, inner.Y, corner.To.Y, corner.From.Y];
        for (int slice = 0; slice < 9; slice++)
        {
            int column = slice % 3, row = slice / 3;
            Rectangle part = new(x[column], y[row + 1], x[column + 1] - x[column], y[row] - y[row + 1]);
            // Slice 4 is the middle, which outlines leave open. Where the radius is half the
            // width, the middle column has no width and is skipped.
            if ((slice != 4 || isFilled) && part.Width > 0f && part.Height > 0f)
            {
                quads.Add(atlas.Texture, part, new MaskPlace(
                    new Vector2(u[column * 2], v[row * 2]), new Vector2(u[(column * 2) + 1], v[(row * 2) + 1])));
            }
        }
    }
}
