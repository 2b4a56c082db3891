namespace Tarnwick.Game;

/// <summary>
/// Whoever goes on in the middle of a fight has his hands elsewhere when its picture appears: the world stands still until the first key,
/// stick or finger, of any player.
/// </summary>
public sealed class firstMove : ComponentPart<gameManager>
{
    /// <summary>Until everybody sits and stands as he did, with his hands on what he holds. Figures needn't move there.</summary>
    private const int FramesToSettle = 5;

    private int frames;

    internal bool isAwaited { get; private set; }

    /// <summary>Whoever presses something to go on means nothing else by it, but may walk and look at once.</summary>
    internal void begin()
    {
        prepare(savedProgress.isSameMoment(Scene));
        Scene.Audio.IsSettling = savedProgress.goesOn(Scene);
    }

    /// <summary>In each frame.</summary>
    internal void look()
    {
        if (frames < FramesToSettle && ++frames == FramesToSettle)
        {
            isAwaited = Scene.Audio.IsSettling = savedProgress.isSameMoment(Scene);
            if (isAwaited)
            {
                worldSpeed.wait(Owner, 0f);
            }
        }

        if (isAwaited && (Scene.Input.IsAnythingHeld || isAnyStickPushed()))
        {
            goOn();
        }
    }

    internal void goOn()
    {
        isAwaited = false;
        prepare(false);
        worldSpeed.letGo(Owner);
    }

    private void prepare(bool state) => Scene.Input.OnlySteers = Scene.Animation.IsSettling = Scene.Audio.IsSettling = state;

    private bool isAnyStickPushed()
    {
        for (int slot = 1; slot <= Scene.Input.GamepadNames.Count; slot++)
        {
            if (Scene.Input.IsGamepadUsed(slot))
            {
                return true;
            }
        }

        return false;
    }
}
