using System.Reflection;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// Marks a test, or a class of them, that is about single frames: what happens in the next one, in which order, or what lasts for one
/// only. It has the usual frames whatever FRAME_RATE says.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class FrameByFrameAttribute : BeforeAfterTestAttribute
{
    private static readonly AsyncLocal<bool> Mark = new();

    /// <summary>The test that runs here is marked. Its class has been constructed before.</summary>
    public static bool IsOn => Mark.Value;

    public override void Before(MethodInfo methodUnderTest) => Mark.Value = true;

    public override void After(MethodInfo methodUnderTest) => Mark.Value = false;
}
