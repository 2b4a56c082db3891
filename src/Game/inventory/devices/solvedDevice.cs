namespace Tarnwick.Game;

/// <summary>What happens when a device has everything that it needs.</summary>
public sealed class solvedDevice : ComponentPart<useInventoryObject>
{
    /// <summary>Added to the last message.</summary>
    public string objectUsedMessage = "";

    /// <summary>Hands over who gave the last of it.</summary>
    public SceneEvent<SceneObject?> unlockFunctionCall = new();
    public bool enableObjectWhenActivate;
    public SceneObject? objectToEnable;
    public bool useAnimation;
    public ClipPlayer? objectWithAnimation;
    public string animationName = "";

    internal void happen()
    {
        unlockFunctionCall.Raise(Owner.playerInventoryManager.OrNull()?.Object);
        if (useAnimation)
        {
            objectWithAnimation.OrNull()?.Play(animationName);
        }

        if (enableObjectWhenActivate)
        {
            objectToEnable.OrNull()?.SetActive(true);
        }
    }
}
