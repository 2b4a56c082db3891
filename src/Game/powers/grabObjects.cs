namespace Tarnwick.Game;

/// <summary>
/// Takes loose things: finds what the character looks at, holds it before the view, and throws it, the harder the longer the player waits.
/// </summary>
public sealed partial class grabObjects : Component, IViewFollower, IAnswersKeys, ISavedProgress
{
    [Part] internal readonly grabFinder finder = new();
    [Part] internal readonly grabSigns signs = new();
    [Part] internal readonly holdWay way = new();
    [Part] internal readonly holdPlace place = new();
    [Part] internal readonly throwWay throws = new();
    [Part] internal readonly grabHold hold = new();
    [Part] internal readonly grabCarry carry = new();
    [Part] internal readonly grabGuides guided = new();
    [Part] internal readonly grabThrow throwing = new();
    [Part] internal readonly grabEffects effects = new();
    [Part] internal readonly savedGrip grip = new();

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public usingDevicesSystem? usingDevicesManager { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKManager { get => field.OrNull(); set; }

    public bool grabObjectsEnabled;
    public grabMode currentGrabMode;

    /// <summary>Nobody looks for things here, and nothing is shown.</summary>
    public bool usedByAI;

    /// <summary>Left out, it is the player's camera.</summary>
    public Transform? mainCameraTransform;

    public enum grabMode
    {
        /// <summary>The longer the player waits, the harder the throw.</summary>
        powers = 0,

        /// <summary>Thrown as hard as arms can.</summary>
        realistic = 1,
    }

    /// <summary>His gravity gun, while that holds something.</summary>
    internal gravityGun? tool { get; set; }

    /// <summary>Where the player looks from; without a camera, the character itself.</summary>
    internal Transform eye => mainCameraTransform.OrNull() ?? playerCameraManager?.aiming.eye ?? Transform;

    internal bool isFirstPerson => playerCameraManager?.firstPersonActive ?? true;

    /// <summary>Whoever opens his bag meanwhile presses keys and buttons in that, and keeps what he holds.</summary>
    internal bool hearsPlayer => playerControllerManager?.isFree(claims.playerMenu) ?? true;

    /// <summary>Nothing else has the hands.</summary>
    internal bool hasFreeHands => playerControllerManager?.isFree(claims.hands | claims.powers | claims.atDevice) ?? true;

    /// <summary>One notch of the mouse wheel.</summary>
    public void inputZoomObject(bool zoomIn) => (tool.OrNull()?.place ?? place).inputZoomObject(zoomIn);

    /// <summary>Only the key that takes things is of use to empty hands.</summary>
    bool IAnswersKeys.answers(string operation) =>
        operation == nameof(inputGrabObject) || hold.isGrabbedObject() || tool.OrNull()?.isGrabbedObject() == true;

    void IViewFollower.followView(bool firstPerson) => carry.checkPhysicalObjectGrabbedPosition(firstPerson);

    void ISavedProgress.write(savedValues kept) => grip.write(kept);

    void ISavedProgress.tellAgain(savedValues kept) => grip.takeAgain(kept);

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart() => signs.begin();

    protected override void OnStep() => carry.follow();

    protected override void OnFrame()
    {
        if (!usedByAI)
        {
            throwing.forgetInMenu();
            finder.look();
            hold.follow();
            signs.show();
            effects.show();
        }
    }

    protected override void OnDisable()
    {
        hold.dropObject();
        finder.forget();
        signs.hide();
    }

    /// <summary>One hand on a carried thing.</summary>
    public sealed class handInfo
    {
        public IkGoal IKGoal;
        public IkHint IKHint;
        public bool useHand;
        public Transform? handTransform;
        public bool useElbow;
        public Transform? elbowTransform;
    }
}
