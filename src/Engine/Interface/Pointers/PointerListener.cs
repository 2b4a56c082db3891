namespace Tarnwick.Engine;

/// <summary>
/// Hands what pointers do on this object to the events of a level. Code overrides the pointer callbacks of a component instead.
/// </summary>
public sealed class PointerListener : Component
{
    public SceneEvent Entered { get; set; } = new();

    public SceneEvent Left { get; set; } = new();

    public SceneEvent Down { get; set; } = new();

    /// <summary>Where the pointer went down here, wherever it is let go.</summary>
    public SceneEvent Up { get; set; } = new();

    public SceneEvent Clicked { get; set; } = new();

    protected internal override void OnPointerEnter(PointerEvent pointer) => Entered.Raise();

    protected internal override void OnPointerExit(PointerEvent pointer) => Left.Raise();

    protected internal override void OnPointerDown(PointerEvent pointer) => Down.Raise();

    protected internal override void OnPointerUp(PointerEvent pointer) => Up.Raise();

    protected internal override void OnPointerClick(PointerEvent pointer) => Clicked.Raise();
}
