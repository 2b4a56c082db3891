using System.Numerics;
using System.Runtime.InteropServices;

namespace Tarnwick.Engine;

/// <summary>All that one canvas shows, from back to front, as plain data: a window draws it, a test looks at it.</summary>
public sealed class PaintList
{
    private readonly List<PaintItem> items = [];
    private Matrix3x2 turn;
    private Vector2 origin;
    private bool isUpright;
    private float scale;
    private SceneObject? source;

    public ReadOnlySpan<PaintItem> Items => CollectionsMarshal.AsSpan(items);

    internal Rectangle Clip { get; set; }

    internal float Opacity { get; set; } = 1f;

    internal void Clear() => items.Clear();

    /// <summary>What follows belongs to this element. Its corners lead to pixels by way of the canvas.</summary>
    internal void Enter(Element element, Canvas canvas)
    {
        Transform transform = element.Transform;
        origin = canvas.ToPixel(transform.Position);
        Vector3 size = transform.Scale;
        Vector2 right = canvas.ToPixels(transform.Right * size.X), up = canvas.ToPixels(transform.Up * size.Y);
        scale = up.Length();
        source = element.Object;
        isUpright = MathF.Abs(right.Y) < 0.001f && MathF.Abs(up.X) < 0.001f && right.X > 0f && up.Y > 0f
            && MathF.Abs(right.X - up.Y) < 0.001f;
        turn = isUpright || scale == 0f ? Matrix3x2.Identity
            : new Matrix3x2(right.X / scale, right.Y / scale, up.X / scale, up.Y / scale, origin.X, origin.Y);
    }

    /// <summary>Pixels of one unit on the current element.</summary>
    internal float Scale => scale;

    /// <summary>The pixels that a rectangle of the current element covers.</summary>
    internal Rectangle ToPixels(Rectangle area)
    {
        if (!isUpright)
        {
            return area.Times(scale);
        }

        float left = MathF.Round(origin.X + (area.X * scale)), right = MathF.Round(origin.X + ((area.X + area.Width) * scale));
        float bottom = MathF.Round(origin.Y + (area.Y * scale)), top = MathF.Round(origin.Y + ((area.Y + area.Height) * scale));
        return new Rectangle(left, bottom, right - left, top - bottom);
    }

    /// <summary>Lets only what lies in this rectangle of the current element show; a turned one doesn't cut.</summary>
    internal void ClipTo(Rectangle area)
    {
        if (isUpright)
        {
            Clip = Clip.Intersect(ToPixels(area));
        }
    }

    internal void Box(Rectangle area, Colour colour, float corner, float sweep = 1f) =>
        Add(new PaintItem(PaintKind.Box, ToPixels(area), colour) { Corner = corner * scale, Sweep = sweep });

    internal void Outline(Rectangle area, Colour colour, float corner, float line) =>
        Add(new PaintItem(PaintKind.Outline, ToPixels(area), colour)
        {
            Corner = corner * scale,
            Line = MathF.Max(1f, MathF.Round(line * scale)),
        });

    internal void Picture(Rectangle area, Colour colour, Texture texture, float corner, float sweep = 1f) =>
        Add(new PaintItem(PaintKind.Picture, ToPixels(area), colour) { Texture = texture, Corner = corner * scale, Sweep = sweep });

    internal void PartOfPicture(Rectangle area, Colour colour, Texture texture, float corner, Rectangle part) =>
        Add(new PaintItem(PaintKind.Picture, ToPixels(area), colour) { Texture = texture, Corner = corner * scale, Part = part });

    /// <summary>Softens what has been painted so far.</summary>
    internal void Blur(Rectangle area, float softness)
    {
        if (softness > 0f)
        {
            Add(new PaintItem(PaintKind.Blur, ToPixels(area), Colour.White) { Softness = softness });
        }
    }

    /// <summary>Places a text that was broken for the current scale inside an area.</summary>
    /// <param name="marks">Parts of the text, from left to right, that have the colour <paramref name="markColour"/>.</param>
    internal void Letters(
        TextBlock text, Rectangle area, Colour colour, Alignment alignment, List<Range>? marks = null, Colour markColour = default)
    {
        Rectangle room = ToPixels(area);
        Vector2 corner = AnchorSpan.Align(alignment, text.Size, room);
        float top = corner.Y + text.Size.Y;
        for (int i = 0; i < text.Lines.Count; i++)
        {
            TextLine line = text.Lines[i];
            top -= text.LineHeight;
            float left = AnchorSpan.Align(alignment, new Vector2(line.Width, 0f), room).X;
            int start = line.Start, end = line.Start + line.Length;
            float pen = MathF.Round(left);
            for (int mark = 0; mark < marks?.Count; mark++)
            {
                int from = Math.Clamp(marks[mark].Start.Value, start, end), to = Math.Clamp(marks[mark].End.Value, from, end);
                pen = Letters(text, start, from, pen, MathF.Round(top), colour);
                pen = Letters(text, from, to, pen, MathF.Round(top), markColour);
                start = to;
            }

            Letters(text, start, end, pen, MathF.Round(top), colour);
        }
    }

    /// <summary>A part of a line. Returns where the next one begins.</summary>
    private float Letters(TextBlock text, int start, int end, float left, float bottom, Colour colour)
    {
        float width = text.WidthOf(start, end);
        if (end > start)
        {
            Add(new PaintItem(PaintKind.Letters, new Rectangle(left, bottom, width, text.LineHeight), colour)
            {
                Text = text.Text,
                Start = start,
                Length = end - start,
                Face = text.Face,
            });
        }

        return left + width;
    }

    private void Add(PaintItem item)
    {
        Colour colour = item.Colour.WithAlpha(Maths.Clamp01(item.Colour.A) * Opacity);
        if (colour.A > 0f && item.Area.Width > 0f && item.Area.Height > 0f && item.Sweep > 0f && scale > 0f)
        {
            items.Add(item with { Colour = colour, Turn = turn, Clip = Clip, Source = source });
        }
    }
}
