namespace Tarnwick.Game;

/// <summary>The buttons of the home screen.</summary>
public sealed class homeMenu : Component
{
    public void loadScene(int sceneNumber) => Scene.LoadLevel(sceneNumber);

    public void confirmExit() => Scene.Quit();
}
