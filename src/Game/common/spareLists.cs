namespace Tarnwick.Game;

/// <summary>Lists for searches inside searches, as when one explosion sets off the next: nobody else holds the list that you get.</summary>
internal static class spareLists<T>
{
    [ThreadStatic]
    private static Stack<List<T>>? spare;

    public static List<T> rent() => spare?.TryPop(out List<T>? list) == true ? list : [];

    public static void giveBack(List<T> list)
    {
        list.Clear();
        (spare ??= new Stack<List<T>>()).Push(list);
    }
}
