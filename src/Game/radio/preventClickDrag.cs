namespace Tarnwick.Game;

/// <summary>Beside a scroll view: only its bars, the wheel and keys move it, no finger.</summary>
public sealed class preventClickDrag : Component
{
    protected override void OnCreate() => Get<ScrollView>()?.IgnoresDrags = true;
}
