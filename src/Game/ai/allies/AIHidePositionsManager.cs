using System.Globalization;

namespace Tarnwick.Game;

/// <summary>Where the player's allies can hide in this level.</summary>
public sealed class AIHidePositionsManager : Component
{
    public List<Transform> hidePositionList = [];

    /// <summary>For level tools: one more, a metre beyond the last.</summary>
    public void addNewWayPoint()
    {
        Transform? last = hidePositionList.Count > 0 ? hidePositionList[^1].OrNull() : null;
        Transform place = Scene.Create((hidePositionList.Count + 1).ToString(CultureInfo.InvariantCulture), Transform).Transform;
        place.Position = last == null ? Transform.Position : last.Position + last.Forward;
        hidePositionList.Add(place);
    }
}
