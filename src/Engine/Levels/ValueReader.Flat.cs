/*
 * Turns one data node into a number, text, choice, turn, colour, mask or asset. The readers share
 * a rule: a node that doesn't fit is reported at its line and null comes back, which FillField
 * takes as a refusal and leaves the field as it was. Numbers serves values made of several
 * numbers, and ReadLayer serves both masks and single layers. ReadAsset either builds an asset
 * from values in braces or has FindAsset look one up by name.
 */
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>Values without parts: numbers, texts, choices, vectors, colours and assets.</summary>
internal sealed partial class ValueReader
{
    internal object? ReadFlag(DataNode node, string what) => node.Kind == DataKind.Flag ? node.Flag : Fail(node, what, "true or false");

    /// <summary>A long text may be a list of its lines.</summary>
    internal object? ReadText(DataNode node, string what) =>
        node.Kind == DataKind.Text ? node.Text
        : node.Kind == DataKind.List && node.Items.TrueForAll(static line => line.Kind == DataKind.Text)
            ? string.Join('\n', node.Items.Select(static line => line.Text))
        : Fail(node, what, "a text");

    internal object? ReadNumber(Type type, DataNode node, string what)
    {
        bool real = type == typeof(float) || type == typeof(double);
        // Fractions have to be refused here, since the conversion below would round them: 2.5
        // would become 2. A whole 3.0 passes as 3.
        if (node.Kind != DataKind.Number || (!real && node.Number != Math.Floor(node.Number)))
        {
            return Fail(node, what, real ? "a number" : "a whole number");
        }

        try
        {
            return Convert.ChangeType(node.Number, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is OverflowException or InvalidCastException)
        {
            return Fail(node, what, "a smaller number");
        }
    }

    internal object? ReadChoice(Type type, DataNode node, string what)
    {
        string written = node.Kind == DataKind.Number ? node.Number.ToString(CultureInfo.InvariantCulture) : node.Text;
        // TryParse also lets through numbers that no name stands for, so IsChoice has to sort them
        // out. With flags of 1 and 2, the number 3 reads as both names and passes, while 8 stays a
        // number and is refused.
        if (Enum.TryParse(type, written, ignoreCase: true, out object? choice) && IsChoice(type, choice))
        {
            return choice;
        }

        string[] names = Array.ConvertAll(Enum.GetNames(type), DataField.NameOf);
        string hint = node.Kind == DataKind.Text ? Nearest.Hint(node.Text, names) : "";
        string expected = names.Length <= 16 ? string.Join(", ", names) : $"a name of `{type.Name}`";
        return Fail(node, what, expected, hint);
    }

    /// <summary>Several flags may be joined, but a number that means none of them is a mistake.</summary>
    private static bool IsChoice(Type type, object value) => Enum.IsDefined(type, value)
        || (type.IsDefined(typeof(FlagsAttribute)) && !long.TryParse(value.ToString(), CultureInfo.InvariantCulture, out long _));

    internal object? ReadTurn(DataNode node, string what)
    {
        // Numbers would spread a lone 90 over all three axes, so it is taken here first and
        // becomes (0, 90, 0).
        if (node.Kind == DataKind.Number)
        {
            return Rotation.Euler(0f, (float)node.Number, 0f);
        }

        return Numbers(node, 3, what, "[x, y, z] in degrees, or one number to turn about the upright axis") is { } angles
            ? Rotation.Euler(new Vector3(angles))
            : null;
    }

    internal object? ReadColour(DataNode node, string what)
    {
        const string Expected = "a colour: \"#rrggbb\", \"#rrggbbaa\" or [red, green, blue] from 0 to 1";
        if (node.Kind == DataKind.List)
        {
            // A list that isn't four long is held to three, so two or five entries are refused.
            // Where the fourth part is left out it is 1.
            return Numbers(node, node.Items.Count == 4 ? 4 : 3, what, Expected) is not { } parts ? null
                : Array.Exists(parts, static part => part is < 0f or > 1f) ? Fail(node, what, Expected, ", where one part is beyond")
                : new Colour(parts[0], parts[1], parts[2], parts.Length == 4 ? parts[3] : 1f);
        }

        string text = node.Text;
        // `#ff8000` gives 0xFF8000, which moves up by eight bits and gets FF as its last byte:
        // 0xFF8000FF. Nine characters already hold all four bytes.
        return node.Kind == DataKind.Text && text.Length is 7 or 9 && text[0] == '#'
            && uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits)
            ? Colour.FromBits(text.Length == 7 ? (bits << 8) | 0xFF : bits)
            : Fail(node, what, Expected);
    }

    internal object? ReadMask(DataNode node, string what)
    {
        // The two words count only alone and in this spelling; inside a list they are looked up as
        // layers.
        if (node.Kind == DataKind.Text && node.Text is "Everything" or "Nothing")
        {
            return node.Text == "Everything" ? LayerMask.Everything : LayerMask.Nothing;
        }

        // Layers add up from nothing, so an empty list gives an empty mask; one unknown layer
        // refuses the whole.
        LayerMask mask = LayerMask.Nothing;
        foreach (DataNode item in node.Kind == DataKind.List ? node.Items : [node])
        {
            if (ReadLayer(item, what) is not { } layer)
            {
                return null;
            }

            mask |= LayerMask.Of(layer);
        }

        return mask;
    }

    private int? ReadLayer(DataNode node, string what)
    {
        // A number is taken without asking whether the project names that layer; 2.5 or 32 falls
        // through to the failure.
        if (node is { Kind: DataKind.Number, Number: >= 0 and <= 31 } && node.Number == Math.Floor(node.Number))
        {
            return (int)node.Number;
        }

        if (node.Kind == DataKind.Text && scene.Project.FindLayer(node.Text) is { } layer)
        {
            return layer;
        }

        string hint = node.Kind == DataKind.Text ? Nearest.Hint(node.Text, scene.Project.LayerNames) : "";
        return (int?)Fail(node, what, "the name or number of a layer", hint);
    }

    private object? ReadAsset(Type type, DataNode node, object? present, string what)
    {
        bool canDescribe = type.GetConstructor(Type.EmptyTypes) != null;
        if (canDescribe && node.Kind == DataKind.Record)
        {
            // Starts from the present values, so fields that the braces leave out keep them.
            object made = CopyAsset(type, present);
            FillFields(made, node, what);
            return made;
        }

        if (node.Kind != DataKind.Text || !DataType.IsNamed(type))
        {
            string name = DataField.NameOf(type.Name);
            return Fail(node, what, !DataType.IsNamed(type) ? $"values of `{name}` in braces"
                : canDescribe ? $"the name of a {name} or its values in braces" : $"the name of a {name}");
        }

        // T.Find and T.Names are static members of the interface, reachable only through a type
        // argument, and the type is known only at run time. Whatever FindAsset throws arrives
        // wrapped in a TargetInvocationException.
        const BindingFlags Hidden = BindingFlags.Static | BindingFlags.NonPublic;
        return typeof(ValueReader).GetMethod(nameof(FindAsset), Hidden | BindingFlags.Instance)!.MakeGenericMethod(type)
            .Invoke(this, [node, what]);
    }

    /// <summary>The present one may be in use elsewhere, so only its values are kept.</summary>
    private object CopyAsset(Type type, object? present)
    {
        if (present is Material look)
        {
            // It tells what it was given from what merely reads as 0.
            return look.Copy();
        }

        object made = Activator.CreateInstance(type)!;
        if (present != null)
        {
            // A fresh copier knows no twins of its own, so references to scene items stay as they
            // are unless a copy is under way.
            ValueCopier.CopyFields(present, made, new TreeCopier(scene));
        }

        return made;
    }

    private T? FindAsset<T>(DataNode node, string what)
        where T : class, IAsset<T>
    {
        // A damaged file says itself what is wrong with it.
        bool isTold = false;
        using SceneLog.ErrorScope _ = scene.Log.ReadErrors(text =>
        {
            isTold = true;
            Report(node.Line, $"`{what}`: {text}");
        });
        // Errors logged during the search go to the callback above, which reports them at this
        // node's line; `isTold` then holds back the second message below.
        T? asset = T.Find(scene, node.Text);
        if (asset == null && !isTold)
        {
            Report(node.Line, $"`{what}`: no {DataField.NameOf(typeof(T).Name)} `{node.Text}`{Nearest.Hint(node.Text, T.Names(scene))}");
        }

        return asset;
    }

    internal float[]? Numbers(DataNode node, int count, string what, string expected)
    {
        // One number stands for all: 2 becomes [2, 2, 2]. Four numbers have to be written out.
        if (node.Kind == DataKind.Number && count < 4)
        {
            return [.. Enumerable.Repeat((float)node.Number, count)];
        }

        if (node.Kind != DataKind.List || node.Items.Count != count)
        {
            Fail(node, what, expected);
            return null;
        }

        int wrong = node.Items.FindIndex(static item => item.Kind != DataKind.Number);
        if (wrong >= 0)
        {
            Fail(node.Items[wrong], $"{what}[{wrong}]", "a number");
            return null;
        }

        return [.. node.Items.Select(static item => (float)item.Number)];
    }

    /// <summary>
    /// Returns null as an object, so that a caller can report and return in one expression, casting
    /// it to its own nullable type.
    /// </summary>
    private object? Fail(DataNode node, string what, string expected, string hint)
    {
        Report(node.Line, $"`{what}` expects {expected}, not {node.Describe()}{hint}");
        return null;
    }
}
