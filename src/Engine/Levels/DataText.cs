/*
 * Parses JSON bytes into a tree of DataNode values, each with the line it starts in. The
 * constructor does all the work: it runs a Parser, which adds what it finds wrong to the list of
 * mistakes. A syntax error ends the reading, so Root stays an empty record and IsReadable false; a
 * repeated name or too large a number is only noted, and the tree is kept. The Parser's methods
 * share one reader: Value starts on the first token of a value and leaves the reader on its last.
 */
using System.Text;
using System.Text.Json;

namespace Tarnwick.Engine;

/// <summary>The values that a JSON text holds, and what is wrong with it as such. It never changes, so all scenes share it.</summary>
internal sealed class DataText
{
    private readonly List<(int Line, string Text)> mistakes = [];

    public DataText(ReadOnlySpan<byte> bytes)
    {
        if (bytes.StartsWith("\uFEFF"u8))
        {
            // Utf8JsonReader would take the byte order mark for a syntax error. It holds no line
            // break, so line numbers stay right without it.
            bytes = bytes[3..];
        }

        try
        {
            var parser = new Parser(this, bytes);
            Root = parser.Document();
            IsReadable = true;
        }
        catch (JsonException e)
        {
            int detail = e.Message.IndexOf(" LineNumber:", StringComparison.Ordinal);
            string hint = e.Message.Contains("after a value", StringComparison.Ordinal)
                ? " Right before it, perhaps in the line above, a comma or a quotation mark is missing." : "";
            Report((int)(e.LineNumber ?? 0) + 1, $"this is not valid JSON: {(detail < 0 ? e.Message : e.Message[..detail])}{hint}");
        }
    }

    public DataNode Root { get; } = new(DataKind.Record, 1);

    public bool IsReadable { get; }

    public IReadOnlyList<(int Line, string Text)> Mistakes => mistakes;

    private void Report(int line, string text) => mistakes.Add((line, text));

    private ref struct Parser(DataText text, ReadOnlySpan<byte> bytes)
    {
        private readonly ReadOnlySpan<byte> bytes = bytes;
        private Utf8JsonReader reader = new(bytes, new JsonReaderOptions
        {
            CommentHandling = JsonCommentHandling.Skip,
            AllowTrailingCommas = true,
            MaxDepth = 256,
        });

        private int countedTo;
        private int line = 1;

        public DataNode Document()
        {
            reader.Read();
            DataNode root = Value();
            // Returns false at the end of the input, but throws if another value follows the root,
            // which makes the whole text unreadable.
            reader.Read();
            return root;
        }

        private DataNode Value()
        {
            int at = Line();
            switch (reader.TokenType)
            {
                case JsonTokenType.True or JsonTokenType.False:
                    return new DataNode(DataKind.Flag, at) { Flag = reader.TokenType == JsonTokenType.True };
                case JsonTokenType.Number:
                    double number = reader.GetDouble();
                    // 1e39 fits a double but turns to infinity as a float, so it is reported; the
                    // node is made all the same.
                    if (!float.IsFinite((float)number))
                    {
                        text.Report(at, $"{Encoding.UTF8.GetString(reader.ValueSpan)} is too large");
                    }

                    return new DataNode(DataKind.Number, at) { Number = number };
                case JsonTokenType.String:
                    return new DataNode(DataKind.Text, at) { Text = Text() };
                case JsonTokenType.StartArray:
                    return List(at);
                case JsonTokenType.StartObject:
                    return Record(at);
                default:
                    return new DataNode(DataKind.Nothing, at);
            }
        }

        private string Text()
        {
            try
            {
                return reader.GetString()!;
            }
            catch (InvalidOperationException)
            {
                // The constructor catches only JsonException and adds 1 to its line, hence the new
                // type and the line counted from 0.
                throw new JsonException("a text has letters that are not UTF-8", null, Line() - 1, null);
            }
        }

        private DataNode List(int at)
        {
            var list = new DataNode(DataKind.List, at);
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                list.Items.Add(Value());
            }

            return list;
        }

        private DataNode Record(int at)
        {
            var record = new DataNode(DataKind.Record, at);
            while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
            {
                string name = Text();
                int nameLine = Line();
                // Both members stay in the record, and Find returns the first.
                if (record.Find(name) is { } first)
                {
                    text.Report(nameLine, $"`{name}` is given twice, in line {first.Line} already");
                }

                reader.Read();
                record.Members.Add(new DataMember(name, nameLine, Value()));
            }

            return record;
        }

        /// <summary>
        /// Counts only the line breaks since the last call, so tokens must be asked for in reading
        /// order; asking twice for one token adds nothing. If a brace at offset 0 is followed by a
        /// line break and a name at offset 2, the brace gives 1 and the name 2.
        /// </summary>
        private int Line()
        {
            int start = (int)reader.TokenStartIndex;
            line += bytes[countedTo..start].Count((byte)'\n');
            countedTo = start;
            return line;
        }
    }
}
