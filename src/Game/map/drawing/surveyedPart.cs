namespace Tarnwick.Game;

/// <summary>A room or an open country as it was taken down, with what is printed on it.</summary>
internal sealed record surveyedPart(List<Vector2> outline, List<mapDetail> details);
