/*
 * Decides whether a press on an element leads to a walk, and remembers what was pressed.
 * pointedPlace calls press after its ray has hit; press sets the walk's target type and has
 * findGroundBelow correct the place. Devices take the longer path through pressDevice, with its
 * buttons and second press. pointedWalk later reads customElementMinDistance to know where to
 * stop.
 */
namespace Tarnwick.Game;

/// <summary>The thing that was pressed: a device to use, a friend, an enemy.</summary>
public sealed class pointedThing : ComponentPart<playerNavMeshSystem>
{
    /// <summary>Devices out of reach need a second press before the character goes there.</summary>
    public bool useDoubleClickToMoveTowardDevices;
    public float timeBetweenClicks;

    private SceneObject? previousElementToUse;
    private double lastTimePressed;

    public pointAndClickElement? currentPointAndClickElement { get; private set; }

    internal SceneObject? currentElementToUse { get; private set; }

    /// <summary>How near the character has to come; none leaves it to the kind of thing.</summary>
    internal float? customElementMinDistance { get; private set; }

    internal bool isInReach => currentElementToUse.IsAlive() && (Owner.devicesManager?.existInDeviceList(currentElementToUse) ?? false);

    internal void forget()
    {
        previousElementToUse = null;
        customElementMinDistance = null;
    }

    /// <summary>False when the character has no reason to walk.</summary>
    internal bool press(SceneObject pressed)
    {
        // Set even when there is no element, so that the earlier one is not kept.
        currentPointAndClickElement = pressed.Get<pointAndClickElement>();
        if (currentPointAndClickElement is not { } element)
        {
            return true;
        }

        element.setCurrentPlayerNavMeshSystem(Owner);
        if (element.isDevice())
        {
            return pressDevice(element);
        }

        if (element.isFriend() || element.isEnemy())
        {
            forget();
            // The one who stands there is left out of the search, or the ray could end on him
            // instead of the ground.
            Owner.place.findGroundBelow(
                Owner.place.positionToReach, applyDamage.getCharacterOrVehicle(pressed) ?? element.getElementToUse() ?? pressed);
            Owner.walk.setTargetType(element.isFriend(), false, false);
        }

        return true;
    }

    private bool pressDevice(pointAndClickElement element)
    {
        Owner.walk.setTargetType(false, true, false);
        Vector3 place = element.getPositionForNavMesh(Transform.Position).OrNull()?.Position ?? element.Transform.Position;
        // Height is left out: a place 3 up and 0.5 aside counts as 0.5 away.
        bool isNear = (place - Transform.Position).OnPlane(Transform.Up).Length() <= Owner.walk.minDistanceToObjects;
        if (!isNear)
        {
            Owner.place.findGroundBelow(place);
        }

        // Must come before isInReach and isSecondPress, which both read it.
        currentElementToUse = element.getElementToUse();
        // With timeBetweenClicks at 0.5, presses at 10.0 and 10.4 make a pair; one at 10.6 counts
        // as a first press again.
        bool isSecondPress = previousElementToUse == currentElementToUse && Time.Now <= lastTimePressed + timeBetweenClicks;
        Owner.buttons.tell(element);
        if (isInReach && Owner.buttons.useDeviceButtons)
        {
            Owner.buttons.offerStart(element);
            return false;
        }

        Owner.buttons.setStartAndStopUseDeviceButtonsState(false, false);
        // Cleared after a pair, so a third quick press starts anew.
        previousElementToUse = isSecondPress ? null : currentElementToUse;
        lastTimePressed = Time.Now;
        customElementMinDistance = element.useCustomElementMinDistance ? element.customElementMinDistance : null;
        // A near device needs no walk, unless it has a distance of its own for the walk to check.
        return (!useDoubleClickToMoveTowardDevices || isSecondPress) && (!isNear || customElementMinDistance != null);
    }
}
