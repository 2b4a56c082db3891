namespace Tarnwick.Bench;

/// <summary>
/// The large map is open with 500 things on it, and zoomed all the time, so that each of them moves. It may add 1 ms to a frame.
/// </summary>
internal sealed class OpenMapOf500Things : MapOf500Things
{
    protected override double Seconds => 1e-3;

    protected override bool IsOpen => true;
}
