/*
 * Chooses the members of a part that its component repeats, and prints each as a C# declaration
 * that passes on to the part. PartFaces calls Of for the list, compares by Signature and appends
 * what Forward returns. Forward puts together summary, attributes and a property or method; a
 * field of the part becomes a property. The text is compiled away from the part's own usings, so
 * types are written fully qualified.
 */
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;
using System.Xml.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Tarnwick.Analyzers;

/// <summary>One public member of a part, and how its component repeats it.</summary>
internal static class PartMember
{
    private static readonly SymbolDisplayFormat TypeFormat = SymbolDisplayFormat.FullyQualifiedFormat
        .AddMiscellaneousOptions(SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier);

    /// <summary>The members that the part and its own base classes declare, without what every part has.</summary>
    public static IEnumerable<ISymbol> Of(INamedTypeSymbol part)
    {
        // Each class in the chain gives only what it declares. IsForwarded drops overrides, so a
        // virtual method overridden further down comes once, from the class that introduced it.
        for (INamedTypeSymbol? type = part; type != null && type.Name != "ComponentPart"
            && type.SpecialType != SpecialType.System_Object; type = type.BaseType)
        {
            foreach (ISymbol member in type.GetMembers().Where(IsForwarded))
            {
                yield return member;
            }
        }
    }

    /// <summary>
    /// A method gives a text such as `Fire(int,string)`, anything else its bare name. Return type
    /// and parameter names are left out, as they do not make two C# methods distinct.
    /// </summary>
    public static string Signature(ISymbol member) => member is IMethodSymbol method
        ? $"{method.Name}({string.Join(",", method.Parameters.Select(static parameter => parameter.Type.ToDisplayString()))})"
        : member.Name;

    public static string Forward(string part, ISymbol member)
    {
        StringBuilder text = new();
        WriteSummary(text, member);
        // Taken from the class that declares the member, which may be a base of the part. Fields
        // and properties get only their own attributes.
        IEnumerable<AttributeData> ofAll = member is IMethodSymbol ? member.ContainingType.GetAttributes().Where(IsOfOperations) : [];
        foreach (AttributeData attribute in member.GetAttributes().Concat(ofAll).Where(IsWritten))
        {
            text.AppendLine($"    [{attribute}]");
        }

        string name = Escape(member.Name);
        text.AppendLine(member switch
        {
            IFieldSymbol field => Property(field.Type, part, name, field.IsReadOnly ? "" : " set"),
            IPropertySymbol property => Property(property.Type, part, name, Setter(property)),
            _ => Method(part, name, (IMethodSymbol)member),
        });
        return text.ToString();
    }

    /// <summary>A part may say once what holds for all its operations.</summary>
    private static bool IsOfOperations(AttributeData attribute) => attribute.AttributeClass?.Name is "ActsOnceAttribute" or "KeptAttribute";

    /// <summary>
    /// Ordinary leaves out constructors and also the get and set methods of properties, which come
    /// with the property itself.
    /// </summary>
    private static bool IsForwarded(ISymbol member) =>
        member is { DeclaredAccessibility: Accessibility.Public, IsStatic: false, IsOverride: false } && member switch
        {
            IFieldSymbol => true,
            IPropertySymbol property => !property.IsIndexer,
            IMethodSymbol method => method.MethodKind == MethodKind.Ordinary && !method.IsGenericMethod,
            _ => false,
        };

    /// <summary>
    /// With a private or protected setter the forward is read-only, since the component could not
    /// call it.
    /// </summary>
    private static string Setter(IPropertySymbol property) => property.SetMethod?.DeclaredAccessibility switch
    {
        Accessibility.Public => " set",
        Accessibility.Internal => " internal set",
        _ => "",
    };

    private static string Property(ITypeSymbol type, string part, string name, string setter) =>
        $"    public {type.ToDisplayString(TypeFormat)} {name} {{ get => {part}.{name};{(setter.Length > 0 ? $"{setter} => {part}.{name} = value;" : "")} }}";

    private static string Method(string part, string name, IMethodSymbol method)
    {
        string parameters = string.Join(", ", method.Parameters.Select(static parameter =>
            $"{Marks(parameter)}{(parameter.IsParams ? "params " : "")}{Way(parameter)}{parameter.Type.ToDisplayString(TypeFormat)} {Escape(parameter.Name)}{Default(parameter)}"));
        // C# wants `out` and `ref` repeated at the call, so the same word goes before the
        // parameter and the argument.
        string arguments = string.Join(", ", method.Parameters.Select(static parameter => Way(parameter) + Escape(parameter.Name)));
        return $"    public {method.ReturnType.ToDisplayString(TypeFormat)} {name}({parameters}) => {part}.{name}({arguments});";
    }

    private static string Marks(IParameterSymbol parameter) =>
        string.Concat(parameter.GetAttributes().Where(IsWritten).Select(static attribute => $"[{attribute}] "));

    /// <summary>In the code, and not by the compiler.</summary>
    private static bool IsWritten(AttributeData attribute) => attribute.ApplicationSyntaxReference != null;

    private static string Way(IParameterSymbol parameter) => parameter.RefKind switch
    {
        RefKind.Out => "out ",
        RefKind.Ref => "ref ",
        RefKind.In => "in ",
        _ => "",
    };

    private static string Default(IParameterSymbol parameter)
    {
        if (!parameter.HasExplicitDefaultValue)
        {
            return "";
        }

        // `default` fits classes and nullable values alike. A float of 0.5 becomes 0.5f, since
        // without the suffix it would be a double and not compile. The invariant culture keeps a
        // decimal comma out of the code.
        string value = parameter.ExplicitDefaultValue switch
        {
            null => "default",
            bool flag => flag ? "true" : "false",
            string words => SymbolDisplay.FormatLiteral(words, quote: true),
            float number => number.ToString("R", CultureInfo.InvariantCulture) + "f",
            System.IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
            object other => other.ToString(),
        };
        // The default of an enum arrives as its number and needs a cast: 2 becomes `(Type)(2)`.
        // The second brackets are for negative numbers, as `(Type)-1` would be read as a
        // subtraction.
        return parameter.Type.TypeKind == TypeKind.Enum ? $" = ({parameter.Type.ToDisplayString(TypeFormat)})({value})" : $" = {value}";
    }

    private static string Escape(string name) => SyntaxFacts.GetKeywordKind(name) == SyntaxKind.None ? name : "@" + name;

    private static void WriteSummary(StringBuilder text, ISymbol member)
    {
        string? comment = member.GetDocumentationCommentXml();
        // Parse throws on blank text, hence the test before it.
        if (!string.IsNullOrWhiteSpace(comment) && XElement.Parse(comment).Element("summary") is { } summary)
        {
            foreach (string line in summary.ToString().Split('\n'))
            {
                // A summary may span several lines, and each needs its own marks, or the rest
                // would stand among the code.
                text.AppendLine($"    /// {line.Trim()}");
            }
        }
    }
}
