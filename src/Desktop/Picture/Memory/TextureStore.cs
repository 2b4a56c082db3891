/*
 * Gives a texture its number in the graphics library, from one of two sources: a picture, uploaded
 * when the version changes, or a target that a camera draws into. Get prefers the picture, then
 * the target, then a single dark pixel until one of them exists. GetTarget makes the target, or
 * replaces it when the texture's size has changed. Both ask the shelf, which counts as use, and
 * EndFrame lets the shelf drop what is idle.
 */
using Raylib_cs;
using Tarnwick.Engine;
using Texture = Tarnwick.Engine.Texture;

namespace Tarnwick.Desktop;

/// <summary>Textures in the graphics memory.</summary>
internal sealed unsafe class TextureStore : IDisposable
{
    /// <summary>On a monitor whose camera has drawn nothing yet.</summary>
    private static readonly Picture Unlit = new(1, 1, new byte[3]);

    private readonly MemoryShelf<Texture, Entry> shelf = new();

    /// <summary>The graphics library's number of the texture; a white one for none.</summary>
    public uint Get(Texture? texture)
    {
        if (texture == null)
        {
            return Rlgl.GetTextureIdDefault();
        }

        Entry entry = shelf.Get(texture);
        if (texture.Picture is { } picture && (entry.Id == 0 || entry.Version != texture.Version))
        {
            // Pixels are written into the existing texture only if it is a moving one and the
            // picture has the same size and format. Otherwise a new one is loaded, after Dispose
            // has given back the old number along with any target.
            if (entry.Id == 0 || !texture.IsMoving || !entry.Fits(picture))
            {
                entry.Dispose();
                entry.Id = Load(picture, texture.IsSharp, hasLevels: !texture.IsSharp && !texture.IsMoving);
                entry.Size = (picture.Width, picture.Height, picture.HasAlpha);
            }
            else
            {
                fixed (byte* pixels = picture.Pixels)
                {
                    Rlgl.UpdateTexture(entry.Id, 0, 0, picture.Width, picture.Height, FormatOf(picture), pixels);
                }
            }

            entry.Version = texture.Version;
        }

        if (texture.Picture == null && entry.Target != null)
        {
            return entry.Target.TextureId;
        }

        if (entry.Id == 0)
        {
            // Size stays at zeros here, so a picture that arrives later doesn't fit and isn't
            // written into this single pixel.
            entry.Id = Load(Unlit, isSharp: true, hasLevels: false);
        }

        return entry.Id;
    }

    /// <summary>What a camera draws into to fill this texture.</summary>
    public RenderTarget GetTarget(Texture texture)
    {
        Entry entry = shelf.Get(texture);
        if (entry.Target == null || entry.Target.Width != texture.Width || entry.Target.Height != texture.Height)
        {
            entry.Target?.Dispose();
            entry.Target = new RenderTarget(texture.Width, texture.Height);
        }

        return entry.Target;
    }

    /// <summary>Makes room at once.</summary>
    public void Free(Texture texture) => shelf.Free(texture);

    public void EndFrame() => shelf.EndFrame();

    public void Dispose() => shelf.Dispose();

    private static PixelFormat FormatOf(Picture picture) =>
        picture.HasAlpha ? PixelFormat.UncompressedR8G8B8A8 : PixelFormat.UncompressedR8G8B8;

    private static uint Load(Picture picture, bool isSharp, bool hasLevels)
    {
        PixelFormat format = FormatOf(picture);
        uint id;
        fixed (byte* pixels = picture.Pixels)
        {
            id = Rlgl.LoadTexture(pixels, picture.Width, picture.Height, format, 1);
        }

        int levels = 1;
        // Moving textures come without smaller levels: an update in place rewrites only the first,
        // and the others would still show the old picture.
        if (hasLevels)
        {
            Rlgl.GenTextureMipmaps(id, picture.Width, picture.Height, format, &levels);
        }

        const int MagFilter = 0x2800, MinFilter = 0x2801, WrapX = 0x2802, WrapY = 0x2803;
        const int Nearest = 0x2600, Linear = 0x2601, Trilinear = 0x2703, Repeat = 0x2901;
        Rlgl.TextureParameters(id, MagFilter, isSharp ? Nearest : Linear);
        // Trilinear is chosen only where levels were made, as OpenGL treats a texture that lacks
        // the levels its filter reads as incomplete.
        Rlgl.TextureParameters(id, MinFilter, isSharp ? Nearest : hasLevels ? Trilinear : Linear);
        Rlgl.TextureParameters(id, WrapX, Repeat);
        Rlgl.TextureParameters(id, WrapY, Repeat);
        return id;
    }

    private sealed class Entry : IShelved
    {
        public uint Id { get; set; }

        public RenderTarget? Target { get; set; }

        public int Version { get; set; }

        public (int Width, int Height, bool HasAlpha) Size { get; set; }

        /// <summary>The camera that drew into it may be off by now.</summary>
        public bool CanBeMadeAgain => Target == null;

        public bool Fits(Picture picture) => Size == (picture.Width, picture.Height, picture.HasAlpha);

        public void Dispose()
        {
            if (Id != 0)
            {
                Rlgl.UnloadTexture(Id);
                // Zero marks the entry as empty, so that Get can fill it again and a second
                // Dispose doesn't unload the same number twice.
                Id = 0;
            }

            Target?.Dispose();
            Target = null;
        }
    }
}
