namespace Tarnwick.Game;

/// <summary>The kinds of surfaces in a level, and what hits do to each.</summary>
[Outline("sounds, scorch marks and particles of impacts")]
public sealed class decalManager : Component
{
    public List<impactInfo> impactListInfo = [];

    /// <summary>Whether something that falls on it can be heard.</summary>
    public bool surfaceUseNoise(int surfaceIndex) =>
        surfaceIndex >= 0 && surfaceIndex < impactListInfo.Count && impactListInfo[surfaceIndex].useNoise;

    public sealed class impactInfo
    {
        public string name = "";
        public bool useNoise = true;
    }
}
