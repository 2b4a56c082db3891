using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Tarnwick.Engine;

/// <summary>
/// Opens binary glTF files that come from anybody: what they claim without holding it is refused before anything is made for it.
/// </summary>
internal static class GltfFile
{
    public static ModelRoot Open(string path)
    {
        // What it keeps in other files lies beside it, or below.
        string folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        var context = ReadContext.Create(name => ContentFiles.PathOf(folder, "", name) is { } part
            ? File.ReadAllBytes(part) : throw new InvalidDataException($"it wants `{name}`, which lies outside its folder"));

        // The library's own check takes a minute for 20,000 nodes in a chain.
        context.Validation = ValidationMode.Skip;
        using FileStream file = File.OpenRead(path);
        ModelRoot model = context.ReadSchema2(file);
        foreach (Accessor row in model.LogicalAccessors)
        {
            int size = SizeOf(row.Encoding) * PartsOf(row.Dimensions);
            BufferView? view = row.SourceBufferView;
            long held = view?.Content.Count ?? (row.IsSparse ? file.Length : 0);
            long claimed = view == null ? row.Count : row.ByteOffset + ((row.Count - 1L) * Math.Max(view.ByteStride, size)) + size;
            if (claimed > held)
            {
                throw new InvalidDataException($"it claims {row.Count} values, and holds {held} bytes of them");
            }
        }

        return model;
    }

    private static int SizeOf(EncodingType encoding) => encoding switch
    {
        EncodingType.BYTE or EncodingType.UNSIGNED_BYTE => 1,
        EncodingType.SHORT or EncodingType.UNSIGNED_SHORT => 2,
        _ => 4,
    };

    private static int PartsOf(DimensionType dimensions) => dimensions switch
    {
        DimensionType.SCALAR => 1,
        DimensionType.VEC2 => 2,
        DimensionType.VEC3 => 3,
        DimensionType.VEC4 or DimensionType.MAT2 => 4,
        DimensionType.MAT3 => 9,
        DimensionType.MAT4 => 16,
        _ => throw new InvalidDataException("it has values of no known kind"),
    };

    /// <summary>The nodes of the file's scene with what they hang on, which comes before them.</summary>
    public static List<(Node Node, Node? Parent)> Order(ModelRoot file)
    {
        List<(Node Node, Node? Parent)> order = [];
        HashSet<Node> seen = [];
        Stack<(Node Node, Node? Parent)> left = new(file.DefaultScene.VisualChildren.Reverse().Select(static top => (top, (Node?)null)));
        while (left.TryPop(out (Node Node, Node? Parent) next))
        {
            if (!seen.Add(next.Node))
            {
                throw new InvalidDataException($"the node `{next.Node.Name}` hangs on two others");
            }

            order.Add(next);
            foreach (Node child in next.Node.VisualChildren.Reverse())
            {
                left.Push((child, next.Node));
            }
        }

        return order;
    }
}
