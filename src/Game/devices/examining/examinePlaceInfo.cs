namespace Tarnwick.Game;

/// <summary>A place on an object that players press while they have it before their eyes.</summary>
public sealed class examinePlaceInfo
{
    public string Name = "";

    /// <summary>A part of the object with a collider, or a button on its canvas.</summary>
    public Transform? examinePlaceTransform;
    public bool showMessageOnPress;
    public string messageOnPress = "";
    public float messageDuration;
    public bool useEventOnPress;
    public SceneEvent eventOnPress = new();

    /// <summary>Together with <see cref="useEventOnPress"/>.</summary>
    public bool sendPlayerOnEvent;
    public SceneEvent<SceneObject> eventToSendPlayer = new();

    /// <summary>The player puts the object back.</summary>
    public bool stopUseObjectOnPress;

    /// <summary>The object can't be used any more.</summary>
    public bool disableObjectInteractionOnPress;

    /// <summary>Then it has no prompt either.</summary>
    public bool removeObjectFromDevicesList;

    /// <summary>The use key works again, or not until another place allows it.</summary>
    public bool resumePlayerInteractionButtonOnPress;
    public bool pausePlayerInteractionButtonOnPress;

    /// <summary>The place works once.</summary>
    public bool disableElementPlaceAfterPress;
    [NotLevelData] public bool elementPlaceDisabled;
    public bool useSoundOnPress;
    public AudioClip? soundOnPress;
}
