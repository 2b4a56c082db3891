namespace Tarnwick.Game;

/// <summary>Gives names to powers and abilities of any kind. What a name switches on and off, its events say.</summary>
public sealed class powersAndAbilitiesSystem : Component
{
    public List<powerInfo> powerInfoList = [];

    /// <summary>Raises the event of every entry with this name.</summary>
    public void enableGeneralPower(string powerName)
    {
        foreach (powerInfo power in powerInfoList)
        {
            if (power.Name == powerName)
            {
                power.eventToEnable.Raise();
            }
        }
    }

    public void disableGeneralPower(string powerName)
    {
        foreach (powerInfo power in powerInfoList)
        {
            if (power.Name == powerName)
            {
                power.eventToDisable.Raise();
            }
        }
    }

    public sealed class powerInfo
    {
        public string Name = "";
        public SceneEvent eventToEnable = new();
        public SceneEvent eventToDisable = new();
    }
}
