namespace Tarnwick.Desktop;

/// <summary>The triangles of one resting renderer within a merged mesh.</summary>
internal sealed class SceneryPart;
