using System.Text;
using System.Text.Json;

namespace Tarnwick.Engine;

/// <summary>A JSON file of the content folder, read with its lines; comments and trailing commas are welcome.</summary>
internal sealed class DataFile
{
    private DataFile(string name, List<DataProblem> problems)
    {
        Name = name;
        Problems = problems;
    }

    /// <summary>As messages show it: "content/levels/yard.json".</summary>
    public string Name { get; }

    public DataNode Root { get; private set; } = new(DataKind.Record, 1);

    public bool IsReadable { get; private set; }

    /// <summary>Shared by all files that are read for one purpose.</summary>
    public List<DataProblem> Problems { get; }

    /// <summary>A model, template or component is missing, and with it all that it would have brought.</summary>
    public bool LacksParts { get; set; }

    /// <summary>Templates that the file brings along for its own use.</summary>
    public Dictionary<string, SceneObject> Templates { get; } = new(StringComparer.Ordinal);

    /// <summary>Where those templates hang; null if there are none.</summary>
    public SceneObject? OwnTemplates { get; private set; }

    public static DataFile Read(string folder, string name, List<DataProblem> problems)
    {
        var file = new DataFile($"{Path.GetFileName(folder)}/{name}", problems);
        try
        {
            file.Parse(File.ReadAllBytes(Path.Combine(folder, name)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            file.Report(0, "", $"can't be read: {e.Message}");
        }

        return file;
    }

    /// <summary>Reads a text as if it were a file of this name.</summary>
    public static DataFile FromText(string name, string text, List<DataProblem> problems)
    {
        var file = new DataFile(name, problems);
        file.Parse(Encoding.UTF8.GetBytes(text));
        return file;
    }

    public SceneObject TemplateHolder(Scene scene)
    {
        if (OwnTemplates == null)
        {
            OwnTemplates = new SceneObject(scene, Name);
            OwnTemplates.Transform.SetParent(scene.TemplateStore, keepPose: false);
        }

        return OwnTemplates;
    }

    public void Report(int line, string path, string text) => Problems.Add(new DataProblem(Name, line, path, text));

    /// <summary>
    /// Tells of something that nobody finds. Where a model or template is missing, it was probably in there, and that was told already:
    /// only what looks like a slip of the pen gets a line then.
    /// </summary>
    /// <param name="names">What the author could have meant.</param>
    public void ReportMissing(int line, string path, string text, string written, IEnumerable<string> names)
    {
        string? nearest = Nearest.Name(written, names);
        if (!LacksParts || (nearest != null && Nearest.Distance(written, nearest) <= 2))
        {
            Report(line, path, nearest == null ? text : $"{text}; did you mean `{nearest}`?");
        }
    }

    private void Parse(ReadOnlySpan<byte> bytes)
    {
        if (bytes.StartsWith("\uFEFF"u8))
        {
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
            Report((int)(e.LineNumber ?? 0) + 1, "", $"this is not valid JSON: {(detail < 0 ? e.Message : e.Message[..detail])}");
        }
    }

    private ref struct Parser(DataFile file, ReadOnlySpan<byte> bytes)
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
                    if (!float.IsFinite((float)number))
                    {
                        file.Report(at, "", $"{Encoding.UTF8.GetString(reader.ValueSpan)} is too large");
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
                if (record.Find(name) is { } first)
                {
                    file.Report(nameLine, "", $"`{name}` is given twice, in line {first.Line} already");
                }

                reader.Read();
                record.Members.Add(new DataMember(name, nameLine, Value()));
            }

            return record;
        }

        private int Line()
        {
            int start = (int)reader.TokenStartIndex;
            line += bytes[countedTo..start].Count((byte)'\n');
            countedTo = start;
            return line;
        }
    }
}
