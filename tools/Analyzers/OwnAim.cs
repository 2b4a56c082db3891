/*
 * Warns when code in a namespace named Game takes a viewing direction from the player's camera
 * without asking whose view it is. Initialize sends property references, field references and
 * calls to Check, which tests the name and then lets IsPicture trace the object back to a member
 * of playerCamera. IsPicture leans on Accessed for `?.`, on Origin for locals and on Matched for
 * pattern variables, and these look no further than the operation tree of one member. Folder and
 * guard then decide whether the find is reported. Nothing is stored between calls, so they may run
 * side by side.
 */
using System.Collections.Immutable;
using System.IO;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Tarnwick.Analyzers;

/// <summary>
/// Refuses to take from the player's camera where he looks: it may stand anywhere in the level. Whoever has asked whether the view is his
/// own may do so.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class OwnAim : DiagnosticAnalyzer
{
    /// <summary>Here views are made.</summary>
    private const string Home = "camera";

    /// <summary>What follows the character, and leads nowhere but to where he looks.</summary>
    private const string Eye = "mainCameraTransform";

    private static readonly DiagnosticDescriptor Rule = new(
        "TARNWICK6",
        "A camera looks elsewhere than its player",
        "'{0}' is where the picture looks, which may be taken from anywhere in the level: ask 'aiming' of the playerCamera",
        "Correctness",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    private static readonly ImmutableHashSet<string> Directions =
        ImmutableHashSet.Create("Forward", "Rotation", "EulerAngles", "ToWorldDirection");

    /// <summary>
    /// One of these names in the same body lifts the warning. Names are compared without their
    /// type, so renaming one in the game means renaming it here.
    /// </summary>
    private static readonly ImmutableHashSet<string> Guards =
        ImmutableHashSet.Create("isCameraTypeFree", "showsCharacter", "firstPersonActive", "isFirstPersonActive");

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        // Check can take apart an invocation or a member reference. A kind that is neither would
        // leave both of its casts null and fail at `member!`.
        context.RegisterOperationAction(Check, OperationKind.PropertyReference, OperationKind.FieldReference, OperationKind.Invocation);
    }

    private static void Check(OperationAnalysisContext context)
    {
        var call = context.Operation as IInvocationOperation;
        var member = context.Operation as IMemberReferenceOperation;
        ISymbol asked = call?.TargetMethod ?? member!.Member;
        // In `t.Rotation = x` the direction is given and not asked for, so it passes. A static
        // member has no instance, which IsPicture answers with false.
        bool isDirection = asked.ContainingType.Name == "Transform" && Directions.Contains(asked.Name) && !IsWritten(context.Operation)
            && IsPicture(call != null ? call.Instance : member!.Instance);
        // Name is only the last part of the namespace: Tarnwick.Game counts, Game.Menus does not.
        // The guard search walks the whole body and therefore comes last.
        if ((isDirection || (asked.Name == Eye && IsOfRig(asked))) && context.ContainingSymbol.ContainingNamespace.Name == "Game"
            && !IsAtHome(context.Operation) && !IsGuarded(context.Operation))
        {
            context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), context.Operation.Syntax.ToString()));
        }
    }

    /// <summary>Follows a value back to the player's camera, as far as one member shows it.</summary>
    private static bool IsPicture(IOperation? value) => value switch
    {
        IConditionalAccessInstanceOperation => IsPicture(Accessed(value)),
        IConditionalAccessOperation access => IsPicture(access.WhenNotNull),
        ICoalesceOperation either => IsPicture(either.Value) || IsPicture(either.WhenNull),
        IConditionalOperation either => IsPicture(either.WhenTrue) || IsPicture(either.WhenFalse),
        IConversionOperation same => IsPicture(same.Operand),
        ILocalReferenceOperation local => IsPicture(Origin(local)),
        IInvocationOperation { TargetMethod.Name: "OrNull" } alive => IsPicture(alive.Instance ?? alive.Arguments.FirstOrDefault()?.Value),
        IInvocationOperation { TargetMethod.Name: "getMainCamera" or "getCameraTransform" } rig => IsOfRig(rig.TargetMethod),
        IFieldReferenceOperation { Field.Name: "mainCamera" or Eye } rig => IsOfRig(rig.Field),
        IPropertyReferenceOperation { Property.Name: "Transform" } part => IsPicture(part.Instance),
        _ => false,
    };

    private static bool IsOfRig(ISymbol member) => member.ContainingType.Name == "playerCamera";

    /// <summary>What stands before the question mark.</summary>
    private static IOperation? Accessed(IOperation value)
    {
        // In `rig?.Transform.Forward` the climb goes from the open place before Transform through
        // Transform and Forward to the access that has them on its right, and gives `rig`. In
        // `a?.b?.c` the nearest such access wins, so `c` leads to `b`, and `b` to `a`.
        for (IOperation inner = value; inner.Parent is { } outer; inner = outer)
        {
            if (outer is IConditionalAccessOperation access && access.WhenNotNull == inner)
            {
                return access.Operation;
            }
        }

        return null;
    }

    /// <summary>
    /// Finds where a local got its value by searching the whole body for its declaration. Later
    /// assignments are not followed. A local without an initializer, or one from an out argument,
    /// gives null, which IsPicture turns into false.
    /// </summary>
    private static IOperation? Origin(ILocalReferenceOperation local)
    {
        foreach (IOperation part in Whole(local).Descendants())
        {
            switch (part)
            {
                case IVariableDeclaratorOperation named when Is(named.Symbol):
                    return named.GetVariableInitializer()?.Value;
                case IDeclarationPatternOperation found when Is(found.DeclaredSymbol):
                    return Matched(found);
                case IRecursivePatternOperation found when Is(found.DeclaredSymbol):
                    return Matched(found);
            }
        }

        return null;

        bool Is(ISymbol? other) => SymbolEqualityComparer.Default.Equals(other, local.Local);
    }

    /// <summary>In `rig is { mainCamera: { } eye }` it is the inner one.</summary>
    private static IOperation? Matched(IOperation pattern) => pattern.Parent switch
    {
        INegatedPatternOperation not => Matched(not),
        IIsPatternOperation asked => asked.Value,
        IPropertySubpatternOperation part => part.Member,
        _ => null,
    };

    /// <summary>
    /// A lambda has a parent too, so the root is that of the member around it, and a guard outside
    /// the lambda counts for what is inside.
    /// </summary>
    private static IOperation Whole(IOperation part)
    {
        while (part.Parent is { } outer)
        {
            part = outer;
        }

        return part;
    }

    private static bool IsGuarded(IOperation asked) => Whole(asked).Descendants().Any(static part =>
        Guards.Contains((part as IMemberReferenceOperation)?.Member.Name ?? (part as IInvocationOperation)?.TargetMethod.Name ?? ""));

    private static bool IsWritten(IOperation asked) => asked.Parent is IAssignmentOperation set && set.Target == asked;

    /// <summary>
    /// A whole folder name has to match, in the same case: src/camera/View.cs is exempt,
    /// src/cameras/View.cs is not.
    /// </summary>
    private static bool IsAtHome(IOperation asked) =>
        asked.Syntax.SyntaxTree.FilePath.Split(Path.DirectorySeparatorChar, Path.AltDirectorySeparatorChar).Contains(Home);
}
