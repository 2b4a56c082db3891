namespace Tarnwick.Game;

/// <summary>The buttons of the home screen.</summary>
[Outline("not built yet")]
public sealed class homeMenu : Component
{
    public void loadScene(int sceneNumber) { }

    public void confirmExit() => Scene.Quit();
}
