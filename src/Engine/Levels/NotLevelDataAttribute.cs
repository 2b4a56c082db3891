namespace Tarnwick.Engine;

/// <summary>A public field or property that only running code uses: levels can't set it and copies don't take it over.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotLevelDataAttribute : Attribute;
