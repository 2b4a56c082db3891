namespace Tarnwick.Game;

/// <summary>
/// The water that a vehicle stands in. Wet wheels raise no dust from the bed, and neither squeal nor leave marks there. Nobody drives along
/// the bed of a lake, his head above the surface: where water covers the engine, everybody gets off.
/// </summary>
public sealed class vehicleWading : ComponentPart<wheeledVehicle>
{
    private const double SecondsBetweenLooks = 0.2;

    private double nextLook;
    private bool isTooDeep;

    /// <summary>It takes nobody anywhere.</summary>
    internal bool isUnderWater => isDeep(findSurface());

    /// <summary>In each step.</summary>
    internal void feel(float speed)
    {
        if (Time.Now < nextLook)
        {
            return;
        }

        nextLook = Time.Now + SecondsBetweenLooks;
        bool isRolling = speed > tyreTraces.Walking;
        float surface = isRolling || Owner.driving ? findSurface() : float.NegativeInfinity;
        isTooDeep = isDeep(surface);
        foreach (vehicleWheel each in Owner.wheels)
        {
            each.isInWater = isRolling && each.wheelCollider is { IsGrounded: true } wheel && wheel.ContactPoint.Y < surface;
        }
    }

    /// <summary>In each frame.</summary>
    internal void watch()
    {
        if (isTooDeep && Owner.driving)
        {
            isTooDeep = false;
            Owner.hudManager?.boarding.letAllOut("Too deep: the engine is under water");
        }
    }

    private float findSurface() => shallows.FindAround(Scene, Transform.Position, out RayHit surface)
        ? surface.Point.Y : float.NegativeInfinity;

    private bool isDeep(float surface) => surface - Transform.Position.Y > Owner.DeepestWater;
}
