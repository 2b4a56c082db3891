using System.Reflection;
using System.Runtime.InteropServices;

namespace Tarnwick.Desktop;

/// <summary>
/// The few OpenGL calls that the graphics library does not pass on. All are as old as OpenGL 1.1, which every system's own
/// library exports.
/// </summary>
internal static unsafe partial class OpenGl
{
    public const int Triangles = 0x0004;
    public const int UnsignedInt = 0x1405;
    public const int Texture2D = 0x0DE1;
    public const int TextureCompareMode = 0x884C;
    public const int CompareRefToTexture = 0x884E;
    public const int TextureMinFilter = 0x2801;
    public const int TextureMagFilter = 0x2800;
    public const int Linear = 0x2601;
    public const int PolygonOffsetFill = 0x8037;
    public const int ColourBuffer = 0x4000;
    public const int DepthBuffer = 0x0100;
    private const int Rgb = 0x1907;
    private const int UnsignedByte = 0x1401;
    private const int PackAlignment = 0x0D05;

    private const string Library = "OpenGL";

    private static readonly string[] PaintersWithoutCard = ["llvmpipe", "softpipe",
        "swrast", "software", "swiftshader", "basic render", "gdi generic"];

    private static bool? hasCard;

    static OpenGl() => NativeLibrary.SetDllImportResolver(typeof(OpenGl).Assembly, Resolve);

    [LibraryImport(Library, EntryPoint = "glGetString")]
    private static partial nint GetString(int name);

    [LibraryImport(Library, EntryPoint = "glDrawElements")]
    public static partial void DrawElements(int mode, int count, int type, nint offset);

    [LibraryImport(Library, EntryPoint = "glTexParameteri")]
    public static partial void TexParameter(int target, int name, int value);

    [LibraryImport(Library, EntryPoint = "glPolygonOffset")]
    public static partial void PolygonOffset(float factor, float units);

    [LibraryImport(Library, EntryPoint = "glEnable")]
    public static partial void Enable(int feature);

    [LibraryImport(Library, EntryPoint = "glDisable")]
    public static partial void Disable(int feature);

    [LibraryImport(Library, EntryPoint = "glFlush")]
    public static partial void Flush();

    [LibraryImport(Library, EntryPoint = "glFinish")]
    private static partial void Finish();

    [LibraryImport(Library, EntryPoint = "glClear")]
    public static partial void Clear(int buffers);

    [LibraryImport(Library, EntryPoint = "glClearColor")]
    public static partial void ClearColour(float red, float green, float blue, float alpha);

    [LibraryImport(Library, EntryPoint = "glReadPixels")]
    private static partial void ReadPixels(int x, int y, int width, int height, int format, int type, void* pixels);

    [LibraryImport(Library, EntryPoint = "glPixelStorei")]
    private static partial void PixelStore(int name, int value);

    [LibraryImport(Library, EntryPoint = "glCopyTexSubImage2D")]
    public static partial void CopyToTexture(int target, int level, int toX, int toY, int x, int y, int width, int height);

    [LibraryImport(Library, EntryPoint = "glTexImage2D")]
    private static partial void AllocateTexture(
        int target, int level, int inside, int width, int height, int border, int format, int type, void* pixels);

    /// <summary>False where the processor paints in place of a graphics card.</summary>
    public static bool HasCard => hasCard ??= FindCard();

    /// <summary>
    /// Software renderers wait for all painting before they read a texture that was drawn into a short while ago. So wait here, while
    /// there is little to wait for.
    /// </summary>
    public static void Settle()
    {
        if (!HasCard)
        {
            Finish();
        }
    }

    /// <summary>Gives the present texture room for depths of 16 bits, which are quick to read.</summary>
    public static void AllocateDepths(int width, int height)
    {
        const int Depth16 = 0x81A5, Depth = 0x1902, UnsignedShort = 0x1403;
        AllocateTexture(Texture2D, 0, Depth16, width, height, 0, Depth, UnsignedShort, null);
    }

    /// <summary>Reads what was drawn as 8-bit colours, from the bottom row up.</summary>
    public static void ReadRgb(int width, int height, Span<byte> pixels)
    {
        PixelStore(PackAlignment, 1);
        fixed (byte* first = pixels)
        {
            ReadPixels(0, 0, width, height, Rgb, UnsignedByte, first);
        }
    }

    private static nint Resolve(string name, Assembly assembly, DllImportSearchPath? path) => name != Library ? 0
        : NativeLibrary.Load(
            OperatingSystem.IsWindows() ? "opengl32.dll"
            : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL"
            : "libGL.so.1");

    private static bool FindCard()
    {
        const int Renderer = 0x1F01;
        string name = Marshal.PtrToStringUTF8(GetString(Renderer)) ?? "";
        return !Array.Exists(PaintersWithoutCard, painter => name.Contains(painter, StringComparison.OrdinalIgnoreCase));
    }
}
