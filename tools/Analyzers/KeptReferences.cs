using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Tarnwick.Analyzers;

/// <summary>
/// Refuses `kept?.Operation()` where `kept` is a field or property that leads to a component or object: that also calls what was
/// destroyed in the meantime. What the engine itself hands out is alive, and partners read as missing by themselves.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class KeptReferences : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "TARNWICK1",
        "A kept reference may lead to something destroyed",
        "'{0}' may lead to something that was destroyed: write '{0}.OrNull()?.' or ask '{0}.IsAlive()'",
        "Correctness",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterOperationAction(Check, OperationKind.ConditionalAccess);
    }

    private static void Check(OperationAnalysisContext context)
    {
        IOperation asked = ((IConditionalAccessOperation)context.Operation).Operation;
        if (asked is IMemberReferenceOperation { Member: IFieldSymbol or IPropertySymbol } kept
            && kept.Member.ContainingNamespace.Name != "Engine" && !IsPartner(kept.Member) && MayBeDestroyed(asked.Type))
        {
            context.ReportDiagnostic(Diagnostic.Create(Rule, asked.Syntax.GetLocation(), asked.Syntax.ToString()));
        }
    }

    private static bool IsPartner(ISymbol member) =>
        member is IPropertySymbol && member.GetAttributes().Any(static attribute => attribute.AttributeClass?.Name == "PartnerAttribute");

    private static bool MayBeDestroyed(ITypeSymbol? type)
    {
        for (; type != null; type = type.BaseType)
        {
            if (type.Name == "SceneItem")
            {
                return true;
            }
        }

        return false;
    }
}
