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
                ?.setOutlineState(true, deviceFoundShader, shaderOutlineWidth, shaderOutlineColor, Owner.playerControllerManager);
        }
    }

    /// <summary>What the hands could still take keeps its line.</summary>
    public void checkIfSetOriginalShaderToPreviousDeviceFound(SceneObject objectToCheck)
    {
        if (useDeviceFoundShader)
        {
            if (find(objectToCheck) is { } outlined && Owner.grabObjectsManager?.finder.isOutlining(outlined) != true)
            {
                outlined.setOutlineState(false, null, 0f, Colour.White, Owner.playerControllerManager);
            }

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

    /// <summary>Then the line belongs to the use key.</summary>
    internal bool isOutlining(outlineObjectSystem thing) =>
        currentDeviceToUseFound.OrNull() is { } device && find(device)?.keeper == thing.keeper;

    private static outlineObjectSystem? find(SceneObject device) => !device.IsAlive() ? null
        : device.Get<outlineObjectSystem>() ?? device.GetInParents<pickUpObject>()?.Get<outlineObjectSystem>();
}
