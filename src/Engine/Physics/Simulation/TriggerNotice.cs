namespace Tarnwick.Engine;

/// <summary>Two colliders, at least one of them a trigger, came together or parted.</summary>
/// <param name="IsForZones">They were together before, but one of them became solid: components were told, zones took no notice.</param>
internal readonly record struct TriggerNotice(Collider One, Collider Other, bool IsEnd, bool IsForZones = false);
