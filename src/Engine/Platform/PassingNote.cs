namespace Tarnwick.Engine;

/// <summary>Removes its object after so many real seconds.</summary>
internal sealed class PassingNote : Component
{
    public float Seconds { get; set; }

    protected internal override void OnFrame()
    {
        Seconds -= Scene.Interface.FrameSeconds;
        if (Seconds <= 0f)
        {
            Object.Destroy();
        }
    }
}
