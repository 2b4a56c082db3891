namespace Tarnwick.Game;

/// <summary>Shots fly through water and hit what lies in it, but what is seen and heard of them happens on its surface.</summary>
internal static class shallows
{
    /// <summary>Metres of water over the place of a hit. Whatever lies deeper is as good as in a cellar below it.</summary>
    private const float Depth = 2f;

    /// <summary>A flat shot goes in far from where it ends.</summary>
    private const float FarthestWay = 40f;

    /// <summary>Where this shot went in; false if it hit above water.</summary>
    public static bool Find(Transform shot, out RayHit surface)
    {
        Scene scene = shot.Object.Scene;
        surface = default;
        if (scene.Project.FindLayer("Water") is not { } layer
            || !scene.Physics.Look(shot.Position + (Vector3.UnitY * Depth), -Vector3.UnitY, out surface, Depth, LayerMask.Of(layer)))
        {
            return false;
        }

        float way = (surface.Point.Y - shot.Position.Y) / MathF.Max(-shot.Forward.Y, 0.01f);
        Vector3 place = shot.Position - (shot.Forward * MathF.Min(way, FarthestWay));
        surface = surface with { Point = place with { Y = surface.Point.Y } };
        return true;
    }
}
