using System.Diagnostics;
using System.Runtime.InteropServices;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed partial class GamepadTests
{
    private const ushort Synchronise = 0, Key = 1, Axis = 3;

    /// <summary>
    /// A gamepad that is plugged in and held when the game starts: the whole way from the system's device to the game's axes.
    /// </summary>
    [DisplayFact(NeedsCompiler = true)]
    public void TheGameHearsARealGamepad()
    {
        using var display = new VirtualDisplay(300, 200);
        using var folder = new TemporaryFolder();
        string library = Path.Combine(folder.Path, "FakeGamepad.so"), pipe = Path.Combine(folder.Path, "event0");
        using (Process compiler = Process.Start(
            "cc", ["-shared", "-fPIC", "-o", library, Path.Combine(AppContext.BaseDirectory, "Window", "FakeGamepad.c"), "-ldl"]))
        {
            compiler.WaitForExit();
            Assert.Equal(0, compiler.ExitCode);
        }

        Assert.Equal(0, MakePipe(pipe, 0x180));
        using var device = new FileStream(pipe, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite, bufferSize: 0);

        // Left stick up, right stick to the left, right trigger pulled, pad pushed down, and A.
        Report(device, (Axis, 1, -32767), (Axis, 3, -32767), (Axis, 5, 255), (Axis, 17, 1), (Key, 0x130, 1));
        Directory.CreateDirectory(Path.Combine(folder.Path, "levels"));
        File.WriteAllText(Path.Combine(folder.Path, "levels", "pad.json"),
            """{ "objects": [{ "name": "Witness", "Camera": {}, "gamepadWitness": {} }] }""");
        using Process game = Process.Start(new ProcessStartInfo(
            "dotnet", [Path.Combine(AppContext.BaseDirectory, "Tarnwick.Desktop.dll"), "--content", folder.Path, "--level", "pad"])
        {
            Environment =
            {
                ["DISPLAY"] = display.Name, [GameFolder.PathVariable] = folder.Path, ["LD_PRELOAD"] = library, ["FAKE_INPUT"] = folder.Path,
            },
        })!;
        if (!game.WaitForExit(60_000))
        {
            game.Kill();
            Assert.Fail("The game heard no button.");
        }

        Assert.Equal(
            "Test gamepad: Vertical Y1 1.0, Mouse X1 -1.0, DPad Y1 1.0, Right Trigger 1 1.0, mouse held",
            File.ReadAllText(folder.Find(gamepadWitness.File)));
    }

    /// <summary>
    /// As the kernel writes it: seconds, microseconds, kind, code and value of each change, and at last that this is all.
    /// </summary>
    private static void Report(Stream device, params (ushort Kind, ushort Code, int Value)[] changes)
    {
        using var writer = new BinaryWriter(new MemoryStream());
        foreach ((ushort kind, ushort code, int value) in changes.Append((Synchronise, (ushort)0, 0)))
        {
            writer.Write(new byte[16]);
            writer.Write(kind);
            writer.Write(code);
            writer.Write(value);
        }

        device.Write(((MemoryStream)writer.BaseStream).ToArray());
    }

    [LibraryImport("libc", EntryPoint = "mkfifo", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int MakePipe(string path, uint mode);
}
