namespace Tarnwick.Game;

/// <summary>On touch screens a swipe across a zone changes the weapon, or takes one half of a pair alone.</summary>
public sealed class weaponsSwipe : ComponentPart<playerWeaponsManager>
{
    private readonly sideSwipe swipe = new();

    /// <summary>To the side, in units of the canvas.</summary>
    [Within(0, 10000)] public float minSwipeDist = 50f;
    public Vector2 touchZoneSize;

    /// <summary>The centre of the zone. Without it there is none.</summary>
    public Element? swipeCenterPosition;

    public bool touching => swipe.isUnderWay;

    public Rectangle touchZoneRect => swipeCenterPosition.IsAlive() ? fingerZone.around(swipeCenterPosition, touchZoneSize) : default;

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
}
