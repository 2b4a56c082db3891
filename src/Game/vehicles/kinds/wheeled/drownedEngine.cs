namespace Tarnwick.Game;

/// <summary>Nobody drives along the bed of a lake, his head above the surface: where water covers the engine, everybody gets off.</summary>
public sealed class drownedEngine : ComponentPart<wheeledVehicle>
{
    private const double SecondsBetweenLooks = 0.2;

    private double nextLook;

    internal void watch()
    {
        if (!Owner.driving || Time.Now < nextLook)
        {
            return;
        }

        nextLook = Time.Now + SecondsBetweenLooks;
        Vector3 place = Transform.Position;
        if (shallows.FindOver(Scene, place, out RayHit surface) && surface.Point.Y - place.Y > Owner.DeepestWater)
        {
            Owner.hudManager?.boarding.letAllOut("Too deep: the engine is under water");
        }
    }
}
