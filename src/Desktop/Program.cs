using Tarnwick.Desktop;

if (Commands.Run(args) is { } exitCode)
{
    return exitCode;
}

return StartOptions.Parse(args) is { } options ? new GameWindow(options).Run() : 2;
