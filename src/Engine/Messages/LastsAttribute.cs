namespace Tarnwick.Engine;

/// <summary>
/// An operation that sets how things stand from now on. Whatever event calls it by name, a loaded game calls it again, in its turn: the
/// event itself needs no memory. Setting a plain property lasts, too, and needs no mark.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class LastsAttribute : Attribute;
