using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What a ray (radius 0) or a flying ball is asked to find.</summary>
internal readonly record struct CastQuery(Vector3 Origin, Vector3 Direction, float Radius, float Distance, LayerMask? OnlyLayers)
{
    public LayerMask Layers { get; } = OnlyLayers ?? LayerMask.Everything;

    /// <summary>Only triggers that are <see cref="Collider.IsAlwaysSeen"/> are met.</summary>
    public bool PassesTriggers { get; init; }

    /// <summary>This, and all below it, is air.</summary>
    public Transform? Except { get; init; }

    /// <summary>This collider, and what passes through it, is air.</summary>
    public Collider? Feeler { get; init; }
}
