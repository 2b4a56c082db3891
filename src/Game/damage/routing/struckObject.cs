namespace Tarnwick.Game;

/// <summary>Who answers for an object that was struck. Only the object itself is looked at, never what is above or below it.</summary>
internal static class struckObject
{
    internal static T? find<T>(SceneObject? place)
        where T : class => place.IsAlive() ? place.Get<T>() : null;

    /// <summary>The component that answers when only the first of several kinds is asked.</summary>
    internal static T? first<T, A, B>(SceneObject? place)
        where T : class
        where A : class, T
        where B : class, T => find<A>(place) ?? (T?)find<B>(place);

    internal static T? first<T, A, B, C>(SceneObject? place)
        where T : class
        where A : class, T
        where B : class, T
        where C : class, T => first<T, A, B>(place) ?? find<C>(place);

    internal static T? first<T, A, B, C, D>(SceneObject? place)
        where T : class
        where A : class, T
        where B : class, T
        where C : class, T
        where D : class, T => first<T, A, B, C>(place) ?? find<D>(place);

    /// <summary>The health of the object itself, or of the character whose part it is.</summary>
    internal static health? hurtOne(SceneObject? place) => find<health>(place) ?? find<characterDamageReceiver>(place)?.getHealthManager();
}
