using System.Runtime.InteropServices;

namespace Tarnwick.Desktop;

/// <summary>
/// Hears from the X server which mouse buttons were let go. The graphics library only tells what is held when a frame begins; a quick
/// tap on a trackpad is over by then. Elsewhere than on X it hears nothing.
/// </summary>
internal sealed unsafe partial class QuickClicks
{
    private const int GenericEvent = 35;
    private const int RawButtonRelease = 16;
    private const int AllMasterDevices = 1;

    private readonly nint display;

    public QuickClicks()
    {
        if (!OperatingSystem.IsLinux())
        {
            return;
        }

        try
        {
            display = Open(0);

            // From this version on, also while the window holds the cursor.
            int major = 2, minor = 1;
            if (display != 0 && QueryVersion(display, ref major, ref minor) == 0)
            {
                int events = 1 << RawButtonRelease;
                var mask = new EventMask { Device = AllMasterDevices, Length = sizeof(int), Bits = &events };
                _ = SelectEvents(display, DefaultRootWindow(display), &mask, 1);
                _ = Flush(display);
            }
        }
        catch (DllNotFoundException)
        {
            // Then quick clicks are lost, as on other systems.
        }
    }

    /// <summary>The buttons let go since the last call, one bit each: left, right, middle.</summary>
    public int TakeReleases()
    {
        int buttons = 0;
        Event next = default;
        while (display != 0 && Pending(display) > 0)
        {
            _ = NextEvent(display, &next);
            if (next.Type == GenericEvent && GetEventData(display, &next) != 0)
            {
                buttons |= next.Data->Button switch { 1 => 1, 3 => 2, 2 => 4, _ => 0 };
                FreeEventData(display, &next);
            }
        }

        return buttons;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay")]
    private static partial nint Open(nint name);

    [LibraryImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
    private static partial nint DefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XPending")]
    private static partial int Pending(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XFlush")]
    private static partial int Flush(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XNextEvent")]
    private static partial int NextEvent(nint display, Event* next);

    [LibraryImport("libX11.so.6", EntryPoint = "XGetEventData")]
    private static partial int GetEventData(nint display, Event* happened);

    [LibraryImport("libX11.so.6", EntryPoint = "XFreeEventData")]
    private static partial void FreeEventData(nint display, Event* happened);

    [LibraryImport("libXi.so.6", EntryPoint = "XIQueryVersion")]
    private static partial int QueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport("libXi.so.6", EntryPoint = "XISelectEvents")]
    private static partial int SelectEvents(nint display, nint window, EventMask* masks, int count);

    private struct EventMask
    {
        public int Device;
        public int Length;
        public int* Bits;
    }

    /// <summary>As large as the largest event; only what is read has a name.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct Event
    {
        [FieldOffset(0)]
        public int Type;

        [FieldOffset(48)]
        public RawEvent* Data;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct RawEvent
    {
        [FieldOffset(56)]
        public int Button;
    }
}
