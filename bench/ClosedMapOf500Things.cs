namespace Tarnwick.Bench;

/// <summary>The same map with its window closed adds next to nothing.</summary>
internal sealed class ClosedMapOf500Things : MapOf500Things
{
    protected override double Seconds => 0.02e-3;

    protected override bool IsOpen => false;
}
