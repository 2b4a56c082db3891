using System.Net;
using System.Net.Sockets;
using Tarnwick.Desktop;
using Tarnwick.StepPlayer;

// The game, painted, whose time only passes while a command asks for it: see the README beside this file.
if (args.Length == 0 || !int.TryParse(args[0], out int port) || StartOptions.Parse(args[1..]) is not { } options)
{
    Console.Error.WriteLine("StepPlayer PORT [options of ./play]");
    return 2;
}

using var game = new StillGame(options);
var hands = new Hands(game);
using var door = new TcpListener(IPAddress.Loopback, port);
door.Start();
Console.WriteLine("ready");
while (!game.IsOver)
{
    // All on this thread, which the graphics library knows.
    using TcpClient caller = door.AcceptTcpClient();
    using var reader = new StreamReader(caller.GetStream());
    using var writer = new StreamWriter(caller.GetStream());
    try
    {
        writer.WriteLine(hands.Obey(reader.ReadLine() ?? ""));
    }
    catch (Exception e) when (e is IOException or ArgumentException or FormatException or IndexOutOfRangeException)
    {
        writer.WriteLine($"Not understood or not possible: {e.Message}");
    }
}

return 0;
