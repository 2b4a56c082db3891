namespace Tarnwick.Desktop;

/// <summary>A drawn character: where its mask lies, and the box it fills, counted from the pen and the top of the line.</summary>
internal readonly record struct Letter(MaskPlace Mask, float Left, float Top, float Width, float Height);
