namespace Tarnwick.Tests;

/// <summary>A test that needs a virtual display. Where there is none it says so and is skipped, but never in continuous integration.</summary>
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
}
