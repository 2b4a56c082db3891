namespace Tarnwick.Game;

/// <summary>
/// Fingers tap this element as if it were a touch button: a prompt does what it says. Whoever swipes over it turns his view as elsewhere.
/// </summary>
public sealed class standsForButton : Component
{
    /// <summary>Seconds; whoever rests longer on it doesn't mean it.</summary>
    private const float LongestTap = 0.35f;

    /// <summary>Pixels by which a tap may slip, in a picture that is 720 high.</summary>
    private const float Slip = 16f;

    /// <summary>The name of that button.</summary>
    public string touchButtonName = "";
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }

    private (int Finger, Vector2 Place, double Since)? tap;

    protected override void OnFrame()
    {
        if (playerInput is { usingTouchControls: true, input: { } table })
        {
            foreach (Touch touch in fingers.of(playerInput, Scene))
            {
                follow(touch, table.buttons);
            }
        }
    }

    protected override void OnDisable() => tap = null;

    private void follow(in Touch touch, touchButtons buttons)
    {
        if (touch.Phase == TouchPhase.Began)
        {
            bool isMeant = !Scene.Input.OnlySteers && Get<Element>()?.Contains(touch.Position) == true && !buttons.isAt(touch.Position);
            tap = isMeant ? (touch.FingerId, touch.Position, Time.RealNow) : tap;
        }
        else if (tap is { } begun && begun.Finger == touch.FingerId)
        {
            float slip = Vector2.Distance(begun.Place, touch.Position) * pictureCentre.UsualHeight / Scene.Screen.Height;
            bool isTap = slip < Slip && Time.RealNow < begun.Since + LongestTap;
            tap = isTap && touch.Phase != TouchPhase.Ended ? begun : null;
            if (isTap && touch.Phase == TouchPhase.Ended)
            {
                buttons.find(touchButtonName)?.tap();
            }
        }
    }
}
