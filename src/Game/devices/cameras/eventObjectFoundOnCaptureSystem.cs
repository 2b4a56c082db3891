namespace Tarnwick.Game;

/// <summary>Something happens when somebody takes a photo of it.</summary>
public sealed class eventObjectFoundOnCaptureSystem : Component
{
    public SceneEvent eventToCallOnCapture = new();

    public void callEventOnCapture() => eventToCallOnCapture.Raise();
}
