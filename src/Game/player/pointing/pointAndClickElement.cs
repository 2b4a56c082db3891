/*
 * Holds what a press on one thing needs to know: its kind, the object to use, where to stand and
 * how near to come. pointedThing reads these and registers its player here, so that
 * disablePanelInfo can be called on that player when the thing is switched or its object is taken.
 * OnStart finds the collider, and switching takes effect only after that. Each use flips a saved
 * flag and raises one of two events, while OnFrame follows the object and removes a pickup whose
 * object is gone.
 */
namespace Tarnwick.Game;

/// <summary>Makes a thing pressable for players who steer by pointing, and says where they stand to use it.</summary>
public sealed class pointAndClickElement : Component, ISavedProgress, IUsedUp
{
    /// <summary>Off, nobody can press it until <see cref="setElementEnabledState"/>.</summary>
    public bool elementEnabled = true;
    public SceneObject? objectToUse;
    public SceneEvent activateElementEvent = new();
    public SceneEvent deactivateElementEvent = new();
    public bool useElementTextInfo;
    public string elementTextInfo = "";
    public typeOfObject elementType;

    /// <summary>The thing is switched on and off: whoever started it may cancel.</summary>
    public bool useOnOffDeviceState;

    /// <summary>The thing is gone once used.</summary>
    public bool isPickup;
    public bool activePanelAfterStopUse;
    public bool disablePanelAfterUse;
    public bool followObjectToUsePosition;
    public Transform? positionForNavMesh;

    /// <summary>One place on each side, as at a door.</summary>
    public bool useFrontRearPositionForNavMesh;
    public Transform? frontPositionForNavMesh;
    public Transform? rearPositionForNavMesh;
    public bool useCustomElementMinDistance;
    public float customElementMinDistance;
    public bool useCustomElementName;
    public string customElementName = "";

    /// <summary>
    /// The player who pressed last. It is null until the first press, and a later player replaces
    /// an earlier one.
    /// </summary>
    private playerNavMeshSystem? currentPlayerNavMeshSystem;
    private Collider? mainCollider;
    private bool usingElement;
    private bool elementInstantiated;

    public enum typeOfObject
    {
        device = 0,
        vehicle = 1,
        friend = 2,
        enemy = 3,
    }

    public bool isDevice() => elementType == typeOfObject.device;

    public bool isFriend() => elementType == typeOfObject.friend;

    public bool isEnemy() => elementType == typeOfObject.enemy;

    /// <summary>
    /// A destroyed object comes back as null, so callers need to test for null only.
    /// </summary>
    public SceneObject? getElementToUse() => objectToUse.OrNull();

    public string getPointAndClickElementTextInfo() => elementTextInfo;

    public bool checkIfRemove() => isPickup;

    public void removeElement() => Scene.Destroy(Object);

    public void setCurrentPlayerNavMeshSystem(playerNavMeshSystem newPlayerNavMeshSystem) =>
        currentPlayerNavMeshSystem = newPlayerNavMeshSystem;

    /// <summary>The place on the player's side.</summary>
    public Transform? getPositionForNavMesh(Vector3 playerPosition)
    {
        if (!useFrontRearPositionForNavMesh)
        {
            return positionForNavMesh;
        }

        // Positive means the player is on the side that Forward points to. With Forward (0, 0, 1)
        // and the thing at the origin, a player at (1, 0, 2) gives 2 and the front place, one at
        // (1, 0, -2) gives -2 and the rear. Exactly 0 counts as rear.
        return Vector3.Dot(Transform.Forward, playerPosition - Transform.Position) > 0f ? frontPositionForNavMesh : rearPositionForNavMesh;
    }

    public void setElementEnabledState(bool state)
    {
        // A call that comes too early is dropped whole: elementEnabled keeps its value too.
        if (!Enabled || !elementInstantiated)
        {
            return;
        }

        elementEnabled = state;
        if (mainCollider.IsAlive())
        {
            mainCollider.Enabled = state;
        }

        currentPlayerNavMeshSystem.OrNull()?.disablePanelInfo();
    }

    [ActsOnce]
    public void usePointAndClickElement()
    {
        // The flag flips before the choice, so a use that starts from false raises
        // activateElementEvent and the next one deactivateElementEvent.
        usingElement = !usingElement;
        (usingElement ? activateElementEvent : deactivateElementEvent).Raise();
    }

    /// <summary>What was picked up goes at once.</summary>
    bool IUsedUp.isUsedUp => false;

    void ISavedProgress.write(savedValues kept) => kept.put("used", usingElement);

    /// <summary>
    /// Restores the flag without raising an event. After true is read, the next use deactivates.
    /// </summary>
    void ISavedProgress.read(savedValues kept) => usingElement = kept.isTrue("used");

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        mainCollider = Object.Get<Collider>();
        elementInstantiated = true;
        // Goes through the method so that the collider is switched off as well.
        // elementInstantiated has to be true by now, or the call would return at once.
        if (!elementEnabled)
        {
            setElementEnabledState(false);
        }
    }

    protected override void OnFrame()
    {
        if (followObjectToUsePosition && objectToUse.IsAlive())
        {
            Transform.Position = objectToUse.Transform.Position;
        }

        // A field that was never set removes nothing; only an object that was set and is no longer
        // alive counts as taken.
        if (isPickup && objectToUse != null && !objectToUse.IsAlive())
        {
            // Somebody took it by touching it.
            currentPlayerNavMeshSystem.OrNull()?.disablePanelInfo();
            removeElement();
        }
    }
}
