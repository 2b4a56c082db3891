namespace Tarnwick.Game;

/// <summary>
/// Weapons under the fingers. A swipe across a zone changes the weapon, or takes one half of a pair alone. Of the touch buttons, a weapon
/// in the hands or about to be there again leaves only those that it has a use for; without one they are others' affair, but for the ones
/// that draw it.
/// </summary>
public sealed class weaponsTouch : ComponentPart<playerWeaponsManager>
{
    public string secondTouchButtonName = "Second Trigger";
    public string editTouchButtonName = "Edit Weapon";
    public string nextTouchButtonName = "Next Weapon";
    public string drawTouchButtonName = "Draw Weapon";
    public string reloadTouchButtonName = "Reload";
    public string wordsToDraw = "Draw";
    public string aimTouchButtonName = "Aim";

    /// <summary>With a pair in the hands, the button that aims fires the left one.</summary>
    public string wordsToFireLeft = "Left";

    /// <summary>To the side, in units of the canvas.</summary>
    [Within(0, 10000)] public float minSwipeDist = 50f;
    public Vector2 touchZoneSize;

    /// <summary>The centre of the zone. Without it there is none.</summary>
    public Element? swipeCenterPosition;

    private readonly sideSwipe swipe = new();
    private bool isSecondOffered = true;
    private bool isEditOffered = true;
    private bool isNextOffered = true;
    private bool isDrawOffered = true;
    private bool isReloadOffered = true;
    private bool isToDraw;
    private bool isToFireLeft;

    public bool touching => swipe.isUnderWay;

    public Rectangle touchZoneRect => swipeCenterPosition.IsAlive() ? fingerZone.around(swipeCenterPosition, touchZoneSize) : default;

    internal void refresh()
    {
        if (Owner.playerInput is not { usingTouchControls: true, playerIsDead: false } player)
        {
            return;
        }

        bool holdsWeapon = Owner.drawing.isUsingWeapons();
        bool isOthers = !Owner.bearer.isReady || (!holdsWeapon && Owner.playerManager is not { hands.willBeArmed: true });
        bool areHandsFull = Owner.mode.weaponsModeActive && Owner.playerManager?.isFree(claims.load) == false;
        player.offerTouchButton(secondTouchButtonName, ref isSecondOffered, isOthers || Owner.secondary.hasAction);
        player.offerTouchButton(editTouchButtonName, ref isEditOffered, isOthers || Owner.attachments.canEdit);
        player.offerTouchButton(reloadTouchButtonName, ref isReloadOffered, isOthers || Owner.hands.held.any(hasRoomForRounds));
        player.offerTouchButton(nextTouchButtonName, ref isNextOffered,
            !areHandsFull && (!Owner.bearer.isReady || Owner.rack.moreThanOneWeaponAvailable()));
        player.offerTouchButton(drawTouchButtonName, ref isDrawOffered, !areHandsFull);
        nameAim(player.input, holdsWeapon && Owner.pairing.usingDualWeapon);
        if (isToDraw == holdsWeapon)
        {
            isToDraw = !holdsWeapon;
            player.input.OrNull()?.buttons.setTouchButtonWords(isToDraw ? wordsToDraw : "", drawTouchButtonName);
        }
    }

    private void nameAim(inputManager? input, bool firesLeft)
    {
        if (isToFireLeft != firesLeft)
        {
            isToFireLeft = firesLeft;
            input.OrNull()?.buttons.setTouchButtonWords(firesLeft ? wordsToFireLeft : "", aimTouchButtonName);
        }
    }

    internal void watch()
    {
        float way = swipe.follow(Owner.playerInput, swipeCenterPosition, touchZoneSize);
        if (Math.Abs(way) <= minSwipeDist)
        {
            return;
        }

        if (Owner.pairing.usingDualWeapon)
        {
            Owner.pairing.keepDualWeaponAndDrawSingle(way > 0f);
        }
        else if (way > 0f)
        {
            Owner.choice.choosePreviousWeapon(false, true);
        }
        else
        {
            Owner.choice.chooseNextWeapon(false, true);
        }
    }

    private static bool hasRoomForRounds(IKWeaponSystem weapon) => weapon.getWeaponSystemManager()?.reload.isClipOpen == true;
}
