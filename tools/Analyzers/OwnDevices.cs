/*
 * Warns when a class that knows a player reads the shared input or the shared main camera.
 * Initialize registers property references and calls, and Check uses owner and name to choose the
 * advice, or null where there is nothing to say. Then come the exemptions: code in the owning
 * class itself, the right side of `??`, the input folder, and classes in which KnowsPlayer finds
 * no player.
 */
using System.Collections.Generic;
using System.Collections.Immutable;
using System.IO;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Tarnwick.Analyzers;

/// <summary>
/// Refuses *the* mouse, *the* keyboard and *the* camera where a player is known: two at one machine would press each other's buttons. After
/// `??` they are welcome, for that is where nobody is.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class OwnDevices : DiagnosticAnalyzer
{
    /// <summary>Here devices are told apart.</summary>
    private const string Home = "input";

    private static readonly DiagnosticDescriptor Rule = new(
        "TARNWICK4",
        "Each player has his own eyes and hands",
        "'{0}' belongs to whoever comes first: ask the player, {1}",
        "Correctness",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    /// <summary>
    /// The static sets are only read once they are built, which lets callbacks on several threads
    /// share them.
    /// </summary>
    private static readonly HashSet<string> Hands = new()
    {
        "MousePosition", "MouseMovement", "MouseWheel", "MouseTouch", "Touches",
        "PressedKeys", "IsHeld", "WentDown", "WentUp", "WasTyped", "Axis", "RawAxis",
    };

    private static readonly HashSet<string> Players = new() { "playerInputManager", "playerController", "playerCamera", "menuPause" };

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterOperationAction(
            static asked => Check(asked, ((IPropertyReferenceOperation)asked.Operation).Property), OperationKind.PropertyReference);
        context.RegisterOperationAction(
            static asked => Check(asked, ((IInvocationOperation)asked.Operation).TargetMethod), OperationKind.Invocation);
    }

    private static void Check(OperationAnalysisContext context, ISymbol asked)
    {
        string owner = asked.ContainingType.Name;
        string? instead = owner == "InputState" && Hands.Contains(asked.Name) ? "his playerInputManager"
            : (owner, asked.Name) is ("RenderingWorld", "MainCamera") or ("gameManager", "mainCamera") or ("gameManager", "getMainCamera")
                ? "his playerCamera"
            : null;
        // The owner may use its own members. KnowsPlayer stands last because it goes through the
        // members of the type and its base types.
        if (instead != null && context.ContainingSymbol.ContainingNamespace.Name == "Game"
            && context.ContainingSymbol.ContainingType?.Name != owner
            && !IsFallback(context.Operation) && !IsAtHome(context.Operation) && KnowsPlayer(context.ContainingSymbol.ContainingType))
        {
            context.ReportDiagnostic(
                Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), context.Operation.Syntax.ToString(), instead));
        }
    }

    private static bool IsFallback(IOperation asked)
    {
        // Depth does not matter: in `mine ?? Find(InputState.Axis(0))` the climb passes the
        // argument and the call before it meets `??`. From the left side it meets the same
        // operation, but not as WhenNull, and climbs on.
        for (IOperation inner = asked; inner.Parent is { } outer; inner = outer)
        {
            if (outer is ICoalesceOperation either && either.WhenNull == inner)
            {
                return true;
            }
        }

        return false;
    }

    private static bool IsAtHome(IOperation asked) =>
        asked.Syntax.SyntaxTree.FilePath.Split(Path.DirectorySeparatorChar, Path.AltDirectorySeparatorChar).Contains(Home);

    /// <summary>A part knows whom its component knows.</summary>
    private static bool KnowsPlayer(INamedTypeSymbol? type)
    {
        // For `Legs : ComponentPart<Walker>` with a playerCamera field in Walker, the loop finds
        // nothing in Legs, reaches ComponentPart and asks the same of Walker. No type at all, or a
        // type argument that is itself a type parameter, ends in false.
        for (; type != null; type = type.BaseType)
        {
            if (Players.Contains(type.Name) || type.GetMembers().Any(static member => Players.Contains(TypeOf(member)?.Name ?? ""))
                || (type.Name == "ComponentPart" && type.TypeArguments.Length == 1
                    && KnowsPlayer(type.TypeArguments[0] as INamedTypeSymbol)))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// Only fields and properties tell whom a class knows. A playerCamera that appears just as a
    /// parameter or result of a method gives null and does not count.
    /// </summary>
    private static ITypeSymbol? TypeOf(ISymbol member) => member switch
    {
        IFieldSymbol field => field.Type,
        IPropertySymbol property => property.Type,
        _ => null,
    };
}
