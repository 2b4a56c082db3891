/*
 * Warns when a component, or one of its parts through Owner, uses a forwarded member instead of
 * naming the part that does the work. Property references, calls and method references all come to
 * Check with the object they are used on. IsItself accepts the component's own instance or Owner,
 * and FindPart reads the part's name out of the code that PartFaces generated. A member written by
 * hand gives no name and so no warning.
 */
using System;
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Tarnwick.Analyzers;

/// <summary>
/// A component shows the members of its parts as its own, for those outside. Within the component this would hide who does the work, so
/// it and its parts have to name the part: <c>Owner.drawing.canUseWeapons()</c>.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class PartNames : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "TARNWICK3",
        "Within a component, parts are named",
        "'{0}' is the work of a part: write {1}",
        "Design",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterOperationAction(
            static asked =>
            {
                var use = (IPropertyReferenceOperation)asked.Operation;
                Check(asked, use.Instance, use.Property);
            },
            OperationKind.PropertyReference);
        context.RegisterOperationAction(
            static asked =>
            {
                var use = (IInvocationOperation)asked.Operation;
                Check(asked, use.Instance, use.TargetMethod);
            },
            OperationKind.Invocation);
        // A method handed over without being called, as in `Changed += Refresh`, is no invocation
        // and needs its own registration.
        context.RegisterOperationAction(
            static asked =>
            {
                var use = (IMethodReferenceOperation)asked.Operation;
                Check(asked, use.Instance, use.Method);
            },
            OperationKind.MethodReference);
    }

    private static void Check(OperationAnalysisContext context, IOperation? instance, ISymbol member)
    {
        if (IsItself(instance) && FindPart(member) is { } part)
        {
            // IsItself lets through no property but Owner, so a property here means Owner. The
            // advice is then `Owner.drawing.canUseWeapons`, and `drawing.canUseWeapons` within the
            // component itself.
            string owner = instance is IPropertyReferenceOperation ? "Owner." : "";
            context.ReportDiagnostic(
                Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), member.Name, $"{owner}{part}.{member.Name}"));
        }
    }

    /// <summary>The component itself, or the owner of a part. A pattern such as <c>this is { isBusy: true }</c> can't name parts.</summary>
    private static bool IsItself(IOperation? instance) => instance switch
    {
        IInstanceReferenceOperation { ReferenceKind: InstanceReferenceKind.ContainingTypeInstance } => true,
        IPropertyReferenceOperation { Property: { Name: "Owner", ContainingType.Name: "ComponentPart" } } => true,
        _ => false,
    };

    private static string? FindPart(ISymbol member)
    {
        // Members from a compiled assembly have no syntax to refer to and end in null.
        SyntaxReference? written = member.DeclaringSyntaxReferences.FirstOrDefault();
        if (written == null || !written.SyntaxTree.FilePath.EndsWith(PartFaces.FileEnding, StringComparison.Ordinal))
        {
            return null;
        }

        // In `=> drawing.canUseWeapons()` the first member access is `drawing.canUseWeapons`, and
        // what stands before its dot is the part. This depends on the form that PartMember.Forward
        // writes, so change the two together.
        return written.GetSyntax().DescendantNodes().OfType<MemberAccessExpressionSyntax>().FirstOrDefault()?.Expression.ToString();
    }
}
