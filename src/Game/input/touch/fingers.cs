namespace Tarnwick.Game;

/// <summary>
/// The fingers on the screen, for <c>foreach</c>: all, or those of one player. Where none play, the mouse is one, after all others.
/// </summary>
internal struct fingers
{
    private readonly InputState input;
    private readonly playerInputManager? owner;
    private readonly int count;
    private int index = -1;

    private fingers(Scene scene, playerInputManager? owner)
    {
        (input, this.owner) = (scene.Input, owner);
        count = input.Touches.Count + (scene.Options.IsTouchPlatform ? 0 : 1);
    }

    public readonly Touch Current => index < input.Touches.Count ? input.Touches[index] : input.MouseTouch;

    public readonly fingers GetEnumerator() => this;

    public bool MoveNext()
    {
        while (++index < count)
        {
            if (owner is null || owner.hasFinger(Current.FingerId))
            {
                return true;
            }
        }

        return false;
    }

    internal static fingers on(Scene scene) => new(scene, null);

    /// <param name="player">Null for whoever is there.</param>
    internal static fingers of(playerInputManager? player, Scene scene) => new(scene, player.OrNull());

    /// <summary>The one with this number, while it is on the screen and when it leaves.</summary>
    internal static Touch? find(Scene scene, int number)
    {
        foreach (Touch touch in on(scene))
        {
            if (touch.FingerId == number)
            {
                return touch;
            }
        }

        return null;
    }
}
