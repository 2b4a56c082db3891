namespace Tarnwick.Game;

/// <summary>While the player looks at a thing close up, nothing else can be chosen.</summary>
public sealed class deviceExamination : ComponentPart<usingDevicesSystem>
{
    /// <summary>Draws only what is held before the eyes, over everything else.</summary>
    public Camera? examinateDevicesCamera;

    public bool examiningObject { get; private set; }

    public void setExamineteDevicesCameraState(bool state)
    {
        // In a dark room one would see nothing of it.
        examinateDevicesCamera.OrNull()?.Get<Light>()?.Enabled = state;
        examinateDevicesCamera.OrNull()?.Enabled = state;
        examiningObject = state;
    }

    public Camera? getExaminateDevicesCamera() => examinateDevicesCamera.OrNull();

    public bool isExaminingObject() => examiningObject;

    /// <summary>What only the examine camera draws isn't in the player's picture twice.</summary>
    internal void start()
    {
        if (examinateDevicesCamera.IsAlive() && Owner.view is { } main)
        {
            main.Layers = ~(~main.Layers | examinateDevicesCamera.Layers);
        }
    }
}
