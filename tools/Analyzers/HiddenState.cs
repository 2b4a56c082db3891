/*
 * Warns where a private field, or a property with a private setter, is written in another file
 * than the one that declares it, as partial classes and nested types allow. Initialize registers
 * assignments, increments and arguments, and each passes the written target to Check. Check takes
 * tuples apart and climbs out of value types until it finds a hidden member or runs out of them.
 */
using System.Collections.Immutable;
using System.IO;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Tarnwick.Analyzers;

/// <summary>
/// Refuses to write what is private to a class in any file but the one that declares it. Whoever reads that file then knows
/// all that can happen to it.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class HiddenState : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "TARNWICK2",
        "Hidden state is written in one file only",
        "'{0}' is private and declared in {1}: change it there, through an operation or a part of its own",
        "Design",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterOperationAction(
            static asked => Check(asked, ((IAssignmentOperation)asked.Operation).Target),
            OperationKind.SimpleAssignment,
            OperationKind.CompoundAssignment,
            OperationKind.CoalesceAssignment,
            OperationKind.DeconstructionAssignment);
        context.RegisterOperationAction(
            static asked => Check(asked, ((IIncrementOrDecrementOperation)asked.Operation).Target),
            OperationKind.Increment, OperationKind.Decrement);
        context.RegisterOperationAction(
            static asked =>
            {
                // A method can write to the caller's variable through ref and out, so handing over
                // a member this way counts as writing it.
                if (asked.Operation is IArgumentOperation { Parameter.RefKind: RefKind.Ref or RefKind.Out } given)
                {
                    Check(asked, given.Value);
                }
            },
            OperationKind.Argument);
    }

    private static void Check(OperationAnalysisContext context, IOperation written)
    {
        // In `(a, b) = (1, 2)` the target is a tuple; each element is checked by itself, nested
        // tuples too.
        if (written is ITupleOperation several)
        {
            foreach (IOperation one in several.Elements)
            {
                Check(context, one);
            }
        }
        else if (written is IMemberReferenceOperation { Member: var member } reference)
        {
            // Members from a compiled library have no syntax here, so their home stays empty and
            // they are not reported.
            string home = member.DeclaringSyntaxReferences.FirstOrDefault()?.SyntaxTree.FilePath ?? "";
            // In `place.X = 1` X itself may be open to all, but if `place` is a struct the write
            // changes `place`, so that is checked next. Behind a class reference the search stops,
            // since another object changes.
            if (home.Length > 0 && home != written.Syntax.SyntaxTree.FilePath && IsHidden(member))
            {
                context.ReportDiagnostic(Diagnostic.Create(Rule, written.Syntax.GetLocation(), member.Name, Path.GetFileName(home)));
            }
            else if (reference.Instance is { Type.IsValueType: true } whole)
            {
                // A number of a vector.
                Check(context, whole);
            }
        }
    }

    /// <summary>
    /// A property is judged by its setter alone: one that all may read but only its class may set
    /// is hidden.
    /// </summary>
    private static bool IsHidden(ISymbol member) => member switch
    {
        IFieldSymbol { IsReadOnly: false } => member.DeclaredAccessibility == Accessibility.Private,
        IPropertySymbol { SetMethod: { } setter } => setter.DeclaredAccessibility == Accessibility.Private,
        _ => false,
    };
}
