namespace Tarnwick.Game;

/// <summary>Where an element of the HUD stands while the player has touch controls, whose buttons would lie over its usual place.</summary>
public sealed class placeForFingers : Component
{
    /// <summary>Less wide than this, in units of a canvas, buttons and signs have no room side by side.</summary>
    internal const float NarrowScreen = 1000f;

    public Anchor anchor;
    public Vector2 offset;
    public Vector2 margin;

    /// <summary>Where players share the screen there is no room beside the buttons: it stands below them, as wide as usual.</summary>
    public Vector2 offsetOnSharedScreen;

    private bool isForFingers;

    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }

    protected override void OnEnable() => choose();

    protected override void OnFrame() => choose();

    private void choose()
    {
        if (playerInput is { } hands && hands.usingTouchControls != isForFingers && Get<Element>() is { } element)
        {
            isForFingers = !isForFingers;
            if (isForFingers && offsetOnSharedScreen != Vector2.Zero && element.Canvas?.Size.X < NarrowScreen)
            {
                (offset, margin) = (offsetOnSharedScreen, element.Margin);
            }

            (element.Anchor, anchor) = (anchor, element.Anchor);
            (element.Offset, offset) = (offset, element.Offset);
            (element.Margin, margin) = (margin, element.Margin);
        }
    }
}
