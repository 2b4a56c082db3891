namespace Tarnwick.Engine;

/// <summary>What a camera finds where it draws nothing.</summary>
public enum CameraBackground
{
    Sky,

    /// <summary><see cref="Camera.BackgroundColour"/>.</summary>
    Colour,

    /// <summary>The finished picture of the cameras before it: what this one draws is never hidden by their scene.</summary>
    Picture,
}
