namespace Tarnwick.Desktop;

/// <summary>Where the triangles of a resting renderer stand within a merged mesh.</summary>
internal readonly record struct SceneryPart(SceneryBlock Block, int FirstEntry, int Entries);
