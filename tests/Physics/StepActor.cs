using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Lets a test act inside steps, as game components do.</summary>
internal sealed class StepActor : Component
{
    public Action? Step { get; set; }

    protected internal override void OnStep() => Step?.Invoke();

    public static void On(Scene scene, Action step) => scene.Create("Actor").Add<StepActor>().Step = step;
}
