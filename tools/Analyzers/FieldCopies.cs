/*
 * Generates a copyFields method for each class that bears the marker attribute. Initialize picks
 * the classes, Write puts the method into another part of the same class, and Fields lists what is
 * copied, from the topmost base class down.
 */
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Text;

namespace Tarnwick.Analyzers;

/// <summary>Writes a marked class the operation that takes over all fields of another: a new field can't be forgotten.</summary>
[Generator]
public sealed class FieldCopies : IIncrementalGenerator
{
    /// <summary>
    /// This must be the attribute's full metadata name; with any other, nothing is generated and no
    /// error says so.
    /// </summary>
    private const string Marker = "Tarnwick.Engine.CopiesFieldsAttribute";

    public void Initialize(IncrementalGeneratorInitializationContext context) => context.RegisterSourceOutput(
        context.SyntaxProvider.ForAttributeWithMetadataName(
            Marker, static (node, _) => node is ClassDeclarationSyntax, static (found, _) => (INamedTypeSymbol)found.TargetSymbol),
        static (output, type) => output.AddSource($"{type.ToDisplayString()}.Copy.g.cs", SourceText.From(Write(type), Encoding.UTF8)));

    private static string Write(INamedTypeSymbol type)
    {
        StringBuilder text = PartialClass.Open(type);
        text.AppendLine($"    internal void copyFields({type.Name} from)").AppendLine("    {");
        foreach (IFieldSymbol field in Fields(type))
        {
            // A plain assignment: where a field holds a reference, both objects share what it
            // leads to.
            text.AppendLine($"        {field.Name} = from.{field.Name};");
        }

        return PartialClass.Close(text.AppendLine("    }"), type);
    }

    /// <summary>
    /// The recursion ends above object, where BaseType is null.
    /// </summary>
    private static IEnumerable<IFieldSymbol> Fields(INamedTypeSymbol? type) =>
        type == null ? [] : Fields(type.BaseType)
            .Concat(type.GetMembers().OfType<IFieldSymbol>().Where(static field => !field.IsStatic && !field.IsConst));
}
