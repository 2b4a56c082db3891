/*
 * Writes one object graph as a complete message. Write puts the root in line and then runs the
 * waiting steps until none is left; a step that meets a new object gives it a number through IdOf,
 * refers to it by that number and queues its record. The first record of a type describes its
 * members, and later ones point back to it. Numbers, described types and libraries hold for one
 * message only, so each graph needs a new writer.
 */
using System.Collections;
using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>
/// Writes one graph. An object that others refer to stands after them, in the order in which it was first met; texts and
/// enumeration values stand in place.
/// </summary>
internal sealed class NrbfWriter(Stream stream)
{
    private readonly BinaryWriter output = new(stream);
    private readonly NrbfTypes types = new();
    /// <summary>
    /// Compared by reference: an object met twice is written once, while two equal objects stay
    /// two.
    /// </summary>
    private readonly Dictionary<object, int> ids = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// A queue instead of recursion keeps a long chain of objects from using up the stack.
    /// </summary>
    private readonly Queue<Action> waiting = [];
    /// <summary>
    /// The id of the first object of each type, whose record holds the description.
    /// </summary>
    private readonly Dictionary<NrbfType, int> described = [];
    private readonly Dictionary<string, int> libraries = [];
    /// <summary>
    /// One counter serves objects, arrays, texts, enumeration values and libraries, so that no
    /// number is given twice in a message.
    /// </summary>
    private int lastId;

    /// <summary>
    /// The byte that opens a record. The values belong to the file format and must stay as they
    /// are.
    /// </summary>
    private enum Record : byte
    {
        Header = 0,
        ClassAgain = 1,
        SystemClass = 4,
        Class = 5,
        Text = 6,
        Array = 7,
        Reference = 9,
        Null = 10,
        End = 11,
        Library = 12,
        PrimitiveArray = 15,
        TextArray = 17,
    }

    private enum Holds : byte
    {
        Primitive = 0,
        Text = 1,
        SystemClass = 3,
        Class = 4,
        TextArray = 6,
        PrimitiveArray = 7,
    }

    public void Write(object root)
    {
        output.Write((byte)Record.Header);
        // Nothing has been numbered yet, so the root becomes 1 and first in line.
        output.Write(IdOf(root, types.Of(root.GetType())));
        output.Write(-1);
        output.Write(1);
        output.Write(0);
        while (waiting.TryDequeue(out Action? write))
        {
            write();
        }

        output.Write((byte)Record.End);
    }

    /// <summary>The number of an object, which is put in line when it is new.</summary>
    private int IdOf(object value, NrbfType type)
    {
        if (ids.TryGetValue(value, out int known))
        {
            return known;
        }

        // The number is kept before the record is written, so a cycle finds it and ends.
        int id = ids[value] = ++lastId;
        waiting.Enqueue(type.Kind == NrbfKind.List ? () => WriteList(id, (IList)value, type) : () => WriteRecord(id, value, type));
        return id;
    }

    private void WriteRecord(int id, object record, NrbfType type)
    {
        // The description must name the members in the order in which the loop below writes their
        // values.
        StartObject(id, type, () => [.. type.Fields.Select(field => Member.Of(field.Field.Name, field.Type))]);
        foreach ((FieldInfo field, NrbfType fieldType) in type.Fields)
        {
            WriteValue(field.GetValue(record), fieldType);
        }
    }

    private void WriteList(int id, IList list, NrbfType type)
    {
        NrbfType integer = types.Of(typeof(int));
        StartObject(id, type, () =>
            [Member.ArrayOf("_items", type.Element!), Member.Of("_size", integer), Member.Of("_version", integer)]);
        // The items form an array record of their own that follows later; the list holds only a
        // reference to it. The count is written now and the items in a later step, so the list
        // must not change in between.
        int items = ++lastId;
        waiting.Enqueue(() => WriteArray(items, list, type.Element!));
        output.Write((byte)Record.Reference);
        output.Write(items);
        output.Write(list.Count);
        // This one fills _version, which NrbfBuilder does not read.
        output.Write(list.Count);
    }

    private void WriteArray(int id, IList items, NrbfType type)
    {
        Member element = Member.Of("", type);
        // The library's record has to come first, because the array's record refers to it by
        // number.
        WriteLibrary(element.Library);
        output.Write((byte)(type.Kind switch
        {
            NrbfKind.Primitive => Record.PrimitiveArray,
            NrbfKind.Text => Record.TextArray,
            _ => Record.Array,
        }));
        output.Write(id);
        if (type.Kind is NrbfKind.Primitive or NrbfKind.Text)
        {
            output.Write(items.Count);
        }
        else
        {
            output.Write((byte)0); // one dimension that starts at 0
            output.Write(1);
            output.Write(items.Count);
            output.Write((byte)element.Holds);
        }

        // This adds the primitive's number for primitives, nothing for text, and otherwise the
        // class name with its library's number, if it has one.
        WriteDetail(element);
        foreach (object? item in items)
        {
            WriteValue(item, type);
        }
    }

    /// <summary>
    /// Primitive values are bare bytes without a record mark; the reader knows their type from the
    /// description. Null, text, enumerations and references each open with a mark.
    /// </summary>
    private void WriteValue(object? value, NrbfType type)
    {
        switch (value)
        {
            case null:
                output.Write((byte)Record.Null);
                break;
            case string text:
                output.Write((byte)Record.Text);
                // A text takes a number, though nothing refers to it: the same text met twice is
                // written twice.
                output.Write(++lastId);
                output.Write(text);
                break;
            case Enum:
                StartObject(++lastId, type, () => [Member.Of("value__", types.Of(typeof(int)))]);
                // Unboxing to int works because NrbfTypes admits only enumerations based on int.
                output.Write((int)value);
                break;
            case bool yes:
                output.Write(yes);
                break;
            case int number:
                output.Write(number);
                break;
            case long number:
                output.Write(number);
                break;
            case float number:
                output.Write(number);
                break;
            case double number:
                output.Write(number);
                break;
            // Ticks fit in the low 62 bits, and the kind goes into the two above: 1 for UTC, 2 for
            // local time.
            case DateTime date:
                // The ticks as the clock on the wall showed them, without a turn to another time zone.
                output.Write(date.Ticks | (long)date.Kind << 62);
                break;
            default:
                output.Write((byte)Record.Reference);
                output.Write(IdOf(value, type));
                break;
        }
    }

    /// <summary>Begins the record of an object. The first of its type also tells what members it has.</summary>
    private void StartObject(int id, NrbfType type, Func<Member[]> describe)
    {
        // A later object of the type gives only its own id and that of the first; its values
        // follow at once.
        if (described.TryGetValue(type, out int first))
        {
            output.Write((byte)Record.ClassAgain);
            output.Write(id);
            output.Write(first);
            return;
        }

        described[type] = id;
        Member[] members = describe();
        // Libraries go ahead of the class record, which mentions them by number; WriteDetail and
        // the last step below look these numbers up and would throw if one were missing.
        WriteLibrary(type.Library);
        foreach (Member member in members)
        {
            WriteLibrary(member.Library);
        }

        output.Write((byte)(type.Library is null ? Record.SystemClass : Record.Class));
        output.Write(id);
        output.Write(type.Name);
        output.Write(members.Length);
        // Names, kinds and details stand in three separate runs. For a list of int these are
        // _items, _size, _version, then 7, 0, 0, then 8, 8, 8.
        foreach (Member member in members)
        {
            output.Write(member.Name);
        }

        foreach (Member member in members)
        {
            output.Write((byte)member.Holds);
        }

        foreach (Member member in members)
        {
            WriteDetail(member);
        }

        if (type.Library is not null)
        {
            output.Write(libraries[type.Library]);
        }
    }

    private void WriteDetail(Member member)
    {
        if (member.Holds is Holds.Primitive or Holds.PrimitiveArray)
        {
            output.Write(member.Primitive);
        }

        if (member.Class is null)
        {
            return;
        }

        output.Write(member.Class);
        if (member.Library is not null)
        {
            output.Write(libraries[member.Library]);
        }
    }

    private void WriteLibrary(string? name)
    {
        if (name is null || libraries.ContainsKey(name))
        {
            return;
        }

        libraries[name] = ++lastId;
        output.Write((byte)Record.Library);
        output.Write(lastId);
        output.Write(name);
    }

    /// <summary>What a class record says of one member.</summary>
    private readonly record struct Member(string Name, Holds Holds, byte Primitive, string? Class, string? Library)
    {
        public static Member Of(string name, NrbfType type) => type.Kind switch
        {
            NrbfKind.Primitive => new(name, Holds.Primitive, type.Primitive, null, null),
            NrbfKind.Text => new(name, Holds.Text, 0, null, null),
            NrbfKind.List => new(name, Holds.SystemClass, 0, type.Name, null),
            _ => new(name, Holds.Class, 0, type.Name, type.Library),
        };

        /// <summary>
        /// An array is named after its element with [] added, and belongs to the element's library.
        /// </summary>
        public static Member ArrayOf(string name, NrbfType element) => element.Kind switch
        {
            NrbfKind.Primitive => new(name, Holds.PrimitiveArray, element.Primitive, null, null),
            NrbfKind.Text => new(name, Holds.TextArray, 0, null, null),
            NrbfKind.List => new(name, Holds.SystemClass, 0, element.Name + "[]", null),
            _ => new(name, Holds.Class, 0, element.Name + "[]", element.Library),
        };
    }
}
