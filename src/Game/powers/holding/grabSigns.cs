namespace Tarnwick.Game;

/// <summary>
/// What the player sees of it: the key over a thing that can be taken, the keys while it is held, and how hard the throw will be.
/// </summary>
public sealed class grabSigns : ComponentPart<grabObjects>
{
    private const string GrabAction = "Grab Object";
    private const string ActionGroup = "Things", PullAction = "Pull Closer", PushAction = "Push Away";

    /// <summary>The mark for the middle of the picture, which may wait until there is something to take.</summary>
    public SceneObject? cursor;
    public bool useCursor = true;
    public bool onlyEnableCursorIfLocatedObject;

    /// <summary>Shown to empty hands that aim; so many times its size over a thing that can be taken, or as large if left out.</summary>
    public SceneObject? grabObjectCursor;
    public float grabCursorScale;

    /// <summary>Where what is held would fly. For what hands carry, only while they swing it.</summary>
    public SceneObject? grabbedObjectCursor;

    /// <summary>Hangs over the thing.</summary>
    public SceneObject? grabObjectIcon;
    public Text? keyText;
    public bool showGrabObjectIconEnabled;
    public Slider? powerSlider;

    /// <summary>The hint of `playerInputManager` that tells the keys.</summary>
    public string carryActionScreenName = "Carry Object";

    /// <summary>The same for what hangs before the view.</summary>
    public string holdActionScreenName = "Hold Object";

    /// <summary>The same for those who have powers in hand, too.</summary>
    public string holdWithPowersActionScreenName = "Hold Object With Powers";

    /// <summary>The same for doors, and for what slides on a rail: nobody throws them.</summary>
    public string guidedActionScreenName = "Move Object";
    public string touchButtonName = "Grab";

    /// <summary>What that button says with a thing in hand.</summary>
    public string wordsToPutDown = "Put down";

    /// <summary>The same for doors, and for what slides on a rail.</summary>
    public string wordsToLetGo = "Let go";

    private fightWatch? fights;
    private string shownKey = "";
    private float shownCharge;
    private string shownKeys = "";
    private bool wasFound;
    private bool buttonIsShown;

    /// <summary>The thing can be brought nearer.</summary>
    private bool canBeMoved;
    private besideFigure figure;
    private placedSign? sign;

    public void enableOrDisableGeneralCursor(bool state) => cursor.OrNull()?.SetActive(state && useCursor);

    public void enableOrDisableGrabObjectCursor(bool state) => grabObjectCursor.OrNull()?.SetActive(state);

    public bool grabObjectCursorState() => grabObjectCursor.OrNull()?.IsActiveSelf ?? false;

    public void enableOrDisableIconButton(bool state) => grabObjectIcon.OrNull()?.SetActive(state);

    internal void begin()
    {
        hide();
        enableOrDisableGeneralCursor(!onlyEnableCursorIfLocatedObject);
        powerSlider.OrNull()?.Max = 1f;
    }

    internal void show()
    {
        SceneObject? thing = Owner.finder.found;
        bool holds = Owner.hold.isGrabbedObject();
        enableOrDisableIconButton(showGrabObjectIconEnabled && thing != null && !isFighting && placeIcon(thing));
        grabbedObjectCursor.OrNull()?.SetActive(holds && canBeAimed);
        showCursors(thing != null, holds);
        showCharge(Owner.throws.charge);
        showKeys(holds, holds || thing != null);
    }

    internal void hide()
    {
        enableOrDisableIconButton(false);
        grabbedObjectCursor.OrNull()?.SetActive(false);
        grabObjectCursor.OrNull()?.SetActive(false);
        powerSlider.OrNull()?.Object.SetActive(false);
        showKeys(false, false);
    }

    private bool isFighting => (fights = fights.OrNull() ?? fightWatch.Of(Scene)).isFighting(Object);

    /// <summary>In views that stand in the level, the middle of the picture says nothing.</summary>
    private bool canBeAimed => !Owner.guided.isGuiding && (!Owner.carry.isCarryingPhysicalObject() || Owner.throws.charge > 0f)
        && Owner.playerCameraManager?.isCameraTypeFree() != false;

    private void showCursors(bool isFound, bool holds)
    {
        if (onlyEnableCursorIfLocatedObject && isFound != wasFound)
        {
            enableOrDisableGeneralCursor(isFound);
        }

        wasFound = isFound;
        if (grabObjectCursor.IsAlive())
        {
            grabObjectCursor.SetActive(!holds && (Owner.finder.aiming || isFound));
            grabObjectCursor.Transform.LocalScale = Vector3.One * (isFound && grabCursorScale > 0f ? grabCursorScale : 1f);
        }
    }

    /// <summary>Others who throw may show theirs at the same place.</summary>
    private void showCharge(float charge)
    {
        if (charge != shownCharge)
        {
            shownCharge = charge;
            powerSlider.OrNull()?.Object.SetActive(charge > 0f);
            powerSlider.OrNull()?.Value = charge;
        }
    }

    private bool placeIcon(SceneObject thing)
    {
        if (Owner.playerCameraManager?.mainCamera is not { } camera || Owner.playerInput is not { } hands
            || hands.pauseManager is not { } menus)
        {
            return false;
        }

        string key = hands.usingTouchControls ? "" : hands.getButtonKey(GrabAction);
        if (key != shownKey)
        {
            shownKey = key;
            keyText.OrNull()?.Value = $"[{keyWords.of(key)}]";
        }

        Vector2 canvas = menus.getMainCanvasSizeDelta();
        var point = overlayPoint.Of(thing.Transform.Position, camera, canvas);
        if (grabObjectIcon.OrNull()?.Get<Element>() is { } icon)
        {
            Vector2 wanted = figure.place(point.Offset, icon.ActualSize, Owner.playerCameraManager!, canvas);
            sign = sign?.element == icon ? sign : new placedSign(icon, placedSign.ranks.prompt);
            sign.settle(wanted);
        }

        return point.IsOnScreen && key.Length > 0;
    }

    private void showKeys(bool holds, bool isUseful)
    {
        if (Owner.usedByAI || Owner.playerInput is not { } hands)
        {
            return;
        }

        string keys = !holds ? "" : Owner.guided.isGuiding ? guidedActionScreenName
            : Owner.carry.isCarryingPhysicalObject() ? carryActionScreenName
            : Owner.throwing.canUsePower ? holdWithPowersActionScreenName : holdActionScreenName;
        if (keys != shownKeys)
        {
            hands.enableOrDisableActionScreen(shownKeys, false);
            hands.enableOrDisableActionScreen(keys, true);
            shownKeys = keys;
            hands.input.OrNull()?.buttons.setTouchButtonWords(
                !holds ? "" : Owner.guided.isGuiding ? wordsToLetGo : wordsToPutDown, touchButtonName);
        }

        hands.offerTouchButton(touchButtonName, ref buttonIsShown, isUseful);
        bool canMove = holds && Owner.place.canUseZoomWhileGrabbed && !Owner.carry.isCarryingPhysicalObject();
        if (canMove != canBeMoved)
        {
            canBeMoved = canMove;
            hands.setPlayerInputActionState(canMove, ActionGroup, PullAction);
            hands.setPlayerInputActionState(canMove, ActionGroup, PushAction);
        }
    }
}
