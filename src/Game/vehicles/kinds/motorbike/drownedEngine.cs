namespace Tarnwick.Game;

/// <summary>Nobody rides along the bed of a lake, his head above the surface: where water covers the engine, he gets off.</summary>
public sealed class drownedEngine : ComponentPart<motorBikeController>
{
    /// <summary>Metres of water, over the saddle.</summary>
    private const float Deep = 1.05f;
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
        if (shallows.FindOver(Scene, place, out RayHit surface) && surface.Point.Y - place.Y > Deep)
        {
            Owner.hudManager?.boarding.letAllOut("Too deep: the engine is under water");
        }
    }
}
