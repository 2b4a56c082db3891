/*
 * Lets one listed panel at a time follow the driver's look. A press goes through take, which sets
 * selected, and the two flags then tell move whether the look shifts the panel or turns it.
 * remember must run before a reset, since it stores the places that resetInterfacePanelInfoPressed
 * puts back. Losing the unlocked cursor ends the hold.
 */
namespace Tarnwick.Game;

/// <summary>Parts of the panel that the driver can take, move and turn with the look, and put back.</summary>
public sealed class interfacePanels : ComponentPart<vehicleInterface>
{
    public bool useInterfacePanelInfoList;
    public List<interfacePanelInfo> interfacePanelInfoList = [];

    /// <summary>Units of the canvas for each unit of the look.</summary>
    public float movePanelSpeed = 2f;

    /// <summary>Degrees.</summary>
    public float rotatePanelSpeed = 2f;

    private interfacePanelInfo? selected;

    /// <summary>
    /// Both setters write the two flags together, so moving and rotating are never true at once.
    /// </summary>
    public bool movingPanel { get; private set; }

    public bool rotatingPanel { get; private set; }

    /// <summary>Takes the panel to move it, or lets go of what is taken.</summary>
    public void setMoveInterfacePanelPressed(Transform panelToCheck) => (movingPanel, rotatingPanel) = (take(panelToCheck), false);

    /// <summary>The same to turn it.</summary>
    public void setRotateInterfacePanelPressed(Transform panelToCheck) => (movingPanel, rotatingPanel) = (false, take(panelToCheck));

    /// <summary>
    /// Needs no taken panel, only one from the list; for others nothing happens.
    /// </summary>
    public void resetInterfacePanelInfoPressed(Transform panelToCheck)
    {
        if (find(panelToCheck) is { } panel)
        {
            panelToCheck.LocalPosition = panel.originalPosition;
            panelToCheck.LocalRotation = panel.originalRotation;
        }
    }

    internal void remember()
    {
        foreach (interfacePanelInfo panel in interfacePanelInfoList)
        {
            // An entry without a living transform gets zero and no rotation, so the loop can go
            // on.
            panel.originalPosition = panel.uiRectTransform.OrNull()?.LocalPosition ?? Vector3.Zero;
            panel.originalRotation = panel.uiRectTransform.OrNull()?.LocalRotation ?? Quaternion.Identity;
        }
    }

    internal void move()
    {
        // A missing HUDManager counts as a locked cursor too.
        if (Owner.HUDManager is not { cursorUnlocked: true })
        {
            // His hand has left it.
            selected = null;
        }

        // Without a living panel, or a driver with a playerInputManager, the look moves nothing.
        if (selected?.uiRectTransform.OrNull() is not { } panel
            || Owner.HUDManager?.boarding.driver.OrNull()?.Get<playerInputManager>() is not { } hand)
        {
            return;
        }

        Vector2 push = turningHand.lookRound(Scene, hand);
        if (movingPanel)
        {
            // At speed 2, a look of (3, -1) shifts the panel by (6, -2); its depth stays.
            panel.LocalPosition += new Vector3(push * movePanelSpeed, 0f);
        }
        else if (rotatingPanel)
        {
            // Looking up or down turns it about X, sideways about Y with the sign reversed: at
            // speed 2, (3, -1) gives -2 and -6 degrees.
            panel.LocalRotation *= Rotation.Euler(push.Y * rotatePanelSpeed, -push.X * rotatePanelSpeed, 0f);
        }
    }

    private bool take(Transform panel)
    {
        // Any press while something is held only lets go, even if it names another panel; taking
        // that one needs a second press.
        selected = selected == null && useInterfacePanelInfoList ? find(panel) : null;
        return selected != null;
    }

    private interfacePanelInfo? find(Transform panel) => interfacePanelInfoList.Find(info => info.uiRectTransform == panel);

    public sealed class interfacePanelInfo
    {
        public string Name = "";
        public Transform? uiRectTransform;

        [NotLevelData] public Vector3 originalPosition;
        [NotLevelData] public Quaternion originalRotation = Quaternion.Identity;
    }
}
