/*
 * Keeps one target outlined at a time and switches and places the screen icon. Searching and
 * switching hand each newly chosen object to checkTargetToLookShader, which remembers its outline
 * system so that the next call can end it. The icon works apart from this, under its own switch.
 */
namespace Tarnwick.Game;

/// <summary>Shows which target the view looks at: a line around it, and an icon on the screen.</summary>
public sealed class targetOutline : ComponentPart<playerCamera>
{
    public bool useObjectToGrabFoundShader;
    public Shader? objectToGrabFoundShader;
    public float shaderOutlineWidth;
    public Colour shaderOutlineColor = Colour.White;
    public bool useLookTargetIcon;
    public Element? lookAtTargetIcon;

    private outlineObjectSystem? currentOutlineObjectSystem;

    /// <summary>The next targets are parts of the one that is outlined.</summary>
    internal bool pauseOutlineShaderChecking { get; set; }

    public void checkTargetToLookShader(SceneObject? newObjectFound)
    {
        // While paused, the present outline stays as it is instead of being cleared.
        if (pauseOutlineShaderChecking || !useObjectToGrabFoundShader)
        {
            return;
        }

        // Ends the old outline before its only reference here is overwritten. Null, or an object
        // without an outline system, thus leaves nothing outlined.
        currentOutlineObjectSystem.OrNull()?.endOutline(this);
        currentOutlineObjectSystem = newObjectFound.OrNull()?.GetInChildren<outlineObjectSystem>();
        currentOutlineObjectSystem.OrNull()?.outline(
            this, Owner.playerControllerManager, objectToGrabFoundShader, shaderOutlineWidth, shaderOutlineColor);
    }

    internal void showIcon(bool state)
    {
        if (useLookTargetIcon)
        {
            lookAtTargetIcon.OrNull()?.Object.SetActive(state);
        }
    }

    internal void placeIcon(Vector3 target)
    {
        // A target out of sight leaves the icon at its last place; it is not hidden here.
        if (useLookTargetIcon && lookAtTargetIcon.IsAlive() && Owner.mainCamera!.Sees(target))
        {
            lookAtTargetIcon.Offset = Owner.cursor.getIconPosition(target);
        }
    }
}
