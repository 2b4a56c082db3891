namespace Tarnwick.Engine;

/// <summary>
/// The build writes this record an operation <c>copyFields</c>, which takes over all fields of another, those of its base classes too. What
/// a field leads to is shared, not copied.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CopiesFieldsAttribute : Attribute;
