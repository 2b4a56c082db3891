/*
 * Draws a scene's labels as letters on boards, planes placed relative to the eye. The public Draw
 * picks the labels that a camera may see; its private namesake chooses letter height, fading and
 * shadow, and Write centres the lines and passes them to the letter painter. Board, letter scale
 * and depth test outlast a label, so each label sets them and the public Draw puts them back.
 */
using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;
using Camera = Tarnwick.Engine.Camera;
using Rectangle = Tarnwick.Engine.Rectangle;
using Transform = Tarnwick.Engine.Transform;

namespace Tarnwick.Desktop;

/// <summary>Draws the texts that stand in the world.</summary>
internal sealed class LabelPainter(Scene scene, QuadWriter quads, LetterPainter letters)
{
    /// <summary>
    /// A share of the line height, but at least one letter pixel: at 32 pixels the shadow moves
    /// 1.92 right and down, at 12 it moves 1.
    /// </summary>
    private const float ShadowDistance = 0.06f;

    /// <summary>So near before a camera, a text that turns to it fades and is gone, lest it cover the view.</summary>
    private const float NearestClear = 0.8f, NearestSeen = 0.4f;

    private static readonly Colour ShadowColour = new(0f, 0f, 0f, 0.65f);
    private static readonly Rectangle Everywhere = new(-1e6f, -1e6f, 2e6f, 2e6f);

    /// <summary>
    /// Has to match the library's state when the public Draw starts, since SetDepthTest does
    /// nothing when asked for the state noted here.
    /// </summary>
    private bool isDepthTested = true;

    public void Draw(Camera camera, in View view)
    {
        foreach (Renderer renderer in scene.Rendering.RendererSpan)
        {
            if (renderer is TextLabel { Value.Length: > 0 } label && label.OpacityIn(camera) > 0f
                && camera.Layers.Contains(label.Object.Layer) && view.Frustum.MaySee(label.Bounds))
            {
                Draw(label, camera, view);
            }
        }

        SetDepthTest(true);
        quads.Finish();
        quads.Board = null;
        letters.BoardScale = 1f;
    }

    private void Draw(TextLabel label, Camera camera, in View view)
    {
        Transform transform = label.Transform;
        Vector3 origin = transform.Position - view.Eye;
        float depth = camera.IsOrthographic ? 1f : Vector3.Dot(origin, view.Forward);
        // A facing label 0.6 ahead gets 0.5; one behind the eye has a negative depth, gets 0 and
        // is skipped.
        float opacity = label.FacesViewer && !camera.IsOrthographic
            ? Math.Clamp((depth - NearestSeen) / (NearestClear - NearestSeen), 0f, 1f) : 1f;
        if (opacity <= 0f)
        {
            return;
        }

        float seen = label.LineSize * PixelsAMetre(camera, depth, scene.Screen);
        int lineHeight = LetterPainter.FindReadableHeight(seen);
        SetDepthTest(!label.IsAlwaysInFront);

        // A line seen 20 pixels high is laid out at 23; this sizes each of those pixels so that
        // the line still measures LineSize in the world.
        float pixel = label.LineSize / lineHeight;
        Vector3 right = (label.FacesViewer ? view.SideUnit : transform.Right) * pixel,
            up = (label.FacesViewer ? view.UpUnit : transform.Up) * pixel;
        var board = new Board(origin, right, up);
        letters.BoardScale = seen * board.SeenWidth(view) / lineHeight;
        TextBlock text = label.Lay(lineHeight);
        Colour colour = label.Colour.WithAlpha(label.Colour.A * label.OpacityIn(camera) * opacity);
        if (label.HasShadow)
        {
            float away = MathF.Max(1f, lineHeight * ShadowDistance);
            Write(text, board with { Origin = origin + ((right - up) * away) },
                ShadowColour.WithAlpha(ShadowColour.A * colour.A));
        }

        Write(text, board, colour);
    }

    /// <summary>How large the picture shows what is so far ahead.</summary>
    public static float PixelsAMetre(Camera camera, float depth, Screen screen) =>
        MathF.Abs(camera.Projection.M22) * screen.Height * camera.Viewport.Height * 0.5f / MathF.Max(depth, 0.1f);

    private void SetDepthTest(bool isOn)
    {
        if (isOn == isDepthTested)
        {
            return;
        }

        isDepthTested = isOn;
        // The library draws gathered quads with the state that holds when they are sent, so they
        // must go out before it changes.
        quads.Finish();
        Rlgl.DrawRenderBatchActive();
        if (isOn)
        {
            Rlgl.EnableDepthTest();
        }
        else
        {
            Rlgl.DisableDepthTest();
        }
    }

    private void Write(TextBlock text, in Board board, Colour colour)
    {
        quads.Board = board;
        // Y points up: a block 46 high with two lines of 23 gets lower edges at 0 and -23.
        float top = text.Size.Y * 0.5f;
        for (int i = 0; i < text.Lines.Count; i++)
        {
            TextLine line = text.Lines[i];
            top -= text.LineHeight;
            var item = new PaintItem(PaintKind.Letters, new Rectangle(line.Width * -0.5f, top, line.Width, text.LineHeight), colour)
            {
                Text = text.Text,
                Start = line.Start,
                Length = line.Length,
                Face = text.Face,
                Clip = Everywhere,
            };
            quads.Begin(item);
            letters.Draw(item);
        }
    }
}
