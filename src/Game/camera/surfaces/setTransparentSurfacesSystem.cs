namespace Tarnwick.Game;

/// <summary>The scene's see-through surfaces. Each stays so while any player needs it, and fades back afterwards.</summary>
public sealed class setTransparentSurfacesSystem : Component
{
    /// <summary>Opacity a second.</summary>
    public float alphaBlendSpeed = 5f;
    public float alphaTransparency = 0.2f;

    /// <summary>Those that are see-through, and those on their way back.</summary>
    [NotLevelData]
    public List<surfaceInfo> surfaceInfoList { get; } = [];

    public bool listContainsSurface(SceneObject surface) => find(surface) != null;

    public void addNewSurface(SceneObject surface)
    {
        if (!listContainsSurface(surface))
        {
            var info = new surfaceInfo(surface);
            surface.GetInChildren(info.rendererParts);
            surfaceInfoList.Add(info);
        }
    }

    public void addPlayerIDToSurface(int playerID, SceneObject surface)
    {
        if (find(surface) is { } info && !info.playerIDs.Contains(playerID))
        {
            info.playerIDs.Add(playerID);
        }
    }

    public void removePlayerIDToSurface(int playerID, SceneObject surface) => find(surface)?.playerIDs.Remove(playerID);

    protected override void OnFrame()
    {
        for (int i = surfaceInfoList.Count - 1; i >= 0; i--)
        {
            surfaceInfo info = surfaceInfoList[i];
            float goal = info.playerIDs.Count > 0 ? alphaTransparency : 1f;
            info.alpha = Maths.MoveTowards(info.alpha, goal, Time.Delta * alphaBlendSpeed);
            show(info);
            if (!info.surfaceGameObject.IsAlive() || (info.alpha == goal && info.playerIDs.Count == 0))
            {
                surfaceInfoList.RemoveAt(i);
            }
        }
    }

    /// <summary>Nothing stays see-through when nobody looks after it.</summary>
    protected override void OnDisable()
    {
        foreach (Renderer part in surfaceInfoList.SelectMany(static info => info.rendererParts).Where(static part => part.IsAlive()))
        {
            part.OpacityInTheWay = 1f;
        }

        surfaceInfoList.Clear();
    }

    /// <summary>What hangs on a wall may be seen through by itself, too: it is as clear as the clearer of both.</summary>
    private void show(surfaceInfo info)
    {
        foreach (Renderer part in info.rendererParts)
        {
            if (!part.IsAlive())
            {
                continue;
            }

            float least = info.alpha;
            foreach (surfaceInfo other in surfaceInfoList)
            {
                least = other.alpha < least && other.rendererParts.Contains(part) ? other.alpha : least;
            }

            part.OpacityInTheWay = least;
        }
    }

    private surfaceInfo? find(SceneObject surface)
    {
        foreach (surfaceInfo info in surfaceInfoList)
        {
            if (info.surfaceGameObject == surface)
            {
                return info;
            }
        }

        return null;
    }

    public sealed class surfaceInfo(SceneObject surface)
    {
        public SceneObject surfaceGameObject = surface;
        public List<Renderer> rendererParts = [];

        /// <summary>The players who look through it.</summary>
        public List<int> playerIDs = [];
        public float alpha = 1f;

        public int numberOfPlayersFound => playerIDs.Count;
    }
}
