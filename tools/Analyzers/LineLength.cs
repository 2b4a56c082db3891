/*
 * Warns of lines longer than the limit set for their file, unless a string reaches up to that
 * limit. Initialize reads the limit for each syntax tree, Check measures the lines, and IsText
 * judges the token near the limit.
 */
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Text;

namespace Tarnwick.Analyzers;

/// <summary>
/// Refuses lines that are longer than `max_line_length` of the .editorconfig. Words that players or authors read stay in one piece.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LineLength : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "TARNWICK5",
        "Lines can be read at a glance",
        "This line has {0} characters, and {1} are enough: give a part of it a name, or begin a new line",
        "Layout",
        DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    /// <summary>A text may end with its line: with a quote, brackets and a semicolon.</summary>
    private const int Closing = 4;

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterSyntaxTreeAction(static asked =>
        {
            AnalyzerConfigOptions options = asked.Options.AnalyzerConfigOptionsProvider.GetOptions(asked.Tree);
            // A file without the setting, or with a word such as `off` in it, is not checked.
            if (options.TryGetValue("max_line_length", out string? written) && int.TryParse(written, out int most))
            {
                Check(asked, most);
            }
        });
    }

    private static void Check(SyntaxTreeAnalysisContext context, int most)
    {
        foreach (TextLine line in context.Tree.GetText(context.CancellationToken).Lines)
        {
            // The line break is not part of this length, and a tab counts as one character.
            int length = line.End - line.Start;
            // With a limit of 140 the token at offset 136 decides, so a string may close within
            // the last four characters. The length is tested first, which spares short lines the
            // search for a token.
            if (length > most && !IsText(context.Tree.GetRoot(context.CancellationToken).FindToken(line.Start + most - Closing)))
            {
                context.ReportDiagnostic(Diagnostic.Create(Rule, Location.Create(context.Tree, line.Span), length, most));
            }
        }
    }

    /// <summary>
    /// A plain string is one token directly below its literal, while an interpolated one has many,
    /// some deep within its braces, so all ancestors are searched.
    /// </summary>
    private static bool IsText(SyntaxToken token) => token.Parent.IsKind(SyntaxKind.StringLiteralExpression)
        || token.Parent?.AncestorsAndSelf().Any(static node => node is InterpolatedStringExpressionSyntax) == true;
}
