using Tarnwick.Desktop;

StartOptions? options = StartOptions.Parse(args);
if (options == null)
{
    return 2;
}

if (options.ListOutlines)
{
    Outlines.Print();
    return 0;
}

return new GameWindow(options).Run();
