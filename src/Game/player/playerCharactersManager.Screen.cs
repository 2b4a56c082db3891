namespace Tarnwick.Game;

/// <summary>Sharing the screen between the players.</summary>
public sealed partial class playerCharactersManager
{
    /// <summary>The layout to apply, by name.</summary>
    public string cameraStateNameToUse { get; set; } = "1 Player";
    public List<cameraStates> cameraStatesList = [];

    /// <summary>The size for which each player's HUD is made: with one player, and with more.</summary>
    public Vector2 regularReferenceResolution = new(1280f, 720f);
    public Vector2 splitReferenceResolution = new(2560f, 1440f);

    public string[] cameraStatesListString { get; private set; } = [];

    public cameraStates? getCameraStateByName(string stateName) => cameraStatesList.Find(state => state.Name == stateName);

    public void getCameraStateListString() => cameraStatesListString = [.. cameraStatesList.Select(state => state.Name)];

    /// <summary>Gives each player its part of the screen, as the chosen layout has it.</summary>
    public void setCameraConfiguration()
    {
        cameraStates? layout = getCameraStateByName(cameraStateNameToUse);
        for (int i = 0; i < playerList.Count; i++)
        {
            if (layout == null || layout.cameraInfoList.Count < currentNumberOfPlayers || i >= layout.cameraInfoList.Count)
            {
                Print($"WARNING: Camera state called {cameraStateNameToUse} doesn't assign");
                continue;
            }

            cameraInfo place = layout.cameraInfoList[i];
            var part = new Rectangle(place.newX, place.newY, place.newW, place.newH);
            foreach (Camera camera in playerList[i].playerCameraManager.OrNull()?.cameraList ?? [])
            {
                camera.Viewport = part;
            }

            if (playerList[i].pauseManager.IsAlive())
            {
                fitHud(playerList[i].pauseManager!, part);
            }
        }
    }

    /// <summary>Alone, a player's HUD covers the screen; among others each has a camera that draws it into the player's part.</summary>
    private void fitHud(menuPause hud, Rectangle part)
    {
        bool isShared = currentNumberOfPlayers > 1;
        Camera? camera = hud.mainCanvasCamera.OrNull();
        if (camera != null)
        {
            camera.Viewport = part;
            camera.Object.SetActive(isShared);
        }

        if (hud.mainCanvasScaler.OrNull() is { } scaler)
        {
            scaler.ReferenceSize = isShared ? splitReferenceResolution : regularReferenceResolution;
        }

        if (hud.mainCanvas.OrNull() is { } canvas)
        {
            canvas.Camera = camera;
            canvas.Mode = isShared ? CanvasMode.Camera : CanvasMode.Overlay;
        }
    }

    /// <summary>A way to share the screen.</summary>
    public sealed class cameraStates
    {
        public string Name = "";
        public int numberfOfPlayers;

        /// <summary>One for each player, in their order.</summary>
        public List<cameraInfo> cameraInfoList = [];
    }

    /// <summary>A part of the screen: left, bottom, width and height, each 0..1.</summary>
    public sealed class cameraInfo
    {
        public float newX;
        public float newY;
        public float newW;
        public float newH;
    }
}
