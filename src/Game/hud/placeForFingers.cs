namespace Tarnwick.Game;

/// <summary>Where an element of the HUD stands while the player has touch controls, whose buttons would lie over its usual place.</summary>
public sealed class placeForFingers : Component
{
    public Anchor anchor;
    public Vector2 offset;
    public Vector2 margin;

    private bool isForFingers;

    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }

    protected override void OnEnable() => choose();

    protected override void OnFrame() => choose();

    private void choose()
    {
        if (playerInput is { } hands && hands.usingTouchControls != isForFingers && Get<Element>() is { } element)
        {
            isForFingers = !isForFingers;
            (element.Anchor, anchor) = (anchor, element.Anchor);
            (element.Offset, offset) = (offset, element.Offset);
            (element.Margin, margin) = (margin, element.Margin);
        }
    }
}
