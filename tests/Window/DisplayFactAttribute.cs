namespace Tarnwick.Tests;

/// <summary>
/// A test that needs a virtual display. Where there is none it says so and is skipped, but never in continuous integration.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class DisplayFactAttribute : FactAttribute
{
    public DisplayFactAttribute()
    {
        if (Environment.GetEnvironmentVariable("CI") == null && VirtualDisplay.FindMissing() is { } missing)
        {
            Skip = missing;
        }
    }

    /// <summary>Where there is no C compiler, it is skipped everywhere.</summary>
    public bool NeedsCompiler
    {
        get => field;
        init
        {
            field = value;
            if (value && !(Environment.GetEnvironmentVariable("PATH") ?? "").Split(':')
                .Any(static folder => File.Exists(Path.Combine(folder, "cc"))))
            {
                Skip ??= "A C compiler is missing (cc).";
            }
        }
    }
}
