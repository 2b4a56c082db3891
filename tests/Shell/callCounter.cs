using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Counts how often it is called.</summary>
public sealed class callCounter : Component
{
    public int calls;

    public void count() => calls++;
}
