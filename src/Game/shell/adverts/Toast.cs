namespace Tarnwick.Game;

/// <summary>A short text over the game that goes by itself.</summary>
public static class Toast
{
    public const int LENGTH_SHORT = 0;
    public const int LENGTH_LONG = 1;

    public static void showText(string text) => showText(text, LENGTH_SHORT);

    public static void showText(string text, int duration) => Scene.Current.Toasts.Show(text, isLong: duration == LENGTH_LONG);
}
