namespace Tarnwick.Game;

/// <summary>Nobody drives along the bed of a lake, his head above the surface: where water covers the engine, everybody gets off.</summary>
public sealed class drownedEngine : ComponentPart<wheeledVehicle>
{
    private const double SecondsBetweenLooks = 0.2;

    private double nextLook;

    /// <summary>It takes nobody anywhere.</summary>
    internal bool isUnderWater => shallows.FindOver(Scene, Transform.Position, out RayHit surface)
        && surface.Point.Y - Transform.Position.Y > Owner.DeepestWater;

    internal void watch()
    {
        if (!Owner.driving || Time.Now < nextLook)
        {
            return;
        }

        nextLook = Time.Now + SecondsBetweenLooks;
        if (isUnderWater)
        {
            Owner.hudManager?.boarding.letAllOut("Too deep: the engine is under water");
        }
    }
}
