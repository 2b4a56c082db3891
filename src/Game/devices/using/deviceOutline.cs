namespace Tarnwick.Game;

/// <summary>The line around the thing that the use key would use.</summary>
public sealed class deviceOutline : ComponentPart<usingDevicesSystem>
{
    public bool useDeviceFoundShader;
    public Shader? deviceFoundShader;
    public float shaderOutlineWidth;
    public Colour shaderOutlineColor;

    private bool isOffered;

    [BeginsAnew("what was last in reach")] public SceneObject? currentDeviceToUseFound { get; private set; }

    public bool isCurrentDeviceToUseFound(SceneObject objectToCheck) =>
        currentDeviceToUseFound != null && currentDeviceToUseFound == objectToCheck;

    public void checkIfSetNewShaderToDeviceFound(SceneObject objectToCheck)
    {
        if (useDeviceFoundShader)
        {
            currentDeviceToUseFound = objectToCheck;
            find(objectToCheck)
                ?.outline(this, Owner.playerControllerManager, deviceFoundShader, shaderOutlineWidth, shaderOutlineColor);
        }
    }

    public void checkIfSetOriginalShaderToPreviousDeviceFound(SceneObject objectToCheck)
    {
        if (useDeviceFoundShader)
        {
            find(objectToCheck)?.endOutline(this);
            currentDeviceToUseFound = null;
        }
    }

    /// <summary>
    /// Nothing has the line for whoever is dead, busy, or using something already, nor what a friend uses. Seen from as near as a device
    /// shows itself, it would be a thick frame: it waits until the picture is back.
    /// </summary>
    internal void follow()
    {
        SceneObject? device = Owner.choice.objectToUse.OrNull();
        bool wasOffered = isOffered;
        isOffered = device != null && !Owner.isDown && Owner.use.takesKey && !Owner.choice.isTaken(device)
            && Owner.playerControllerManager is not { usingDevice: true } && device.Get<moveCameraToDevice>() is not { movingCamera: true };
        if (!isOffered && currentDeviceToUseFound.IsAlive())
        {
            checkIfSetOriginalShaderToPreviousDeviceFound(currentDeviceToUseFound);
        }
        else if (isOffered && !wasOffered)
        {
            checkIfSetNewShaderToDeviceFound(device!);
        }
    }

    /// <summary>What can be seen of a thing, which may only be the place where hands use it.</summary>
    internal static SceneObject findBody(SceneObject device) => find(device)?.getMeshParent() ?? device;

    private static outlineObjectSystem? find(SceneObject device) => !device.IsAlive() ? null
        : device.Get<outlineObjectSystem>() ?? device.GetInParents<pickUpObject>()?.Get<outlineObjectSystem>();
}
