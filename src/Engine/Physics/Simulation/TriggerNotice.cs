namespace Tarnwick.Engine;

/// <summary>Two colliders, at least one of them a trigger, came together or parted.</summary>
internal readonly record struct TriggerNotice(Collider One, Collider Other, bool IsEnd);
