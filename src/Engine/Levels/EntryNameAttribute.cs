namespace Tarnwick.Engine;

/// <summary>
/// By this text a level finds an entry of a list that it changes, as in <c>"powersList": { "Bolt": { "powerEnabled": true } }</c>. Only
/// records without a field called <c>name</c> need it.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EntryNameAttribute : Attribute;
