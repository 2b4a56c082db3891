namespace Tarnwick.Engine;

/// <summary>A part of a text that stands in one line, and its width in pixels.</summary>
internal readonly record struct TextLine(int Start, int Length, float Width);
