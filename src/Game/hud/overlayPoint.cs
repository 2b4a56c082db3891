namespace Tarnwick.Game;

/// <summary>Where a point of the world stands on a player's screen: for bars, numbers and markers that follow things.</summary>
public readonly struct overlayPoint
{
    /// <summary>
    /// From the middle of the canvas, in its units. For what lies behind the camera it still leads to the side on which the thing is.
    /// </summary>
    public Vector2 Offset { get; private init; }

    public bool IsInFront { get; private init; }

    /// <summary>In front of the camera and within the picture.</summary>
    public bool IsOnScreen { get; private init; }

    public static overlayPoint Of(Vector3 world, Camera camera, Vector2 canvasSize)
    {
        Vector3 place = camera.ToViewport(world);
        Vector2 fromMiddle = new Vector2(place.X - 0.5f, place.Y - 0.5f) * canvasSize;
        bool isInFront = place.Z > 0f;
        return new overlayPoint
        {
            Offset = isInFront ? fromMiddle : -fromMiddle,
            IsInFront = isInFront,
            IsOnScreen = isInFront && place.X is > 0f and < 1f && place.Y is > 0f and < 1f,
        };
    }
}
