/*
 * Writes, for each type with fields marked as parts, a partial declaration that forwards the
 * public members of those parts. Initialize collects the marked fields and groups them by type,
 * and Write makes one source text per group, with PartialClass for the frame and PartMember for
 * choosing and printing the members. Types that descend from Component also get a JoinParts
 * override.
 */
using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Text;

namespace Tarnwick.Analyzers;

/// <summary>
/// A component shows the public members of its parts as its own: levels, events, messages, copies and other code see one component,
/// however many parts do its work. What the component declares itself stays as it is. Records of many values are built the same way.
/// </summary>
[Generator]
public sealed class PartFaces : IIncrementalGenerator
{
    /// <summary>
    /// PartNames knows forwarded members by this ending, so both have to go on sharing the
    /// constant.
    /// </summary>
    internal const string FileEnding = ".Parts.g.cs";

    private const string Marker = "Tarnwick.Engine.PartAttribute";

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // For a field, the node that carries the attribute is the variable declarator and not the
        // whole declaration, so this is the node to let through.
        IncrementalValueProvider<ImmutableArray<IFieldSymbol>> parts = context.SyntaxProvider
            .ForAttributeWithMetadataName(
                Marker, static (node, _) => node is VariableDeclaratorSyntax, static (found, _) => (IFieldSymbol)found.TargetSymbol)
            .Collect();
        context.RegisterSourceOutput(parts, static (output, fields) =>
        {
            foreach (IGrouping<ISymbol, IFieldSymbol> component in fields.GroupBy(
                static field => field.ContainingType, SymbolEqualityComparer.Default)!)
            {
                var owner = (INamedTypeSymbol)component.Key;
                output.AddSource(owner.ToDisplayString() + FileEnding, SourceText.From(Write(owner, component), Encoding.UTF8));
            }
        });
    }

    private static string Write(INamedTypeSymbol owner, IEnumerable<IFieldSymbol> parts)
    {
        StringBuilder text = PartialClass.Open(owner);
        if (IsComponent(owner))
        {
            WriteJoin(text, parts);
        }

        // What the type declares itself wins: a part's member with the same signature is not
        // forwarded, or the type would declare it twice.
        HashSet<string> own = new(owner.GetMembers().Where(static member => !member.IsImplicitlyDeclared).Select(PartMember.Signature));
        foreach (IFieldSymbol part in parts)
        {
            foreach (ISymbol member in PartMember.Of((INamedTypeSymbol)part.Type)
                .Where(member => !own.Contains(PartMember.Signature(member))))
            {
                text.AppendLine().Append(PartMember.Forward(part.Name, member));
            }
        }

        return PartialClass.Close(text, owner);
    }

    /// <summary>
    /// The base class joins its parts first, then these follow in the order in which their fields
    /// were collected.
    /// </summary>
    private static void WriteJoin(StringBuilder text, IEnumerable<IFieldSymbol> parts)
    {
        text.AppendLine("    protected override void JoinParts()").AppendLine("    {").AppendLine("        base.JoinParts();");
        foreach (IFieldSymbol part in parts)
        {
            text.AppendLine($"        {part.Name}.Join(this);");
        }

        text.AppendLine("    }");
    }

    private static bool IsComponent(INamedTypeSymbol? type) => type != null && (type.Name == "Component" || IsComponent(type.BaseType));
}
