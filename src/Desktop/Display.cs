using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tarnwick.Desktop;

/// <summary>
/// Finds out whether a window can be opened at all: without a display the graphics library would end the whole program.
/// Its connection stays open, since some X servers start afresh, and are deaf for a moment, when their last program leaves.
/// </summary>
internal sealed partial class Display : IDisposable
{
    private readonly nint connection;

    public Display()
    {
        if (!OperatingSystem.IsLinux())
        {
            return;
        }

        string name = Environment.GetEnvironmentVariable("DISPLAY") ?? "";
        if (name.Length == 0)
        {
            Missing = "The game needs a display: start it on a desktop, or set DISPLAY to a running X server.";
            return;
        }

        try
        {
            connection = Open(null);
            if (connection == 0)
            {
                Missing = $"The game needs a display, but none answers at DISPLAY={name}.";
            }
            else if (QueryExtension(connection, "GLX", out _, out _, out _) == 0)
            {
                Missing = $"The display {name} offers no OpenGL: its X server must run with the extension GLX.";
            }
        }
        catch (DllNotFoundException)
        {
            Missing = "The game needs the system library libX11.so.6 (Debian: apt-get install libx11-6 libgl1).";
        }
    }

    /// <summary>One sentence on what is missing, or null.</summary>
    public string? Missing { get; }

    /// <summary>When the display goes away, its library ends the program; one sentence then says why.</summary>
    public static unsafe void TellWhenLost()
    {
        if (OperatingSystem.IsLinux())
        {
            SetLossHandler(&TellLoss);
        }
    }

    public void Dispose()
    {
        if (connection != 0)
        {
            _ = Close(connection);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int TellLoss(nint display)
    {
        Console.Error.WriteLine("The display is gone, so the game ends.");
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static unsafe partial nint SetLossHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string? name);

    [LibraryImport("libX11.so.6", EntryPoint = "XQueryExtension", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int QueryExtension(nint display, string name, out int opcode, out int firstEvent, out int firstError);

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int Close(nint display);
}
