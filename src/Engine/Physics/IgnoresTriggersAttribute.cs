namespace Tarnwick.Engine;

/// <summary>
/// This component's trigger wants to meet solid things only, not other triggers. Worth saying where many of them are about: the senses of
/// a crowd overlap by the thousand.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class IgnoresTriggersAttribute : Attribute;
