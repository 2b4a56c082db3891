namespace Tarnwick.Game;

/// <summary>Where attackers, homing shots and cameras aim.</summary>
public sealed class aimPoint : ComponentPart<health>
{
    /// <summary>Parts a second: whoever keeps him in view doesn't lose him by a leap.</summary>
    private const float Settling = 5f;

    private Vector3 originalPlaceToShootPosition;
    private bool isLow;
    private bool lies;

    /// <summary>From his chest, when he fell.</summary>
    private Vector3 shift;

    /// <summary>Made at the object's own place when none is named.</summary>
    public Transform? placeToShoot;
    public bool placeToShootActive = true;

    public Transform? getPlaceToShoot() => placeToShoot.OrNull();

    /// <summary>Lowers the point while the character crouches.</summary>
    public void changePlaceToShootPosition(bool state)
    {
        isLow = state;
        if (!lies)
        {
            stand();
        }
    }

    /// <summary>From now on he is aimed at where his body lies, not in the air above it.</summary>
    internal void fall(Transform? chest)
    {
        if (!lies && chest.IsAlive() && placeToShoot.IsAlive())
        {
            lies = true;
            shift = placeToShoot.Position - chest.Position;
        }
    }

    /// <summary>In each frame.</summary>
    internal void follow(Transform? chest)
    {
        if (lies && chest.IsAlive() && placeToShoot.IsAlive())
        {
            shift -= shift * pace.glide(Settling, Time.Delta);
            placeToShoot.Position = chest.Position + shift;
        }
    }

    internal void rise()
    {
        if (lies)
        {
            lies = false;
            stand();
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

    private void stand()
    {
        if (placeToShoot.IsAlive())
        {
            Vector3 lowered = isLow ? Vector3.Transform(Vector3.Up, placeToShoot.LocalRotation) : Vector3.Zero;
            placeToShoot.LocalPosition = originalPlaceToShootPosition - lowered;
        }
    }
}
