namespace Tarnwick.Game;

/// <summary>Switches an object on and off.</summary>
public sealed class setGameObjectActiveState : Component
{
    public bool setInitialState;
    public bool initialState;

    /// <summary>Left out, it is this object.</summary>
    public SceneObject? objectToActive;

    /// <summary>Whoever switched it.</summary>
    public bool objectActive => target.IsActiveSelf;

    private SceneObject target => objectToActive.OrNull() ?? Object;

    public void setActiveState(bool state) => target.SetActive(state);

    /// <summary>A loaded game is told how it stood, and not how often it was switched.</summary>
    [ActsOnce]
    public void changeActiveState() => target.SendForLevel("setActive", !objectActive, Object);

    protected override void OnCreate()
    {
        if (setInitialState)
        {
            setActiveState(initialState);
        }
    }
}
