/*
 * Shows one thing large, through the preview's camera, on a page that replaces the slots.
 * `examineCurrentObject` opens the page for the selected slot; `examineCurrentPickupObject` first
 * opens the menu and selects an entry for a thing in the world. Two routines bring the model in,
 * one moving and one turning it. Leaving returns to the slots, or closes the whole menu if the
 * thing was not in them. `end` clears up in either case and also runs whenever the menu opens or
 * closes.
 */
namespace Tarnwick.Game;

/// <summary>A closer look at the selected thing, or at one that lies in the world before the player takes it.</summary>
[ActsOnce]
public sealed class inventoryExamination : ComponentPart<inventoryManager>
{
    public SceneObject? examineObjectPanel;
    public Text? examineObjectName;
    public Text? examineObjectDescription;
    public RawImage? examineObjectImage;

    /// <summary>Only for a thing that lies in the world.</summary>
    public SceneObject? takeObjectInExaminePanelButton;
    public float distanceToPlaceObjectInCamera = 10f;
    public float placeObjectInCameraSpeed = 10f;
    public int numberOfRotationsObjectInCamera = 3;

    /// <summary>Seconds in which the turning comes to rest.</summary>
    public float placeObjectInCameraRotationSpeed = 0.02f;

    /// <summary>Degrees that the view is wider here.</summary>
    public float extraCameraFovOnExamineObjects = 20f;

    /// <summary>Pickups show themselves here before they are taken.</summary>
    public bool examineObjectBeforeStoreEnabled;

    /// <summary>
    /// Set while the look is at something in the world. `end` forgets it, and opening the menu
    /// calls `end`, so it has to be set after the menu has opened.
    /// </summary>
    private pickUpObject? currentPickupObject;
    private Routine? flyIn;
    private Routine? spin;

    public bool examiningObject { get; private set; }

    public bool playerIsExaminingInventoryObject() => examiningObject;

    /// <summary>Begins the closer look (true) or leaves it.</summary>
    public void examineCurrentObject(bool state)
    {
        // Nothing happens if the state is the same, no slot is selected or the selected one has no
        // living object to show.
        if (state == examiningObject || Owner.selection.currentInventoryObject is not { } selected
            || !selected.inventoryGameObject.IsAlive())
        {
            return;
        }

        // Hidden for each look; `examineCurrentPickupObject` shows it again afterwards, which is
        // why it does so last.
        takeObjectInExaminePanelButton.OrNull()?.SetActive(false);
        if (!state)
        {
            leave();
            return;
        }

        examiningObject = true;
        examineObjectName.OrNull()?.Value = selected.Name;
        examineObjectDescription.OrNull()?.Value = selected.objectInfo;
        examineObjectImage.OrNull()?.Texture = Owner.preview.inventoryCamera.OrNull()?.Target;
        Owner.menu.openOver(examineObjectPanel, () => examineCurrentObject(false));
        Owner.preview.setFieldOfView(Owner.preview.usualFieldOfView + extraCameraFovOnExamineObjects);
        placeObjectInCameraPosition();
        placeObjectInCameraRotation();
    }

    /// <summary>Opens the inventory with a closer look at something that isn't in it.</summary>
    public void examineCurrentPickupObject(inventoryInfo inventoryObjectToPickup)
    {
        Owner.menu.openOrCloseInventory(true);
        // The menu may refuse to open, for example over another one. Opening also clears the
        // selection, so the choice is made only now.
        if (Owner.menu.inventoryOpened)
        {
            // A new entry that is not added to the slots, by which `leave` can tell that the thing
            // lies in the world.
            Owner.selection.choose(new inventoryInfo(inventoryObjectToPickup));
            Owner.selection.showSelected();
            examineCurrentObject(true);
            takeObjectInExaminePanelButton.OrNull()?.SetActive(true);
        }
    }

    public void setCurrentPickupObject(pickUpObject newPickupObject) => currentPickupObject = newPickupObject;

    /// <summary>The player takes what it looks at.</summary>
    public void confirmToPickCurrentObjectInExaminingPanel()
    {
        // Taken before the look ends, because ending it forgets the pickup.
        currentPickupObject.OrNull()?.takeInto(Owner.Object);
        examineCurrentObject(false);
    }

    public void placeObjectInCameraPosition()
    {
        // Two routines at once would both move the same model.
        stopObjectInCameraPositionMovevement();
        flyIn = StartRoutine(fly());
    }

    public void placeObjectInCameraRotation()
    {
        stopObjectInCameraRotationMovevement();
        spin = StartRoutine(turn());
    }

    public void stopObjectInCameraPositionMovevement() => StopRoutine(flyIn);

    public void stopObjectInCameraRotationMovevement() => StopRoutine(spin);

    internal void turnByKeys()
    {
        // The keys turn the model only while the preview's own `enableRotation` is off.
        if (examiningObject && !Owner.preview.enableRotation)
        {
            Owner.preview.turnSteadily(Owner.playerInput?.getPlayerMovementAxis("keys") ?? Vector2.Zero);
        }
    }

    /// <summary>The menu opens or closes.</summary>
    internal void end()
    {
        stopObjectInCameraPositionMovevement();
        stopObjectInCameraRotationMovevement();
        examiningObject = false;
        currentPickupObject = null;
        Owner.pauseManager?.closeOver(examineObjectPanel);
        examineObjectPanel.OrNull()?.SetActive(false);
    }

    private void leave()
    {
        // Has to be found out before `end`, which sets the pickup to null.
        bool isInWorld = currentPickupObject != null || !Owner.slots.inventoryList.Contains(Owner.selection.currentInventoryObject!);
        end();
        if (isInWorld)
        {
            Owner.menu.openOrCloseInventory(false);
            return;
        }

        // Undoes what the look changed. The routines may have been stopped midway, so the model's
        // place and turn are reset as well.
        Owner.menu.inventoryPanel.OrNull()?.SetActive(true);
        Owner.preview.setFieldOfView(Owner.preview.usualFieldOfView);
        Owner.preview.objectInCamera.OrNull()?.Transform.LocalPosition = Vector3.Zero;
        Owner.preview.objectInCamera.OrNull()?.Transform.LocalRotation = Quaternion.Identity;
    }

    private IEnumerator<Wait> fly()
    {
        if (Owner.preview.objectInCamera.OrNull() is not { } model)
        {
            yield break;
        }

        // Starts 10 units away and, at 10 units a second, arrives after about one second.
        model.Transform.LocalPosition = Vector3.UnitZ * distanceToPlaceObjectInCamera;
        while (model.IsAlive() && model.Transform.LocalPosition != Vector3.Zero)
        {
            yield return Wait.NextFrame;
            model.Transform.LocalPosition = Maths.MoveTowards(
                model.Transform.LocalPosition, Vector3.Zero, placeObjectInCameraSpeed * Scene.Interface.FrameSeconds);
        }
    }

    private IEnumerator<Wait> turn()
    {
        if (Owner.preview.objectInCamera.OrNull() is not { } model)
        {
            yield break;
        }

        // Three rotations make 1080 degrees still to turn.
        float left = numberOfRotationsObjectInCamera * 360f;
        for (float passed = 0f; left != 0f && model.IsAlive();)
        {
            yield return Wait.NextFrame;
            passed += Scene.Interface.FrameSeconds;
            // `passed` grows while `left` has already shrunk, so the turning slows towards its
            // end. With 0.02 seconds and frames of 0.008, 1080 goes to 648, then 129.6, then 0. A
            // duration of 0 ends at the first frame, without a division by zero.
            left = passed >= placeObjectInCameraRotationSpeed ? 0f : Maths.Lerp(left, 0f, passed / placeObjectInCameraRotationSpeed);
            model.Transform.LocalEulerAngles = new Vector3(0f, left, 0f);
        }
    }
}
