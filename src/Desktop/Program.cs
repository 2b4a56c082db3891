using Tarnwick.Desktop;

if (Commands.Run(args) is { } exitCode)
{
    return exitCode;
}

Console.WriteLine("The window is not built yet.");
return 0;
