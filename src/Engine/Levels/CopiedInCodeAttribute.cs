namespace Tarnwick.Engine;

/// <summary>
/// A property whose value can't simply be read and written to make a copy, since it follows from others until it is set.
/// Its component takes it over in <see cref="Component.OnCopied"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
internal sealed class CopiedInCodeAttribute : Attribute;
