using System.Collections;

namespace Tarnwick.Engine;

/// <summary>
/// Writes one graph. An object that others refer to stands after them, in the order in which it was first met; texts and
/// enumeration values stand in place.
/// </summary>
internal sealed class NrbfWriter(Stream stream)
{
    private readonly BinaryWriter _out = new(stream);
    private readonly NrbfTypes _types = new();
    private readonly Dictionary<object, int> _ids = new(ReferenceEqualityComparer.Instance);
    private readonly Queue<Action> _waiting = [];
    private readonly Dictionary<NrbfType, int> _described = [];
    private readonly Dictionary<string, int> _libraries = [];
    private int _lastId;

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
        _out.Write((byte)Record.Header);
        _out.Write(IdOf(root, _types.Of(root.GetType())));
        _out.Write(-1);
        _out.Write(1);
        _out.Write(0);
        while (_waiting.TryDequeue(out var write))
        {
            write();
        }
        _out.Write((byte)Record.End);
    }

    /// <summary>The number of an object, which is put in line when it is new.</summary>
    private int IdOf(object value, NrbfType type)
    {
        if (_ids.TryGetValue(value, out var known))
            return known;
        var id = _ids[value] = ++_lastId;
        _waiting.Enqueue(type.Kind == NrbfKind.List ? () => WriteList(id, (IList)value, type) : () => WriteRecord(id, value, type));
        return id;
    }

    private void WriteRecord(int id, object record, NrbfType type)
    {
        StartObject(id, type, () => [.. type.Fields.Select(field => Member.Of(field.Field.Name, field.Type))]);
        foreach (var (field, fieldType) in type.Fields)
        {
            WriteValue(field.GetValue(record), fieldType);
        }
    }

    private void WriteList(int id, IList list, NrbfType type)
    {
        var integer = _types.Of(typeof(int));
        StartObject(id, type, () =>
            [Member.ArrayOf("_items", type.Element!), Member.Of("_size", integer), Member.Of("_version", integer)]);
        var items = ++_lastId;
        _waiting.Enqueue(() => WriteArray(items, list, type.Element!));
        _out.Write((byte)Record.Reference);
        _out.Write(items);
        _out.Write(list.Count);
        _out.Write(list.Count);
    }

    private void WriteArray(int id, IList items, NrbfType type)
    {
        var element = Member.Of("", type);
        WriteLibrary(element.Library);
        _out.Write((byte)(type.Kind switch
        {
            NrbfKind.Primitive => Record.PrimitiveArray,
            NrbfKind.Text => Record.TextArray,
            _ => Record.Array,
        }));
        _out.Write(id);
        if (type.Kind is NrbfKind.Primitive or NrbfKind.Text)
        {
            _out.Write(items.Count);
        }
        else
        {
            _out.Write((byte)0); // one dimension that starts at 0
            _out.Write(1);
            _out.Write(items.Count);
            _out.Write((byte)element.Holds);
        }
        WriteDetail(element);
        foreach (var item in items)
        {
            WriteValue(item, type);
        }
    }

    private void WriteValue(object? value, NrbfType type)
    {
        switch (value)
        {
            case null:
                _out.Write((byte)Record.Null);
                break;
            case string text:
                _out.Write((byte)Record.Text);
                _out.Write(++_lastId);
                _out.Write(text);
                break;
            case Enum:
                StartObject(++_lastId, type, () => [Member.Of("value__", _types.Of(typeof(int)))]);
                _out.Write((int)value);
                break;
            case bool yes:
                _out.Write(yes);
                break;
            case int number:
                _out.Write(number);
                break;
            case long number:
                _out.Write(number);
                break;
            case float number:
                _out.Write(number);
                break;
            case double number:
                _out.Write(number);
                break;
            case DateTime date:
                // The ticks as the clock on the wall showed them, without a turn to another time zone.
                _out.Write(date.Ticks | (long)date.Kind << 62);
                break;
            default:
                _out.Write((byte)Record.Reference);
                _out.Write(IdOf(value, type));
                break;
        }
    }

    /// <summary>Begins the record of an object. The first of its type also tells what members it has.</summary>
    private void StartObject(int id, NrbfType type, Func<Member[]> describe)
    {
        if (_described.TryGetValue(type, out var described))
        {
            _out.Write((byte)Record.ClassAgain);
            _out.Write(id);
            _out.Write(described);
            return;
        }
        _described[type] = id;
        var members = describe();
        WriteLibrary(type.Library);
        foreach (var member in members)
            WriteLibrary(member.Library);

        _out.Write((byte)(type.Library is null ? Record.SystemClass : Record.Class));
        _out.Write(id);
        _out.Write(type.Name);
        _out.Write(members.Length);
        foreach (var member in members)
            _out.Write(member.Name);
        foreach (var member in members)
            _out.Write((byte)member.Holds);
        foreach (var member in members)
            WriteDetail(member);
        if (type.Library is not null)
            _out.Write(_libraries[type.Library]);
    }

    private void WriteDetail(Member member)
    {
        if (member.Holds is Holds.Primitive or Holds.PrimitiveArray)
            _out.Write(member.Primitive);
        if (member.Class is null)
            return;
        _out.Write(member.Class);
        if (member.Library is not null)
            _out.Write(_libraries[member.Library]);
    }

    private void WriteLibrary(string? name)
    {
        if (name is null || _libraries.ContainsKey(name))
            return;
        _libraries[name] = ++_lastId;
        _out.Write((byte)Record.Library);
        _out.Write(_lastId);
        _out.Write(name);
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

        public static Member ArrayOf(string name, NrbfType element) => element.Kind switch
        {
            NrbfKind.Primitive => new(name, Holds.PrimitiveArray, element.Primitive, null, null),
            NrbfKind.Text => new(name, Holds.TextArray, 0, null, null),
            NrbfKind.List => new(name, Holds.SystemClass, 0, element.Name + "[]", null),
            _ => new(name, Holds.Class, 0, element.Name + "[]", element.Library),
        };
    }
}
