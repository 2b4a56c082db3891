namespace Tarnwick.Engine;

/// <summary>
/// A stretch of time in seconds during which a foot bears on the ground; over the seam of a loop it ends after the clip's length.
/// </summary>
public readonly record struct FootContact(float From, float To);
