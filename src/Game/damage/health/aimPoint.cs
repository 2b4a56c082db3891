namespace Tarnwick.Game;

/// <summary>Where attackers, homing shots and cameras aim.</summary>
public sealed class aimPoint : ComponentPart<health>
{
    private Vector3 originalPlaceToShootPosition;

    /// <summary>Made at the object's own place when none is named.</summary>
    public Transform? placeToShoot;
    public bool placeToShootActive = true;

    public Transform? getPlaceToShoot() => placeToShoot.OrNull();

    /// <summary>Lowers the point while the character crouches.</summary>
    public void changePlaceToShootPosition(bool state)
    {
        if (placeToShoot.IsAlive())
        {
            Vector3 lowered = state ? Vector3.Transform(Vector3.Up, placeToShoot.LocalRotation) : Vector3.Zero;
            placeToShoot.LocalPosition = originalPlaceToShootPosition - lowered;
        }
    }

    internal void prepare()
    {
        if (placeToShootActive)
        {
            placeToShoot = placeToShoot.OrNull() ?? Scene.Create("Place To Shoot", Transform).Transform;
            originalPlaceToShootPosition = placeToShoot.LocalPosition;
        }
    }
}
