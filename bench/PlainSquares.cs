/*
 * Paints a fixed amount of work for PicturesOfChapters to compare its chapters with. Draw covers a
 * window of 1280 by 720 with 24 layers of textured squares, run through a small shader, then swaps
 * the buffers and settles as the painted chapters do. The window must be open before an object is
 * made, because the fields load a texture and a shader at once.
 */
using System.Numerics;
using Raylib_cs;
using Tarnwick.Desktop;

namespace Tarnwick.Bench;

/// <summary>The yardstick for pictures: layers of small squares over the whole window, each pixel with a few texture readings and sums.</summary>
internal sealed class PlainSquares
{
    private const int Layers = 24;
    private const int Size = 40;

    /// <summary>
    /// Each reading goes into the sum that the next one works on, so all six count. The added 0.1
    /// keeps the root above zero where the texture is black.
    /// </summary>
    private const string Colouring = """
        #version 330
        in vec2 fragTexCoord;
        in vec4 fragColor;
        uniform sampler2D texture0;
        out vec4 oColour;

        void main()
        {
            vec3 sum = fragColor.rgb;
            for (int i = 0; i < 6; i++)
            {
                vec3 read = texture(texture0, fragTexCoord + vec2(0.13, 0.07) * float(i)).rgb;
                sum = sqrt(sum * read + 0.1) / (1.0 + dot(sum, read));
            }

            oColour = vec4(sum, 1.0);
        }
        """;

    private readonly Texture2D texture = Raylib.LoadTextureFromImage(Raylib.GenImageChecked(256, 256, 8, 8, Color.Orange, Color.DarkBlue));
    private readonly Shader shader = Raylib.LoadShaderFromMemory(null, Colouring);

    public void Draw()
    {
        Raylib.BeginShaderMode(shader);
        for (int layer = 0; layer < Layers; layer++)
        {
            // 18 rows of 32 squares fill the window exactly: 576 a layer, 13,824 a picture.
            for (int y = 0; y < 720; y += Size)
            {
                for (int x = 0; x < 1280; x += Size)
                {
                    // The piece of texture moves along with the square and starts over after 256:
                    // at x = 280 it begins at 24.
                    Raylib.DrawTextureRec(texture, new Rectangle(x % 256, y % 256, Size, Size), new Vector2(x, y), Color.White);
                }
            }
        }

        Raylib.EndShaderMode();
        Raylib.SwapScreenBuffer();
        OpenGl.Settle();
    }
}
