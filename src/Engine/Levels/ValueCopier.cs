using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>Copies what level data can set, with code compiled once for each class.</summary>
internal static class ValueCopier
{
    private static readonly ConcurrentDictionary<Type, Action<object, object, TreeCopier>> Known = new();

    /// <summary>Copies the fields of a component or record into another of the same class.</summary>
    public static void CopyFields(object from, object to, TreeCopier copier) =>
        Known.GetOrAdd(from.GetType(), static type => Compile(type))(from, to, copier);

    private static Action<object, object, TreeCopier> Compile(Type type)
    {
        ParameterExpression from = Expression.Parameter(typeof(object)), to = Expression.Parameter(typeof(object));
        ParameterExpression copier = Expression.Parameter(typeof(TreeCopier));
        ParameterExpression source = Expression.Variable(type), target = Expression.Variable(type);
        List<Expression> steps = [Expression.Assign(source, Expression.Convert(from, type)), Expression.Assign(target, Expression.Convert(to, type))];
        foreach (DataField field in DataType.Of(type).Fields.Where(static field => !field.Member.IsDefined(typeof(CopiedInCodeAttribute))))
        {
            Expression value = Expression.MakeMemberAccess(source, field.Member);
            Expression place = Expression.MakeMemberAccess(target, field.Member);
            if (!field.IsSettable)
            {
                steps.Add(Expression.Call(typeof(ValueCopier), nameof(Refill), [field.Type], value, place, copier));
            }
            else if (FlatType.Of(Nullable.GetUnderlyingType(field.Type) ?? field.Type) != null || DataType.IsAsset(field.Type))
            {
                steps.Add(Expression.Assign(place, value));
            }
            else if (typeof(SceneItem).IsAssignableFrom(field.Type))
            {
                steps.Add(Expression.Assign(place, Expression.Call(typeof(TreeCopier), nameof(TreeCopier.Follow), [field.Type], value)));
            }
            else
            {
                Expression copy = Expression.Field(null, typeof(ValueCopier<>).MakeGenericType(field.Type), "Copy");
                steps.Add(Expression.Assign(place, Expression.Invoke(copy, value, copier)));
            }
        }

        return Expression.Lambda<Action<object, object, TreeCopier>>(Expression.Block([source, target], steps), from, to, copier).Compile();
    }

    /// <summary>For an event or list that its owner keeps for good.</summary>
    private static void Refill<T>(T from, T to, TreeCopier copier)
        where T : class
    {
        if (from is SceneEventBase source && to is SceneEventBase target)
        {
            target.TakeWires(source);
        }
        else if (from is System.Collections.IList list && to is System.Collections.IList copy)
        {
            copy.Clear();
            foreach (object? item in (System.Collections.IList)ValueCopier<T>.Copy((T)list, copier))
            {
                copy.Add(item);
            }
        }
    }
}

/// <summary>The way to copy a value of one type.</summary>
internal static class ValueCopier<T>
{
    public static readonly Func<T, TreeCopier, T> Copy = Create();

    private static Func<T, TreeCopier, T> Create()
    {
        Type type = Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T);
        if (FlatType.Of(type) != null || DataType.IsAsset(type))
        {
            return static (value, _) => value;
        }

        if (typeof(SceneItem).IsAssignableFrom(type))
        {
            return static (value, _) => ((T?)(object?)TreeCopier.Follow((SceneItem?)(object?)value))!;
        }

        if (typeof(SceneEventBase).IsAssignableFrom(type))
        {
            return static (value, _) => value is SceneEventBase wires ? (T)(object)wires.CopyWires() : value!;
        }

        if (DataType.ElementOf(type) is { } element)
        {
            string way = type.IsArray ? nameof(CopyArray) : nameof(CopyList);
            return typeof(ValueCopier<T>).GetMethod(way, BindingFlags.Static | BindingFlags.NonPublic)!
                .MakeGenericMethod(element).CreateDelegate<Func<T, TreeCopier, T>>();
        }

        return CopyRecord;
    }

    private static T CopyRecord(T value, TreeCopier copier)
    {
        if (value is null)
        {
            return value!;
        }

        if (!typeof(T).IsValueType && copier.KnownRecord(value) is { } known)
        {
            return (T)known;
        }

        object copy = Activator.CreateInstance(value.GetType())!;
        if (!typeof(T).IsValueType)
        {
            copier.Remember(value, copy);
        }

        ValueCopier.CopyFields(value, copy, copier);
        return (T)copy;
    }

    private static List<TElement>? CopyList<TElement>(List<TElement>? list, TreeCopier copier)
    {
        if (list == null)
        {
            return null;
        }

        var copy = new List<TElement>(list.Count);
        foreach (TElement item in list)
        {
            copy.Add(ValueCopier<TElement>.Copy(item, copier));
        }

        return copy;
    }

    private static TElement[]? CopyArray<TElement>(TElement[]? array, TreeCopier copier) =>
        array == null ? null : Array.ConvertAll(array, item => ValueCopier<TElement>.Copy(item, copier));
}
