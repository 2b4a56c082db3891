/*
 * Turns decoded records into instances of the types that an NrbfType describes. BuildRoot makes
 * the root, then runs queued fill steps; each sets fields or adds items through Build, which may
 * create further objects and queue their filling. Objects are kept by record id, so shared
 * references and cycles lead to one instance. These objects and the item count last as long as the
 * builder, so each graph needs its own.
 */
using System.Collections;
using System.Formats.Nrbf;
using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>
/// Builds the objects that a caller asked for out of decoded records. The file may be damaged or made to harm: it decides
/// neither which types are built nor how much room they take.
/// </summary>
internal sealed class NrbfBuilder
{
    // A few bytes can claim an array of two thousand million nulls.
    private const int MostItems = 1_000_000;

    private readonly Dictionary<SerializationRecordId, object> objects = [];
    private readonly Queue<Action> unfilled = [];
    private int itemCount;

    public object BuildRoot(NrbfType type, SerializationRecord root)
    {
        object built = BuildObject(type, RecordOf(type, root));
        // Filled in turn and not one inside another: records may nest deeper than the stack.
        while (unfilled.TryDequeue(out Action? fill))
        {
            fill();
        }

        return built;
    }

    private static ClassRecord RecordOf(NrbfType type, object? value) => value as ClassRecord ?? throw Unexpected(type, value);

    private static InvalidDataException Unexpected(NrbfType type, object? value) =>
        new($"expected {type.Name}, found {(value is SerializationRecord record ? record.TypeName.FullName : value ?? "nothing")}");

    /// <summary>
    /// Null passes for text, records and lists only. An enumeration comes as a class record with
    /// its number in value__.
    /// </summary>
    private object? Build(NrbfType type, object? value) => type.Kind switch
    {
        NrbfKind.Primitive => type.Type.IsInstanceOfType(value) ? value : throw Unexpected(type, value),
        NrbfKind.Text => value is null or string ? value : throw Unexpected(type, value),
        NrbfKind.Enumeration => Enum.ToObject(type.Type, RecordOf(type, value).GetInt32("value__")),
        _ => value is null ? null : BuildObject(type, RecordOf(type, value)),
    };

    private object BuildObject(NrbfType type, ClassRecord record)
    {
        // One record may be reached through fields of different types, so the object built first
        // must fit this one as well.
        if (objects.TryGetValue(record.Id, out object? known))
        {
            return type.Type.IsInstanceOfType(known) ? known : throw Unexpected(type, record);
        }

        // Only plain records are matched by name; a list is judged by its _items and _size when it
        // is filled.
        if (type.Kind == NrbfKind.Record && record.TypeName.FullName != type.Name)
        {
            throw Unexpected(type, record);
        }

        // Registered before it is filled, so that a record that leads back to itself finds this
        // object.
        object built = objects[record.Id] = Activator.CreateInstance(type.Type)!;
        unfilled.Enqueue(type.Kind == NrbfKind.List
            ? () => FillList((IList)built, type.Element!, record)
            : () => FillRecord(built, type, record));
        return built;
    }

    private void FillRecord(object built, NrbfType type, ClassRecord record)
    {
        foreach ((FieldInfo field, NrbfType fieldType) in type.Fields)
        {
            if (record.HasMember(field.Name))
            {
                field.SetValue(built, Build(fieldType, record.GetRawValue(field.Name)));
            }
        }
    }

    private void FillList(IList list, NrbfType element, ClassRecord record)
    {
        ArrayRecord array = record.GetArrayRecord("_items") ?? throw new InvalidDataException("a list has no items");
        int size = record.GetInt32("_size");
        // An array of several dimensions gets -1, so the next test refuses it even for size 0.
        int length = array.Rank == 1 ? array.Lengths[0] : -1;
        if (size < 0 || size > length)
        {
            throw new InvalidDataException($"a list of {size} has room for {length}");
        }

        // Length counts here and not size, because GetArray makes room for the whole array. The
        // limit is shared by the lists of a graph: after 999,990 items, 10 more pass and 11 do
        // not.
        if (length > MostItems - itemCount)
        {
            throw new InvalidDataException($"there are more than {MostItems} items");
        }

        itemCount += length;

        Array items = array is SZArrayRecord<SerializationRecord> records
            ? records.GetArray()
            : array.GetArray(element.Type.MakeArrayType());
        // Items past size are the list's spare room and are left out.
        for (int i = 0; i < size; i++)
        {
            list.Add(Build(element, items.GetValue(i)));
        }
    }
}
