namespace Tarnwick.Game;

public sealed partial class menuPause
{
    /// <summary>A page of the pause menu.</summary>
    public sealed class submenuInfo
    {
        public string Name = "";
        public SceneObject? menuGameObject;

        /// <summary>For a page that all players have in common, see <see cref="pauseState.openCommonPage"/>.</summary>
        public SceneEvent eventOnOpen = new();
        public bool useEventOnClose;
        [SwitchedBy(nameof(useEventOnClose))] public SceneEvent menuEvent = new();
    }

    /// <summary>A menu that opens during the game.</summary>
    public sealed class ingameMenuInfo
    {
        public string Name = "";
        public bool menuOpened;
        public SceneEvent closeMenuEvent = new();
    }

    /// <summary>A menu that "next" and "previous" lead to.</summary>
    public sealed class playerMenuInfo
    {
        public string Name = "";
        public SceneEvent currentMenuEvent = new();
    }
}
