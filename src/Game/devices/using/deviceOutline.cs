namespace Tarnwick.Game;

/// <summary>The line around the thing that the use key would use.</summary>
public sealed class deviceOutline : ComponentPart<usingDevicesSystem>
{
    public bool useDeviceFoundShader;
    public Shader? deviceFoundShader;
    public float shaderOutlineWidth;
    public Colour shaderOutlineColor;

    private bool isIdle = true;

    public SceneObject? currentDeviceToUseFound { get; private set; }

    public bool isCurrentDeviceToUseFound(SceneObject objectToCheck) => currentDeviceToUseFound != null && currentDeviceToUseFound == objectToCheck;

    public void checkIfSetNewShaderToDeviceFound(SceneObject objectToCheck)
    {
        if (useDeviceFoundShader)
        {
            currentDeviceToUseFound = objectToCheck;
            find(objectToCheck)?.setOutlineState(true, deviceFoundShader, shaderOutlineWidth, shaderOutlineColor, Owner.playerControllerManager);
        }
    }

    public void checkIfSetOriginalShaderToPreviousDeviceFound(SceneObject objectToCheck)
    {
        if (useDeviceFoundShader)
        {
            find(objectToCheck)?.setOutlineState(false, null, 0f, Colour.White, Owner.playerControllerManager);
            currentDeviceToUseFound = null;
        }
    }

    /// <summary>Nothing has the line for whoever is dead, busy, or using something already.</summary>
    internal void follow()
    {
        bool wasIdle = isIdle;
        isIdle = !Owner.isDown && Owner.use.takesKey && !(Owner.playerControllerManager?.usingDevice ?? false);
        if (!isIdle && currentDeviceToUseFound.IsAlive())
        {
            checkIfSetOriginalShaderToPreviousDeviceFound(currentDeviceToUseFound);
        }
        else if (isIdle && !wasIdle && Owner.choice.objectToUse.OrNull() is { } device)
        {
            checkIfSetNewShaderToDeviceFound(device);
        }
    }

    /// <summary>Whoever stands at a broad thing may see its side only, most of all in half a picture.</summary>
    internal bool isSeenBy(Camera camera) => currentDeviceToUseFound.OrNull() is { } device && find(device)?.isSeenBy(camera) == true;

    private static outlineObjectSystem? find(SceneObject device) => !device.IsAlive() ? null
        : device.Get<outlineObjectSystem>() ?? device.GetInParents<pickUpObject>()?.Get<outlineObjectSystem>();
}
