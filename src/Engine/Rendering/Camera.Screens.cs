namespace Tarnwick.Engine;

/// <summary>Pictures for <see cref="CameraScreen"/>: drawn only when one of them is seen and due for another.</summary>
public sealed partial class Camera
{
    private int screens;

    /// <summary>Made for its screens: without them, nobody sees it.</summary>
    private Texture? screenPicture;
    private bool isWanted;
    private double lastPicture = double.NegativeInfinity;

    /// <summary>How many pictures its screens got so far.</summary>
    internal int PictureCount { get; private set; }

    /// <summary>The picture that all screens of this camera share, as fine as the finest of them.</summary>
    internal Texture Serve(int width, int height)
    {
        screens++;
        Target ??= screenPicture = new Texture(width, height) { Name = $"view of {Name}" };
        Target.Grow(width, height);
        return Target;
    }

    internal void StopServing() => screens--;

    /// <summary>A screen is seen and shows so many pictures a second; 0 for one in each frame.</summary>
    internal void AskForPicture(float rate) =>
        isWanted |= rate <= 0f || Scene.Time.Elapsed - lastPicture >= (1.0 / rate) - 1e-4;

    /// <summary>Whether to draw into the target in this frame. Counts as done.</summary>
    internal bool TakePictureTurn()
    {
        if (screens <= 0)
        {
            return Target != screenPicture;
        }

        if (!isWanted)
        {
            return false;
        }

        isWanted = false;
        lastPicture = Scene.Time.Elapsed;
        PictureCount++;
        return true;
    }
}
