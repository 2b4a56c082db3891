using System.Formats.Nrbf;

namespace Tarnwick.Engine;

/// <summary>
/// Writes and reads object graphs in the published MS-NRBF format. What can be stored: lists, and plain classes of public
/// fields that hold bool, int, long, float, double, date, text, an enumeration, another such class or a list. A class is
/// known in the file by its name without the namespace, its fields by theirs, so that neither may be renamed.
/// </summary>
public static class Nrbf
{
    /// <summary>The graphs one after another, each a complete message that one <see cref="Read{T}"/> takes off a stream.</summary>
    public static byte[] Write(params ReadOnlySpan<object> graphs)
    {
        var stream = new MemoryStream();
        foreach (object graph in graphs)
        {
            new NrbfWriter(stream).Write(graph);
        }

        return stream.ToArray();
    }

    /// <summary>
    /// Reads the graph at the stream's position and stops exactly at its end. Only <typeparamref name="T"/> and the types of its
    /// fields are ever built, whatever the file names. A field that the file lacks keeps the value its class gives it.
    /// </summary>
    public static Result<T> Read<T>(Stream stream) where T : class
    {
        NrbfType type = new NrbfTypes().Of(typeof(T));
        try
        {
            SerializationRecord root = NrbfDecoder.Decode(stream, leaveOpen: true);
            return (T)new NrbfBuilder().BuildRoot(type, root);
        }
        catch (Exception e)
        {
            // The decoder meets damage with many kinds of exception; to the caller they all mean the same.
            return Result<T>.Failed(e.Message);
        }
    }
}
