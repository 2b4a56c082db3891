namespace Tarnwick.Game;

/// <summary>A floor as it was taken down.</summary>
internal sealed record surveyedFloor(float height, List<surveyedPart> parts);
