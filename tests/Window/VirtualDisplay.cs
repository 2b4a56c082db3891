using System.Diagnostics;
using System.Runtime.InteropServices;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>
/// A display that nobody sees, with a free number: programs open their windows on it, keys can be pressed, and what it shows can be read.
/// Talks to the X server through its own libraries.
/// </summary>
internal sealed partial class VirtualDisplay : IDisposable
{
    private const string Server = "Xvfb";

    private readonly Process server;
    private readonly nint display;
    private readonly int width;
    private readonly int height;

    public VirtualDisplay(int width, int height)
    {
        (this.width, this.height) = (width, height);
        server = Process.Start(
            new ProcessStartInfo(Server, ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "+extension", "GLX"])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })!;
        server.BeginErrorReadLine();
        Name = ":" + server.StandardOutput.ReadLine();
        display = Open(Name);
        Assert.NotEqual(0, display);
    }

    /// <summary>What programs expect in the variable DISPLAY.</summary>
    public string Name { get; }

    /// <summary>One sentence on what is missing here, or null.</summary>
    public static string? FindMissing()
    {
        if (!OperatingSystem.IsLinux())
        {
            return "Virtual displays are only to be had on Linux.";
        }

        bool hasServer = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':')
            .Any(static folder => File.Exists(Path.Combine(folder, Server)));
        bool hasLibraries = NativeLibrary.TryLoad("libX11.so.6", out _) && NativeLibrary.TryLoad("libXtst.so.6", out _);
        return hasServer && hasLibraries ? null : "A virtual display is missing (Debian: apt-get install xvfb libxtst6 libgl1-mesa-dri).";
    }

    /// <summary>Presses or releases a key by its name on the keyboard, such as "w" or "Up".</summary>
    public void SetKey(string name, bool isDown)
    {
        _ = FakeKey(display, KeyOf(display, SymbolOf(name)), isDown ? 1 : 0, 0);
        _ = Flush(display);
    }

    /// <summary>From now on no window gets what is typed, as if somebody had turned to another program.</summary>
    public void TakeFocus()
    {
        _ = SetFocus(display, 0, 0, 0);
        _ = Flush(display);
    }

    /// <summary>Clicks as quickly as no hand can, at a place in pixels from the upper left.</summary>
    public void Click(int x, int y)
    {
        _ = MovePointer(display, -1, x, y, 0);
        _ = Flush(display);

        // People look where they click: the window sees the pointer come first.
        Thread.Sleep(500);
        _ = ChangeButton(display, 1, 1, 0);
        _ = ChangeButton(display, 1, 0, 0);
        _ = Flush(display);
    }

    /// <summary>Asks the program's window to close, as its frame's cross does.</summary>
    public void CloseWindow()
    {
        nint window = TopWindow();
        Span<nint> message = stackalloc nint[24];
        message.Clear();
        const int ClientMessage = 33;
        MemoryMarshal.AsBytes(message)[0] = ClientMessage;
        message[4] = window;
        message[5] = Atom(display, "WM_PROTOCOLS", 0);
        message[6] = 32;
        message[7] = Atom(display, "WM_DELETE_WINDOW", 0);
        _ = SendEvent(display, window, 0, 0, ref message[0]);
        _ = Flush(display);
    }

    /// <summary>The colours of everything on the display, row by row from the top, three bytes each.</summary>
    public Picture TakePicture()
    {
        const int AllPlanes = -1, WholePixels = 2;
        nint image = GetImage(display, RootWindow(display), 0, 0, (uint)width, (uint)height, AllPlanes, WholePixels);
        byte[] pixels = new byte[width * height * 3];
        for (int i = 0; i < width * height; i++)
        {
            ulong pixel = GetPixel(image, i % width, i / width);
            (pixels[i * 3], pixels[(i * 3) + 1], pixels[(i * 3) + 2]) = ((byte)(pixel >> 16), (byte)(pixel >> 8), (byte)pixel);
        }

        _ = DestroyImage(image);
        return new Picture(width, height, pixels);
    }

    public void Dispose()
    {
        _ = Close(display);
        server.Kill();
        server.Dispose();
    }

    private nint TopWindow()
    {
        Assert.NotEqual(0, QueryTree(display, RootWindow(display), out _, out _, out nint children, out uint count));
        Assert.NotEqual(0u, count);
        nint window = Marshal.ReadIntPtr(children, (int)(count - 1) * nint.Size);
        _ = Free(children);
        return window;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string name);

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int Close(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
    private static partial nint RootWindow(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XQueryTree")]
    private static partial int QueryTree(nint display, nint window, out nint root, out nint parent, out nint children, out uint count);

    [LibraryImport("libX11.so.6", EntryPoint = "XFree")]
    private static partial int Free(nint data);

    [LibraryImport("libX11.so.6", EntryPoint = "XInternAtom", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Atom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6", EntryPoint = "XSendEvent")]
    private static partial int SendEvent(nint display, nint window, int propagate, nint mask, ref nint message);

    [LibraryImport("libX11.so.6", EntryPoint = "XSetInputFocus")]
    private static partial int SetFocus(nint display, nint window, int revertTo, nuint time);

    [LibraryImport("libX11.so.6", EntryPoint = "XFlush")]
    private static partial int Flush(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XStringToKeysym", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint SymbolOf(string name);

    [LibraryImport("libX11.so.6", EntryPoint = "XKeysymToKeycode")]
    private static partial byte KeyOf(nint display, nint symbol);

    [LibraryImport("libXtst.so.6", EntryPoint = "XTestFakeKeyEvent")]
    private static partial int FakeKey(nint display, uint key, int isDown, nuint delay);

    [LibraryImport("libXtst.so.6", EntryPoint = "XTestFakeMotionEvent")]
    private static partial int MovePointer(nint display, int screen, int x, int y, nuint delay);

    [LibraryImport("libXtst.so.6", EntryPoint = "XTestFakeButtonEvent")]
    private static partial int ChangeButton(nint display, uint button, int isDown, nuint delay);

    [LibraryImport("libX11.so.6", EntryPoint = "XGetImage")]
    private static partial nint GetImage(nint display, nint window, int x, int y, uint width, uint height, nint planes, int format);

    [LibraryImport("libX11.so.6", EntryPoint = "XGetPixel")]
    private static partial nuint GetPixel(nint image, int x, int y);

    [LibraryImport("libX11.so.6", EntryPoint = "XDestroyImage")]
    private static partial int DestroyImage(nint image);
}
