namespace Tarnwick.Engine;

/// <summary>
/// The one value that mostly says it all: a level may write it alone, without name and braces, as in <c>"Text": "Play"</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class MainValueAttribute : Attribute;
