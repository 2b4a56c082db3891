using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>Takes one picture with the camera beside it, saves it and ends the game.</summary>
public sealed class photographer : Component
{
    protected internal override void OnStart()
    {
        Scene.Folder.Write("photo.png", Get<Camera>()!.TakePicture(300, 200).Encode());
        Scene.Quit();
    }
}
