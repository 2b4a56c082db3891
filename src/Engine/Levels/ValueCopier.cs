/*
 * Copies field values into another component or record of the same type, going down through lists
 * and records. CopyFields goes by the fields of the class; for a single value WayToCopy picks a
 * function by its type, and CopyList uses that for its entries. The TreeCopier handed along knows
 * the twins of scene items and the records already copied, so a tree's twins must be set before
 * its values are copied.
 */
using System.Collections;
using System.Collections.Concurrent;

namespace Tarnwick.Engine;

/// <summary>Copies what level data can set.</summary>
internal static class ValueCopier
{
    /// <summary>
    /// A way depends on the type alone, so one table serves all scenes; null is remembered like any
    /// other way.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, Func<object, TreeCopier, object?>?> Ways = new();

    /// <summary>Copies the fields of a component or record into another of the same class.</summary>
    public static void CopyFields(object from, object to, TreeCopier copier) => DataType.Of(from.GetType()).Copier.Copy(from, to, copier);

    /// <summary>How a value of this type is copied. Null where the copy may have the same: numbers, texts, assets.</summary>
    public static Func<object, TreeCopier, object?>? WayToCopy(Type type) => Ways.GetOrAdd(type, static type =>
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        return FlatType.Of(type) != null || DataType.IsAsset(type) ? null
            : typeof(SceneItem).IsAssignableFrom(type) ? static (item, _) => TreeCopier.Follow((SceneItem)item)
            : typeof(SceneEventBase).IsAssignableFrom(type) ? static (wires, _) => ((SceneEventBase)wires).CopyWires()
            : DataType.ElementOf(type) != null ? static (list, copier) => CopyList((IList)list, copier)
            : CopyRecord;
    });

    /// <summary>For an event or list that its owner keeps for good.</summary>
    public static void Refill(object? from, object? to, TreeCopier copier)
    {
        if (from is SceneEventBase source && to is SceneEventBase target)
        {
            target.TakeWires(source);
        }
        else if (from is IList list && to is IList copy)
        {
            // `from` and `to` must be different lists, since clearing comes before the source is
            // read.
            copy.Clear();
            foreach (object? item in CopyList(list, copier))
            {
                copy.Add(item);
            }
        }
    }

    private static object CopyRecord(object record, TreeCopier copier)
    {
        // A boxed struct has no identity that others could share, so only classes are looked up
        // and remembered.
        bool isShared = !record.GetType().IsValueType;
        if (isShared && copier.KnownRecord(record) is { } known)
        {
            return known;
        }

        object copy = Activator.CreateInstance(record.GetType())!;
        if (isShared)
        {
            // Must come before the fields are copied: a record that leads back to itself then
            // finds this copy instead of recursing without end.
            copier.Remember(record, copy);
        }

        CopyFields(record, copy, copier);
        return copy;
    }

    private static IList CopyList(IList list, TreeCopier copier)
    {
        Func<object, TreeCopier, object?>? way = WayToCopy(DataType.ElementOf(list.GetType())!);
        if (list is Array array)
        {
            var copy = (Array)array.Clone();
            // Without a way the shallow clone is enough, and the loop is skipped.
            for (int i = 0; way != null && i < copy.Length; i++)
            {
                copy.SetValue(CopyItem(copy.GetValue(i)), i);
            }

            return copy;
        }

        var made = DataType.NewList(DataType.ElementOf(list.GetType())!);
        for (int i = 0; i < list.Count; i++)
        {
            made.Add(CopyItem(list[i]));
        }

        return made;

        object? CopyItem(object? item) => item == null || way == null ? item : way(item, copier);
    }
}
