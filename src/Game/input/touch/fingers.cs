namespace Tarnwick.Game;

/// <summary>All fingers on the screen, for <c>foreach</c>. Where none play, the mouse is one, after all others.</summary>
internal struct fingers
{
    private readonly InputState input;
    private readonly int count;
    private int index = -1;

    private fingers(Scene scene)
    {
        input = scene.Input;
        count = input.Touches.Count + (scene.Options.IsTouchPlatform ? 0 : 1);
    }

    public readonly Touch Current => index < input.Touches.Count ? input.Touches[index] : input.MouseTouch;

    public readonly fingers GetEnumerator() => this;

    public bool MoveNext() => ++index < count;

    internal static fingers on(Scene scene) => new(scene);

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
