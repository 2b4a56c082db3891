/*
 * Looks up summaries in the XML documentation files that lie beside the program. An assembly's
 * file is read when first asked about and then kept, and a type or member without a summary gives
 * null.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Tarnwick.Engine;

/// <summary>The summaries that programmers wrote above classes and fields, for those who use them in levels.</summary>
internal sealed partial class Summaries
{
    private readonly Dictionary<Assembly, Dictionary<string, string>> known = [];

    public string? Of(Type type) => Find(type.Assembly, $"T:{NameOf(type)}");

    /// <summary>
    /// Whatever is not a field is looked up as a property.
    /// </summary>
    public string? Of(MemberInfo member) =>
        Find(member.Module.Assembly, $"{(member is FieldInfo ? 'F' : 'P')}:{NameOf(member.DeclaringType!)}.{member.Name}");

    /// <summary>
    /// Reflection writes a nested type as Outer+Inner, the documentation file as Outer.Inner.
    /// </summary>
    private static string NameOf(Type type) => type.FullName!.Replace('+', '.');

    private string? Find(Assembly assembly, string name)
    {
        if (!known.TryGetValue(assembly, out Dictionary<string, string>? texts))
        {
            // A missing file is kept as an empty table, so it is not looked for again.
            known[assembly] = texts = Read(Path.Combine(AppContext.BaseDirectory, $"{assembly.GetName().Name}.xml"));
        }

        return texts.GetValueOrDefault(name);
    }

    private static Dictionary<string, string> Read(string path)
    {
        Dictionary<string, string> texts = [];
        if (!File.Exists(path))
        {
            return texts;
        }

        foreach (XElement member in XDocument.Load(path).Descendants("member"))
        {
            if (member.Element("summary") is { } summary)
            {
                // The list is made first, since replacing elements would disturb a running walk
                // through the tree.
                foreach (XElement reference in summary.Descendants("see").ToList())
                {
                    // Parameters go first, as their types contain dots too:
                    // "M:Game.Door.Open(System.Int32)" becomes "M:Game.Door.Open", and the last
                    // dot then leaves "Open".
                    string cref = ((string?)reference.Attribute("cref") ?? "").Split('(')[0];
                    reference.ReplaceWith(DataField.NameOf(cref[(cref.LastIndexOf('.') + 1)..]));
                }

                texts[(string)member.Attribute("name")!] = Spaces().Replace(summary.Value, " ").Trim();
            }
        }

        return texts;
    }

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();
}
